import type { KitchenTicketRequest } from '../../../contract'
import { jsonText } from '../../core/json'
import { notice } from '../../core/say'
import { session } from '../../core/session'
import { grouped } from '../list/groups'

/*
 * A desk's order is printed by the desks that hear of it through the hub, the one that has sent it among them. Where it
 * doesn't come back, or its printers can't be read or refuse, the kitchen may know nothing of it: a notice names its table.
 */

type Order = Pick<KitchenTicketRequest, 'roomid' | 'goodlist'>

/** A ticket that this desk has not printed, as far as it knows. */
interface Missing extends Partial<Order> {
  table: string
  /** The cloud printer that has not taken it. */
  printer?: string
  /** The line to the hub was lost meanwhile. */
  isCut?: boolean
  /** It has come back, and is on its way to a printer: a reload would lose it there. */
  isHere?: boolean
  /** It should have come back by now. */
  isLate?: boolean
  /** The notice names it. */
  isTold?: boolean
}

interface Kept {
  /** Some servers leave out the desk that has sent an order: none is missed before one has come back. */
  comesBack: boolean
  tickets: Missing[]
}

/** In ms: how soon an order comes back at the latest, and how long somebody waits at the table before they ask. */
const PATIENCE = 10_000
const FORGOTTEN = 10 * 60_000

/** Nothing while nobody is logged in. A reload goes on with it. */
let kept: Kept | undefined
let shown: ReturnType<typeof notice> | undefined

function keep(given: Partial<Kept>) {
  if (!kept) return
  Object.assign(kept, given)
  session.set('ql-kitchen', JSON.stringify(kept))
}

const without = (ticket: Missing) => kept?.tickets.filter(each => each !== ticket)

function textOf(tickets: readonly Missing[]) {
  const parts = [...grouped(tickets, ({ printer = '' }) => printer)].map(([printer, missing]) => {
    const cause = missing.every(({ isCut }) => isCut) ? '与服务器的连接中断，' : ''
    const who = printer ? `云打印机“${printer}”可能` : `${cause}这台电脑`
    return `${who}没有打印${[...new Set(missing.map(({ table }) => table))].join('、')}的点单小票`
  })
  return `${parts.join('；')}，请向后厨确认是否收到。`
}

/** Another desk may have printed them: only the kitchen knows. */
function show() {
  const old = shown
  shown = undefined
  old?.close()
  const told = kept?.tickets.filter(({ isTold }) => isTold) ?? []
  if (!told.length) return
  const mine = notice({
    title: '厨房小票可能没有打印',
    message: textOf(told),
    type: 'warning',
    duration: 0,
    held: true,
    onClose() {
      // one that makes room for the next has been read by nobody
      if (shown !== mine) return
      shown = undefined
      keep({ tickets: kept?.tickets.filter(({ isTold }) => !isTold) })
    }
  })
  shown = mine
}

function tellLate() {
  const late = kept?.comesBack ? kept.tickets.filter(({ isLate, isTold, isHere }) => isLate && !isTold && !isHere) : []
  if (!late.length) return
  for (const ticket of late) ticket.isTold = true
  keep({})
  show()
}

function awaitReturn(ticket: Missing) {
  setTimeout(() => {
    ticket.isLate = true
    tellLate()
  }, PATIENCE)
  setTimeout(() => ticket.isTold || keep({ tickets: without(ticket) }), FORGOTTEN)
}

/** Begins with the login, or where a reload has broken off; what it gives ends it with the login. */
export function watchKitchen() {
  kept = jsonText<Kept>(session.get('ql-kitchen'), { comesBack: false, tickets: [] })
  for (const ticket of kept.tickets) if (ticket.isHere) Object.assign(ticket, { isHere: false, isTold: true })
  kept.tickets.filter(({ isTold }) => !isTold).forEach(awaitReturn)
  show()
  return () => {
    kept = undefined
    show()
  }
}

/** An order goes to the kitchen. A desk that hears nothing at this moment won't print it. */
export function awaitOrder(order: Order & { table: string }, hearsHub: boolean) {
  if (!kept) return
  if (!hearsHub) return tellUnprinted({ ...order, isCut: true })
  const ticket = { ...order }
  keep({ tickets: [...kept.tickets, ticket] })
  awaitReturn(ticket)
}

/** The hub has brought an order. Were it late: the notice no longer names it. What it gives is called once it is printed. */
export function takeOrder({ roomid, goodlist }: Order) {
  const isMeant = (each: Missing) => each.goodlist === goodlist && String(each.roomid) === String(roomid)
  const ticket = kept?.tickets.findLast(each => !each.isHere && isMeant(each))
  if (!ticket) return () => {}
  const { isTold } = ticket
  Object.assign(ticket, { isHere: true, isTold: false })
  // one that comes late may be another desk's, which has ordered the same for this table
  keep({ comesBack: kept!.comesBack || !ticket.isLate })
  if (isTold) show()
  tellLate()
  return () => keep({ tickets: without(ticket) })
}

export function loseLine() {
  for (const ticket of kept?.tickets ?? []) if (!ticket.isTold && !ticket.isHere) ticket.isCut = true
  keep({})
}

export function tellUnprinted(ticket: Missing) {
  if (!kept) return
  keep({ tickets: [...kept.tickets, { ...ticket, isTold: true }] })
  show()
}
