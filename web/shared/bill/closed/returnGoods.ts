import type { DetailedLine } from '../../../../contract'
import { toFixedall } from '../../../core/money'
import type { DetailRecord } from './detail'

/** What a line has cost as a whole: more can't be given back for it. */
export const lineAmount = ({ discountprice, quantity }: DetailedLine) => toFixedall(discountprice * quantity)

/** More than was ordered becomes what was ordered. */
export const limitnum = (typed: string, ordered: number) =>
  ordered < 0 || ordered < Number(typed) ? String(ordered) : typed

/** An amount below 0 or above what the line has cost becomes just that. */
export const limitnumtwo = (typed: string, most: number) =>
  Number(typed) < 0 || Number(typed) > most ? String(most) : typed

/** Why these goods can't be taken back yet. */
export function returnFault(qty: string, ordered: number, password: string, way: string) {
  if (!(Number.parseInt(qty, 10) > 0)) return '退货的商品数量不正确'
  if (ordered < Number(qty)) return '退货的商品数量不能超过点单数量'
  if (!password) return '请输入授权密码'
  if (!way) return '请选择退货方式'
}

const returned = ({ goods }: DetailRecord) => goods.flatMap(({ lines }) => lines).filter(({ state }) => state === 2)

/** Whether so much of these goods has come back since: a line of its own tells it. */
export function isReturned(now: DetailRecord, before: DetailRecord, goods_id: number, qty: number) {
  const known = returned(before).map(({ id }) => id)
  return returned(now).some(line => !known.includes(line.id) && line.goods_id === goods_id && -line.quantity === qty)
}
