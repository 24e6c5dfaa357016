/*
 * Runs both filters over one string of letters, blanks, ASCII and Chinese marks, then checks the
 * form and variety of generated names and the order of a sort.
 */
import { expect, it } from 'vitest'
import { largestFirst, newName, plainText, trimSpecial } from './text'

const marks = '`~!@#$%^&*()_-+={}|[]\\:";\'<>?,./！￥…（）—【】；：？·《》“”、‘’，。'

it.each([
  ['trimSpecial', trimSpecial, `龙井 A1\t${marks}\n`, '龙井A1%_+·《》“”、‘’，。'],
  ['plainText', plainText, `龙井 A1\t${marks}\n`, '龙井A1']
])('%s filters', (_, filter, text, kept) => expect(filter(text)).toBe(kept))

it('makes names of a fixed form that differ', () => {
  const names = Array.from({ length: 50 }, newName)
  for (const name of names) expect(name).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/)
  expect(new Set(names).size).toBe(50)
})

it('sorts a series in place by its numbers, equal ones in their order', () => {
  // One value is text: compared as numbers '10' comes first, as text it would fall behind both 9s.
  const series: [string, number | string][] = [
    ['茶', 9],
    ['点心', '10'],
    ['包间', 9]
  ]
  expect(largestFirst(series)).toBe(series)
  expect(series.map(([name]) => name)).toEqual(['点心', '茶', '包间'])
})
