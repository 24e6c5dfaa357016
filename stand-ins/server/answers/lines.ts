/*
 * Turns what desks send about the goods on a bill into calls on the lines book. The answers check
 * a right first, convert quantities that may come as text, and let the book do the work. Those
 * that alter bills then pass the rooms concerned to changed; printing alters no bill and only
 * pushes a message.
 */
import type { LinesEndpoints, OrderLine } from '../../../contract'
import { cancelGoods, giveAway, moveGoods, order } from '../books/lines'
import { approve, noteApproval } from '../books/staff'
import { needs } from '../rights'
import { changed, done, refuse } from '../visit'
import type { Answers } from './types'

export const linesAnswers: Answers<LinesEndpoints> = {
  'Tea/AddSelGoods': ({ str }, visit) => {
    needs(visit, '增加消费', '新增开单')
    const lines = JSON.parse(str) as OrderLine[]
    const orders = lines.map(({ goods_id, quantity, ispz, memo, LabelNames: labels, opuser }) => ({
      goods_id,
      quantity: Number(quantity),
      gift: ispz === 1,
      memo,
      labels,
      by: Number(opuser)
    }))
    // The first line names the bill for the whole order, so lines of one request must share it. An
    // empty list has no first line and is refused before order runs.
    changed(visit, order(visit, lines[0]?.bill_id ?? refuse('请选择商品'), orders).roomid)
    return done(null)
  },
  // the desks print: each frame takes the order to its printers
  'Tea/PrintGoods': ({ is_print, ...order }, visit) => {
    const { push } = needs(visit, '营业')
    push('PrintGoods', { ...order, is_print: is_print ? 1 : 0 })
    return done(null)
  },
  'Tea/Zhuanpei': ({ Id, pzquantity, billid, password }, visit) => {
    needs(visit, '商品转赠')
    // Approval comes before the goods are touched, and is noted on the bill only after the change
    // has gone through.
    const approver = approve(visit, password)
    const bill = giveAway(visit, billid, Id, Number(pzquantity))
    noteApproval(bill, '转赠', approver)
    changed(visit, bill.roomid)
    return done(null)
  },
  'Tea/delgoods': ({ password, qty, id, bill_id }, visit) => {
    needs(visit, '取消商品')
    const approver = approve(visit, password)
    // The sign does not matter: -2 and 2 both cancel two.
    const bill = cancelGoods(visit, bill_id, id, Math.abs(Number(qty)))
    noteApproval(bill, '取消商品', approver)
    changed(visit, bill.roomid)
    return done(null)
  },
  'Tea/deliverTranGoods': ({ sourceroom, detailid, qty, room }, visit) => {
    needs(visit, '商品转台')
    // A move can touch several bills, so the room of each returned bill is reported.
    changed(visit, ...moveGoods(visit, sourceroom, detailid, Number(qty), room).map(({ roomid }) => roomid))
    return done(null)
  }
}
