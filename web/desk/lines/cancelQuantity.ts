import { carryOut } from '../../core/carryOut'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import type { DeskLine } from '../../shared/bill/prices'
import { tellWrong } from '../../shared/form/refusedBox'
import { printTickets } from '../../shared/print/printTickets'
import { by } from '../../shared/print/tickets'
import { hasCode } from '../hasCode'
import type { RoomVisit } from '../visit'
import { isTaken } from './pieces'
import { takenFrom } from './takenFrom'

interface Cancelling {
  typed: number | string
  /** Who runs the floor needs none. */
  password: string
  cover?: string
  /** They are off: the bill has to be loaded anew. */
  finish(): unknown
}

/** Takes so many units of a line off the bill and tells the kitchen. */
export async function cancelQuantity(visit: RoomVisit, line: DeskLine, { typed, password, cover, finish }: Cancelling) {
  // what was returned is taken back as a whole
  const { quantity: qty, fault } = line.quantity < 0 ? { quantity: line.quantity } : takenFrom(line, typed)
  const texts = { few: '取消的商品数量不正确', many: '取消的商品数量不能超过点单数量' }
  if (fault) return tellWrong({ box: '取消数量', text: texts[fault] })
  if (!hasCode(password)) return
  const { Id: bill_id, roomid } = visit.bill
  const goods = `${line.GoodsName}×${Math.abs(qty)}`
  function late() {
    const cancelled = { goodsId: line.goods_id, name: line.GoodsName, quantity: qty }
    void printTickets('取消点单', visit.room.title, [cancelled], String(line.goods_id), by.device)
    return finish()
  }
  const done = await carryOut({
    send: () => post('Tea/delgoods', { password, qty, id: line.id, bill_id, roomid }),
    cover,
    late,
    booking: visit.change(`Tea/delgoods ${line.id}`, `取消${goods}`, (now, before) =>
      isTaken(now, before, line.id, Math.abs(qty))
    )
  })
  if (!done) return
  // what is confirmed later is named by its booking
  say.success(`取消成功：${goods}`)
  await late()
}
