import { onScopeDispose } from 'vue'
import { formatDate, readDate } from './dates'
import { post } from './requests'

/** How far the server's clock is ahead of this computer's, in milliseconds; nothing before it was read. */
let ahead: number | undefined
/** What the shop's clock showed when the page began. From then on a clock runs that nobody can set. */
let began = -Infinity

/** How this computer's clock is set against that one, zone and all. */
const setting = () => Date.now() - performance.now() - new Date().getTimezoneOffset() * 60_000
/** The same when `ahead` was found for sure. */
let foundBy = NaN
/** In ms. The two drift apart by as much in some hours. */
const DRIFT = 500
const isSetSince = (before: number) => !(Math.abs(setting() - before) <= DRIFT)

/**
 * What the shop's clock shows. Guests pay by it, so the desk's own, which may go wrong, decides nothing. The other one may
 * stand still while the computer sleeps; where it is further on, the desk's was set back.
 */
export const shopNow = () => new Date(Math.max(Date.now() + (ahead ?? 0), performance.now() + began))

/** What it showed at a moment of this computer's: the server's records tell that time. */
export const shopTimeAt = (moment: number) => new Date(shopNow().getTime() + moment - Date.now())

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

/** In ms. */
const PROMPT = 2000

/** Asks for the server's time and sets `shopNow()` by it. The board does so with every load and every minute. */
export async function readShopTime() {
  const asked = Date.now()
  const askedBy = setting()
  // a line that has died unnoticed, while the computer slept, would keep the next one waiting
  const answer = await post('Default/getServiceTime', undefined, { timeout: 30_000 })
  const read = Date.now()
  const time = readDate(answer.code === '1' ? answer.result : undefined).getTime()
  // by a clock that was set meanwhile nobody can tell when the answer was given
  if (!time || isSetSince(askedBy)) return answer
  // It tells whole seconds, of some moment between the two. What agrees with that stays: a clock that is set back, were
  // it by a second, would undo what has just come about.
  const least = time - read
  const most = time + 1000 - asked
  if (!(ahead !== undefined && ahead >= least && ahead <= most)) ahead = least
  began = Date.now() + ahead - performance.now()
  // one that was long under way may be as much behind
  if (read - asked < PROMPT) foundBy = setting()
  return answer
}

/** In ms. A server that doesn't tell is not asked more often. */
const ASKED_AGAIN = 5000

/**
 * Keeps `shopNow()` right as long as whoever calls this is shown. It is read again whenever this computer's clock has
 * gone another way than time itself: it was set, or the computer has slept. Ends with the first answer, or without one.
 */
export async function keepShopTime() {
  // read anew for each login
  foundBy = NaN
  let isAsking = false
  let next = 0
  async function look() {
    if (isAsking || !isSetSince(foundBy) || performance.now() < next) return
    isAsking = true
    await readShopTime().catch(() => {})
    isAsking = false
    next = isSetSince(foundBy) ? performance.now() + ASKED_AGAIN : 0
  }
  const clock = setInterval(() => void look(), 1000)
  onScopeDispose(() => clearInterval(clock))
  await look()
}
