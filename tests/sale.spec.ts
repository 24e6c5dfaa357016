/*
 * Plays the checkout of goods through the browser, together with the recharge and the registration
 * that are reached from a checkout. Nearly all journeys go from the goods picker to the payment
 * dialog through `sell`, add a member by `choose` where one is needed, and then compare what the
 * cashier reads with the requests that `shop.calls` lists. An answer is prepared by `shop.next` or
 * `loseAnswer` ahead of the press that asks for it, since a later one would miss the request. The
 * thread through many of them is that money once taken is neither asked for again nor lost,
 * whatever happens to the save behind it.
 */
import type { Locator, Page } from '@playwright/test'
import type { PaymentEntry, PermissionTree, SaleLine } from '../contract'
import { held, scan } from './bills'
import { ask, dialog, expect, login, loseAnswer, press, restart, test, toast } from './shop'

/** Picks goods by name and goes on to the payment. */
async function sell(page: Page, ...goods: string[]) {
  // The goods have to be on offer already, or found by a search as the package test does, because
  // each name is pressed as a button. A name given twice is pressed twice and raises the quantity
  // of one line.
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  for (const name of goods) await press(picker, `添加${name}`)
  await press(picker, '点单完成')
  const pay = dialog(page, '消费结账')
  await expect(pay.getByText('应付金额')).toBeVisible()
  // A locator is looked up afresh at each use, so callers may keep this one across a reload and
  // use it for a payment dialog that is opened later.
  return pay
}

/**
 * The option is sought on the whole page, as the list of suggestions need not lie inside the
 * payment dialog. Waiting for the member's name lets callers read sums that already count the
 * member in.
 */
async function choose(page: Page, pay: Locator, member: string) {
  await pay.getByPlaceholder('请输入会员手机号').fill(member)
  await page.getByRole('option', { name: member }).click()
  await expect(pay.getByText('会员姓名：')).toBeVisible()
}

test.beforeEach(({ page }) => login(page))

test('goods are sold for cash, with change, to nobody in particular', async ({ page, shop }) => {
  const pay = await sell(page, '绿豆酥', '绿豆酥')
  // Nothing has been entered yet, so there is no button to close the bill with.
  await expect(pay.getByRole('button', { name: '结账' })).toBeHidden()
  await pay.getByLabel('请输入现金').fill('50')
  // Two at 16 make 32, and 50 less 32 gives 18 back.
  await expect(pay.getByText('找零:18.00元')).toBeVisible()
  await press(pay, '结账')

  await expect(dialog(page, '结账成功').getByText('￥32')).toBeVisible()
  await expect(dialog(page, '商品销售')).toBeHidden()
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  expect(sale).toMatchObject({ totalmoney: 32, CardName: '', couponId: 0, RefPoint: 0, SongMoney: 0 })
  // `toMatchObject` overlooks additional properties, so the missing member needs a check of its
  // own.
  expect(sale).not.toHaveProperty('memid')
  // The payments travel as a JSON string within the request. `payValue` is the note handed over,
  // 50, and `realValue` what the shop keeps of it, 32.
  expect(JSON.parse(sale!.paytypes)).toEqual([{ paytype: 0, payValue: 50, realValue: 32, barcode: '' }])
  const lines = JSON.parse(sale!.str) as SaleLine[]
  expect(lines).toMatchObject([{ bill_id: -1, quantity: 2, price: 16, total: 32, opuser: sale!.staffid }])
  // Printing may be asked for after the success dialog is up, hence the poll.
  await expect.poll(() => shop.calls('Tea/PrintBill')).toMatchObject([{ types: 1, jiezhang: '主账单', totalMoney: 0 }])
})

test('a discount that has ended meanwhile is told, and the goods are sold without it', async ({ page, shop }) => {
  const search = { page: 1, rows: 20, State: 0, ActType: 9 } as const
  const { data } = await ask(page, 'Activity/GetActivityListForGoods', search)
  // The activity is looked up by name to learn the Id that cancels it further down.
  const cake = data.find(({ ActName }) => ActName === '桂花糕八折')!
  const pay = await sell(page, '桂花糕')
  const due = pay.locator('.due strong')
  // 18 less a fifth is 14.4, and the odd 0.4 is dropped as well.
  await expect(due).toHaveText('14.00元')
  await pay.getByLabel('请输入现金').fill('14')
  // Ended only now, after the page has worked out its price, so that the page goes on to hand in a
  // sum that holds no longer.
  await ask(page, 'Activity/CancelActivity', { id: cake.Id })
  await press(pay, '结账')
  await expect(dialog(page, '账单有变化')).toContainText('现在应收18.00元')
  await press(page, '知道了')
  // The 14 in cash are still entered, so 4 of the new 18 remain to be paid.
  await expect(due).toHaveText('4.00元')
  // `fill` replaces the 14, it does not add to them: 20 covers the 18.
  await pay.getByLabel('请输入现金').fill('20')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toContainText('￥18')
  // One request at the old price, which did not go through, and one at the new.
  expect(await shop.calls('Tea/deliverNewSaleBill')).toHaveLength(2)
})

test('sums stay while nobody can tell what holds by now', async ({ page, shop }) => {
  const pay = await sell(page, '桂花糕')
  await pay.getByLabel('请输入现金').fill('14')
  // Two answers go wrong in a row: the sale is refused, and the request for the activities gets no
  // reply. The page then has nothing to base another price on and must leave the 14 alone.
  await shop.next('Tea/deliverNewSaleBill', { body: { code: '0', result: '稍后再试' } })
  await shop.next('Activity/GetActivityListGoods', { drop: true })
  await press(pay, '结账')
  await expect(toast(page, '结账失败:稍后再试')).toBeVisible()
  // No answer is prepared for this second try, so it goes through, with the sum and the cash as
  // they were.
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toContainText('￥14')
})

test('a package is sold although its contents are slow to come', async ({ page, shop }) => {
  // A second is long enough for the goods to be confirmed before the contents of the package are
  // there.
  await shop.next('Tea/GetTaocanGoods', { delay: 1000 })
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  await press(picker, '添加绿豆酥')
  await picker.getByLabel('商品名称').fill('下午茶')
  await press(picker, '搜索')
  await press(picker, '添加双人下午茶')
  await press(picker, '点单完成')
  // 16 for the cake and 128 for the package.
  await expect(page.getByText('消费商品：144.00元')).toBeVisible()
})

test('a member pays from both balances once the pay password is right', async ({ page, shop }) => {
  const pay = await sell(page, '武夷大红袍')
  await choose(page, pay, '李明月')
  // Read before a balance is entered, because this figure shows what is still to be paid and
  // shrinks with each entry.
  const due = Number.parseFloat(await pay.locator('.due strong').innerText())
  await press(pay, '会员余额')
  await pay.getByLabel('请输入余额').fill('30')
  await press(pay, '会员赠送余额')
  // Far more than is needed: the entry is cut to what the 30 leave open, as `SongMoney` shows
  // below.
  await pay.getByLabel('请输入赠送余额').fill('999')
  await press(pay, '结账')

  const prompt = dialog(page, '结账会员支付密码')
  await prompt.locator('input[type=password]').fill('000000')
  await press(prompt, '确定')
  await expect(toast(page, '授权密码错误')).toBeVisible()
  // The password is checked ahead of the sale, so a wrong one leaves no request behind.
  expect(await shop.calls('Tea/deliverNewSaleBill')).toEqual([])
  // The same prompt stays for another try, and no second one is laid over it.
  await expect(prompt).toHaveCount(1)
  await prompt.locator('input[type=password]').fill('123456')
  await press(prompt, '确定')

  await expect(dialog(page, '结账成功')).toBeVisible()
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  // `memberye` is what is left on the card, not what was taken from it: 3170 after 30 were paid.
  // The bonus balance bears the rest of the sum.
  expect(sale).toMatchObject({ memid: 2, CardName: '李明月(13900000002)', memberye: 3170, SongMoney: due - 30 })
  // Both balances go out as a single payment over the whole sum; `SongMoney` alone tells how it is
  // split.
  expect(JSON.parse(sale!.paytypes)).toEqual([{ paytype: 8, payValue: due, realValue: due, barcode: '' }])
})

test('another member, or none, leaves nothing behind of the one before', async ({ page, shop }) => {
  const pay = await sell(page, '武夷大红袍')
  await choose(page, pay, '王清和')
  await press(pay, '会员余额')
  // A balance and a discount by hand are entered first, so that there is something to lose when
  // the member goes.
  await pay.getByLabel('请输入余额').fill('20')
  await pay.getByLabel('手动优惠').fill('5')
  await press(pay, '取消关联')
  // The cashier is told the amounts that will be cleared and has to agree before they are.
  await expect(page.getByText('重新计算会清除：会员余额20.00元、手动优惠5.00元。')).toBeVisible()
  await press(page, '确定')
  await expect(toast(page, '取消关联会员操作成功')).toBeVisible()
  await expect(pay.getByText('会员姓名：')).toBeHidden()
  // The full 88 are open again: neither the 20, nor the 5, nor a member price is left.
  await expect(pay.getByText('还需支付:88.00元')).toBeVisible()

  await pay.getByLabel('请输入现金').fill('100')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功').getByText('￥88')).toBeVisible()
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  // Zeros are sent for what belonged to the member, so nothing is taken from a card that is no
  // longer on the bill.
  expect(sale).toMatchObject({ yhmoney: 0, memberye: 0, totalmoney: 88 })
})

test('a coupon, points and a discount by hand come off a member sale', async ({ page, shop }) => {
  const pay = await sell(page, '武夷大红袍', '武夷大红袍', '绿豆酥')
  await choose(page, pay, '王清和')
  await press(pay, '查看')
  await dialog(page, '优惠券').getByText('￥30').click()
  await press(pay, '积分抵现')
  const points = dialog(page, '积分抵现')
  // Above the limit on purpose. The prompt stays open after the refusal and takes the smaller
  // number next.
  await points.getByLabel('使用积分').fill('3000')
  await press(points, '确定')
  await expect(toast(page, '本次使用积分最大为2880')).toBeVisible()
  await points.getByLabel('使用积分').fill('1000')
  await press(points, '确定')
  await pay.getByLabel('手动优惠').fill('2.5')
  await press(pay, '会员余额')
  // More than the bill needs and more than the card holds; it is cut to the 131.5 that remain.
  await pay.getByLabel('请输入余额').fill('999')
  // coupon and points are used up then, and the sum is the same all the same
  await loseAnswer(page, 'Tea/deliverNewSaleBill')
  await press(pay, '结账')
  await expect(toast(page, '可能已经保存')).toBeVisible()
  await press(pay, '结账')
  // The cashier settles the open question by hand, and the sale ends as a success.
  await press(dialog(page, '提示'), '已经保存')

  await expect(dialog(page, '结账成功')).toBeVisible()
  // 192 - 17.6 - 0.4 - 30 - 10 - 2.5 leaves 131.5 for the balance, which goes down from 860 to
  // 728.5. `yhmoney` joins the odd 0.4 and the 2.5 by hand.
  const [sale] = await shop.calls('Tea/deliverNewSaleBill')
  // 192 less a tenth of the tea, 0.4 odd, 30 by the coupon, 10 by points and 2.5 by hand
  expect(sale).toMatchObject({
    totalmoney: 192,
    discountMTmoney: 30,
    discountpoint: 10,
    RefPoint: 1000,
    yhmoney: 2.9,
    memberye: 728.5
  })
  // The length of the list is compared too, so points and the discount by hand must not turn up
  // here as payments; the coupon does.
  expect(JSON.parse(sale!.paytypes)).toMatchObject([
    { paytype: 9, realValue: 30 },
    { paytype: 8, realValue: 131.5 }
  ])
})

for (const { option, kind, paytype } of [
  { option: '免单', kind: '免单', paytype: 6 },
  { option: '挂单', kind: '挂单', paytype: 7 }
]) {
  test(`a sale is closed as ${kind}, also after a refusal`, async ({ page, shop }) => {
    await shop.next('Tea/deliverNewSaleBill', { body: { code: '0', result: '库存不足' } })
    const pay = await sell(page, '武夷大红袍')
    await choose(page, pay, '钱多多')
    // The first click picks the way of closing, and the button that closes the bill then bears the
    // same words.
    await pay.getByText(option, { exact: true }).click()
    await press(pay, option)
    await expect(toast(page, '结账失败:库存不足')).toBeVisible()
    await press(pay, option)

    await expect(dialog(page, '结账成功').getByText(`${kind}成功`, { exact: true })).toBeVisible()
    // The first request is the refused one and is skipped.
    const [, sale] = await shop.calls('Tea/deliverNewSaleBill')
    // Entries without an amount are left out; what counts is that the whole 88 stand under one
    // kind.
    const payments = (JSON.parse(sale!.paytypes) as PaymentEntry[]).filter(({ payValue }) => payValue)
    expect(payments).toEqual([{ paytype, payValue: 88, realValue: 88, barcode: '' }])
    // Unlike the slip of a cash sale, this one names the kind and carries the sum.
    await expect.poll(() => shop.calls('Tea/PrintBill')).toMatchObject([{ jiezhang: kind, totalMoney: 88 }])
  })
}

test('money taken by a scan is asked for once, even when its save fails', async ({ page, shop }) => {
  // The sale gets no reply, and so the page cannot know whether it was saved, while the money is
  // certain.
  await shop.next('Tea/deliverNewSaleBill', { drop: true })
  const pay = await sell(page, '桂花糕')
  await press(pay, '微信')
  await scan(page, 'paid-1')
  await expect(held(page, '款已收到，账单可能已经保存')).toContainText('微信14元，流水号 LOG')

  // the goods and the money wait for the next sale, whatever was closed
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  await page.reload()
  await expect(held(page, '款已收到，账单可能已经保存')).toContainText('商品销售 微信14元')
  await press(page, '商品销售')
  await press(page, '继续结账')
  await press(dialog(page, '商品销售'), '点单完成')
  // The payment dialog is a new one after the reload, yet it knows of the money and warns against
  // taking it twice.
  await expect(pay.getByText('已收到扫码付款，请结账，不要重复收款')).toBeVisible()
  await press(pay, '结账')
  // The question names the goods at their full price of 18, not the 14 that were paid.
  await expect(page.getByText(/商品销售18元”没有收到回复，可能已经保存/)).toBeVisible()
  await press(page, '没有保存，再次提交')
  await expect(dialog(page, '结账成功').getByText('￥14')).toBeVisible()
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  // The second request is the one sent after the question. It carries the serial number of the
  // scan, which ties the sale to the money: 18 - 3.6 - 0.4 = 14.
  const [, sale] = await shop.calls('Tea/deliverNewSaleBill')
  // a fifth off by the shop's activity, and the odd amount
  expect(sale).toMatchObject({
    totalmoney: 18,
    discountactivity: 3.6,
    yhmoney: 0.4,
    log_no: expect.stringMatching(/^LOG/)
  })
})

test('what was paid is sold as it was paid, whatever has changed since', async ({ page, shop }) => {
  await shop.next('Tea/deliverNewSaleBill', { body: { code: '0', result: '稍后再试' } })
  const pay = await sell(page, '桂花糕', '桂花糕')
  // Turns the dropping of odd amounts off: 36 less a fifth stays 28.80 and does not become 28.
  await pay.getByText('抹零', { exact: true }).click()
  await expect(pay.locator('.due strong')).toHaveText('28.80元')
  await press(pay, '微信')
  await scan(page, 'paid')
  await expect(held(page, '稍后再试')).toBeVisible()
  await restart(page)
  await press(page, '商品销售')
  await press(page, '继续结账')
  const picker = dialog(page, '商品销售')
  // One of the two cakes is taken away after they were paid for, so goods and money no longer
  // agree.
  await press(picker, '减少')
  await press(picker, '点单完成')
  await press(page, '按收款时的商品结账')
  await press(pay, '结账')
  await expect(dialog(page, '结账成功')).toContainText('￥28.80')
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  // Index 0 is the refused request. The second one has both cakes again, 36 in all, and no odd
  // amount taken off.
  expect((await shop.calls('Tea/deliverNewSaleBill'))[1]).toMatchObject({ totalmoney: 36, yhmoney: 0 })
})

test('a payment without an outcome is asked about before the next sale, and pays for its own goods', async ({
  page,
  shop
}) => {
  let pay = await sell(page, '桂花糕')
  await press(pay, '微信')
  await scan(page, 'wait2')
  // The page may go only after the charge has been asked for; otherwise there would be no payment
  // to remember.
  await expect.poll(() => shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  await expect(pay.getByText('用户支付中，请等待')).toBeVisible()
  await restart(page)
  pay = await sell(page, '绿豆酥')
  await press(pay, '微信')
  // The outcome may or may not be known by the time the question is put, so either wording will
  // do.
  await expect(page.getByText(/商品销售 微信14元(没有结果|已经收到)/)).toBeVisible()
  // No field for a code opens, so the second customer is not charged while the first payment is
  // unsettled.
  await expect(page.getByPlaceholder('请输入条形码')).toBeHidden()
  await restart(page)
  // Found again after another restart, now as money received.
  await expect(held(page, '款已收到')).toContainText('商品销售 微信14元')
  await press(page, '商品销售')
  await press(page, '继续结账')
  await press(dialog(page, '商品销售'), '点单完成')
  await press(pay, '结账')
  // 14 is the price of the first sale. The 16 of the other goods picked in between play no part.
  await expect(dialog(page, '结账成功')).toContainText('￥14')
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
})

// `charged` is the number of scans expected and also the number of saves beyond the first: 0 scans
// and 1 save if the sale was saved, 1 scan and 2 saves if it was not.
for (const [answer, charged] of [
  ['已经保存', 0],
  ['没有保存，再次提交', 1]
] as const)
  test(`a cash sale without an answer is asked about before a phone pays it: ${answer}`, async ({ page, shop }) => {
    await shop.next('Tea/deliverNewSaleBill', { drop: true })
    const pay = await sell(page, '绿豆酥')
    await pay.getByLabel('请输入现金').fill('16')
    await press(pay, '结账')
    await expect(toast(page, '可能已经保存')).toBeVisible()
    // Emptied so that the whole 16 are left for the phone.
    await pay.getByLabel('请输入现金').fill('')
    await press(pay, '微信')
    // The question stands before the field for the code: an answer of "saved" ends the sale with
    // nobody charged.
    await press(dialog(page, '提示'), answer)
    if (charged) {
      await scan(page, 'paid')
      await expect(dialog(page, '结账成功')).toContainText('￥16')
    }
    await expect(dialog(page, '商品销售')).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(charged)
    expect(await shop.calls('Tea/deliverNewSaleBill')).toHaveLength(1 + charged)
  })

test('nobody is charged for a sale that the operator may settle no longer', async ({ page, shop }) => {
  const pay = await sell(page, '桂花糕')
  // The right is taken away while the payment dialog is open, so it must be looked up again at the
  // time of payment and not just when the dialog is built.
  await page.evaluate(() => {
    const rights = JSON.parse(sessionStorage.LOGIN_USER_BUTTON_AUTH) as PermissionTree
    // The entry is found by its position in the tree, so a change in the order of the rights has
    // to be followed here.
    rights[0]!.ChildPermissionCategoryList![2]!.PermissionList![5]!.IsSelected = false
    sessionStorage.LOGIN_USER_BUTTON_AUTH = JSON.stringify(rights)
  })
  await press(pay, '微信')
  await scan(page, 'paid-1')
  await expect(toast(page, '没有权限')).toBeVisible()
  expect(await shop.calls('Tea/ScanningMemeber')).toEqual([])
})

test('a payment that is confirmed behind a closed dialog still sells the goods, once', async ({ page, shop }) => {
  // Triples the time limit of the test, since the payment is confirmed only after some queries.
  test.slow()
  const pay = await sell(page, '桂花糕')
  await press(pay, '支付宝')
  await scan(page, 'wait2')
  // The dialog may be closed only once the payment is under way.
  await expect(pay.getByText('用户支付中，请等待')).toBeVisible()
  await pay.getByRole('button', { name: '关闭此对话框' }).click()
  // The goods stay in the picker but cannot be checked out a second time while the result is
  // awaited.
  await expect(dialog(page, '商品销售').getByRole('button', { name: '等待付款结果' })).toBeDisabled()

  await expect(dialog(page, '结账成功')).toBeVisible({ timeout: 20_000 })
  await expect(dialog(page, '商品销售')).toBeHidden()
  expect(await shop.calls('Tea/deliverNewSaleBill')).toHaveLength(1)
})

/** Opens the recharge from a sale, as the cashier gets to it. */
async function recharge(page: Page, member: string) {
  const pay = await sell(page, '桂花糕')
  await choose(page, pay, member)
  await press(pay, '会员余额')
  await press(pay, '充值')
  // Neither dialog is waited for here, because a card may be turned down and the form never
  // appear.
  return { pay, form: dialog(page, '会员充值') }
}

test('a recharge in cash brings its bonus, a slip and the new balance', async ({ page, shop }) => {
  const { pay, form } = await recharge(page, '王清和')
  await press(form, '确定')
  await expect(toast(page, '请输入充值金额')).toBeVisible()
  await form.getByLabel('请输入现金').fill('500')
  // 500 paid and 50 as a bonus.
  await expect(form.getByText('合计： 550.00元')).toBeVisible()
  await form.getByText('打印充值单').click()
  await press(form, '确定')

  await expect(dialog(page, '支付成功').getByText('￥500.00')).toBeVisible()
  await expect(form).toBeHidden()
  await expect(dialog(page, '会员充值详情')).toContainText('会员余额:1510')
  // The checkout behind the form is brought up to date: 860 and the 500 paid. The bonus is not
  // part of this figure.
  await expect(pay.getByText('1360.00元')).toBeVisible()
  const payLog = { MemID: 1, PayMoney: 500, RealMoney: 550, PayCash: 500, SongMoney: 50, SongPoint: 25 }
  expect(await shop.calls('RechargeMoney/SaveRechargeMoney')).toMatchObject([{ payLog, isPrint: true }])
})

test('a recharge without an answer is found on the card, and not sent again', async ({ page, shop }) => {
  await page.route('**/api/RechargeMoney/SaveRechargeMoney', async route => {
    // The request is passed on and answered first, so the recharge is really saved, and only then
    // is the answer withheld from the page. Aborting without the fetch would leave nothing to be
    // found on the card.
    await route.fetch()
    await route.abort()
  })
  const { pay, form } = await recharge(page, '王清和')
  await form.getByLabel('请输入现金').fill('60')
  await press(form, '确定')
  await expect(dialog(page, '支付成功').getByText('￥60.00')).toBeVisible()
  // 860 and 60. A second recharge would show as 980.
  await expect(pay.getByText('920.00元')).toBeVisible()
  expect(await shop.calls('RechargeMoney/SaveRechargeMoney')).toHaveLength(1)
})

test('a scanned recharge is saved at the third query, with the cash beside it', async ({ page, shop }) => {
  test.slow()
  const { form } = await recharge(page, '王清和')
  await form.getByLabel('请输入现金').fill('450')
  await press(form, '微信')
  // This amount is entered to be lost: changing to the other wallet drops it, and the total goes
  // back to the 450 in cash.
  await form.getByLabel('请输入微信支付金额').fill('50')
  // one wallet pays at most, and begins at 0
  await press(form, '支付宝')
  await expect(form.getByText('充值总额:450.00元')).toBeVisible()
  await press(form, '微信')
  await form.getByLabel('请输入微信支付金额').fill('50')
  await press(form, '扫码收款')
  await expect(page.getByText('这次充值包含现金450.00元、微信50.00元，一共500.00元。')).toBeVisible()
  await press(page, '确定')
  await expect(dialog(page, '支付提示')).toContainText(/微信 50.00元.*另有现金450.00元/)
  await scan(page, 'wait3')
  // The amount is locked while its payment is being queried.
  await expect(form.getByLabel('请输入微信支付金额')).toBeDisabled()

  await expect(dialog(page, '支付成功').getByText('￥500.00')).toBeVisible({ timeout: 25_000 })
  expect(await shop.calls('Tea/tradequery')).toHaveLength(3)
  // the bonus begins at 500: what was paid in both ways earns it
  const payLog = { PayCash: 450, PayWx: 50, SongMoney: 50 }
  expect(await shop.calls('Tea/ScanMoneySaveRechargeMoney')).toMatchObject([{ payLog }])
  // The cash goes along with the scanned part in one request. A save of its own would book it
  // twice.
  expect(await shop.calls('RechargeMoney/SaveRechargeMoney')).toEqual([])
})

test('a recharge that fails after its payment is saved again, not paid again', async ({ page, shop }) => {
  // Meant for the scan that succeeds: the refused one before it never gets as far as a save.
  await shop.next('Tea/ScanMoneySaveRechargeMoney', { drop: true })
  const { form } = await recharge(page, '王清和')
  await press(form, '支付宝')
  await form.getByLabel('请输入支付宝金额').fill('60')
  await press(form, '扫码收款')
  await scan(page, 'refuse')
  await expect(toast(page, '付款码已失效，请刷新后重试')).toBeVisible()
  // who pays in another way pays that instead
  await press(form, '现金')
  await expect(form.getByText('充值总额:0.00元')).toBeVisible()
  await press(form, '支付宝')
  await form.getByLabel('请输入支付宝金额').fill('60')
  await press(form, '扫码收款')
  await scan(page, 'paid')
  // The money is reported together with whom it is for, so that it can be put on the right card
  // later.
  await expect(held(page, '款已收到，充值可能已经保存')).toContainText('王清和 支付宝60元，流水号 LOG')

  // the money outlives the page
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  await page.reload()
  await expect(held(page, '款已收到，充值可能已经保存')).toBeVisible()
  // Opening the form for the same member brings the unsaved payment up again; the `form` from
  // above finds the new dialog.
  await recharge(page, '王清和')
  await expect(form.getByText('已收60元，充值还没有确认保存')).toBeVisible()
  await press(form, '重新保存')
  await press(page, '没有保存，再次提交')
  await expect(dialog(page, '支付成功').getByText('￥60.00')).toBeVisible()
  // The refused scan and the paid one. Saving again adds none.
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(2)
})

test('some cards cannot be recharged, and the cashier learns why', async ({ page }) => {
  const { pay, form } = await recharge(page, '孙过期')
  await expect(toast(page, '当前会员已过期!  到期日期:20200101')).toBeVisible()
  await expect(form).toBeHidden()
  await expect(pay).toBeVisible()
})

test('a new member is registered from the checkout and put on the bill', async ({ page, shop }) => {
  await page.locator('main').getByText('A1', { exact: true }).click()
  await press(page, '结账')
  await press(dialog(page, '结账'), '新增会员')
  const form = dialog(page, '新增会员')
  // Each round confirms first, to meet the refusal for the field that is still empty, and then
  // fills it. The rows must therefore follow the order in which the form checks its fields.
  for (const [field, text, refusal] of [
    ['会员姓名：', '周小满 ', '会员姓名不能为空'],
    ['手机号码：', '13700000001', '会员手机不能为空']
  ] as const) {
    await press(form, '确定')
    await expect(toast(page, refusal)).toBeVisible()
    await form.getByLabel(field).fill(text)
  }
  // `force` skips the check that the element itself receives the click, which fails when something
  // is laid over the input of a select.
  await form.getByLabel('会员等级：').click({ force: true })
  await page.getByRole('option', { name: '雅茶会员' }).click()
  await form.getByText('密码验证').click()
  await form.getByLabel('设置密码：').fill('2468')
  await form.getByLabel('确认密码：').fill('2467')
  await press(form, '确定')
  await expect(toast(page, '密码不相同')).toBeVisible()
  await form.getByLabel('确认密码：').fill('2468')
  await press(form, '确定')

  await expect(toast(page, '成功！')).toBeVisible()
  await expect(dialog(page, '结账').getByText('周小满')).toBeVisible()
  // One request in all, so the refused tries sent nothing. The name has lost its trailing blank,
  // and an empty birthday goes out as 0.
  expect(await shop.calls('Member/SaveMemRegister')).toMatchObject([
    { CardName: '周小满', Mobile: '13700000001', Level: 2, YzType: 1, PassWord: '2468', Birthday_Year: 0, PassDate: '' }
  ])
})
