/*
 * Tests that `everyRow` gathers all rows in the expected number of requests.
 */
import { expect, it, vi } from 'vitest'
import { everyRow } from './everyRow'

// The 450 rows come as 200, 200 and 50 when 200 are given at once, hence three requests.
it.each([
  ['in one answer', 1000, 1],
  ['from a server that gives 200 at once', 200, 3],
  ['where there are none', 0, 1]
])('reads all rows %s', async (_case, most, requests) => {
  const all = Array.from({ length: most && 450 }, (_, Id) => ({ Id }))
  const load = vi.fn(async (page: number, rows: number) => {
    const size = Math.min(rows, most)
    return { data: all.slice((page - 1) * size, page * size), recordcount: all.length }
  })
  expect(await everyRow(load)).toEqual(all)
  expect(load).toHaveBeenCalledTimes(requests)
})
