import type { CheckedOutGoods, CheckedOutGoodsPeriod, GoodsPeriod, SoldGoods } from '../../../../contract'
import type { BarChart } from '../../../core/chartKinds'
import { handed } from '../../../core/router'
import { staffById } from '../../../shared/list/staffCodes'

/** Empty for all of the staff, and for all classes. */
export interface GoodsFilters {
  staff: number | ''
  classname: string
}

/** What free, hung and commission money is told of: only that of goods that were checked out. */
type Told<All, Known> = Known & Partial<Omit<All, keyof Known>>
export type GoodsRow = Told<CheckedOutGoods, Omit<SoldGoods, 'pzquantity'>> & { pzcount?: number }
export type SingleRow = Told<CheckedOutGoodsPeriod, GoodsPeriod>

/** The staff to choose from, and whoever was handed over to this page: that person may have left the shop. */
export function staffFor(page: string) {
  const { key, name = '' } = handed<{ key: number; name: string }>(page)
  const codes = () => {
    const staff = staffById()
    return key === undefined || staff.some(([id]) => id === key) ? staff : [[key, name] as const, ...staff]
  }
  const nameOf = (staff: number | '' = '') => codes().find(([id]) => id === staff)?.[1] ?? ''
  return { key, codes, nameOf }
}

interface Bars {
  money: BarChart['bars']
  quantity: BarChart['bars']
}

/** A bar for everybody, in the order of the answer. */
export const barsOf = <Name extends string>(
  sales: readonly (Record<Name, string> & { discounttotal: number; quantity: number })[] | null | undefined,
  name: Name
): Bars => ({
  money: (sales ?? []).map(each => [each[name], each.discounttotal]),
  quantity: (sales ?? []).map(each => [each[name], each.quantity])
})

/** What the bars can be switched between. */
export const measuresOf = (word: string, { money, quantity }: Bars) =>
  [
    { label: `${word}金额`, axis: '消费金额 (元)', unit: '元', bars: money },
    { label: `${word}数量`, axis: '消费数量', bars: quantity }
  ] as const
