/*
 * Opens single bills from the bill list and changes them after they were closed: goods are
 * returned and checkouts undone. The tests act through the dialogs and ask the server directly for
 * cash, stock and card balances, before and after, to see that the change was booked once. Direct
 * requests also play the other people in the shop, such as a second desk or guests who change
 * rooms. Several answers are lost or held back on purpose, and the page has to find out what
 * became of its request.
 */
import type { Page } from '@playwright/test'
import { detailOf } from './bills'
import { ask, card, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/** Finds a bill in the list and opens it. */
async function openBill(page: Page, id: number) {
  // The number is read from the server, so a test needs just the id. The search takes the whole
  // number, while the button in the row is found by what follows its first eight characters.
  const { billcode } = (await detailOf(page, id)).bill[0]!
  await page.goto('#/billreportphasebill')
  await page.getByPlaceholder('单号').fill(billcode)
  await press(page, '查询')
  await page
    .locator('.el-table__body tr')
    .getByRole('button', { name: billcode.slice(8) })
    .click()
  return billcode
}

const cash = async (page: Page) => (await ask(page, 'Tea/GetJiaoBan', { ed: '' })).realdata[0]!
/**
 * Asks for a single row, so the key must be specific enough for the wanted goods to come first.
 */
const stockOf = async (page: Page, searchKey: string) => {
  const search = { page: 1, rows: 1, sort: '', order: '', CatelogId: -1, searchKey } as const
  return (await ask(page, 'GoodsList/GetGoodsListNoZero', search)).rows[0]!.StockNum
}

// bill 9: two cups of tea at A6, paid in cash this afternoon
test('one of two cups comes back: once, for no more than it has cost, and the bill stays closed', async ({
  page,
  shop
}) => {
  await login(page)
  // Later checks compare with these readings, so both must be taken before the return.
  const [before, stock] = [await cash(page), await stockOf(page, '安吉白茶')]
  await openBill(page, 9)
  const detail = dialog(page, 'A6')
  await expect(detail.getByRole('button', { name: '反结账', exact: true })).toBeVisible()
  await press(detail, '展开 +')
  await press(detail, '退货')

  const form = dialog(page, '商品消费退货')
  const [quantity, amount] = [form.getByLabel('退货数量：'), form.getByLabel('退货金额')]
  // One cup of the two is offered at first, at 58; two make 116.
  await expect(amount).toHaveValue('58')
  await expect(quantity).toBeFocused()
  await quantity.click()
  // Typed key by key: 2 is fine, 25 is more than was ordered. The amount stays at that of two
  // cups, and the field falls back to 2 once it is left.
  await page.keyboard.type('25', { delay: 80 })
  await expect(amount).toHaveValue('116')
  await amount.click()
  await expect(quantity).toHaveValue('2')
  // The click must mark the old quantity for replacement; a 1 added behind the 2 would make 21 and
  // leave 116 as the amount.
  await quantity.click()
  await page.keyboard.type('1', { delay: 80 })
  await expect(amount).toHaveValue('58')
  // the pad of the password writes where somebody writes, and an amount has its point there
  await amount.click()
  for (const key of ['9', '小数点', '5']) await press(form, key)
  await expect(amount).toHaveValue('9.5')
  // Less than the 58 of the cup may be paid back; the rest stays with the bill and shows in the
  // sums below.
  await amount.fill('50')
  await press(form, '确定')
  await expect(toast(page, '请输入授权密码')).toBeVisible()
  await form.getByPlaceholder('请输入授权密码').fill('1111')
  await form.getByText('请选择').click()
  await expect(page.getByRole('option', { name: '会员余额' })).toBeDisabled()
  await page.getByRole('option', { name: '现金' }).click()
  await press(form, '确定')
  await expect(toast(page, '授权码错误')).toBeVisible()
  await form.getByPlaceholder('请输入授权密码').fill('6666')
  // The return is booked but its answer gets lost; the page must still report success without
  // sending it again.
  await loseAnswer(page, 'Tea/backgoods')
  await press(form, '确定')

  await expect(toast(page, '退货成功')).toBeVisible()
  await expect(detail.getByRole('button', { name: '反结账', exact: true })).toBeHidden()
  await press(detail, '展开 +')
  await expect(detail.getByRole('row', { name: /1杯.*退货/ })).toBeVisible()
  // The one with the wrong password and the one whose answer was lost.
  expect(await shop.calls('Tea/backgoods')).toHaveLength(2)
  expect((await shop.calls('Tea/backgoods'))[1]).toMatchObject({ qty: '1', returnmoney: '50', memo: '现金' })
  expect(await stockOf(page, '安吉白茶')).toBe(stock + 1)
  expect((await cash(page)).tkje - before.tkje).toBe(50)
  const { summoneytable } = await ask(page, 'Tea/PrintBill_ById', { id: 9 })
  // 116 paid - 50 returned = 66 kept.
  expect(summoneytable!.ds![0]!.summoney).toBe(66)

  // the second cup comes back at another desk
  await detail
    .getByRole('row', { name: /2杯.*退货/ })
    .getByRole('button')
    .click()
  await form.getByPlaceholder('请输入授权密码').fill('6666')
  await form.getByText('请选择').click()
  await page.getByRole('option', { name: '现金' }).click()
  // The form here is already filled in when the other desk returns the cup, so what it shows is
  // out of date by the time it is submitted.
  const [line] = (await detailOf(page, 9)).detail
  const again = { password: '6666', qty: '1', id: line!.id, bill_id: 9, memo: '', returnmoney: '36', Backway: '微信' }
  await ask(page, 'Tea/backgoods', again)
  await press(form, '确定')
  await expect(toast(page, '安吉白茶刚才已经退货1杯，请核对后再提交')).toBeVisible()
  // What is left to give back after both returns: 116 - 50 - 36 = 30.
  await expect(amount).toHaveValue('30')
  await press(form, '确定')
  await expect(toast(page, '退货的商品数量不能超过点单数量')).toBeVisible()
  // 50 + 36 = 86: neither of the two presses here has paid out anything more.
  expect((await cash(page)).tkje - before.tkje).toBe(86)
})

test('a checkout that is undone late leads to its room like any other', async ({ page }) => {
  // The clock has to be replaced before the page loads, so that its timers run on the one the test
  // moves.
  await page.clock.install()
  await login(page)
  // Empties the room first, as a checkout cannot be undone while other guests sit there.
  await ask(page, 'Tea/Trans', { sourceId: 331, destId: 336, type: 0, defaultbilling: 3, Ischeck: 'true' })
  await openBill(page, 1)
  await press(dialog(page, '松风'), '反结账')
  const form = dialog(page, '授权密码验证')
  await form.getByPlaceholder('请输入授权密码').fill('6666')
  // The promise hands out its resolve function at once, so calling answer() later is what releases
  // the reply.
  let answer = () => {}
  const isAnswered = new Promise<void>(resolve => (answer = resolve))
  await page.route('**/api/BillReport/FJZ', async route => {
    // The server carries the request out straight away; just the reply to the page is held back.
    const response = await route.fetch()
    await isAnswered
    await route.fulfill({ response })
  })
  // Without this the page could learn from the room's bill that the checkout was undone, and the
  // message of an open outcome would not come.
  await page.route('**/api/Tea/GetRoom_Bill_ById', route => route.abort())
  await press(form, '确定')
  // in steps: the message goes after a few seconds
  await expect(async () => {
    await page.clock.runFor(1_000)
    await expect(toast(page, '可能还在保存')).toBeVisible({ timeout: 100 })
  }).toPass()
  // The reply arrives after the page has given up waiting, and must still close the form and show
  // the bill.
  answer()
  await expect(dialog(page, '松风')).toContainText('反结账记录')
  await expect(form).toBeHidden()
})

// bill 1: 松风, merged with A2 and A3, paid from the office's card; 松风 has other guests now
test('a checkout is undone as a whole, and its bill is found on its room', async ({ page, shop }) => {
  await login(page)
  const office = async () => (await ask(page, 'Member/GetMemCardById', { id: 6 }))[0]!.Money
  // Card balance and payment are read before the undoing, which is to bring exactly this payment
  // back.
  const [money, [paid]] = [await office(), (await detailOf(page, 1)).pay]
  await openBill(page, 1)
  const detail = dialog(page, '松风').last()
  await press(detail.getByRole('row', { name: /A2/ }), '查看详情')
  await expect(dialog(page, 'A2')).toContainText('《子账单》')
  // A merged bill cannot be undone by itself; the way leads back through its row for 松风 to the
  // main bill.
  await expect(dialog(page, 'A2').getByRole('button', { name: '反结账', exact: true })).toBeHidden()
  await press(dialog(page, 'A2').getByRole('row', { name: /松风/ }).first(), '查看详情')
  await press(dialog(page, '松风'), '反结账')
  const form = dialog(page, '授权密码验证')
  await form.getByLabel('备注：').fill('客人还要一壶')
  await form.getByPlaceholder('请输入授权密码').fill('1111')
  await page.keyboard.press('Enter')
  await expect(toast(page, '授权密码错误')).toBeVisible()
  await form.getByPlaceholder('请输入授权密码').fill('6666')
  await page.keyboard.press('Enter')
  // The right password is not enough while the room is taken. The form stays open with its note,
  // which is found on the bill later.
  await expect(toast(page, '桌台占用，无法反结账')).toBeVisible()

  // the guests who sit there move on
  await ask(page, 'Tea/Trans', { sourceId: 331, destId: 336, type: 0, defaultbilling: 3, Ischeck: 'true' })
  await loseAnswer(page, 'BillReport/FJZ')
  await press(form, '确定')
  await expect(toast(page, '反结账成功')).toBeVisible()
  await expect(dialog(page, '松风')).toContainText('反结账记录')
  await expect(dialog(page, '松风')).toContainText('客人还要一壶')
  await press(dialog(page, '松风'), '关闭此对话框')
  await expect(card(page, '松风')).toContainText('预结账中')
  // Compared to two decimals, because adding fractions of money as floating point numbers may be
  // off by a tiny bit.
  expect(await office()).toBeCloseTo(money + paid!.paymoney, 2)
  // Wrong password, room taken, and the one that went through with its answer lost; that one is
  // not repeated.
  expect(await shop.calls('BillReport/FJZ')).toHaveLength(3)
})
