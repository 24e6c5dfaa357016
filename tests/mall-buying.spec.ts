/*
 * Buys goods in the supplier mall through the browser, by way of the listing, a store, a goods
 * page, the cart, the order dialog and the payment code. The tests work the screen as a buyer
 * does, while the shop fixture sets the next answers, moves the scene on and hands back the
 * requests that were sent. An answer has to be set before the press that asks for it. Results are
 * checked on the screen first and then in the recorded requests or the order list, so that the
 * page has had time to act.
 */
import type { Page } from '@playwright/test'
import { ask, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const goods = (page: Page, name: string) => page.getByRole('article').filter({ hasText: name })
const names = (page: Page) => page.getByRole('article').locator('.name')
/**
 * The last group of that label counts when the page holds several, and the exact name keeps a
 * short choice from matching a longer one.
 */
const choice = (page: Page, line: string, name: string) =>
  page.getByRole('group', { name: line }).last().getByRole('button', { name, exact: true })

async function openMall(page: Page) {
  await login(page)
  await press(page, '更多')
  await page.getByText('供应商商城').click()
  // Waiting for one known article means the listing has come before a test counts or presses
  // anything in it.
  await expect(goods(page, '明前龙井250g')).toBeVisible()
}

/** Types over the number of pieces. */
async function type(page: Page, label: string, text: string) {
  // Without the exact match, 数量 would also find boxes whose label merely contains it, such as
  // 安吉白茶200g数量.
  const box = page.getByRole('textbox', { name: label, exact: true }).last()
  await box.click()
  // Selecting the old text first makes the new number replace it: 3 typed behind 61 would read
  // 613.
  await box.press('ControlOrMeta+a')
  await box.pressSequentially(text)
}

/**
 * Asks for the order list directly, past the screen. The tests take the first row as the newest
 * order, and orderstate 0 lets paid orders (30) through as well.
 */
const purchases = (page: Page) =>
  ask(page, 'WareOrder/orderList', {
    page: 1,
    rows: 10,
    isMaster: true,
    orderstate: 0,
    sdt: '',
    edt: '',
    billcode: ''
  })

test('tea is found by kind, brand and keyword, and bought with a prepayment', async ({ page, shop }) => {
  await openMall(page)
  // Gives the latest listing request. It is polled below, since a press returns before its request
  // need have been sent.
  const found = () => shop.calls('WareGoodsList/GetShopGoodList').then(calls => calls.at(-1))
  await expect(page.getByText('为您找到 22 个结果')).toBeVisible()
  await press(page, '2')
  // With 22 results, two names on page 2 mean twenty to a page.
  await expect(names(page)).toHaveCount(2)
  // sorted anew, the page stays
  await press(page, '价格')
  await expect.poll(found).toMatchObject({ page: 2, sort: 'Price', order: 'asc' })
  await expect(names(page).last()).toHaveText('明前双罐礼盒')
  await press(page, '价格')
  await press(page, '价格')
  // Three presses in all go round: the first sorts by Price ascending, and after the third the
  // order is back to Sort.
  await expect.poll(found).toMatchObject({ sort: 'Sort', order: 'asc' })

  await choice(page, '品牌：', '老枞记').click()
  await expect(names(page)).toHaveText(['岩茶乌龙系列 茶楼装', '饼茶收藏系列 茶楼装'])
  // no tea ware is of this brand
  await press(page, '茶具')
  // The brand chosen before has to fall back to 所有, or the tea ware would be filtered by a brand
  // it does not have.
  await expect(choice(page, '品牌：', '所有')).toHaveAttribute('aria-pressed', 'true')
  await expect(goods(page, '建盏')).toHaveCount(0)
  await expect(goods(page, '白瓷盖碗')).toBeVisible()
  await choice(page, '分类：', '茶壶').click()
  await expect(names(page)).toHaveCount(2)
  // from here in all categories, from elsewhere in this one
  await page.getByPlaceholder('请输入关键字搜索').fill('茶楼')
  await press(page, '搜索')
  await expect(goods(page, '茶楼麻将机')).toBeVisible()
  await press(page, '机麻')
  await expect(names(page)).toHaveCount(4)

  // a store keeps its own filters, also while another page is shown
  await shop.next('WareGoodsList/WareGetCompDetail', { status: 500 })
  // The failure set above meets only the next request for the store, so the reload that follows
  // gets a real answer.
  await goods(page, '茶楼麻将机').getByRole('button', { name: '合木空间' }).click()
  await expect(page.getByText('店铺没有加载出来')).toBeVisible()
  await press(page, '重新加载')
  await expect(names(page)).toHaveCount(3)
  await page.getByRole('button', { name: '二手回收' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  await expect(page.getByRole('group', { name: '分类：' })).toHaveCount(1)
  await page.getByRole('button', { name: '家具', exact: true }).last().click()
  await goods(page, '老榆木茶桌').getByRole('button').first().click()
  await expect(page.getByText('库存：60')).toBeVisible()
  await page.goBack()
  // Four names again, as many as the search gave before the store was opened.
  await expect(names(page)).toHaveCount(4)
  await press(page, '茶类')
  await goods(page, '安吉白茶200g').getByRole('button').first().click()
  // the supplier's text keeps its lines and tables, and does nothing
  await expect(page.getByText('附检测报告', { exact: true })).toBeVisible()
  await expect(page.getByRole('cell', { name: '安吉溪龙' })).toBeVisible()
  await expect(page).not.toHaveTitle('x')

  // The stock reads 57 once three are bought, so there were 60 and 61 is one too many.
  await type(page, '数量', '61')
  await press(page, '立即购买')
  const order = dialog(page, '确认订单')
  await expect(order.getByRole('button', { name: '沈岚 收' })).toHaveAttribute('aria-pressed', 'true')
  await press(order, '确认并支付')
  await expect(toast(page, '库存不足')).toBeVisible()
  await type(page, '安吉白茶200g数量', '3')
  await order.getByText('预付', { exact: true }).click()
  // Three pieces at 198 make 594, of which 180 is due now and 414 stays open.
  await expect(order).toContainText('待支付：￥594 (预付：￥180，剩余未支付金额：￥414)')
  await expect(order.getByText('共享')).toHaveCount(0)
  // An answer with code 0 is a refusal whose result is shown to the buyer. The dialog stays open,
  // so the next press needs no new form.
  await shop.next('WareOrder/StockOrder2', { body: { code: '0', result: '商家休息中' } })
  await press(order, '确认并支付')
  await expect(toast(page, '商家休息中')).toBeVisible()
  // The order reaches the shop but the page never hears of it, and so can't tell whether it was
  // placed.
  await loseAnswer(page, 'WareOrder/StockOrder2')
  await press(order, '确认并支付')

  // placed once; another desk may have ordered the same, so that it is paid from the list
  await expect(page.getByText('也可能是别的电脑下的')).toBeVisible()
  // 60 less 3: the order whose answer was lost did take its goods from the stock, and took them
  // once.
  await expect(page.getByText('库存：57')).toBeVisible()
  await page.goto('#/scOrder')
  await press(page.locator('tbody').first(), '去支付')
  const code = dialog(page, '请扫描二维码完成支付')
  await expect(code).toContainText('￥180')
  const placed = await shop.calls('WareOrder/StockOrder2')
  // An expected array must have the same length, so this also proves that just two requests went
  // out: the refused one and the one whose answer was lost.
  expect(placed).toMatchObject([{}, { name: '沈岚', tel: '13800000012', address_xq: '湖滨路 18 号山岚茶舍' }])
  await press(code, '确认并支付')
  await expect(toast(page, '订单支付失败！还没有收到付款')).toBeVisible()
  // Until the scene moves on no money has come in, which is why the press before it had to fail.
  await shop.scene('pay')
  await expect(toast(page, '购买成功')).toBeVisible()
  await expect(code).toBeHidden()
  const [newest] = (await purchases(page)).rows
  expect(newest).toMatchObject({ productamount: 3, orderstate: 30, isyufu: 'true', realMoney: 180, weikuan: 0 })
})

test('a cart is bought of one supplier at a time, and paid with one code', async ({ page, shop }) => {
  await openMall(page)
  await goods(page, '江南绿茶系列').getByRole('button').first().click()
  await press(page, '洞庭碧螺春250g')
  await shop.next('WareGwc/Add', { body: { code: '0', result: '购物车已满' } })
  await press(page, '加入购物车')
  await expect(toast(page, '购物车已满')).toBeVisible()
  // Even without an answer the page has to find out that the line is in the cart, and say so.
  await loseAnswer(page, 'WareGwc/Add')
  await press(page, '加入购物车')
  await expect(toast(page, '已放入购物车')).toBeVisible()

  await press(page, '购物车')
  const lines = page.getByRole('row').filter({ has: page.getByRole('button', { name: '删除' }) })
  await expect(lines).toHaveCount(5)
  await expect(lines.last()).toContainText('洞庭碧螺春250g')
  await expect(page.getByRole('button', { name: '去结算' })).toHaveCount(0)
  // The box in the header would tick every line, but an order belongs to one supplier, so the
  // lines of another one stay unticked.
  await page.getByRole('columnheader').first().locator('.el-checkbox').click()
  await expect(toast(page, '请选择同一店铺商品！')).toBeVisible()
  await expect(page.getByRole('row', { name: '清窑茶器' }).getByRole('checkbox')).not.toBeChecked()

  // what was typed survives a line that goes
  await type(page, '明前龙井250g数量', '12')
  await press(page.getByRole('row', { name: '手剥松子' }), '删除')
  await expect(lines).toHaveCount(4)
  // Twelve typed pieces and one each of the two other ticked lines make 14.
  await expect(page.locator('footer')).toContainText('已选择 14 件 ,总额：￥3320.4')
  await press(page, '去结算')
  const order = dialog(page, '确认订单')
  await order.getByRole('button', { name: '林晓 收' }).click()
  await order.getByLabel('留言：').first().fill('周五前到')
  await press(order, '确认并支付')

  const code = dialog(page, '请扫描二维码完成支付')
  await expect(code).toContainText('￥3320.4')
  const [{ ids } = { ids: '' }] = await shop.calls('Tea/ScanningCodemallList')
  // One code pays for three orders, whose ids travel in a single string separated by commas.
  expect(ids.split(',')).toHaveLength(3)
  // The ordered lines leave the cart before anything is paid; the one of the other supplier
  // remains.
  await expect(lines).toHaveCount(1)
  await shop.scene('pay')
  await expect(code).toBeHidden()
  const { rows } = await purchases(page)
  expect(rows.slice(0, 3).map(({ orderstate, consignee }) => [orderstate, consignee])).toEqual(
    Array(3).fill([30, '林晓'])
  )
  // The message was typed into the first field alone, so it has to be found on the order of these
  // goods.
  expect(rows.find(({ memo }) => memo === '周五前到')).toMatchObject({ goodsname: '明前龙井250g', productamount: 12 })

  // back to the listing as it was left; a page without one leads to the grid
  await page.goBack()
  await expect(page.getByRole('button', { name: '洞庭碧螺春250g' })).toHaveAttribute('aria-pressed', 'true')
  // A reload drops the goods that the page was showing, and the address alone can't bring them
  // back.
  await page.reload()
  await page.waitForURL('**/index3')
  await page.goto('#/goodsDetail')
  await expect(goods(page, '明前龙井250g')).toBeVisible()
})

test('a press too many takes no other line out of a cart, however long that is', async ({ page, shop }) => {
  await login(page)
  const [line] = await ask(page, 'WareGwc/GetWareGwcList', undefined)
  // Copies of a real line keep its other fields valid. Only the Id and the name differ, and the
  // closing 号 stops 规格1 from matching 规格10.
  const cart = Array.from({ length: 210 }, (_, at) => ({ ...line, Id: at + 1, SpecificationsName: `规格${at + 1}号` }))
  // The two answers are used in turn: the full cart first, then the cart without its first line,
  // as it is after the deletion.
  for (const result of [cart, cart.slice(1)]) await shop.next('WareGwc/GetWareGwcList', { body: { code: '1', result } })
  await page.goto('#/shoppingcart')
  await press(page.getByRole('row', { name: '规格1号' }), '删除')
  await expect(page.getByRole('row', { name: '规格1号' })).toBeHidden()
  // The pointer still rests where 删除 was pressed. The lines have moved up, so this second click
  // falls on what took the place of the deleted line.
  await page.mouse.down()
  await page.mouse.up()
  await press(page.getByRole('row', { name: '规格4号' }), '删除')
  await expect.poll(() => shop.calls('WareGwc/Delete_Gwc')).toContainEqual({ ID: 4 })
  expect(await shop.calls('WareGwc/Delete_Gwc')).toEqual([{ ID: 1 }, { ID: 4 }])
})
