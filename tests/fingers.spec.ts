import type { Locator, Page } from '@playwright/test'
import { card, dialog, expect, login, test, toast } from './shop'

test.use({ hasTouch: true, viewport: { width: 1024, height: 700 } })

const tap = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).locator('visible=true').last().tap()

/** Presses the keys of the pad that is open, or stands in this part. */
async function key(pad: Page | Locator, keys: string[] | string) {
  for (const name of keys) await tap(pad, name)
}

test('what a finger enters is what is booked: in a pad that is opened again, above the due, over an old figure', async ({
  page,
  shop
}) => {
  await login(page)
  await card(page, 'A1').tap()
  await tap(dialog(page, 'A1'), '添加预付款')
  const prepaid = dialog(page, '添加预付款')
  await prepaid.getByText('现金').tap()
  await tap(prepaid, '数字键盘')
  await key(page, '20')
  // the pad stays where it is while a finger marks the figure
  await prepaid.getByLabel('金额').tap()
  await key(page, '123456')
  await tap(prepaid, '数字键盘')
  await expect(page.getByLabel('小数点')).toBeHidden()
  await tap(prepaid, '数字键盘')
  await key(page, '30')
  // it covers no button
  await tap(prepaid, '确定')
  await expect(toast(page, '预付成功')).toBeVisible()
  expect(await shop.calls('Tea/AddPrePad')).toMatchObject([{ payvalue: 30 }])

  await tap(dialog(page, 'A1'), '结账')
  const pay = dialog(page, '结账').getByLabel('付款')
  const amount = pay.getByLabel('请输入现金')
  await expect(amount).toBeFocused()
  // of two pads only the one that is pressed stays
  await tap(dialog(page, '结账'), '数字键盘')
  await expect(page.getByLabel('小数点')).toHaveCount(2)
  await key(pay, '500')
  await expect(page.getByLabel('小数点').filter({ visible: true })).toHaveCount(1)
  await expect(amount).toHaveValue('500')
  await key(pay, ['退格'])
  await expect(amount).toHaveValue('50')
  // the whole figure is marked, wherever it is touched, and however often
  for (const x of [230, 265]) await amount.tap({ position: { x, y: 12 } })
  await key(pay, '200')
  await expect(pay).toContainText('找零:80.00')
  await tap(dialog(page, '结账'), '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  const [save] = await shop.calls('Tea/SaveBill')
  expect(JSON.parse(save!.paytypes)).toMatchObject([{ paytype: 0, payValue: 200, realValue: 120 }])
})

test('of goods that are kept without a password, as many are handed out as a finger enters', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/deposit2')
  await tap(page.getByRole('row', { name: /陈年普洱饼/ }), '取货')
  const taking = dialog(page, '取货')
  await tap(taking, '数字键盘')
  await key(page, '2')
  await tap(taking, '确认领取')
  await expect(toast(page, '领取成功')).toBeVisible()
  expect(await shop.calls('deposit/deliverreceive')).toMatchObject([{ recieveqty: 2 }])
})
