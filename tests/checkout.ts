import type { Locator, Page } from '@playwright/test'
import { scan } from './bills'
import { card, dialog as dialogOf, expect, press } from './shop'

/** Opens a room's bill and its checkout. */
export async function checkOut(page: Page, room: string) {
  await card(page, room).click()
  await press(dialogOf(page, room), '结账')
  const dialog = dialogOf(page, '结账')
  await expect(dialog.getByLabel('付款')).toBeVisible()
  return dialog
}

export const due = (dialog: Locator) => dialog.getByLabel('付款').locator('strong')
export const yuanDue = async (dialog: Locator) => Number.parseFloat(await due(dialog).innerText())
export const settle = (dialog: Locator, name = '结账') => dialog.getByRole('button', { name, exact: true }).click()
export const success = (page: Page) => page.getByRole('dialog', { name: '结账成功' })

export async function payBy(dialog: Locator, type: string, amount: string) {
  await dialog.getByRole('button', { name: type }).click()
  await dialog.getByLabel('付款').getByRole('textbox').fill(amount)
}

export async function payByPhone(page: Page, dialog: Locator, code: string) {
  await dialog.getByRole('button', { name: '微信' }).click()
  const answered = page.waitForResponse('**/api/Tea/ScanningMemeber')
  await scan(page, code)
  await answered
}
