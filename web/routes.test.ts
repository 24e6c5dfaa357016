import { expect, test } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { more, pageCodes, thirdRows, topCodes } from './frame/codes'
import { pages, routes, unfinishedAreas } from './routes'

const flat = (rows: RouteRecordRaw[]): RouteRecordRaw[] => rows.flatMap(row => [row, ...flat(row.children ?? [])])
const rows = flat(routes)

test('every address has its page, and every page its address', () => {
  const missing = rows.map(({ meta }) => meta?.later).filter(file => file !== undefined)
  const due = missing.filter(file => !unfinishedAreas.includes(file.split('/')[0]!))
  expect(due, 'page files that an address names and nobody has written').toEqual([])

  const drawn = new Set(rows.map(({ component }) => component))
  const unnamed = Object.keys(pages).filter(file => !drawn.has(pages[file]))
  expect(unnamed, 'page files that no address names').toEqual([])

  const finished = unfinishedAreas.filter(area => !missing.some(file => file.startsWith(`${area}/`)))
  expect(finished, 'areas with all their pages: no longer in `unfinishedAreas`').toEqual([])
})

test('every menu leads to an address of the table', () => {
  const known = new Set(rows.flatMap(({ path, redirect }) => [path, redirect]))
  const named = Object.values(thirdRows).flatMap(row => Object.values(row).flat())
  const single = more.flatMap(({ lines }) => lines.map(({ opens }) => opens)).filter(opens => typeof opens === 'string')
  const paths = [...Object.values(topCodes).map(({ path }) => path), ...Object.values(pageCodes), ...single]
  expect([...paths, ...named.map(({ name }) => `/${name}`)].filter(path => !known.has(path))).toEqual([])
})
