/*
 * Checks the supplier's stock log and stock counts. Two lists have their requests tested filter by
 * filter; then a waiting count is finished while other calls change its bill and the stock, and a
 * new count is joined to a bill that exists already. stockOf reads the same goods from several
 * pages before and after the first count, so that the booked difference can be followed through
 * all of them.
 */
import type { Page } from '@playwright/test'
import { writeStockIn } from '../contract'
import { daysAgo, testList } from './lists'
import { ask, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const today = daysAgo(0)

// The list starts with the last seven days and 10 lines a page. An unset filter is sent as an
// empty string; once chosen, the type of movement is expected as text and the class of goods as a
// number.
testList('/warereceiptIssusDetails', {
  account: 'ware',
  endpoint: 'WareStockIn/Get_StockList',
  first: {
    Btime: daysAgo(7),
    Etime: today,
    goodsname: '',
    goodsclass: '',
    sort: '',
    order: '',
    rpttype: '',
    pagesize: 10,
    pageindex: 1
  },
  filters: [
    // as long as one likes
    ['选择时间起', '2025-12-03', { Btime: '2025-12-03' }],
    ['选择时间止', '2026-12-04', { Etime: '2026-12-04' }],
    ['出入库类型', '调拨出库', { rpttype: '9' }],
    ['全部商品类型', '罐装红茶', { goodsclass: 92 }],
    ['请输入商品名称', ' 红茶 ', { goodsname: '红茶' }]
  ],
  paging: ['pageindex'],
  query: '搜索'
})

// Without a chosen operator MasterID is 0, not an empty string as in the list above.
testList('/warepandian', {
  account: 'ware',
  endpoint: 'WareStockInventory/GetInventoryDetailListMingxi',
  first: { st: daysAgo(7), ed: today, MasterID: 0, rows: 20, page: 1 },
  filters: [
    ['日期起', '2025-12-03', { st: '2025-12-03' }],
    ['日期止', '2026-12-04', { ed: '2026-12-04' }],
    ['操作员', '周仓', { MasterID: 14 }]
  ],
  paging: ['page']
})

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()

/** The stock of these goods, and what came and went today, as log, statistics and both overviews show it. */
async function stockOf(page: Page, goods: string) {
  await page.goto('#/warereceiptIssusDetails')
  await page.getByPlaceholder('请输入商品名称').fill(goods)
  await press(page, '搜索')
  // The first row is taken for the newest movement, so this relies on the order in which the log
  // lists them.
  const newest = page.locator('.el-table__body tr').first()
  await expect(newest).toContainText(goods)
  // The fourth and fifth cells, for example 出库 and -4. Both stay text and are compared as such.
  const [way, number] = (await newest.getByRole('cell').allInnerTexts()).slice(3, 5)

  await page.goto('#/wareStockAppropriationindex')
  await page.getByPlaceholder('商品名称', { exact: true }).fill(goods)
  await press(page, '查询')
  const row = page.getByRole('row').filter({ hasText: '展开' })
  // The cells are read only once a single kind of goods is left, or the number could belong to
  // another row.
  await expect(row).toHaveCount(1)
  const left = Number(await row.getByRole('cell').nth(7).innerText())

  const figures = page.getByRole('region', { name: '库存汇总信息' }).getByRole('definition')
  const sums: string[][] = []
  for (const address of ['#/warerealgoods', '#/realgoods']) {
    // the figures of the page before may still stand there
    const isRead = page.waitForResponse(/api\/.*Realgoods/i)
    await page.goto(address)
    await isRead
    await expect(figures.first()).not.toBeEmpty()
    sums.push(await figures.allInnerTexts())
  }
  // Both overviews have to show the same figures, letter for letter. They are not narrowed to the
  // goods, so the second figure, returned as all, also moves with other goods.
  expect(sums[0]).toEqual(sums[1])
  return { way, number, left, all: Number(sums[0]![1]) }
}

test('a count that was left waiting is finished with all its lines, and every page knows it', async ({
  page,
  shop
}) => {
  await login(page, 'ware')
  const before = await stockOf(page, '正山小种')
  await page.goto('#/warepandian')
  await openTab(page, '盘点单查询')
  await page.getByRole('row', { name: '等待盘点' }).getByRole('button').click()
  const bill = dialog(page, '盘点单详情')
  await expect(bill).toContainText('周仓的仓库')
  await expect(bill).toContainText('共2页12条记录')
  await press(bill, '继续盘点')

  const count = dialog(page, '确定商品信息')
  // The bill shows its 12 lines on two pages, but the count has to list them all at once.
  await expect(count.getByRole('textbox', { name: /盘点数$/ })).toHaveCount(12)
  // Types a number that differs from the one in the box by so many, and returns it for later
  // comparison. A box with 30 and a difference of -3 gets 27.
  const countAs = async (goods: string, more: number) => {
    const box = count.getByLabel(`${goods}盘点数`)
    const found = Number(await box.inputValue()) + more
    await box.click()
    await page.keyboard.type(String(found))
    return found
  }
  const found = await countAs('正山小种250g', -3)
  await countAs('滇红金针200g', 2)
  // differences are worth what customers pay
  await expect(count).toContainText('报溢数2件，报溢金额：236　报损数3件，报损金额：504')
  // another desk puts more goods on the bill and takes others off it, and takes a delivery in
  const BillCode = (await bill.getByRole('definition').first().innerText()).trim()
  const { rows } = await ask(page, 'WareStockInventory/GetInventoryDetailList', {
    BillCode,
    pageindex: 1,
    pagesize: 12
  })
  // The first line of the bill is taken off; the message expected below names it as 明前龙井250g.
  await ask(page, 'WareStockInventory/DelInventoryAndDetails', { Id: rows[0]!.Id })
  await ask(page, 'WareStockInventory/AddInventoryAndDetails', {
    PandianBill: {
      BillCode,
      BatchCode: '',
      GoodsID: 916,
      GoodsCode: '',
      GoodsName: '花生酥180g',
      ReservedNumber1: 60,
      ReservedNumber2: 0,
      ReservedNumber3: 0,
      GoodsPrice: 9.8
    }
  })
  // One more 正山小种 comes in after it was counted, so the number typed above no longer fits the
  // stock by the same difference.
  await ask(page, 'WareStockIn/WareStockOrder', {
    data: writeStockIn([{ Id: 906, GoodsID: '', GoodsName: '正山小种', quantity: 1, XPrice: 78 }]),
    SupplierNo: 0,
    q: 1,
    m: 78,
    Remark: ''
  })
  await press(count, '执行盘点')
  await expect(
    toast(page, '明前龙井250g已经从盘点单上移除。盘点单上还有花生酥180g，已经列出。正山小种250g在盘点期间有出入库')
  ).toBeVisible()
  await loseAnswer(page, 'WareStockInventory/SubmitStockOrder')
  await press(count, '执行盘点')
  await expect(toast(page, '盘点成功')).toBeVisible()
  // 执行盘点 was pressed twice, but only one submission is expected: the first press ends with the
  // message about the changes, and the lost answer does not cause another.
  expect(await shop.calls('WareStockInventory/SubmitStockOrder')).toHaveLength(1)
  await expect(count).toBeHidden()
  await expect(bill).toContainText('已盘点')
  // The stock was found + 3, and the delivery made it found + 4. With 27 counted, the row reads
  // 31, 27 and -4 without gaps.
  await expect(bill.getByRole('row', { name: '正山小种250g' })).toContainText(`${found + 4}${found}-4`)
  await press(bill, '关闭')

  await openTab(page, '损益单明细查询')
  const loss = page.getByRole('row', { name: '正山小种250g' })
  await expect(loss).toContainText('亏-4')
  await loss.getByRole('button').click()
  await expect(dialog(page, '损益单详情')).toContainText('损益：亏')
  await page.keyboard.press('Escape')

  const { way, number, left, all } = await stockOf(page, '正山小种')
  // The delivery adds 1 and the loss takes 4, which leaves 3 fewer of these goods. Over all goods
  // the 2 extra 滇红金针 are added, so the total falls by 1.
  expect([way, number, left - before.left, all - before.all]).toEqual(['出库', '-4', -3, -1])

  // the details of the stock are narrowed by no name
  await page.goto('#/wareStockAppropriationindex')
  await page.getByPlaceholder('商品名称', { exact: true }).fill('正山小种')
  await openTab(page, '详细数据')
  await press(page, '查询')
  // The name filled in on the first tab must not turn up in this request. Its period runs from
  // seven days ago until tomorrow, as daysAgo(-1) lies one day ahead.
  await expect
    .poll(() => shop.calls('WareReport/Get_GoodsStock_Rpt_Detail'))
    .toEqual([{ dt: daysAgo(7), ed: daysAgo(-1), rpttype: 0, pageindex: 1, pagesize: 10, catename: '', roomname: '' }])
  // a press on the tab that is shown asks anew
  await openTab(page, '库存统计')
  await expect.poll(() => shop.calls('WareReport/Get_GoodsStock_Rpt_Detail')).toHaveLength(2)
})

test('a new count goes on with what the server’s bill has already', async ({ page, shop }) => {
  await login(page, 'ware')
  await page.goto('#/warepandian')
  await openTab(page, '盘点单查询')
  const waiting = page.getByRole('row', { name: '等待盘点' })
  const BillCode = await waiting.getByRole('cell').first().innerText()
  await press(page, '新建盘点')
  const count = dialog(page, '确定商品信息')
  const lines = count.getByRole('textbox', { name: /盘点数$/ })
  await count.getByLabel('备注').fill('月底盘点')
  // The server is made to answer with the number of the waiting bill, so the new count joins that
  // bill and does not get one of its own.
  await shop.next('WareStockInventory/GetCurrentInventoryAndDetailList', { body: { code: '1', result: BillCode } })
  // it is on that bill
  await press(count, '添加安吉白茶200g')
  // The goods are on the bill already, so its 12 lines appear and no thirteenth is added. 花生酥180g
  // is not on it and makes 13.
  await expect(lines).toHaveCount(12)
  await count.getByLabel('商品名称').fill('花生酥')
  await press(count, '添加花生酥180g')
  await expect(lines).toHaveCount(13)
  await press(count, '执行盘点')
  // the booked one opens, not the newest
  const bill = dialog(page, '盘点单详情')
  await expect(bill).toContainText(BillCode)
  await expect(bill).toContainText('月底盘点')
  await press(bill, '关闭')
  await expect(bill).toBeHidden()
  await expect(waiting).toHaveCount(0)

  // opened without an answer: there is one bill all the same
  const bills = await page.locator('.el-table__body tr').count()
  await press(page, '新建盘点')
  // the list of goods is as it was left
  await expect(count.getByLabel('商品名称')).toHaveValue('花生酥')
  await loseAnswer(page, 'WareStockInventory/GetCurrentInventoryAndDetailList')
  await press(count, '添加花生酥180g')
  await expect(lines).toHaveCount(1)
  await press(count, '关闭')
  await expect(waiting).toHaveCount(1)
  // The bill was made on the server although its answer never came, and adding goods must not have
  // made a second one.
  await expect(page.locator('.el-table__body tr')).toHaveCount(bills + 1)
})
