import { nextTick, ref, shallowRef } from 'vue'
import { expect, it } from 'vitest'
import type { Column } from './columns'
import { useSorting } from './sorting'

interface Tea {
  Id: number
  Price: number
}
const teas = (...prices: [id: number, price: number][]): Tea[] => prices.map(([Id, Price]) => ({ Id, Price }))
const columns: Column<Tea>[] = [{ field: 'Price', label: '商品售价', sorts: true }]

const first = teas([1, 30], [2, 10], [3, 20], [4, 10])
// the second was made dearer, the third has gone, and there is a new one
const later = teas([5, 1], [1, 30], [2, 99], [4, 10])

it.each([
  ['ascending', true, [2, 4, 3, 1], [2, 4, 1, 5]],
  ['descending', true, [1, 3, 4, 2], [1, 4, 2, 5]],
  ['ascending', false, [2, 4, 3, 1], [5, 4, 1, 2]],
  [null, true, [1, 2, 3, 4], [5, 1, 2, 4]]
] as const)('%s, read anew: %s', async (order, isReread, sorted, then) => {
  const rows = shallowRef(first)
  const again = ref(false)
  const table = useSorting(
    () => rows.value,
    () => columns,
    () => again.value
  )
  const ids = () => table.sorted.value.map(({ Id }) => Id)
  table.sort({ prop: 'Price', order })
  await nextTick()
  expect(ids()).toEqual(sorted)
  again.value = isReread
  rows.value = later
  await nextTick()
  expect(ids()).toEqual(then)
  // a press on the heading sorts by what is known now
  table.sort({ prop: 'Price', order: 'ascending' })
  await nextTick()
  expect(ids()).toEqual([5, 4, 1, 2])
})
