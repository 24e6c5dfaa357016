import type { Page } from '@playwright/test'
import type { Announcement } from '../contract'
import { card, dialog, expect, hears, login, loseHub, press, stopClock, test, toast, type DemoShop } from './shop'

const notices = (page: Page) => page.locator('.notice')

/** A table that is in use. */
const table = { catename: '临湖散座', roomname: 'A1', roomid: 311 }

test('an order by scanned code is told and opens the bill of its table', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/realdata')
  const line = (goods_id: number, memo: string) => ({ goods_id, memo, quantity: 1, discountprice: 18 })
  const goodlist = [line(9, '桂花糕'), line(10, '<b>绿豆酥</b>')]
  await shop.push('SendToWxDiandan', { ...table, goodlist, goodids: '9,10,', staffNote: '少糖' })
  const notice = notices(page).filter({ hasText: '已扫码点单' })
  await expect(notice).toContainText('临湖散座-A1已扫码点单;桂花糕,<b>绿豆酥</b>, 少糖（点击查看这桌点单）')
  await notice.click()
  await expect(page).toHaveURL(/index3/)
  await expect(page.getByRole('dialog').filter({ hasText: 'A1' })).toBeVisible()
  await expect(notice).toHaveCount(0)
})

test('a repeated call of a table is shown once while its notice is open', async ({ page, shop }) => {
  await login(page)
  const again = () => shop.push('Callservice', { text: '"这桌刚叫过"', roomid: 311, kind: 'wait' })
  await again()
  await expect(notices(page)).toHaveText('消息这桌刚叫过')
  await again()
  await shop.push('Callservice', '请来前台')
  await expect(notices(page)).toHaveCount(2)
  await notices(page).first().getByLabel('关闭').click()
  await expect(notices(page)).toHaveText(['消息请来前台'])
  await again()
  await expect(notices(page)).toHaveCount(2)
})

test('a supplier who sends again and again is heard each time, and told in one notice', async ({ page, shop }) => {
  await page.addInitScript(() => {
    const played: string[] = []
    HTMLMediaElement.prototype.play = async function () {
      played.push(decodeURI(this.src))
    }
    Object.assign(window, { played })
  })
  await login(page)
  for (let times = 0; times < 3; times++) await shop.push('ReplenishmentNotice', null)
  await shop.push('ReturnOrder', null)
  await expect(notices(page)).toHaveText([/已经为您发起补货/, /已经向您发起回货调整/])
  const played = await page.evaluate(() => (window as unknown as { played: string[] }).played)
  expect(played.filter(sound => sound.includes('补货'))).toHaveLength(3)
})

test('each ordered line is printed once on the printer that serves it', async ({ page, shop }) => {
  await page.addInitScript(() => {
    const printed: unknown[] = []
    const invoke = async (channel: string, payload: unknown) => {
      if (!channel.endsWith('PrinterModel')) return undefined
      printed.push(payload)
      return { success: true }
    }
    Object.assign(window, { printed, qlIpc: { invoke } })
  })
  await login(page)
  const line = (Id: number, GoodsName: string, Remark = '') => ({ Id, GoodsName, quantity: 2, Remark })
  const ticket = (roomname: string, goodids: string, ...lines: object[]) =>
    shop.push('PrintGoods', {
      ...table,
      roomname,
      goodids,
      goodlist: JSON.stringify(lines),
      printlogo: '',
      is_print: 1
    })
  await ticket('A1', '9,9,1,', line(9, '桂花糕', '少糖'), line(9, '桂花糕（赠）'), line(1, '龙井<BR>'))
  await ticket('A2', '10,', line(10, '绿豆酥'))

  const papers = () =>
    page.evaluate(() =>
      (window as unknown as { printed: { html: string; printname: string }[] }).printed.map(({ html, printname }) => {
        const paper = new DOMParser().parseFromString(html, 'text/html')
        paper.querySelectorAll('style').forEach(style => style.remove())
        const text = paper.body.textContent.replace(/\s+/g, ' ').replace(/时间:.*?名称/, '名称')
        return `${printname}: ${text.replace(/ ?(台号:|名称|点单总数:) ?/g, ' $1')}`.trim()
      })
    )
  await expect.poll(papers).toHaveLength(2)
  const [first, second] = (await papers()).sort()
  expect(first).toMatch(/^后厨小票机: .*A1.*桂花糕 ?备注:少糖 ?X2 ?桂花糕（赠） ?X2.*总数: ?4$/)
  expect(second).toMatch(/^后厨小票机: .*A2.*绿豆酥 ?X2.*总数: ?2$/)
  const [cloud, ...more] = await shop.calls('Printer/print')
  expect(more).toEqual([])
  expect(cloud!.content).toContain('\n<L><N>龙井         x2\n\n')
})

test('a print request that fails is answered with its reason', async ({ page, shop }) => {
  await login(page)
  await shop.push('Printbill', { Id: 987654, types: 0 })
  await expect.poll(() => shop.calls('Tea/PrintBillAck')).toEqual([{ Id: 987654, Ok: false, Message: '账单不存在' }])
})

test('a push that cannot be read drops that push alone', async ({ page, shop }) => {
  await login(page)
  await shop.push('SendToWxDiandan', null as never)
  await shop.push('BaoxiuMsg', 3)
  await shop.push('BaoxiuMsg', '2')
  await expect(page.locator('.el-message')).toHaveText('维修单已完成')
})

test('over an open dialog notices are a number, and a tap on one opens no other bill', async ({ page, shop }) => {
  await login(page)
  await card(page, 'A1').click()
  const bill = dialog(page, 'A1')
  await shop.push('Callservice', { text: 'A5 呼叫服务员', roomid: 314 })
  await press(bill, '消息 1')
  const call = notices(page).filter({ hasText: 'A5' })
  await call.click()
  await expect(toast(page, '请先关闭当前窗口，再点击这条消息')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(call).toBeHidden()
  await expect(bill).toBeVisible()
  await expect(dialog(page, 'A5')).toHaveCount(0)

  await page.keyboard.press('Escape')
  await call.click()
  await expect(dialog(page, 'A5')).toBeVisible()
})

test('a brief message covers no button of a table, and stands above other dialogs as everywhere', async ({
  page,
  shop
}) => {
  await page.setViewportSize({ width: 1024, height: 700 })
  await login(page)
  // with the marks of the help videos the head is full
  await page.evaluate(() => sessionStorage.setItem('videoFlag', '1'))
  await card(page, 'A1').click()
  const bill = dialog(page, 'A1')
  await expect(bill.getByRole('button', { name: '转台介绍视频教程' })).toBeVisible()
  const message = page.locator('.el-message')
  const top = () => message.evaluate(message => message.getBoundingClientRect().top)
  await shop.push('BaoxiuMsg', 2)
  await expect(message).toBeVisible()
  const box = (await message.boundingBox())!
  const covered = await bill.locator('.el-dialog__header button').evaluateAll(
    (buttons, { x, y, width, height }) =>
      buttons
        .filter(button => {
          const { left, right, top, bottom } = button.getBoundingClientRect()
          return left < x + width && right > x && top < y + height && bottom > y
        })
        .map(({ textContent }) => textContent),
    box
  )
  expect(covered).toEqual([])
  const below = await top()
  await press(bill, '增加消费')
  await expect(dialog(page, '添加消费')).toBeVisible()
  await expect(message).toHaveCount(0)
  await shop.push('BaoxiuMsg', 1)
  await expect(message).toBeVisible()
  expect(await top()).toBeLessThan(below)
})

test('the end of a session takes its open questions along', async ({ page, shop }) => {
  await login(page)
  await card(page, 'A1').click()
  await press(dialog(page, 'A1'), '预结账')
  const question = page.getByText('确认执行预结账吗')
  await expect(question).toBeVisible()
  await shop.push('Jiaoban', 12)
  await expect(page).toHaveURL(/login/)
  await expect(question).toBeHidden()
})

test('an announcement waits until the open dialog has closed', async ({ page, shop }) => {
  await login(page)
  await card(page, 'A1').click()
  await expect(dialog(page, 'A1')).toBeVisible()
  await announce(shop, { Title: '停电通知', Content: '好' })
  await expect.poll(() => shop.calls('Announce/GetList')).toHaveLength(2)
  await expect(page.getByText('停电通知')).toBeHidden()
  await page.keyboard.press('Escape')
  await expect(page.getByText('停电通知')).toBeVisible()
})

/** Puts the page's clock forward until something is so. */
const passUntil = (page: Page, isSo: () => Promise<unknown>) =>
  expect(async () => {
    await page.clock.runFor(1000)
    await isSo()
  }).toPass({ intervals: [20] })

const lost = (page: Page) => page.getByText('与服务器的连接已中断')

test('what guests sent in a short gap is told once the line is back, and leads to the messages', async ({
  page,
  shop
}) => {
  await page.clock.install()
  await login(page)
  await hears(page, shop)
  await shop.scene('order')
  await shop.scene('call')
  await expect(notices(page)).toHaveCount(2)
  const back = await loseHub(page, shop)
  await shop.scene('order')
  await shop.scene('call')
  await shop.scene('checkout')
  back()
  await passUntil(page, () => expect(page.getByText('服务器重连成功')).toBeVisible({ timeout: 100 }))
  // what was told before it is not told again
  const missed = notices(page).filter({ hasText: '断线期间的消息' })
  await expect(missed).toContainText('有1个扫码点单、2次服务呼叫没有提醒，这台电脑也没有打印厨房小票。')
  await expect(lost(page)).toBeHidden()
  await missed.click()
  await expect(page).toHaveURL(/accountdetail\?key=3/)
  await expect(missed).toBeHidden()
})

test('without the hub the board reads its tables, and the page connects again by itself', async ({ page, shop }) => {
  await page.clock.install()
  await login(page)
  const table = page.locator('.room-card', { hasText: '兰亭' })
  await expect(table).toContainText('预订')
  const back = await loseHub(page, shop)
  await passUntil(page, () => expect(lost(page)).toBeVisible({ timeout: 100 }))
  const { length } = await shop.calls('Default/GetRoom')
  await shop.clock(240)
  // a failure of what nobody waits for is not told
  await shop.next('Default/GetRoom', { status: 500 })
  await passUntil(page, async () => expect((await shop.calls('Default/GetRoom')).length).toBe(length + 2))
  await expect(table).toContainText('空闲')
  await expect(page.locator('.el-message--error')).toHaveCount(0)
  await expect(lost(page)).toHaveCount(1)
  back()
  await passUntil(page, () => expect(page.getByText('服务器重连成功')).toBeVisible({ timeout: 100 }))
  await expect(lost(page)).toBeHidden()
  await shop.push('BaoxiuMsg', 1)
  await expect(page.getByText('维修单已受理')).toBeVisible()
})

test('a press on the notice of the lost line connects at once, also below an open dialog', async ({ page, shop }) => {
  await page.clock.install()
  await login(page)
  const back = await loseHub(page, shop)
  await passUntil(page, () => expect(lost(page)).toBeVisible({ timeout: 100 }))
  await card(page, 'A1').click()
  await expect(dialog(page, 'A1')).toBeVisible()
  await stopClock(page)
  back()
  await page.locator('.held-notice', { hasText: '与服务器的连接已中断' }).click()
  await expect(page.getByText('服务器重连成功')).toBeVisible()
  await expect(lost(page)).toBeHidden()
})

test('where the login has expired meanwhile, the page leads to the login', async ({ page, shop }) => {
  await page.clock.install()
  await login(page)
  await loseHub(page, shop)
  await page.evaluate(() => sessionStorage.setItem('SessionKey', 'expired'))
  await passUntil(page, () => expect(page.getByRole('button', { name: '重新登录' })).toBeVisible({ timeout: 100 }))
  await press(page, '重新登录')
  await expect(page).toHaveURL(/login/)
})

test('a login elsewhere ends the session; one of the same window and the end of another shift do not', async ({
  page,
  shop
}) => {
  await page.clock.install()
  await login(page)
  const mark = await page.evaluate(() => {
    const [, payload = ''] = sessionStorage.getItem('SessionKey')!.split('.')
    return Object.entries(JSON.parse(atob(payload)) as object).find(([claim]) =>
      claim.endsWith('/surname')
    )![1] as string
  })
  await shop.push('SeatTaken', mark)
  await shop.push('Jiaoban', 13)
  await hears(page, shop)
  // the page waits a moment before it looks whose login it was
  await page.clock.runFor(2000)
  await card(page, 'A1').click()
  await expect(dialog(page, 'A1').locator('.due')).toBeVisible()
  await shop.push('SeatTaken', 'another')
  await page.getByRole('button', { name: '重新登录' }).click()
  await expect(page).toHaveURL(/login/)
})

test('a session that has ended is not taken up again by a reload', async ({ page, shop }) => {
  await login(page)
  await shop.push('SeatTaken', 'another')
  await expect(page.getByText('这个账号已在另一台电脑登录，请重新登录')).toBeVisible()
  await page.reload()
  await expect(page).toHaveURL(/login/)
})

test('what changes before the desk has joined its shop still reaches the board', async ({ page, shop }) => {
  let joins = () => {}
  const held = new Promise<void>(resolve => (joins = resolve))
  await page.route('**/Tea/negotiate*', async route => {
    await held
    await route.continue()
  })
  await login(page, 'cashier')
  const table = page.locator('.room-card', { hasText: '兰亭' })
  await expect(table).toContainText('预订')
  await shop.clock(240)
  joins()
  await expect(table).toContainText('空闲')
})

async function announce(shop: DemoShop, ...rows: Partial<Announcement>[]) {
  const full = rows.map((row, index) => ({ Id: index + 50, Title: '公告', CreateDate: '', Publisher: '', ...row }))
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: full } } })
  await shop.push('SysAnnounce', null)
}

test('an announcement brings no more than plain markup', async ({ page, context, shop }) => {
  await login(page)
  const cases = [
    ['1 < 2 & 3\n好', '1 &lt; 2 &amp; 3<br>好'],
    ['<p>好<script>alert(1)</script><iframe src="https://a.example/"></iframe></p>', '<p>好</p>'],
    ['<table><thead><tr><th>价<b>目</b></th></tr></thead></table><h1>好</h1>', '价<b>目</b>好'],
    ['<p class="x" style="color:red" data-a="1" aria-label="x" onclick="x()">好</p>', '<p>好</p>'],
    ['<a href="javascript:alert(1)" src="https://a.example/">a</a>', '<a>a</a>'],
    ['<img src="data:image/png;base64,AA" alt="图" onerror="x()">', '<img alt="图">'],
    ['<a href="/stand-in/reset">a</a><p href="https://a.example/">b</p>', '<a>a</a><p>b</p>'],
    ['<a href="https://a.example/x" target="_self">去看看</a>', '<a href="https://a.example/x">去看看</a>']
  ]
  await announce(shop, ...cases.map(([Content]) => ({ Content })))
  const texts = page.getByRole('dialog', { name: '系统公告' }).locator('article > .text')
  await expect(texts).toHaveCount(cases.length)
  expect(await texts.evaluateAll(all => all.map(text => text.innerHTML))).toEqual(cases.map(([, html]) => html))

  await context.route('https://a.example/**', route => route.fulfill({ body: '' }))
  const opened = context.waitForEvent('page')
  await page.getByText('去看看').click()
  expect((await opened).url()).toBe('https://a.example/x')
  await expect(page).toHaveURL(/index3/)
})

test('a muted announcement does not come back after the next login', async ({ page, shop }) => {
  await login(page)
  const rows = [{ Title: '停电通知' }, { Title: '新功能' }].map(row => ({ ...row, Content: '好' }))
  await announce(shop, ...rows)
  const dialog = page.getByRole('dialog', { name: '系统公告' })
  await dialog.locator('article', { hasText: '停电通知' }).getByText('不再弹出').click()
  await dialog.getByRole('button', { name: '知道了' }).click()
  await expect(dialog).toBeHidden()
  await shop.push('Jiaoban', 12)
  await expect(page).toHaveURL(/login/)
  await login(page)
  await announce(shop, ...rows)
  await expect(dialog.locator('h3')).toHaveText('新功能')
})
