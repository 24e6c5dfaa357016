import { card, dialog, expect, login, press, test, toast } from './shop'

test.beforeEach(async ({ page }) => {
  await login(page)
  await page.goto('#/setting')
})

test('what points are worth is set once, and shown as it is stored', async ({ page, shop }) => {
  await press(page, '积分抵现设置')
  const cash = dialog(page, '积分抵现规则')
  const [perYuan, share, most] = ['抵扣现金', '不超过应付款', '单次最多可用'].map(label => cash.getByLabel(label))
  await perYuan!.fill('a50')
  await share!.fill('150')
  await most!.fill('')
  await expect(share!).toHaveValue('100')
  await press(cash, '确定')
  await expect(toast(page, '保存成功')).toBeVisible()
  await expect(cash).toBeHidden()
  const stored = { CashNum: 50, IsCashPercent: 1, CashPercentNum: 100, CashMaxPercent: null, CashMaxNum: 0 }
  expect(await shop.calls('SystemSetup/SaveCash')).toEqual([{ ...stored, CashPercent: 100 }])

  await press(page, '积分抵现设置')
  await expect(perYuan!).toHaveValue('50')
  await expect(most!).toHaveValue('0')
})

test('a settings dialog says why it is empty, keeps what was typed, and closes only after a save', async ({
  page,
  shop
}) => {
  await shop.next('SystemSetup/getCashSys', { drop: true })
  await press(page, '积分兑换设置')
  const exchange = dialog(page, '积分兑换规则')
  await expect(exchange).toContainText('网络连接失败')
  await expect(exchange.getByRole('button', { name: '确定' })).toBeDisabled()
  await press(exchange, '重新加载')
  const points = exchange.getByLabel('兑换现金')
  await expect(points).toBeFocused()

  await points.fill('200')
  await shop.next('SystemSetup/SaveCashPercent', { body: { code: '0', result: '没有权限' }, delay: 200 })
  await press(exchange, '确定')
  await expect(toast(page, '没有权限')).toBeVisible()
  await page.keyboard.press('Escape')
  await press(dialog(page, '提示'), '继续编辑')
  await expect(points).toHaveValue('200')
  await press(exchange, '确定')
  await expect(exchange).toBeHidden()
  expect((await shop.calls('SystemSetup/SaveCashPercent')).map(({ CashPercent }) => CashPercent)).toEqual([200, 200])
})

test('recharged and given money become one account, at the checkout as well', async ({ page }) => {
  await press(page, '会员账户设置')
  const accounts = dialog(page, '会员账户设置')
  await expect(accounts.getByLabel('是')).toBeChecked()
  await accounts.getByText('否').click()
  await press(accounts, '保存')
  await expect(accounts).toBeHidden()
  await page.goto('#/index3')
  await card(page, '松风').click()
  await press(page, '结账')
  await expect(dialog(page, '结账')).toContainText('王清和')
  await expect(dialog(page, '结账')).not.toContainText('赠送余额')
})
