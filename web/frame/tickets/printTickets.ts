import type { OrderedGoods, ScanOrder, TicketPrinterRow } from '../../../contract'
import { dateFtt } from '../../core/dates'
import { toFixedall } from '../../core/money'
import { post } from '../../core/requests'
import { drawn, printSilently } from '../../shared/print/print'
import OrderTicket from './OrderTicket.vue'
import { by, serialOf, ticketsOf, ticketText, type Ticket, type TicketLine } from './tickets'

/** A goods order of a desk, on the printers that serve its goods. */
export const PrintGoods = (table: string, goods: OrderedGoods[], goodids: string) =>
  print(
    table,
    goods.map(({ Id, GoodsName, quantity, Remark }) => ({ goodsId: Id, name: GoodsName, quantity, remark: Remark })),
    goodids,
    by.entry
  )

/** A guest's order by scanned code, on the printers that serve its goods. */
export const PrintGood = ({ catename, roomname, goodlist, goodids }: ScanOrder) =>
  print(
    [catename, roomname].filter(Boolean).join('-'),
    goodlist.map(({ goods_id, memo, quantity, discountprice }) => ({
      goodsId: goods_id,
      name: memo,
      quantity,
      amount: toFixedall(discountprice * quantity)
    })),
    goodids,
    by.device
  )

async function print(table: string, lines: TicketLine[], goodids: string, keyOf: (row: TicketPrinterRow) => string) {
  if (!lines.length) return
  // each id has a separator behind it
  const answer = await post('Printer/getPrintGoods', { goodids: goodids.slice(0, -1) }).catch(() => undefined)
  if (answer?.code !== '1') return
  const time = dateFtt('YYYY-mm-dd HH:MM:SS', new Date())
  for (const { lines: served, printers } of ticketsOf(answer.result ?? [], lines, keyOf)) {
    const ticket = { table, time, lines: served }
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
