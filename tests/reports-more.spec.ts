import type { Page } from '@playwright/test'
import type { Ask, Endpoints } from '../contract'
import { daysAgo, testList } from './lists'
import { ask, card, choose, dialog, expect, login, press, test, toast } from './shop'

const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })
const cents = (yuan: number) => Math.round(yuan * 100) / 100

/** Opens a ranking, until its rows are there; the head of a column tells it from the page before. */
async function openRanking(page: Page, address: string, head: string) {
  await page.goto(`#${address}`)
  await expect(page.getByRole('columnheader', { name: head, exact: true })).toBeVisible()
  await expect(page.locator('.overview .el-table__body tr').first()).toBeVisible()
}

/** Figures of somebody or something in a ranking; none where it isn't there. */
async function figures(page: Page, [address, head]: [string, string], text: string, cells: number[]) {
  await openRanking(page, address, head)
  const found = row(page, text).first()
  if (!(await found.count())) return cells.map(() => 0)
  return Promise.all(cells.map(async cell => Number(await found.getByRole('cell').nth(cell).innerText())))
}

test('a visit stands under its member, its goods and its room, until it is undone', async ({ page }) => {
  test.slow()
  await login(page)
  const read = async () => ({
    member: await figures(page, ['/hy_xftj', '会员名'], '王清和', [16, 17]),
    goods: await figures(page, ['/sp_dptj', '商品名'], '武夷大红袍', [3]),
    room: await figures(page, ['/fj_fjtj', '房间名'], '松风', [2, 10])
  })
  const before = await read()
  await page.goto('#/index3')
  await card(page, '松风').click()
  await press(dialog(page, '松风'), '结账')
  const payment = dialog(page, '结账').getByLabel('付款')
  const due = parseFloat(await payment.locator('strong').first().innerText())
  await press(payment, '现金')
  await payment.getByRole('textbox').fill(String(due))
  await press(dialog(page, '结账'), '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()

  const { bill } = await ask(page, 'Tea/GetRoom_Bill_ById', { id: 13 })
  const after = await read()
  // 100 yuan were prepaid
  expect(after.member).toEqual([cents(before.member[0]! + due + 100), before.member[1]! + 1])
  expect(after.goods).toEqual([before.goods[0]! + 2])
  expect(after.room).toEqual([cents(before.room[0]! + bill[0]!.roomMoney), before.room[1]! + 1])

  await ask(page, 'BillReport/FJZ', { billid: 13, usetime: 0, authpass: '6666', roomid: bill[0]!.roomid })
  expect(await read()).toEqual(before)
})

/** What each ranking asks for at first, and by its filters. */
const rankings = <const>[
  ['/hy_xftj', 'Report/GetMemCardXF_TJ', 'Report/GetMemCardXF_MX', { levelname: '雅茶会员', vipname: '王' }],
  ['/hy_cztj', 'Report/GetMemCardCZ_TJ', 'Report/GetMemCardCZ_MX', { vipname: '王' }],
  [
    '/sp_dptj',
    'Report/Get_GoodsList_SaleRpt',
    'Report/Get_Goods_List_SaleRpt_Detail',
    { classname: '茶点小食', goodsname: '糕', dire: 1 }
  ],
  [
    '/sp_dpthtj',
    'Report/Get_GoodsList_SaleRpt',
    'Report/Get_Goods_List_SaleRpt_Detail',
    { classname: '茶点小食', goodsname: '糕', dire: -1 }
  ],
  ['/fj_fjfltj', 'Report/Get_RoomCate_SaleRpt', 'Report/Get_RoomCate_SaleRpt_Detail', { catename: 3, roomname: 0 }],
  ['/fj_fjtj', 'Report/Get_Room_SaleRpt', 'Report/Get_Room_SaleRpt_Detail', { catename: 3, roomname: 331 }],
  ['/kc_cktj', 'Report/Get_Stock_outprpt', 'Report/Get_Stock_outprpt_Detail', { goodsname: '糕' }],
  ['/yd_ydlytj', 'Report/Get_Room_bookRpt', 'Report/Get_Room_bookRpt_Detail', { catename: 3, roomname: 331 }],
  ['/yd_ygydtj', 'Report/Get_Room_Emp_bookRpt', 'Report/Get_Room_Emp_bookRpt_Detail', { staffname: 13 }]
]
const entered: Record<string, [placeholder: string, choice?: string]> = {
  levelname: ['等级', '雅茶会员'],
  vipname: ['姓名.手机号或卡号'],
  classname: ['商品分类', '茶点小食'],
  goodsname: ['商品名称'],
  catename: ['房间类型', '听松包间'],
  roomname: ['消费桌台', '松风'],
  staffname: ['全部操作员', '林晓']
}

test('every ranking asks by the range of all reports and by its own filters', async ({ page, shop }) => {
  test.slow()
  await login(page)
  for (const [address, overview, details, asked] of rankings) {
    const last = async (path: keyof Endpoints) => (await shop.calls(path)).at(-1) as Partial<Ask<typeof path>>
    const known = (await shop.calls(overview)).length
    await page.goto(`#${address}`)
    // the page before, which may ask for the same, has gone then
    const first = async () => (await shop.calls(overview))[known]
    await expect.poll(first, address).toMatchObject({ dt: daysAgo(6), ed: daysAgo(-1) })
    for (const [field, value] of Object.entries(asked)) {
      const [name, choice] = entered[field] ?? []
      if (!name || !value) continue
      if (choice) await choose(page, name, choice)
      else await page.getByPlaceholder(name).fill(` ${value} `)
    }
    await page.keyboard.press('Escape')
    await press(page, '查询')
    await expect.poll(() => last(overview), address).toMatchObject(asked)
    await expect.poll(() => last(details), address).toMatchObject({ ...asked, pageindex: 1, pagesize: 20, rpttype: 0 })
  }
})

test('a month is one line of a report, and too many days are set back or end the query', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/kc_kctj')
  await page.getByPlaceholder('商品名称').fill('桂花糕')
  await page.getByText('月', { exact: true }).click()
  await page.keyboard.press('Enter')
  await expect(row(page, '展开')).toHaveCount(1)
  await press(row(page, '桂花糕'), '展开 +')
  const month = daysAgo(0).slice(0, 7)
  await expect(row(page, month)).toHaveCount(1)

  const tooLong = async (address: string, head: string, endpoint: keyof Endpoints) => {
    await openRanking(page, address, head)
    const from = page.getByRole('combobox', { name: '日期起' })
    await from.fill(daysAgo(89))
    await page.keyboard.press('Tab')
    const before = (await shop.calls(endpoint)).length
    await press(page, '查询')
    await expect(toast(page, '查询时间区间不能超过90天').last()).toBeVisible()
    await expect(from).toHaveValue(daysAgo(7))
    return async () => (await shop.calls(endpoint)).slice(before)
  }
  const stopped = await tooLong('/hy_xftj', '会员名', 'Report/GetMemCardXF_TJ')
  await expect(page.getByText(`以下是 ${daysAgo(6)} 至 ${daysAgo(0)} 的数据`)).toBeVisible()
  const again = await tooLong('/fj_fjtj', '房间名', 'Report/Get_Room_SaleRpt')
  await expect.poll(again).toMatchObject([{ dt: daysAgo(7), ed: daysAgo(-1) }])
  expect(await stopped()).toEqual([])
  // the range is that of all reports, and a refusal leaves the figures alone
  await press(page, '房间分类统计')
  await expect(row(page, '听松包间')).toBeVisible()
  await shop.next('Report/Get_RoomCate_SaleRpt', { body: { code: '0', result: '报表正在结算' } })
  await press(page, '查询')
  await expect(toast(page, '报表正在结算')).toBeVisible()
  await expect(row(page, '(临溪茶亭)已删除')).toBeVisible()
  expect((await shop.calls('Report/Get_RoomCate_SaleRpt'))[0]).toMatchObject({ dt: daysAgo(7) })
})

testList('/hy_hybb', {
  endpoint: 'Report/Get_VIP_HZ',
  first: { dt: daysAgo(6), ed: daysAgo(-1), levelname: '', vipname: '', pageindex: 1, pagesize: 20 },
  filters: [
    ['日期起', daysAgo(3), { dt: daysAgo(3) }],
    ['等级', '岚山贵宾', { levelname: '岚山贵宾' }],
    ['姓名/手机号或卡号', ' 李 ', { vipname: '李' }]
  ],
  paging: ['pageindex', 'pagesize']
})

test('a ranking of two thousand members is read to its end, and adds them all up', async ({ page }) => {
  const count = 2000
  await login(page)
  await page.route('**/Report/GetMemCardXF_TJ', async route => {
    const response = await route.fetch()
    const { result } = (await response.json()) as { result: { realdata: object[] } }
    const realdata = Array.from({ length: count }, () => ({ ...result.realdata[0], xfcount: 3 }))
    await route.fulfill({ json: { code: '1', result: { realdata } } })
  })
  await openRanking(page, '/hy_xftj', '会员名')
  const ranking = page.locator('.overview .el-table').last()
  await expect(ranking.locator('.el-table__footer')).toContainText(String(3 * count))
  const rows = ranking.locator('.el-table__body tbody tr')
  await expect(rows.first()).toContainText(/^1\D/)
  await page.mouse.move(700, 500)
  await expect(async () => {
    await page.mouse.wheel(0, 100_000)
    await expect(rows.last()).toContainText(new RegExp(`^${count}\\D`), { timeout: 1000 })
  }).toPass()
  await expect(rows.last()).toBeInViewport()
  expect(await rows.count()).toBeLessThan(count / 10)
})
