/*
 * Follows mall orders from the unpaid state to their end: cancelled, run out, received and
 * shelved, returned, or bought again, and checks the address book too. The tests press buttons in
 * the order list and use the shop fixture to play the supplier, the payer and the clock. Stock is
 * read before and after a step, because the screen alone doesn't show that goods went back.
 * Locators are looked up anew at each use, so one name serves an order through its changes of
 * state, as long as its goods identify it.
 */
import type { Page } from '@playwright/test'
import { testList } from './lists'
import { ask, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

// The end date is sent as the day after, so that the chosen last day is still covered: 2026-12-31
// becomes 2027-01-01. Blanks around an order number are cut off.
testList('/scOrder', {
  endpoint: 'WareOrder/orderList',
  first: { orderstate: 0, billcode: '', sdt: '', edt: '', page: 1, rows: 10, isMaster: true },
  filters: [
    ['日期起', '2026-12-03', { sdt: '2026-12-03' }],
    ['日期止', '2026-12-31', { edt: '2027-01-01' }],
    ['订单号', ' SC1 ', { billcode: 'SC1' }]
  ],
  paging: ['page', 'rows'],
  row: 'tbody.order'
})

/** The newest order of these goods. */
const order = (page: Page, goods: string) => page.locator('tbody.order').filter({ hasText: goods }).first()
/**
 * A tab carries a count behind its name, so only the beginning is compared.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name: new RegExp(`^${name}`) })

async function openOrders(page: Page) {
  await login(page)
  await page.goto('#/scOrder')
  // Once this order is shown as unpaid, the list has loaded and the tests can rely on its rows.
  await expect(order(page, '正山小种250g')).toContainText('待付款')
}

const rowsOf = async (page: Page) => {
  // Forty rows reach back to older orders, which the stock lookup needs as well as the newest one.
  const query = { page: 1, rows: 40, isMaster: true, orderstate: 0, sdt: '', edt: '', billcode: '' } as const
  return (await ask(page, 'WareOrder/orderList', query)).rows
}

/** How many of what was ordered its supplier still has. */
async function leftOf(page: Page, goodsname: string) {
  // The order supplies the id of the goods, and the variant is then picked by name. Goods that are
  // not among the forty orders make this throw.
  const bought = (await rowsOf(page)).find(order => order.goodsname === goodsname)!
  const { Containgood } = await ask(page, 'WareGoodsList/WaregetGooddata', { gId: bought.waregoodsid })
  return Containgood!.find(({ GoodsNameCopy }) => GoodsNameCopy === goodsname)!.StockNum
}

test('an order is cancelled, one runs out, and one is paid, received and put on the shelf', async ({ page, shop }) => {
  await openOrders(page)
  const left = await leftOf(page, '白瓷盖碗150ml')
  const cancelled = order(page, '白瓷盖碗150ml')
  await press(cancelled, '取消订单')
  await loseAnswer(page, 'WareOrder/CancelOrder2')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '已取消订单!')).toBeVisible()
  await expect(cancelled).toContainText('买家取消订单')
  // The lost answer must not lead to a second cancellation, which could give the goods back twice.
  expect(await shop.calls('WareOrder/CancelOrder2')).toHaveLength(1)
  // All eight pieces of the order are in the supplier's stock again.
  expect(await leftOf(page, '白瓷盖碗150ml')).toBe(left + 8)

  // a prepaid order says what is due now and later; its time ends while its code is open
  const late = order(page, '正山小种250g')
  // Any time from 20 to 29 minutes will do, since the seconds run on while the test works.
  await expect(late).toContainText(/2\d分\d\d秒/)
  await press(late, '订单详情')
  const detail = dialog(page, '待付款')
  // 200 now and 472 later make an order of 672.
  await expect(detail).toContainText('待支付：￥200 (预付：￥200，剩余未支付金额：￥472)')
  await press(detail, '确认并支付')
  const code = dialog(page, '请扫描二维码完成支付')
  await expect(code).toContainText('￥200')
  // Takes the clock forward by 28 minutes, past what was left to pay in. The code has to close
  // without a press.
  await shop.clock(28)
  await expect(code).toBeHidden()
  // The title of the dialog follows the state of the order, so it is no longer found under 待付款.
  await expect(dialog(page, '订单详情')).toContainText('超时未支付')
  await press(dialog(page, '订单详情'), '关闭')
  await expect(late).toContainText('交易关闭')
  await press(late, '删除')
  await press(dialog(page, '删除订单'), '确定')
  await expect(late).toHaveCount(0)

  // the balance, while the goods are on their way
  const tea = order(page, '安吉白茶200g')
  await press(tea, '尾款支付')
  // Five pieces at 198 cost 990; with 690 still due, 300 was paid in advance.
  await expect(code).toContainText('￥690')
  await shop.scene('pay')
  await expect(code).toBeHidden()
  await expect(tea).toContainText('预付/尾款已支付')
  // The button has to go with the payment, or the balance could be paid a second time.
  await expect(tea.getByRole('button', { name: '尾款支付' })).toHaveCount(0)

  await expect(tab(page, '待发货')).toContainText('2')
  await shop.scene('supplier')
  // The supplier sends off both waiting orders, and the count on the tab follows without a new
  // query.
  await expect(tab(page, '待发货')).toContainText('0')
  await tab(page, '待收货').click()
  await press(tea, '查看物流')
  await expect(dialog(page, '物流状态')).toContainText('顺丰快递')
  await press(dialog(page, '物流状态'), '关闭')
  await press(tea, '确认收货')
  await expect(dialog(page, '提示')).toContainText('安吉白茶200g')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '已确认收货')).toBeVisible()
  // A received order leaves this tab and turns up under 待入库, where the test goes on.
  await expect(tea).toHaveCount(0)
  await tab(page, '待入库').click()
  await press(tea, '入库')
  // The first attempt is refused and leaves the dialog open; the second arrives but its answer is
  // lost. That makes the two requests counted below, and a third would put the goods on the shelf
  // again.
  await shop.next('WareOrder/StockinOrder', { body: { code: '0', result: '仓库正在盘点' } })
  await press(dialog(page, '商品入库'), '确定')
  await expect(toast(page, '入库失败：仓库正在盘点')).toBeVisible()
  await loseAnswer(page, 'WareOrder/StockinOrder')
  await press(dialog(page, '商品入库'), '确定')
  await expect(toast(page, '入库成功')).toBeVisible()
  await expect(tea).toHaveCount(0)
  expect(await shop.calls('WareOrder/StockinOrder')).toHaveLength(2)

  // five pieces at the price paid, and the desk sells them
  await page.goto('#/receiptIssusDetails')
  await page.getByPlaceholder('商品名称,简码').fill('安吉白茶200g')
  await press(page, '搜索')
  const moves = page.locator('.el-table__body tr')
  await expect(moves).toHaveCount(1)
  // The cells are taken by position: the fifth, sixth, eighth and ninth. A column added before
  // them would shift all four.
  const [, , , , kind, count, , price, total] = await moves.getByRole('cell').allInnerTexts()
  expect([kind, count, price, total]).toEqual(['商城采购入库', '+5', '198', '990'])
  await page.goto('#/index3')
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await picker.getByLabel('商品名称').fill('安吉白茶200g')
  await expect(picker.getByRole('row', { name: '安吉白茶200g ' })).toContainText('5')
})

test('an order goes back until its refund is seen, and an old one is bought again', async ({ page, shop }) => {
  await openOrders(page)
  const tea = order(page, '江南绿茶系列')
  // Read before the return, for comparison once the supplier has the goods back.
  const left = await leftOf(page, '洞庭碧螺春250g')
  await press(tea, '申请售后')
  const asking = dialog(page, '申请退货')
  await choose(asking, '退款原因：', '质量问题')
  await asking.getByLabel('退款说明：').fill('受潮了')
  await press(asking, '提交')
  await expect(toast(page, '申请退货成功，请等待审核')).toBeVisible()
  // The refund covers the whole order, 456 for two pieces.
  expect(await shop.calls('WareOrder/ReturnAudit')).toMatchObject([
    { returnamount: 456, count: 2, reason: '质量问题', memo: '受潮了' }
  ])
  // The same dialog now reports on the request instead of taking a new one.
  await press(tea, '审核中')
  await expect(asking).toContainText('请等待商家处理')
  await press(asking, '关闭')

  // withdrawn, it can't be asked for again
  const stove = order(page, '煮茶三件')
  await press(stove, '售后单填写')
  const sending = dialog(page, '填写快递单号')
  await press(sending, '取消申请')
  await press(dialog(page, '取消申请退货'), '确定')
  await expect(sending).toBeHidden()
  await press(stove, '申请售后')
  await press(asking, '提交')
  // The button is offered again after the withdrawal, and it is the submission that gets refused.
  await expect(toast(page, '已取消过退货申请，不能再次申请')).toBeVisible()
  await press(asking, '取消')

  await shop.scene('supplier')
  // The supplier's decision is fetched by a new query before the next button is looked for.
  await press(page, '查询')
  await press(tea, '售后单填写')
  await expect(sending).toContainText('茶汇路 9 号 1 号库退货台')
  await choose(sending, '快递公司：', '顺丰快递')
  // A courier without a parcel number is not enough to send the form.
  await press(sending, '我已寄回')
  await expect(toast(page, '请填写物流信息')).toBeVisible()
  await sending.getByText('员工配送').click()
  await sending.getByLabel('员工姓名：').fill('林晓')
  await sending.getByLabel('员工电话：').fill('13800000013')
  await loseAnswer(page, 'WareOrder/Jihui')
  await press(sending, '我已寄回')
  await expect(tea.getByRole('button', { name: '等待卖家收货' })).toBeDisabled()
  // For delivery by staff, the name and telephone take the fields of carrier and number, and the
  // courier chosen earlier must not slip in. One entry shows that the lost answer caused no second
  // request.
  expect(await shop.calls('WareOrder/Jihui')).toMatchObject([{ sendway: '2', ShipName: '林晓', ShipSN: '13800000013' }])
  await shop.scene('supplier')
  await press(page, '查询')
  await press(tea, '查看退款')
  const refund = dialog(page, '等待商家确认收货')
  await expect(refund).toContainText('退款总金额：￥456')
  // The two returned pieces count as stock again by the time the refund is shown.
  expect(await leftOf(page, '洞庭碧螺春250g')).toBe(left + 2)
  await press(refund, '关闭')

  // the variant and the quantity of then, at the price of today
  await tab(page, '已完成').click()
  const snacks = order(page, '云仓茶点')
  await press(snacks, '再次购买')
  const again = dialog(page, '确认订单')
  await expect(again).toContainText('花生酥180g')
  // Six pieces for 132 are 22 each.
  await expect(again).toContainText('待支付：￥132')
  await press(again, '确认并支付')
  const code = dialog(page, '请扫描二维码完成支付')
  await expect(code).toContainText('￥132')
  await shop.scene('pay')
  await expect(code).toBeHidden()
  // The new order is not a finished one, so it would not appear under the tab that is open.
  await tab(page, '所有订单').click()
  await expect(snacks).toContainText('待发货')
  const [newest] = await rowsOf(page)
  expect(newest).toMatchObject({ goodsname: '花生酥180g', productamount: 6, realMoney: 132, orderstate: 30 })
})

test('an order that another desk cancels takes its code and the offer to pay along', async ({ page }) => {
  await login(page)
  await page.goto('#/shopList')
  await page.getByRole('article').first().getByRole('button').first().click()
  await page.getByRole('group', { name: '规格' }).getByRole('button').first().click()
  await press(page, '立即购买')
  await press(dialog(page, '确认订单'), '确认并支付')
  const code = dialog(page, '请扫描二维码完成支付')
  await expect(code).toBeVisible()
  // One row in state 10 is the newest unpaid order, here the one just placed.
  const [order] = (
    await ask(page, 'WareOrder/orderList', {
      page: 1,
      rows: 1,
      isMaster: true,
      orderstate: 10,
      sdt: '',
      edt: '',
      billcode: ''
    })
  ).rows
  // Sent past the page, as from another desk. Nothing is pressed afterwards, so the page has to
  // notice by itself that its code is void.
  await ask(page, 'WareOrder/CancelOrder2', { Id: order!.Id })
  await expect(code).toBeHidden()
  await expect(toast(page, '请不要再付款')).toBeVisible()
})

test('an address book of five, whose postcodes keep their zeros', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/scOrder')
  await press(page, '收货地址')
  await expect(page.getByText('您已经创建 2 个收货地址')).toBeVisible()
  await press(page, '添加地址')
  await expect(page.getByText('请选择所在地区')).toBeVisible()
  const tile = (name: string) => page.locator('.tile').filter({ hasText: name })
  await tile('林晓').getByText('修改').click()
  const zipcode = page.getByLabel('邮政编码')
  await expect(zipcode).toHaveValue('310024')
  await zipcode.fill('')
  // Typed key by key, as the box may rework its text after each one. Taken as a number, 010020
  // would shrink to 10020.
  await zipcode.pressSequentially('010020', { delay: 80 })
  await press(page, '确认修改')
  await expect(page.getByRole('button', { name: '添加地址' })).toBeVisible()
  const { data } = await ask(page, 'WareAddress/addresslist', undefined)
  expect(data[0]).toMatchObject({ name: '林晓', zipcode: '010020' })
  // whoever goes on to the next one before the answers have come has saved the first all the same
  await tile('林晓').getByText('修改').click()
  await page.getByLabel('详细地址').fill('龙井路 6 号')
  // Holds back the list that is read after saving, so that the next address is opened while the
  // old list still stands.
  await shop.next('WareAddress/addresslist', { delay: 1000 })
  await press(page, '确认修改')
  await tile('沈岚').getByText('修改').click()
  await expect(tile('林晓')).toContainText('龙井路 6 号')
  // The late list may renew the tiles but must not touch the form, which belongs to 沈岚 by now.
  await expect(page.getByLabel('收货人')).toHaveValue('沈岚')
  // deleted while it stands in the form, it leaves the form
  await tile('林晓').getByText('修改').click()
  await expect(page.getByLabel('收货人')).toHaveValue('林晓')
  await tile('林晓').getByText('删除').click()
  await press(dialog(page, '提示'), '确定')
  await expect(page.getByText('您已经创建 1 个收货地址')).toBeVisible()
  // An address that no longer exists must not stay in the form, where it could be saved.
  await expect(page.getByLabel('收货人')).toHaveValue('')
  await press(page, '返回')
  await expect(page.getByText('我的订单')).toBeVisible()
})
