import { placeOf } from '../../contract'
import { more, subBars, topTabs, type AccountKey, type Opens, type SubEntry } from './menus'

// What navigation codes open and mark. It is drawn from the rows of the menus; what is written down here has no row.

/** No top tab, no entry of the sub-bar is marked. */
export const noTab = 1000
export const noEntry = 2000

/** The page of each navigation code. */
export const pageCodes: Record<number, string> = {
  // the cash book, from the header
  1106: '/cashbook',
  // older codes: nothing presses them, but they stay valid
  0: '/index3',
  3: '/billreportindex',
  20: '/setting',
  26: '/integral',
  29: '/memberMsgIndex',
  32: '/retail',
  33: '/receiptList',
  1102: '/storeExpenses',
  1104: '/procurementExpenses',
  1105: '/billmanagement'
}

/** The navigation codes that show a panel of the account page inside the settings. */
export const accountCodes: Record<number, AccountKey> = {}

/** The third rows by top-tab code and navigation code. */
export const thirdRows: Record<number, Record<number, { label: string; name: string }[]>> = {}

function addEntry({ code, path, panel, buttons }: Partial<SubEntry>, tab?: number) {
  if (code === undefined) return
  if (path) pageCodes[code] = path
  if (panel) accountCodes[code] = panel
  if (buttons && tab !== undefined) (thirdRows[tab] ??= {})[code] = buttons
}
for (const [tab, entries] of Object.entries(subBars)) for (const entry of entries) addEntry(entry, Number(tab))

/** The pages of a navigation code: its own, and those of its third row. */
export const pagesOf = (code: number) => [
  ...(pageCodes[code] ? [pageCodes[code]] : []),
  ...Object.values(thirdRows).flatMap(rows => (rows[code] ?? []).map(({ name }) => `/${name}`))
]

/** What a top-tab code marks and opens. */
export const topCodes: Record<number, { tab: number; tab2?: number; path: string }> = {
  // older codes: nothing presses them, but they stay valid
  8: { tab: 8, tab2: 17, path: '/billreportindex' },
  16: { tab: 16, tab2: 1601, path: '/warehouseindex' },
  17: { tab: 17, tab2: 1701, path: '/warehouseindex' },
  18: { tab: 18, tab2: 1801, path: '/warehouseindex' },
  // where somebody starts who may see nothing but the services
  55: { tab: 5, path: '/microIndex' }
}

function addArea(tab: number, { path, tab2 }: Opens) {
  const first = subBars[tab]?.[0]
  topCodes[tab] = { tab, tab2: tab2 ?? first?.code, path: path ?? first!.path! }
}
for (const row of topTabs) addArea(row.code, row)
for (const { lines } of more)
  for (const line of lines) {
    if ('area' in line) addArea(line.area, line)
    else addEntry(line, line.tab)
  }

/** The frame starts with the first of these that the operator may see: in the order of the tree of rights. */
export const firstTabs = [...topTabs, { role: '服务' as const, code: 55 }].sort((a, b) =>
  placeOf(a.role).localeCompare(placeOf(b.role))
)
