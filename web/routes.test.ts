// @vitest-environment happy-dom
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import type { RouteRecordRaw } from 'vue-router'
import { pageCodes, thirdRows, topCodes } from './frame/codes'
import { more, subBars, topTabs } from './frame/menus'
import { pages, routes } from './routes'

/**
 * Puts each row before its children, to any depth, so the tests see nested addresses too.
 */
const flat = (rows: RouteRecordRaw[]): RouteRecordRaw[] => rows.flatMap(row => [row, ...flat(row.children ?? [])])
const rows = flat(routes)

test('every address has its page, and every page its address', () => {
  // A misspelt file gives `undefined` in the lookup of `row`, which the types don't show; here it
  // comes to light.
  const missing = rows.filter(({ component }) => !component).map(({ path }) => path)
  expect(missing, 'addresses whose page file is missing or misspelt').toEqual([])

  // Compares the functions themselves: `pages` holds one for each file, and `row` passes it on
  // unchanged.
  const drawn = new Set(rows.map(({ component }) => component))
  const unnamed = Object.keys(pages).filter(file => !drawn.has(pages[file]))
  expect(unnamed, 'page files that no address names').toEqual([])
})

test('every menu leads to an address of the table', () => {
  // Redirects that are functions get into the set as well, but never equal a path.
  const known = new Set(rows.flatMap(({ path, redirect }) => [path, redirect]))
  const named = Object.values(thirdRows).flatMap(row => Object.values(row).flat())
  // An empty list makes `flatMap` drop the lines without a path.
  const single = more.flatMap(({ lines }) => lines.flatMap(({ path }) => path ?? []))
  const paths = [...Object.values(topCodes).map(({ path }) => path), ...Object.values(pageCodes), ...single]
  expect([...paths, ...named.map(({ name }) => `/${name}`)].filter(path => !known.has(path))).toEqual([])
})

test('no two rows of the menus have the same code', () => {
  const rows = [...Object.values(subBars).flat(), ...more.flatMap(({ lines }) => lines)]
  const codes = rows.flatMap(row => ('code' in row && row.code !== undefined ? row.code : []))
  // Keeps each repeat after the first, so a failure names the code that is there twice.
  expect(codes.filter((code, index) => codes.indexOf(code) !== index)).toEqual([])
})

/** Pages that are meant to have no way in; those without content of their own need no line here. */
const withoutWayIn = [
  // the same log as in the account page
  '/operationlog',
  // layouts without anything behind them
  '/receiptList',
  '/QuickConsumeindex',
  '/couponDesk',
  '/couponGoods',
  '/fj_sblb',
  // fixed samples of pages
  '/storeExpenses',
  '/procurementExpenses',
  '/billmanagement',
  '/boss2',
  // messages to many members at once: not offered yet
  '/memberMsg'
]

test('a menu or a click leads to every page', () => {
  const inMenus = [
    ...topTabs.map(({ code }) => topCodes[code]?.path),
    ...more.flatMap(({ lines }) => lines.map(line => ('area' in line ? topCodes[line.area]?.path : line.path))),
    ...Object.values(subBars).flatMap(entries => entries.map(({ code }) => pageCodes[code])),
    ...Object.values(thirdRows).flatMap(row => Object.values(row).flatMap(buttons => buttons.map(b => `/${b.name}`)))
  ]
  // the tables of addresses name pages that nothing opens
  const tables = ['routes.ts', ...['codes.ts', 'marks.ts', 'menus.ts'].map(file => join('frame', file))]
  // Reads the sources as text. The tables and the tests are left out, since an address they name
  // would count as opened.
  const sources = readdirSync(import.meta.dirname, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.(vue|ts)$/.test(file) && !file.endsWith('.test.ts') && !tables.includes(file))
    .map(file => readFileSync(join(import.meta.dirname, file), 'utf8'))
    .join('\n')
  // twins are told by an attribute which page they open
  const named = sources.matchAll(/'(\/\w[\w/]*)'|\bopen\('(\w+)'|="(\w+)"/g)
  // A match fills one of the three groups. The first has its slash already, the others get one:
  // `open('boss')` gives `/boss`.
  const opened = [...named].map(([, path, name, given]) => path ?? `/${name ?? given}`)

  const ways = new Set([...inMenus, ...opened, ...rows.map(({ redirect }) => redirect)])
  // Frames with children and pages that only point to another one need no way in.
  const lost = rows.filter(({ meta, children }) => !meta?.instead && !children?.length).map(({ path }) => path)
  expect(lost.filter(path => !ways.has(path) && !withoutWayIn.includes(path))).toEqual([])
  // The other direction: an entry has to go from the list once its page is opened from somewhere,
  // or is no longer among the rows looked at here.
  expect(
    withoutWayIn.filter(path => !lost.includes(path) || ways.has(path)),
    'pages with a way in: no longer in `withoutWayIn`'
  ).toEqual([])
})
