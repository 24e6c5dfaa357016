/*
 * Keeps a shop's repair tickets and moves them through their states: 0 waiting, 1 running, 2
 * repaired, 3 rated, or from 0 to 5 when cancelled. The shop reports, cancels and rates single
 * tickets, while acceptRepairs and finishRepairs move all tickets of one state together. A ticket
 * must be accepted and then finished before it can be rated.
 */
import type { RepairRating, RepairTicket } from '../../../contract'
import { timeText } from '../clock'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { roomOf } from './rooms'

/** Faults that the shop has reported to the service that repairs its devices. */

const [waiting, running, repaired, rated, cancelled] = [0, 1, 2, 3, 5]

export const repairs = kept((): RepairTicket[] => [])

/**
 * An id that arrives as text still matches, since it is made a number before the strict
 * comparison.
 */
const ticketOf = (shop: Shop, id: number) => repairs(shop).find(({ Id }) => Id === Number(id)) ?? refuse('维修单不存在')

export function reportFault(
  { shop, at }: Deed,
  { roomid, by, problem }: { roomid: number; by: string; problem: string }
): RepairTicket {
  if (!problem) refuse('请描述问题')
  const { name, category } = roomOf(shop, roomid)
  // The ticket takes the names as text, so renaming the room later doesn't change it. Both checks
  // come first, so a refused report uses up no number.
  const ticket: RepairTicket = {
    Id: nextId(),
    catename: category.name,
    roomname: name,
    CreateTime: timeText(at),
    Baoxiuren: by,
    Problemdescription: problem,
    State: waiting!,
    Score: null,
    RepairsMoney: null,
    Pingjia: null
  }
  repairs(shop).push(ticket)
  return ticket
}

export function cancelRepair({ shop }: Deed, id: number) {
  const ticket = ticketOf(shop, id)
  // Whatever is neither waiting nor cancelled gets the second message, even a ticket that is
  // already repaired or rated.
  if (ticket.State !== waiting) refuse(ticket.State === cancelled ? '报修已经取消' : '维修单已受理，不能取消')
  ticket.State = cancelled!
}

export function rateRepair({ shop }: Deed, { Id, Score, RepairsMoney, Pingjia }: RepairRating) {
  const ticket = ticketOf(shop, Id)
  if (ticket.State !== repaired) refuse(ticket.State === rated ? '维修单已经评价' : '维修单尚未完成')
  // The state changes along with the rating, which is why a second rating is refused.
  Object.assign(ticket, { Score, RepairsMoney, Pingjia, State: rated })
}

/** What the service does with the tickets of one state; false when there are none. */
function moveAll(shop: Shop, from: number, to: number) {
  const tickets = repairs(shop).filter(({ State }) => State === from)
  for (const ticket of tickets) ticket.State = to
  return tickets.length > 0
}
export const acceptRepairs = ({ shop }: Pick<Deed, 'shop'>) => moveAll(shop, waiting!, running!)
/**
 * Takes only running tickets: one that still waits stays at 0 until acceptRepairs has moved it to
 * 1.
 */
export const finishRepairs = ({ shop }: Pick<Deed, 'shop'>) => moveAll(shop, running!, repaired!)
