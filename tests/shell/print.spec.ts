/*
 * Sends receipts through the page's bridge and looks at what is left behind: the answers, the
 * files in user/printed, the temp folder and the open windows. The first test covers the choice of
 * printer and what a receipt may load, the second a job that must survive its window, a second
 * start and quitting.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { expect, invoke, test } from './desktop'

test('a receipt goes to the printer meant, with the pictures of the page and without running scripts', async ({
  desktop,
  serve
}) => {
  const asked: string[] = []
  const shop = await serve(({ url = '' }, answer) => {
    // The list shows which parts of a receipt were loaded. The request for silent.png is left
    // open, so its job has to finish without that picture.
    asked.push(url)
    // the store of pictures may be out of reach
    if (url.endsWith('silent.png')) return
    answer.writeHead(200, { 'Content-Type': 'text/html' }).end('<!doctype html><title>desk</title>')
  })
  await desktop.build()
  desktop.start({ platform: 'win32', environment: { QL_CASHIER_URL: `${shop}/cashier/` } })
  const window = await desktop.page(page => page.url().startsWith(shop))

  // The three relative addresses are probes: the logo must be fetched from beside the page under
  // /cashier/, while a request for ran.png would betray a running script and one for frame a
  // loaded iframe.
  const html = `<p>茶 ￥38</p><img src="logo.png"><script>new Image().src = 'ran.png'</script><iframe src="frame"></iframe>`
  const began = Date.now()
  // The four jobs run at once, and Promise.all keeps their answers in the order of the calls. The
  // first name has spaces around it and still finds Kitchen_80; the empty one ends at Receipt_80.
  const answers = Promise.all([
    invoke(window, 'PrinterModel2', { html, printname: ' 后厨小票机 ' }),
    invoke(window, 'PrinterModel', { html: `${html}<img src="silent.png">`, printname: '' }),
    invoke(window, 'PrinterModel3', { html, printname: 'Nowhere' }),
    invoke(window, 'PrinterModel4', { printname: 'Receipt_80' })
  ])
  expect(await answers).toEqual([
    { success: true },
    { success: true },
    { success: false, message: '没有找到打印机“Nowhere”' },
    { success: false, message: '没有要打印的内容' }
  ])
  // a job window that closes sooner takes its job with it
  expect(Date.now() - began).toBeGreaterThan(4400)
  const printed = readdirSync(join(desktop.folder, 'user/printed'))
  // The leading digits and dashes differ from run to run and are cut off; sorting makes the order
  // in which the jobs finish irrelevant.
  expect(printed.map(name => name.replace(/^[\d-]+/, '')).sort()).toEqual(['Kitchen_80.pdf', 'Receipt_80.pdf'])
  expect(asked).toContain('/cashier/logo.png')
  expect(asked).not.toContain('/cashier/ran.png')
  expect(asked).not.toContain('/cashier/frame')
  await expect.poll(() => readdirSync(join(desktop.folder, 'user/temp'))).toEqual([])
  await expect.poll(() => desktop.windows()).toEqual([window])
})

test('a receipt under way comes out, whoever closes the window, starts again or quits meanwhile', async ({
  desktop
}) => {
  desktop.write('web/index.html', '<!doctype html><title>desk</title>')
  await desktop.build()
  // where the program outlives its windows, unless one quits
  desktop.start({ platform: 'darwin' })
  const isDesk = (page: Page) => page.url().endsWith('/index.html')
  const window = await desktop.page(isDesk)
  // Not awaited, because the window that asked is closed before the answer; the rejection this
  // brings is swallowed.
  invoke(window, 'PrinterModel2', { html: '<p>茶 ￥38</p>', printname: '后厨小票机' }).catch(() => {})
  // The second window belongs to the job, so the receipt is under way before the desk closes.
  await expect.poll(() => desktop.windows().length).toBe(2)
  await window.close()
  expect(await desktop.startAgain()).toBe(0)
  await desktop.page(isDesk)
  expect(await desktop.quit()).toBe(0)
  // Exactly one file: the job was neither lost nor printed twice.
  expect(readdirSync(join(desktop.folder, 'user/printed'))).toHaveLength(1)
})
