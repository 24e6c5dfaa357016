import type { PageIndexQuery, StaffGoodsAsk, StaffSales } from '../../../contract'
import { billsOf, counts } from '../books/bills'
import { goodsCommission } from '../books/commissions'
import { daysOf, liesIn, type Stretch } from '../books/periods'
import { byGoods, isOfClass, linesOf, openedBills, soldFor, soldSums, type SoldLine } from '../books/soldGoods'
import { grouped, total } from '../books/sums'
import { businessPeriods, sales } from '../books/turnover'
import { staffName, type Shop } from '../company'
import { pageByKey } from './paging'

/** A report on goods: which ones count in a stretch, and to which of the staff each belongs. */
interface GoodsReport {
  lines: (shop: Shop, stretch: Stretch) => SoldLine[]
  whose: (line: SoldLine) => number
}

export const ofOpenedBills: GoodsReport = {
  lines: (shop, stretch) =>
    openedBills(shop, stretch).flatMap(bill =>
      bill.lines.filter(counts).map(line => ({ at: bill.opened, bill, line }))
    ),
  whose: ({ bill }) => bill.opuser
}
export const ofCheckouts: GoodsReport = {
  lines: (shop, stretch) => linesOf(sales(shop, stretch)),
  whose: ({ sale }) => sale!.settlement.by
}
export const ordered: GoodsReport = {
  lines: (shop, stretch) =>
    billsOf(shop).flatMap(bill =>
      bill.lines.filter(line => counts(line) && liesIn(line.at, stretch)).map(line => ({ at: line.at, bill, line }))
    ),
  whose: ({ line }) => line.by
}

const isOf =
  ({ whose }: GoodsReport, { staffid }: StaffGoodsAsk) =>
  (line: SoldLine) =>
    !staffid || whose(line) === staffid

type More<Sums> = (lines: SoldLine[]) => Sums

/** The goods of one person or of all, those with most money first, and beside them what each of the staff has sold. */
export function goodsOverview<Sums = object>(report: GoodsReport, shop: Shop, ask: StaffGoodsAsk, more?: More<Sums>) {
  const lines = report.lines(shop, daysOf(shop, ask)).filter(isOfClass(shop, ask.classname))
  const chartdata: StaffSales[] = grouped(lines, report.whose)
    .map(([id, lines]) => ({ MasterName: staffName(id), ...soldSums(lines) }))
    .sort((one, other) => other.discounttotal - one.discounttotal)
  const realdata = byGoods(shop, lines.filter(isOf(report, ask)))
    .map(({ lines, ...goods }) => ({ ...goods, ...soldSums(lines), ...(more?.(lines) as Sums) }))
    .sort((one, other) => other.discounttotal - one.discounttotal)
  return { realdata, chartdata }
}

/** One goods after the other, each by its periods. */
export function goodsDetails<Sums = object>(
  report: GoodsReport,
  shop: Shop,
  ask: StaffGoodsAsk & PageIndexQuery,
  more?: More<Sums>
) {
  const rows = businessPeriods(shop, ask).flatMap(period => {
    const lines = report.lines(shop, period).filter(isOfClass(shop, ask.classname)).filter(isOf(report, ask))
    return byGoods(shop, lines).map(({ lines, ...goods }) => {
      const { quantity: salecount, pzquantity: pzcount, discounttotal: saletotal } = soldSums(lines)
      return { ...goods, dt: period.label, salecount, pzcount, saletotal, ...(more?.(lines) as Sums) }
    })
  })
  return pageByKey(rows, ({ goodsid }) => goodsid, ask)
}

/** What of these goods was given free, was hung at first, and earned a commission. */
export const checkoutSums = (shop: Shop) => (lines: SoldLine[]) => {
  const closedAs = (...kinds: number[]) =>
    total(lines, sold => (kinds.includes(sold.sale!.settlement.kind) ? soldFor(sold) : 0))
  return { mdje: closedAs(1), gdje: closedAs(2, 3), ComMoney: total(lines, line => goodsCommission(shop, line)) }
}
