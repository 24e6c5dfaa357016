import { expect, it } from 'vitest'
import type { Right } from '../../contract'
import { firstPage } from './firstPage'

it.each<[held: Right[], path: string | undefined]>([
  [['5', '5:0', '5:0:0', '5:1', '5:1:1'], '/integral'],
  // its page says that it may not be seen
  [['5', '5:0', '5:1', '5:1:1'], '/integral2'],
  [['5', '5:1', '5:1:0', '5:1:2'], '/msgHistory'],
  [['5', '5:2', '5:2:3'], '/couponDel'],
  [['5', '5:2', '5:3', '5:3:0'], undefined],
  [['5', '5:3', '5:3:2'], '/discountActivity'],
  [['5'], undefined]
])('with %j opens %s', (held, path) => {
  expect(firstPage(role => held.includes(role))).toBe(path)
})
