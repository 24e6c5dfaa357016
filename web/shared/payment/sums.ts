import type { ConsumptionBill, GoodsActivity, PackageItem } from '../../../contract'
import { isYes } from '../../core/inForm'
import { roundMoney } from '../../core/money'
import { applyActivities, memberPrice, type MemberRates, type PricedLine } from '../bill/prices'

/** What a checkout comes to before the cashier enters anything: always computed anew, from list prices. */

export interface PayableLine extends PricedLine {
  /** 2 returned, 3 cancelled. */
  state?: number
  /** 0: the member's gift balance may not pay for it. */
  IsGiftMoney?: number
  Ishare?: unknown
  ShareMoney?: number
  GoodsNum?: number
  baohangood?: Pick<PackageItem, 'Ishare' | 'ShareMoney' | 'quantity'>[]
}

/** A returned line counts against its bill, also on a merged one, and a cancelled line counts nothing. */
function asCounted<Line extends PayableLine>(line: Line): Line {
  if (line.state === 3) return { ...line, quantity: 0, total: 0 }
  return line.state === 2 && line.quantity > 0 ? { ...line, quantity: -line.quantity, total: -line.total } : line
}

type MinimumCharge = Pick<ConsumptionBill, 'open_min_phrase' | 'min_phrase_money' | 'zdxf' | 'rule_open_min_phrase'>

export interface PayableBill extends Partial<MinimumCharge> {
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  open_billing_discount?: ConsumptionBill['open_billing_discount']
  lines: PayableLine[]
}

export interface PayingMember extends MemberRates {
  roomPercent?: number
  servicePercent?: number
}

export interface Checkout<Bill extends PayableBill> {
  /** The bill itself first, then those merged into it. */
  bills: Bill[]
  member?: PayingMember
  activities: GoodsActivity[]
  /** Whether an activity starts from the price that stands or from the list price. */
  onStandingPrice: boolean
  prepaid: number
  rounding: boolean
}

const amount = (value: unknown) => Number(value) || 0
const isOn = (value: unknown) => value === true || value === 1 || value === '1' || value === 'True'

export const plainConsume = (bill: PayableBill) =>
  amount(bill.phraseMoney) + amount(bill.roomMoney) + amount(bill.serviceMoney)

/** The least that a bill has to come to; 0 when its switch is off. */
const minimumOf = (bill: PayableBill) => (isOn(bill.open_min_phrase) ? amount(bill.min_phrase_money) : 0)

/** A bill's amount with what it lacks to its minimum charge. */
export function checkoutBase(bill: PayableBill) {
  const base = plainConsume(bill)
  const lacks = minimumOf(bill) - amount(bill.zdxf)
  if (minimumOf(bill) <= 0 || lacks <= 0) return base
  const timeCounts = isOn(bill.rule_open_min_phrase) || bill.rule_open_min_phrase === 'true'
  return base + (timeCounts ? Math.max(0, lacks - amount(bill.roomMoney) - amount(bill.serviceMoney)) : lacks)
}

const sum = <Row>(rows: readonly Row[], of: (row: Row) => number) => rows.reduce((total, row) => total + of(row), 0)
/** A rate of 0 or none takes nothing off. */
const rebate = (money: number, rate: number | undefined) => (Number(rate) > 0 ? money * (1 - Number(rate)) : 0)

export function sumsOf<Bill extends PayableBill>({ bills, member, activities, ...ask }: Checkout<Bill>) {
  const isDiscountCard = Number(member?.vipcard) > 0 && Number(member?.IsDiscountCard) === 1
  const priced = bills.map(bill => ({
    ...bill,
    lines: bill.lines.map(line => {
      const counted = asCounted(line)
      const discountprice = member && counted.quantity ? memberPrice(counted, member) : line.price
      return { ...counted, activitydiscount: undefined as number | undefined, discountprice }
    })
  }))
  const own = priced[0].lines
  const onGoods = sum(priced, bill => sum(bill.lines, line => (line.price - line.discountprice) * line.quantity))
  const discountactivity = applyActivities(own, activities, ask.onStandingPrice)

  const open = bills.filter(bill => bill.open_billing_discount === 'True')
  const openRooms = sum(open, bill => amount(bill.roomMoney))
  const openServices = sum(open, bill => amount(bill.serviceMoney))

  const plain = roundMoney(sum(bills, plainConsume))
  const total = roundMoney(Math.max(sum(bills, checkoutBase), sum(bills, minimumOf)))
  // a total that the minimum charge has lifted gets no member discount
  const lifted = total > plain
  const rates = isDiscountCard && !lifted ? member : undefined
  const goodsDiscount = lifted ? 0 : roundMoney(onGoods)
  const roomDiscount = roundMoney(rebate(openRooms, rates?.roomPercent))
  const serviceDiscount = roundMoney(rebate(openServices, rates?.servicePercent))

  const discounts = goodsDiscount + roomDiscount + serviceDiscount + discountactivity
  const outstanding = roundMoney(total - discounts - ask.prepaid)
  const toPay = Math.max(0, outstanding)
  const oddAmount = ask.rounding ? roundMoney(toPay - Math.floor(toPay)) : 0

  const money = (lines: PayableLine[]) => roundMoney(sum(lines, line => line.discountprice * line.quantity))
  return {
    /** The bills with their lines at the prices that are charged. */
    bills: priced,
    total,
    /** By how much the minimum charge lifted the total. */
    minimumGap: total - plain > 0.009 ? roundMoney(total - plain) : 0,
    goodsDiscount,
    roomDiscount,
    serviceDiscount,
    discountactivity,
    prepaid: roundMoney(ask.prepaid),
    /** Prepaid money beyond what is to pay. */
    surplus: roundMoney(Math.max(0, -outstanding)),
    /** The odd amount that rounding takes off. */
    oddAmount,
    /** What the cashier's entries have to cover. */
    toPay: roundMoney(toPay - oddAmount),
    /** What coupons with factors count on. */
    openGoods: money(own.filter(line => line.ispz !== 1 && line.IsDiscount === 1)),
    openRooms,
    openServices,
    /** What the member's gift balance may not pay. */
    IsGiftMoney: money(own.filter(line => Number(line.IsGiftMoney ?? 1) === 0)),
    ShareMoney: roundMoney(sum(own, sharedMoney))
  }
}

export type Sums = Omit<ReturnType<typeof sumsOf>, 'bills'>

/** What is taken off before the cashier's own entries. */
export const givenDiscounts = (sums: Sums) =>
  sums.goodsDiscount + sums.roomDiscount + sums.serviceDiscount + sums.discountactivity

/** What of a line belongs to suppliers who left their goods here. */
function sharedMoney(line: PayableLine) {
  const contents = (line.baohangood ?? []).filter(item => isYes(item.Ishare))
  return (
    (isYes(line.Ishare) ? amount(line.ShareMoney) * line.quantity : 0) +
    sum(contents, item => amount(item.ShareMoney) * (line.GoodsNum ?? 1) * item.quantity)
  )
}
