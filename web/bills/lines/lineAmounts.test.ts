/*
 * Runs each kind of ordered line through the three functions together, so that what was sold, what
 * was discounted and the state shown are checked against each other.
 */
import { expect, it } from 'vitest'
import type { OrderedLine } from '../../../contract'
import { discounted, sold, stateOf } from './lineAmounts'

it.each([
  ['ordered', { total: 100, showdiscounttotal: 88.5 }, [88.5, 11.5, '正常']],
  ['at no price', { total: 0, showdiscounttotal: 0, discountprice: 0 }, [0, 0, '配品']],
  ['at no price, as text', { total: '0.00', showdiscounttotal: '0.00', discountprice: '0.00' }, [0, 0, '配品']],
  ['taken back', { total: -100, showdiscounttotal: -88, statename: '退货' }, [0, 0, '退货']],
  ['cancelled', { total: 100, showdiscounttotal: 0, statename: '取消' }, [0, 0, '取消']],
  ['cancelled at no price', { total: 0, showdiscounttotal: 0, discountprice: 0, statename: '取消' }, [0, 0, '取消']]
])('goods that were %s', (_, given, shown) => {
  // The spread comes last, so a case overrides these defaults; the price of 50 keeps a line from
  // reading as a free side item.
  const line = { discountprice: 50, statename: '正常', ...given } as OrderedLine
  expect([sold(line), discounted(line), stateOf(line)]).toEqual(shown)
})
