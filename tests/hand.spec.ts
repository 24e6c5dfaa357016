import type { Locator, Page } from '@playwright/test'
import { daysAgo } from './lists'
import { card, dialog, expect, login, loseHub, press, test, toast } from './shop'
import { openSettings, tile } from './settings'

/** Key by key, at the speed of a hand: what comes faster is a scanner's. */
const type = async (field: Locator, text: string) => {
  await field.click()
  await field.pressSequentially(text, { delay: 60 })
}

test('a typed date is read or refused, never guessed, and Enter asks by it', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/consumehistory')
  const asked = async () => (await shop.calls('Report/Get_room_bill')).map(({ dt }) => dt)
  await expect.poll(asked).toHaveLength(1)
  const from = page.getByLabel('结账时间起')
  const day = daysAgo(12)

  await type(from, day.replaceAll('-', ''))
  await page.keyboard.press('Enter')
  await expect.poll(asked).toEqual([expect.any(String), day])
  // the same once more asks anew, and no calendar opens over the answer
  await page.keyboard.type(day, { delay: 60 })
  await page.keyboard.press('Enter')
  await expect.poll(asked).toEqual([expect.any(String), day, day])
  await expect(page.locator('.el-picker-panel:visible')).toHaveCount(0)
  // a year that has long passed: with its first day alone the range would be too long
  await page.keyboard.type(daysAgo(800), { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(page.getByLabel('结账时间止')).toBeFocused()
  await page.keyboard.type(daysAgo(500), { delay: 60 })
  await page.keyboard.press('Enter')
  await expect.poll(asked).toEqual([expect.any(String), day, day, daysAgo(800)])
  await expect(toast(page, '查询时间区间')).toHaveCount(0)
  // the last day alone, or the button, is refused as ever
  await page.keyboard.type(daysAgo(0), { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(toast(page, '查询时间区间不能超过365天')).toBeVisible()
  await expect(from).toHaveValue(daysAgo(7))
  await expect.poll(asked).toHaveLength(5)
  // on a busy page short timers come late, and the hand goes on typing
  await page.evaluate(() => {
    const start = window.setTimeout.bind(window)
    Object.assign(window, { setTimeout: (then: () => void, pause = 0) => start(then, pause + 150) })
  })
  for (const text of ['1-5', '2026-2-30']) {
    await type(from, text)
    await page.keyboard.press('Enter')
    await expect(toast(page, `“${text}”不是有效的日期`)).toBeVisible()
    await from.blur()
    await expect(from).toHaveValue(text)
    await press(page, '查询')
    await expect(from).toBeFocused()
  }
  await type(from, '2099-1-1')
  await page.keyboard.press('Enter')
  await expect(toast(page, '结束日期早于开始日期')).toBeVisible()
  expect(await asked()).toHaveLength(5)

  // an open calendar leaves all filters free, also where they stand in two rows
  await page.setViewportSize({ width: 1024, height: 700 })
  await page.goto('#/yy_jymx')
  await page.getByLabel('选择时间起').click()
  await expect(page.locator('.el-picker-panel:visible')).toBeVisible()
  await press(page, '查询')
})

test('a typed time counts, whatever is pressed in the calendar, and a refused one holds the booking', async ({
  page,
  shop
}) => {
  await login(page)
  await card(page, 'A2').click()
  await press(page, '预订')
  const form = dialog(page, 'A2').last()
  const arrival = form.getByLabel('预抵时间')
  const calendar = page.locator('.el-picker-panel:visible')
  const day = daysAgo(-1)
  await form.getByLabel('会员速查').fill('周先生')
  await form.getByLabel('散客电话').fill('13900001234')

  for (const [text, inCalendar, shown] of [
    [`${day} 18:30`, () => press(calendar, '确定'), `${day} 18:30:00`],
    ['19:45', () => calendar.getByPlaceholder('选择时间').click(), `${day} 19:45:00`],
    ['25:10', () => press(calendar, '确定'), '25:10']
  ] as const) {
    await type(arrival, text)
    // what was typed has closed it
    await arrival.click()
    // it would be the time of this computer, not that of the shop
    await expect(calendar.getByRole('button', { name: '此刻' })).toBeHidden()
    await inCalendar()
    await expect(arrival).toHaveValue(shown)
  }
  await press(form, '确定预订')
  await expect(arrival).toBeFocused()
  expect(await shop.calls('Tea/deliverbook')).toEqual([])
  await page.keyboard.type('20:30', { delay: 60 })
  // a time that is put right is seen before it is saved
  await type(form.getByLabel('取消时间'), '18:00')
  await press(form, '确定预订')
  await expect(toast(page, '取消时间不能小于预抵时间')).toBeVisible()
  expect(await shop.calls('Tea/deliverbook')).toEqual([])
  await press(form, '确定预订')
  await expect(form).toBeHidden()
  expect(await shop.calls('Tea/deliverbook')).toMatchObject([{ arrivatedate: `${day} 20:30:00` }])
})

test('what is typed takes the place of what stood there, and Enter takes the match or saves', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/memberindex')
  const pages = async () => (await shop.calls('Member/GetMemList')).map(({ page }) => page)
  await expect.poll(pages).toEqual([1])
  await type(page.locator('.el-pagination__jump input'), '3')
  await page.keyboard.press('Enter')
  await expect.poll(pages).toEqual([1, 3])
  const member = page.getByPlaceholder('会员名/手机号/卡号')
  for (const text of ['13900000002', '王清和']) {
    await type(member, text)
    await expect(member).toHaveValue(text)
    await page.keyboard.press('Enter')
  }

  await page.goto('#/goodslist')
  await press(page, '商品入库')
  const jump = dialog(page, '商品入库').locator('.el-pagination__jump input')
  await type(jump, '2')
  await expect(jump).toHaveValue('2')
  await press(dialog(page, '商品入库'), '关闭')

  await page.goto('#/index3')
  await card(page, 'A1').click()
  await press(page, '增加消费')
  const order = dialog(page, '添加消费')
  const search = order.getByLabel('商品名称')
  await type(search, '毛峰')
  await order.getByText('黄山毛峰').click()
  await page.keyboard.type('龙井', { delay: 60 })
  await expect(search).toHaveValue('龙井')
  await type(order.getByLabel('黄山毛峰数量'), '2.5')
  await press(order, '点单完成')
  await expect(toast(page, '“2.5”不是整数')).toBeVisible()
  expect(await shop.calls('Tea/AddSelGoods')).toEqual([])
  await type(order.getByLabel('黄山毛峰数量'), '2')
  await type(order.getByRole('combobox', { name: '选择点单员工' }), '顾青')
  await page.keyboard.press('Enter')
  await press(order, '点单完成')
  await expect(order).toBeHidden()
  await expect(dialog(page, 'A1').getByRole('row', { name: /黄山毛峰.* 2杯.*顾青/ })).toBeVisible()
})

test('Enter saves a small dialog, and the cursor returns to where it came from', async ({ page }) => {
  await openSettings(page)
  await tile(page, '日结设置').click()
  await type(dialog(page, '日结设置').getByLabel('授权密码'), '1234')
  await page.keyboard.press('Enter')
  await expect(toast(page, '授权密码错误')).toBeVisible()
  // behind dots nobody would see it join the old one
  await page.keyboard.type('6666', { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(dialog(page, '日结设置')).toBeHidden()
  await expect(tile(page, '日结设置')).toBeFocused()

  // so does Enter in a row, and its name is typed at once
  await tile(page, '设置记账本类型').click()
  const types = dialog(page, '设置记账本类型')
  await press(types, '新增')
  await expect(types.getByLabel('支出方式')).toBeFocused()
  await page.keyboard.type('茶点', { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(types.getByRole('row').filter({ hasText: '茶点' }).getByRole('button', { name: '修改' })).toBeVisible()
})

test('Enter that closes a dialog does not open it again', async ({ page }) => {
  await login(page)
  await card(page, '松风').click()
  await press(page, '结账')
  await press(dialog(page, '结账'), '积分抵现')
  await type(page.getByLabel('使用积分'), '1000')
  await page.keyboard.press('Enter')
  await expect(dialog(page, '结账')).toContainText('积分抵现：10.00元')
  await expect(dialog(page, '积分抵现')).toBeHidden()
})

test('members that were found lie over no button of the checkout', async ({ page }) => {
  await login(page)
  await card(page, 'A1').click()
  await press(page, '结账')
  const checkout = dialog(page, '结账')
  await type(checkout.getByPlaceholder('请输入会员手机号'), '139')
  await expect(page.getByRole('option', { name: '王清和' })).toBeVisible()
  await checkout.getByRole('button', { name: '微信' }).click({ trial: true })
})

test('Enter leads through the login, and a refused code is typed over at once', async ({ page }) => {
  await page.goto('#/login')
  await type(page.getByLabel('账号', { exact: true }), 'cashier')
  await page.keyboard.press('Enter')
  await page.keyboard.type('demo1234', { delay: 60 })
  await page.keyboard.press('Enter')
  await press(page, '知道了')

  await card(page, 'A1').click()
  await dialog(page, 'A1')
    .getByRole('row', { name: /明前龙井/ })
    .getByRole('button', { name: '取消' })
    .click()
  await page.keyboard.type('1234', { delay: 60 })
  await press(page, '确定')
  await expect(toast(page, '授权码不正确')).toBeVisible()
  await page.keyboard.type('5151', { delay: 60 })
  await press(page, '确定')
  await expect(toast(page, '取消成功')).toBeVisible()
})

test('the box that is typed into stays in sight over a keyboard on the screen', async ({ page }) => {
  await login(page)
  await card(page, 'A1').click()
  await press(dialog(page, 'A1'), '结账')
  const box = dialog(page, '结账').getByLabel('请输入现金')
  await expect(box).toBeFocused()
  await page.setViewportSize({ width: 1024, height: 400 })
  await expect(box).toBeInViewport({ ratio: 0.9 })
})

test('what is refused gets the cursor, and is typed over at once', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/memberindex')
  await press(page, '+新增会员')
  const form = dialog(page, '新增会员')
  const mobile = form.getByLabel('手机号码')
  await type(form.getByLabel('会员姓名'), '李青')
  await type(mobile, '1380013800')
  await press(form, '确定')
  await expect(toast(page, '请输入正确的手机号')).toBeVisible()
  await expect(mobile).toBeFocused()
  await mobile.press('ControlOrMeta+a')
  await page.keyboard.type('13800138001', { delay: 60 })

  // whoever works by keys presses the same button again
  await shop.next('Member/SaveMemRegister', { body: { code: '1', result: { status: 0, msg: '系统繁忙' } } })
  const save = form.getByRole('button', { name: '确定' })
  await save.press('Enter')
  await expect(toast(page, '系统繁忙')).toBeVisible()
  await expect(save).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(form).toBeHidden()
  expect(await shop.calls('Member/SaveMemRegister')).toMatchObject([{}, { CardName: '李青', Mobile: '13800138001' }])
})

test('a refused figure changes nothing: its page stays, and closing asks', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/commission')
  await press(page, '+商品提成')
  await dialog(page, '商品提成').getByRole('button', { name: '修改' }).first().click()
  const rule = dialog(page, '商品提成').last()
  const pay = rule.getByLabel('明前龙井提成', { exact: true })
  await type(pay, '-5')
  for (const leave of [
    () => rule.getByRole('listitem', { name: '第 2 页' }).click(),
    () => press(rule, '搜索'),
    () => press(rule, '保存')
  ]) {
    await pay.blur()
    await leave()
    await expect(pay).toBeFocused()
    await expect(pay).toHaveValue('-5')
  }
  await press(rule, '取消')
  await expect(page.getByText('输入的内容还没有保存')).toBeVisible()
  await press(page, '继续编辑')

  await page.goto('#/index3')
  await press(page, '财务')
  await press(page, 'BOSS表')
  await page.getByRole('tab', { name: '门店支出' }).click()
  await press(page, '60%')
  const share = page.getByLabel('沈岚 分红比例', { exact: true })
  await type(share, '-5')
  await share.press('Enter')
  await expect(toast(page, '“-5”是负数')).toBeVisible()
  await expect(share).toBeFocused()
  await share.blur()
  await expect(share).toHaveValue('-5')
  expect(await shop.calls('Shareholder/AddShareholder')).toEqual([])
})

test('a dialog that follows another gives the cursor back to where the first was opened', async ({ page }) => {
  await login(page)
  await page.goto('#/memberindex')
  await page.getByRole('row').getByText(/^139/).first().click()
  const card = dialog(page, '会员详细信息')
  const refund = card.locator('dl > div').filter({ hasText: '会员余额' }).getByRole('button', { name: '退款' })
  await refund.click()
  await type(dialog(page, '授权密码验证').getByLabel('授权密码'), '6666')
  await press(dialog(page, '授权密码验证'), '确定')
  const form = dialog(page, '会员余额退款')
  await expect(form.getByLabel('退款金额')).toBeFocused()
  await page.keyboard.type('1', { delay: 60 })
  await press(form, '确定退款')
  await expect(form).toBeHidden()
  await expect(refund).toBeFocused()
})

test('a dialog opens with the cursor where its work begins, by mouse and by key', async ({ page }) => {
  test.slow()
  await login(page)
  const button = (name: string, within: Page | Locator = page) =>
    within.getByRole('button', { name, exact: true }).filter({ visible: true }).first()
  const line = (text: string) =>
    page
      .getByRole('row')
      .filter({ hasText: text, has: page.getByRole('button') })
      .first()
  const more = async (name: string) => {
    await button('更多', page.locator('.el-table__row').first()).click()
    const item = page.getByRole('menuitem', { name })
    await expect(item).toBeVisible()
    return item
  }
  const inSettings = (name: string) => async () => tile(page, name)
  const limits = async () => {
    if (!(await dialog(page, '手动优惠设置').isVisible())) await tile(page, '手动优惠幅度设置').click()
    return dialog(page, '手动优惠设置')
  }
  const room = (table: string, name: string) => async () => {
    if (!(await dialog(page, table).isVisible())) await card(page, table).click()
    return button(name)
  }
  const rows: [address: string, opener: () => Promise<Locator>, title: string, place: string][] = [
    ['/index3', room('松风', '领取寄存'), '领取寄存', '取货数量'],
    ['/accountdetail?key=1', async () => button('提现'), '提现', '选择银行卡：'],
    ['/accountdetail?key=1', async () => button('去申请', line('系统销售合作申请')), '系统销售合作申请', '姓名'],
    ['/accountdetail?key=1', async () => button('去申请', line('云仓供应商申请')), '云仓供应商申请', '执照名称'],
    ['/memberlevel', async () => button('升级'), '升级方案', '升级方案：'],
    ['/memberindex', () => more('赠送卡券'), '赠送卡券', '优惠券'],
    [
      '/masterindex',
      async () => button('编辑', page.locator('.el-table__row').filter({ hasText: '顾青' })),
      '修改员工',
      '姓名:'
    ],
    ['/chain', async () => button('修改'), '修改店铺', '店铺名称'],
    ['/employeeExpenses', async () => button('薪资考勤设置'), '薪资考勤设置', '沈岚 底薪'],
    ['/setting', inSettings('设置打印机'), '设置打印机', '打印机列表：'],
    ['/setting', inSettings('打印模板'), '打印模板', '保存'],
    ['/setting', async () => button('新增', await limits()), '新增手动优惠幅度', '角色：'],
    ['/setting', async () => button('修改', await limits()), '修改手动优惠区间', '开始值：'],
    ['/scOrder', async () => button('申请售后'), '申请退货', '退款原因：'],
    ['/scOrder', async () => button('售后单填写'), '填写快递单号', '快递公司：'],
    ['/index3', room('菊圃', '维护'), '维护', '操作人员：'],
    ['/index3', room('竹里', '设备报修'), '设备报修', '']
  ]
  for (const [address, opener, title, place] of rows) {
    await page.goto(`#${address}`)
    for (const way of ['click', 'press'] as const) {
      const link = await opener()
      const at = dialog(page, title).last().locator(':focus')
      // an Enter right behind the one that has closed the dialog before is not meant
      await expect(async () => {
        if (!(await dialog(page, title).isVisible())) await (way === 'click' ? link.click() : link.press('Enter'))
        await expect(at, `${title} by ${way}`).toHaveAccessibleName(new RegExp(`${place}$`), { timeout: 2000 })
      }).toPass({ timeout: 20_000 })
      await page.keyboard.press('Escape')
      await expect(dialog(page, title)).toBeHidden()
    }
  }
})

test('a clock that is set right while somebody sells at the counter moves no time of the shop', async ({
  page,
  shop
}) => {
  // in another time zone, as some computers are delivered
  await page.clock.install({ time: Date.now() - 13 * 3_600_000 })
  await login(page)
  await page.goto('#/retail')
  await expect(page.getByText('明前龙井').first()).toBeVisible()
  await page.clock.setSystemTime(Date.now())
  // until the server has told its time again, the page goes by the old difference
  await expect(async () => {
    await page.locator('header .user').click()
    await page.getByRole('menuitem', { name: '交班', exact: true }).click()
    await expect(page.getByLabel('接班员工')).toBeVisible()
    const { ed } = (await shop.calls('Tea/GetJiaoBan')).at(-1)!
    await page.keyboard.press('Escape')
    await expect(page.getByLabel('接班员工')).toBeHidden()
    expect(Math.abs(Date.now() - new Date(ed).getTime())).toBeLessThan(60_000)
  }).toPass({ timeout: 30_000 })

  // what a guest orders while the hub is lost is known by its time
  const notice = (text: string) => page.locator('.notice', { hasText: text })
  await shop.scene('call')
  await expect(notice('呼叫服务员')).toBeVisible()
  const back = await loseHub(page, shop)
  await shop.scene('order')
  back()
  // the computer has its line again, and waits for no next try
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect(notice('有1个扫码点单没有提醒')).toBeVisible()
})

test('a calendar marks the day of the shop, also where the clock of the computer is a day ahead', async ({ page }) => {
  await page.clock.setSystemTime(Date.now() + 24 * 3_600_000)
  await login(page)
  await page.goto('#/consumehistory')
  await page.getByLabel('结账时间止').click()
  const marked = () =>
    page
      .locator('.el-date-table td span:visible')
      .evaluateAll(days => days.flatMap(day => (getComputedStyle(day).fontWeight === '700' ? day.textContent : [])))
  await expect.poll(marked).toEqual([String(new Date().getDate())])
})
