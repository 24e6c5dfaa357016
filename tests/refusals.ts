import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { expect, login, test, toast, type DemoShop } from './shop'

/** What is refused, where it is sent, and how; the attempt gives what has to be there afterwards as it was typed. */
export type Refusal = [
  endpoint: keyof Endpoints,
  address: string,
  attempt: (page: Page, shop: DemoShop) => Promise<() => Promise<void>>,
  body?: object
]

export const reason = '稍后再试'
/** The forms in which the server refuses beside a plain code of 0. */
export const nested = { code: '1', result: { status: 0, msg: reason } }
export const below0 = { code: '-1', result: reason }

/** Each refusal is told, and nothing is lost by it. */
export function testRefusals(refusals: readonly Refusal[]) {
  for (const [endpoint, address, attempt, body = nested] of refusals)
    test(`${endpoint} refused with ${JSON.stringify(body)} is told, and what was typed stays`, async ({
      page,
      shop
    }) => {
      await login(page)
      await shop.next(endpoint, { body })
      await page.goto(`#/${address}`)
      const stays = await attempt(page, shop)
      await expect(toast(page, reason)).toBeVisible()
      await stays()
    })
}
