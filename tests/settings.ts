import type { Page } from '@playwright/test'
import { login } from './shop'

export async function openSettings(page: Page) {
  await login(page)
  await page.goto('#/setting')
}

/** A tile by the beginning of its name: some have a second line. */
export const tile = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) })
