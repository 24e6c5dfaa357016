/*
 * Moves a mall order through a return: the buyer asks, the supplier approves or refuses, the buyer
 * sends the goods, and the supplier puts them back into stock. Two states advance side by side,
 * that of the order and that of the return record in `order.back`. The functions get the order
 * from `standing`, directly or through `returning`, naming the side and the states they expect,
 * and then change that object in place. A partial settlement needs no return record.
 */
import { mallOrderState as states, mallReturnState as returns, type MallReturnState } from '../../../contract'
import { refuse, type Deed } from '../visit'
import { atSeller, closeCodes, parcelOf, standing, type Parcel, type Return } from './mall'
import { bringBack } from './stock'

/** Orders of the mall go back to their supplier. */

/** A return that has come exactly so far. */
function returning(deed: Deed, id: number, side: 'buyer' | 'seller', ...allowed: MallReturnState[]) {
  const order = standing(deed, id, side, states.returning)
  // `askForReturn` sets `back` in the same step as the state `returning`, which is what the
  // assertion relies on.
  const back = order.back!
  return allowed.includes(back.state) ? { order, back } : refuse('售后状态已变化，请刷新')
}

/** All of the order is to go back. */
export function askForReturn(deed: Deed, id: number, reason: string, memo: string) {
  const order = standing(deed, id, 'buyer', states.toReceive, states.toStock)
  if (order.isKept) refuse('已取消过退货申请，不能再次申请')
  closeCodes(order)
  // `before` remembers where the order stood: one asked back from `toStock` goes to `toStock`
  // again after a withdrawal or a refusal.
  const back: Return = { state: returns.asked, asked: deed.at, reason, memo, refusal: '', before: order.state }
  return Object.assign(order, { back, state: states.returning })
}

export function withdrawReturn(deed: Deed, id: number) {
  // Withdrawing is still possible after approval, but no longer once the goods were sent.
  const { order, back } = returning(deed, id, 'buyer', returns.asked, returns.approved)
  return Object.assign(order, { state: back.before, back: undefined, isKept: true })
}

export function approveReturn(deed: Deed, id: number) {
  const { order, back } = returning(deed, id, 'seller', returns.asked)
  Object.assign(back, { state: returns.approved, decided: deed.at })
  return order
}

export function refuseReturn(deed: Deed, id: number, refusal: string) {
  const { order, back } = returning(deed, id, 'seller', returns.asked)
  Object.assign(back, { state: returns.refused, decided: deed.at, refusal })
  return Object.assign(order, { state: back.before })
}

export function sendBack(deed: Deed, id: number, parcel: Parcel) {
  const { order, back } = returning(deed, id, 'buyer', returns.approved)
  Object.assign(back, { state: returns.sentBack, parcel: parcelOf(parcel) })
  return order
}

/** The goods are back with the supplier, who pays back what they cost. */
export function takeBack(deed: Deed, id: number) {
  const order = standing(deed, id, 'seller', states.returning, states.backWithSeller)
  const back = order.back!
  // A second call stops here, before stock is touched: the order is still `returning`, but its
  // return is already `refunded`.
  if (back.state !== returns.sentBack) refuse('售后状态已变化，请刷新')
  bringBack(atSeller(order, deed.at), order.goods_id, order.quantity, 0, 'returned')
  Object.assign(back, { state: returns.refunded, decided: deed.at })
  return Object.assign(order, { state: states.returning })
}

/** A part went back, and the rest was settled between both shops. */
export function settlePartly(deed: Deed, id: number, quantity: number) {
  const order = standing(deed, id, 'seller', states.toReceive)
  bringBack(atSeller(order, deed.at), order.goods_id, quantity, 0, 'returned')
  return Object.assign(order, { state: states.partlyReturned })
}
