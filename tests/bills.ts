import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { expect, type DemoShop } from './shop'

type Path = keyof Endpoints

/** What the shop answers the operator of this window. */
export const ask = <Asked extends Path>(page: Page, path: Asked, body: Endpoints[Asked]['ask']) =>
  page.evaluate(
    async ([path, body]) => {
      const headers = {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${sessionStorage.getItem('SessionKey')}`
      }
      const answer = await fetch(`/api/${path}`, { method: 'POST', headers, body: JSON.stringify(body) })
      return ((await answer.json()) as { result: unknown }).result
    },
    [path, body] as const
  ) as Promise<Extract<Endpoints[Asked]['answer'], { code: '1' }>['result']>

export const detailOf = (page: Page, id: number) => ask(page, 'Tea/GetRoom_Bill_ById', { id })

/** The next request to this address is carried out, and its answer never comes. */
export const loseAnswer = (page: Page, path: Path) =>
  page.route(
    `**/api/${path}`,
    async route => {
      await route.fetch()
      await route.abort()
    },
    { times: 1 }
  )

/** The customer's phone is held under the scanner. */
export async function scan(page: Page, code: string) {
  await page.getByPlaceholder('请输入条形码').fill(code)
  await page.keyboard.press('Enter')
}

/** The customer takes so many queries to confirm; the page's clock has to be installed. */
export async function confirm(page: Page, shop: DemoShop, queries: number) {
  const asked = async () => (await shop.calls('Tea/tradequery')).length
  for (let sent = await asked(); sent < queries;) {
    await page.clock.runFor(6000)
    await expect.poll(asked).toBeGreaterThan(sent)
    sent = await asked()
  }
}
