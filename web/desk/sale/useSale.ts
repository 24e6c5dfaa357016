import { granted } from '../../core/permission'
import { post } from '../../core/requests'
import { goodsBill } from '../../shared/payment/goodsBill'
import { takenFor } from '../../shared/payment/taken'
import { kindOf, openRest } from '../../shared/payment/toSave'
import { useGoodsCheckout } from '../../shared/payment/useGoodsCheckout'
import { usePrintState } from '../checkout/printState'
import { rounding } from '../checkout/rounding'
import type { Desk } from '../desk'
import { saleSlip } from './sale'
import { bookingOf, printSale, saveSale } from './saveSale'
import type { PaidSale, PickedGoods } from './unsaved'

/** The goods as they were when the picking ended. */
export interface Sale extends PickedGoods {
  desk: Desk
  /** Who took the order. */
  taker: number
  /** They are sold, were it long after the payment was given up. */
  sold(): void
}

/** The checkout of goods that are sold at the desk: the server knows nothing of them until it is settled. */
export function useSale({ desk, key, goods, taker, sold }: Sale, close: () => void) {
  const Irounding = rounding(desk, [key])
  const { isPrinted, savePrintState } = usePrintState()
  const bill = goodsBill(goods)
  let Id: number | undefined

  const { checkout, begin, setMember, removeMember } = useGoodsCheckout({
    of: {
      key,
      name: '商品销售',
      get form(): PaidSale {
        return { goods, memid: checkout.member?.vipcard, rounding: Irounding.value }
      }
    },
    staffid: () => taker,
    bill: () => bill,
    rounds: () => Irounding.value,
    booking: total => bookingOf(key, total),
    savedBefore() {
      close()
      sold()
    },
    // nobody pays for what this operator may not settle
    refusal: async () => (granted('结账/结账') ? undefined : '没有权限'),
    // there is no bill yet that somebody could pay for
    relate: async (memid, vipname) => !memid && post('Tea/DeliverRelatedMem', { memid, vipname }),
    async save(settling, late) {
      const saved = await saveSale(key, settling, taker, saved => {
        Id = saved.Id
        late(saved)
      })
      Id = saved?.Id
      return saved
    },
    saved({ sums, entry, closing }) {
      if (isPrinted.value && Id) void printSale(Id, kindOf(closing), openRest(sums, entry))
      close()
      sold()
    }
  })

  async function setRounding(on: boolean) {
    const { entered, member } = checkout
    if (!(await checkout.mayRestart([entered, member && `会员${member.CardName}`]))) return
    Irounding.value = on
    void begin()
  }

  const slip = () => {
    const { sums, entry, closing, member } = checkout
    return saleSlip({ sums: sums!, entry, closing, member }, taker)
  }

  // money that was taken is for the prices of the member who paid
  const { memid } = (takenFor([key])?.form ?? {}) as Partial<PaidSale>
  void begin(memid).then(hasBegun => hasBegun || close())

  return { checkout, Irounding, setRounding, isPrinted, savePrintState, setMember, removeMember, slip }
}
