/*
 * Runs small answers through readDetail and checks what it derives: the title, the groups of
 * goods, the sums, and which actions the bill or a line of it allows. One base bill and one base
 * line are varied by spreading changes over them, so a case names only what differs. The last
 * block turns to taking goods back: how much is left, what it is worth, which fault is named
 * first, and how a lost return is noticed.
 */
import { describe, expect, it, test } from 'vitest'
import type { BillDetail, DetailedBill, DetailedLine, PaymentRecord } from '../../../../contract'
import { textOf } from '../../form/wrong'
import { canReopen, canReturn, canWriteOff, incomeOf, readDetail } from './detail'
import { leftOf, returnedSince, returnFault, worthOf } from './returnGoods'

/**
 * The cases of a merge lean on this Id of 7: ishebing 7 points at the bill itself and makes it the
 * main one, 3 points at another bill and makes it a part, 0 is no merge.
 */
const bill = {
  Id: 7,
  roomid: 31,
  catename: '听松包间',
  roomname: '松风',
  state: 1,
  statename: '已结账',
  isfree: 0,
  isfreename: '',
  ishebing: 0,
  orderdate: '2026-12-30T09:03:04',
  checkoutdate: '',
  bill_min_phrase_money: 20.5
} as DetailedBill
const line = (given: Partial<DetailedLine> = {}) =>
  ({ id: 1, goods_id: 5, discountprice: 30, quantity: 2, state: 1, ispz: 0, Ishare: 0, ...given }) as DetailedLine
const paid = (paytypeid: number, paymoney: number) => ({ paytypeid, paymoney, orderdate: '' }) as PaymentRecord
/**
 * One row is put in, so a record comes back; a bill within the answer is spread last and would
 * replace it.
 */
const read = (changes: Partial<DetailedBill> = {}, answer: Partial<BillDetail> = {}) =>
  readDetail({ bill: [{ ...bill, ...changes }], ...answer } as BillDetail)!

// A set isfreename takes the place of statename. With roomid 0 the title is fixed before either is
// looked at.
test.each<[title: string, changes: Partial<DetailedBill>]>([
  ['听松包间  -  松风  已结账', {}],
  ['听松包间  -  松风  挂单', { isfreename: '挂单' }],
  ['听松包间  -  松风  已结账《主账单》', { ishebing: 7 }],
  ['听松包间  -  松风  已结账《子账单》', { ishebing: 3 }],
  ['商品消费', { roomid: 0, isfreename: '免单' }]
])('the title %s', (title, changes) => {
  expect(read(changes).title.replaceAll('\u00a0', ' ')).toBe(title)
})

it('puts goods of one price together; what came back is listed but was ordered all the same', () => {
  const { goods, hasReturns } = read(
    {},
    {
      detail: [
        line(),
        line({ id: 2, discountprice: 25 }),
        line({ id: 3, quantity: 1 }),
        line({ id: 4, quantity: -1, state: 2 })
      ]
    }
  )
  expect(
    goods.map(({ discountprice, quantity, lines }) => [discountprice, quantity, lines.map(({ id }) => id)])
  ).toEqual([
    [30, 3, [1, 3, 4]],
    [25, 2, [2]]
  ])
  expect(hasReturns).toBe(true)
})

it('adds up what was hung, received and lacking', () => {
  const MergeBill = [{ bill_min_phrase_money: 9.6 }, { bill_min_phrase_money: 0 }] as BillDetail['MergeBill']
  // Types 9 and 4 and the payment of 0 are filtered out; 80.1 + 20.2 make the hung 100.3.
  const pay = [paid(7, 80.1), paid(7, 20.2), paid(9, 30), paid(4, 5), paid(0, 0), paid(0, 12)]
  // The bill's own 20.5 counts with the 9.6 of the merged one, which gives 30.1. A negative sum
  // received is raised to 0.
  const record = read({}, { MergeBill, pay, summoneytable: { ds2: [{ summoney: -4 }] } })
  expect(record).toMatchObject({ gdmoney: 100.3, bill_min_phrase_money: 30.1, received: 0 })
  expect(record.pay.map(({ paymoney }) => paymoney)).toEqual([80.1, 20.2, 12])
  expect(record.currentBill.orderdate).toBe('2026-12-30 09:03:04')
})

it('a sale earns nothing for time', () => {
  // Amounts of 0 and fields left out give no row; the 60 for the room drops out only because a
  // sale keeps just the first charge.
  const money = { phraseMoney: 50, roomMoney: 60, serviceMoney: 0, yhMoney: 8, discountpoint: 0 } as DetailedBill
  expect(incomeOf(money, false).map(({ name }) => name)).toEqual(['商品费', '包间费', '手动优惠'])
  expect(incomeOf(money, true).map(({ name }) => name)).toEqual(['商品费', '手动优惠'])
})

const back = { detail: [line({ state: 2, quantity: -1 })] }
test.each<[what: string, can: boolean, changes: Partial<DetailedBill>, answer?: Partial<BillDetail>]>([
  ['a paid bill', true, {}],
  ['a free order', true, { isfree: 1 }],
  ['a hung bill that was settled', true, { isfree: 3 }],
  ['a hung bill', false, { isfree: 2 }],
  ['the main bill of a merge', true, { ishebing: 7 }],
  ['a merged bill', false, { ishebing: 3 }],
  ['a bill in use', false, { state: 0 }],
  ['a cancelled bill', false, { state: 2 }],
  ['a bill with returned goods', false, {}, back]
])('can be opened again: %s, %s', (_what, can, changes, answer) => {
  expect(canReopen(read(changes, answer))).toBe(can)
})

it('what was hung is settled on the bill that has its money', () => {
  // Only the 3 makes the bill a part of another; the unchanged bill fails because its isfree is 0.
  const hung = [0, 7, 3].map(ishebing => canWriteOff({ ...bill, isfree: 2, ishebing }))
  expect([...hung, canWriteOff(bill)]).toEqual([true, true, false, false])
})

test.each<[what: string, room: boolean, sale: boolean, goods: Partial<DetailedLine>, isfree?: 1 | 2 | 3]>([
  ['goods', true, true, {}],
  ['goods of a bill that was hung and settled', true, true, {}, 3],
  ['goods of a supplier', false, true, { Ishare: 1 }],
  ['a gift', false, false, { ispz: 1 }],
  ['what came back before', false, false, { state: 2 }],
  ['goods of a free order', false, false, {}, 1],
  ['goods of a hung bill', false, false, {}, 2]
])('can be taken back: %s, from a room %s, from a sale %s', (_what, room, sale, goods, isfree = 0 as never) => {
  // The room is asked first, then the sale, in the order of the two expected columns.
  expect([false, true].map(isSale => canReturn(line(goods), { ...bill, isfree }, isSale))).toEqual([room, sale])
})

describe('taking goods back', () => {
  test.each<[what: string, left: number, others: Partial<DetailedLine>[]]>([
    ['a line of its own', 2, []],
    ['one that has come back in part', 1, [{ state: 2, quantity: -1 }]],
    ['one that has come back whole', 0, [{ state: 2, quantity: -2 }]],
    ['beside another line of these goods', 2, [{ quantity: 3 }, { state: 2, quantity: -3 }]],
    ['beside a cancelled line and a gift', 1, [{ state: 3 }, { ispz: 1 }, { state: 2, quantity: -1 }]],
    ['beside what came back at another price', 2, [{ discountprice: 25, state: 2, quantity: -2 }]]
  ])('leaves of %s: %i', (_what, left, others) => {
    const detail = [line(), ...others.map((other, at) => line({ ...other, id: 10 + at }))]
    expect(leftOf(line(), read({}, { detail }).goods)).toBe(left)
  })

  // The expected worth is price times quantity, but no more than was received: 3 at 10 would be
  // 30, yet with 8 received it is 8.
  test.each([
    ['one of three', 1, 30, 10],
    ['all of them', 3, 30, 30],
    ['what was mostly a discount', 3, 8, 8],
    ['what was paid back already', 1, 0, 0]
  ])('gives for %s what was paid', (_what, quantity, received, worth) =>
    expect(worthOf(line({ discountprice: 10 }), quantity, received)).toBe(worth)
  )

  // Rows with several faults fix the order: quantity before password, password before way. An
  // empty amount is refused, while 0 passes.
  test.each([
    ['退货的商品数量不正确', 0, 10, '', ''],
    ['退货的商品数量不正确', 0.5, 10, '1', '现金'],
    ['退货的商品数量不能超过点单数量', 4, 10, '1', '现金'],
    ['请输入退货金额', 1, '', '1', '现金'],
    ['请输入授权密码', 1, 10, '', ''],
    ['请选择退货方式', 1, 10, '1', ''],
    [undefined, 3, 0, '1', '现金']
  ] as const)('says %s', (fault, qty, money, password, way) =>
    expect(textOf(returnFault(qty, 3, money, password, way))).toBe(fault)
  )

  it('a new returned line tells that a lost request has arrived', () => {
    const before = read({}, { detail: [line(), line({ id: 8, state: 2, quantity: -1 })] })
    const now = (...more: DetailedLine[]) =>
      read({}, { detail: [line(), line({ id: 8, state: 2, quantity: -1 }), ...more] })
    expect(returnedSince(now(), before, 5)).toEqual([])
    expect(returnedSince(now(line({ id: 9, state: 2, quantity: -2 })), before, 5)).toEqual([2])
  })
})
