import type { BillMember, ConsumptionBill, PaymentRecord, PickupRecord, TimeSegment } from '../../../contract'
import { readDate } from '../../core/dates'
import { jsonText } from '../../core/json'
import { resultOf } from '../../core/accepted'
import { summed } from '../../core/money'
import { post, RequestFailure } from '../../core/requests'
import { failureReason } from '../../core/say'
import type { DeskLine } from '../../shared/bill/prices'
import { readRoomBill, type RoomBillRecord } from '../../shared/bill/record'
import { sumsOf, type PayableBill } from '../../shared/payment/sums'
import type { Basis } from '../../shared/payment/useCheckout'

/** One bill of a checkout with its goods and its time. */
export interface CheckoutBill extends PayableBill {
  bill: ConsumptionBill
  lines: DeskLine[]
  segments: Pick<TimeSegment, 'roomname' | 'roomMoney' | 'timespan' | 'starttime'>[]
}

export interface LoadedCheckout {
  record: RoomBillRecord
  basis: Omit<Basis<CheckoutBill>, 'rounding'>
  despositlog: PickupRecord[]
}

const BROKEN = '结账数据异常，请稍后再试'

const paid = (payments: PaymentRecord[] | undefined) => summed(...(payments ?? []).map(({ paymoney }) => paymoney))

const minutes = (pauses: { startdate: string; enddate: string }[]) =>
  pauses.reduce((sum, { startdate, enddate }) => {
    const length = readDate(enddate).getTime() - readDate(startdate).getTime()
    return sum + (length > 0 ? length / 60_000 : 0)
  }, 0)

/**
 * Fetches the bill as it stands now, its money from the server; a text says why it can't be settled. `vipcard` is the
 * member that the bill should have: what is wrong there costs time alone.
 */
export async function loadCheckout(roomid: number, id: number, vipcard: unknown): Promise<LoadedCheckout | string> {
  try {
    return await load(roomid, id, kindOf(vipcard))
  } catch (error) {
    if (error instanceof TypeError) return failureReason(error)
    if (!(error instanceof RequestFailure)) throw error
    // a refusal says why
    return error.status === 200 ? error.reason || `${BROKEN}！` : BROKEN
  }
}

/** Goods that cost something, without a sum that can be charged for them. */
const lacksSum = ({ phraseMoney, lines }: PayableBill) =>
  !Number.isFinite(Number(String(phraseMoney ?? '').trim() || NaN)) &&
  lines.some(({ total, state }) => total > 0 && state !== 2 && state !== 3)

/** The activities are those for members, or those for everybody else. */
const kindOf = (vipcard: unknown) => (Number(vipcard) > 0 ? 0 : 1)
const activitiesFor = (type: 0 | 1) => resultOf(post('Activity/GetActivityListGoods', { type }))

async function load(roomid: number, id: number, expected: 0 | 1): Promise<LoadedCheckout | string> {
  const expectedActivities = activitiesFor(expected)
  // whether they count is only known with the bill
  expectedActivities.catch(() => {})
  const [checkout, room] = await Promise.all([
    resultOf(post('Tea/CheckOut', { roomids: roomid, id, pauseid: 0 })),
    resultOf(post('Tea/GetRoomBill', { roomids: roomid }))
  ])
  const record = readRoomBill(room)
  if (!record) return '桌台已经更新，请手动刷新桌台！'
  const [now] = checkout?.bill ?? []
  if (!now) return BROKEN
  if (Number(now.Id ?? now.id) !== id || record.currentBill.Id !== id) {
    return '结账数据与当前单不一致，请关闭窗口后重开'
  }

  const { pauseTime } = checkout
  const bill = { ...now, Id: id, ...(pauseTime && { pauseTiming_Minutes: minutes(pauseTime) }) }
  const vipcard = Number(bill.vipcard) || 0
  // a refusal is no answer that there are none
  const kind = kindOf(vipcard)
  const answer = await (kind === expected ? expectedActivities : activitiesFor(kind))
  const activities = Array.isArray(answer) ? answer : []
  // goods would be charged at a wrong price
  if (activities.some(({ ActInfo }) => !Array.isArray(jsonText(ActInfo, undefined as unknown)))) return BROKEN
  const basis = {
    bills: [
      { ...bill, bill, lines: record.currentBillDetail, segments: record.currentTime },
      ...record.mergeBills.map(merged => ({
        ...merged,
        bill: merged,
        lines: merged.detail,
        segments: merged.mergebilltime
      }))
    ],
    member: vipcard > 0 ? { ...(bill as BillMember), vipcard } : undefined,
    activities,
    // a bill that names no member at all counts as a member's
    onStandingPrice: bill.memid == null || Number(bill.memid) !== 0,
    prepaid: paid(record.pay) + record.mergeBills.reduce((sum, merged) => sum + paid(merged.pay), 0)
  }
  // what is no number is never due, and what is missing counts 0: the bill would go for nothing
  const isPayable = Number.isFinite(sumsOf({ ...basis, rounding: false }).toPay) && !basis.bills.some(lacksSum)
  if (!isPayable) return `${BROKEN}！`
  return { record, despositlog: checkout.despositlog ?? [], basis }
}
