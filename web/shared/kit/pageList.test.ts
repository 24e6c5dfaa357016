import { expect, it } from 'vitest'
import { pageList } from './pageList'

it.each([
  [1, 0, '1'],
  [2, 3, '1 2 3'],
  [1, 6, '1 2 3 4 5 .. 6'],
  [1, 10, '1 2 3 4 5 .. 10'],
  [4, 10, '1 ... 2 3 4 5 6 .. 10'],
  [6, 10, '1 ... 4 5 6 7 8 .. 10'],
  [9, 10, '1 ... 6 7 8 9 10'],
  // the page may be left over from a longer list
  [9, 3, '1 2 3']
])('page %i of %i', (current, count, pages) => expect(pageList(current, count, '..').join(' ')).toBe(pages))
