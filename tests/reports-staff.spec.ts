import type { Page } from '@playwright/test'
import type { Ask, Endpoints } from '../contract'
import { sellCakes } from './desk'
import { daysAgo, testList } from './lists'
import { ask, choose, expect, login, press, test, toast } from './shop'

const row = (page: Page, text: string) => page.getByRole('row').filter({ hasText: text })

/** The figures of somebody or something in the first table of a report; none where it isn't there. */
async function figures(page: Page, address: string, heading: string, text: string, cells: number[]) {
  await page.goto(`#${address}`)
  await expect(page.getByRole('heading', { name: heading })).toBeVisible()
  // until the figures come, their sum is 0
  await expect(row(page, '总计').first()).toHaveText(/[1-9]/)
  const found = row(page, text).first()
  if (!(await found.count())) return cells.map(() => 0)
  return Promise.all(cells.map(async cell => Number(await found.getByRole('cell').nth(cell).innerText())))
}

/** What a page asks for at first, and for 林晓 alone. Each of them says "all" and names people in its own way. */
const pages = <const>[
  ['/yg_cztj', 'Report/Get_Emp_CZTJ', 'Report/Get_Employee_CZTJ_Detail', { staffname: '' }, { staffname: '林晓' }],
  ['/yg_kdtj', 'Report/Get_Emp_KDTJ', 'Report/Get_Emp_KDTJ_Detail', { staffname: 0 }, { staffname: 'id' }],
  ['/yg_jztj', 'Report/Get_Emp_jzTJ', 'Report/Get_Emp_jzTJ_Detail', { staffname: '' }, { staffname: '林晓' }],
  ['/yg_kdsptj', 'Report/Get_Emp_KD_Goods', 'Report/Get_Emp_KD_Goods_Detail', { staffid: 'first' }, { staffid: 'id' }],
  ['/yg_jzsptj', 'Report/Get_Emp_JZ_Goods', 'Report/Get_Emp_JZ_Goods_Detail', { staffid: 0 }, { staffid: 'id' }],
  [
    '/yg_ddtj',
    'Report/Get_Emp_goodsDayRpt',
    'Report/Get_Emp_goodsDayRpt_Detail',
    { staffid: 'first' },
    { staffid: 'id' }
  ]
]

test('every staff report asks for all of the staff and for one of them', async ({ page, shop }) => {
  await login(page)
  const staff = await ask(page, 'Master/GetAllMaster', undefined as never)
  const ids = { first: staff![0]!.Id, id: staff!.find(({ MasterName }) => MasterName === '林晓')!.Id }
  for (const [address, overview, details, first, chosen] of pages) {
    const meant = (asked: object) =>
      Object.fromEntries(Object.entries(asked).map(([field, value]) => [field, ids[value as 'id'] ?? value]))
    const last = async (path: keyof Endpoints) => (await shop.calls(path)).at(-1) as Partial<Ask<typeof path>>
    await page.goto(`#${address}`)
    await expect.poll(() => last(overview), address).toMatchObject(meant(first))
    await choose(page, '全部操作员', '林晓')
    await press(page, '查询')
    await expect.poll(() => last(overview), address).toMatchObject(meant(chosen))
    await expect.poll(() => last(details), address).toMatchObject({ pageindex: 1, pagesize: 20, rpttype: 0 })
  }
})

test('a sale stands under who took the money, in every report of it', async ({ page }) => {
  await login(page)
  const read = async () => [
    ...(await figures(page, '/yg_jztj', '每日汇总表', '沈岚', [2, -2])),
    ...(await figures(page, '/yg_jzsptj', '结账报表', '绿豆酥', [3, -1]))
  ]
  const before = await read()
  await sellCakes(page)
  const [count, money, quantity, sales] = before
  expect(await read()).toEqual([count! + 1, money! + 32, quantity! + 2, sales! + 32])

  // from the person to the goods, with the name and the range that the list was asked by
  await page.goto('#/yg_jztj')
  // a day covers its column too, and would hide the first digits of what scrolls there
  await expect(page.getByRole('columnheader', { name: '员工名称' }).last()).toHaveCSS('position', 'sticky')
  await row(page, '沈岚').getByRole('button', { name: '查看' }).first().click()
  await expect(page.getByRole('heading', { name: '沈岚结账报表' })).toBeVisible()
  await expect(row(page, '绿豆酥')).toContainText('32.00')
})

test('what is shown keeps the name of what it was asked by', async ({ page, shop }) => {
  await login(page)
  const gone = {
    staffid: 999,
    staffname: '周远',
    billcount: 1,
    phraseMoney: 8,
    roomMoney: 0,
    serviceMoney: 0,
    realmoney: 8
  }
  const realdata = [
    { ...gone, dts: '2026-12-02' },
    { ...gone, dts: '2026-12-01', staffid: 998, staffname: '许宁' }
  ]
  await shop.next('Report/Get_Emp_KDTJ', { body: { code: '1', result: { realdata } } })
  await page.goto('#/yg_kdtj')
  const heading = page.getByRole('heading', { name: /^每.汇总表$/ })
  await expect(heading).toHaveText('每日汇总表')
  await row(page, '2026-12-02').getByRole('button', { name: '展开' }).click()
  await expect(row(page, '周远')).toHaveCount(2)
  await expect(row(page, '总计').last()).toContainText('16.00')

  await page.getByText('月', { exact: true }).click()
  await shop.next('Report/Get_Emp_KDTJ', { body: { code: '0', result: '报表正在结算' } })
  await press(page, '查询')
  await expect(toast(page, '报表正在结算')).toBeVisible()
  await expect(heading).toHaveText('每日汇总表')
  await expect(row(page, '周远')).toHaveCount(2)

  // somebody who has left the shop is in no list of the staff any more
  await row(page, '周远').last().getByRole('button', { name: '查看' }).click()
  await expect(page.getByRole('heading', { name: '周远开单报表' })).toBeVisible()
  // the way back
  await expect(page.getByRole('button', { name: '开单统计' })).toBeVisible()
  expect(await shop.calls('Report/Get_Emp_KD_Goods')).toMatchObject([{ staffid: 999 }])
  await expect(page.getByText('周远', { exact: true }).first()).toBeVisible()
  await page.getByRole('tab', { name: '详细数据' }).click()
  await expect(page.getByRole('heading', { name: '周远开单统计' })).toBeVisible()
})

testList('/yg_ygtctj', {
  endpoint: 'Commission/GetCommissionGoodsList',
  first: {
    page: 1,
    rows: 10,
    sort: '',
    order: '',
    rpttype: 0,
    sdt: daysAgo(6),
    edt: daysAgo(-1),
    CatelogId: 0,
    searchKey: ''
  },
  filters: [],
  // pages have 10 rows from the start
  paging: ['page'],
  query: '搜索'
})
