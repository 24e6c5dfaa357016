import { computed, ref, watch, type Ref } from 'vue'
import type { IssuedCoupon } from '../../../contract'
import { quietly, understood } from '../../core/accepted'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { couponLabel, couponWorth, pointsRefusal, pointsWorth, readCoupon } from './coupons'
import { dueOf, isConfirmed, isLocked, refit, withCoupon, type Entry } from './entry'
import { sumsOf, type Checkout, type PayableBill, type Sums } from './sums'
import type { CheckoutMember } from './toSave'

type DiscountBasis = Checkout<PayableBill> & { member?: CheckoutMember }

interface Around {
  basis: Ref<DiscountBasis | undefined>
  sums: Ref<Sums | undefined>
  entry: Ref<Entry>
  /** The operator's limit for manual discounts; 0 for none, nothing until it is known. */
  discountLimit: Ref<number | undefined>
  /** Waits for it, and asks for it again where it has not come. */
  known(): Promise<number | undefined>
  isOpen(): boolean
  /** New sums are on their way. */
  isReading(): boolean
  alone<Result>(what: 'coupon', work: () => Promise<Result>): Promise<Result>
  /** The manual discount that money was taken with: it stays, whoever saves it. Only what is more needs to be allowed. */
  agreed(): number
  /** There a manual discount that is refused becomes the largest that may be; else it goes. */
  atCounter: boolean
}

/** What the cashier takes off: by hand, with a coupon, for points. */
export function useDiscounts({
  basis,
  sums,
  entry,
  discountLimit,
  known,
  isOpen,
  isReading,
  alone,
  agreed,
  atCounter
}: Around) {
  /** Why the last coupon could not be used. */
  const couponNote = ref('')
  const toPay = () => sums.value?.toPay ?? 0

  /** Changes a discount, unless that would take from money that was paid already. */
  function change(next: Parameters<typeof refit>[2]) {
    const fitted = refit(toPay(), entry.value, next)
    if (fitted) entry.value = fitted
    else say.error(isLocked(entry.value) ? '已收到的扫码付款不能更改，请先结账' : '优惠金额不能超过应付金额')
    return fitted !== undefined
  }

  /** The largest manual discount. Payments that were only typed give way to it. */
  const largest = () => {
    const { lines } = entry.value
    const open = dueOf(toPay(), { ...entry.value, yhmoney: 0, lines: lines.filter(isConfirmed) })
    return discountLimit.value ? Math.min(open, discountLimit.value) : open
  }

  const isBeyond = (amount: number) => !!discountLimit.value && amount - agreed() > discountLimit.value

  /** A manual discount that is typed while new sums are on their way: it counts on them. */
  const awaited = ref<number>()

  /** The manual discount as it is typed. Tells whether it was taken as it is. */
  function setManualDiscount(amount: number) {
    if (isReading()) awaited.value = amount
    return takeManualDiscount(amount)
  }

  /** The same for one that was typed just before. */
  const awaitDiscount = (amount: number) => void (awaited.value ??= amount)

  /** The sums stand: what was typed meanwhile is taken off them. */
  function takeAwaited() {
    const amount = awaited.value
    awaited.value = undefined
    if (amount !== undefined) count(amount)
  }

  const takeManualDiscount = (amount: number) => isOpen() && count(amount)

  /** Takes it off the sums as they are, whatever still runs. */
  function count(amount: number) {
    const { total, prepaid } = sums.value!
    const refusal =
      amount > roundMoney(total - prepaid)
        ? '优惠金额不能超过应付金额'
        : isBeyond(amount)
          ? `手动优惠金额超过了授权范围:${discountLimit.value}元`
          : undefined
    if (refusal) say.error(refusal)
    if (!refusal && change({ yhmoney: amount })) return true
    const instead = atCounter ? largest() : agreed()
    if (entry.value.yhmoney !== instead) change({ yhmoney: instead })
    return false
  }

  // a discount may be typed before the shop has told its limit
  watch(discountLimit, () => void (entry.value.yhmoney > agreed() && takeManualDiscount(entry.value.yhmoney)))

  /** Whether money may be taken with the discount as it stands; says why not. */
  async function isAllowed() {
    const { yhmoney } = entry.value
    if (yhmoney <= agreed()) return true
    if ((await known()) !== undefined) return takeManualDiscount(yhmoney)
    say.error('没有查到手动优惠的授权范围，请稍后再试，或者取消手动优惠')
    return false
  }

  /** Asks the server about a coupon and applies it. One that is refused leaves the coupon in force as it was. */
  const chooseCoupon = (chosen: IssuedCoupon) =>
    isOpen() && !isLocked(entry.value) ? alone('coupon', () => applyCoupon(chosen)) : undefined

  const check = (BillCode: string, member: CheckoutMember | undefined) =>
    post('Coupon/FormTable', { BillCode, CardId: member?.CardID ?? '', XfType: 'spxf', page: 1, rows: 200 })

  async function applyCoupon(chosen: IssuedCoupon) {
    const { member, bills } = basis.value!
    const found = await understood(check(chosen.BatchCode, member), ({ rows, obj }) => ({
      rows: rows?.map(readCoupon),
      obj
    }))
    if (!found) return
    const { rows, obj } = found
    const coupon = rows?.[0]
    if (!coupon) {
      couponNote.value = obj ?? ''
      return say.error((!atCounter && rows && obj) || '优惠券不存在或者不能使用')
    }
    if (Number(coupon.DownMoney) > sums.value!.total) {
      const least = atCounter ? coupon.DownMoney : ` ${coupon.DownMoney} 元`
      return say.error(`该优惠券最低限额不能小于${least}`)
    }
    const next = withCoupon(toPay(), entry.value, {
      id: chosen.Id,
      couponId: coupon.Id,
      code: chosen.BatchCode,
      label: obj || couponLabel(coupon),
      worth: couponWorth(coupon, sums.value!, member ?? {}, bills[0]!)
    })
    // it would be used up for nothing
    if (coupon.CouponType !== 3 && !next.coupon?.value) return say.warning('这张优惠券在本单没有可抵扣的金额')
    couponNote.value = ''
    entry.value = next
  }

  /** The coupon as it counts now; nothing where it can't be used any more. Without an answer it stays as it was. */
  async function couponNow({ member, ...next }: DiscountBasis, coupon: NonNullable<Entry['coupon']>) {
    const answer = await quietly(check(coupon.code, member))
    if (!answer) return coupon
    const [now] = (answer.rows ?? []).map(readCoupon)
    const due = sumsOf({ ...next, member })
    if (!now || Number(now.DownMoney) > due.total) return
    return { ...coupon, couponId: now.Id, worth: couponWorth(now, due, member ?? {}, next.bills[0]!) }
  }

  /** The same for points. */
  async function pointsNow(next: DiscountBasis, { points, discountpoint, ...others }: Entry) {
    const { member } = next
    const rules = member && (await quietly(post('SystemSetup/getUserCashSys', { MemID: member.vipcard })))
    if (!member || !rules) return { points, discountpoint }
    const open = dueOf(sumsOf(next).toPay, { ...others, points: 0, discountpoint: 0, lines: [] })
    if (pointsRefusal(points, Number(member.Point), open, rules)) return { points: 0, discountpoint: 0 }
    return { points, discountpoint: pointsWorth(points, rules) }
  }

  /** An entry whose discounts are refused or worth something else by now, with what is left of them. */
  async function renewed(next: DiscountBasis, sent: Entry): Promise<Entry | undefined> {
    const now = { ...sent }
    if (sent.coupon) now.coupon = await couponNow(next, sent.coupon)
    if (sent.points) Object.assign(now, await pointsNow(next, sent))
    if (isBeyond(sent.yhmoney)) now.yhmoney = atCounter ? discountLimit.value! : agreed()
    const worths = ({ coupon, points, discountpoint, yhmoney }: Entry) =>
      JSON.stringify([coupon?.worth, points, discountpoint, yhmoney])
    return worths(now) === worths(sent) ? undefined : now
  }

  function dropCoupon() {
    if (isOpen()) entry.value = withCoupon(toPay(), entry.value, undefined)
  }

  /** What points may pay: all that is due without them. */
  const openForPoints = () => dueOf(toPay(), { ...entry.value, discountpoint: 0 })

  const setPoints = (points: number, rules: Parameters<typeof pointsWorth>[1]) =>
    isOpen() && change({ points, discountpoint: pointsWorth(points, rules) })

  const reset = () => void (couponNote.value = '')

  return {
    couponNote,
    /** As it stands in its box. */
    manualDiscount: computed(() => awaited.value ?? entry.value.yhmoney),
    setManualDiscount,
    awaitDiscount,
    takeAwaited,
    isAllowed,
    chooseCoupon,
    renewed,
    dropCoupon,
    openForPoints,
    setPoints,
    reset
  }
}
