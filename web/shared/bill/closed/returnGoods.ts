import type { DetailedLine } from '../../../../contract'
import { roundMoney, summed } from '../../../core/money'
import { passwordTexts } from '../../approval/passwordTexts'
import type { DetailRecord } from './detail'

/** What so much of a line has cost. Nobody gets more back than the shop still has of the bill's money. */
export const worthOf = ({ discountprice }: DetailedLine, quantity: number, received: number) =>
  Math.min(roundMoney(discountprice * quantity), received)

/**
 * How much of a line can still come back. A return names no line: it is known by its goods and their price, and counts
 * against all lines of these.
 */
export function leftOf({ goods_id, discountprice, quantity }: DetailedLine, goods: DetailRecord['goods']) {
  const group = goods.find(group => group.goods_id === goods_id && group.discountprice === discountprice)
  const counted = (group?.lines ?? []).filter(({ state, ispz }) => state !== 3 && Number(ispz) === 0)
  return Math.max(0, Math.min(quantity, roundMoney(summed(...counted.map(line => line.quantity)))))
}

/** Why these goods can't be taken back yet. */
export function returnFault(qty: number, ordered: number, money: number | '', password: string, way: string) {
  if (!(qty >= 1)) return { box: '退货数量', text: '退货的商品数量不正确' }
  if (ordered < qty) return { box: '退货数量', text: '退货的商品数量不能超过点单数量' }
  if (money === '') return { box: '退货金额', text: '请输入退货金额' }
  if (!password) return { box: passwordTexts.label, text: '请输入授权密码' }
  if (!way) return { box: '退货方式', text: '请选择退货方式' }
}

const returned = ({ goods }: DetailRecord) => goods.flatMap(({ lines }) => lines).filter(({ state }) => state === 2)

/** What has come back of these goods since, line by line. */
export function returnedSince(now: DetailRecord, before: DetailRecord, goods_id: number) {
  const known = returned(before).map(({ id }) => id)
  return returned(now)
    .filter(line => !known.includes(line.id) && line.goods_id === goods_id)
    .map(({ quantity }) => -quantity)
}
