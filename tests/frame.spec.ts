/*
 * Checks what surrounds the pages: the menu bars, the way back, the switch of shops, handover,
 * logout, the duty reminder and rights that change during work. Expected menus come from written
 * lists for each account and, where every entry is opened, from the app's own menu tables. Trouble
 * is made in two places: shop.next queues an answer of the demo shop, while page.route holds,
 * delays or drops a request in the browser. What has reached the shop is read back with
 * shop.calls, so a test can also prove that nothing was sent, or nothing twice.
 */
import type { Page, Route } from '@playwright/test'
import type { LocalPrintRequest } from '../contract/bridge'
import { thirdRows } from '../web/frame/codes'
import { subBars, topTabs } from '../web/frame/menus'
import { detailOf } from './bills'
import { ask, dialog, expect, login, press, stopClock, test, type Account } from './shop'

/**
 * The bars are told apart by their accessible names. A locator searches anew at each use, so these
 * keep working when another page brings other entries.
 */
const tabs = (page: Page) => page.getByRole('navigation', { name: '主菜单' }).getByRole('button')
const entries = (page: Page) => page.getByRole('navigation', { name: '二级菜单' }).getByRole('button')
const thirdRow = (page: Page) => page.getByRole('navigation', { name: '三级菜单' }).getByRole('button')
const shopButton = (page: Page) => page.getByRole('button', { name: '切换店铺' })

/**
 * The entries belong to the user menu, which has to be opened first. Without exact, 交班 would also
 * match 交班记录, and a click on two matches fails.
 */
async function choose(page: Page, entry: string) {
  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: entry, exact: true }).click()
}

const own = ['账号信息', '交班', '交班记录', '退出登录']
/**
 * Each row holds the account, its first page, its tabs, its user menu and whether it may switch
 * shops. Tabs and menu entries are compared as whole lists, so their order counts and an extra one
 * fails.
 */
const frames: [Account, string, string[], string[], boolean][] = [
  ['boss', '/index3', ['营业', '账单', '报表', '会员', '库存', '营销', '财务', '设置'], own, true],
  ['lead', '/index3', ['营业', '账单', '会员'], own, false],
  ['cashier', '/index3', ['营业'], own, false],
  ['longjing', '/index3', ['营业', '库存'], own, false],
  ['ware', '/realgoods', ['报表', '库存', '设置'], ['退出登录'], false]
]
/**
 * One address for each tab that is tried directly; 营业 and 设置 are not among them.
 */
const pageOf = {
  账单: '/goodsbill',
  报表: '/yy_jymx',
  会员: '/memberlevel',
  库存: '/pandian',
  营销: '/couponList',
  财务: '/finance'
}
for (const [account, start, expectedTabs, menu, choosesShop] of frames) {
  test(`${account} starts on ${start} and sees what the account may use`, async ({ page }) => {
    await login(page, account)
    await page.waitForURL(`**/#${start}`)
    await expect(tabs(page)).toHaveText(expectedTabs)
    // Number turns true into 1 and false into 0, so one check covers the button that is there and
    // the one that must be missing.
    await expect(shopButton(page)).toHaveCount(Number(choosesShop))
    await page.locator('header .user').click()
    await expect(page.getByRole('menuitem')).toHaveText(menu)

    // nor does an address lead where no tab does
    for (const [tab, path] of Object.entries(pageOf)) {
      await page.goto(`#${path}`)
      // For lead, 账单 and 会员 open and get marked, while the other four addresses end at nofind. For
      // cashier all six do.
      if (!expectedTabs.includes(tab)) await expect(page).toHaveURL(/nofind\d?$/)
      else await expect(tabs(page).filter({ hasText: tab })).toHaveAttribute('aria-current', 'page')
    }
  })
}

test('every entry of the menus opens a page of its own', async ({ page }) => {
  test.setTimeout(90_000)
  await login(page)
  const opened = [page.url()]
  // The address has to change first; until then the checks after it could be met by the page that
  // was open before. That is why an entry that is already open must not be passed in.
  const open = async (button: ReturnType<typeof tabs>) => {
    const before = page.url()
    await button.click()
    await expect(page).not.toHaveURL(before)
    await expect(button).toHaveAttribute('aria-current', 'page')
    await expect(page.getByText('无权限', { exact: true })).toBeHidden()
    opened.push(page.url())
  }
  // A tab without a bar gives an empty list, and that demands that no button is shown at all.
  const labelsOf = (row: { label: string }[] = []) => row.map(({ label }) => label)
  // The first tab is open since the login and its address is already in the list, so the loop
  // starts at the second.
  for (const { label, code } of topTabs.slice(1)) {
    await open(tabs(page).filter({ hasText: label }))
    // the bars follow the page, which may still be on its way; the first entry is what the tab has opened
    await expect(entries(page)).toHaveText(labelsOf(subBars[code]))
    for (const [place, entry] of (subBars[code] ?? []).entries()) {
      // Place 0 was opened together with the tab. Pressing it again would not change the address,
      // and open would wait in vain; the third row leaves out its first entry for the same reason.
      if (place) await open(entries(page).nth(place))
      const row = thirdRows[code]?.[entry.code]
      await expect(thirdRow(page)).toHaveText(labelsOf(row))
      for (const { label } of row?.slice(1) ?? []) await open(thirdRow(page).filter({ hasText: label }))
    }
  }
  // Without a lower bound, nearly empty menu tables would pass the comparison below unnoticed.
  expect(opened.length).toBeGreaterThan(45)
  // A set drops repeated addresses, so equal sizes mean that no two entries led to the same page.
  expect(new Set(opened).size).toBe(opened.length)
})

test('the way back marks the menus of the page it leads to', async ({ page }) => {
  await login(page)
  await press(page, '报表')
  await press(page, '员工报表')
  await expect(page).toHaveURL(/yg_cztj/)
  await press(page, '库存')
  await expect(page).toHaveURL(/realgoods/)
  await page.goBack()
  await expect(thirdRow(page).filter({ hasText: '充值统计' })).toHaveAttribute('aria-current', 'page')
  await expect(tabs(page).filter({ hasText: '报表' })).toHaveAttribute('aria-current', 'page')
  // the window remembers where it was, the page after a reload does not
  await page.reload()
  await expect(page).toHaveURL(/index3/)
  // The start page was put behind the reloaded one, so one step back is the staff report again.
  // Its bars must be marked from the address alone, as nothing was clicked since the reload.
  await page.goBack()
  await expect(thirdRow(page).filter({ hasText: '充值统计' })).toHaveAttribute('aria-current', 'page')
})

test('a page that is pressed while the first one is still on its way is shown at once', async ({ page, shop }) => {
  await login(page)
  await press(page, '库存')
  await expect(page).toHaveURL(/realgoods/)
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  // A handler that does nothing leaves the request open for good, so the first page never arrives.
  await page.route(/DeskPage/, () => {})
  // Waiting only for the commit lets the test press a tab while the rest is still loading.
  await page.reload({ waitUntil: 'commit' })
  await press(page, '会员')
  await expect(page.getByText('会员总数', { exact: true })).toBeVisible()
})

test('what no tab leads to stands under 更多 and bears its name', async ({ page }) => {
  await login(page)
  await press(page, '更多')
  await page.getByRole('menuitem', { name: '商品列表' }).click()
  await expect(page.getByRole('heading', { name: '商品列表' })).toBeVisible()
  // The two locators are intersected: no tab may carry the mark, which belongs to 更多 as long as
  // this page is shown.
  await expect(tabs(page).and(page.locator('[aria-current]'))).toHaveCount(0)
  await expect(page.getByRole('button', { name: '更多' })).toHaveAttribute('aria-current', 'page')
  await press(page, '库存')
  await expect(page.getByRole('heading', { name: '商品列表' })).toBeHidden()

  // an address without content of its own leads on
  await page.evaluate(() => void (location.hash = '#/yg_sptctj'))
  await press(page, '打开“员工提成统计”')
  await expect(thirdRow(page).filter({ hasText: '员工提成统计' })).toHaveAttribute('aria-current', 'page')
})

/** A page that was not open yet brings its code: one file of the built page, many of the running source. */
const onScripts = (page: Page, handle: (route: Route) => unknown) =>
  page.route(/./, route => (route.request().resourceType() === 'script' ? handle(route) : route.fallback()))

test('a tab that the next one overtakes leaves no mark', async ({ page }) => {
  await login(page)
  // The first page must have brought its code before scripts are held back, or its own would be
  // caught as well.
  await expect(page.locator('.room-card').first()).toBeVisible()
  // the first page arrives while the second is still on its way
  const first: Route[] = []
  // Scripts asked for while this is true are kept in the list until the test lets them go; later
  // ones are delayed by 600 ms. That gives the overtaken page time to arrive first.
  let isFirst = true
  await onScripts(page, route => {
    if (isFirst) first.push(route)
    else setTimeout(() => void route.continue(), 600)
  })
  await press(page, '报表')
  // The bar shows that 报表 is on its way before the flag turns; otherwise its scripts could be
  // taken for those of 设置.
  await expect(page.getByRole('progressbar', { name: '正在打开页面' })).toBeVisible()
  isFirst = false
  await press(page, '设置')
  for (const route of first) await route.continue()
  await expect(page).toHaveURL(/setting/)
  await expect(page.getByRole('progressbar', { name: '正在打开页面' })).toBeHidden()
  // One step back must be the start page. Had the overtaken tab left an entry in the history, this
  // would end on the report instead.
  await page.goBack()
  await expect(page).toHaveURL(/index3/)
  await expect(tabs(page).filter({ hasText: '营业' })).toHaveAttribute('aria-current', 'page')
})

test('a tab whose page does not come leaves the menus as they are', async ({ page }) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await onScripts(page, route => route.abort())
  await press(page, '报表')
  const question = dialog(page, '提示')
  await expect(question).toContainText('页面没有打开')
  await expect(tabs(page).filter({ hasText: '营业' })).toHaveAttribute('aria-current', 'page')
  // the browser remembers that it did not come
  await page.unrouteAll()
  // This has to load the whole document again and still arrive at the report that was asked for,
  // not at the start page.
  await press(question, '重新加载')
  await expect(page).toHaveURL(/realdata/)
  await expect(tabs(page).filter({ hasText: '报表' })).toHaveAttribute('aria-current', 'page')
})

test('the way back takes no typed dialog along unasked', async ({ page }) => {
  await login(page)
  await page.goto('#/memberindex')
  await press(page, '+新增会员')
  const name = dialog(page, '新增会员').getByLabel('会员姓名：')
  await name.pressSequentially('温如玉')
  // The browser has changed the address by the time the question appears, so staying has to bring
  // the old address back as well as keep the text.
  await page.goBack()
  await press(dialog(page, '提示'), '继续编辑')
  await expect(name).toHaveValue('温如玉')
  await expect(page).toHaveURL(/memberindex/)
  // The second try shows that staying did not use up the step: the start page is still the one
  // behind.
  await page.goBack()
  await press(dialog(page, '提示'), '离开')
  await expect(page).toHaveURL(/index3/)
  await expect(name).toBeHidden()
})

test('a page that does not come, nor the frame around it, is told of once, and no work is called lost', async ({
  page
}) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await onScripts(page, route => route.abort())
  await press(page, '寄存管理')
  // The question is awaited before looking for the general error text, whose absence would prove
  // nothing while the scripts are still failing.
  await expect(dialog(page, '提示')).toContainText('页面没有打开')
  await expect(page.getByText('页面出错了')).toBeHidden()
})

test('a page that did not come is there after a reload, also where its area begins with another one', async ({
  page
}) => {
  await login(page)
  await press(page, '更多')
  await page.getByText('微服务', { exact: true }).click()
  // The area's first page is loaded before scripts are stopped, so only the second one is missing.
  await expect(page).toHaveURL(/microservices/)
  await onScripts(page, route => route.abort())
  await press(page, '报修服务')
  const question = dialog(page, '提示')
  await expect(question).toContainText('页面没有打开')
  await page.unrouteAll()
  await press(question, '重新加载')
  // An entry of the repair list proves that the reload led to the page that failed and not to the
  // first one of its area.
  await expect(page.getByRole('listitem').filter({ hasText: '桌面净化灯不亮' })).toBeVisible()
})

test('a shop is switched as a whole or not at all', async ({ page, shop }) => {
  await login(page)
  // The spread makes a plain copy of the storage, which can be handed from the page to the test
  // and compared later.
  const session = () => page.evaluate(() => ({ ...sessionStorage }))
  const before = await session()
  const change = async () => {
    await shopButton(page).click()
    await page.getByRole('menuitem', { name: '山岚茶舍·龙井店' }).click()
  }
  // The switch is broken at three points: an answer with nothing but a key, a refusal by the shop,
  // and a failure when the rights are fetched. After all three the old name is still shown and
  // every old session value is still in place.
  await shop.next('Default/ChangeShop', { body: { SessionKey: '3' } })
  await change()
  await expect(page.getByText('获取公司信息失败！')).toBeVisible()
  await shop.next('Default/ChangeShop', { body: { code: '0', result: '该店铺已停用' } })
  await change()
  await expect(page.getByText('该店铺已停用')).toBeVisible()
  await shop.next('Setting/GetAllPermission', { status: 500 })
  await change()
  await expect(page.getByText('服务器暂时无法处理，请稍后重试')).toBeVisible()
  await expect(shopButton(page)).toHaveText('山岚茶舍·湖滨店')
  expect(await session()).toMatchObject(before)

  // as long as the old shop is still shown, nobody saves anything of it into the new one
  await page.evaluate(() => {
    // A cover that is fading out no longer counts, since it is on its way to giving the page free.
    const isCovered = () => !!document.querySelector('.covered:not(.el-loading-fade-leave-active)')
    // The note is taken at the last moment of the old document. It goes into the session storage
    // because that outlives the page change, while variables do not.
    addEventListener('pagehide', () => sessionStorage.setItem('covered', String(isCovered())))
  })
  await change()
  await expect(shopButton(page)).toHaveText('山岚茶舍·龙井店')
  // The bars are escaped because they would otherwise separate alternatives, the last of them
  // empty, and the pattern would fit any text.
  expect((await session()).UserInfo).toMatch(/^12\|4\|7\|1\|/)
  expect(await session()).toMatchObject({ covered: 'true' })
})

test('a handover prints its statement, and then the session ends', async ({ page, shop }) => {
  await page.addInitScript(() => {
    const printed: unknown[] = []
    const invoke = async (channel: string, payload: unknown) => {
      if (!channel.endsWith('PrinterModel4')) return
      printed.push(payload)
      // The slow printer keeps the printing message up long enough to be seen, and shows that the
      // logout waits for the paper.
      await new Promise(resolve => setTimeout(resolve, 800))
      return { success: true }
    }
    Object.assign(window, { qlIpc: { invoke }, printed })
  })
  await login(page, 'lead')
  // a cup of tea was not as it should be
  const [cup] = (await detailOf(page, 9)).detail
  const back = { password: '6666', qty: '1', id: cup!.id, bill_id: 9, memo: '', returnmoney: '36.5', Backway: '现金' }
  // The cup is given back before the handover opens, so its 36.5 belongs to the figures that are
  // loaded and later stands on the paper as the refund.
  await ask(page, 'Tea/backgoods', back)
  await choose(page, '交班')
  // one box after the other, from the first one on, and none of the buttons between them
  await expect(page.getByLabel('上缴现金')).toBeFocused()
  await page.keyboard.type('416', { delay: 60 })
  await page.keyboard.press('Tab')
  await page.keyboard.type('200', { delay: 60 })
  await press(page, '保存')
  await expect(page.getByText('请选择接班员工')).toBeVisible()
  // Without a successor the form stops by itself, before anything is sent.
  expect(await shop.calls('Tea/UpJiaoBan')).toEqual([])

  await page.getByLabel('接班员工').click()
  await page.getByRole('option', { name: '林晓' }).click()
  await page.getByText('打印交班单').click()
  // new figures leave what was typed and chosen
  await press(page, '刷新交班数据')
  await expect(page.getByText('已刷新')).toBeVisible()
  // The first save fails and the second goes through. Both are recorded, which is why the first
  // call is skipped when the saved values are read.
  await shop.next('Tea/UpJiaoBan', { status: 500 })
  await press(page, '保存')
  await expect(page.getByText('交班失败')).toBeVisible()
  await press(page, '保存')
  // nobody works on in a shift that is handed over
  await expect(page.getByText('正在打印交班单')).toBeVisible()
  await page.waitForURL('**/#/login')

  const [, saved] = await shop.calls('Tea/UpJiaoBan')
  expect(saved).toMatchObject({ JBName: '林晓', ShangjiaoMoney: 416, LiucunMoney: 200, oldLiucunMoney: 500 })
  const printed = await page.evaluate(() => (window as unknown as { printed: LocalPrintRequest[] }).printed)
  // Exactly one print is expected, so the failed save must not have printed a statement.
  expect(printed).toEqual([{ html: expect.any(String), printname: expect.stringMatching(/./) }])
  // Without the tags a label and its figure stand side by side even if the markup parts them, so
  // 退款金额:36.5 can be found as one text.
  const paper = printed[0]!.html.replace(/<[^>]*>/g, '')
  for (const text of ['--交班单--', '顾青', '林晓', '416', '退款金额:36.5', `${saved!.TotalMoney}元`, '本班未结账商品'])
    expect(paper).toContain(text)
  // The login page may show before the logout has reached the shop, so the count is asked for
  // until it is one.
  await expect.poll(() => shop.calls('Setting/LoginOut')).toHaveLength(1)
})

test('a handover whose answer and push are lost is told, and leads to the login', async ({ page, shop }) => {
  // With its negotiation dropped the hub gets no connection, so no push can tell this page that
  // the shift has changed hands.
  await page.route('**/Tea/negotiate*', route => route.abort())
  await login(page, 'cashier')
  await choose(page, '交班')
  const kept = page.getByLabel('留存现金')
  await expect(kept).toBeVisible()
  // An untouched form closes on Escape without a question. Once 300 is typed, a click beside it
  // has to ask first.
  await page.keyboard.press('Escape')
  await expect(kept).toBeHidden()

  await choose(page, '交班')
  await kept.fill('300')
  await page.mouse.click(20, 400)
  await press(page, '继续编辑')
  await expect(kept).toHaveValue('300')
  await page.getByLabel('接班员工').click()
  await page.getByRole('option', { name: '顾青' }).click()
  // The request is passed on, so the shop books the handover, and only the answer is lost. To the
  // page this looks like any broken connection.
  await page.route('**/api/Tea/UpJiaoBan', async route => {
    await route.fetch()
    await route.abort()
  })
  await press(page, '保存')
  await expect(page.getByText('本班已交给顾青。请退出登录，由接班员工登录。')).toBeVisible()
  // Escape must not put the message away: the logout button is still needed afterwards, and the
  // shift is over.
  await page.keyboard.press('Escape')
  await press(page, '退出登录')
  await page.waitForURL('**/#/login')
  // A single call means that the lost answer did not make the page hand over a second time.
  expect(await shop.calls('Tea/UpJiaoBan')).toHaveLength(1)
})

test('a logout asks for no forgotten statement and leaves only the settings that survive', async ({ page }) => {
  await login(page, 'cashier')
  // One of these settings has to outlive the logout and the other has to go, which tells a
  // selective clearing from one that takes all or nothing.
  await page.evaluate(() => Object.assign(localStorage, { 'ql-scan-gun': '{}', 'ql-voice-call': '{}' }))
  await choose(page, '交班')
  await page.getByText('打印交班单').click()
  await page.keyboard.press('Escape')
  // The statement was ticked, but its form was closed. If the tick still counted, a question would
  // hold up the logout and the login page would not come.
  await choose(page, '退出登录')
  await page.waitForURL('**/#/login')
  const left = await page.evaluate(() => [Object.keys(localStorage), sessionStorage.getItem('SessionKey')])
  expect(left).toEqual([expect.arrayContaining(['theme', 'ql-scan-gun']), null])
  expect(left[0]).not.toContain('ql-voice-call')
  expect(left[0]).not.toContain('musicetop_up')
  // The page before the logout is still in the history, but without a session it must lead to the
  // login again.
  await page.goBack()
  await expect(page.getByLabel('密码', { exact: true })).toBeVisible()
  expect(page.url()).toContain('#/login')
})

test('a hub that never answers keeps nobody from logging out', async ({ page }) => {
  // The negotiation is neither answered nor refused, which is harder than an error, as nothing
  // ever tells the page to stop waiting.
  await page.route('**/Tea/negotiate*', () => {})
  await login(page, 'cashier')
  await choose(page, '退出登录')
  await page.waitForURL('**/#/login', { timeout: 5000 })
})

test('the duty is announced in time every day, and started by those who take it', async ({ page, shop }) => {
  // this computer is 40 minutes fast
  await page.clock.install({ time: new Date(2027, 0, 4, 8, 40) })
  await login(page, 'cashier')
  // this page still asks for things, and would remind by the demo shop's own time: all that follows is for the next one
  await page.goto('about:blank')
  // The duty begins at 09:00 and is announced 15 minutes ahead, so the reminder is due at 08:45 by
  // the shop's time. The values are set before each page load, because the page may read them as
  // it starts.
  await page.addInitScript(() =>
    Object.assign(sessionStorage, { isDuty: '1', DutyStarttime: '09:00', AdvanceTime: '15' })
  )
  const dt2 = { Id: 5, StartTime: '09:00', EndTime: '22:00', State: 0 }
  const asked = async () => (await shop.calls('Duty/GetIsDuty')).length
  // the reminder would wait for whoever reads an announcement
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  // the frame and the board each ask; the board does so again every minute, and the demo shop knows nothing of this day
  let told = 0
  // The answer is always 8:00. Given again after the clock has moved on, it would set the page
  // back, so later requests are dropped.
  let isRunning = false
  await page.route('**/api/Default/getServiceTime', async route => {
    if (isRunning) return route.abort()
    await route.fulfill({ json: { code: '1', result: '2027-01-04 08:00:00' } })
    told++
  })
  await page.goto('#/index3')
  await expect(page.locator('.room-card').first()).toBeVisible()
  // an answer that came while the clock jumps would tell of another time
  await expect.poll(() => told).toBeGreaterThan(1)
  expect(await asked()).toBe(0)
  isRunning = true
  // The shop's time is now about 8:44, a minute too early, while this computer shows 9:24. A
  // reminder that went by the computer's own clock would have come long ago.
  await page.clock.runFor('44:00')
  expect(await asked()).toBe(0)
  await shop.next('Duty/GetIsDuty', { body: { code: '1', result: { dt1: [], dt2 } } })
  // it takes the keys of nobody who types
  await page.goto('#/retail')
  const box = page.getByRole('main').getByRole('textbox').first()
  await box.click()
  // From here the time moves only as the loop tells it to, so there are two seconds between keys
  // however slow the machine is.
  await stopClock(page)
  // Forty keys at two seconds each make 80 seconds, which takes the shop's time past 8:45. The
  // reminder is due by then and has to wait only because someone is typing.
  for (let times = 0; times < 40; times++) {
    await box.press('1')
    await page.clock.runFor(2000)
  }
  expect(await asked()).toBe(0)
  await page.clock.resume()
  // Three seconds without a key are longer than any pause in the loop, and now the question about
  // the duty has to go out, once.
  await page.clock.runFor(3000)
  await expect.poll(asked).toBe(1)

  // Within this test the name hides the imported helper, so from here on it means this one dialog.
  const dialog = page.getByRole('dialog', { name: '开始值班' })
  await dialog.getByRole('button', { name: '开始值班' }).click()
  await expect(page.getByText('请选择值班人员')).toBeVisible()
  await shop.next('Duty/SaveDutyBook', { body: { code: '1', result: 1 } })
  for (const name of ['陈茗', '林晓']) await dialog.getByText(name).click()
  await dialog.getByRole('button', { name: '开始值班' }).click()
  await expect(dialog).toBeHidden()
  // The only call carries the Id of the announced shift and the chosen people as one text. The try
  // without anybody chosen has sent nothing.
  expect(await shop.calls('Duty/SaveDutyBook')).toEqual([{ Id: 5, MasterID: '16,13' }])
})

test('rights that are taken away leave the menus at once, and the shown page when nothing is open', async ({
  page,
  shop,
  browser,
  baseURL
}) => {
  await login(page)
  // A context of its own has its own storage, so the second account can be logged in beside the
  // first without taking over its session.
  const other = await (await browser.newContext({ baseURL })).newPage()
  await login(other, 'lead')
  await other.goto('#/memberindex')
  await press(other, '+新增会员')
  const form = dialog(other, '新增会员')
  await form.getByLabel('会员姓名：').fill('温如玉')
  await form.getByLabel('手机号码：').fill('13611112222')

  const listall = (await ask(page, 'MasterRole/GetPermissionById', { Id: 3 })).listall!
  // Working on the text reaches every IsSelected in this branch, however deeply it is nested.
  const members = JSON.stringify(listall[1]).replace(/"IsSelected":\w+/g, '"IsSelected":0')
  // with returns a copy in which only entry 1 is replaced, so the other rights go back as they
  // came.
  const Permission = JSON.stringify(listall.with(1, JSON.parse(members)))
  await ask(page, 'MasterRole/Edit', { pram: { Id: 3, RoleName: '领班' }, Permission })
  await shop.next('Member/SaveMemRegister', { body: { code: '0', result: '没有权限' } })
  await press(form, '确定')
  // The tab of the page is gone, yet the form on it stays with its text. Only when it is closed,
  // and nothing is open any more, does the page give way to nofind.
  await expect(tabs(other)).toHaveText(['营业', '账单'])
  await expect(form.getByLabel('会员姓名：')).toHaveValue('温如玉')
  await press(form, '取消')
  await press(dialog(other, '提示'), '确定')
  await expect(other).toHaveURL(/nofind/)
  await other.context().close()
})
