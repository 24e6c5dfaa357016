import type { MemberDetail } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { readDate } from '../../core/dates'
import { withNumbers } from '../../core/inForm'
import { roundMoney, summed } from '../../core/money'
import { post, RequestFailure } from '../../core/requests'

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

type CardSums = Pick<MemberDetail, 'Id' | 'Money' | 'GiftMoney' | 'Point'>

/**
 * What a booking reads: whether the card has changed by exactly this since it was read. Nothing where something else was
 * done with it as well.
 */
export function arrivedOn(before: CardSums, change: Partial<Omit<CardSums, 'Id'>>) {
  const fields = ['Money', 'GiftMoney', 'Point'] as const
  async function arrived() {
    const { card } = await cardDetail(before.Id)
    const more = fields.map(field => roundMoney(card[field] - before[field]))
    if (more.every((amount, index) => amount === roundMoney(change[fields[index]!] ?? 0))) return true
    return more.every(amount => !amount) ? false : undefined
  }
  return { arrived, compares: true }
}
