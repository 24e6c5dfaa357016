import { carryOut } from '../../core/carryOut'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { hasCode } from '../../shared/approval/hasCode'
import type { DeskLine } from '../../shared/bill/prices'
import { printTickets } from '../../shared/print/printTickets'
import { by } from '../../shared/print/tickets'
import type { RoomVisit } from '../visit'
import { isTaken } from './pieces'
import { takenFrom } from './takenFrom'

/**
 * Takes so many units of a line off the bill and tells the kitchen; true when they are off: the bill has to be loaded
 * anew then. Who runs the floor needs no `password`.
 */
export async function cancelQuantity(
  visit: RoomVisit,
  line: DeskLine,
  typed: number | string,
  password: string,
  cover?: string
) {
  // what was returned is taken back as a whole
  const { quantity: qty, fault } = line.quantity < 0 ? { quantity: line.quantity } : takenFrom(line, typed)
  if (fault) return say.error(fault === 'few' ? '取消的商品数量不正确' : '取消的商品数量不能超过点单数量')
  if (!hasCode(password)) return
  const { Id: bill_id, roomid } = visit.bill
  const done = await carryOut({
    send: () => post('Tea/delgoods', { password, qty, id: line.id, bill_id, roomid }),
    cover,
    success: '取消成功',
    booking: visit.change(`Tea/delgoods ${line.id}`, `取消${line.GoodsName}×${Math.abs(qty)}`, (now, before) =>
      isTaken(now, before, line.id, Math.abs(qty))
    )
  })
  if (!done) return
  const cancelled = { goodsId: line.goods_id, name: line.GoodsName, quantity: qty }
  void printTickets('取消点单', visit.room.title, [cancelled], String(line.goods_id), by.device)
  return true
}
