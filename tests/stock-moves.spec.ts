/*
 * Drives a shop's stock pages in a browser and checks what they send, show and book. The three
 * testList calls describe the requests of the log, stock-taking and transfer lists; the tests
 * after them book goods by hand, by scanner, by stock-taking and by transfer between two shops.
 * Bookings are checked by reading stock and log lines back through listedStock, stockOf and
 * movesOf, mostly as a difference from an amount read beforehand. A spoilt, delayed or lost answer
 * has to be arranged before the press that sends the request, while shop.calls reads the sent
 * bodies afterwards.
 */
import type { Page } from '@playwright/test'
import { writeStockOut } from '../contract'
import { daysAgo, testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/**
 * End dates go out one day later than the day picked, as 2026-12-04 becomes 2026-12-05 in the
 * filters below, so the lists start with tomorrow as their end.
 */
const tomorrow = daysAgo(-1)

// Each filter names a control, what is entered there and the request fields that must follow.
// Types count: rpttype goes out as the string '26', goodsclass as the number 4, and the blanks
// around BLC are trimmed.
testList('/receiptIssusDetails', {
  endpoint: 'StockIn/Get_StockList',
  first: {
    Btime: daysAgo(7),
    Etime: tomorrow,
    goodsname: '',
    goodsclass: '',
    sort: 'CreateTime',
    order: '',
    rpttype: '',
    pagesize: 10,
    pageindex: 1
  },
  filters: [
    ['选择时间起', '2026-12-03', { Btime: '2026-12-03' }],
    ['选择时间止', '2026-12-04', { Etime: '2026-12-05' }],
    ['出入库类型', '调拨出库', { rpttype: '26' }],
    ['全部商品分类', '茶点小食', { goodsclass: 4 }],
    ['商品名称,简码', ' BLC ', { goodsname: 'BLC' }]
  ],
  paging: ['pageindex'],
  query: '搜索'
})

// With no operator picked StaffID is the number 0, whereas the transfer list below sends an empty
// staffid.
testList('/pandian', {
  endpoint: 'StockInventory/GetInventoryList',
  first: { st: daysAgo(7), ed: tomorrow, StaffID: 0, rows: 20, page: 1 },
  filters: [
    ['日期起', '2026-12-03', { st: '2026-12-03' }],
    ['日期止', '2026-12-04', { ed: '2026-12-05' }],
    ['全部操作员', '林晓', { StaffID: 13 }]
  ],
  paging: ['page', 'rows']
})

// OutShop is 3 from the start, and picking the receiving warehouse changes InShop alone, from 0 to
// 4.
testList('/allocation', {
  endpoint: 'Goods/AppropriationList',
  first: {
    page: 1,
    rows: 10,
    sort: '',
    order: '',
    BillType: 22,
    GoodsName: '',
    ClasssName: '',
    Btime: daysAgo(7),
    Etime: tomorrow,
    OutShop: 3,
    InShop: 0,
    staffid: ''
  },
  filters: [
    ['日期起', '2026-12-03', { Btime: '2026-12-03' }],
    ['日期止', '2026-12-04', { Etime: '2026-12-05' }],
    ['入库仓库', '山岚茶舍·龙井店', { OutShop: 3, InShop: 4 }],
    ['全部操作员', '林晓', { staffid: 13 }]
  ],
  paging: ['page']
})

/**
 * Reads the amount from the eighth cell of the goods list, so a column added before it shifts the
 * result. The search must leave exactly one row.
 */
async function listedStock(page: Page, goods: string) {
  await page.goto('#/goodslist')
  await page.getByPlaceholder('商品条码，简码，名称').fill(goods)
  await press(page, '搜索')
  const row = page.locator('.el-table__body tr')
  // This waits until the search has narrowed the list; innerText would otherwise read whatever
  // rows stand there at that moment.
  await expect(row).toHaveCount(1)
  return Number(await row.getByRole('cell').nth(7).innerText())
}

/** The stock of goods as the list, the statistics and the desk show it; all three agree. */
async function stockOf(page: Page, goods: string) {
  await page.goto('#/StockAppropriationindex')
  await page.getByPlaceholder('商品名称').fill(goods)
  await press(page, '查询')
  // Filtering by the text 展开 leaves out rows without it, such as a heading, so the count of one
  // refers to the goods found.
  const row = page.getByRole('row').filter({ hasText: '展开' })
  await expect(row).toHaveCount(1)
  const left = Number(await row.getByRole('cell').nth(7).innerText())
  await page.goto('#/index3')
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await picker.getByLabel('商品名称').fill(goods)
  await expect(picker.getByRole('row', { name: `${goods} ` })).toContainText(String(left))
  await page.keyboard.press('Escape')
  // The goods list is read last, so the page stays there, and the hand-booking test presses its
  // next button without navigating.
  expect(await listedStock(page, goods)).toBe(left)
  return left
}

/** The newest lines of the movement log for these goods. */
async function movesOf(page: Page, goods: string, count: number) {
  // Returns five cells for each line: kind of movement, signed amount, unit, price and sum. A line
  // that doesn't exist gives an empty array, which makes the caller's comparison fail.
  await page.goto('#/receiptIssusDetails')
  await page.getByPlaceholder('商品名称,简码').fill(goods)
  await press(page, '搜索')
  const rows = page.locator('.el-table__body tr')
  // allInnerTexts takes what is there without waiting, so the first row has to show the goods
  // before any cell is read.
  await expect(rows.first()).toContainText(goods)
  const cells = async (at: number) => (await rows.nth(at).getByRole('cell').allInnerTexts()).slice(4, 9)
  return Promise.all(Array.from({ length: count }, (_, at) => cells(at)))
}

test('goods come in and go out by hand, once, and every page knows it', async ({ page, shop }) => {
  await login(page)
  const before = await stockOf(page, '碧螺春')
  await press(page, '商品入库')
  const coming = dialog(page, '商品入库')
  await expect(coming).toContainText('入库清单是空的')
  await press(coming, '添加碧螺春')
  await press(coming, '添加碧螺春')
  // what is typed takes the place of the amount that stood there
  await coming.getByLabel('采购单价').click()
  await page.keyboard.type('17.5', { delay: 80 })
  // Adding the same goods twice raises one line to 2 instead of making two lines, and 2 × 17.5
  // gives 35.00.
  await expect(coming).toContainText('共2件，总计：35.00元')
  // an answer that says nothing of what was booked is no success
  await shop.next('StockIn/StockOrder', { body: { code: '1', result: {} } })
  await press(coming, '确认入库')
  await expect(toast(page, '入库失败!')).toBeVisible()

  // the answer is lost: nobody knows, and the next press asks
  await loseAnswer(page, 'StockIn/StockOrder')
  await press(coming, '确认入库')
  await expect(toast(page, '可能已经保存，请先在“出入库明细”中核实')).toBeVisible()
  await press(coming, '确认入库')
  await expect(dialog(page, '提示')).toContainText('入库2件，共35元”没有收到回复')
  await press(dialog(page, '提示'), '已经保存')
  await expect(coming).toContainText('共0件')
  // the pressed button has gone, and the next key doesn't work on the page behind
  await page.keyboard.press('Tab')
  await expect(coming.locator(':focus')).toHaveCount(1)
  const order = { data: '3,6900000000003,碧螺春,2,17.5,35,名优绿茶', SupplierNo: 0, q: 2, m: 35, Remark: '' }
  // Three presses made two requests, because the third asked about the unanswered one instead of
  // sending again. Only one of the two was booked: the stock checked further down is before + 2,
  // not before + 4.
  expect(await shop.calls('StockIn/StockOrder')).toEqual([order, order])
  await press(coming, '关闭')

  await press(page, '商品出库')
  const going = dialog(page, '商品出库')
  await press(going, '添加碧螺春')
  await going.getByLabel('碧螺春数量').fill('999')
  await expect(toast(page, '库存不够!')).toBeVisible()
  await page.keyboard.press('Tab')
  // 999 is cut down to what is there, the earlier stock plus the 2 just booked.
  await expect(going.getByLabel('碧螺春数量')).toHaveValue(String(before + 2))
  // An emptied amount is refused with a message and not booked as 0.
  await going.getByLabel('碧螺春数量').fill('')
  await press(going, '确认出库')
  await expect(toast(page, '请输入商品数量')).toBeVisible()
  await going.getByLabel('碧螺春数量').fill('3')
  await press(going, '确认出库')
  await expect(toast(page, '出库成功!')).toBeVisible()
  await expect(going).toContainText('共0件')
  // 2 came in and 3 went out, so before + 2 - 3 = before - 1, and the open dialog already shows
  // it.
  await expect(going.getByRole('row', { name: '碧螺春' })).toContainText(`${before - 1}杯`)
  await press(going, '关闭')

  expect(await stockOf(page, '碧螺春')).toBe(before - 1)
  // The newest line comes first. Goods go out at the purchase price typed above: 3 × 17.5 = 52.5,
  // with a minus sign.
  expect(await movesOf(page, '碧螺春', 2)).toEqual([
    ['自主出库', '-3', '杯', '17.5', '-52.5'],
    ['采购入库', '+2', '杯', '17.5', '35']
  ])
})

test('a scanner fills the list, also while the last code is being looked up', async ({ page, shop }) => {
  // Imitates a scanner, which types a code and ends with Enter. The keys go to whatever has the
  // focus, hence the repeated focus checks below.
  const shoot = async (text: string) => {
    await page.keyboard.type(text)
    await page.keyboard.press('Enter')
  }
  await login(page)
  await page.goto('#/goodslist')
  const listed = page.locator('.el-table__body tr')
  await page.getByPlaceholder('商品条码，简码，名称').click()
  for (const [last, goods] of [
    [1, '明前龙井'],
    [3, '碧螺春']
  ] as const) {
    // The field isn't cleared between the two codes, so the second must replace the first; joined
    // together they would not find the single row expected.
    await shoot(`690000000000${last}`)
    await expect(listed).toHaveText([new RegExp(goods)])
  }
  // Emptying the search brings back the full list, in which the rows of several goods are looked
  // for at the end.
  await page.getByPlaceholder('商品条码，简码，名称').fill('')
  await press(page, '搜索')

  await press(page, '扫码出入库')
  const scan = dialog(page, '扫码出入库')
  const code = scan.getByPlaceholder('商品条码或店内编号')
  await expect(code).toBeFocused()
  await shop.next('GoodsList/LookupBarcode', { delay: 2000 })
  for (const last of [1, 2, 3]) await shoot(`690000000000${last}`)
  await expect(scan).toContainText('碧螺春')
  // While the delayed lookup of the first code runs, the second code is overtaken by the third and
  // never looked up.
  expect((await shop.calls('GoodsList/LookupBarcode')).map(({ Code }) => Code)).toEqual([
    '6900000000001',
    '6900000000003'
  ])
  await press(scan, '加入入库清单')
  await shoot('6900000000009')
  await press(scan, '加入入库清单')

  // new to the shop: one whose class is guessed, one whose class is not
  await expect(code).toBeFocused()
  await shoot('6955555555550')
  await expect(scan).toContainText('国内条码库金骏眉礼盒')
  await press(scan, '加入入库清单')
  await shoot('6955555555554')
  await press(scan, '加入入库清单')
  await expect(toast(page, '请选择商品分类')).toBeVisible()
  // force skips Playwright's checks that the element can take the click, such as whether another
  // element covers it.
  await scan.getByRole('combobox', { name: '商品分类' }).click({ force: true })
  await page.getByRole('option', { name: '茶点小食' }).click()
  await press(scan, '加入入库清单')
  await scan.getByText('出库', { exact: true }).first().click()
  await expect(code).toBeFocused()
  await shoot('6900000000002')
  await scan.getByLabel('数量', { exact: true }).fill('55')
  await press(scan, '加入出库清单')
  // Four lines to come in and one to go out, plus one more row, make six.
  await expect(scan.getByRole('row')).toHaveCount(6)
  // pressed once more, it takes no other line along, nor the cursor from the next code
  await press(scan.getByRole('row').nth(2), '移除')
  await expect(scan.getByRole('row')).toHaveCount(5)
  // The pointer still rests where the removed line's button was, so these bare mouse events hit
  // whatever has moved into that place.
  await page.mouse.down()
  await page.mouse.up()
  await expect(code).toBeFocused()
  await expect(scan.getByRole('row')).toHaveCount(5)

  await scan.getByLabel('碧螺春数量').fill('')
  await press(scan, '确认入库')
  await expect(toast(page, '请填写数量')).toBeVisible()
  await scan.getByLabel('碧螺春数量').fill('5')
  await scan.getByLabel('碧螺春零售价').fill('60.5')
  await press(scan, '确认入库')
  await expect(toast(page, '入库成功')).toBeVisible()
  // Booking in takes away the three remaining incoming lines and leaves the outgoing one for its
  // own button.
  await expect(scan.getByRole('row')).toHaveCount(2)
  await press(scan, '确认出库')
  await expect(toast(page, '出库成功')).toBeVisible()
  await press(scan, '关闭')
  // few are left of them
  await expect(page.getByText('商品库存不足')).toBeVisible()
  await expect(page.getByRole('row', { name: '金骏眉礼盒' })).toContainText('茶叶礼盒')
  // The retail price typed into the scanned line was saved along with the booking.
  await expect(page.getByRole('row', { name: '碧螺春' })).toContainText('￥60.50')
  // 55 × 17 = 935.
  expect(await movesOf(page, '安吉白茶', 1)).toEqual([['自主出库', '-55', '杯', '17', '-935']])
})

test('a stock-taking that waited goes on with all its lines, and is booked once', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/pandian')
  await page.getByRole('row', { name: '等待盘点' }).getByRole('button', { name: '查看' }).click()
  const bill = dialog(page, '盘点单详情')
  await expect(bill).toContainText('共 12 条')
  await press(bill, '继续盘点')
  const count = dialog(page, '确定商品信息')
  await expect(count.getByRole('textbox', { name: /盘点数$/ })).toHaveCount(12)
  await count.getByLabel('滇红金针盘点数').fill('3')
  await count.getByLabel('黄山毛峰盘点数').fill('0')
  // 3 counted of the first goods are 3 too many, at 17 each 51. 0 counted of the second are 2 too
  // few, at 14 each 28.
  await expect(count).toContainText('报溢数3件，报溢金额：51　报损数2件，报损金额：28')
  // An empty count differs from 0: the 0 above is taken as counted, while this one stops the
  // booking and names the goods.
  await count.getByLabel('桂花糕盘点数').fill('')
  await press(count, '执行盘点')
  await expect(toast(page, '请填写桂花糕的盘点数')).toBeVisible()

  await count.getByRole('listitem').filter({ hasText: '桂花糕' }).getByRole('button', { name: '移除' }).click()
  await expect(count.getByRole('textbox', { name: /盘点数$/ })).toHaveCount(11)
  // A refusal with code '0' shows its text and must leave the typed counts as they are.
  await shop.next('StockInventory/SubmitStockOrder', { body: { code: '0', result: '正在结算' } })
  await press(count, '执行盘点')
  await expect(toast(page, '正在结算')).toBeVisible()
  await expect(count.getByLabel('滇红金针盘点数')).toHaveValue('3')
  // one of the two that are missing has gone out by the books meanwhile
  await ask(page, 'StockAppropriation/AppropriationOrder', {
    data: writeStockOut([{ Id: 4, GoodsID: '', GoodsName: '黄山毛峰', quantity: 1, XPrice: 14 }]),
    q: 1,
    m: 14,
    OutShop: 3,
    InShop: 0,
    Remark: ''
  })
  await press(count, '执行盘点')
  // The changed stock is noticed before anything is submitted, and the shortage is worked out
  // anew, so the same button can be pressed again.
  await expect(toast(page, '黄山毛峰在盘点期间有出入库')).toBeVisible()
  await loseAnswer(page, 'StockInventory/SubmitStockOrder')
  await press(count, '执行盘点')
  await expect(toast(page, '盘点成功')).toBeVisible()
  await expect(bill).toBeHidden()
  // The refused submission still had 2 missing, worth 28. After 1 went out by the books, 1 is
  // missing, worth 14. The lost answer ends in success without a third submission.
  expect(await shop.calls('StockInventory/SubmitStockOrder')).toMatchObject([
    { pn: 3, pm: 51, ln: 2, lm: 28 },
    { pn: 3, pm: 51, ln: 1, lm: 14 }
  ])
  await expect(page.getByRole('row', { name: '等待盘点' })).toHaveCount(0)
  expect(await movesOf(page, '滇红金针', 1)).toEqual([['盘点入库', '+3', '壶', '17', '51']])
  expect(await movesOf(page, '黄山毛峰', 1)).toEqual([['盘点出库', '-1', '杯', '14', '-14']])
})

test('a new stock-taking waits until it is called off, and can come back', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/pandian')
  // whatever somebody has looked for before, the new one is seen afterwards
  await choose(page, '全部操作员', '林晓')
  await page.getByLabel('日期止').fill(daysAgo(1))
  await page.keyboard.press('Tab')
  await press(page, '查询')
  await press(page, '新建盘点')
  const count = dialog(page, '确定商品信息')
  await expect(count).toContainText('请选择盘点商品')
  await count.getByLabel('备注').fill('只数绿茶')
  // what has to be read before it does not come: no bill was asked for, and nobody is asked about one
  await shop.next('StockInventory/GetInventoryList', { drop: true })
  await press(count, '添加碧螺春')
  await expect(toast(page, '网络连接失败')).toBeVisible()
  // a hand that goes on while the bill opens
  await shop.next('StockInventory/GetCurrentInventoryAndDetailList', { delay: 1000 })
  // The forced clicks don't wait for the dialog to become usable, so the second arrives while the
  // delayed bill is still opening and must not be dropped.
  for (const goods of ['碧螺春', '黄山毛峰'])
    await count.getByRole('button', { name: `添加${goods}` }).click({ force: true })
  await expect(toast(page, '新建盘点成功')).toBeVisible()
  // A new line starts with the amount in the books, not empty or 0.
  await expect(count.getByLabel('黄山毛峰盘点数')).toHaveValue('2')
  // added without an answer, it is there all the same, and only once
  await loseAnswer(page, 'StockInventory/AddInventoryAndDetails')
  await press(count, '添加安吉白茶')
  await expect(count.getByLabel('安吉白茶盘点数')).toHaveValue('60')
  await press(count, '添加安吉白茶')
  // One request for each of the three goods: neither the failed first attempt nor the repeated
  // press added another.
  expect(await shop.calls('StockInventory/AddInventoryAndDetails')).toHaveLength(3)
  // The remark was typed before the bill existed and has to survive its opening.
  await expect(count.getByLabel('备注')).toHaveValue('只数绿茶')
  await press(count, '关闭')

  const first = page.locator('.el-table__body tr').first()
  // The bill was made just now by 沈岚, so the filters set above, 林晓 and an end date of yesterday,
  // would both hide it if they were still in force.
  await expect(first).toContainText('沈岚')
  await first.getByRole('button').click()
  await press(dialog(page, '盘点单详情'), '取消盘点')
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(first).toContainText('取消')
  await first.getByRole('button').click()
  await shop.next('StockInventory/RecoveryInventory', { body: { code: '0', result: '已经结算' } })
  await press(dialog(page, '盘点单详情'), '恢复盘点')
  await expect(toast(page, '已经结算')).toBeVisible()
  // The refusal leaves the dialog open and the bill called off, so a second press can succeed.
  await press(dialog(page, '盘点单详情'), '恢复盘点')
  await expect(first).toContainText('等待盘点')
})

test('two shops see both ends of a transfer', async ({ page, shop, browser, baseURL }) => {
  await login(page)
  // A context of its own keeps the second shop's session apart, so both stay logged in at once.
  const other = await (await browser.newContext({ baseURL, viewport: page.viewportSize() })).newPage()
  await login(other, 'longjing')
  // Both stocks are read before the transfer, since the end is checked as a difference from them.
  const there = await listedStock(other, '碧螺春')
  const here = await listedStock(page, '碧螺春')

  await page.goto('#/allocation')
  await press(page, '新建调拨')
  const editor = dialog(page, '新建调拨')
  await expect(editor).toContainText('请选择调入仓库')
  await editor.getByRole('combobox', { name: '调入仓库' }).click({ force: true })
  await page.getByRole('option', { name: '山岚茶舍·龙井店' }).click()
  await expect(editor).toContainText('请添加调入商品')
  await press(editor, '添加碧螺春')
  await press(editor, '添加碧螺春')
  await press(editor, '确定')
  await expect(editor).toBeHidden()
  await expect(page.locator('.el-table__body tr').first()).toContainText('等待调出')

  // the notice leads to the right tab
  await other.getByText('有新的调拨单请查收').click()
  const row = other.locator('.el-table__body tr').first()
  await expect(row).toContainText('等待调入')
  await row.getByRole('button', { name: '驳回' }).click()
  await press(dialog(other, '提示'), '确定')
  await expect(row).toContainText('已驳回')
  // Dealing with the bill takes the notice away, so the same text appearing later announces the
  // changed bill.
  await expect(other.getByText('有新的调拨单请查收')).toBeHidden()

  await page.getByText('调拨单被驳回请查收').click()
  const sent = page.locator('.el-table__body tr').first()
  await sent.getByRole('button', { name: '修改' }).click()
  const change = dialog(page, '修改调拨')
  await change.getByLabel('碧螺春数量').fill('4')
  await loseAnswer(page, 'StockAppropriation/UpdateAppropriationOrder')
  await press(change, '确定')
  // Although the answer is lost, the page reports success, and the bill waits to go out again.
  await expect(toast(page, '操作成功')).toBeVisible()
  await expect(sent).toContainText('等待调出')

  await other.getByText('有新的调拨单请查收').click()
  await row.getByRole('button', { name: '查看' }).click()
  const coming = dialog(other, '调拨入库单详情')
  // 4 × 17 = 68.00, the amount from the change and not the 2 first entered.
  await expect(coming.getByRole('row', { name: '碧螺春' })).toContainText('68.00')
  // sent back from another desk, and changed once more, while it is open here
  const [bill] = await shop.calls('StockAppropriation/UpdateAppropriationOrder')
  const data = writeStockOut([{ Id: 3, GoodsID: '', GoodsName: '碧螺春', quantity: 3, XPrice: 17 }])
  // The order matters: the receiving shop sends the bill back first, then the sending shop changes
  // it, as happened on the pages above.
  await ask(other, 'StockAppropriation/bohuiDiaoBo', { Id: bill!.Id })
  await ask(page, 'StockAppropriation/UpdateAppropriationOrder', { ...bill!, data })
  await press(coming, '确认调拨入库')
  // Confirming an outdated bill books nothing. The details are renewed to 3 × 17 = 51.00, so the
  // next press confirms what is on the screen.
  await expect(toast(other, '调出店铺刚才改过这张调拨单')).toBeVisible()
  await expect(coming.getByRole('row', { name: '碧螺春' })).toContainText('51.00')
  await loseAnswer(other, 'StockAppropriation/SubmitDiaoBo')
  await press(coming, '确认调拨入库')
  await press(dialog(other, '提示'), '确定')
  await expect(row).toContainText('已调入')

  // The last change counts, 3 instead of 2 or 4, and despite the lost answer it is booked once:
  // one shop gains exactly what the other gives up.
  expect(await listedStock(other, '碧螺春')).toBe(there + 3)
  expect(await listedStock(page, '碧螺春')).toBe(here - 3)
  expect(await movesOf(other, '碧螺春', 1)).toEqual([['调拨入库', '+3', '杯', '17', '51']])
  expect(await movesOf(page, '碧螺春', 1)).toEqual([['调拨出库', '-3', '杯', '17', '-51']])
})
