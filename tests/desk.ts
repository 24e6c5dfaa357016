import type { Page } from '@playwright/test'
import type { Ask, Endpoints } from '../contract'
import { expect, login, type Account } from './shop'

/** What another desk of the shop does, with this one's session; gives the result. */
export async function elsewhere<Path extends keyof Endpoints>(page: Page, path: Path, data: Ask<Path>) {
  const token = await page.evaluate(() => sessionStorage.getItem('SessionKey'))
  const answer = await page.request.post(`api/${path}`, { data, headers: { Authorization: `Bearer ${token}` } })
  const body = await answer.json()
  expect(body).toMatchObject({ code: '1' })
  return body.result as Extract<Endpoints[Path]['answer'], { code: '1' }>['result']
}

/** The rows of the board by the names of their rooms. */
export async function roomsOf(page: Page) {
  const categories = await elsewhere(page, 'Default/GetRoom', { state: -1, catetype: 0 })
  return new Map(categories.flatMap(({ rooms }) => rooms.map(room => [room.roomname, room])))
}

/** Logs in, until the hub tells this desk what changes. */
export async function comeToDesk(page: Page, account?: Account) {
  const hub = page.waitForEvent('websocket', socket => socket.url().includes('/Tea'))
  const isJoined = hub.then(socket =>
    socket.waitForEvent('framesent', ({ payload }) => String(payload).includes('JoinGroup'))
  )
  await login(page, account)
  await isJoined
}
