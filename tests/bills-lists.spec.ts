/*
 * Covers the lists of bills, checkouts, write-offs and returns. Declarative cases first give the
 * query a list starts with and how its filters change it. The tests after them use the pages like
 * a clerk: a return is followed through several lists, tabs are switched while an answer is late,
 * receipts are printed again, and the overview reacts to pushes. The last one checks that a
 * cashier without the right sees none of it.
 */
import type { Page } from '@playwright/test'
import { daysAgo, testList } from './lists'
import { choose, dialog, expect, login, press, test, toast } from './shop'

/**
 * The period the lists start with, from seven days ago until today, together with the first page
 * of 20 rows.
 */
const week = { st: daysAgo(7), ed: daysAgo(0), pagesize: 20, pageindex: 1 }
/**
 * A filter has three parts: the label or placeholder of its control, what is entered or chosen,
 * and the query fields that result.
 */
const month: [string, string, { st: string }] = ['日期起', daysAgo(30), { st: daysAgo(30) }]

// The number is entered with blanks around it and must be sent without them. Choices go out as
// ids, here 听松包间 as cateid 3.
testList('/billreportphasebill', {
  endpoint: 'BiLLReport/GetBills',
  first: { ...week, isfjz: 0, cateid: 0, roomid: 0, staffid: 0, state: -1, isspsx: 0, isspls: 0, keys: '' },
  filters: [month, ['全部房间分类', '听松包间', { cateid: 3 }], ['单号', ' 0009 ', { keys: '0009' }]],
  paging: ['pageindex', 'pagesize']
})

// The state is a string in this query, '-1' or '2', whereas the bill list above sends the number
// -1. Number, name and short code of the goods share the one field goodsname.
testList('/goodsbill', {
  endpoint: 'BiLLReport/GetDetails',
  first: { ...week, goodsname: '', staffid: 0, state: '-1', ispz: 0 },
  filters: [
    month,
    ['单号、商品名称、简码', ' 龙井 ', { goodsname: '龙井' }],
    ['状态', '退货', { state: '2' }],
    ['点单员工', '陈茗', { staffid: 16 }]
  ],
  paging: ['pageindex', 'pagesize']
})

testList('/checkoutbill', {
  endpoint: 'BiLLReport/GetcheckoutBills_ischeck',
  first: { ...week, cateid: 0, roomid: 0, billcode: '', goodsname: '', staffid: 0, state: '0' },
  filters: [
    month,
    ['账单类型', '反结账', { state: '3' }],
    ['房间分类', '临湖散座', { cateid: 1 }],
    ['桌台/包间', 'A2', { roomid: 312 }],
    ['单号、会员、电话', ' 139 ', { billcode: '139' }],
    ['结账操作员', '林晓', { staffid: 13 }]
  ],
  paging: ['pageindex', 'pagesize']
})

// The state is fixed at 3 here and no filter touches it; the page differs by this from others that
// use the same endpoint.
testList('/writeoff', {
  endpoint: 'BiLLReport/GetcheckoutBills',
  first: { ...week, staffid: 0, state: 3, cateid: 0, roomid: 0, billcode: '', memid: 0 },
  filters: [month, ['销账员工', '顾青', { staffid: 15 }], ['单号、会员、电话', ' 139 ', { billcode: '139' }]],
  paging: ['pageindex', 'pagesize']
})

// Field names mislead here: opertype carries the number of the return and LogUser the member's
// name or phone. The operator is sent by name, not by id. The period may reach back 300 days,
// which the bill list would refuse.
testList('/backbill', {
  endpoint: 'Log/GetBackBillLog',
  first: { ...week, MasterName: '', opertype: '', LogUser: '' },
  filters: [
    ['日期起', daysAgo(300), { st: daysAgo(300) }],
    ['全部操作员', '林晓', { MasterName: '林晓' }],
    ['退货单号', ' TH ', { opertype: 'TH' }],
    ['会员姓名、手机号', ' 139 ', { LogUser: '139' }]
  ],
  paging: ['pageindex', 'pagesize']
})

// The same field opertype holds the name of the goods in this query.
testList('/backbilldetail', {
  endpoint: 'Log/GetBackBilldetailLog',
  first: { ...week, MasterName: '', opertype: '' },
  filters: [
    ['全部操作员', '林晓', { MasterName: '林晓' }],
    ['商品搜索', ' 龙井 ', { opertype: '龙井' }]
  ],
  paging: ['pageindex', 'pagesize']
})

const open = (page: Page, entry: string) => press(page.getByRole('navigation', { name: '功能菜单' }), entry)
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()
const row = (page: Page, text: string | RegExp) => page.locator('.el-table__body tr').filter({ hasText: text }).first()
/** The row of a bill, whose number ends before the next column begins. */
const billRow = (page: Page, id: number) => row(page, new RegExp(`${String(id).padStart(4, '0')}20\\d\\d-`))
/**
 * Reads one cell of the footer, counted from 0. The cell must hold a bare number: a currency sign
 * or a thousands separator would give NaN.
 */
async function total(page: Page, column: number) {
  const cell = page.locator('.el-table__footer td').nth(column)
  // the columns are laid out a moment after their rows are there
  await expect(cell).toBeVisible()
  return Number(await cell.innerText())
}

// two cups of white tea on bill 9, paid in cash
test('a cup that is taken back is missing from what the lists say was received', async ({ page }) => {
  await login(page)
  await page.goto('#/checkoutbill')
  await expect(billRow(page, 9)).toContainText('116.00')
  // Column 14 is the sum of what was received; it is read before the return to compare with
  // afterwards.
  const before = await total(page, 14)

  await open(page, '消费单明细')
  await tab(page, '已结账')
  const bill = billRow(page, 9)
  // The amount is directly followed by the print button, so no returned amount stands between them
  // yet.
  await expect(bill).toContainText(/116\.00\s*打印\s*$/)
  await bill.getByRole('button').first().click()
  const detail = dialog(page, 'A6')
  await press(detail, '展开\u00a0+')
  await press(detail, '退货')
  const form = dialog(page, '商品消费退货')
  await form.getByLabel('退货金额').fill('58')
  // Forced, because the select may cover its own input and the click would otherwise wait for it
  // to be free.
  await form.getByLabel('退货方式').click({ force: true })
  await page.getByRole('option', { name: '现金' }).click()
  await form.getByLabel('授权密码').fill('6666')
  await press(form, '确定')
  await expect(toast(page, '退货成功')).toBeVisible()
  await press(detail, '关闭')
  // Now 58.00 stands behind the unchanged 116.00. The row is looked up anew at each check, so it
  // shows the refreshed list.
  await expect(bill).toContainText(/116\.00.*58\.00\s*打印\s*$/)

  // its line still shows what was paid, the sum what was kept
  await open(page, '结账单明细')
  await expect(billRow(page, 9)).toContainText('116.00')
  expect(await total(page, 14)).toBeCloseTo(before - 58)
  await open(page, '商品点单明细')
  await expect(billRow(page, 9)).toContainText(/安吉白茶.*退货\s*$/)
  await open(page, '退货单明细')
  // The text of neighbouring cells runs together without a gap: 0009 ends the bill number, and the
  // name after it is the next cell.
  await press(row(page, /0009沈岚/), '查看详情')
  // The end of the pattern is three cells in one: the goods, the quantity 1 and the amount 58.00.
  await expect(dialog(page, '退货单明细')).toContainText(/退款总金额：58\.00退款方式：现金.*安吉白茶158\.00/)
  await press(dialog(page, '退货单明细'), '关闭')
  await tab(page, '退货商品明细')
  await expect(row(page, /0009安吉白茶名优绿茶杯1沈岚/)).toBeVisible()
})

test('each tab keeps its filters and its rows, all of them the same days', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/billreportphasebill')
  // The states of all requests so far, in order; comparing two such lists shows whether something
  // was asked in between.
  const asked = async () => (await shop.calls('BiLLReport/GetBills')).map(({ state }) => state)
  const last = async () => (await shop.calls('BiLLReport/GetBills')).at(-1)
  await tab(page, '已结账')
  await choose(page, '全部房间分类', '听松包间')
  await choose(page, '全部桌台/包间', '松风')
  const before = await asked()
  // together they would find nothing
  await choose(page, '全部房间分类', '临湖散座')
  // 松风 does not belong to the newly chosen category, so the choice of the room is dropped with it.
  await expect(page.locator('.el-select').filter({ hasText: '松风' })).toBeHidden()
  await choose(page, '全部桌台/包间', 'A2')
  // Choosing filters sends nothing by itself; they go out together with the query button.
  expect(await asked()).toEqual(before)
  await page.getByLabel('日期起').fill(daysAgo(20))
  await page.keyboard.press('Enter')
  await press(page, '查询')
  await expect.poll(last).toMatchObject({ state: 1, cateid: 1, roomid: 312, st: daysAgo(20) })

  // an answer that comes late is for the tab that asked
  await shop.next('BiLLReport/GetBills', { delay: 1000 })
  await tab(page, '消费中')
  await tab(page, '已取消')
  // The new tab starts without the category and room of the other one, but takes over the start
  // date.
  await expect.poll(last).toMatchObject({ state: 2, cateid: 0, roomid: 0, st: daysAgo(20) })
  // The check for foreign rows means something only after the late answer is in; before that it
  // would pass too easily.
  await page.waitForResponse(response => response.url().endsWith('GetBills'))
  await expect(row(page, '消费中')).toBeHidden()
  await expect(row(page, '已取消')).toBeVisible()

  const asks = await asked()
  // Starting 90 days back is already too long, as today counts as well and makes it 91.
  await page.getByLabel('日期起').fill(daysAgo(90))
  await page.keyboard.press('Tab')
  await press(page, '查询')
  await expect(toast(page, '查询时间区间不能超过90天，请重新选择日期。')).toBeVisible()
  // The start falls back to the usual week, not to the 20 days chosen before, and the refused
  // period causes no request.
  await expect(page.getByLabel('日期起')).toHaveValue(daysAgo(7))
  expect(await asked()).toEqual(asks)
  await expect(row(page, '已取消')).toBeVisible()
})

test('a receipt is printed again as what its bill is', async ({ page, shop }) => {
  // Has to be in place before the page loads, so that printing opens no dialog of the browser.
  await page.addInitScript(() => (window.print = () => {}))
  await login(page)
  await page.evaluate(() => sessionStorage.setItem('Isjingmo', '1'))
  await page.goto('#/billreportphasebill')
  const paper = dialog(page, '结账单')
  // Bill 2 was merged into bill 1, so its receipt is requested with id 1, as the list of calls at
  // the end shows.
  for (const [state, bill, printed] of [
    ['挂单', 5, /<<挂单>>.*挂单金额:209\.6元/],
    ['免单', 4, /<<免单>>.*免单金额:84元/],
    ['已结账', 2, /--子账单--/]
  ] as const) {
    await tab(page, state)
    // The padding with three zeros fits ids of one digit.
    await page.getByPlaceholder('单号').fill(`000${bill}`)
    await page.keyboard.press('Enter')
    await press(billRow(page, bill), '打印')
    await expect(paper).toContainText(printed)
    // The receipt must be closed before the next round can use the tabs behind it.
    await page.keyboard.press('Escape')
    await expect(paper).toBeHidden()
  }
  // a merged bill is on the receipt of its main bill
  expect((await shop.calls('Tea/PrintBill_ById')).map(({ id }) => id)).toEqual([5, 4, 1])
})

test('the overview follows the pushes and keeps its figures when the server refuses', async ({ page, shop }) => {
  await login(page)
  await press(page, '账单')
  const income = page.locator('dl > div').filter({ hasText: '预计收入' })
  const rows = page.locator('.el-table__body tr')
  // Waits for the rows, because reading their texts afterwards takes whatever is there at that
  // moment.
  await expect(rows).toHaveCount(6)
  const cells = await rows.locator('td:last-child').allInnerTexts()
  // The expected income is added up from the last column, so the figure is checked against the
  // rows shown and not against a fixed number.
  const sum = cells.reduce((total, cell) => total + Number(cell), 0).toFixed(2)
  await expect(income).toContainText(sum)

  // The push makes the page ask again. A refusal with code 0 brings its message, and the old
  // figures stay instead of turning to zero.
  await shop.next('BiLLReport/GetTodayBillData', { body: { code: '0', result: '正在日结' } })
  await shop.push('RealTeaDataMsg', '')
  await expect(toast(page, '正在日结')).toBeVisible()
  await expect(income).toContainText(sum)
  // An accepted answer without figures does replace them: missing amounts count as 0.00.
  await shop.next('BiLLReport/GetTodayBillData', { body: { code: '1', result: { realdata: [{}], list: [] } } })
  await shop.push('RealTeaDataMsg', '')
  await expect(income).toContainText('0.00')
  await expect(page).toHaveURL(/billreportrealdata/)
})

test('who may not see bills is told so, and finds no menu of them', async ({ page, shop }) => {
  await login(page, 'cashier')
  for (const address of ['billreportindex', 'checkoutbill', 'backbill']) {
    await page.goto(`#/${address}`)
    await expect(page).toHaveURL(/nofind2/)
    await expect(page.getByText('无权限')).toBeVisible()
  }
  await expect(page.getByRole('navigation', { name: '功能菜单' }).getByRole('button')).toHaveCount(0)
  // The page turns the cashier away before it asks, so no request for the checkout list has
  // reached the server.
  expect(await shop.calls('BiLLReport/GetcheckoutBills_ischeck')).toEqual([])
})
