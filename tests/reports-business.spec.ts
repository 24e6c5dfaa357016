/*
 * Compares report figures with what happens at the desk. The long test keeps the reports on one
 * page and sells on a second, then follows the same bill through turnover, bill list, payment ways
 * and a return. Its steps build on each other: figures read before the sale are the base for those
 * after it, and the bill id read at the open table serves the return. The other tests cover
 * refused queries, the limit on the range, a shop without bills and the filters of the bill list.
 */
import type { Page } from '@playwright/test'
import { comeToDesk, roomsOf } from './desk'
import { daysAgo, testList } from './lists'
import { ask, card, dialog, expect, login, press, test, toast } from './shop'

/** The figure of a card, by what stands over it. */
const sum = (page: Page, label: string) =>
  page.locator('.sums > div').filter({ has: page.locator('dt.row', { hasText: new RegExp(`^${label}\\??$`) }) })
/**
 * Reads once, without waiting for a new value, so a retrying expect or a poll has to come first
 * wherever the figure is about to change. parseFloat drops the unit after the number.
 */
const figure = async (page: Page, label: string) => parseFloat(await sum(page, label).locator('.sum').innerText())
const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })
/**
 * Sums of yuan pick up binary fractions: 0.1 + 0.2 becomes 0.3 again here, so that toBe and
 * toEqual can compare.
 */
const cents = (yuan: number) => Math.round(yuan * 100) / 100

test('a table that is opened and paid at the desk is found in every report of the day', async ({ page, context }) => {
  test.slow()
  const desk = await context.newPage()
  await comeToDesk(page)
  await comeToDesk(desk, 'cashier')
  await press(page, '报表')
  const today = page.locator('.live')
  await expect(today).toContainText('使用中:3 空闲中:7')
  // Taken before the sale, as the base for the sums further down.
  const [turnover, checkouts] = [await figure(page, '实际营业额'), await figure(page, '结账单数')]

  await card(desk, 'A6').click()
  await press(desk, '开单')
  await press(desk, '新增开单')
  await press(dialog(desk, '添加消费'), '添加桂花糕')
  await press(dialog(desk, '添加消费'), '添加碧螺春')
  await press(dialog(desk, '添加消费'), '点单完成')
  await expect(toast(desk, '点单成功')).toBeVisible()
  await expect(today).toContainText('使用中:4 空闲中:6')

  const id = Number((await roomsOf(desk)).get('A6')!.billid)
  await press(dialog(desk, 'A6'), '结账')
  const form = dialog(desk, '结账')
  const due = parseFloat(await form.getByLabel('付款').locator('strong').first().innerText())
  await press(form.getByLabel('付款'), '现金')
  await form.getByLabel('付款').getByRole('textbox').fill(String(due))
  await press(form, '结账')
  await expect(dialog(desk, '结账成功')).toBeVisible()
  await expect(today).toContainText('使用中:3 空闲中:7')
  // Waits for the count to rise by one; without it the turnover below could still be the old one.
  await expect(sum(page, '结账单数')).toContainText(String(checkouts + 1))
  const whole = cents(turnover + due)
  // The lower bound on due keeps the test from passing with a trivial amount.
  expect([await figure(page, '实际营业额'), due > 50]).toEqual([whole, true])
  await expect(row(page, '碧螺春')).toBeVisible()

  await press(page, '营业报表')
  await page.getByRole('combobox', { name: '日期起' }).fill(daysAgo(0))
  await page.keyboard.press('Tab')
  await press(page, '搜索')
  await expect(sum(page, '实际营业额')).toContainText(String(whole))
  await expect(row(page, '总计：')).toContainText(whole.toFixed(2))
  const received = await figure(page, '营业实收')

  // the range is that of all reports
  await press(page, '经营明细')
  const sale = row(page, '临湖散座-A6').first()
  await expect(sale).toContainText(due.toFixed(2))
  await expect(sale).toContainText('林晓')
  await press(page, '结账方式')
  const ways = ['现金', '会员余额', '刷卡', '支付宝', '微信', '其它']
  // Adds up the six ways of payment. It is polled because the figures are read singly and may not
  // have loaded yet; their sum has to reach the whole turnover.
  const paid = async () =>
    cents((await Promise.all(ways.map(way => figure(page, way)))).reduce((all, each) => all + each))
  await expect.poll(paid).toBe(whole)

  // a piece comes back: it lowers what was received, not what was sold
  const { detail } = await ask(page, 'Tea/GetRoom_Bill_ById', { id })
  const cake = detail.find(({ GoodsName }) => GoodsName === '桂花糕')!
  const back = { password: '6666', qty: 1, id: cake.id, bill_id: id, memo: '', returnmoney: 10, Backway: 'pos刷卡' }
  await ask(page, 'Tea/backgoods', back)
  await press(page, '退款方式')
  await expect(sum(page, '刷卡')).toContainText('101次')
  await expect(row(page, daysAgo(0))).toContainText('-10.00')
  await page.getByRole('button', { name: '营业报表', exact: true }).last().click()
  await expect(sum(page, '退款金额')).toContainText('10.00')
  // After the return of 10 the turnover is still whole, while the receipts have dropped by exactly
  // 10.
  expect([await figure(page, '实际营业额'), await figure(page, '营业实收')]).toEqual([whole, cents(received - 10)])
})

test('a report keeps its figures when the server refuses, and too many days are set back', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/yybbindex')
  // Waits until the count is no longer a bare 0. The \D lets 10单 through, since the 0 there
  // follows a digit.
  await expect(sum(page, '结账单数')).not.toContainText(/\D0单/)
  const before = await figure(page, '实际营业额')
  await shop.next('Report/Get_Real_YHReport', { body: { code: '0', result: '报表正在结算' } })
  await press(page, '搜索')
  await expect(toast(page, '报表正在结算')).toBeVisible()
  expect(await figure(page, '实际营业额')).toBe(before)

  const from = page.getByRole('combobox', { name: '日期起' })
  await from.fill(daysAgo(89))
  await page.keyboard.press('Tab')
  await press(page, '搜索')
  await expect(toast(page, '查询时间区间不能超过90天')).toBeVisible()
  await expect(from).toHaveValue(daysAgo(6))
  const asked = await shop.calls('Report/Get_Real_YHReport')
  // The start was set back from 89 days ago to 6, and the request carries that. The end sent is
  // tomorrow, daysAgo(-1).
  expect(asked.at(-1)).toEqual({ dt: daysAgo(6), ed: daysAgo(-1), rpttype: 0 })

  // a shop without bills has its reports too
  await login(page, 'ware')
  await press(page, '报表')
  await expect(sum(page, '实际营业额')).toContainText('0')
  await press(page, '营业报表')
  await expect(sum(page, '营业实收')).toContainText('0元')
  await press(page, '结账方式')
  await expect(page.getByRole('heading', { name: '结账统计' })).toBeVisible()
  await expect(row(page, '总计')).toBeVisible()
})

// A filter row pairs what is entered with the fields it changes in the request. Blanks around the
// bill number are cut, ' XF2 ' becoming 'XF2', and self-checkout is sent as the string '-1', not
// as a number.
testList('/yy_jymx', {
  endpoint: 'Report/GetBillsS',
  first: {
    dt: daysAgo(6),
    ed: daysAgo(-1),
    billtype: 0,
    checoutuser: 0,
    category: 0,
    roomid: 0,
    billno: '',
    vipname: '',
    pageindex: 1,
    pagesize: 20
  },
  filters: [
    ['选择时间起', daysAgo(3), { dt: daysAgo(3) }],
    ['账单类型', '免单', { billtype: 1 }],
    ['结账员工', '自助结账', { checoutuser: '-1' }],
    ['房间类型', '听松包间', { category: 3 }],
    ['消费桌台', '松风', { roomid: 331 }],
    ['结账单号', ' XF2 ', { billno: 'XF2' }],
    ['姓名/手机号/卡号', '王', { vipname: '王' }]
  ],
  paging: ['pageindex', 'pagesize']
})
