import type { MallAddress, MallOrder, MallOrderLine } from '../../../contract'
import { ofThisLogin, quietly } from '../../core/accepted'
import { carryOut, type Done } from '../../core/carryOut'
import { roundMoney } from '../../core/money'
import { inTime, post } from '../../core/requests'
import { notice, say } from '../../core/say'
import { readPurchases } from '../orders/steps'
import { orderLine, sumsOf, type Terms, type Wanted } from './sums'

const newestOrders = async () => {
  const ask = { page: 1, rows: 40, orderstate: 0 as const, sdt: '', edt: '', billcode: '' }
  return (await quietly(readPurchases(ask)))?.rows
}

type Receiver = Pick<MallAddress, 'address' | 'address_xq' | 'tel' | 'name'>

/** Another desk may order the same goods: note, receiver and terms tell them apart, as far as they differ. */
function isOf(order: MallOrder, line: MallOrderLine, { address, address_xq, tel, name }: Receiver) {
  const pairs = [
    [order.waregoodsid, line.gid],
    [order.goodsname, line.SName],
    [order.productamount, line.buycount],
    [order.memo, line.memo],
    [order.isyufu, line.Isyufu],
    [order.Ishare, line.Ishare],
    [order.address, address],
    [order.address_xq, address_xq],
    [order.mobile, tel],
    [order.consignee, name]
  ]
  // what the list doesn't tell makes it no other one: it would be ordered twice
  return pairs.every(([stored, sent]) => stored == null || String(stored) === String(sent ?? ''))
}

/**
 * Orders all lines, each as an order of its own. Gives those that are to be paid now; nothing when they were not placed.
 * `late` gets them when an answer without which nobody knew comes after all. `success` is said where none has to be paid.
 */
export async function placeOrders(
  lines: readonly Wanted[],
  terms: Terms,
  { address, address_xq, tel, name }: MallAddress,
  success: string,
  late: (due: MallOrder[]) => unknown
): Promise<MallOrder[] | undefined> {
  const { total: m, pieces: q, prepaid } = sumsOf(lines)
  const isFree = terms === 'shared' || (terms === 'prepaid' && prepaid <= 0)
  // as it is sent: what is typed while its answer is missing belongs to another order
  const ordergoodslist = lines.map(line => orderLine(line, terms))
  const purchase = { ordergoodslist, address, address_xq, tel, name, m, q }

  /** The newest order before this one was sent. */
  let last: number | undefined

  /** Without an answer nobody knows whose orders they are: two desks would pay the same one. */
  function dueOf({ answer }: Done<{ code: string; result: MallOrder[] | string }>) {
    // some servers also tell of orders that nobody pays yet
    if (answer) return !isFree && Array.isArray(answer.result) ? answer.result : []
    notice({
      title: '请核对订单',
      message: `没有收到下单的回复。“订单管理”中已有这样的订单，也可能是别的电脑下的，请核对${isFree ? '' : '后在那里支付'}`,
      type: 'warning',
      duration: 0,
      to: '/scOrder'
    })
    return []
  }

  const done = await carryOut({
    cover: '加载中',
    async send() {
      const before = await ofThisLogin(inTime(() => newestOrders()))
      last = before && Math.max(0, ...before.map(({ Id }) => Id))
      return post('WareOrder/StockOrder2', purchase)
    },
    doneBy: 'code 1',
    booking: {
      about: 'WareOrder/StockOrder2',
      work: JSON.stringify(purchase),
      name: `${lines[0]!.SName}${lines.length > 1 ? '等' : ''}${q}件，共${roundMoney(m)}元的订单`,
      listedIn: '订单管理',
      async arrived() {
        const orders = last === undefined ? undefined : await newestOrders()
        return (
          orders && ordergoodslist.every(line => orders.some(order => order.Id > last! && isOf(order, line, purchase)))
        )
      }
    },
    late: done => late(dueOf(done))
  })
  if (done?.answer && isFree) say.success(success)
  return done && dueOf(done)
}
