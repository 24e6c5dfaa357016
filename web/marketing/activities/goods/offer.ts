/*
 * Translates a price-lowering activity between its stored records and the form it is typed in. The
 * two readers bring differing record layouts into one Offer, typedOffer joins that with goods
 * loaded separately, offerFault checks the result, and the two writers put it back into the layout
 * of their own endpoint. For an edited activity the Offer must be handed to the writer again: its
 * Id, State and the fields no editor shows come from there, and without it the record goes out as
 * a new one with Id 0.
 */
import {
  flatTimes,
  readTimes,
  timesOfFlat,
  writeTimes,
  type Ask,
  type DiscountActivity,
  type GoodsItem,
  type MallActivityRecord,
  type TimeRule,
  type Validity
} from '../../../../contract'
import { jsonText } from '../../../core/json'
import { shownAmount } from '../../../core/money'
import { shownText } from '../../../core/text'
import { rowsOf } from '../../../shared/list/pageOf'
import { boxStates } from '../../weekdays'
import { timesFault, typedTimes, unseen, validityToSave, type TypedTimes } from '../times'

type Shared = 'Id' | 'ActName' | 'Role' | 'State' | 'Online' | 'Offline' | 'Sendway' | 'Coups' | 'CreateTime'

/** An activity that lowers the price of goods, read from the shop's records or from the mall's. */
export interface Offer extends Validity, Pick<DiscountActivity, Shared> {
  /** Nothing where it can't be read. */
  times?: TimeRule
  /** Tenths of the price, or what is taken off each unit. */
  value: number | string
  /** Ids of its goods, joined by ",". */
  goods: string
  /**
   * Set from the mall's records alone; a shop record is read with false.
   */
  isForAll: boolean
}

/**
 * Value and ids stand in the first entry of the list in ActInfo, and an empty list leaves both as
 * ''. The names in value2 are written for the record but not read back here.
 */
export function shopOffer(record: DiscountActivity): Offer {
  const [rule] = rowsOf(jsonText(record.ActInfo, []))
  const [value, goods] = [rule?.value1 ?? '', rule?.value3 ?? '']
  return { ...record, times: readTimes(record.ActTime), value, goods, isForAll: false }
}

export function mallOffer(record: MallActivityRecord): Offer {
  // Both fields have to say 'true'. A single item that is itself named "true" gives ActInfo2
  // 'true' but an id such as '12' in ActInfo3, and so stays a list of goods.
  const isForAll = record.ActInfo2 === 'true' && record.ActInfo3 === 'true'
  const goods = isForAll ? '' : (record.ActInfo3 ?? '')
  return { ...record, times: timesOfFlat(record), value: record.ActInfo1 ?? '', goods, isForAll }
}

/**
 * Sendway comes as a number or as text, and Number makes 0 and '0' alike. Whatever isn't 0 is an
 * amount, an undefined one too, since NaN differs from 0.
 */
export const isAmount = ({ Sendway }: Pick<Offer, 'Sendway'>) => Number(Sendway) !== 0
export const wayText = (offer: Pick<Offer, 'Sendway'>) => (isAmount(offer) ? '减免金额' : '折扣')
export const offText = (offer: Pick<Offer, 'Sendway' | 'value'>) =>
  `${shownAmount(offer.value)}${isAmount(offer) ? '元' : '折'}`

export type OfferGoods = Pick<GoodsItem, 'Id' | 'GoodsName' | 'Price' | 'MeasureUnit'>

export interface TypedOffer {
  ActName: string
  Role: '0' | '1'
  Sendway: '0' | '1'
  value: number | string
  times: TypedTimes
  isForAll: boolean
  goods: OfferGoods[]
}

/** The records hold texts, the box a number. */
const readValue = (value: number | string) =>
  String(value).trim() && Number.isFinite(Number(value)) ? Number(value) : value

/**
 * Without an offer the form begins as a discount with an empty value. A stored '9.5' becomes the
 * number 9.5, while text that is no number stays as it is, so that valueFault can refuse it. The
 * goods are handed in because an Offer holds just their ids.
 */
export const typedOffer = (offer: Offer | undefined, goods: OfferGoods[]): TypedOffer => ({
  ActName: shownText(offer?.ActName),
  Role: String(offer?.Role) === '1' ? '1' : '0',
  Sendway: offer && isAmount(offer) ? '1' : '0',
  value: readValue(offer?.value ?? ''),
  times: typedTimes(offer),
  isForAll: offer?.isForAll ?? false,
  goods
})

/** Both lists, each of the goods once. */
export const joined = (goods: readonly OfferGoods[], more: readonly OfferGoods[]) => [
  ...goods,
  ...more.filter(({ Id }) => !goods.some(each => each.Id === Id))
]

function valueFault({ Sendway, value }: TypedOffer) {
  // This has to come first: Number('') is 0, and an empty box would pass as a value of 0.
  if (!String(value).trim()) return '请填写折扣或减免金额!'
  const number = Number(value)
  const isRight = Number.isFinite(number) && number >= 0
  if (Sendway === '1') return isRight ? undefined : '优惠金额不正确!'
  // a coupon's factor: the goods would go for a tenth of what was meant
  if (number > 0 && number < 1) return '折扣不正确! 八五折请填写8.5'
  // Leaves 0 and the range from 1 to below 10: 9.5 passes, while 10 tenths would be the full
  // price.
  return isRight && number < 10 ? undefined : '折扣不正确!'
}

/** `isWaiting`: the goods that the activity has already are still on their way. */
export function offerFault(typed: TypedOffer, isWaiting: boolean) {
  // The first fault found is the one told, so the order here is the order in which a user meets
  // them. A fault names its box where it has one; missing goods are told as bare text.
  if (!typed.times.weekdays.length) return { box: '星期', text: '请选择活动生效星期!' }
  if (!typed.ActName.trim()) return { box: '活动名称', text: '请填写活动名称!' }
  const wrong = timesFault(typed.times)
  if (wrong) return wrong
  const text = valueFault(typed)
  if (text) return { box: typed.Sendway === '0' ? '折扣' : '减免金额', text }
  // While the goods are on their way the list may look complete and isn't: saving then would
  // replace the activity's goods with the part that is there.
  if (!typed.isForAll && (isWaiting || !typed.goods.length)) return '请添加商品!'
}

const sharedToSave = (typed: TypedOffer, offer?: Offer) => ({
  Id: offer?.Id ?? 0,
  ActName: typed.ActName.trim(),
  ActType: 9 as const,
  ...validityToSave(typed.times, offer),
  ...unseen(offer),
  State: Number(offer?.State ?? 0) ? (1 as const) : (0 as const),
  Sendway: Number(typed.Sendway),
  type: [] as [],
  ...boxStates(typed.times.weekdays)
})

/**
 * Both walk the same list, so the third name belongs to the third id.
 */
const names = ({ goods }: TypedOffer) => goods.map(({ GoodsName }) => GoodsName).join(',')
const ids = ({ goods }: TypedOffer) => goods.map(({ Id }) => Id).join(',')

/**
 * ActInfo is a list of one entry because shopOffer reads the first. The times go into one field
 * here, but are spread over many in the mall's record.
 */
export const shopOfferToSave = (typed: TypedOffer, offer?: Offer): Ask<'Activity/SaveActivity'> => ({
  ...sharedToSave(typed, offer),
  Role: typed.Role,
  ActTime: writeTimes(typed.times),
  ActInfo: JSON.stringify([{ value1: String(typed.value), value2: names(typed), value3: ids(typed) }])
})

export const mallOfferToSave = (typed: TypedOffer, offer?: Offer): Ask<'Activitymall/SaveActivitymall'> => ({
  ...sharedToSave(typed, offer),
  Role: typed.Role,
  ...flatTimes(typed.times),
  ActInfo1: String(typed.value),
  ActInfo2: typed.isForAll ? 'true' : names(typed),
  ActInfo3: typed.isForAll ? 'true' : ids(typed)
})
