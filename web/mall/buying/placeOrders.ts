import type { MallAddress, MallOrder, MallOrderLine } from '../../../contract'
import { ofThisLogin, quietly } from '../../core/accepted'
import { carryOut, type Done } from '../../core/carryOut'
import { roundMoney } from '../../core/money'
import { inTime, post } from '../../core/requests'
import { readPurchases } from '../orders/steps'
import { orderLine, sumsOf, type Terms, type Wanted } from './sums'

const newestOrders = async (orderstate: 0 | 10 = 0) => {
  const ask = { page: 1, rows: 40, orderstate, sdt: '', edt: '', billcode: '' }
  return (await quietly(readPurchases(ask)))?.rows
}

const isOf = (order: MallOrder) => (line: MallOrderLine) =>
  order.waregoodsid === line.gid && order.goodsname === line.SName && Number(order.productamount) === line.buycount

/**
 * Orders all lines, each as an order of its own. Gives those that are to be paid now; nothing when they were not placed.
 * `late` gets them when an answer without which nobody knew comes after all.
 */
export async function placeOrders(
  lines: readonly Wanted[],
  terms: Terms,
  { address, address_xq, tel, name }: MallAddress,
  late: (due: MallOrder[]) => unknown
): Promise<MallOrder[] | undefined> {
  const { total: m, pieces: q } = sumsOf(lines)
  // as it is sent: what is typed while its answer is missing belongs to another order
  const ordergoodslist = lines.map(line => orderLine(line, terms))
  const purchase = { ordergoodslist, address, address_xq, tel, name, m, q }

  /** The newest order before this one was sent. */
  let last: number | undefined

  /** Without an answer, the orders themselves say what is to be paid: the new ones, not an older one of the same goods. */
  async function dueOf(done: Done<{ code: string; result: MallOrder[] | string }>) {
    const told = done.answer?.result
    if (Array.isArray(told)) return told
    if (done.answer) return []
    const unpaid = ((await newestOrders(10)) ?? []).filter(({ Id }) => Id > (last ?? 0))
    return ordergoodslist.flatMap(line => unpaid.find(order => isOf(order)(line)) ?? [])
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
        return orders && ordergoodslist.every(line => orders.some(order => order.Id > last! && isOf(order)(line)))
      }
    },
    late: async done => late(await dueOf(done))
  })
  return done && dueOf(done)
}
