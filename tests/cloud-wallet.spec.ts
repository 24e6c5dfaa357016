/*
 * Checks the cloud warehouse's figures, date ranges and wallet against the service behind them.
 * Two lists hand their usual checks to testList by describing the requests they should send. The
 * other tests go in by open, set a range with since, read numbers with card and figure, and
 * compare them with other tabs, with ask or with the recorded calls. Most figures hold for one
 * range, so the range has to be set before they are read.
 */
import type { Page } from '@playwright/test'
import { comeToDesk } from './desk'
import { daysAgo, testList } from './lists'
import { ask, dialog, expect, login, press, test, toast } from './shop'

/** The cloud warehouse begins with its overview, whatever address leads to it. */
async function open(page: Page, tab: string) {
  await press(page, '更多')
  await page.getByText('微服务', { exact: true }).click()
  await press(page, '云仓服务')
  await page.getByRole('tab', { name: tab }).click()
}

/**
 * The end that is sent lies one day past the last day shown: the list asked with daysAgo(-1) names
 * daysAgo(0) as its end on the page.
 */
const week = { sdt: daysAgo(7), edt: daysAgo(-1) }
testList('/cloudwarehouse/collection', {
  open: page => open(page, '收款流水'),
  endpoint: 'Monitor/Get_Income',
  first: { ...week, rpttype: 0, pageindex: 1, pagesize: 10 },
  many: { ds: [{ Column1: 95 }] },
  filters: [['日期起', daysAgo(31), { sdt: daysAgo(31) }]],
  paging: ['pageindex', 'pagesize']
})

testList('/cloudwarehouse/cloudwarehousestatistics', {
  open: page => open(page, '云仓统计'),
  endpoint: 'Monitor/Dividedstatistics',
  // the range is that of all reports
  first: { sdt: daysAgo(6), edt: daysAgo(-1), page: 1, rows: 20, MasterName: '', WareShopId: 0 },
  many: { Table1: [{ Column1: 95 }] },
  filters: [
    ['请选择供应商', '合木空间', { WareShopId: 11 }],
    ['请输入商品', ' 米酒 ', { MasterName: '米酒' }],
    ['日期起', daysAgo(396), { sdt: daysAgo(396) }]
  ],
  paging: ['page', 'rows']
})

/**
 * The label is sought in the heading row alone. In the whole card, a label could also match the
 * parts listed below it.
 */
const card = (page: Page, label: string) =>
  page.locator('.sums > div').filter({ has: page.locator('dt.row', { hasText: label }) })
/** A figure of a card, or of what it is made of. */
const figure = async (page: Page, label: string, part?: string) => {
  const place = part
    ? card(page, label).locator('.parts > div').filter({ hasText: part }).locator('dd')
    : card(page, label).locator('.sum')
  // innerText reads at once, so a digit is awaited first. parseFloat then takes the leading number
  // and drops the unit behind it, as in 95.50元, which gives 95.5.
  await expect(place).toHaveText(/\d/)
  return parseFloat(await place.innerText())
}

async function since(page: Page, days: number, query = '查询') {
  await page.getByRole('combobox', { name: '日期起' }).fill(daysAgo(days))
  await page.keyboard.press('Tab')
  await press(page, query)
}

test('what the overview tells of a week is what its lists come to, down to the bill', async ({ page, shop }) => {
  await login(page)
  await open(page, '概览')
  await expect(card(page, '设备数量')).toContainText('2')
  await since(page, 7, '搜索')
  const { datas } = await ask(page, 'Shop/Get_Cloudwarehouse', week)
  await expect(card(page, '在线场次')).toContainText(String(datas.ds1[0]!.usecount))
  const [income, owed, used, minutes] = [
    await figure(page, '线上收入'),
    await figure(page, '支出', '云仓支出'),
    await figure(page, '支出', '设备支出'),
    await figure(page, '在线总时长')
  ]
  // Zeros would make the comparisons below worthless, since 0.00 is also contained in 10.00. A
  // figure that could not be read is NaN, which makes the minimum NaN and fails here, too.
  expect(Math.min(income, owed, used, minutes)).toBeGreaterThan(0)

  await page.getByRole('tab', { name: '收款流水' }).click()
  await expect(card(page, '合计')).toContainText(income.toFixed(2))
  await page.getByRole('tab', { name: '设备统计' }).click()
  await expect(card(page, '消费时长')).toContainText(`${minutes}分`)
  await expect(card(page, '消费金额')).toContainText(used.toFixed(2))

  await page.getByRole('tab', { name: '云仓统计' }).click()
  await expect(card(page, '销售数量')).toBeVisible()
  // This tab starts six days back and not seven, so the week has to be set again before its sums
  // can match the overview's.
  await since(page, 7)
  await expect(card(page, '供应链回本金额')).toContainText(owed.toFixed(2))
  // what the fields say by now is not what the list was asked by
  await page.getByRole('combobox', { name: '日期起' }).fill(daysAgo(0))
  await page.keyboard.press('Tab')
  await expect(page.getByText(`以下是 ${daysAgo(7)} 至 ${daysAgo(0)} 的数据`)).toBeVisible()
  const goods = page.getByRole('row', { name: '云仓花生酥' })
  const sold = Number(await goods.getByRole('cell').nth(2).innerText())
  await press(goods, '查看详情')
  const lines = dialog(page, '详情').getByRole('row', { name: '云仓花生酥' })
  await expect(lines.first()).toBeVisible()
  expect((await shop.calls('Monitor/GetShop_CommissionList')).at(-1)).toMatchObject({
    ...week,
    MasterName: 15,
    page: 1
  })
  // Asked with 500 rows, so that the sum covers more than the dialog's first page. It would fall
  // short if the goods had more lines than that.
  const { data } = await ask(page, 'Monitor/GetShop_CommissionList', { ...week, rows: 500, page: 1, MasterName: 15 })
  expect(data.reduce((sum, { Quantity }) => sum + Quantity, 0)).toBe(sold)
  await lines.first().getByRole('button').click()
  await expect(page.getByRole('dialog').last()).toContainText('云仓花生酥')
})

test('days are limited to a year, months are not, and a refused range is set back and asked', async ({
  page,
  shop
}) => {
  await login(page)
  await open(page, '收款流水')
  await expect(page.getByRole('row', { name: daysAgo(1) })).toBeVisible()
  // With the end one day past today, a start 364 days back makes a range of 365 days, which is
  // already expected to be refused.
  await since(page, 364)
  await expect(toast(page, '查询时间区间不能超过365天，请重新选择日期。')).toBeVisible()
  await expect(page.getByRole('combobox', { name: '日期起' })).toHaveValue(daysAgo(7))

  await page.getByRole('radio', { name: '月' }).locator('..').click()
  await page.getByRole('combobox', { name: '日期起' }).fill('2024-01')
  await page.keyboard.press('Tab')
  await press(page, '查询')
  await expect
    .poll(async () => (await shop.calls('Monitor/Get_Income')).at(-1))
    .toMatchObject({ sdt: '2024-01-01', rpttype: 1, pageindex: 1 })

  // the devices' list asks for nothing before somebody has chosen a range
  const asked = (await shop.calls('Monitor/Get_Income')).length
  await press(page, '智能设备')
  // the page before has such a tab too
  await expect(page.getByRole('tab', { name: '运营统计' })).toBeVisible()
  await page.getByRole('tab', { name: '收款流水' }).click()
  await press(page, '查询')
  await page.getByRole('radio', { name: '月' }).locator('..').click()
  await press(page, '查询')
  await page.getByRole('radio', { name: '天' }).locator('..').click()
  await press(page, '查询')
  await expect(page.getByRole('row', { name: daysAgo(1) })).toBeVisible()
  await page.getByRole('combobox', { name: '日期起' }).fill('')
  await page.keyboard.press('Tab')
  // an emptied end goes back to what stood there
  await expect(page.getByRole('combobox', { name: '日期起' })).not.toHaveValue('')
  await press(page, '查询')
  // 查询 was pressed four times since the count was taken, but two further requests are all that is
  // expected.
  await expect.poll(async () => (await shop.calls('Monitor/Get_Income')).length).toBe(asked + 2)
  await expect(page.getByRole('row', { name: daysAgo(1) })).toBeVisible()
})

test('an unknown balance is none; the code of a top-up closes when it is paid', async ({ page, shop }) => {
  await comeToDesk(page)
  await shop.next('Shop/GetShopShareMoney2', { body: { code: '0', result: '钱包维护中' } })
  await open(page, '概览')
  const balance = page.locator('.balance')
  await expect(toast(page, '钱包维护中')).toBeVisible()
  await expect(balance).toContainText('--')
  await expect(page.getByRole('button', { name: '提现' })).toBeDisabled()
  // While the balance is refused, the overview's figures are not asked for either. 重新加载 has to
  // bring both, as the card checked next shows.
  expect(await shop.calls('Shop/Get_Cloudwarehouse')).toEqual([])
  await press(balance, '重新加载')
  await expect(card(page, '库存数量')).toContainText(/\d/)

  // Read after the reload has filled a card, because -- would give NaN. The top-up is confirmed as
  // offered and must add 200, so 50.00 would become 250.00元.
  const before = parseFloat(await balance.innerText())
  await press(page, '充值')
  await press(dialog(page, '充值'), '确定')
  await expect(dialog(page, '二维码')).toBeVisible()
  await shop.scene('topup')
  await expect(dialog(page, '二维码')).toBeHidden()
  await expect(balance).toHaveText(`${(before + 200).toFixed(2)}元`)
})
