import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { accountCodes, noEntry, noTab, pageCodes, thirdRows, topCodes } from './codes'
import { subBars } from './menus'

/** A top tab and an entry of its sub-bar. Without an entry any one stays marked. */
export type Marks = readonly [tab: number, entry?: number]

/** What leads to pages that no menu names. */
const inside: Record<string, Marks> = {
  '/billreportindex': [6, 0],
  '/deposit': [0, 0],
  '/ordermanage': [0, 0],
  '/receiptList': [1, 32],
  '/retailCheckout': [1, 32],
  '/retailCheckout2': [1, 32],
  '/shopindex': [9, 901],
  '/microIndex': [5],
  '/warehousemenu': [10, 1001],
  // from the bills that somebody opened
  '/yg_kdsptj': [13, 1303]
}

const marksOfPath = new Map<string, Marks[]>()
const add = (path: string, marks: Marks) => marksOfPath.set(path, [...(marksOfPath.get(path) ?? []), marks])

for (const [path, marks] of Object.entries(inside)) add(path, marks)
for (const [tab, entries] of Object.entries(subBars))
  for (const { code } of entries) if (pageCodes[code]) add(pageCodes[code], [Number(tab), code])
for (const [tab, rows] of Object.entries(thirdRows))
  for (const [entry, buttons] of Object.entries(rows))
    for (const { name } of buttons) add(`/${name}`, [Number(tab), Number(entry)])
for (const { tab, tab2, path } of Object.values(topCodes)) add(path, [tab, tab2])

/**
 * What the menus may mark at an address; the first where nobody has chosen. None for a refused page: it stands in place
 * of the one that was pressed. None for the login page either: a logout leaves nothing stored.
 */
export function marksAt({ path, matched, query, meta }: RouteLocationNormalizedLoaded): Marks[] {
  if (path === '/login' || path.startsWith('/nofind')) return []
  if (path === '/accountdetail' && query.embed === '1') {
    const [code] = Object.entries(accountCodes).find(([, key]) => key === query.key) ?? [1205]
    return [[12, Number(code)]]
  }
  // an address without content of its own belongs where it leads
  const paths = meta.instead ? [meta.instead.path] : matched.map(({ path }) => path)
  const known = paths.map(path => marksOfPath.get(path)).findLast(marks => marks)
  return known ?? [[noTab, noEntry]]
}
