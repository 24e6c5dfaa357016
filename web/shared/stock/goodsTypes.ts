import type { Codes } from '../list/columns'

/** Types of goods as lists name them; those of any other type stay without a name. */
export const goodsTypes: Codes<number> = [
  [1, '普通商品'],
  [2, '加料配品'],
  [3, '计时商品'],
  [9, '套餐商品']
]
