/*
 * Checks how a server answer becomes the record that the desk works with. The small builders fill
 * in only the fields a case needs, and `read` puts a plain bill with id 1 under each answer. The
 * cases cover signs of returned lines, figures and ids sent as texts, the sorting of goods,
 * payments and times to their merged bills, and contents that can't be parsed.
 */
import { expect, test } from 'vitest'
import type { BillLine, ConsumptionBill, PauseRecord, PaymentRecord, RoomBillAnswer } from '../../../contract'
import { readRoomBill } from './record'

const bill = (given: Partial<ConsumptionBill>) =>
  ({ Id: 1, phraseMoney: 0, roomMoney: 0, serviceMoney: 0, vipcard: 0, ...given }) as ConsumptionBill
const line = (given: Partial<BillLine>) =>
  ({
    bill_id: 1,
    price: 15,
    quantity: 1,
    total: 15,
    state: 0,
    ispz: 0,
    orderdate: '2026-05-01 09:03:04',
    ...given
  }) as BillLine
const paid = (bill_id: number, paymoney: number) => ({ bill_id, paymoney, orderdate: '' }) as PaymentRecord
/**
 * An answer with its own `bill` replaces the default one. An empty list there would give undefined
 * in spite of the `!`.
 */
const read = (answer: RoomBillAnswer) => readRoomBill({ bill: [bill({})], ...answer })!

test('a room without a bill has no record', () => {
  expect(readRoomBill({ bill: [] })).toBeUndefined()
  expect(readRoomBill({})).toBeUndefined()
})

test('a returned line counts against the bill, yet its pieces were ordered', () => {
  const record = read({ detail: [line({ state: 2, quantity: 2, total: 30 }), line({ quantity: 3, total: 45 })] })
  // Only quantity and total change sign. The unit price stays 15, the list price, as `vipcard` is
  // 0.
  expect(record.currentBillDetail[0]).toMatchObject({ quantity: -2, total: -30, discountprice: 15 })
  // Counted from the lines as sent, before the sign is turned: 2 + 3, not -2 + 3.
  expect(record.currentBillGoodsCount).toBe(5)
})

test('figures that come as texts or not at all are figures', () => {
  // The state is compared strictly with 2, so a "2" left as text would keep the line from being
  // turned round.
  const sent = { quantity: '2', total: '30.00', ispz: null, state: '2' } as unknown as Partial<BillLine>
  expect(read({ detail: [line(sent)] }).currentBillDetail[0]).toMatchObject({ quantity: -2, total: -30, ispz: 0 })
  const pause = { state: '0', enddate: '2026-05-01 09:30:00' } as unknown as PauseRecord
  // The end of the running pause keeps its full date, whereas the times in `pauseTime` are
  // shortened.
  expect(read({ pauseTime: [pause] }).pausedUntil).toBe(pause.enddate)
})

test('what belongs together is found by ids that come as texts', () => {
  // Turns every value of a row into text, ids included, so that a strict comparison without
  // conversion would find nothing.
  const texts = <Row extends object>(row: Row) =>
    Object.fromEntries(Object.entries(row).map(([field, value]) => [field, String(value)])) as Row
  const { currentBill, mergeBills } = read({
    bill: [texts(bill({ roomid: 7 }))],
    MergeBill: [texts(bill({ Id: 2 }))],
    mergeBillDetail: [texts(line({ id: 21, bill_id: 2 }))],
    mergebillPay: [texts(paid(2, 10))]
  })
  expect(currentBill).toMatchObject({ Id: 1, roomid: 7 })
  expect(mergeBills[0]).toMatchObject({ Id: 2, prepaid: 10, detail: [{ id: 21 }] })
})

test('merged bills keep their own goods, money and time', () => {
  // Payments and times come mixed, 3 before 2, so matching by position instead of by id would
  // fail.
  const record = read({
    MergeBill: [bill({ Id: 2, phraseMoney: 8, roomMoney: 2.5 }), bill({ Id: 3, serviceMoney: 20 })],
    mergeBillDetail: [line({ id: 21, bill_id: 2, state: 2, quantity: 4 }), line({ id: 31, bill_id: 3 })],
    mergebillPay: [paid(3, 50), paid(2, 10), paid(3, -20.1)],
    mergebilltime: [3, 2, 3].map(mainid => ({ mainid, starttime: '2026-05-01 23:59:00' }) as never)
  })
  const [second, third] = record.mergeBills
  // 8 + 2.5 is 10.5 for the second bill; with 20 for the third that makes 30.5.
  expect(record.mergeBillsTotal).toBe(30.5)
  expect([second!.total, third!.total]).toEqual([10.5, 20])
  // 50 - 20.1 for the third bill: a refund is a negative payment and lowers what is prepaid.
  expect([second!.prepaid, third!.prepaid]).toEqual([10, 29.9])
  expect([second!.detail.map(({ id }) => id), third!.detail.map(({ id }) => id)]).toEqual([[21], [31]])
  expect([second!.mergebilltime.length, third!.mergebilltime.length]).toEqual([1, 2])
  // only the bill's own returned lines are turned round
  expect(second!.detail[0]!.quantity).toBe(4)
  expect(third!.mergebilltime[0]!.starttime).toBe('05-01 23:59')
})

test('what was given back is no longer prepaid', () => {
  expect(read({ pay: [paid(1, 100), paid(1, -30)] }).received).toBe(70)
})

// Broken, empty or null contents give an empty list, so one bad line doesn't stop the whole bill
// from being read.
test.each([
  ['[{"GoodsName":"瓜子"}]', 1],
  ['[{', 0],
  ['', 0],
  [null, 0]
])('package contents %j give %i items', (baohangood, items) => {
  expect(read({ detail: [line({ baohangood: baohangood as string })] }).currentBillDetail[0]!.baohangood).toHaveLength(
    items
  )
})
