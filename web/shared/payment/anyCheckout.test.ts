/*
 * Plays random checkouts and checks that the money adds up after every step. A seeded generator
 * draws the sums of a bill, then one entry passes through twelve cashier steps, each built on the
 * one before. After each step the entry is turned into save fields and a slip total, and both are
 * compared with what was paid, taken off and is still due. A failure names its seed, which replays
 * the same run.
 */
import { expect, it } from 'vitest'
import type { PaymentEntry, PayTypeCode } from '../../../contract'
import { changeOf, confirmed, dueOf, emptyEntry, isLocked, pay, refit, withCoupon, without, type Entry } from './entry'
import { givenDiscounts, sumsOf, type PayableLine } from './sums'
import { saveFields, slipTotal, type Closing } from './toSave'

/** Numbers that look random and are the same in every run. */
function dice(seed: number) {
  // The state moves on with each call, so the order of draws is part of a run: one draw more
  // changes all that follow it. `>>> 0` makes the result unsigned, which keeps it from 0 to below
  // 1.
  const roll = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), 1 | seed)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  // The upper end is included: `upTo(3)` gives 0, 1, 2 or 3.
  const upTo = (most: number) => Math.floor(roll() * (most + 1))
  return {
    upTo,
    // Draws whole cents, so `yuan(90)` is one of 0 to 9000 cents, divided by 100.
    yuan: (most: number) => upTo(Math.round(most * 100)) / 100,
    one: <Choice>(...choices: Choice[]) => choices[upTo(choices.length - 1)]!
  }
}
type Dice = ReturnType<typeof dice>

function anySums({ yuan, one, upTo }: Dice) {
  const line = (): PayableLine => {
    const [price, quantity] = [yuan(90), 1 + upTo(3)]
    const IsDiscount = upTo(1)
    return {
      goods_id: upTo(2),
      price,
      discountprice: 0,
      quantity,
      total: price * quantity,
      ispz: 0,
      IsDiscount,
      MemberZk: ''
    }
  }
  const bill = () => {
    // A bill may have no lines at all; its goods then come to 0.
    const lines = Array.from({ length: upTo(4) }, line)
    return {
      lines,
      phraseMoney: lines.reduce((sum, { total }) => sum + total, 0),
      roomMoney: yuan(100),
      serviceMoney: yuan(20),
      zdxf: 0,
      open_min_phrase: one('True', 'False'),
      min_phrase_money: upTo(200),
      open_billing_discount: one('True', 'False')
    }
  }
  return sumsOf({
    bills: Array.from({ length: 1 + upTo(2) }, bill),
    member: one(undefined, {
      vipcard: 1,
      IsDiscountCard: 1,
      DiscountPercent: 0.88,
      roomPercent: 0.85,
      servicePercent: 0.95
    }),
    activities: one([], [{ Sendway: upTo(1), ActInfo: JSON.stringify([{ value1: 7.5, value3: '1,2' }]) }]),
    onStandingPrice: one(true, false),
    prepaid: one(0, yuan(150)),
    rounding: one(true, false)
  })
}

const paidBy = ({ lines }: Entry) => lines.reduce((sum, { realValue }) => sum + realValue, 0)

/** One thing that a cashier does. */
function anyStep({ yuan, one, upTo }: Dice, toPay: number, entry: Entry): Entry {
  // 4, 5 and 6 have no case of their own, so three draws in seven are a plain payment.
  switch (upTo(6)) {
    case 0:
      return withCoupon(toPay, entry, one(undefined, { id: 1, couponId: 1, code: 'C1', label: '', worth: yuan(80) }))
    case 1:
      // `refit` may give nothing, and then the entry stays as it was.
      return refit(toPay, entry, { yhmoney: yuan(toPay) }) ?? entry
    case 2: {
      // The new points discount replaces the present one, so its bound is what is due without
      // that.
      const discountpoint = yuan(dueOf(toPay, { ...entry, discountpoint: 0 }))
      return refit(toPay, entry, { discountpoint, points: discountpoint * 100 }) ?? entry
    }
    case 3: {
      // Earlier lines of types 2 and 3 go first, so the new one confirms the whole rest. Where
      // nothing is due the old entry stays.
      const rest = without(toPay, entry, [2, 3])
      const amount = dueOf(toPay, rest)
      return amount ? confirmed(rest, one(2, 3), amount, 'L') : entry
    }
    default:
      return pay(
        toPay,
        entry,
        one<PayTypeCode>(0, 1, 2, 3, 5, 8, 10),
        one(yuan(300), dueOf(toPay, entry), 0),
        one(Infinity, yuan(60))
      )
  }
}

it('whatever a cashier enters, what is paid, taken off and still due make the total, and nothing falls below 0', () => {
  for (let seed = 1; seed <= 1500; seed++) {
    const chance = dice(seed)
    const { bills: _, ...sums } = anySums(chance)
    let entry = emptyEntry()
    for (let step = 0; step < 12; step++) {
      const before = entry
      entry = anyStep(chance, sums.toPay, before)
      const due = dueOf(sums.toPay, entry)
      // Only an entry that is not locked can be hung.
      const closing = isLocked(entry) ? undefined : chance.one<Closing | undefined>(undefined, 'hung')
      const save = saveFields(sums, entry, { closing, memo: '', staffid: 1 })
      const lines = JSON.parse(save.paytypes) as PaymentEntry[]
      const paid = lines.filter(({ paytype }) => paytype !== 9).reduce((sum, { realValue }) => sum + realValue, 0)
      const off = save.discountMTmoney + save.discountpoint + save.yhmoney + givenDiscounts(sums)
      // A hung bill counts nothing as open, even where `due` is above 0.
      const open = closing ? 0 : due
      const story = () => `seed ${seed}, step ${step}: ${JSON.stringify({ toPay: sums.toPay, before, entry })}`
      // Six decimals leave room for floating point errors but not for a cent.
      expect(paid + off + open + sums.prepaid - sums.surplus, story()).toBeCloseTo(save.totalmoney, 6)
      const slip = slipTotal(sums, entry, undefined)
      expect(slip, `${story()} prints another total`).toBeCloseTo(paidBy(entry) + due + sums.prepaid - sums.surplus, 6)
      const amounts = [
        due,
        changeOf(entry),
        save.discountMTmoney,
        ...lines.flatMap(line => [line.payValue, line.realValue])
      ]
      expect(Math.min(...amounts), story()).toBeGreaterThanOrEqual(0)
      // With nothing due the expression is 0 by itself; otherwise the change has to be 0.
      expect(due && changeOf(entry), `${story()} gives change while something is due`).toBe(0)
    }
  }
}, 30_000)
