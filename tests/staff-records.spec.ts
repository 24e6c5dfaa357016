/*
 * Checks the lists of handovers, operations and shops, and what can be done with a handover. The
 * lists are only described here: endpoint, first request, filters and paging go to `testList`,
 * which makes the tests. The two tests below work on the rows of the handover page themselves, one
 * cancelling the newest, the other opening its details and its slip with shaped answers.
 */
import { daysAgo, testList } from './lists'
import { card, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

// A filter gives the field, what is entered and what this changes in the request. An emptied end
// date is expected as null, not as an empty text.
testList('/jiaobanindex', {
  endpoint: 'JiaoBan/JiaoBanBill',
  first: { st: daysAgo(7), et: daysAgo(0), StaffName: '', JBName: '', pagesize: 20, pageindex: 1 },
  filters: [
    ['当班员工', '林晓', { StaffName: '林晓' }],
    ['操作时间起', daysAgo(332), { st: daysAgo(332) }],
    ['操作时间止', '', { et: null }],
    ['接班员工', '顾青', { JBName: '顾青' }]
  ],
  paging: ['pageindex'],
  query: '搜索'
})

// What is shown and what is sent may differ: 平板 goes out as 'ipad'. With the type chosen, the
// device is expected to be empty again.
testList('/operationlog', {
  endpoint: 'Log/GetOperationLog',
  first: {
    startdate: daysAgo(7),
    enddate: daysAgo(0),
    LogUser: '',
    opertype: '',
    device: '',
    pageindex: 1,
    pagesize: 20
  },
  filters: [
    ['操作时间起', daysAgo(30), { startdate: daysAgo(30) }],
    ['员工', '林晓', { LogUser: '林晓' }],
    ['设备', '平板', { device: 'ipad' }],
    ['类型', '结账', { opertype: '结账', device: '' }]
  ],
  // nobody logged in from a tablet: there is only one page left
  paging: ['pageindex', 'pagesize']
})

// The spaces around the name are expected to be gone from the request.
testList('/chain', {
  endpoint: 'Shop/GetShopList',
  first: { keys: '', page: 1, rows: 10 },
  filters: [['请输入店铺名称', ' 龙井 ', { keys: '龙井' }]],
  paging: ['page']
})

test('the newest handover is taken back once, and its shift goes on', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/jiaobanindex')
  const rows = page.locator('.el-table__body tr')
  await expect(rows.first()).toContainText('正常')
  // The fourth cell holds when the shift began. It is read before the cancelling, so that it can
  // be compared with the new handover at the end.
  const shift = (await rows.first().locator('td').nth(3).textContent())!
  await expect(page.getByRole('button', { name: '取消', exact: true })).toHaveCount(1)
  await press(page, '取消')
  const cancel = dialog(page, '取消交班')
  await cancel.getByPlaceholder('请输入备注').fill(' 点错了 ')
  await loseAnswer(page, 'JiaoBan/DelJiaoBan')
  await press(cancel, '确 定')
  await expect(toast(page, '交班已取消')).toBeVisible()
  await expect(cancel).toBeHidden()
  await expect(rows.first()).toContainText('取消')
  // A list of texts also fixes the number of buttons: 查看 is left and nothing else, so the handover
  // can't be cancelled twice.
  await expect(rows.first().getByRole('button')).toHaveText(['查看'])
  expect((await shop.calls('JiaoBan/DelJiaoBan')).map(({ memo }) => memo)).toEqual(['点错了'])

  await page.locator('header .user').click()
  await page.getByRole('menuitem', { name: '交班', exact: true }).click()
  // The next handover starts at the old beginning, which shows that the shift was resumed and no
  // new one begun.
  await expect(page.getByRole('dialog', { name: '交接班' })).toContainText(`${shift} 至`)
})

test('detail and slip of a shift show its own figures, however quickly they are opened', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/jiaobanindex')
  const rows = page.locator('.el-table__body tr')
  // Made-up sums that can be told from the shop's own. WeChat must show 98765.4 + 100 = 98865.4,
  // followed by its two parts, and the -3 in cash must appear as 0.
  const paid = { ds: [{ paytypename: '微信', Column1: 98765.4 }], ds2: [{ PayWx: 100, PayCash: -3 }], ds3: [] }
  await shop.next('JiaoBan/JiaoBanBillPay', { status: 500 })
  await press(rows.nth(2), '查看')
  await expect(toast(page, '服务器暂时无法处理')).toBeVisible()
  await expect(dialog(page, '交接班详情')).toBeHidden()

  await shop.next('JiaoBan/JiaoBanBillPay', { body: { code: '1', result: paid }, delay: 300 })
  await press(rows.nth(2), '查看')
  // The mouse goes to a fixed point without waiting for anything, so it hits while the answer is
  // held back for 300 ms. The two calls counted below are the failed one and the slow one; the
  // double click adds none.
  await page.mouse.dblclick(1210, 380)
  const detail = dialog(page, '交接班详情')
  await expect(detail.getByRole('row', { name: '微信' })).toContainText('98865.498765.4元100元')
  await expect(detail.getByRole('row', { name: '现金' })).toContainText('00元0元')
  expect(await shop.calls('JiaoBan/JiaoBanBillPay')).toHaveLength(2)
  await press(detail, '关闭')

  // The setting is a JSON text inside the result. With `buymoney` alone the slip shows the settled
  // goods and leaves out the unsettled.
  await shop.next('Setting/GetPrintById', { body: { code: '1', result: '{"buymoney":true}' } })
  await page.goto('#/index3')
  await expect(card(page, '松风')).toBeVisible()
  await page.goto('#/jiaobanindex')
  await press(rows.nth(2), '打印')
  const slip = dialog(page, '打印交班单')
  await expect(slip).toContainText('本班已结账商品')
  await expect(slip).not.toContainText('本班未结账商品')
  // The made-up payment was for one request only, so the slip must not carry over the sums from
  // the detail.
  await expect(slip).not.toContainText('98865')
})
