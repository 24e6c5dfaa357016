import { runningPause } from '../books/bills'
import { deleteMember, register } from '../books/members'
import { merge, modify, unmerge } from '../books/tables'
import type { Deed } from '../visit'
import { passingVisits } from './visits'

/** What was entered wrongly and put right: a bill's guests, the wrong table in a merge. */
export function correctBills(deed: Deed) {
  const [one, other] = passingVisits(deed.shop).filter(bill => !bill.merged.length && !bill.stop && !runningPause(bill))
  if (!one) return
  const { peoples, memo, opuser, segments } = one
  modify(deed, one.Id, { peoples: peoples + 1, memo, opuser, rule: segments.at(-1)!.rule.Id })
  if (!other) return
  merge(deed, one.roomid, [other.roomid])
  unmerge(deed, one.roomid, other.Id)
}

/** Somebody who has a card already got a second one. */
export const dropSecondCard = (deed: Deed) =>
  deleteMember(deed, register(deed, { CardName: '王清和', Mobile: '13900002001', Level: 1 }))
