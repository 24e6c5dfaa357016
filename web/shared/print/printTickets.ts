import type { TicketPrinterRow } from '../../../contract'
import { quietly } from '../../core/accepted'
import { formatDate } from '../../core/dates'
import { post } from '../../core/requests'
import { shopNow } from '../../core/shopTime'
import OrderTicket from './OrderTicket.vue'
import { drawn, printSilently } from './print'
import { serialOf, ticketsOf, ticketText, type Ticket, type TicketLine } from './tickets'

export const ticketTime = () => formatDate('YYYY-mm-dd HH:MM:SS', shopNow())

/** Prints kitchen tickets on the printers that serve the goods. Goods without a printer get none. */
export async function printTickets(
  kind: Ticket['kind'],
  table: string,
  lines: TicketLine[],
  goodids: string,
  keyOf: (row: TicketPrinterRow) => string
) {
  if (!lines.length) return
  const rows = await quietly(post('Printer/getPrintGoods', { goodids }))
  if (!rows) return
  const time = ticketTime()
  for (const { lines: served, printers } of ticketsOf(rows, lines, keyOf)) {
    const ticket = { kind, table, time, lines: served }
    for (const printer of printers) {
      const sn = serialOf(printer)
      if (sn) void post('Printer/print', { sn, content: ticketText(ticket) }).catch(() => {})
      else void printHere(ticket, printer.printname)
    }
  }
}

function printHere(ticket: Ticket, printname: string) {
  const paper = drawn(OrderTicket, { ticket })
  return printSilently('PrinterModel', paper.element, printname).finally(paper.drop)
}
