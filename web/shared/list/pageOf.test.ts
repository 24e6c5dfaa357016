/*
 * Passes answers of different shapes to `pageOf` and compares the page read from each, or
 * undefined where there is none.
 */
import { expect, it } from 'vitest'
import { pageOf } from './pageOf'

// `rows: null` still counts as an empty page; null itself and a text that isn't JSON give
// undefined.
it.each([
  ['rows and total', { rows: [1, 2], total: 40 }, { rows: [1, 2], total: 40 }],
  ['data and recordcount', { data: [1], recordcount: '21' }, { rows: [1], total: 21 }],
  ['data and status', { data: [1], status: 9 }, { rows: [1], total: 9 }],
  ['a whole list', [1, 2, 3], { rows: [1, 2, 3], total: 3 }],
  ['a text of JSON', '{"bills":[1],"recordcount":3}', { rows: [1], total: 3 }],
  ['no list at all', { rows: null, total: 0 }, { rows: [], total: 0 }],
  ['nothing', null, undefined],
  ['a text that is no page', '服务器忙', undefined]
])('reads %s', (_, result, page) => expect(pageOf(result)).toEqual(page))
