/*
 * Tests how filters become a query, comparing each case with the unfiltered query plus the fields
 * it should change.
 */
import { expect, it } from 'vitest'
import { askedMembers, noFilters } from './asked'

it.each([
  [
    'days as digits',
    { createdFrom: '2026-03-05', bornTo: '1990-11-07' },
    { CreateTime1: '20260305', Birthday2: '19901107' }
  ],
  ['a level', { Level: 3 }, { Level: 3 }],
  ['a tag only when there is one', { MemberTag: '茶友' }, { MemberTag: '茶友' }]
])('asks for %s', (_, filters, asked) => {
  const nothing = askedMembers(noFilters, 2, 10)
  // `toEqual` would overlook a `MemberTag` that is present but undefined, so its absence is
  // checked by itself.
  expect(nothing).not.toHaveProperty('MemberTag')
  expect(askedMembers({ ...noFilters, ...filters }, 2, 10)).toEqual({ ...nothing, ...asked })
})
