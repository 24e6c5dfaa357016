/*
 * Follows money from where it is entered to the figures built from it: a cash book entry or a
 * commission rule is made on the screen, and the reports are read before and after. The tests
 * compare differences, because the shop already holds data. `loseAnswer` takes away the answer to
 * a call, after which the page must neither repeat the entry nor leave it looking unsaved.
 * `shop.calls` shows what was sent, and `shop.next` sets how the next call to an endpoint is
 * answered.
 */
import type { Page } from '@playwright/test'
import { addDate, addMonth, formatDate } from '../web/core/dates'
import { daysAgo, testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const day = daysAgo(0)
/**
 * From the first of this month to the first of the next: 2026-03-14 gives 2026-03-01 and
 * 2026-04-01.
 */
const month = `${day.slice(0, 7)}-01`
const whole = { sdt: month, edt: addMonth(month, 1) }

const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })
/**
 * Types key by key over the selected old value. `last` takes the box of the dialog on top when
 * something under it has a box of the same name.
 */
async function type(page: Page, name: string, text: string) {
  const box = page.getByLabel(name, { exact: true }).last()
  await box.click()
  await box.press('Control+a')
  await box.pressSequentially(text)
}
/** The figure of a card of the overview. */
async function card(page: Page, label: string) {
  await page.goto('#/finance')
  // the page may be the same as before
  await press(page, '搜索')
  const value = page.locator('.sums > div').filter({ hasText: label }).locator('.sum')
  return Number((await value.innerText()).replace('￥', ''))
}

testList('/cashbook', {
  endpoint: 'Cashbook/GetCashbookList',
  first: { page: 1, rows: 20, sdt: daysAgo(6), edt: day, CType: 0, Type: -1, MasterID: -1 },
  filters: [
    ['全部记账类型', '水电', { Type: 2 }],
    ['全部员工', '林晓', { MasterID: 13 }],
    ['选择时间起', daysAgo(12), { sdt: daysAgo(12) }]
  ],
  paging: ['page', 'rows'],
  query: '搜索',
  // both tabs are asked for at once
  async open(page) {
    await page.goto('#/cashbook')
    await expect(row(page, '鲜花水果').first()).toBeVisible()
    // Waited for from before the press, as a quick answer could otherwise be missed.
    const answered = page.waitForResponse(response => response.url().endsWith('GetCashbookList'))
    await press(page, '搜索')
    await answered
  }
})

test('the rent that the cashier writes down counts in the shift, the overview and the owner’s month', async ({
  page,
  context,
  shop
}) => {
  const owner = await context.newPage()
  await login(owner)
  // The same expense as two reports see it: the card of the overview and `mdzc` of the owner's
  // month. It moves the owner's page to the overview, while the cashier's page stays where it is.
  const read = async () => [await card(owner, '门店支出'), (await ask(owner, 'Finance/Get_Boss', whole)).ds[0]!.mdzc]
  const [spent, ofMonth] = (await read()) as [number, number]
  // Read before the rent exists. With 500 taken and 200 spent, the dialog further down has to show
  // 500 - 200 - 3000 = -2700.
  const shift = (await ask(owner, 'Tea/GetJiaoBan', { ed: new Date().toLocaleString('sv') })).realdata[0]!

  await login(page, 'cashier')
  await press(page, '记账本')
  await press(page, '-新增支出')
  const entry = dialog(page, '新增支出')
  await press(entry, '保存')
  await expect(toast(page, '金额不能为空！')).toBeVisible()
  await type(page, '支出金额：', '3000')
  await press(entry, '保存')
  await expect(toast(page, '记账类型不能为空！')).toBeVisible()
  await choose(entry, '选择类型：', '房租')
  await type(page, '备注：', '一月 房租！')
  await loseAnswer(page, 'Cashbook/AddCashbook')
  await press(entry, '保存')
  // it is there, and not written down twice
  await expect(entry).toBeHidden()
  await expect(row(page, '一月房租')).toHaveCount(1)
  // Nobody chose an employee in the form, so the 13 has to come from the cashier's login. For an
  // expense `PayWay` stays empty and `val` is 0.
  const [{ model }] = await shop.calls('Cashbook/AddCashbook')
  expect(model).toMatchObject({ Money: 3000, MasterID: 13, PayWay: '', val: 0 })
  expect(model.CreateTime).toMatch(new RegExp(`^${day} \\d\\d:\\d\\d:\\d\\d$`))
  expect(await read()).toEqual([spent + 3000, ofMonth + 3000])

  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '交班', exact: true }).click()
  await expect(page.getByText(`门店收支(￥${shift.mdsr - shift.mdzc - 3000})`)).toBeVisible()
  await page.keyboard.press('Escape')

  // its type is gone meanwhile, and another desk corrects the memo
  await ask(owner, 'Cashbook/DeleteCashbook_Type', { ID: 3 })
  await row(page, '一月房租').getByRole('button', { name: '修改' }).click()
  await expect(entry.getByText('房租', { exact: true })).toBeVisible()
  const { rows } = await ask(owner, 'Cashbook/GetCashbookList', { ...whole, page: 1, rows: 1, CType: 0, Type: 3 })
  await ask(owner, 'Cashbook/UpdateCashbook', { model: { ...rows[0]!, val: 0, Memo: '店面房租' } })
  await type(page, '支出金额：', '2900')
  await press(entry, '保存')
  await expect(toast(page, '刚才有人改过')).toBeVisible()
  // A `code` of 1 is not enough: with a `status` of 0 the page must call it a failure and keep the
  // form open for another try.
  await shop.next('Cashbook/UpdateCashbook', { body: { code: '1', result: { status: 0 } } })
  await press(entry, '保存')
  await expect(toast(page, '操作失败')).toBeVisible()
  await press(entry, '保存')
  // Both changes are in the row: the other desk's memo, taken over after the conflict, and the
  // amount typed here.
  await expect(row(page, '店面房租')).toContainText('2900.00')
  expect(await read()).toEqual([spent + 2900, ofMonth + 2900])

  // the days that one tab was asked by are those of the other
  const start = page.getByRole('combobox', { name: '选择时间起' })
  await start.fill(day)
  await start.press('Enter')
  await press(page, '搜索')
  await page.getByRole('tab', { name: '门店收入' }).click()
  // Polled, since the tab only asks once it is opened. The start day was set on the other tab.
  await expect
    .poll(async () => (await shop.calls('Cashbook/GetCashbookList')).at(-1))
    .toMatchObject({ CType: 1, sdt: day })
  await page.getByRole('tab', { name: '门店支出' }).click()

  // an income leads to its own tab
  await press(page, '+新增收入')
  await type(page, '收入金额：', '80')
  await choose(page, '选择类型：', '废品变卖')
  await press(dialog(page, '新增收入'), '保存')
  await expect(toast(page, '收入方式不能为空！')).toBeVisible()
  for (const way of ['微信', '现金']) await page.getByText(way, { exact: true }).click()
  await press(dialog(page, '新增收入'), '保存')
  await expect(row(page, '微信,现金')).toContainText('80.00')
  // The deletion is answered with something that is no JSON. The row has to go all the same,
  // without a message of failure.
  await loseAnswer(page, 'Cashbook/DeleteCashbook', '<html>')
  await row(page, '微信,现金').getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(row(page, '微信,现金')).toHaveCount(0)
  await expect(toast(page, /失败|无法识别/)).toHaveCount(0)

  // the sample of a purchases page asks for nothing until somebody turns its pages
  const asked = await shop.calls('Cashbook/GetCashbookList')
  await owner.goto('#/procurementExpenses')
  await expect(owner.getByText('共 0 条')).toBeVisible()
  expect(await shop.calls('Cashbook/GetCashbookList')).toEqual(asked)
  await owner.getByLabel('第 1 页').click()
  await expect(row(owner, '店面房租')).toBeVisible()
})

test('without its rights the cash book asks for nothing', async ({ page, shop }) => {
  await login(page, 'ware')
  await page.goto('#/cashbook')
  await expect(page.getByText('无权限', { exact: true })).toBeVisible()
  await expect(page.getByRole('button', { name: /新增/ })).toHaveCount(0)
  expect(await shop.calls('Cashbook/GetCashbookList')).toEqual([])
})

test('a new rule pays the tea staff for each pot, in the statistics, the wages and the profit', async ({
  page,
  shop
}) => {
  await login(page)
  const today = { page: 1, rows: 40, sort: '', order: '', rpttype: 0, CatelogId: 0, searchKey: '' } as const
  async function read() {
    const asked = { ...today, sdt: day, edt: addDate(new Date(), 1) }
    const { realdata } = await ask(page, 'Commission/GetCommissionGoodsList', asked)
    const earned = realdata.find(({ MasterName }) => MasterName === '陈茗')?.CommisstionMoney ?? 0
    const { ds2 } = await ask(page, 'Finance/Get_Boss', whole)
    // In whole cents, because sums such as 0.1 + 0.2 are not exact as floating-point numbers and
    // `toEqual` allows no tolerance.
    return [earned, await card(page, '薪资支出'), ds2[0]!.Fine].map(money => Math.round(money * 100))
  }
  const before = await read()

  await page.goto('#/commission')
  // a list that is missing is said, and asked for again
  await shop.next('goodsclass/GetList', { status: 500 })
  await press(page, '+商品提成')
  await press(page, '新增提成')
  // The editor opens over a list with the same title, so it is the last dialog.
  const editor = dialog(page, '商品提成').last()
  await press(editor, '重新加载')
  await press(editor, '保存')
  await expect(toast(page, '提成标准名称不能为空')).toBeVisible()
  await type(page, '提成标准名称：', '每壶提成')
  await press(editor, '保存')
  await expect(toast(page, '请选择参与提成角色')).toBeVisible()
  await editor.getByText('茶艺师', { exact: true }).click()
  await press(editor, '保存')
  await expect(toast(page, '未做任何设置')).toBeVisible()

  await type(page, '安吉白茶提成', '3.5')
  // the kind for all stands on the next page too, and a value for all is of that kind there
  const percentForAll = editor.getByLabel('全部提成类型').getByText('全部选择').last()
  await percentForAll.click()
  const kind = editor.getByLabel('安吉白茶提成类型')
  await kind.getByText('金额提成').click()
  await percentForAll.click()
  await expect(kind.getByRole('radio', { name: '比例提成' })).toBeChecked()
  // Choosing the kind for all overrides a single choice, so the amount is set once more at the
  // end. This line is now paid by amount, the others by percentage.
  await kind.getByText('金额提成').click()
  await editor.getByRole('listitem', { name: '第 2 页' }).click()
  await expect(editor.getByLabel('安吉白茶提成', { exact: true })).toBeHidden()
  await type(page, '全部提成', '4')
  await editor.getByRole('listitem', { name: '第 1 页' }).click()
  // The 4 for all was typed on page 2 and stays there: this page keeps its own values, and its box
  // for all still shows 0.
  await expect(editor.getByLabel('安吉白茶提成', { exact: true })).toHaveValue('3.5')
  await expect(editor.getByLabel('全部提成', { exact: true })).toHaveValue('0')
  // nobody earns more than the goods cost
  await type(page, '碧螺春提成', '101')
  await press(editor, '保存')
  await expect(toast(page, '提成比例不能超过100%')).toBeVisible()
  await type(page, '碧螺春提成', '4')
  await loseAnswer(page, 'Commission/AddCommission')
  await press(editor, '保存')
  await expect(row(page, '每壶提成')).toHaveCount(1)
  const [{ model, _list }] = await shop.calls('Commission/AddCommission')
  expect(model).toEqual({ Name: '每壶提成', MasterRoleId: 4 })
  expect(_list).toContainEqual({
    GoodsId: 2,
    ProductCommissionRuleType: 0,
    ProductCommissionRuleValue: 3.5,
    CommissionsId: 0
  })
  // The others are what page 2 got from the box for all, plus 碧螺春 typed by hand, each as a
  // percentage of 4. `every` is true for an empty list, hence the check of the length.
  const others = _list.filter(({ GoodsId }) => GoodsId !== 2)
  expect(others.length).toBeGreaterThan(0)
  expect(others.every(line => line.ProductCommissionRuleType === 1 && line.ProductCommissionRuleValue === 4)).toBe(true)

  await page.goto('#/index3')
  await press(page, '商品销售')
  const sale = dialog(page, '商品销售')
  await press(sale, '添加安吉白茶')
  await press(sale, '添加安吉白茶')
  await choose(sale, '选择点单员工：', '陈茗')
  await press(sale, '点单完成')
  await dialog(page, '消费结账').getByLabel('请输入现金').fill('116')
  await press(dialog(page, '消费结账'), '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  // Two pots at 3.5 yuan are 7 yuan, so 700 cents more in each of the three figures.
  expect(await read()).toEqual(before.map(money => money + 700))
})

test('a rule sends what was changed in it, and ends a line only by a rate of 0', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/commission')
  await press(page, '+单数提成')
  await press(page, '新增提成')
  const editor = dialog(page, '商品提成').last()
  await type(page, '提成标准名称：', '按单提成')
  for (const name of ['陈茗', '林晓']) await editor.locator('.el-checkbox', { hasText: name }).click()
  await type(page, '陈茗提成单数比例', '50')
  await type(page, '林晓提成单数比例', '100')
  await type(page, '林晓单数单价', '2')
  await press(editor, '保存')
  await expect(row(page, '按单提成')).toContainText('全店结账商品提成')
  const [{ model, _list }] = await shop.calls('CommissionMasterID/AddCommissionMasterID')
  // The ids stand in the order in which the boxes were ticked, while the lines of `_list` come in
  // another order. A price that was not typed is sent as 0.
  expect(model.MasterID).toBe('16,13')
  expect(_list).toMatchObject([
    { MasterID: 13, Basenumber: 2 },
    { MasterID: 16, Basenumber: 0 }
  ])

  const open = () => row(page, '按单提成').getByRole('button', { name: '修改' }).click()
  await open()
  // Nothing may be sent here, as the first logged update further down is taken to be that of the
  // next save.
  await press(editor, '保存')
  await expect(toast(page, '未做任何设置')).toBeVisible()
  await type(page, '林晓提成单数比例', '0')
  // the record shows that it was saved
  await loseAnswer(page, 'CommissionMasterID/UpCommissionMasterID')
  await press(editor, '保存')
  await expect(editor.getByLabel('提成标准名称：')).toBeHidden()
  const [sent] = await shop.calls('CommissionMasterID/UpCommissionMasterID')
  expect(sent).toMatchObject({ _list: [], _uplist: [] })
  // A rate of 0 ends the line: it is neither in `_list` nor in `_uplist`, and its id alone goes
  // out in `delid`. The pattern admits one number, so the other person's line is kept.
  expect(sent!.delid).toMatch(/^\d+$/)
  await open()
  await expect(editor.getByLabel('陈茗提成单数比例')).toHaveValue('50')
  await expect(editor.getByLabel('林晓提成单数比例')).toHaveValue('0')
  await press(editor, '取消')

  await press(page, '关闭')
  await press(page, '+服务提成')
  await page.getByText('统一提成', { exact: true }).click()
  await row(page, '看台服务').getByRole('button', { name: '修改' }).click()
  await type(page, '分段分钟', '40')
  // With the step at 40, a service of 41 minutes counts as 60.
  await expect(dialog(page, '服务提成').last()).toContainText('超过40分钟，按60分钟计费')
  await press(dialog(page, '服务提成').last(), '保存')
  await expect
    .poll(() => shop.calls('CommissionFw/UpCommissionUnified'))
    .toMatchObject([{ time2: 40, MasterRoleId: 3 }])
  await row(page, '看台服务').getByRole('button', { name: '删除' }).click()
  await press(page, '确定')
  await expect(row(page, '看台服务')).toHaveCount(0)
})

test('the overview asks for whole months and puts nothing under others', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/finance')
  await expect(page.getByRole('img', { name: '营业实收月份对比表' })).toBeVisible()
  const year = formatDate('YYYY', day)
  // One request for the whole year. The last month is named by its first day, so 12-01 is what the
  // box shows as December.
  expect(await shop.calls('Finance/InitToday')).toEqual([{ sdt: `${year}-01-01`, edt: `${year}-12-01` }])
  await shop.next('Finance/InitToday', { body: { code: '0', result: '报表正在结算' } })
  await press(page, '搜索')
  await expect(page.getByText('报表正在结算')).toBeVisible()
  await expect(page.locator('.sums')).toHaveCount(0)
  await press(page, '重新加载')
  await expect(page.locator('.sums')).toBeVisible()
  // nor does it ask by a range without an end
  const last = page.getByRole('combobox', { name: '选择时间止' })
  await last.fill('')
  await last.press('Enter')
  // An emptied end goes back to the month it had.
  await expect(last).toHaveValue(`${year}-12`)
})
