import { expect, test as base, type Locator, type Page, type Route } from '@playwright/test'
import type { Ask, Endpoints, HubPushes, Result } from '../contract'
import type { Shape } from '../stand-ins/server/control'

export { expect }

const firstPort = Number(process.env.PORT) || 5173

/** The demo shop behind the page, steered from outside. */
export interface DemoShop {
  reset(): Promise<unknown>
  /** The hub pushes this to every desk. */
  push<Method extends keyof HubPushes>(method: Method, payload: HubPushes[Method]): Promise<unknown>
  /** Shapes the next answer of an endpoint; called twice, the next two. */
  next(endpoint: keyof Endpoints, shape: Shape): Promise<unknown>
  /** Plays what happens while somebody watches: a call from a table, what is decided outside the shop. */
  scene(name: string): Promise<unknown>
  /** Cuts the hub's connections, as a lost network does. */
  drop(): Promise<unknown>
  /** Moves the shop's time on. */
  clock(minutes: number): Promise<unknown>
  /** The bodies that an endpoint has received, oldest first. */
  calls<Path extends keyof Endpoints>(endpoint: Path): Promise<Ask<Path>[]>
}

/** Playwright's test with a demo shop that every test finds as it was at the start, and pages without faults. */
export const test = base.extend<{ shop: DemoShop; faults: string[] }>({
  faults: [
    async ({ context }, use) => {
      const faults: string[] = []
      context.on('weberror', fault => void faults.push(String(fault.error())))
      await use(faults)
      expect(faults, 'what no page has expected').toEqual([])
    },
    { auto: true }
  ],
  baseURL: ({}, use, { parallelIndex }) => use(`http://localhost:${firstPort + parallelIndex}/`),
  shop: [
    async ({ request }, use) => {
      const steer = async (name: string, data: object = {}) => (await request.post(`stand-in/${name}`, { data })).json()
      const shop: DemoShop = {
        reset: () => steer('reset'),
        push: (method, payload) => steer('push', { method, arguments: [payload] }),
        next: (endpoint, shape) => steer('next', { endpoint, ...shape }),
        scene: name => steer('scene', { name }),
        drop: () => steer('drop'),
        clock: minutes => steer('clock', { minutes }),
        calls: async endpoint => (await request.get('stand-in/calls', { params: { endpoint } })).json()
      }
      await shop.reset()
      await use(shop)
    },
    { auto: true }
  ]
})

export type Account = 'boss' | 'cashier' | 'ware' | 'lead' | 'longjing'

const noAnnouncement = (page: Page) =>
  page.request.post('stand-in/next', {
    data: { endpoint: 'Announce/GetList', body: { code: '1', result: { rows: [] } } }
  })

/** The window is closed and opened again, in the same login. */
export async function restart(page: Page) {
  await noAnnouncement(page)
  await page.reload()
}

/** Stops the page's clock. It goes on until the first try has stopped it, which may ask for a time that is over by then. */
export const stopClock = (page: Page) =>
  expect(async () => {
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 100))
  }).toPass({ intervals: [0] })

/** Logs in by the form, into the account's first shop. No announcement stands in the way afterwards. */
export async function login(page: Page, account: Account = 'boss') {
  await noAnnouncement(page)
  await page.goto('#/login')
  await page.getByLabel('账号', { exact: true }).fill(account)
  await page.getByLabel('密码', { exact: true }).fill('demo1234')
  await page.getByRole('button', { name: '进入收银' }).click()
  if (account === 'boss') await page.getByRole('button', { name: '湖滨店' }).click()
  await page.waitForURL(url => !url.hash.startsWith('#/login'))
}

/** The desk hears the hub, by a message that came through it. */
export async function hears(page: Page, shop: DemoShop) {
  await shop.push('BaoxiuMsg', 2)
  await expect(page.getByText('维修单已完成')).toBeVisible()
}

/**
 * The hub alone is lost: its tries to connect are refused until the answer is called. The route stays: one that ends
 * leaves a try hanging that is under way at that moment.
 */
export async function loseHub(page: Page, shop: DemoShop) {
  await hears(page, shop)
  let isLost = true
  await page.route('**/Tea/negotiate*', route => (isLost ? route.abort() : route.continue()))
  await shop.drop()
  await expect(toast(page, '服务器已断开')).toBeVisible()
  return () => void (isLost = false)
}

/** What the server answers this window's operator beside the page: another desk that does something, or a look behind. */
export async function ask<Path extends keyof Endpoints>(page: Page, path: Path, data: Ask<Path>) {
  const token = await page.evaluate(() => sessionStorage.getItem('SessionKey'))
  const answer = await page.request.post(`api/${path}`, { data, headers: { Authorization: `Bearer ${token}` } })
  const body = await answer.json()
  expect(body).toMatchObject({ code: '1' })
  return body.result as Result<Path>
}

/**
 * The next request to this address fares as `meet` says, all later ones as usual. The route stays: one that ends with
 * its request (`times: 1`) leaves those hanging that are under way at that moment, now and then its own too.
 */
export async function meetNext(page: Page, path: keyof Endpoints, meet: (route: Route) => Promise<unknown>) {
  let isMet = false
  await page.route(`**/api/${path}`, async route => {
    if (isMet) return route.fallback()
    isMet = true
    await meet(route)
  })
}

/** The next request to this address is carried out, and its answer never comes, or something else `instead`. */
export const loseAnswer = (page: Page, path: keyof Endpoints, instead?: string) =>
  meetNext(page, path, async route => {
    await route.fetch()
    await (instead === undefined ? route.abort() : route.fulfill({ body: instead }))
  })

/** A room of the board. */
export const card = (page: Page, name: string) =>
  page.locator('.room-card').filter({ has: page.getByText(name, { exact: true }) })

/** The dialog with this word in its title: "A1" finds "临湖散座-A1", "结账" finds no "结账成功". */
export const dialog = (page: Page, word: string) =>
  page.getByRole('dialog', { name: new RegExp(`(^|[\\s-])${word}(\\s|$)`) })

/** Presses a button; of several with this name the one that lies on top. */
export const press = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).last().click()

/** Chooses from the list of a field. */
export async function choose(within: Page | Locator, name: string, option: string) {
  const field = within.getByRole('combobox', { name, exact: true }).last()
  // what is chosen lies over the field
  await field.click({ force: true })
  // the list of another field may still be closing
  const page = 'goto' in within ? within : within.page()
  const list = page.locator(`[id="${await field.getAttribute('aria-controls')}"]`)
  await list.getByRole('option', { name: option, exact: true }).click()
  // while it closes it may lie over the next field
  await expect(list).toBeHidden()
}

/** A brief message at the top of the window. */
export const toast = (page: Page, text: string | RegExp) => page.getByRole('alert').filter({ hasText: text })

/** A scanner that types: its keys bear its own times, however busy this machine is. */
export async function scanKeys(page: Page, code: string) {
  const keyboard = await page.context().newCDPSession(page)
  const start = Date.now() / 1000
  await Promise.all(
    [...code].map((character, at) => {
      const [key, text] = character === '\n' ? ['Enter', '\r'] : [character, character]
      const timestamp = start + at / 100
      return keyboard.send('Input.dispatchKeyEvent', { type: 'keyDown', key, text, timestamp })
    })
  )
  await keyboard.detach()
  // what a hand does next comes behind the last key
  await page.waitForTimeout(code.length * 10)
}
