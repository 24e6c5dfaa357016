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
async function tellUnprinted(goodids: string) {
  if (session.get('ql-told-unprinted')) return
  const printers = await quietly(post('Printer/getPrintGoods', { goodids }))
  if (!printers || printers.some(by.device) || session.get('ql-told-unprinted')) return
  session.set('ql-told-unprinted', 1)
  tellOrderer({
    title: '后厨没有出单',
    message: '点的商品没有可用的打印机，请口头通知后厨。打印机在“设置”的“设置打印机”中添加。',
    to: '/setting?tile=设置打印机'
  })
}

/** Stays until somebody has read it; whoever logs in next has ordered nothing. */
function tellOrderer(given: Pick<Parameters<typeof notice>[0], 'title' | 'message' | 'to' | 'onClose'>) {
  const told = notice({ type: 'warning', duration: 0, held: true, ...given })
  const stop = watch(currentRoute, ({ path }) => {
    if (path !== '/login') return
    stop()
    told.close()
  })
  return told
}

/** The tables whose tickets this computer has not heard of, since somebody was last told. */
const unheard = new Set<string>()
let told: ReturnType<typeof notice> | undefined

/** Another desk may have heard of it and printed it: only the kitchen knows. */
function tellUnheard(table: string) {
  const tables = [...unheard, table]
  told?.close()
  for (const each of tables) unheard.add(each)
  told = tellOrderer({
    title: '厨房小票可能没有打印',
    message: `与服务器的连接中断，这台电脑没有打印${[...unheard].join('、')}的点单小票，请向后厨确认是否收到。`,
    onClose: () => unheard.clear()
  })
}

/** Sends an order to the kitchen: by the shop's desks, or on the screen where the shop prints by hand. */
export function printOrder({ desk, room }: RoomVisit, lines: readonly SelectedGoodsLine[]) {
  if (session.get('Isjingmo') === '0') {
    void tellUnprinted(lines.map(({ Id }) => Id).join())
    if (!frame().hearsHub()) tellUnheard(room.title)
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
