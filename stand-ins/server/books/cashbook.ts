import { dayText, timeDigits, timeOf } from '../clock'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { cashbookTypes } from './cashbookTypes'
import { cents } from './fees'
import type { Period } from './periods'
import { total } from './sums'

/**
 * What a shop pays out and takes in beside its bills, in the order in which it was written down. An entry never changes:
 * handovers keep those that they have counted, and another one takes its place in the book.
 */
export interface CashEntry {
  readonly Id: number
  readonly BillCode: string
  /** When it was written: a shift counts it by this. */
  readonly at: Date
  /** The time that it belongs to: a month counts it by this. */
  readonly dated: Date
  /** Staff id: who keeps the book. */
  readonly by: number
  /** One of the shop's types, with its name and kind as they were then: 1 income, 0 expense. */
  readonly Type: number
  readonly Name: string
  readonly CType: 0 | 1
  readonly Money: number
  /** How an income came in. */
  readonly PayWay: string
  readonly Memo: string
}

export const cashbook = kept((): CashEntry[] => [])

interface CashGiven {
  Type: number
  Money: number | string
  PayWay?: string
  Memo?: string
  /** Now and the operator where they are missing. */
  CreateTime?: string
  MasterID?: number
}

/** What was written, by a type that the shop offers, or by the one that the entry already has. */
function read({ shop, at, operator }: Deed, given: CashGiven, before?: CashEntry) {
  const isSame = before?.Type === Number(given.Type)
  const type = cashbookTypes(shop).find(({ Id }) => Id === Number(given.Type))
  const { Name, CType } = isSame
    ? before
    : type
      ? { Name: type.Name, CType: type.Type }
      : refuse('该记账类型已经被删除，请重新选择')
  const Money = cents(Number(given.Money))
  if (!(Money > 0)) refuse('金额不能为空！')
  const dated = given.CreateTime ? timeOf(given.CreateTime) : at
  if (isNaN(dated.getTime())) refuse('时间不能为空！')
  const { PayWay = '', Memo = '', MasterID: by = operator.Id } = given
  return { dated, by, Type: Number(given.Type), Name, CType, Money, PayWay, Memo }
}

export function enterCash(deed: Deed, given: CashGiven) {
  const Id = nextId()
  const BillCode = `${timeDigits(deed.at)}${String(Id % 1000).padStart(3, '0')}`
  cashbook(deed.shop).push({ Id, BillCode, at: deed.at, ...read(deed, given) })
}

function placeOf(shop: Shop, id: number) {
  const place = cashbook(shop).findIndex(({ Id }) => Id === Number(id))
  return place < 0 ? refuse('该记录已经被删除，请刷新') : place
}

export function changeCash(deed: Deed, id: number, given: CashGiven) {
  const book = cashbook(deed.shop)
  const place = placeOf(deed.shop, id)
  const before = book[place]!
  book[place] = { ...before, ...read(deed, given, before) }
}

export const dropCash = (shop: Shop, id: number) => void cashbook(shop).splice(placeOf(shop, id), 1)

/** What belongs to these days, oldest first: by their date, at whatever hour the shop's day begins. */
export const cashIn = (shop: Shop, first: string, last: string) =>
  cashbook(shop)
    .filter(({ dated }) => dayText(dated) >= first && dayText(dated) <= last)
    .sort((one, other) => one.dated.getTime() - other.dated.getTime())
export const cashOf = (shop: Shop, { label }: Period) => cashIn(shop, `${label}-01`, `${label}-31`)

/** Expenses and incomes. */
export function cashSums(entries: readonly CashEntry[]) {
  const of = (kind: 0 | 1) => total(entries, ({ CType, Money }) => (CType === kind ? Money : 0))
  return { mdzc: of(0), mdsr: of(1) }
}
