import type { Ask, MemberDetail, MemberOperation } from '../../../contract'
import { quietly, resultOf } from '../../core/accepted'
import type { Booking } from '../../core/booking'
import { readDate } from '../../core/dates'
import { withNumbers } from '../../core/inForm'
import { roundMoney, summed } from '../../core/money'
import { post, RequestFailure } from '../../core/requests'
import { isOwnAct, type ReadLog } from '../log/ownAct'
import type { Sent } from '../payment/sent'

const found = <Card>(cards: Card[] | null | undefined) => {
  if (!cards?.[0]) throw new RequestFailure(200, { message: '没有找到这张会员卡' })
  return cards[0]
}

/** A card as its form edits it. Like the next one it fails with the reason. */
export const cardOf = async (id: number) =>
  withNumbers(found(await resultOf(post('Member/GetMemCardById', { id }))), [
    'Sex',
    'YzType',
    'Staff',
    'PassDate',
    'BirthdayYear'
  ])

/** A card with all its sums, its coupons and what its member owes. */
export async function cardDetail(Id: number) {
  const { dt, dt2, dt3 } = await resultOf(post('Member/Getmemberdetail', { Id }))
  const card = withNumbers(found(dt), ['Sex', 'PassDate', 'BirthdayYear'])
  const [hung] = dt2?.ds ?? []
  return {
    card: { ...card, Money: summed(card.Money), GiftMoney: summed(card.GiftMoney), Point: summed(card.Point) },
    // where nothing is hung, its sum may be missing
    hung: { st: summed(hung?.st), ed: summed(hung?.ed) },
    coupons: Number(dt3) || 0
  }
}

/** Whether the server has noted this after it was sent. The two clocks may differ by a little. */
export const isSince = (time: string, sent: Date) => readDate(time).getTime() > sent.getTime() - 60_000

/** What the log of operations has of a card, of one kind. */
export const operationsOn =
  ({ CardID }: Pick<MemberDetail, 'CardID'>, type: MemberOperation): ReadLog =>
  async (startdate, enddate) => {
    const ask = { startdate, enddate, key: CardID, type, pageindex: 1, pagesize: 100 }
    const found = await quietly(post('MemLog/GetMemLog_List', ask))
    return found?.rows
      .filter(row => row.CardID === CardID)
      .map(({ MasterName, CreateDate, LogContent }) => ({
        by: MasterName,
        time: CreateDate,
        amounts: (LogContent.match(/\d+(\.\d+)?/g) ?? []).map(Number)
      }))
  }

/** What the log of recharges has of a card, of one kind; not what was taken back. */
export const rechargesOn =
  ({ CardID }: Pick<MemberDetail, 'CardID'>, opertype: Ask<'Log/GetRechargeLog'>['opertype']): ReadLog =>
  async (startdate, enddate) => {
    const ask = { startdate, enddate, LogUser: CardID, opertype, pageindex: 1, pagesize: 100 }
    const found = await quietly(post('Log/GetRechargeLog', ask))
    return found?.rows
      .filter(row => row.CardID === CardID && Number(row.State) === 0)
      .map(row => ({ by: row.MasterName, time: row.CreateTime, amounts: [Number(row.ChangeMoney)] }))
  }

type CardSums = Pick<MemberDetail, 'Id' | 'Money' | 'GiftMoney' | 'Point'>

/** What a booking reads: whether the card, as it was read `before`, was changed by what was `sent` from here. */
export function arrivedOn(
  before: CardSums,
  change: Partial<Omit<CardSums, 'Id'>>,
  sent: Sent,
  log: ReadLog
): Pick<Booking, 'arrived' | 'compares'> {
  const wanted = Object.entries(change) as [keyof typeof change, number][]
  async function arrived() {
    const { card } = await cardDetail(before.Id)
    const more = wanted.map(([field]) => roundMoney(card[field] - before[field]))
    if (more.every(amount => !amount)) return false
    const isAll = more.every((amount, index) => amount === roundMoney(wanted[index]![1]))
    const amounts = wanted.map(([, amount]) => Math.abs(amount))
    return isOwnAct(sent, log, amounts, { isAll })
  }
  return { arrived, compares: true }
}
