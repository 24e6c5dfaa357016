/*
 * Drives the shell's windows from outside and checks what the page in them may do and what happens
 * when it fails, closes or moves. Most tests follow one pattern: write a small page, build, start,
 * take the window with desktop.page, then compare the page with what the desktop told. Local
 * servers play the shop or a stranger, and their lists of requests show what got through. Failure
 * pages and the device chooser have data: addresses, by which they are told from the cashier page.
 * A further start in the same folder meets the user data of the one before.
 */
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, invoke, test } from './desktop'

const page = '<!doctype html><meta charset="utf-8"><title>收银</title><h1>前台</h1>'

test('the main window shows the page beside the shell, and its bridge answers', async ({ desktop }) => {
  desktop.write('web/index.html', `${page}<iframe srcdoc="<p>inside</p>"></iframe>`)
  await desktop.build()
  desktop.start()
  const window = await desktop.page()
  await expect(window.getByRole('heading')).toHaveText('前台')
  expect(await invoke(window, 'getV')).toBe('5.0.4')
  expect(await invoke(window, 'checkForUpdater')).toBe(false)
  expect(await invoke(window, 'getPrinterList')).toContainEqual({
    name: 'Kitchen_80',
    displayName: '后厨小票机',
    sn: ''
  })
  // A bridge call may succeed without a value, while hello, though a name the types accept, has to
  // be rejected.
  expect(await invoke(window, 'getVideo', 'any')).toBeUndefined()
  await expect(invoke(window, 'hello')).rejects.toThrow()
  // Frame 0 is the page itself and frame 1 the iframe, which must not get the bridge.
  expect(await window.frames()[1].evaluate(() => 'qlIpc' in globalThis)).toBe(false)
  expect(await desktop.quit()).toBe(0)
})

test('the right mouse button cuts, copies and pastes, where there is something to do it with', async ({ desktop }) => {
  desktop.write('web/index.html', `${page}<input value="明前龙井">`)
  await desktop.build()
  desktop.start()
  const window = await desktop.page()
  const field = window.getByRole('textbox')
  // Entries in brackets are those that can't be used now. Without a selection the field offers
  // only pasting; with one it offers all three.
  const menu = () => desktop.told('menu')
  await field.click({ button: 'right' })
  await expect.poll(menu).toBe('(剪切) (复制) 粘贴')
  await field.selectText()
  // Dispatched rather than clicked, so that the pointer doesn't disturb the selection just made.
  await field.dispatchEvent('contextmenu')
  await expect.poll(menu).toBe('剪切 复制 粘贴')
  await window.getByRole('heading').selectText()
  await window.getByRole('heading').dispatchEvent('contextmenu')
  // A heading can't be edited, so cutting and pasting are left out altogether.
  await expect.poll(menu).toBe('复制')
})

test('a remembered login outlives the application, sealed, and is told to no other page', async ({
  desktop,
  serve
}) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  desktop.start()
  let window = await desktop.page()
  // With nothing remembered the answer is a record of empty strings, not an error.
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '', vippass: '' })
  expect(await invoke(window, 'SetCookie', { username: '阿岚', password: 'geheim-7' })).toBe(true)
  await desktop.quit()
  // The name stays readable in the file, the password does not.
  expect(desktop.read('user/userData/remember.json')).toContain('阿岚')
  expect(desktop.read('user/userData/remember.json')).not.toContain('geheim-7')

  const elsewhere = await serve((_ask, answer) => answer.writeHead(200, { 'Content-Type': 'text/html' }).end(page))
  // The same user folder, but a page from another address: it must not be given the login saved
  // above.
  desktop.start({ environment: { QL_CASHIER_URL: elsewhere } })
  window = await desktop.page()
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '', vippass: '' })
  // This page may keep a login of its own, which must leave the first one as it was; the next
  // start checks that.
  await invoke(window, 'SetCookie', { username: '小周', password: '' })
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '小周', vippass: '' })
  await desktop.quit()

  desktop.start()
  window = await desktop.page()
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '阿岚', vippass: 'geheim-7' })
  const file = 'user/userData/remember.json'
  // The file is replaced while the shell runs, and the next answer already follows it. A password
  // that this shell can't unseal comes back empty, while the name is kept.
  desktop.write(file, JSON.stringify({ username: '阿岚', password: 'c2VhbGVkIGVsc2V3aGVyZQ==' }))
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '阿岚', vippass: '' })
  // Text that isn't JSON counts as no login at all.
  desktop.write(file, 'no record')
  expect(await invoke(window, 'GetCookie', '')).toEqual({ vipname: '', vippass: '' })
  expect(await invoke(window, 'ClearCookie')).toBe(true)
  // The second call finds no file and still reports success.
  expect(await invoke(window, 'ClearCookie')).toBe(true)
  expect(existsSync(join(desktop.folder, file))).toBe(false)
})

test('a page that does not open is told of, and that page gets no answers', async ({ desktop }) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  // The tag in the address must show up as text in the heading, so the failure page has to escape
  // what it quotes.
  desktop.start({ environment: { QL_CASHIER_URL: 'http://127.0.0.1:9/<b>' } })
  const window = await desktop.page(page => page.url().startsWith('data:'))
  await expect(window.getByRole('heading')).toHaveText('收银台页面没有打开：http://127.0.0.1:9/<b>')
  await expect(window.getByText('请检查网络后再重新打开。')).toBeVisible()
  await expect(invoke(window, 'GetCookie', '')).rejects.toThrow('refused')
})

test('a page that died comes back where it was; one that dies again at once does so after a pause, and says why', async ({
  desktop
}) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  desktop.start()
  // Pages crashed on purpose are remembered, so nextPage waits for a window that isn't among them.
  const dead: Page[] = []
  const nextPage = () => desktop.page(page => !dead.includes(page))
  async function die(page: Page) {
    dead.push(page)
    const session = await page.context().newCDPSession(page)
    session.send('Page.crash').catch(() => {}) // nobody is left to answer
  }
  const first = await nextPage()
  // The changed hash shows later that the page returns to where it was and not to its beginning.
  await first.evaluate(() => void (location.hash = '#/index3'))
  await die(first)
  const second = await nextPage()
  await expect(second.getByRole('heading')).toHaveText('前台')
  expect(second.url()).toMatch(/#\/index3$/)
  expect(await invoke(second, 'getV')).toBe('5.0.4')
  await die(second)
  // From here one Page object shows two things in turn: first the failure notice, then, after 5
  // seconds, the desk. The 12 seconds that an expectation may take cover this pause.
  const third = await nextPage()
  await expect(third.getByRole('heading')).toHaveText('收银台页面出错，已经关闭')
  await expect(third.getByText('5 秒后自动重新打开')).toBeVisible()
  await expect(third.getByRole('heading')).toHaveText('前台')
  expect(third.url()).toMatch(/#\/index3$/)
  expect(await invoke(third, 'getV')).toBe('5.0.4')
  await die(third)
  // Another crash soon after doubles the pause from 5 to 10 seconds.
  const fourth = await nextPage()
  await expect(fourth.getByText('10 秒后自动重新打开')).toBeVisible()
  // whoever starts the program again has the page at once
  await desktop.startAgain()
  await expect(fourth.getByRole('heading')).toHaveText('前台')
})

test('the installed program opens its page to no other program, whatever it was started with', async ({ desktop }) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  const args = ['--remote-debugging-port=9222', '--remote-debugging-pipe']
  // Both rounds get the same switches. Unpackaged, the desktop reports the two of them; packaged,
  // no such line may appear, and told gives undefined. start empties the old lines, so the first
  // round can't answer for the second.
  for (const packaged of [false, true]) {
    desktop.start({ packaged, args })
    await desktop.page()
    expect(desktop.told('open to other programs')).toBe(
      packaged ? undefined : 'remote-debugging-port remote-debugging-pipe'
    )
    await desktop.quit()
  }
})

test('a second start shows the running copy, with a page that works in it', async ({ desktop, serve }) => {
  let open = false
  const shop = await serve((ask, answer) => {
    // Until open is set the connection is cut without an answer, which brings up the failure page.
    if (!open) return ask.socket.destroy()
    answer.writeHead(200, { 'Content-Type': 'text/html' }).end(page)
  })
  await desktop.build()
  const start = { environment: { QL_CASHIER_URL: shop } }
  desktop.start(start)
  const window = await desktop.page(page => page.url().startsWith('data:'))
  // From now on the server answers, but the window stays on its notice until the second start
  // makes it load again.
  open = true
  expect(await desktop.startAgain(start)).toBe(0)
  await expect(window.getByRole('heading')).toHaveText('前台')
  expect(desktop.windows()).toEqual([window])
  // The changed text exists only in this document, so a reload would bring the old heading back.
  await window.getByRole('heading').evaluate(heading => (heading.textContent = '结账'))
  await desktop.startAgain(start)
  // the work in it stays
  await expect(window.getByRole('heading')).toHaveText('结账')
})

test('the window stays on the cashier page; links to elsewhere open outside, and nothing of this computer', async ({
  desktop,
  serve
}) => {
  const elsewhere = await serve((_ask, answer) => answer.end('elsewhere'))
  const shop = await serve(({ url }, answer) => {
    // An address on the shop's own server that redirects to the other one, to test that the target
    // counts and not just the link.
    if (url === '/cashier/away') return answer.writeHead(302, { Location: elsewhere }).end()
    answer.writeHead(200, { 'Content-Type': 'text/html' }).end(`${page}
      <a href="${elsewhere}/link">link</a> <a href="${elsewhere}/new" target="_blank">new</a>
      <a href="mailto:help@qilan.example" target="_blank">mail</a> <a href="file:///etc/hosts" target="_blank">file</a>
      <a href="away">away</a>`)
  })
  await desktop.build()
  desktop.start({ environment: { QL_CASHIER_URL: `${shop}/cashier/` } })
  const window = await desktop.page()
  // This link has no target and would replace the cashier page; it has to open outside instead.
  await window.getByText('link').click()
  await expect.poll(() => desktop.told('opened outside')).toBe(`${elsewhere}/link`)
  await window.getByText('mail').click()
  await expect.poll(() => desktop.told('opened outside')).toBe('mailto:help@qilan.example')
  await window.getByText('file').click()
  await window.getByText('new').click()
  await expect.poll(() => desktop.told('opened outside')).toBe(`${elsewhere}/new`)
  // None of the links may leave an additional window behind.
  await expect.poll(desktop.windows).toEqual([window])
  expect(window.url()).toBe(`${shop}/cashier/`)
  // Loading the same page again is allowed; the ban concerns leaving it.
  await window.reload()
  await expect(window.getByRole('heading')).toHaveText('前台')
  // The click starts at the shop's address and is stopped at the redirect, so the failure page
  // appears instead of the other server's text.
  await window.getByText('away').click()
  await expect(window.getByRole('heading')).toContainText('收银台页面没有打开')
})

test('pictures come from the page, its server and public addresses alone, behind a redirect too', async ({
  desktop,
  serve
}) => {
  const asked: string[] = []
  const printer = await serve(({ url }, answer) => {
    asked.push(`printer ${url}`)
    answer.end()
  })
  const shop = await serve(({ url }, answer) => {
    asked.push(`shop ${url}`)
    if (url === '/moved.png') return answer.writeHead(302, { Location: `${printer}/moved.png` }).end()
    answer.writeHead(200, { 'Content-Type': 'image/svg+xml' }).end('<svg xmlns="http://www.w3.org/2000/svg"/>')
  })
  desktop.write('web/index.html', page)
  // Makes the shop the page's own server. The printer listens on the same machine at another port
  // and so counts as foreign.
  await desktop.build({ QL_STATIC_SERVER: `${shop}/` })
  desktop.start()
  const window = await desktop.page()
  const shown = await window.evaluate(
    addresses =>
      Promise.all(
        addresses.map(async address => {
          const picture = new Image()
          picture.src = address
          // decode resolves for a picture that was loaded and rejects for one that was not, which
          // gives one true or false per address.
          return picture.decode().then(
            () => true,
            () => false
          )
        })
      ),
    [`${shop}/own.png`, `${shop}/moved.png`, `${printer}/direct.png`]
  )
  // The first comes from the page's server. The second starts there but is redirected to the
  // printer, the third asks the printer directly, and both fail.
  expect(shown).toEqual([true, false, false])
  // No line begins with printer, so the requests were stopped before they reached it. Sorted,
  // because the pictures load side by side.
  expect(asked.sort()).toEqual(['shop /moved.png', 'shop /own.png'])
})

test('a page whose server is elsewhere reaches nothing in the shop', async ({ desktop, serve }) => {
  const asked: string[] = []
  const router = await serve(({ url }, answer) => {
    asked.push(url!)
    answer.end()
  })
  desktop.write('web/index.html', page)
  await desktop.build({ QL_STATIC_SERVER: 'https://pos.qilan.example/' })
  desktop.start()
  const window = await desktop.page()
  // With no-cors a fetch succeeds as soon as a server answers, whatever its headers say; false
  // therefore means that the request was blocked.
  const reached = (address: string) =>
    window.evaluate(
      address =>
        fetch(address, { mode: 'no-cors' }).then(
          () => true,
          () => false
        ),
      address
    )
  expect(await reached(`${router}/admin`)).toBe(false)
  // The page's own file can still be fetched, so the refusal above isn't a general failure of
  // fetch.
  expect(await reached('index.html')).toBe(true)
  expect(asked).toEqual([])
})

test('closing the last window ends the application, but not on macOS, where it comes back', async ({ desktop }) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  desktop.start({ platform: 'win32' })
  await (await desktop.page()).close()
  expect(await desktop.ended()).toBe(0)

  desktop.start({ platform: 'darwin' })
  await (await desktop.page()).close()
  desktop.type('显示')
  await expect
    .poll(() => {
      // Sent anew at each attempt until there is exactly one window.
      desktop.type('activate')
      return desktop.windows().length
    })
    .toBe(1)
  await expect((await desktop.page()).getByRole('heading')).toHaveText('前台')
})

test('a page that holds what is not saved goes only for who says so, and no further than they wanted', async ({
  desktop
}) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  // where the program outlives its window, unless one quits
  desktop.start({ platform: 'darwin' })
  const window = await desktop.page()
  // the browser's question is the shell's to answer
  window.on('dialog', () => {})
  const heading = window.getByRole('heading')
  async function typeSomething() {
    // This listener is what makes the browser ask before leaving. It goes with its document, so it
    // has to be added again after a reload.
    await window.evaluate(() => addEventListener('beforeunload', event => event.preventDefault()))
    await heading.evaluate(heading => (heading.textContent = '输入的内容'))
    // the browser asks for nobody who has never touched the page
    await heading.click()
  }
  // The last question is told as its text followed by the two buttons, and the action appears in
  // both. With 关闭 the text warns of closing and the second button reads 仍然关闭.
  const asked = (about: string) =>
    expect
      .poll(() => desktop.told('question'))
      .toBe(`收到的款、选好的商品或输入的内容还没有保存，现在${about}就会丢失。 留在收银台 仍然${about}`)
  const reload = () => window.evaluate(() => location.reload())

  await typeSomething()
  desktop.type('退出')
  await asked('关闭')
  // Staying also calls off the quitting: the application goes on and can be asked again.
  desktop.type('留在收银台')
  await reload()
  await asked('重新加载')
  desktop.type('留在收银台')
  // Waits until the answer has been dealt with; before that, an unchanged page would prove
  // nothing.
  await expect.poll(() => desktop.told('question')).toBe('answered: 留在收银台')
  // a locator would wait for the page that doesn't come
  expect(await window.evaluate(() => document.body.innerText)).toBe('输入的内容')
  await reload()
  await asked('重新加载')
  // Now the reload goes through, and the fresh document shows its original heading.
  desktop.type('仍然重新加载')
  await expect(heading).toHaveText('前台')

  // a yes counts once
  await typeSomething()
  await reload()
  await asked('重新加载')
  desktop.type('留在收银台')
  // Playwright closes a page without its beforeunload listeners unless told to run them, and the
  // question would not come up.
  await window.close({ runBeforeUnload: true })
  await asked('关闭')
  desktop.type('仍然关闭')
  // The yes was for closing the window, so the application must still be there to open a new one,
  // although quitting was asked for earlier.
  await expect.poll(desktop.windows).toEqual([])
  desktop.type('activate')
  await expect((await desktop.page()).getByRole('heading')).toHaveText('前台')
  // The new page holds nothing unsaved, so quitting needs no answer.
  expect(await desktop.quit()).toBe(0)
})

test('a scan gun is chosen from a list and is known again after a restart', async ({ desktop }) => {
  desktop.write('web/index.html', page)
  await desktop.build()
  desktop.start()
  await desktop.page()
  desktop.type('hid')
  const chooser = await desktop.page(page => page.url().startsWith('data:'))
  // The list offers the devices and, last, a way out without choosing.
  await expect(chooser.getByRole('link')).toHaveText(['USB Keyboard', 'Barcode Scanner', '取消'])
  await chooser.getByText('Barcode Scanner').click()
  await expect.poll(() => desktop.told('devices')).toBe('Barcode Scanner')
  await desktop.quit()

  desktop.start()
  await desktop.page()
  desktop.type('hid')
  // Nothing is chosen this time, so the scanner told next can only come from the choice kept
  // before the restart.
  await (await desktop.page(page => page.url().startsWith('data:'))).getByText('取消').click()
  await expect.poll(() => desktop.told('devices')).toBe('Barcode Scanner')
})

test('the whole page is seen on any screen, also after the window was moved and the scaling changed', async ({
  desktop,
  serve
}) => {
  // Fixed in the lower right corner, the button is the first thing to be cut off when the page is
  // larger than its window.
  const corner = '<button style="position: fixed; right: 0; bottom: 0">结账</button>'
  let open = false
  const shop = await serve((ask, answer) => {
    if (!open) return ask.socket.destroy()
    answer.writeHead(200, { 'Content-Type': 'text/html' }).end(page + corner)
  })
  await desktop.build()
  const start = { environment: { QL_CASHIER_URL: shop } }
  // 1366 x 768 at 125 %, and a larger one beside it
  const screens: [number, number][] = [
    [1093, 574],
    [1920, 1040]
  ]
  desktop.start({ ...start, screens })
  const window = await desktop.page(page => page.url().startsWith('data:'))
  const session = await window.context().newCDPSession(window)
  // Six numbers: the window's left, top, width and height on the screen, then the page's inner
  // width and height, which differ from the window's when the page is zoomed.
  const seen = async () => {
    const { bounds } = await session.send('Browser.getWindowForTarget')
    const room = await window.evaluate(() => [innerWidth, innerHeight])
    return [bounds.left, bounds.top, bounds.width, bounds.height, ...room]
  }
  const shows = (...expected: number[]) => expect.poll(seen).toEqual(expected)
  // The page is given at least 700 in height. The screen has 574, so the zoom is 574 / 700 = 0.82,
  // and the width becomes 1093 / 0.82, about 1333.
  await shows(0, 0, 1093, 574, 1333, 700)
  // the page that tells of the failure has another address than the one behind it
  open = true
  await desktop.startAgain(start)
  // A ratio of 1 means the whole button is visible, not just an edge of it.
  await expect(window.getByText('结账')).toBeInViewport({ ratio: 1 })
  await shows(0, 0, 1093, 574, 1333, 700)

  desktop.type('size 700 400')
  // The wish for 700 x 400 is raised to a width of 1024 and to the 574 the screen has. The zoom
  // stays 0.82, and 1024 / 0.82 gives about 1249.
  await shows(0, 0, 1024, 574, 1249, 700)
  desktop.type('drag 1500 300')
  // The larger screen has room for the full height of 700, so the window grows and the zoom
  // returns to 1.
  await shows(1500, 300, 1024, 700, 1024, 700)
  desktop.type('size 1360 800')
  // Above 1024 x 700 the size is taken as asked.
  await shows(1500, 300, 1360, 800, 1360, 800)
  // minimized meanwhile, it has no size and lies nowhere
  desktop.type('drag 100 100')
  desktop.type('minimize')
  desktop.type('screen 910 472')
  desktop.type('restore')
  // The screen shrank while the window was minimized. Once restored it fills the 910 x 472 there
  // are: the zoom is 472 / 700, about 0.674, and 910 divided by that gives 1350.
  await shows(0, 0, 910, 472, 1350, 700)
  desktop.type('maximize')
  desktop.type('screen 1366 728')
  // A maximized window follows the changed screen. 1366 x 728 is enough for the page, so window
  // and page have the same size.
  await shows(0, 0, 1366, 728, 1366, 728)
})
