/*
 * Checks how typed edits, laid over the stored lines, become what a save sends. The typed maps
 * hold only the fields touched; the rest comes from the stored line or, for a new one, from noPay.
 */
import { expect, test } from 'vitest'
import { isTooMuch, lineChanges, noPay, withAll, type StoredLine } from './lines'

const line = (of: number, given: Partial<StoredLine>): StoredLine => ({
  ...noPay,
  of,
  Id: 100 + of,
  CommissionsId: 7,
  ...given
})
const stored = { 1: line(1, { value: 2 }), 2: line(2, { value: 5, kind: 1 }), 3: line(3, { value: 10, price: 4 }) }

test('a save sends the new, the changed and the ended lines, and nothing else', () => {
  const typed = {
    1: { value: 0 },
    2: { kind: 0 as const },
    3: { price: 0 },
    4: { value: 0.5, kind: 1 as const },
    5: { kind: 1 as const }
  }
  expect(lineChanges(typed, stored)).toEqual({
    added: [{ of: 4, value: 0.5, kind: 1, price: 0, CommissionsId: 0 }],
    // a price of 0 ends no line
    changed: [line(2, { value: 5 }), line(3, { value: 10 })],
    delid: '101'
  })
  expect(lineChanges({ 1: { value: 2 }, 6: { value: 0 } }, stored)).toEqual({ added: [], changed: [], delid: '' })
})

test('a value for all is of the kind beside it, but for lines that have one', () => {
  const all = { ...noPay, kind: 1 as const, value: 8 }
  expect(withAll([{ Id: 1 }, { Id: 2 }, { Id: 9 }], { value: 8 }, all, { 1: { kind: 0 } }, stored)).toEqual({
    1: { kind: 0, value: 8 },
    2: { value: 8 },
    9: { kind: 1, value: 8 }
  })
})

test.each([
  [{ 1: { value: 150 } }, false],
  [{ 1: { value: 150, kind: 1 as const } }, true],
  [{ 2: { value: 100 } }, false],
  [{ 2: { value: 100.5 } }, true]
])('%j pays more than there is: %s', (typed, is) => expect(isTooMuch(typed, stored, ['元', '%'])).toBe(is))
