/*
 * Queues coupons for regular members, prints and issues more, and takes some back. Members and
 * coupons are looked up only when `play` runs an entry, so each sees what earlier entries left.
 */
import { coupons, giveCoupon, issueCoupons, printCoupons, revokeCoupon } from '../books/coupons'
import { memberOf } from '../books/members'
import type { Diary } from './diary'
import { regularOf } from './people'

const day = 24 * 60

/** Coupons that were given by hand in these weeks, and a few that were taken back. */
export function noteCoupons({ shop, note }: Diary, start: Date, by: number) {
  const give = (after: number, definition: number, number: number) =>
    note(start, after * day + 14 * 60, by, deed =>
      giveCoupon(deed, memberOf(shop, regularOf(shop, number))!, definition)
    )
  note(start, 0, by, deed => printCoupons(deed, 8, 20))
  for (let index = 0; index < 6; index++) {
    give(2 + index, 7, index * 2)
    give(4 + index * 5, 8, index * 3 + 1)
    give(6 + index * 4, 9, index * 4 + 2)
    give(8 + index * 5, 6, index * 5)
  }
  for (const [after, definition] of [
    [12, 9],
    [20, 8],
    [33, 6],
    [40, 1]
  ] as const)
    note(start, after * day + 16 * 60, by, deed => {
      // The last match still in state 2 is taken back, or none. For definition 6 the last gift is
      // on day 33 at 14:00, two hours before this.
      const held = coupons(shop).findLast(coupon => coupon.definition.Id === definition && coupon.StateType === 2)
      if (held) revokeCoupon(deed, held)
    })
  note(start, 39 * day, by, deed => issueCoupons(deed, 9, false))
}
