/*
 * Walks through the login page, from the first keystroke to the cashier's board at `#/index3`.
 * Every test starts on the freshly opened form; those that must change something before the page
 * loads reload it afterwards. The paths covered are password, SMS code and reset, what is
 * remembered with and without the shell, and failures on each step of the way in. The tests judge
 * by what the form shows, by the calls that the shop recorded, and by what is left in cookies and
 * storage.
 */
import type { Page } from '@playwright/test'
import { expect, press, test } from './shop'

/**
 * The match must be exact: a label is otherwise found by any part of it, and 密码 is also in 新密码 and
 * in 记住账号和密码.
 */
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true })
const error = (page: Page) => page.locator('form [role=alert]')
const inside = (page: Page) => page.waitForURL(/#\/index3/)

async function submit(page: Page, account: string, password: string) {
  await field(page, '账号').fill(account)
  await field(page, '密码').fill(password)
  await press(page, '进入收银')
}

test.beforeEach(({ page }) => page.goto('#/login'))

test('a password login goes on by password, whatever tab shows when the shops arrive', async ({ page, shop }) => {
  // A promise runs its function at once, so `arrive` is already the real resolver when the route
  // is set up. The list of shops is held back until the test calls it, which leaves time to change
  // the tab while the login is under way.
  let arrive = () => {}
  const isLate = new Promise<void>(resolve => (arrive = resolve))
  await page.route('**/api/Account/LoginList', route => isLate.then(() => route.continue()))
  await submit(page, 'boss', 'demo1234')
  await page.getByRole('tab', { name: '短信' }).click()
  arrive()
  await press(page, '山岚茶舍·龙井店')
  await inside(page)
  // The tab now shows SMS, yet the choice of a shop must finish what was begun: one password login
  // with the shop's number, and no call to the SMS endpoint.
  expect(await shop.calls('Account/Login')).toEqual([{ UserName: 'boss', Password: 'demo1234', code: '', compid: 4 }])
  expect(await shop.calls('Account/LoginSms')).toEqual([])
  expect(await page.evaluate(() => sessionStorage.ShopName)).toBe('山岚茶舍·龙井店')
})

test('the fifth wrong password brings the picture, and a rest stops the counting', async ({ page, shop }) => {
  const picture = page.getByAltText('验证码，点击更换')
  for (let attempt = 1; attempt <= 5; attempt++) {
    // Checked before each attempt, the fifth included, so four wrong passwords must not be enough
    // to bring the picture.
    await expect(picture).toBeHidden()
    await submit(page, 'cashier', 'wrong')
    // The message is the same each time, and the one from the attempt before would pass at once.
    // Counting the calls first makes sure that this attempt was really sent.
    await expect.poll(async () => (await shop.calls('Account/LoginList')).length).toBe(attempt)
    await expect(error(page)).toHaveText('账号或密码不正确')
  }
  await expect(picture).toBeVisible()

  await field(page, '图形验证码').fill('1111')
  await press(page, '进入收银')
  await expect(error(page)).toHaveText('图形验证码不正确')
  await expect(field(page, '图形验证码')).toHaveValue('')
  // One picture came with the fifth failure, another replaces it after the wrong code. The rest
  // that is announced next fetches none, so the number stays at 2.
  await expect.poll(async () => (await shop.calls('Account/RndNum')).length).toBe(2)

  await shop.next('Account/LoginList', { body: { SessionKey: '9', AdvanceTime: 10 } })
  await field(page, '图形验证码').fill('8888')
  await press(page, '进入收银')
  await expect(error(page)).toHaveText('请15分钟后再试')
  expect(await shop.calls('Account/RndNum')).toHaveLength(2)

  // Only account and password are filled in here; no new picture code is needed to get inside
  // after the rest.
  await submit(page, 'cashier', 'demo1234')
  await inside(page)
})

test('a second try takes the place of what was typed before', async ({ page, shop }) => {
  await submit(page, 'lead', 'wrong')
  await expect(error(page)).toHaveText('账号或密码不正确')
  // Clicked and typed rather than filled, because `fill` would clear the field by itself. If the
  // click did not select the old text, 'lead' and 'cashier' would run together.
  await field(page, '账号').click()
  await page.keyboard.type('cashier')
  await field(page, '密码').click()
  await page.keyboard.type('wrong too')
  // The delay holds the second refusal back for a second, long enough to see the old message
  // vanish. Without it the same words might return before the check for hiding looks.
  await shop.next('Account/LoginList', { delay: 1000 })
  await page.keyboard.press('Enter')
  await expect(error(page)).toBeHidden()
  await expect(error(page)).toHaveText('账号或密码不正确')
  // nobody sees behind the dots what stands there
  await page.keyboard.type('demo1234')
  await page.keyboard.press('Enter')
  await inside(page)
  expect(await page.evaluate(() => sessionStorage.MasterName)).toBe('林晓')
})

test('an SMS code logs in; its picture rests for the minute of the countdown', async ({ page, shop }) => {
  // The page's clock must be replaced before the countdown starts, so that its timers are the ones
  // that `runFor` moves. 61 seconds are one more than the minute and pass without real waiting.
  await page.clock.install()
  await page.getByRole('tab', { name: '短信' }).click()
  await field(page, '手机号 / 登录账号').fill('cashier')
  await field(page, '图形验证码').fill('8888')
  await press(page, '获取验证码')
  await expect(page.getByText('已发送至绑定手机138****0013')).toBeVisible()
  await expect(field(page, '短信验证码')).toBeFocused()

  // Only the end of the label is matched, so the same locator finds the button both during the
  // countdown and after it.
  const send = page.getByRole('button', { name: /重新获取$/ })
  await expect(send).toBeDisabled()
  // Forced, so that the click goes out even if the picture counts as not clickable. It must bring
  // the notice and no request: the count stays at 1 until the countdown is over, then a new
  // picture makes it 2.
  await page.getByAltText('图形验证码').click({ force: true })
  await expect(page.getByText('倒计时结束前不能换图').first()).toBeVisible()
  expect(await shop.calls('Account/RndNum?kind=sms')).toHaveLength(1)
  await page.clock.runFor(61_000)
  await expect(send).toBeEnabled()
  await expect.poll(async () => (await shop.calls('Account/RndNum?kind=sms')).length).toBe(2)

  await field(page, '短信验证码').fill('123456')
  await press(page, '进入收银')
  await inside(page)
})

test('a forgotten password is set anew', async ({ page, context }) => {
  await press(page, '忘记密码')
  await field(page, '手机号 / 登录账号').fill('cashier')
  await field(page, '短信验证码').fill('000000')
  await field(page, '新密码').fill('spring-tea')
  await press(page, '保存新密码')
  await expect(error(page)).toHaveText('验证码错误或已过期')
  await field(page, '短信验证码').fill('123456')
  // Being offline gives no answer at all, which has to read differently from the server's refusal
  // above. The next press fills in nothing again, so the form must have kept its three entries.
  await context.setOffline(true)
  await press(page, '保存新密码')
  await expect(error(page)).toHaveText('修改失败，请重试')
  await context.setOffline(false)
  await press(page, '保存新密码')
  await expect(page.getByText('修改成功！')).toBeVisible()
  await submit(page, 'cashier', 'spring-tea')
  await inside(page)
})

test('without the shell the account is remembered, and the password nowhere', async ({ page, context }) => {
  // Sorted, because the order of cookies is no part of what is checked.
  const remembered = async () => (await context.cookies()).map(({ name }) => name).sort()
  await page.getByLabel('记住账号和密码').check()
  await submit(page, 'cashier', 'demo1234')
  await inside(page)
  expect(await remembered()).toEqual(['account', 'remember', 'tokendata'])
  const stored = await page.evaluate(
    () => document.cookie + JSON.stringify([{ ...localStorage }, { ...sessionStorage }])
  )
  expect(stored).not.toContain('demo1234')

  // A second page of the same context shares the cookies but has its own session storage, so the
  // account can only come from what was remembered. Removing the tick must drop both cookies at
  // once, without another login.
  const next = await context.newPage()
  await next.goto('#/login')
  await expect(field(next, '账号')).toHaveValue('cashier')
  await expect(field(next, '密码')).toHaveValue('')
  await next.getByLabel('记住账号和密码').uncheck()
  expect(await remembered()).toEqual(['tokendata'])
})

test('the shell keeps the pair and fills the form', async ({ page }) => {
  await page.addInitScript(() => {
    const sent: unknown[] = []
    const invoke = async (channel: string, payload: unknown) => {
      sent.push([channel.split('.').pop(), payload])
      if (channel.endsWith('GetCookie')) return { vipname: 'cashier', vippass: 'demo1234' }
    }
    Object.assign(window, { qlIpc: { invoke }, sent })
  })
  await page.reload()
  await expect(field(page, '密码')).toHaveValue('demo1234')
  await press(page, '进入收银')
  await inside(page)
  // The pair is read as `vipname` and `vippass` but saved as `username` and `password`. The notes
  // live on `window` and survive because the way in changes only the hash.
  expect(await page.evaluate(() => (window as unknown as { sent: unknown[] }).sent)).toContainEqual([
    'SetCookie',
    { username: 'cashier', password: 'demo1234' }
  ])
})

test('a failure on any step says so and keeps the form; missing rooms keep nobody out', async ({
  page,
  context,
  shop
}) => {
  await context.setOffline(true)
  await submit(page, 'cashier', 'demo1234')
  await expect(error(page)).toHaveText('登录失败，请重试')
  await context.setOffline(false)

  // The tags must appear as plain characters: if the message were taken for markup, the text would
  // read 门店已停用 and the comparison fail.
  await shop.next('Account/Login', { body: { SessionKey: '5', message: '门店<b>已停用</b>' } })
  await press(page, '进入收银')
  await expect(error(page)).toHaveText('门店<b>已停用</b>')

  // Each failure lies one step further along. From here on only the button is pressed, so every
  // retry depends on the form still holding account and password.
  await shop.next('Setting/GetAllPermission', { status: 500 })
  await press(page, '进入收银')
  await expect(error(page)).toHaveText('进入收银台失败，请重新登录')
  await expect(field(page, '密码')).toHaveValue('demo1234')

  await shop.next('Default/GetRoom', { status: 500 })
  await press(page, '进入收银')
  await inside(page)
})

test('the board stands with the rooms that the login has read', async ({ page }) => {
  // the shop may still hear of the journey before
  const asked: string[] = []
  // Keeps what follows `/api/` in each address, and counts only from here on, within this page.
  page.on('request', request => asked.push(request.url().split('/api/').at(-1)!))
  // once it hears of changes, it reads them anew
  await page.route(/\/Tea\/negotiate/, route => route.abort())
  // nor are they old before a busy machine has drawn the board
  await page.evaluate(() => {
    // With the clock standing still, no time passes between the login's reading of the rooms and
    // the board's drawing. The change lasts because no reload follows.
    const since = performance.now()
    performance.now = () => since
  })
  await submit(page, 'cashier', 'demo1234')
  // The cards come first: counting requests before the board is drawn would miss a second reading.
  await expect(page.locator('.room-card')).toHaveCount(18)
  expect(asked.filter(path => path === 'Default/GetRoom')).toHaveLength(1)
})

test('a first start is black and gold, under the brand that the server names', async ({ page, shop }) => {
  await expect(page.getByRole('button', { name: '黑金' })).toHaveAttribute('aria-pressed', 'true')
  expect(await page.evaluate(() => localStorage.theme)).toBe('custom-black_gold')
  await press(page, '标准')
  await shop.next('ServiceHook/PublicBrand', { body: { code: '1', result: { ProductName: '云起茶社', Seal: '' } } })
  await page.reload()
  await expect(page.getByRole('heading', { name: '云起茶社' })).toBeVisible()
  await expect(page.getByText(/^© \d{4} 栖岚科技$/)).toBeVisible()
  await expect(page.getByRole('button', { name: '标准' })).toHaveAttribute('aria-pressed', 'true')
})

test('each document opens under its own title, alone', async ({ page }) => {
  for (const [title, heading, other] of [
    ['用户协议', '栖岚智慧门店系统用户协议', '相关定义'],
    ['隐私政策', '栖岚门店系统隐私权政策', '用户行为规范']
  ] as const) {
    await press(page, title)
    const window = page.getByRole('dialog', { name: title })
    await expect(window.getByRole('heading', { name: heading })).toBeVisible()
    await expect(window.getByRole('heading', { name: other })).toHaveCount(0)
    await press(page, '关 闭')
    // The window must be gone before the next round, or it could still cover the button for the
    // other document.
    await expect(window).toBeHidden()
  }
})
