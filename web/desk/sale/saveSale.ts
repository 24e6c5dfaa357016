import type { Answer } from '../../../contract'
import type { Booking, Done } from '../../core/carryOut'
import { post } from '../../core/requests'
import { saveTaken } from '../../shared/payment/taken'
import type { GoodsBill } from '../../shared/payment/goodsBill'
import type { Saved, Settling } from '../../shared/payment/useCheckout'
import { openRoomPhaseDetail } from '../../shared/print/printer'
import { saleLine } from './sale'

/** What a sale is booked under: until it is saved it is on no record, so the next one asks first, whatever it sells. */
const SALE = 'Tea/deliverNewSaleBill'

export const bookingOf = (key: string, total: number): Booking => ({
  about: SALE,
  work: key,
  name: `商品销售${total}元`,
  listedIn: '消费单明细',
  listedFor: '消费单明细'
})

interface Sold extends Saved {
  Id?: number
}

/** Sold is sold, also when the answer leaves out what was asked to be shown of it. */
function soldBy({ answer }: Done<Answer<'Tea/deliverNewSaleBill'>>): Sold {
  const sold = answer?.result?.data
  return { payments: sold?.data, Id: sold?.Id }
}

/** Makes the server create the bill of a sale, with its goods and its payments. */
export async function saveSale(
  key: string,
  { ask, basis, bills, payments }: Settling<GoodsBill>,
  taker: number,
  late: (sold: Sold) => unknown
) {
  const str = JSON.stringify(bills[0]!.lines.map(line => saleLine(line, taker)))
  const done = await saveTaken(payments, {
    send: () => post(SALE, { ...ask, memid: basis.member?.vipcard, str }),
    doneBy: 'code 1',
    lead: '结账失败:',
    booking: bookingOf(key, ask.totalmoney),
    late: done => late(soldBy(done))
  })
  return done && soldBy(done)
}

/** Prints a settled sale: at the server first, then here. */
export async function printSale(id: number, kind: string, totalMoney: number) {
  const answered = await post('Tea/PrintBill', { id, types: 1, jiezhang: kind, totalMoney }).catch(() => undefined)
  if (answered) await openRoomPhaseDetail(id, 1, kind, totalMoney)
}
