/*
 * Checks which fields a picked row may overwrite: with `isTyped` only those that are empty or
 * still hold what the last pick put there, without it all that the row brings.
 */
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { fillBeside } from './fillBeside'

interface Typed {
  phone: string
  unit?: string
  checks: { open?: boolean }
}
/**
 * The spreads below copy only the outer object, so records share this `checks`; it stays empty
 * because a fill replaces the field and never writes into it.
 */
const empty: Typed = { phone: '', checks: {} }
const first = { phone: '1', unit: '盒', checks: { open: true } }
const second = { phone: '2', unit: '包', checks: { open: false } }

it.each<[string, Partial<Typed>, boolean, Partial<Typed>]>([
  ['fills what is empty', {}, true, {}],
  [
    'leaves what a hand has typed',
    { phone: '9', checks: { open: false } },
    true,
    { phone: '9', checks: { open: false } }
  ],
  ['gives way to a row that was chosen', { phone: '9', checks: { open: false } }, false, {}]
])('a pick %s', (_what, typed, isTyped, kept) => {
  const record = reactive({ ...empty, ...typed })
  fillBeside(record, first, isTyped)
  expect(record).toEqual({ ...first, ...kept })
})

it('what an earlier pick has filled in goes with it, but for what was typed over it', () => {
  const record = reactive({ ...empty })
  fillBeside(record, first, true)
  record.unit = '罐'
  fillBeside(record, second, true)
  expect(record).toEqual({ ...second, unit: '罐' })
})
