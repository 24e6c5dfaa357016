import { runningLow } from './books/stock'
import { company } from './company'
import { desksOf } from './sessions'

/** Tells the desks of each shop that has fewer goods left than it wants to have, once this is done. */
export async function tellingOfLowStock<Result>(work: () => Result | Promise<Result>) {
  const before = company.shops.map(runningLow)
  const result = await work()
  for (const [index, shop] of company.shops.entries())
    if (runningLow(shop) > before[index]!) desksOf(shop).push('UpdateSms', '')
  return result
}
