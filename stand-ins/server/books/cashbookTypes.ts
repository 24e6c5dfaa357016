/*
 * Holds each shop's own list of cash book types, starting from a default set, and lets it be
 * extended, changed and cut. Entries in the cash book carry their own copy of name and kind, so
 * they outlast a type that is renamed or dropped.
 */
import type { CashbookType } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'

/** What the cash book knows expenses (`Type` 0) and incomes (1) by, in their order. */
export const cashbookTypes = kept((shop): CashbookType[] => {
  const list = (Type: 0 | 1, ...names: string[]) =>
    names.map((Name, index) => ({
      Id: 10 * Type + index + 1,
      Name,
      Isable: true,
      Type,
      Sort: index + 1,
      CompID: shop.company.id,
      ShopID: shop.id
    }))
  return [...list(0, '采购', '水电', '房租', '维修'), ...list(1, '场地出租', '废品变卖')]
})

export function saveCashbookType(shop: Shop, model: CashbookType) {
  const types = cashbookTypes(shop)
  const known = types.find(({ Id }) => Id === model.Id)
  if (model.Id && !known) refuse('该类型已经被删除，请刷新')
  // The same name may stand once under each kind.
  if (types.some(type => type !== known && type.Type === model.Type && type.Name === model.Name)) refuse('名称不能重复')
  const saved = { ...model, Id: known?.Id ?? nextId(), CompID: shop.company.id, ShopID: shop.id }
  if (known) Object.assign(known, saved)
  else types.push(saved)
  types.sort((one, other) => Number(one.Sort) - Number(other.Sort) || one.Id - other.Id)
}

export function dropCashbookType(shop: Shop, id: number) {
  const types = cashbookTypes(shop)
  const place = types.findIndex(({ Id }) => Id === id)
  if (place >= 0) types.splice(place, 1)
}
