import type { SoldGoods } from '../../../contract'
import type { Shop } from '../company'
import { billsOf, type Bill, type Line } from './bills'
import { cents } from './fees'
import { liesIn, type Stretch } from './periods'
import { goodsOf } from './stock'
import { grouped, total } from './sums'
import type { Sale } from './turnover'

/** Goods of a bill, as a report counts them. */
export interface SoldLine {
  at: Date
  bill: Bill
  /** With a quantity below 0 where their checkout is undone. */
  line: Line
  /** The checkout, where it is this that counts. */
  sale?: Sale
}

/** Nobody has had anything on a cancelled bill. */
export const openedBills = (shop: Shop, stretch: Stretch) =>
  billsOf(shop).filter(({ state, opened }) => state !== 2 && liesIn(opened, stretch))

/** What was charged by these checkouts. */
export const linesOf = (sales: Sale[]): SoldLine[] =>
  sales.flatMap(sale =>
    sale.settlement.charged.lines.map(line => ({
      at: sale.at,
      bill: sale.bill,
      line: sale.sign > 0 ? line : { ...line, quantity: -line.quantity },
      sale
    }))
  )

export const soldFor = ({ line }: SoldLine) => cents((line.discountprice ?? line.price) * line.quantity)
const quantityOf = (lines: SoldLine[], isGift: boolean) =>
  total(lines, ({ line }) => (Boolean(line.ispz) === isGift ? line.quantity : 0))

export const soldSums = (lines: SoldLine[]) => ({
  quantity: quantityOf(lines, false),
  pzquantity: quantityOf(lines, true),
  discounttotal: total(lines, soldFor)
})

const classOf = (shop: Shop, { line }: SoldLine) => goodsOf(shop, line.goods_id).ClassName

/** Whether goods are of a class; all are where none is named. */
export const isOfClass = (shop: Shop, name: string) => (line: SoldLine) => !name || classOf(shop, line) === name

/** The goods one by one, each with its lines. */
export const byGoods = (shop: Shop, lines: SoldLine[]) =>
  grouped(lines, ({ line }) => line.goods_id).map(([goodsid, lines]) => ({
    goodsid,
    goodsname: lines.at(-1)!.line.GoodsName,
    classname: classOf(shop, lines[0]!),
    lines
  }))

export const soldGoods = (shop: Shop, lines: SoldLine[]): SoldGoods[] =>
  byGoods(shop, lines).map(({ goodsname, classname, lines }) => ({ goodsname, classname, ...soldSums(lines) }))
