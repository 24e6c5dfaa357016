import { onUnmounted } from 'vue'
import type { MemberRecord } from '../../../contract'
import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import { isMoney } from '../../shared/payment/payTypes'
import { usePrintState } from '../../shared/payment/printState'
import { kindOf, openRest, type CheckoutMember } from '../../shared/payment/toSave'
import { useCheckout, type Basis } from '../../shared/payment/useCheckout'
import { rounding } from '../checkout/rounding'
import type { Desk } from '../desk'
import { saleBill, saleSlip, type SaleBill } from './sale'
import { printSale, saveSale } from './saveSale'
import type { PickedGoods } from './unsaved'

/** The goods as they were when the picking ended. */
export interface Sale extends PickedGoods {
  desk: Desk
  /** Who took the order. */
  taker: number
}

/** The checkout of goods without a room: the server knows nothing of it until it is settled. */
export function useSale({ desk, key, goods, taker }: Sale, close: () => void) {
  const Irounding = rounding(desk)
  const { printbill, savePrintState } = usePrintState()
  const bill = saleBill(goods)
  let Id: number | undefined

  const checkout = useCheckout<SaleBill>({
    of: { key, name: '商品销售', form: { goods } },
    staffid: () => taker,
    async save(settling) {
      const sold = await saveSale(key, settling, taker)
      Id = sold?.Id
      return sold
    },
    saved({ sums, entry, closing }) {
      if (printbill.value && Id) void printSale(Id, kindOf(closing), openRest(sums, entry))
      close()
    }
  })
  const isFixed = () => !!checkout.busy || checkout.locked || checkout.isSettled

  /** Without an answer no activity holds: the goods keep their prices, and the cashier knows it. */
  async function basisFor(member?: CheckoutMember): Promise<Basis<SaleBill>> {
    const activities = await quietly(post('Activity/GetActivityListGoods', { type: member ? 0 : 1 }))
    if (!activities) say.warning('活动优惠没有取到，本单按没有活动计算')
    return {
      bills: [bill],
      member,
      activities: Array.isArray(activities) ? activities : [],
      onStandingPrice: true,
      prepaid: 0,
      rounding: Irounding.value
    }
  }

  /** Begins from the picked goods alone. */
  const begin = async () => checkout.start(await checkout.alone('load', () => basisFor()))

  async function loadMember(id: number) {
    const [card] = (await quietly(post('Member/GetSearchMemListForOne', { id }))) ?? []
    if (card) return basisFor({ ...card, vipcard: card.Id })
    say.error('关联会员失败')
  }

  /** Sells to this member. All sums are computed anew; what was paid by other means than a card stays. */
  async function selMemCheck2(member: Pick<MemberRecord, 'Id'>) {
    if (isFixed()) return
    const next = await checkout.alone('load', () => loadMember(member.Id))
    if (!next) return
    const { entry, closing, memo, currentpaytype } = checkout
    checkout.start(next)
    for (const { paytype, payValue } of entry.lines) {
      if (!isMoney(paytype) || !payValue) continue
      checkout.enter(paytype)
      checkout.changepayvalue(payValue)
    }
    checkout.enter(next.member?.IsDiscountCard === 1 ? 8 : currentpaytype)
    checkout.setMemo(memo)
    if (closing === 'free') checkout.freeOrder(true)
  }

  async function delRelatedMem2() {
    if (!(await ask('此操作将删除会员关联, 是否继续?', '提示', { type: 'warning' })) || isFixed()) return
    // there is no bill yet that could refuse it
    void post('Tea/DeliverRelatedMem', { memid: 0, vipname: '' }).catch(() => {})
    await begin()
    say.success('取消关联会员操作成功')
  }

  function changeIrounding2(on: boolean) {
    if (isFixed()) return
    Irounding.value = on
    void begin()
  }

  const slip = () => {
    const { bills, ...sums } = checkout.sums!
    const { entry, closing, member } = checkout
    return saleSlip({ basis: { member } as Basis<SaleBill>, bills, sums, entry, closing }, taker)
  }

  void begin()
  onUnmounted(checkout.end)

  return { checkout, Irounding, changeIrounding2, printbill, savePrintState, selMemCheck2, delRelatedMem2, slip }
}
