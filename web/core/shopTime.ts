import { readDate } from './dates'
import { post } from './requests'

/** How far the server's clock is ahead of this computer's, in milliseconds. */
let ahead = 0

/** What the shop's clock shows. Guests pay by it, so the desk's own, which may go wrong, decides nothing. */
export const shopNow = () => new Date(Date.now() + ahead)

/** Asks for the server's time and sets `shopNow()` by it. The board does so with every load and every minute. */
export async function readShopTime() {
  const asked = Date.now()
  const answer = await post('Default/getServiceTime')
  const read = Date.now()
  const time = readDate(answer.code === '1' ? answer.result : undefined).getTime()
  // an answer that was long on its way tells of some moment between the two
  if (time) ahead = time - (asked + read) / 2
  return answer
}
