/*
 * Checks name and direction of stock movements, for numeric and text codes.
 */
import { expect, it } from 'vitest'
import { stockMoveType } from './stockMoves'

it.each([
  [31, 3, 1, '云仓补货入库'],
  ['31', '3', 1, '云仓补货入库'],
  [22, 3, 1, '调拨入库'],
  ['22', '3', 1, '调拨入库'],
  ['22', '4', -1, '调拨出库'],
  ['25', '0', -1, '销售出库']
])('movement %s to shop %s goes %i: %s', (code, to, way, text) => {
  // The own shop is 3, so transfer 22 to shop 4 gives -1.
  expect(stockMoveType(code, to, 3)).toMatchObject({ way, text })
})
