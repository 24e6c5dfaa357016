import { onUnmounted } from 'vue'
import type { MemberRecord } from '../../../contract'
import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import type { GoodsBill } from './goodsBill'
import { isSameDue, tellNewDue } from './newDue'
import { isMoney } from './payTypes'
import { sumsOf } from './sums'
import type { CheckoutMember } from './toSave'
import { useCheckout, type Basis, type CheckoutHost, type Settling } from './useCheckout'

interface GoodsCheckoutHost extends CheckoutHost<GoodsBill> {
  bill(): GoodsBill
  /** Drops odd amounts. */
  rounds?(): boolean
  /** Tells the server who pays, or that nobody does any more. It reckons nothing from that. */
  relate?(memid: number, vipname: string): Promise<unknown>
}

/** The checkout of goods without a room: the server doesn't reckon what is due, so all of it is reckoned here. */
export function useGoodsCheckout({ bill, rounds, relate, ...host }: GoodsCheckoutHost) {
  const checkout = useCheckout({
    ...host,
    async save(settling) {
      const saved = await host.save(settling)
      if (!saved) await follow(settling)
      return saved
    }
  })
  const isFixed = () => !!checkout.busy || checkout.locked || checkout.isSettled

  /** Without an answer no activity holds: the goods keep their prices, and the cashier knows it. */
  async function basisFor(member?: CheckoutMember): Promise<Basis<GoodsBill>> {
    const activities = await quietly(post('Activity/GetActivityListGoods', { type: member ? 0 : 1 }))
    if (!activities) say.warning('活动优惠没有取到，本单按没有活动计算')
    return {
      bills: [bill()],
      member,
      activities: Array.isArray(activities) ? activities : [],
      onStandingPrice: !host.counter || member !== undefined,
      prepaid: 0,
      rounding: rounds?.() === true
    }
  }

  async function loadMember(id: number) {
    const [card] = (await quietly(post('Member/GetSearchMemListForOne', { id }))) ?? []
    if (card) return basisFor({ ...card, vipcard: card.Id })
    say.error('关联会员失败')
  }

  /** A discount may have changed since the member was chosen: then the checkout begins again. */
  async function follow({ basis: { member }, sums }: Settling<GoodsBill>) {
    const next = await (member ? loadMember(member.vipcard) : basisFor())
    if (!next) return
    const fresh = sumsOf(next)
    if (isSameDue(fresh, sums)) return
    checkout.start(next)
    tellNewDue(fresh.toPay)
  }

  /** Begins from the goods alone, or with the member that their order has. False when that card can't be read. */
  async function begin(memid = 0) {
    const next = await checkout.alone('load', () => (memid ? loadMember(memid) : basisFor()))
    if (next) checkout.start(next)
    return next !== undefined
  }

  /** Sells to this member. All sums are computed anew; what was paid by other means than a card stays. */
  async function selMemCheck2(member: Pick<MemberRecord, 'Id' | 'CardName'>) {
    if (isFixed()) return
    const next = await checkout.alone('load', async () => {
      const basis = await loadMember(member.Id)
      if (basis) await relate?.(member.Id, member.CardName).catch(() => {})
      return basis
    })
    if (!next) return
    const { entry, closing, memo, currentpaytype } = checkout
    checkout.start(next)
    for (const { paytype, payValue } of entry.lines) {
      if (!isMoney(paytype) || !payValue) continue
      checkout.enter(paytype)
      checkout.changepayvalue(payValue)
    }
    checkout.enter(host.counter || next.member?.IsDiscountCard === 1 ? 8 : currentpaytype)
    checkout.setMemo(memo)
    if (closing === 'free') checkout.freeOrder(true)
  }

  /** Tells whether the member was taken off. */
  async function delRelatedMem2() {
    if (!(await ask('此操作将删除会员关联, 是否继续?', '提示', { type: 'warning' })) || isFixed()) return false
    void relate?.(0, '').catch(() => {})
    await begin()
    say.success('取消关联会员操作成功')
    return true
  }

  onUnmounted(checkout.end)

  return { checkout, isFixed, begin, selMemCheck2, delRelatedMem2 }
}
