import type { CatalogueGoods, TransferLine } from '../../../contract'
import type { Chosen } from '../../shared/goods/chosen'
import type { Codes } from '../../shared/list/columns'

/** Where a transfer is looked at from: 1 the shop that sends, 2 the one that receives. */
export type Side = 1 | 2

export type TransferAction = '查看' | '取消' | '修改' | '确认调入' | '驳回'

export const underWay = 0
export const cancelled = 1
export const rejected = 2
/** Whatever is none of them has arrived. */
export const isReceived = (state: number) => ![underWay, cancelled, rejected].includes(state)

export function transferState(state: number, side: Side) {
  if (state === cancelled) return '已取消'
  if (state === rejected) return '已驳回'
  return `${state === underWay ? '等待' : '已'}调${side === 1 ? '出' : '入'}`
}

/** The same as lists show them. */
export const transferStates: Codes<string> = (
  [
    ['等待调出', 'warn'],
    ['等待调入', 'warn'],
    ['已取消', 'info'],
    ['已驳回', 'danger'],
    ['已调出', 'ok'],
    ['已调入', 'ok']
  ] as const
).map(([text, tone]) => [text, text, tone])

/** What can be done with a transfer. Only goods of the own shop can be sent once more. */
export function transferActions(state: number, side: Side, isOwn: boolean): TransferAction[] {
  if (side === 2) return state === underWay ? ['查看', '确认调入', '驳回'] : ['查看']
  if (state === underWay) return ['查看', '取消']
  if (state === rejected) return isOwn ? ['查看', '修改', '取消'] : ['查看', '取消']
  return ['查看']
}

type Sent = 'Id' | 'GoodsID' | 'GoodsName' | 'ClassName' | 'XPrice' | 'Price' | 'StockNum' | 'MeasureUnit'
/** Goods as they can be sent. */
export interface GoodsToSend extends Pick<CatalogueGoods, Sent> {
  isKcjs: boolean | 0 | 1
  /** They are given with others. */
  ispei?: boolean | 0 | 1
  ispz?: boolean | 0 | 1
}

/** The line of a bill as it was chosen. */
export const chosenLine = (line: TransferLine): Chosen<GoodsToSend> => ({
  Id: line.ReservedNumber2,
  GoodsID: line.GoodsCode,
  GoodsName: line.GoodsName,
  ClassName: line.ClassName,
  XPrice: line.GoodsPrice,
  Price: line.ReservedNumber1,
  StockNum: line.StockNum,
  MeasureUnit: line.MeasureUnit,
  isKcjs: line.isKcjs,
  quantity: line.Number
})
