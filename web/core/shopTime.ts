import { onScopeDispose } from 'vue'
import { formatDate, readDate } from './dates'
import { post } from './requests'

/** How far the server's clock is ahead of this computer's, in milliseconds; nothing before it was read. */
let ahead: number | undefined

/** What the shop's clock showed at a moment of this computer's: the server's records tell that time. */
export const shopTimeAt = (moment: number) => new Date(moment + (ahead ?? 0))

/** What the shop's clock shows. Guests pay by it, so the desk's own, which may go wrong, decides nothing. */
export const shopNow = () => shopTimeAt(Date.now())

/**
 * Whether a time has come. The shop's clock is known to the second only, and nothing is drawn again for one: what the
 * server has noted right now may seem to lie ahead.
 */
export const hasCome = (time: string | undefined, now = shopNow()) => readDate(time).getTime() - now.getTime() < 2000

/**
 * For a page that tells of today and may stay open overnight: reads it again with each full hour. Any of them may end the
 * shop's day, and not everybody may ask which one does.
 */
export function everyHour(read: () => unknown) {
  const hour = () => formatDate('YYYY-mm-dd HH', shopNow())
  let last = hour()
  const clock = setInterval(() => {
    if (last === hour()) return
    last = hour()
    void read()
  }, 60_000)
  onScopeDispose(() => clearInterval(clock))
}

/** Asks for the server's time and sets `shopNow()` by it. The board does so with every load and every minute. */
export async function readShopTime() {
  const asked = Date.now()
  const answer = await post('Default/getServiceTime')
  const read = Date.now()
  const time = readDate(answer.code === '1' ? answer.result : undefined).getTime()
  // It tells whole seconds, of some moment between the two. What agrees with that stays: a clock that is set back, were
  // it by a second, would undo what has just come about.
  const least = time - read
  const most = time + 1000 - asked
  if (time && !(ahead !== undefined && ahead >= least && ahead <= most)) ahead = least
  return answer
}
