/*
 * Checks that rulesFor keeps the shop's order and matches rule ids despite spaces in the list.
 */
import { expect, test } from 'vitest'
import { rulesFor } from './rules'

test('a room offers its own rules, in the order of the shop', () => {
  const rules = [15, 1, 3, 5].map(Id => ({ Id, Name: '' }))
  expect(rulesFor(rules, { defaultRule: 5, otherRules: '3, 15' }).map(({ Id }) => Id)).toEqual([15, 3, 5])
})
