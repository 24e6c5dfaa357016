import type { Answer, MemberRecharge, MemberRecord } from '../../../contract'
import { firstText } from '../../core/accepted'
import type { Done } from '../../core/carryOut'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { saveTaken } from '../payment/taken'
import { cardOf } from './card'
import { slipIn } from './recharge'

const balance = (card: Pick<MemberRecord, 'Money' | 'GiftMoney'>) =>
  roundMoney(Number(card.Money) + Number(card.GiftMoney || 0))

/** What the server sends beside a success: the slip, and why no message went out. */
function savedWith({ answer }: Done<Answer<'RechargeMoney/SaveRechargeMoney'>>) {
  const { status, msg = '', data } = answer?.result ?? {}
  return { slip: slipIn(data), sms: Number(status) === 2 ? msg : undefined }
}
export type SavedRecharge = ReturnType<typeof savedWith>

/** Saves a recharge; `isScanned` when its money was taken by phone. `late` hears of one that has long been given up. */
export async function saveRecharge(
  key: string,
  ask: MemberRecharge,
  card: MemberRecord,
  { isScanned, late }: { isScanned: boolean; late: (saved: SavedRecharge) => unknown }
) {
  const { MemID, CardName, PayMoney, RealMoney } = ask.payLog
  const done = await saveTaken(key, {
    send: () => post(isScanned ? 'Tea/ScanMoneySaveRechargeMoney' : 'RechargeMoney/SaveRechargeMoney', ask),
    refused(answer) {
      if (answer.code !== '1') return firstText(answer.result, answer.message) ?? '充值失败！'
      return answer.result?.status > 0 ? undefined : `充值失败！${firstText(answer.result?.msg) ?? ''}`
    },
    success: '充值成功！',
    late: done => late(savedWith(done)),
    booking: {
      about: `RechargeMoney ${MemID}`,
      name: `${CardName}充值${PayMoney}元`,
      listedIn: '会员充值记录',
      listedFor: '会员充值记录',
      async arrived() {
        const more = roundMoney(balance(await cardOf(MemID)) - balance(card))
        // any other difference may hold this recharge, and a purchase since
        return more === RealMoney || (more === 0 ? false : undefined)
      }
    }
  })
  return done && savedWith(done)
}
