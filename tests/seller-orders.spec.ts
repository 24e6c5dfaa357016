/*
 * Takes one order through the supplier's order list and the shop's own order page at the same
 * time, so that a change made on one side is checked on the other. testList covers the query and
 * filters of the supplier's list. openBoth logs in two pages, narrows both to one order and
 * returns locators with expectBoth, which queries both lists before it compares them. In the long
 * test each stage needs the state that the one before it left, from 待发货 through a refused and an
 * agreed return to 已完成. The second test starts at a return already on its way and ends with unpaid
 * orders and the next parcel.
 */
import type { Page } from '@playwright/test'
import { testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

// Each filter gives a label, what is typed and what the query must then contain. The end date goes
// out as the following day, so 2026-12-31 becomes 2027-01-01, across the month and the year. The
// order number is sent without the spaces around it.
testList('/orderControl', {
  account: 'ware',
  endpoint: 'WareOrder/Ck_orderList',
  first: { orderstate: 0, billcode: '', sdt: '', edt: '', page: 1, rows: 10 },
  filters: [
    ['日期起', '2026-12-03', { sdt: '2026-12-03' }],
    ['日期止', '2026-12-31', { edt: '2027-01-01' }],
    ['订单号', ' SC1 ', { billcode: 'SC1' }]
  ],
  paging: ['page', 'rows']
})

/** The supplier's window and the shop's, both with one order in their lists. */
async function openBoth(page: Page, goods: string) {
  // Both pages belong to one browser context, so the two logins share cookies and localStorage,
  // while sessionStorage stays with its page.
  const buyer = await page.context().newPage()
  await login(buyer)
  const query = { page: 1, rows: 40, isMaster: true, orderstate: 0, sdt: '', edt: '', billcode: '' } as const
  const { rows } = await ask(buyer, 'WareOrder/orderList', query)
  // The goods must be among the first 40 rows. The first match wins, and without a match the test
  // breaks where billcode is read.
  const order = rows.find(({ WareGoodsName }) => WareGoodsName === goods)!
  await buyer.goto('#/scOrder')
  await login(page, 'ware')
  await press(page, '更多')
  await page.getByText('卖家中心').click()
  await page.getByText('订单管理').click()
  // The number is only typed here. expectBoth presses 查询, so a test calls it before it relies on
  // sold or bought meaning a single row.
  for (const window of [buyer, page]) await window.getByPlaceholder('订单号').fill(order.billcode)

  const sold = page.locator('.el-table__row')
  const bought = buyer.locator('tbody.order')
  /** Both lists, asked anew, say the same of it. */
  async function expectBoth(state: string, ofReturn = state) {
    // ofReturn is needed only while a return runs: with ('申请退货', '待审核') both rows contain 申请退货,
    // but the supplier's tag reads 待审核. Otherwise the tag repeats the state.
    for (const window of [buyer, page]) await press(window, '查询')
    await expect(sold).toHaveCount(1)
    await expect(sold).toContainText(state)
    await expect(sold.locator('.tag')).toHaveText(ofReturn)
    await expect(bought).toHaveCount(1)
    await expect(bought).toContainText(state)
  }
  return { buyer, order, sold, bought, expectBoth }
}

test('an order is corrected and shipped once, comes back and is paid back, in two windows', async ({ page, shop }) => {
  test.slow()
  const { buyer, order, sold, bought, expectBoth } = await openBoth(page, '饼茶收藏系列 茶楼装')
  await expectBoth('待发货')

  // another desk of the supplier corrects the telephone meanwhile
  await press(sold, '编辑')
  const receiver = dialog(page, '订单编辑')
  await receiver.getByLabel('详细地址').fill('湖滨路 18 号后门')
  // The direct call sends orderamount 1, yet the row must later show the amount that openBoth
  // read, so a correction of the address must not change the price. It has to come after the
  // dialog is open, or the dialog would already hold the new telephone.
  const { Id: id, orderamount, address, address_xq, consignee, memo } = order
  const other = { id, orderamount: 1, address, address_xq, consignee, memo, mobile: '13900000099' }
  await ask(page, 'WareOrder/UpdateOrderInfo', other)
  // The first confirmation saves nothing: it brings in the other desk's telephone and leaves the
  // typed address alone. Only the second one stores both, which the row then shows together.
  await press(receiver, '确认修改')
  await expect(toast(page, '刚才有人改过这项内容')).toBeVisible()
  await expect(receiver.getByLabel('联系电话')).toHaveValue('13900000099')
  await press(receiver, '确认修改')
  await expect(toast(page, '修改成功')).toBeVisible()
  await expect(sold).toContainText(`电话：13900000099地址：${address}湖滨路 18 号后门`)
  await expect(sold).toContainText(`￥${orderamount}`)

  await press(sold, '发货')
  const parcel = dialog(page, '发货设置')
  await expect(parcel).toContainText('湖滨路 18 号后门')
  // nothing leaves for an address that was corrected since it was read
  await ask(page, 'WareOrder/UpdateOrderInfo', { ...other, address_xq: '湖滨路 18 号二楼' })
  await press(parcel, '确定')
  await expect(parcel).toContainText('湖滨路 18 号二楼')
  await press(parcel, '确定')
  await expect(toast(page, '请填写物流信息')).toBeVisible()
  await expect(page.getByText('发货中')).toBeHidden()
  // the keeper takes it along, but then sends it by courier
  await parcel.getByText('员工配送').click()
  await parcel.getByLabel('员工姓名：').fill('周仓')
  await parcel.getByLabel('员工电话：').fill('13800000014')
  // A refusal with code '0' must leave the dialog open, since the next steps change the way of
  // shipping in it.
  await shop.next('WareOrder/SendOrderProduct', { body: { code: '0', result: '今天不送货' } })
  await press(parcel, '确定')
  await expect(toast(page, '今天不送货')).toBeVisible()
  await parcel.getByText('物流配送').click()
  await choose(parcel, '快递公司：', '中通速递')
  await parcel.getByLabel('快递单号：').pressSequentially('ZT0012345')
  // The answer is lost and the button is clicked twice, yet the parcel may leave only once: the
  // call list below has a single entry with ZT0012345.
  await loseAnswer(page, 'WareOrder/SendOrderProduct')
  await parcel.getByRole('button', { name: '确定' }).dblclick()
  await expect(toast(page, '发货成功')).toBeVisible()
  await expect(parcel).toBeHidden()
  // toMatchObject also compares the length of an array, so exactly three calls were made. The
  // press that only brought up the corrected address is not among them. For a delivery by staff
  // the name fills both ShipCoName and ShipName, and the telephone stands in ShipSN.
  expect(await shop.calls('WareOrder/SendOrderProduct')).toMatchObject([
    { ShipSN: '' },
    { oid: id, ShipCoName: '周仓', ShipName: '周仓', ShipSN: '13800000014', id: '2' },
    { oid: id, ShipCoName: '中通速递', ShipName: '中通速递', ShipSN: 'ZT0012345', id: '1' }
  ])
  await expectBoth('待收货')
  await press(bought, '查看物流')
  await expect(dialog(buyer, '物流状态')).toContainText(/中通速递.*ZT0012345/)
  await press(dialog(buyer, '物流状态'), '关闭')

  // Works only from 待收货, and ends with the supplier's dialog open for the caller to answer.
  const askBack = async () => {
    await press(bought, '申请售后')
    await press(dialog(buyer, '申请退货'), '提交')
    await expect(dialog(buyer, '申请退货')).toBeHidden()
    await expectBoth('申请退货', '待审核')
    await press(sold, '处理售后')
  }
  const review = dialog(page, '处理售后')
  const refuse = async (reason: string) => {
    await review.getByText('拒绝退货').click()
    await review.getByLabel('拒绝原因').fill(reason)
    await press(review, '确定')
  }
  await askBack()
  await expect(review).toContainText(`退款数量：${order.productamount}退款金额：￥${order.realMoney}`)
  await refuse('外包装已经拆开')
  await expect(review).toBeHidden()
  await expectBoth('待收货')
  await press(bought, '审核未通过')
  await expect(dialog(buyer, '拒绝退货')).toContainText('原因：外包装已经拆开')
  await press(dialog(buyer, '拒绝退货'), '关闭')

  // another desk has agreed, while this one is about to refuse without a word
  const record = await ask(page, 'WareOrder/GetReturnAudit', { id })
  await shop.next('WareOrder/GetReturnAudit', { body: { code: '1', result: { ...record, reason: null } } })
  await askBack()
  await expect(review.getByRole('radio', { name: '同意退货' })).toBeChecked()
  // The agreement must fall between opening the dialog and refusing. The late refusal then changes
  // nothing: the dialog closes and the lists say 审核通过.
  await ask(page, 'WareOrder/ReturnOrderProductYes', { Id: id })
  await refuse('')
  await expect(toast(page, '售后状态已变化')).toBeVisible()
  await expect(review).toBeHidden()
  await expectBoth('申请退货', '审核通过')

  await press(bought, '售后单填写')
  const sending = dialog(buyer, '填写快递单号')
  await choose(sending, '快递公司：', '顺丰快递')
  await sending.getByLabel('快递单号：').fill('SF778')
  await press(sending, '我已寄回')
  await expect(sending).toBeHidden()
  await expectBoth('申请退货', '买家已发货')
  await press(sold, '处理售后')
  const back = dialog(page, '买家已退货')
  await expect(back).toContainText(/顺丰快递.*SF778/)
  // Although the answer is lost, the return must reach 已完成 with one call, because taking the goods
  // in twice would show up as a second entry.
  await loseAnswer(page, 'WareOrder/OverReturn')
  await press(back, '确认收货')
  await press(dialog(page, '提示'), '确定')
  await expect(back).toBeHidden()
  await expectBoth('申请退货', '已完成')
  expect(await shop.calls('WareOrder/OverReturn')).toHaveLength(1)
  await press(bought, '查看退款')
  await expect(dialog(buyer, '等待商家确认收货')).toContainText(`退款总金额：￥${order.realMoney}`)
})

test('goods that came back long ago are taken in, and an order that nobody pays is closed', async ({ page }) => {
  const { buyer, sold, expectBoth } = await openBoth(page, '安溪铁观音500g')
  await expectBoth('买家已退货')
  await press(sold, '确认收货')
  await press(dialog(page, '提示'), '确定')
  await expect(sold.locator('.tag')).toHaveText('已完成')

  // Without emptying the order number, the other tabs would still be narrowed to the order that
  // was just finished.
  await page.getByPlaceholder('订单号').fill('')
  await page.getByRole('tab', { name: '待付款' }).click()
  await expect(sold).toHaveCount(2)
  // paid in the meantime: it is not closed, and leaves this list
  const own = sold.filter({ hasText: '湖滨店' })
  await press(own, '关闭')
  // The payment happens while the question about closing is already open. newestOf has to find the
  // same order as the 湖滨店 row, otherwise another one would be paid and this one closed.
  await ask(buyer, 'Tea/ScanningCodemall', { ids: await newestOf(buyer) })
  await page.request.post('stand-in/scene', { data: { name: 'pay' } })
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '订单已支付，不能取消')).toBeVisible()
  await expect(own).toHaveCount(0)
  // One of the two unpaid rows has left, so sold now means the remaining one and needs no filter.
  await press(sold, '关闭')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '关闭订单成功!')).toBeVisible()
  await expect(sold).toHaveCount(0)

  // the next parcel goes by the same courier, and has a number of its own
  await page.getByRole('tab', { name: '待发货' }).click()
  const parcel = dialog(page, '发货设置')
  await press(sold.first(), '发货')
  await choose(parcel, '快递公司：', '中通速递')
  await parcel.getByLabel('快递单号：').fill('ZT0012346')
  await press(parcel, '确定')
  await expect(toast(page, '发货成功')).toBeVisible()
  await expect(parcel).toBeHidden()
  // The locator is resolved anew, so first() is now the next order in the tab. The courier is
  // remembered from the last parcel, the number is not.
  await press(sold.first(), '发货')
  await expect(parcel).toContainText('中通速递')
  await expect(parcel.getByLabel('快递单号：')).toHaveValue('')
})

async function newestOf(buyer: Page) {
  // Nothing is sorted here: the first row of the answer is taken as the newest, and an empty
  // answer fails on reading Id.
  const query = { page: 1, rows: 10, isMaster: true, orderstate: 10, sdt: '', edt: '', billcode: '' } as const
  return (await ask(buyer, 'WareOrder/orderList', query)).rows[0]!.Id
}
