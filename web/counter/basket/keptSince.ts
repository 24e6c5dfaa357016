/*
 * Looks for the order that a sent basket may have become. Total and piece count narrow the list
 * first, and only orders that match both are read and compared with the goods. The answer is true,
 * false, or undefined while it can't be told, and an order once found is remembered for later
 * calls.
 */
import type { KeptGoods } from '../../../contract'
import { quietly } from '../../core/accepted'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { isKeptAs } from '../keptGoods'

const read = (roomids: number) => quietly(post('Tea/openRoomBillDetail', { roomids }))

/** For a booking: finds the order that these goods were kept as, which is none of those `before`. */
export function keptSince(before: readonly number[], goods: readonly KeptGoods[]) {
  const sumOf = (of: (line: KeptGoods) => number) => roundMoney(goods.reduce((sum, line) => sum + of(line), 0))
  const [total, pieces] = [sumOf(line => line.total), sumOf(line => line.quantity)]
  let found: number | undefined

  return async function arrived() {
    if (found) {
      // whoever has paid for it since, it was kept
      const bills = (await read(found))?.bill
      return bills?.some(({ state }) => Number(state) !== 2)
    }
    const orders = await quietly(post('BiLLReport/inithistroyData', {}))
    if (!orders) return
    const alike = orders.filter(
      order => !before.includes(order.Id) && Number(order.total) === total && Number(order.quantity) === pieces
    )
    const answers = await Promise.all(
      alike.map(async ({ Id }) => {
        const order = await read(Id)
        return order && isKeptAs(order.detail ?? [], goods)
      })
    )
    found = alike[answers.indexOf(true)]?.Id
    // False needs every candidate read: if one of two differs and the other couldn't be read, the
    // answer stays undefined.
    return found !== undefined || (answers.includes(undefined) ? undefined : false)
  }
}
