/*
 * Checks which system name comes out for a wanted text, from an exact match down to none.
 */
import { expect, test } from 'vitest'
import { matchPrinter } from './matchPrinter'

/**
 * The order matters: 'XP-80 Kitchen' contains 'xp-80' and stands first, so a loose comparison made
 * too early would pick it for 'XP-80'.
 */
const printers = [
  { name: 'XP-80 Kitchen', displayName: '后厨' },
  { name: 'xp-80', displayName: '前台小票' },
  { name: 'Office', displayName: 'A4 Laser' }
]

test.each([
  ['exact system name', 'Office', 'Office'],
  ['display name', '前台小票', 'xp-80'],
  ['letter case before a name that merely begins so', 'XP-80', 'xp-80'],
  ['part of a system name', 'kitchen', 'XP-80 Kitchen'],
  ['part of a display name', 'laser', 'Office'],
  ['a word added behind the name', 'Office (copy 1)', 'Office'],
  ['unknown: the system decides', 'Nowhere', 'Nowhere'],
  ['none wanted: the system default', '', '']
])('%s', (_case, wanted, found) => expect(matchPrinter(printers, wanted)).toBe(found))

test('without a printer list the wanted name is kept', () => expect(matchPrinter([], 'xp')).toBe('xp'))
