import { kept, nextId } from '../company'
import { refuse, type Deed } from '../visit'
import { cashbookTypes } from './cashbookTypes'

/** What a shop pays out and takes in beside its bills, in the order in which it was written down. */
export interface CashEntry {
  readonly Id: number
  readonly at: Date
  /** Staff id. */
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

export function enterCash(
  { shop, at, operator }: Deed,
  { Type, Money, PayWay = '', Memo = '' }: Pick<CashEntry, 'Type' | 'Money'> & { PayWay?: string; Memo?: string }
) {
  const type = cashbookTypes(shop).find(({ Id }) => Id === Type) ?? refuse('记账类型不能为空！')
  if (!(Money > 0)) refuse('金额不能为空！')
  const { Name, Type: CType } = type
  cashbook(shop).push({ Id: nextId(), at, by: operator.Id, Type, Name, CType, Money, PayWay, Memo })
}
