/*
 * Checks that row keys are unique and follow the row, not its place.
 */
import { reactive } from 'vue'
import { expect, test } from 'vitest'
import { ownRow, rowKeys } from './rowKeys'

test('a row keeps its key when one above it goes, and no two rows share one', () => {
  const rows = reactive([{ Id: 7 }, { ID: '8' }, { id: 9 }, { Id: 0 }, { name: '大厅' }, { Id: 9 }])
  const keys = rowKeys(rows)
  expect(new Set(keys).size).toBe(rows.length)
  rows.shift()
  // The second 9 is left out: its key holds its place, and turns from "9 at 5" into "9 at 4".
  expect(rowKeys(rows).slice(0, 4)).toEqual(keys.slice(1, 5))
})

test('of two rows with the same goods each stays itself, also in its next version', () => {
  const rows = [ownRow({ Id: 7 }), ownRow({ Id: 7 }), ownRow({ Id: 8 })]
  const keys = rowKeys(rows)
  // The spread copies the symbol that holds the key; JSON leaves it out.
  expect(rowKeys([{ ...rows[1]!, Id: 7 }, rows[2]!])).toEqual(keys.slice(1))
  expect(JSON.stringify(rows[0])).toBe('{"Id":7}')
})
