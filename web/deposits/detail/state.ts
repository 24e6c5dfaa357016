import type { DepositOrder } from '../../../contract'
import type { Codes } from '../../shared/list/columns'

type Term = Pick<DepositOrder, 'expiredate' | 'realleftday'>

const isDue = ({ expiredate, realleftday }: Term) => !!expiredate && realleftday <= 0

export const leftText = (order: Term) =>
  !order.expiredate ? '无期限' : isDue(order) ? '已过期' : `${order.realleftday}天`

/** Goods are due with their day, whatever state the server still has for them. */
export const stateOf = (order: Term & Pick<DepositOrder, 'state'>) => (isDue(order) ? 1 : order.state)

export const states: Codes = [
  ['0', '正常', 'ok'],
  ['2', '已取完', 'info'],
  ['1', '已过期', 'danger']
]

/** Each band of days by its first. */
export const bands: Codes<string> = [
  ['0', '全部'],
  ['-1', '已经过期'],
  ['1', '1-5天'],
  ['6', '6-10天'],
  ['11', '11-20天'],
  ['21', '21-30天'],
  ['31', '31-45天']
]
