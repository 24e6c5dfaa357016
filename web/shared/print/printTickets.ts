import type { TicketPrinterRow } from '../../../contract'
import { ofThisLogin, resultOf } from '../../core/accepted'
import { formatDate } from '../../core/dates'
import { post, RequestFailure } from '../../core/requests'
import { shopNow } from '../../core/shopTime'
import { tellUnprinted } from './kitchen'
import OrderTicket from './OrderTicket.vue'
import { drawn, printSilently } from './print'
import { serialOf, ticketsOf, ticketText, type Ticket, type TicketLine } from './tickets'

export const ticketTime = () => formatDate('YYYY-mm-dd HH:MM:SS', shopNow())

/** In ms: a ticket that comes later is of no use to the kitchen. */
const timeout = 30_000

/** Which printers serve the goods. This only reads: asked twice, it prints nothing twice. */
function printersOf(goodids: string) {
  const read = () => resultOf(post('Printer/getPrintGoods', { goodids }, { timeout }))
  return ofThisLogin(
    read().catch(async () => {
      await new Promise(resolve => setTimeout(resolve, 1000))
      return read()
    })
  )
}

/** Names the table whose ticket has failed. With the end of a login, its tickets are nobody's any more. */
const telling =
  ({ kind, table }: Pick<Ticket, 'kind' | 'table'>, printer?: string) =>
  ({ status }: RequestFailure) => {
    if (status !== 401) tellUnprinted({ table: kind === '取消点单' ? `${table}（取消）` : table, printer })
  }

/** Prints kitchen tickets on the printers that serve the goods. Goods without a printer get none. */
export async function printTickets(
  kind: Ticket['kind'],
  table: string,
  lines: TicketLine[],
  goodids: string,
  keyOf: (row: TicketPrinterRow) => string
) {
  if (!lines.length) return
  const rows = await printersOf(goodids).catch(telling({ kind, table }))
  if (!rows) return
  const time = ticketTime()
  for (const { lines: served, printers } of ticketsOf(rows, lines, keyOf)) {
    const ticket = { kind, table, time, lines: served }
    for (const printer of printers) {
      const sn = serialOf(printer)
      if (sn) void printThere(sn, ticketText(ticket)).catch(telling(ticket, printer.printname || printer.name))
      else void printHere(ticket, printer.printname)
    }
  }
}

async function printThere(sn: string, content: string) {
  const answer = await ofThisLogin(post('Printer/print', { sn, content }, { timeout }))
  // whatever else this service says, it has taken the ticket
  if (answer.code === '0') throw new RequestFailure(200, answer)
}

function printHere(ticket: Ticket, printname: string) {
  const paper = drawn(OrderTicket, { ticket })
  return printSilently('PrinterModel', paper.element, printname).finally(paper.drop)
}
