import type { Page } from '@playwright/test'
import { ask, login, type Account } from './shop'

/** The rows of the board by the names of their rooms. */
export async function roomsOf(page: Page) {
  const categories = await ask(page, 'Default/GetRoom', { state: -1, catetype: 0 })
  return new Map(categories.flatMap(({ rooms }) => rooms.map(room => [room.roomname, room])))
}

/** Logs in, until the hub tells this desk what changes. */
export async function comeToDesk(page: Page, account?: Account) {
  const hub = page.waitForEvent('websocket', socket => socket.url().includes('/Tea'))
  // the hub answers the call that joins the desk to its shop
  const isJoined = hub.then(socket =>
    socket.waitForEvent('framereceived', ({ payload }) => String(payload).includes('"type":3'))
  )
  await login(page, account)
  await isJoined
}
