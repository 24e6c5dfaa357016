/*
 * Checks which limit on a manual discount `allowance` finds for a role and an amount, with tables
 * by role, general ones and ones whose kind is text.
 */
import { expect, it } from 'vitest'
import { allowance } from './allowance'

const range = (roletype: number, startnum: number, endnum: number, yhnum: number) =>
  ({ type: 1, roletype, startnum, endnum, yhnum }) as const
const byRole = [range(3, 0, 100, 99), range(2, 0, 100, 10), range(2, 100.01, 500, 30)]
const general = byRole.map(each => ({ ...each, type: 0 as const }))
const asTexts = byRole.map(each => ({ ...each, type: '1' as unknown as 1 }))

// Role 2 has no range for 600, so a last limit of 30 stays; with 0 it gets the smaller of 10 and
// 30.
it.each([
  ['its own range', byRole, '2', 100, 0, 10],
  ['its own range to its end, its kind written as text', asTexts, '2', 500, 0, 30],
  ['no range of its own', byRole, '1', 50, 0, 0],
  ['beyond its ranges: the last limit', byRole, '2', 600, 30, 30],
  ['beyond its ranges at first: the smallest', byRole, '2', 600, 0, 10],
  ['general ranges hold for all', general, '1', 50, 0, 99]
] as const)('%s', (_name, ranges, role, amount, last, limit) =>
  expect(allowance(ranges, role, amount, last)).toBe(limit)
)
