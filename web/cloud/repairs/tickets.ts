import type { RepairRating, RepairTicket } from '../../../contract'
import type { Tone } from '../../shared/list/columns'

/** The newest tickets, of every kind. */
export const askedTickets = { page: 1, rows: 20, CatelogId: 0, searchKey: '' } as const

export const cancelled = 5

/** What stands at the end of a ticket, and what the shop can do with it. */
const states: Record<number, { text: string; tone: Tone; may?: 'cancel' | 'rate' }> = {
  0: { text: '未受理', tone: 'danger', may: 'cancel' },
  1: { text: '维修中', tone: 'warn' },
  2: { text: '已完成', tone: 'info', may: 'rate' },
  3: { text: '已完成', tone: 'info' },
  [cancelled]: { text: '已取消', tone: 'warn' }
}
export const stateOf = ({ State }: RepairTicket) => states[State]

/** The tickets of each tab, by their state. */
export const tabs: { label: string; states?: number[] }[] = [
  { label: '全部工单' },
  { label: '维修中', states: [1] },
  { label: '未受理', states: [0] },
  { label: '已完成', states: [2, 3] }
]

/** What the rating of a ticket begins with. */
export const ratingOf = ({ Id, Score, RepairsMoney, Pingjia }: RepairTicket): RepairRating => ({
  Id,
  Score: Score ?? 0,
  RepairsMoney: RepairsMoney ?? '',
  Pingjia: Pingjia ?? ''
})
