import type { Answer, MemberRecharge, MemberRecord } from '../../../contract'
import { firstText } from '../../core/accepted'
import type { Booking, Done } from '../../core/carryOut'
import { daysOfRecord } from '../../core/dates'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { root } from '../../core/root'
import { session } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { saveTaken, type Payment } from '../payment/taken'
import { isMade } from '../payment/till'
import { cardOf, isSince, rechargesOn } from './card'
import { slipIn } from './recharge'

const balance = (card: Pick<MemberRecord, 'Money' | 'GiftMoney'>) =>
  roundMoney(Number(card.Money) + Number(card.GiftMoney || 0))

/** What the server sends beside a success: the slip, and why no message went out. */
function savedWith({ answer }: Done<Answer<'RechargeMoney/SaveRechargeMoney'>>) {
  const { status, msg = '', data } = answer?.result ?? {}
  return { slip: slipIn(data), sms: Number(status) === 2 ? msg : undefined }
}
export type SavedRecharge = ReturnType<typeof savedWith>

/** Whether the log has such a recharge of right now, by this member of the staff. Not everybody may read it. */
async function isLogged(CardID: string, money: number, staff: string, sent: Date) {
  const recharges = await rechargesOn({ CardID }, '会员充值增加余额')(...daysOfRecord(shopNow()))
  return recharges?.some(({ by, time, amounts }) => by === staff && amounts[0] === money && isSince(time, sent))
}

/** What a recharge is booked under, with the card as it was before. */
export function rechargeBooking({ payLog, StaffID }: MemberRecharge, card: MemberRecord): Booking {
  const { MemID, CardID, CardName, PayMoney, RealMoney } = payLog
  const staff = root.stafflist.find(({ Id }) => Id === StaffID)?.MasterName ?? session.get('MasterName')
  const sent = shopNow()
  return {
    about: `RechargeMoney ${MemID}`,
    name: `${CardName}充值${PayMoney}元`,
    listedIn: '会员充值记录',
    listedFor: '会员充值记录',
    async arrived() {
      if (balance(await cardOf(MemID)) === balance(card)) return false
      // the difference may be another desk's recharge, or hold this one and a purchase since
      return (await isLogged(CardID, RealMoney, staff, sent)) || undefined
    },
    compares: true
  }
}

/**
 * Saves a recharge with the `payments` by phone that it records. `late` hears of one that has long been given up.
 */
export async function saveRecharge(
  ask: MemberRecharge,
  card: MemberRecord,
  { payments, late }: { payments: readonly Payment[]; late: (saved: SavedRecharge) => unknown }
) {
  const isScanned = payments.some(isMade)
  const done = await saveTaken(payments, {
    send: () => post(isScanned ? 'Tea/ScanMoneySaveRechargeMoney' : 'RechargeMoney/SaveRechargeMoney', ask),
    doneBy: 'code 1',
    refused(answer) {
      if (answer.code !== '1') return firstText(answer.result, answer.message) ?? '充值失败！'
      return answer.result?.status > 0 ? undefined : `充值失败！${firstText(answer.result?.msg) ?? ''}`
    },
    success: '充值成功！',
    late: done => late(savedWith(done)),
    booking: rechargeBooking(ask, card)
  })
  return done && savedWith(done)
}
