/*
 * Drives the retail counter in a browser from basket to paid bill, then checks both the page and
 * the figures behind it. A test fills the basket with pick, goes on to the checkout, may link a
 * member, enters payments and presses 结账. After that shop.calls shows what the page sent, while
 * ask reads stock, cards and bills. shop.next lines up a delay, a failure or an answer for a
 * coming call, so it has to stand before the step that sends that call. An order that was kept is
 * saved through Tea/SaveBill2, one paid straight away through Tea/SaveBill3.
 */
import type { Page } from '@playwright/test'
import type { PaymentEntry, SaleLine } from '../contract'
import { detailOf } from './bills'
import { daysAgo } from './lists'
import { ask, choose as chooseIn, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const basket = (page: Page) => page.getByLabel('已选商品')
/**
 * Playwright matches a label by substring unless told otherwise; exact keeps out labels that
 * merely contain 付款.
 */
const pay = (page: Page) => page.getByLabel('付款', { exact: true })

/**
 * Clicks the goods one after another and looks for the name in the basket before going on. The
 * button is found by part of its caption, so a short name will do as long as it fits one button.
 */
async function pick(page: Page, ...names: string[]) {
  await page.goto('#/retail')
  for (const name of names) {
    await page.getByLabel('商品', { exact: true }).getByRole('button', { name }).click()
    // a package asks for its goods first, and some teas bring goji berries
    await expect(basket(page)).toContainText(name)
    if (/龙井|大红袍/.test(name)) await expect(basket(page)).toContainText('枸杞')
  }
}

/**
 * Links a member through the search box. It returns once 会员姓名： is visible, so callers can go on to
 * prices, coupons and points that depend on the card.
 */
async function choose(page: Page, member: string) {
  await page.getByPlaceholder('姓名、手机或卡号').fill(member)
  await page.getByRole('option', { name: member }).click()
  await expect(page.getByText('会员姓名：')).toBeVisible()
}

/**
 * Chooses a kind of payment, then fills its amount. fill needs exactly one match, so this relies
 * on the payment area showing a single textbox at a time.
 */
async function enter(page: Page, type: string, amount: string) {
  await press(page, type)
  await pay(page).getByRole('textbox').fill(amount)
}

/**
 * The result is a bare array of counts, which callers compare by position: ask for the same ids in
 * the same order before and after.
 */
const stockOf = async (page: Page, ...ids: number[]) =>
  (await ask(page, 'GoodsList/GetGoodStack', { ids: ids.join(',') })).map(({ StockNum }) => StockNum)
const cardOf = async (page: Page, id: number) => (await ask(page, 'Member/GetSearchMemListForOne', { id }))[0]!

/** The sales of today, the newest first. */
async function salesOf(page: Page) {
  const [st, ed] = [daysAgo(0), daysAgo(0)]
  const all = { isfjz: 0, cateid: 0, roomid: 0, staffid: 0, state: -1, isspls: 0, keys: '' } as const
  // Start and end are the same day, and pagesize cuts the list at 20, which also bounds what a
  // caller can count from its length.
  const { data } = await ask(page, 'BiLLReport/GetBills', { ...all, st, ed, isspsx: 1, pageindex: 1, pagesize: 20 })
  return data
}

test.beforeEach(({ page }) => login(page))

// The package costs 128 and the two single teas 88 each, 304 together; side items and the sugar
// given away add nothing. At the checkout 304 - 30.4 - 20 - 30 - 10 - 3.6 leaves 210 to pay.
test('a kept order comes out right to the cent on receipt, card, stock and bill', async ({ page, shop }) => {
  // two teas in the package and two alone, four side items that come with those, one that is given away
  await pick(page, '双人下午茶', '武夷大红袍', '武夷大红袍', '冰糖')
  // Taken before the order is kept, so that one reading serves twice: keeping must leave the stock
  // as it is, and paying must lower it.
  const before = { stock: await stockOf(page, 1, 5, 9, 19, 20), card: await cardOf(page, 1) }
  // The buttons 赠送 and 备注 act on the line that was clicked last, so each needs its cell clicked
  // first.
  await basket(page).getByRole('cell', { name: '冰糖', exact: true }).click()
  await press(page, '赠送')
  await basket(page).getByRole('cell', { name: '武夷大红袍', exact: true }).click()
  await press(page, '备注')
  await dialog(page, '填写备注').getByRole('textbox').fill('分两包')
  await press(page, '确定')
  await expect(basket(page)).toContainText('备注：分两包')
  // Eight pieces: one package, two teas, four side items and one sugar.
  await expect(page.getByText('共8件，小计304.00元')).toBeVisible()
  // The whole text of the basket is remembered, so a price, note or gift that gets lost while the
  // order is kept shows up as a difference below.
  const shown = await basket(page).innerText()
  await press(page, '存单')
  await expect(toast(page, '存单成功')).toBeVisible()
  await expect(page.getByText('共0件，小计0.00元')).toBeVisible()

  // The number in the caption counts the kept orders. After the payment the button is looked for
  // by its exact name without a number, which proves that this one is gone.
  await page.getByRole('button', { name: '历史存单 1' }).click()
  await page.getByRole('cell', { name: '304.00' }).click()
  await expect.poll(() => basket(page).innerText()).toBe(shown)
  await press(page, '去结账')
  await expect(page.getByText('共8件商品，小计304.00元')).toBeVisible()
  expect(await stockOf(page, 1, 5, 9, 19, 20), 'the goods are still there').toEqual(before.stock)

  // what does not come with the member comes by the press that needs it
  await shop.next('Coupon/GetUserCouponListById', { status: 500 })
  await shop.next('SystemSetup/getUserCashSys', { status: 500 })
  // Both failures above have to be lined up before this step, because linking the member already
  // asks for coupons and points settings. 查看 and 积分抵现 must then fetch again what is missing.
  await choose(page, '王清和')
  await press(page, '查看')
  await dialog(page, '优惠券').getByText('￥30').click()
  await press(page, '积分抵现')
  await dialog(page, '修改抵现积分').getByLabel('抵现积分：').fill('1000')
  await press(dialog(page, '修改抵现积分'), '确定修改')
  // The 1000 points took off 10, which left 213.6; another 3.6 by hand makes it 210.
  await page.getByLabel('手动优惠').fill('3.6')
  await enter(page, '会员余额', '100')
  await enter(page, '现金', '150')
  // 100 from the balance and 150 in cash are 250 against 210, so 40 goes back.
  await expect(pay(page)).toContainText('还需支付:0.00元找零:40.00元')
  await page.getByText('打印账单').click()
  await press(page, '结账')

  await expect(toast(page, '下单成功')).toBeVisible()
  const receipt = dialog(page, '结账单打印')
  await expect(receipt).toContainText('商品总额:304元')
  await expect(receipt).toContainText('实付款:210元')
  await page.keyboard.press('Escape')
  await expect(page.getByText('共0件，小计0.00元')).toBeVisible()

  const [save] = await shop.calls('Tea/SaveBill2')
  // 30.4 by the card's level and 20 by an activity, 30 by the coupon, 10 by points, 3.6 by hand
  expect(save).toMatchObject({
    memid: 1,
    CardName: '王清和(8801)',
    memberye: 760,
    discountMTmoney: 30,
    discountactivity: 20,
    yhmoney: 3.6,
    discountpoint: 10,
    RefPoint: 1000,
    totalmoney: 210,
    buyname: '王清和',
    buyphone: '13900000001',
    buyaddress: ' ',
    buypaytype: '全款'
  })
  // For the cash, payValue is the 150 handed over and realValue the 110 that stays after 40 in
  // change. toMatchObject also compares the length of an array, so points, activity and manual
  // discount must not turn up as payments of their own.
  expect(JSON.parse(save!.paytypes)).toMatchObject([
    { paytype: 0, payValue: 150, realValue: 110 },
    { paytype: 9, realValue: 30 },
    { paytype: 8, realValue: 100 }
  ])
  const [sale] = await salesOf(page)
  const { bill, detail } = await detailOf(page, sale!.Id)
  expect(bill[0]).toMatchObject({ state: 1, phraseMoney: 304, discount: 30.4, realMoney: 210, buypaytype: '全款' })
  // Lines carry the card's tenth and the activity, but not coupon, points or manual discount: 128
  // × 0.9 - 20 = 95.2 for the package and 88 × 0.9 = 79.2 for a tea. Together 95.2 + 2 × 79.2 =
  // 253.6, which is 210 + 30 + 10 + 3.6.
  expect(detail.map(({ discountprice, quantity }) => [discountprice, quantity])).toEqual([
    [95.2, 1],
    [79.2, 2],
    [0, 4],
    [0, 1]
  ])
  const card = await cardOf(page, 1)
  expect(card.Money).toBe(before.card.Money - 100)
  expect(card.TotalRefPoint).toBe(before.card.TotalRefPoint + 1000)
  // One change for each id asked above, in that order. They add up to ten for eight pieces, as the
  // package is taken from stock by the goods in it.
  const moved = [-2, -2, -1, -4, -1]
  expect(await stockOf(page, 1, 5, 9, 19, 20)).toEqual(before.stock.map((count, index) => count + moved[index]!))
  await expect(page.getByRole('button', { name: '历史存单', exact: true })).toBeVisible()
})

test('an amount arrives whole, though the member comes while it is typed', async ({ page, shop }) => {
  await pick(page, '桂花糕')
  await press(page, '去结账')
  const cash = pay(page).getByRole('textbox')
  await expect(cash).toBeFocused()
  // The delay is tuned to the typing: four digits at 110 ms each are still being typed when an
  // answer that takes 300 ms comes in. Linking the member then must neither empty the box nor take
  // the focus from it.
  await shop.next('Member/GetSearchMemList', { delay: 300 })
  await page.getByPlaceholder('姓名、手机或卡号').click()
  await page.keyboard.type('13900000002', { delay: 40 })
  await page.keyboard.press('Enter')
  await cash.click()
  await page.keyboard.type('1250', { delay: 110 })
  await expect(page.getByText('会员姓名：')).toBeVisible()
  await expect(cash).toHaveValue('1250')
  await expect(pay(page)).toContainText('现金 1250.00')
})

test('a member who was only typed pays as one, and the typed contact stays', async ({ page, shop }) => {
  await pick(page, '桂花糕')
  await press(page, '去结账')
  await page.getByLabel('联系人').fill('小李')
  // Slow enough that the search is still open when Enter is pressed in the cash box. Enter there
  // starts the checkout, which has to wait for the member instead of selling without one.
  await shop.next('Member/GetSearchMemList', { delay: 500 })
  await page.getByPlaceholder('姓名、手机或卡号').fill('13900000002')
  await page.getByPlaceholder('请输入现金').fill('50')
  await page.keyboard.press('Enter')
  // what there is to pay may be another sum now: that is seen first
  await expect(page.getByText('会员姓名：')).toBeVisible()
  await expect(page.getByLabel('手机号')).toHaveValue('13900000002')
  // The first attempt only linked the member. The sale needs a second press, after the cashier
  // could see the new sum.
  expect(await shop.calls('Tea/SaveBill3')).toEqual([])
  await press(page, '结账')
  await expect(toast(page, '下单成功')).toBeVisible()
  // The name typed before the search wins over the one on the card, while the empty phone was
  // filled from the card.
  expect(await shop.calls('Tea/SaveBill3')).toMatchObject([{ memid: 2, buyname: '小李', buyphone: '13900000002' }])
})

test('a member who could not be looked for is not left out unasked', async ({ page, shop }) => {
  await pick(page, '绿豆酥')
  await press(page, '去结账')
  await pay(page).getByRole('textbox').fill('20')
  const search = page.getByPlaceholder('姓名、手机或卡号')
  const broken = { status: 502 }
  // by itself, and at each press
  for (let times = 0; times < 3; times++) await shop.next('Member/GetSearchMemList', broken)
  const asked = page.waitForResponse(/GetSearchMemList/)
  await search.fill('13900000002')
  await asked
  await press(page, '结账')
  await expect(search).toBeFocused()
  await expect(toast(page, '没能查找“13900000002”')).toBeVisible()
  // The second press on the same number no longer just warns but asks whether to sell without a
  // member; 取消 keeps the checkout open.
  await press(page, '结账')
  await expect(dialog(page, '提示')).toContainText('不关联会员，继续吗')
  await press(page, '取消')

  // found, but the card can't be read: the number is still there for the next press
  await shop.next('Member/GetSearchMemListForOne', broken)
  await press(page, '结账')
  await expect(toast(page, '关联会员失败')).toBeVisible()
  await expect(search).toHaveValue('13900000002')
  await press(page, '结账')
  await expect(page.getByText('会员姓名：')).toBeVisible()
  // Four presses of 结账 and still no sale: two failed searches, one card that could not be read,
  // and one press that linked the member.
  expect(await shop.calls('Tea/SaveBill3')).toEqual([])
})

test('a down payment leaves a rest, which the bill tells', async ({ page, shop }) => {
  await pick(page, '明前龙井', '桂花糕')
  await press(page, '去结账')
  // a fifth off for everybody
  await expect(pay(page)).toContainText('还需支付:82.40元')
  // No member is linked by this name. It is saved as CardName, and the member's id and balance
  // must be absent from the request altogether, not sent as zero.
  await page.getByPlaceholder('姓名、手机或卡号').fill('张先生')
  await page.getByLabel('联系人').fill('张先生')
  await page.getByPlaceholder('请填写详细地址').fill('湖滨路 18 号')
  await enter(page, '微信', '50')
  await expect(page.getByText('还差32.40元')).toBeVisible()
  await page.getByText('定金', { exact: true }).click()
  await press(page, '结账')
  await expect(toast(page, '下单成功')).toBeVisible()

  const [save] = await shop.calls('Tea/SaveBill3')
  expect(save).toMatchObject({ CardName: '张先生', totalmoney: 82.4, buyaddress: ' 湖滨路 18 号', buypaytype: '定金' })
  expect(save).not.toHaveProperty('memid')
  expect(save).not.toHaveProperty('memberye')
  expect(JSON.parse(save!.paytypes)).toEqual([{ paytype: 2, payValue: 50, realValue: 50, barcode: '' }])
  // The second line is the side item that came with the tea, at no price. total keeps the 18 from
  // before the discount, DiscountPrice the 14.4 after it.
  expect(JSON.parse(save!.str) as SaleLine[]).toMatchObject([
    { bill_id: -1, price: 68, DiscountPrice: 68, opuser: 12 },
    { ispz: 1, price: 0, total: 0 },
    { price: 18, DiscountPrice: 14.4, total: 18 }
  ])
  await page.goto('#/billreportphasebill')
  await page
    .getByRole('row', { name: '定金订单' })
    .first()
    .getByRole('button', { name: /^\d{8}/ })
    .click()
  await expect(dialog(page, '商品销售')).toContainText('实付款：50.00元,未付款：32.40元')
})

test('what is given free uses up nothing, and nothing is paid for it', async ({ page, shop }) => {
  await pick(page, '武夷大红袍', '武夷大红袍')
  await press(page, '去结账')
  await choose(page, '王清和')
  await press(page, '查看')
  // whoever is quick is done before the coupon was looked up
  await shop.next('Coupon/FormTable', { delay: 700 })
  await dialog(page, '优惠券').getByText('￥30').click()
  await expect(dialog(page, '优惠券')).toBeHidden()
  // The timeout is part of the test: the click must succeed within 500 ms, while the coupon's
  // answer takes 700. A page that blocks until the coupon is there fails here.
  await page.getByText('免单', { exact: true }).click({ timeout: 500 })
  await press(page, '免单')
  await expect(toast(page, '下单成功')).toBeVisible()
  const [save] = await shop.calls('Tea/SaveBill3')
  expect(save).toMatchObject({ memid: 1, couponId: 0, discountMTmoney: 0 })
  // The payment covers the full 2 × 88 = 176, without the card's tenth off, and the coupon chosen
  // before is sent as unused.
  expect(JSON.parse(save!.paytypes) as PaymentEntry[]).toMatchObject([{ paytype: 6, payValue: 176 }])
  // A fixed balance, so the test relies on the card starting at 860; the first test alone brings
  // it down to 760.
  expect((await cardOf(page, 1)).Money).toBe(860)
  expect((await salesOf(page))[0]).toMatchObject({ isfreename: '免单', realMoney: 0 })
})

test('a wallet is typed, and its code only shown', async ({ page, shop }) => {
  await pick(page, '武夷大红袍')
  await press(page, '去结账')
  await press(page, '扫码付款')
  await expect(toast(page, '请先输入收款金额')).toBeVisible()
  expect(await shop.calls('Tea/ScanningCode')).toEqual([])
  await enter(page, '支付宝', '200')
  // A wallet gives no change, so 200 typed is cut down to the 88 that is due.
  await expect(pay(page)).toContainText('支付宝 88.00')
  await shop.next('Tea/ScanningCode', { body: { code: '0', result: '' } })
  await press(page, '扫码付款')
  await expect(toast(page, '支付异常')).toBeVisible()
  // The prepared answer served one call, so the second press gets the ordinary one and shows the
  // code. Afterwards the order is sold without any call to Tea/ScanningMemeber.
  await press(page, '扫码付款')
  await expect(dialog(page, '请扫描二维码完成支付')).toContainText('￥88')
  expect(await shop.calls('Tea/ScanningMemeber')).toEqual([])
  await press(page, '关闭')
  await press(page, '结账')
  await expect(toast(page, '下单成功')).toBeVisible()
})

test('a member who goes takes payments and discounts along; back in the basket nothing has changed', async ({
  page
}) => {
  await pick(page, '武夷大红袍', '桂花糕')
  await chooseIn(page, '点单员工', '顾青')
  const shown = await basket(page).innerText()
  await press(page, '去结账')
  await choose(page, '李明月')
  await enter(page, '会员余额', '20')
  await page.getByPlaceholder('姓名、手机或卡号').fill('王清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await expect(page.getByText('重新计算会清除：会员余额20.00元。')).toBeVisible()
  await press(page, '确定')
  // the balance line of the one before never serves the next
  await expect(pay(page)).toContainText('还需支付:93.60元')
  await enter(page, '现金', '30')
  // Typed by hand over what the card had filled in, so it must survive 取消关联, while the name that
  // came from the card is cleared.
  await page.getByLabel('手机号').fill('13700000000')
  await press(page, '取消关联')
  await press(page, '确定')
  await expect(pay(page)).toContainText('还需支付:102.40元')
  // what came from the card goes with it
  await expect(page.getByLabel('联系人')).toHaveValue('')
  await expect(page.getByLabel('手机号')).toHaveValue('13700000000')
  // more than there is to pay becomes all of it
  await page.getByLabel('手动优惠').fill('300')
  // The amount is cut to what is due when the field loses focus, hence the blur before the value
  // is read.
  await page.getByLabel('手动优惠').blur()
  await expect(page.getByLabel('手动优惠')).toHaveValue('102.4')
  await press(page, '返回')
  await expect.poll(() => basket(page).innerText()).toBe(shown)
  await expect(page.locator('footer')).toContainText('顾青')
})

test('a save whose answer is lost sells once', async ({ page, shop }) => {
  const sold = async () => (await salesOf(page)).length
  const before = await sold()
  await pick(page, '桂花糕')
  await press(page, '存单')
  await page.getByRole('button', { name: '历史存单 1' }).click()
  await page.getByRole('cell', { name: '18.00' }).click()
  await press(page, '去结账')
  await enter(page, '现金', '14.4')
  // The sale is booked although its answer never arrives. A kept order can be looked up
  // afterwards, so the page still reports success; the direct sale further down has nothing to
  // look up and can only say 可能已经保存.
  await loseAnswer(page, 'Tea/SaveBill2')
  await press(page, '结账')
  await expect(toast(page, '下单成功'), 'the order tells').toBeVisible()

  await pick(page, '桂花糕')
  await press(page, '去结账')
  await enter(page, '现金', '14.4')
  await loseAnswer(page, 'Tea/SaveBill3')
  await press(page, '结账')
  await expect(toast(page, '可能已经保存')).toBeVisible()
  await press(page, '结账')
  await expect(page.getByText(/零售14.4元”没有收到回复/)).toBeVisible()
  await press(page, '取消')
  // The second press asks first, and after 取消 nothing more was sent. The count below rises by two,
  // one for each of the lost answers.
  expect(await shop.calls('Tea/SaveBill3')).toHaveLength(1)
  expect(await sold()).toBe(before + 2)
})

test('a refusal without a reason is told, and the checkout stays', async ({ page, shop }) => {
  await pick(page, '桂花糕')
  await press(page, '去结账')
  await enter(page, '现金', '14.4')
  await shop.next('Tea/SaveBill3', { body: { code: '1', result: { status: 0, msg: '' } } })
  await press(page, '结账')
  // Anchored at both ends, so the message must not carry a dangling colon or an empty reason.
  await expect(toast(page, /^下单失败$/)).toBeVisible()
  // The refusal was good for one call. Pressing again without entering anything shows that basket
  // and cash were kept.
  await press(page, '结账')
  await expect(toast(page, '下单成功')).toBeVisible()
})
