import type { RoomCheckoutSave } from '../../../contract'
import type { Settling } from '../../shared/payment/useCheckout'
import type { CheckoutBill } from './loadCheckout'

/** The save request of a room's bill. The room's own bill is the first of its bills. */
export function roomSave(
  { ask, basis, bills }: Settling<CheckoutBill>,
  roomid: number,
  password: string
): RoomCheckoutSave {
  const [own, ...merged] = bills
  return {
    ...ask,
    _list: [...merged, own!].flatMap(({ lines }) =>
      lines.map(({ id, discountprice, activitydiscount }) => ({ id, discountprice, activitydiscount }))
    ),
    activityid: basis.member ? 0 : 1,
    memid: basis.member?.vipcard ?? 0,
    billids: [own!, ...merged.reverse()].map(({ bill }) => bill.Id).join(','),
    roomid,
    password
  }
}
