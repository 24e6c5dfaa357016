import { onUnmounted } from 'vue'
import type { GoodsActivity, MemberRecord } from '../../../contract'
import { quietly } from '../../core/accepted'
import { isUnanswered } from '../../core/booking'
import { roundMoney } from '../../core/money'
import { inTime, post } from '../../core/requests'
import { say } from '../../core/say'
import type { GoodsBill } from './goodsBill'
import { tellNewDue } from './newDue'
import { isMoney } from './payTypes'
import type { CheckoutMember } from './toSave'
import { useCheckout, type Basis, type CheckoutHost, type Settling } from './useCheckout'

interface GoodsCheckoutHost extends CheckoutHost<GoodsBill> {
  bill(): GoodsBill
  /** Reads the goods again, where another desk may have changed them. */
  readAgain?(): Promise<unknown>
  /** Drops odd amounts. */
  rounds?(): boolean
  /** Tells the server who pays, or that nobody does any more. It reckons nothing from that. */
  relate?(memid: number, vipname: string): Promise<unknown>
}

/** The checkout of goods without a room: the server doesn't reckon what is due, so all of it is reckoned here. */
export function useGoodsCheckout({ bill, readAgain, rounds, relate, ...host }: GoodsCheckoutHost) {
  const checkout = useCheckout({
    ...host,
    limitedBy: ({ total, goodsDiscount }) => roundMoney(total - goodsDiscount),
    async save(settling, late) {
      const saved = await host.save(settling, late)
      // what may be sold has used up its coupon and its points: the sums of that sale stay
      if (!saved && !isUnanswered(host.booking(settling.sums.total))) await inTime(() => follow(settling))
      return saved
    }
  })

  const activitiesFor = (member?: CheckoutMember) =>
    quietly(post('Activity/GetActivityListGoods', { type: member ? 0 : 1 }))

  const basisOf = (member: CheckoutMember | undefined, activities: GoodsActivity[] | undefined): Basis<GoodsBill> => ({
    bills: [bill()],
    member,
    activities: Array.isArray(activities) ? activities : [],
    onStandingPrice: !host.counter || member !== undefined,
    prepaid: 0,
    rounding: rounds?.() === true
  })

  /** Without an answer no activity holds: the goods keep their prices, and the cashier knows it. */
  async function basisFor(member?: CheckoutMember) {
    const activities = await activitiesFor(member)
    if (!activities) say.warning('活动优惠没有取到，本单按没有活动计算')
    return basisOf(member, activities)
  }

  async function cardOf(id: number): Promise<CheckoutMember | undefined> {
    const [card] = (await quietly(post('Member/GetSearchMemListForOne', { id }))) ?? []
    return card && { ...card, vipcard: card.Id }
  }

  async function loadMember(id: number) {
    const card = await cardOf(id)
    if (card) return basisFor(card)
    say.error('关联会员失败')
  }

  /**
   * A discount may have changed since the sums were made: then the checkout begins again. As long as nobody can tell, the
   * sums stay.
   */
  async function follow(settling: Settling<GoodsBill>) {
    await readAgain?.()
    const { member: before } = settling.basis
    const member = before && (await cardOf(before.vipcard))
    const activities = await activitiesFor(member)
    if (!activities || (before && !member)) return
    const next = basisOf(member, activities)
    const entry = await checkout.renewed(next, settling)
    if (!entry) return
    checkout.start(next, entry)
    tellNewDue(checkout.payable)
  }

  /** Begins from the goods alone, or with the member that their order has. False when that card can't be read. */
  async function begin(memid = 0) {
    const next = await checkout.alone('load', () => (memid ? loadMember(memid) : basisFor()))
    if (next) checkout.start(next)
    return next !== undefined
  }

  /** Sells to this member. All sums are computed anew; what was paid by other means than a card stays. */
  const setMember = ({ Id, CardName }: Pick<MemberRecord, 'Id' | 'CardName'>) =>
    checkout.link(
      Id,
      ({ paytype }) => isMoney(paytype),
      async before => {
        const next = await checkout.alone('load', async () => {
          const basis = await loadMember(Id)
          if (basis) await relate?.(Id, CardName).catch(() => {})
          return basis
        })
        if (next) checkout.start(next, before)
        return next !== undefined
      }
    )

  /** Tells whether the member was taken off. */
  async function removeMember() {
    const lost = [checkout.entered, checkout.memo.trim() && '备注信息']
    if (!(await checkout.mayRestart(lost, '此操作将删除会员关联, 是否继续?'))) return false
    void relate?.(0, '').catch(() => {})
    await begin()
    checkout.setMemo('')
    say.success('取消关联会员操作成功')
    return true
  }

  onUnmounted(checkout.end)

  return { checkout, begin, setMember, removeMember }
}
