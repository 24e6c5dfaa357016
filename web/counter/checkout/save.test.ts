/*
 * Runs a sale through the real sums, entry and save fields, then checks what the counter would
 * send and print. Nothing is mocked and no request is made, so a change in the shared payment code
 * can fail these tests too.
 */
import { expect, it } from 'vitest'
import type { BillMember } from '../../../contract'
import { basketOf } from '../keptGoods'
import { emptyEntry, pay, withCoupon, type Entry } from '../../shared/payment/entry'
import { goodsBill } from '../../shared/payment/goodsBill'
import { sumsOf } from '../../shared/payment/sums'
import { saveFields, type Closing } from '../../shared/payment/toSave'
import { counterReceipt } from './receipt'
import { counterSave, type Buyer } from './save'

const tea = { goods_id: 1, GoodsName: '茶', price: 50, quantity: 2, total: 100, state: 0, ispz: 0, IsDiscount: 1 }
/**
 * The 0.9 takes 10 off the 100 for the teas, which leaves 90 to pay.
 */
const member = { vipcard: 7, CardName: '王', CardID: '88', Money: 60, IsDiscountCard: 1, DiscountPercent: 0.9 }
/**
 * The blanks around the street are there to be trimmed when the address is put together.
 */
const buyer: Buyer = {
  buyname: '王',
  buyphone: '139',
  buypaytype: '全款',
  region: ['浙江省', '杭州市'],
  street: ' 1 号 '
}

/** Two teas for 100, for this member or for nobody, as they stand when they are saved. */
function settling(enter: (toPay: number) => Entry, who?: typeof member, closing?: Closing) {
  const basis = {
    bills: [goodsBill(basketOf([tea as never]))],
    member: who as (typeof member & BillMember) | undefined,
    activities: [],
    onStandingPrice: true,
    prepaid: 0,
    rounding: false
  }
  const { bills, ...sums } = sumsOf(basis)
  // The amount due is known only after the sums, so each test gives a function that builds its
  // entry from it.
  const entry = enter(sums.toPay)
  const ask = saveFields(sums, entry, { member: basis.member, closing, memo: '', staffid: 1 })
  return { ask, basis, bills, sums, entry, closing, payments: [] }
}
const coupon = { id: 3, couponId: 4, code: '', label: '', worth: 30 }

// Of the 90 due the coupon covers 30 and the balance of 60 the rest. The total sent is 100 - 10 -
// 30 = 60, and 60 - 60 leaves a balance of 0, which must be sent as 0 and not left out.
it('the total is net of all discounts, and the balance is told only where it pays', () => {
  const save = counterSave(
    settling(toPay => pay(toPay, pay(toPay, withCoupon(toPay, emptyEntry(), coupon), 0, 0), 8, 60), member),
    buyer,
    '李'
  )
  expect(save).toMatchObject({
    totalmoney: 60,
    memberye: 0,
    memid: 7,
    CardName: '王(88)',
    buyaddress: '浙江省,杭州市 1 号'
  })
  // The line of type 0 holds no amount and is not sent.
  expect(JSON.parse(save.paytypes)).toEqual([
    { paytype: 9, payValue: 30, realValue: 30, barcode: '' },
    { paytype: 8, payValue: 60, realValue: 60, barcode: '' }
  ])
  const cash = counterSave(
    settling(toPay => pay(toPay, emptyEntry(), 0, 100)),
    buyer,
    ' 张先生 '
  )
  // Without a member the trimmed search text serves as the name, and no balance is told.
  expect([cash.memberye, cash.memid, cash.CardName, cash.totalmoney]).toEqual([undefined, undefined, '张先生', 100])
})

/**
 * Empty facts stand for a basket that was never kept; month 0 is January.
 */
const shown = (...given: Parameters<typeof settling>) =>
  counterReceipt({}, settling(...given), new Date(2027, 0, 2, 3, 4, 5))

it('a receipt tells what was paid, and leaves out what nobody knows', () => {
  const sections = shown(toPay => pay(toPay, emptyEntry(), 0, 40), member)
  expect(sections.map(({ title }) => title).filter(Boolean)).toEqual(['优惠金额:10.00元', '实付款:40元'])
  expect(sections[0]!.lines).toEqual([['结账时间:', '2027-01-02 03:04:05']])
  expect(sections[1]!.columns).toEqual([
    ['名称', '数量*单价'],
    ['茶', '2*50']
  ])
  expect(sections[2]!.lines).toEqual([['商品总额:', '100元']])
  expect(sections[4]!.lines).toContainEqual(['会员卡号:', '88'])
  // Nothing is paid and no member lowers the price, so the whole 100 is waived.
  expect(shown(emptyEntry, undefined, 'free')[4]!.title).toBe('免单金额:100元')
})
