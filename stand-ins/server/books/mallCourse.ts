import { mallOrderState as states, mallReturnState as returns } from '../../../contract'
import { minutesLater } from '../clock'
import type { Shop } from '../company'
import type { Deed } from '../visit'
import { atSeller, endUnpaid, mallOrders, payableUntil, purchasesOf, ship } from './mall'
import { approveReturn, takeBack } from './mallReturns'

/** What becomes of orders in the mall while the shop that placed them only waits. */

const day = 24 * 60

/**
 * What time alone does: it closes orders that nobody has paid, ends a return a day after its refund, and leaves one that
 * has long been on its way to the supplier. Gives the orders that it has moved.
 */
export function letTimePass(shop: Shop, at: Date) {
  const isSince = (from: Date | undefined, minutes: number) => !!from && minutesLater(from, minutes) <= at
  return mallOrders(shop).filter(order => {
    const { state, back } = order
    if (state === states.unpaid && payableUntil(order) <= at) endUnpaid(order, at, states.closed)
    else if (state !== states.returning) return false
    else if (back!.state === returns.refunded && isSince(back!.decided, day)) order.state = states.returned
    else if (back!.state === returns.sentBack && isSince(back!.decided, 7 * day)) order.state = states.backWithSeller
    else return false
    return true
  })
}

/** What waits at the suppliers of a shop, and is done there by and by: the parcels leave, returns are approved and arrive. */
export function workAtSuppliers({ shop, at }: Deed) {
  return purchasesOf(shop).filter(order => {
    const { Id, state, back } = order
    const deed = atSeller(order, at)
    if (state === states.toShip) ship(deed, Id, { way: '1', name: '顺丰快递', number: `SF${Id}` })
    else if (state === states.returning && back!.state === returns.asked) approveReturn(deed, Id)
    else if ([states.returning, states.backWithSeller].some(each => each === state) && back!.state === returns.sentBack)
      takeBack(deed, Id)
    else return false
    return true
  })
}
