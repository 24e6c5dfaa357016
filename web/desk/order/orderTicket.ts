import { ref, watch } from 'vue'
import type { OrderedGoods } from '../../../contract'
import { quietly } from '../../core/accepted'
import { jsonText } from '../../core/json'
import { frame } from '../../core/page'
import { post } from '../../core/requests'
import { currentRoute } from '../../core/router'
import { notice } from '../../core/say'
import { session } from '../../core/session'
import { keepHere } from '../../core/workstation'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import { awaitOrder } from '../../shared/print/kitchen'
import { ticketTime } from '../../shared/print/printTickets'
import { by, orderedLine, type Ticket } from '../../shared/print/tickets'
import type { RoomVisit } from '../visit'
import TicketDialog from './TicketDialog.vue'

/** Whether this workstation wants kitchen tickets for its orders. */
export function usePrintOption() {
  const wanted = ref(jsonText<boolean>(localStorage.getItem('printgoodState'), false))
  watch(wanted, on => keepHere('printgoodState', JSON.stringify(on)))
  return wanted
}

/** Where no printer serves any of the goods the kitchen hears nothing of them. Each login is told so once. */
async function tellNoPrinter(goodids: string) {
  if (session.get('ql-told-unprinted')) return
  const printers = await quietly(post('Printer/getPrintGoods', { goodids }))
  if (!printers || printers.some(by.device) || session.get('ql-told-unprinted')) return
  session.set('ql-told-unprinted', 1)
  const told = notice({
    title: '后厨没有出单',
    message: '点的商品没有可用的打印机，请口头通知后厨。打印机在“设置”的“设置打印机”中添加。',
    type: 'warning',
    duration: 0,
    held: true,
    to: '/setting?tile=设置打印机'
  })
  // whoever logs in next has ordered nothing
  const stop = watch(currentRoute, ({ path }) => {
    if (path !== '/login') return
    stop()
    told.close()
  })
}

/** Sends an order to the kitchen: by the shop's desks, or on the screen where the shop prints by hand. */
export function printOrder({ desk, room }: RoomVisit, lines: readonly SelectedGoodsLine[]) {
  if (session.get('Isjingmo') === '0') {
    void tellNoPrinter(lines.map(({ Id }) => Id).join())
    const goodlist = JSON.stringify(lines satisfies readonly Partial<Record<keyof OrderedGoods, unknown>>[])
    awaitOrder({ table: room.title, roomid: room.roomid, goodlist }, frame().hearsHub())
    void post('Tea/PrintGoods', {
      goodlist,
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
