import { ref, watch } from 'vue'
import type { OrderedGoods } from '../../../contract'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'
import { keepHere } from '../../core/workstation'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import { ticketTime } from '../../shared/print/printTickets'
import { orderedLine, type Ticket } from '../../shared/print/tickets'
import type { RoomVisit } from '../visit'
import TicketDialog from './TicketDialog.vue'

/** Whether this workstation wants kitchen tickets for its orders. */
export function usePrintOption() {
  const wanted = ref(jsonText<boolean>(localStorage.getItem('printgoodState'), false))
  watch(wanted, on => keepHere('printgoodState', JSON.stringify(on)))
  return wanted
}

/** Sends an order to the kitchen: by the shop's desks, or on the screen where the shop prints by hand. */
export function printOrder({ desk, room }: RoomVisit, lines: readonly SelectedGoodsLine[]) {
  if (session.get('Isjingmo') === '0') {
    void post('Tea/PrintGoods', {
      goodlist: JSON.stringify(lines satisfies readonly Partial<Record<keyof OrderedGoods, unknown>>[]),
      goodids: lines.map(({ Id }) => `${Id},`).join(''),
      printlogo: '商品点单',
      roomid: room.roomid,
      roomname: room.title,
      is_print: true
    }).catch(() => {})
    return
  }
  const ticket: Ticket = {
    kind: '商品点单',
    table: room.title,
    time: ticketTime(),
    lines: lines.map(line => orderedLine({ ...line, quantity: Number(line.quantity) }))
  }
  // the ticket is about what was ordered, wherever the bill goes meanwhile
  void desk.dialogs.open(TicketDialog, { ticket })
}
