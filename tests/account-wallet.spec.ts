/*
 * Drives the wallet on the account page: topping up, binding a bank card and withdrawing. Each
 * test starts logged in with 1440.00 on the balance, and the later balances are counted from
 * there. The tests work through the page's dialogs, while the shop fixture prepares the next
 * answer, starts scenes and lists the requests that were sent. An answer has to be prepared before
 * the press that sends its request.
 */
import type { Locator, Page } from '@playwright/test'
import { dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const balance = (page: Page) => page.locator('section').filter({ hasText: '我的钱包' }).locator('.balance')

/**
 * Fills the form without submitting it, so that a caller can still arrange for the answer to be
 * lost. A dialog that is already open is reused, which lets a test ask for the code in it first.
 */
async function withdraw(page: Page, amount: string, code = '123456'): Promise<Locator> {
  const form = dialog(page, '提现')
  if (!(await form.isVisible())) await press(page, '提现')
  await expect(form).toContainText('6222 0212 0200 8899 001')
  await form.getByLabel('提现金额').fill(amount)
  await form.getByLabel('验证码').fill(code)
  return form
}

// The room cards show that the login is through; changing the address before that could race with
// it.
test.beforeEach(async ({ page }) => {
  await login(page)
  await expect(page.locator('.room-card').first()).toBeVisible()
  await page.goto('#/accountdetail?key=1')
  await expect(balance(page)).toHaveText('1440.00元')
})

test('a top-up is on the balance once it was paid, and in the records', async ({ page, shop }) => {
  await press(page, '充值')
  const form = dialog(page, '充值')
  // Zero is stopped in the form: the dialog stays open, and the requests listed at the end hold no
  // entry for it.
  await form.getByLabel('自定义金额').fill('0')
  await press(form, '确定')
  await expect(form).toBeVisible()
  await form.getByLabel('自定义金额').fill('150.5')
  await shop.next('RechargeShareMoney/ScanningShareDeviceRecharge', { body: { code: '1', result: '' } })
  await press(form, '确定')
  await expect(toast(page, '支付异常')).toBeVisible()

  // what was typed is still there
  await press(page, '充值')
  await expect(form).toContainText('充值150.5元，应付150.5元')
  await press(form, '确定')
  await expect(dialog(page, '二维码').getByAltText('付款二维码')).toBeVisible()
  await shop.scene('topup')
  await expect(dialog(page, '二维码')).toBeHidden()
  // 1440 + 150.5; the attempt that failed must add nothing.
  await expect(balance(page)).toHaveText('1590.50元')
  expect(await shop.calls('RechargeShareMoney/ScanningShareDeviceRecharge')).toEqual([
    { total_amount: 150.5 },
    { total_amount: 150.5 }
  ])
  await press(page, '收支记录')
  await expect(page.getByRole('row', { name: '充值' }).first()).toContainText('+150.50')
})

test('a bank card is bound, money withdrawn to it, and back when it was refused', async ({ page, shop }) => {
  await press(page, '提现')
  const form = dialog(page, '提现')
  await press(form, '绑定银行卡')
  const card = dialog(page, '绑定银行卡')
  await press(card, '确定')
  await expect(toast(page, '银行账户名不能为空')).toBeVisible()
  await card.getByLabel('银行账户名').fill('沈岚')
  // Dashes and blanks may be typed anywhere; the bound card is shown by its digits in groups of
  // four.
  await card.getByLabel('银行卡号').fill('1111-2222 33334')
  await card.getByLabel('开户银行').fill('工商银行')
  await card.getByLabel('预留手机号').fill('13800000012')
  // A code typed before one was requested must be refused, even though the same digits are
  // accepted afterwards.
  await card.getByLabel('验证码').fill('123456')
  await press(card, '确定')
  await expect(toast(page, '添加银行失败!，请先获取验证码')).toBeVisible()
  await press(card, '获取验证码')
  await expect(card.getByRole('button', { name: '秒后重新获取' })).toBeDisabled()
  // it is bound, and nobody hears of it
  await loseAnswer(page, 'GysBanks/AddGysBanks')
  await press(card, '确定')
  await expect(card).toBeHidden()
  await expect(form).toContainText('1111 2222 3333 4')

  await form.getByLabel('提现金额').fill('9999')
  await form.getByLabel('提现金额').blur()
  await form.getByLabel('提现金额').press('Tab')
  // 9999 is more than there is, so leaving the field cuts it down to the whole balance.
  await expect(form.getByLabel('提现金额')).toHaveValue('1440')
  await form.getByLabel('提现金额').fill('400')
  await press(form, '立即提现')
  await expect(toast(page, '验证码不能为空!')).toBeVisible()
  await press(form, '获取验证码')
  await form.getByLabel('验证码').fill('1')
  await press(form, '立即提现')
  await expect(toast(page, '提现失败!，验证码不正确')).toBeVisible()
  await form.getByLabel('验证码').fill('123456')
  // The double click must count as one submission, or 800 would be gone instead of 400.
  await form.getByRole('button', { name: '立即提现' }).dblclick()
  await expect(form).toBeHidden()
  await expect(balance(page)).toHaveText('1040.00元')
  // One request with the wrong code and one from the double click; the attempt without a code was
  // stopped in the form.
  expect(await shop.calls('GysBankTixian/AddShopBankTixian')).toHaveLength(2)

  const sum = page.getByText('累积提现:')
  await press(page, '收支记录')
  await page.getByRole('tab', { name: '提现记录' }).click()
  await expect(sum).toHaveText('累积提现:￥860.00元')
  await shop.scene('refuse')
  await press(page, '关闭')
  await press(page, '收支记录')
  await page.getByRole('tab', { name: '提现记录' }).click()
  // 860 - 260 = 600 was refused, more than the 400 withdrawn here, so earlier withdrawals are
  // among it. The same 600 returns to the balance: 1040 + 600 = 1640.
  await expect(sum).toHaveText('累积提现:￥260.00元')
  await press(page, '关闭')
  // Leaving the tab and coming back makes the page show the new balance.
  await page.getByRole('tab', { name: '消息中心' }).click()
  await page.getByRole('tab', { name: '个人信息' }).click()
  await expect(balance(page)).toHaveText('1640.00元')
})

test('a withdrawal whose answer is lost is looked up, and never made twice', async ({ page, shop }) => {
  await press(page, '提现')
  await press(dialog(page, '提现'), '获取验证码')
  const form = await withdraw(page, '300')
  await shop.next('GysBankTixian/AddShopBankTixian', { drop: true })
  await press(form, '立即提现')
  await expect(toast(page, '提现300元：没有收到服务器的回复，可能还在保存')).toBeVisible()

  // this time it was carried out
  await loseAnswer(page, 'GysBankTixian/AddShopBankTixian')
  await press(form, '立即提现')
  // The first request never took effect, so the user may send it again; 300 is taken once, 1440 -
  // 300 = 1140.
  await press(page, '没有保存，再次提交')
  await expect(toast(page, '提现申请成功，请等待!')).toBeVisible()
  await expect(form).toBeHidden()
  await expect(balance(page)).toHaveText('1140.00元')

  // nobody can tell: the next press asks first
  await press(page, '提现')
  await withdraw(page, '100')
  // With the list of withdrawals out of reach, the page cannot look up whether the 100 was saved.
  await page.route('**/GetShopBankTixianList', route => route.abort())
  await shop.next('GysBankTixian/AddShopBankTixian', { drop: true })
  await press(form, '立即提现')
  await expect(toast(page, '可能已经保存')).toBeVisible()
  await press(form, '立即提现')
  await expect(page.getByText('提交的“提现100元”没有收到回复')).toBeVisible()
  // Escape answers the question with neither choice: nothing is sent, and the form keeps its
  // amount.
  await page.keyboard.press('Escape')
  await expect(form.getByLabel('提现金额')).toHaveValue('100')
  // Two for the 300 and one for the 100; the last press only raised the question.
  expect(await shop.calls('GysBankTixian/AddShopBankTixian')).toHaveLength(3)
})
