import type { Page } from '@playwright/test'
import { ask, expect, type DemoShop } from './shop'

export const detailOf = (page: Page, id: number) => ask(page, 'Tea/GetRoom_Bill_ById', { id })

/** The customer's phone is held under the scanner. */
export async function scan(page: Page, code: string) {
  await page.getByPlaceholder('请输入条形码').fill(code)
  await page.keyboard.press('Enter')
}

/** The customer takes so many queries to confirm; the page's clock has to be installed. */
export async function confirm(page: Page, shop: DemoShop, queries: number) {
  const asked = async () => (await shop.calls('Tea/tradequery')).length
  for (let sent = await asked(); sent < queries; sent = await asked()) {
    await expect(async () => {
      // the page begins to count once the answer before is there
      await page.clock.runFor(6000)
      await expect.poll(asked, { timeout: 2000 }).toBeGreaterThan(sent)
    }).toPass()
  }
}

/** What nobody may miss: in the column of notices, or in the line below an open dialog. */
export const held = (page: Page, text: string | RegExp) =>
  page.locator('.notice:visible, .held-notice').filter({ hasText: text })
