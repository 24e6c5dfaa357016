import { carryOut, type Booking } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import { passwordTexts } from '../approval/passwordTexts'
import SecretDialog from '../approval/SecretDialog.vue'

/** Goods that were handed out. */
interface Pickup {
  Id: number
  orderid: number
  goodsname: string
  qty: number
}

/** Takes handed-out goods back into the deposit, once somebody has approved it. True when that was done. */
export async function cancelPickup(
  dialogs: Dialogs,
  { Id: id, orderid, goodsname, qty }: Pickup,
  given: {
    /** The bill on which they were handed out; 0 for none. */
    billid: number
    /** How the record tells that it is done. */
    booking: (about: string, name: string) => Booking
    /** What the question is about. */
    about?: number
  }
) {
  const about = given.about ?? `deposit/delorder ${id}`
  const name = `取消领取${goodsname}×${qty}`
  let isDone = false
  async function cancel(password: string) {
    const ask = { password, billid: given.billid, orderid, id, num: -qty, staffid: operator().staffId, memo: '' }
    const done = await carryOut({
      send: () => post('deposit/delorder', ask),
      refusedText: text => (text === '1' ? undefined : text === '0' ? '授权密码错误' : text),
      success: '取消成功',
      late() {
        isDone = true
        dialogs.closeAbout(about, ({ dialog }) => dialog !== SecretDialog)
      },
      booking: given.booking(`deposit/delorder ${id}`, name)
    })
    return (isDone = done !== undefined)
  }
  await dialogs.open(SecretDialog, { ...passwordTexts, title: '取消', what: name, send: cancel }, about)
  return isDone
}
