import { post } from '../../core/requests'
import { say } from '../../core/say'
import type { DeskLine } from '../../shared/bill/prices'
import { printTickets } from '../../shared/print/printTickets'
import { by } from '../../shared/print/tickets'
import { accepted } from '../../core/accepted'
import { hasCode } from '../../shared/approval/hasCode'
import type { RoomVisit } from '../visit'
import { takenFrom } from './takenFrom'

/**
 * Takes so many units of a line off the bill and tells the kitchen. False while something is missing, true when they
 * are off: the bill has to be loaded anew then. Who runs the floor needs no `password`.
 */
export async function cancelQuantity(visit: RoomVisit, line: DeskLine, typed: number | string, password: string) {
  // what was returned is taken back as a whole
  const { quantity: qty, fault } = line.quantity < 0 ? { quantity: line.quantity } : takenFrom(line, typed)
  if (fault) {
    say.error(fault === 'few' ? '取消的商品数量不正确' : '取消的商品数量不能超过点单数量')
    return false
  }
  if (!hasCode(password)) return false
  const { Id: bill_id, roomid } = visit.bill
  if (!(await accepted(post('Tea/delgoods', { password, qty, id: line.id, bill_id, roomid })))) return
  const cancelled = { goodsId: line.goods_id, name: line.GoodsName, quantity: qty }
  void printTickets('取消点单', visit.room.title, [cancelled], String(line.goods_id), by.device)
  say.success('取消成功')
  return true
}
