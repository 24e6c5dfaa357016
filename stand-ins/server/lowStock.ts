import { unhandled } from './books/notices'
import { isRunningLow, stockroom } from './books/stock'
import { company } from './company'
import { desksOf } from './sessions'

/** Tells the desks, once this is done, of goods that have become few, and of notices that came or were handled. */
export async function tellingOfLowStock<Result>(work: () => Result | Promise<Result>) {
  const shops = company.shops.map(shop => ({
    shop,
    // new goods have yet to come in
    enough: stockroom(shop).goods.filter(goods => !isRunningLow(goods)),
    notices: unhandled(shop).length
  }))
  const result = await work()
  for (const { shop, enough, notices } of shops) {
    if (enough.some(isRunningLow)) desksOf(shop).push('UpdateSms', '')
    else if (unhandled(shop).length !== notices) desksOf(shop).push('UpdateSmsall', '')
  }
  return result
}
