import type { Page, WebSocket } from '@playwright/test'
import { ask, dialog, expect, login, press, type Account } from './shop'

/** The rows of the board by the names of their rooms. */
export async function roomsOf(page: Page) {
  const categories = await ask(page, 'Default/GetRoom', { state: -1, catetype: 0 })
  return new Map(categories.flatMap(({ rooms }) => rooms.map(room => [room.roomname, room])))
}

/** Logs in, until the hub tells this desk what changes. */
export async function comeToDesk(page: Page, account?: Account) {
  // whoever was logged in here before may still be about to leave the hub
  const joined = new Set<WebSocket>()
  page.on('websocket', socket =>
    // it answers the call that joins the desk to its shop
    socket.on('framereceived', ({ payload }) => void (String(payload).includes('"type":3') && joined.add(socket)))
  )
  await login(page, account)
  await expect.poll(() => [...joined].some(socket => !socket.isClosed())).toBe(true)
}

/** Sells two of "绿豆酥" for 32 yuan in cash, to nobody's room. */
export async function sellCakes(page: Page) {
  await page.goto('#/index3')
  await press(page, '商品销售')
  const sale = dialog(page, '商品销售')
  await press(sale, '添加绿豆酥')
  await press(sale, '添加绿豆酥')
  await press(sale, '点单完成')
  await dialog(page, '消费结账').getByLabel('请输入现金').fill('32')
  await press(dialog(page, '消费结账'), '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
}
