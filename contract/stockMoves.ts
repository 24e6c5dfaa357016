/** Why the goods of a shop came or went: a code of the movement log, its text, and which way the goods went. */
interface StockMoveType {
  code: number
  text: string
  way: 1 | -1
  /** The code of a warehouse's log for the same. */
  ware: number
}

const stockMoveTypes: readonly StockMoveType[] = [
  { code: 0, text: '采购入库', way: 1, ware: 0 },
  { code: 1, text: '自主出库', way: -1, ware: 9 },
  { code: 2, text: '盘点出库', way: -1, ware: 8 },
  { code: 3, text: '盘点入库', way: 1, ware: 1 },
  { code: 10, text: '退货入库', way: 1, ware: 3 },
  { code: 11, text: '取消入库', way: 1, ware: 3 },
  { code: 23, text: '', way: 1, ware: 2 },
  { code: 24, text: '反结账入库', way: 1, ware: 3 },
  { code: 25, text: '销售出库', way: -1, ware: 7 },
  { code: 27, text: '积分兑换出库', way: -1, ware: 10 },
  { code: 28, text: '退货出库', way: -1, ware: 11 },
  { code: 29, text: '商城采购入库', way: 1, ware: 0 },
  { code: 30, text: '云仓回货出库', way: -1, ware: 9 },
  { code: 31, text: '云仓补货入库', way: 1, ware: 2 }
]

/** A transfer has one code in the logs of both shops. */
export const transferMove = 22
/** Asks a log for the transfers that left the shop; `transferMove` asks for those that came. */
export const transferSent = 26

/**
 * What a movement is called, and which way it went for a shop; `InShop` is where the goods came to. Some servers send the
 * codes as texts.
 */
export function stockMoveType(sent: number | string, InShop: number | string, ownShop: number): StockMoveType {
  const code = Number(sent)
  if (code === transferMove)
    return Number(InShop) === ownShop
      ? { code, text: '调拨入库', way: 1, ware: 2 }
      : { code, text: '调拨出库', way: -1, ware: 9 }
  return stockMoveTypes.find(type => type.code === code) ?? { code, text: '', way: -1, ware: 9 }
}

/** The movements that a log can be asked for, in the order of the choice. */
export const stockMoveFilters = [31, 0, 29, 3, transferMove, 10, 11, 1, 25, 2, transferSent, 30].map(
  (code): [code: string, text: string] => {
    if (code === transferSent) return [String(code), '调拨出库']
    return [String(code), stockMoveType(code, 1, 1).text]
  }
)

/** The movements that a warehouse's log can be asked for, in the order of the choice. */
export const wareMoveFilters: readonly [code: string, text: string][] = [
  ['0', '采购入库'],
  ['1', '盘点入库'],
  ['2', '调拨入库'],
  ['3', '退货入库'],
  ['7', '销售出库'],
  ['8', '盘点出库'],
  ['9', '调拨出库'],
  ['10', '积分兑换出库'],
  ['11', '退货出库']
]
