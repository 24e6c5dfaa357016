/*
 * Describes the tables of goods sold and returned, and sums up their rows. The name columns for
 * classes and items stand apart from the figures, which both kinds of rows share. The rate of each
 * row is shown as it came, whereas marginOf works out the one for all rows from their totals.
 */
import type { ClassSales, ItemSales } from '../../../contract'
import { roundMoney, totalText } from '../../core/money'
import type { Column } from '../../shared/list/columns'
import { wholeSum } from '../../shared/report/ranking'

export const classColumns: Column<Pick<ClassSales, 'classname'>>[] = [
  { field: 'classname', label: '分类名', width: 120 }
]
export const itemColumns: Column<Pick<ItemSales, 'GoodsName' | 'classname'>>[] = [
  { field: 'GoodsName', label: '商品名', width: 120 },
  { field: 'classname', label: '分类名' }
]

export const salesTip = '销售金额 = 会员(商品)折扣'

type Sales = Partial<Omit<ClassSales, 'classname'>>
/**
 * A rate that is missing or no number reads "0.00%".
 */
const rate = (profitrate: unknown) => `${(Number(profitrate) || 0).toFixed(2)}%`
/** What was sold, and earned by it. */
export const salesColumns: Column<Sales>[] = [
  { field: 'salequantity', label: '销售数量', form: 'count', under: '销量', total: wholeSum('salequantity') },
  { field: 'pzquantity', label: '配赠数量', form: 'count', under: '销量', total: wholeSum('pzquantity') },
  { field: 'ysje', label: '应收金额', form: 'money', total: true },
  { field: 'saletotal', label: '销售金额', form: 'money', tip: salesTip, total: true },
  { field: 'costtotal', label: '成本', form: 'money', total: true },
  { field: 'profit', label: '销售毛利', form: 'money', total: true },
  { field: 'profitrate', label: '销售毛利率', form: 'count', width: 88, value: ({ profitrate }) => rate(profitrate) }
]

/** What all of it earned, in per cent of the sales; nothing sold has earned nothing. */
export function marginOf(rows?: readonly Sales[]) {
  // totalText gives text, so both sums become numbers before they are divided. Rates of single
  // rows cannot be added or averaged, as they weigh small and large sales alike.
  const [sold, earned] = [Number(totalText(rows, 'saletotal')), Number(totalText(rows, 'profit'))]
  // Anything but a positive sum of sales gives 0, which avoids dividing by zero: 0 sold with -12
  // earned reads "0.00%".
  return rate(sold > 0 ? (earned / sold) * 100 : 0)
}

type Returns = Pick<ClassSales, 'salequantity' | 'saletotal'>
export const returnsSums = (rows?: readonly Returns[]) => [
  { label: '退货金额', value: totalText(rows, 'saletotal') },
  { label: '退货数量', value: roundMoney(totalText(rows, 'salequantity')) }
]
export const returnsColumns: Column<Returns>[] = [
  { field: 'salequantity', label: '退货数量', form: 'count', total: wholeSum('salequantity') },
  { field: 'saletotal', label: '退货金额', form: 'money', total: true }
]
