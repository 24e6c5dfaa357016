import type { Answer } from '../../../contract'
import type { Accepted } from '../../core/accepted'
import type { SelectedGoodsLine } from '../../shared/goods/basket'

type Stock = Accepted<Answer<'GoodsList/GetGoodStack'>>['result']

/** What there is too little of; an empty text when everything is there. Goods whose stock isn't counted never run out. */
export const missingStock = (lines: readonly SelectedGoodsLine[], stock: Stock) =>
  lines
    .map(({ Id, GoodsName, quantity, isKcjs }) => {
      const row = stock.find(({ GoodsID }) => Number(GoodsID) === Id)
      if (isKcjs !== 1 || !row || Number(quantity) <= row.StockNum) return ''
      return `${GoodsName} 剩余数量为 ${row.StockNum}；`
    })
    .join('')
