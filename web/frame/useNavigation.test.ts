// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { useNavigation } from './useNavigation'

/**
 * Shared with the mocked router: opened collects each target, and later holds the paths for which
 * stands answers false.
 */
const { opened, later } = vi.hoisted(() => ({ opened: [] as unknown[], later: new Set<string>() }))
vi.mock('../core/router', () => ({
  // push returns the new length, so the comparison is true and each trip counts as arrived.
  go: async (to: unknown) => opened.push(to) > 0,
  stands: (path: string) => !later.has(path),
  currentRoute: () => ({ name: '', matched: [{ path: opened.at(-1) }] })
}))

/** Stores a tree in which exactly these paths are granted, and the categories around them. */
function grant(...paths: string[]) {
  // A node is selected if it is granted itself or lies above a granted one: '0:5:2' selects 0, 0:5
  // and 0:5:2. Nothing below a granted node is selected, so '8' alone gives none of its children.
  const node = (path: string) => ({
    IsSelected: paths.some(each => each === path || each.startsWith(`${path}:`)) ? 1 : 0
  })
  // Wide enough for the paths used here, up to '8:7:2'. A path beyond that would be dropped
  // without an error.
  const tree = Array.from({ length: 9 }, (_, a) => ({
    ...node(`${a}`),
    ChildPermissionCategoryList: Array.from({ length: 8 }, (_, b) => ({
      ...node(`${a}:${b}`),
      PermissionList: Array.from({ length: 3 }, (_, c) => node(`${a}:${b}:${c}`))
    }))
  }))
  sessionStorage.setItem('LOGIN_USER_BUTTON_AUTH', JSON.stringify(tree))
}

beforeEach(() => {
  opened.length = 0
  later.clear()
  sessionStorage.clear()
  // '0' makes the login a shop, '1' a warehouse. Tests that need a warehouse overwrite it before
  // they call useNavigation, which reads it once.
  sessionStorage.setItem('isware', '0')
})

// Each row has the granted paths, the page that opens, and the two codes marked afterwards.
// Without rights the refusal page opens and both marks stay at 0.
test.each([
  [['0', '3'], '/index3', 0, 0],
  [['1', '2'], '/realmemberindex', 2, 11],
  [['2'], '/realgoods', 3, 28],
  [['3', '4'], '/realdata', 13, 1301],
  [['4'], '/billreportrealdata', 6, 0],
  [['5'], '/memberMsgIndex', 4, 26],
  [['6'], '/cloudwarehouse/overviewof', 5, 0],
  [['7'], '/finance', 11, 1101],
  [['8:0'], '/setting', 12, 1],
  [['8:1', '8:2'], '/masterroleindex', 12, 23],
  [['8:3'], '/chain', 12, 1204],
  [[], '/nofind', 0, 0]
])('whoever holds %j starts on %s', async (paths, page, tab, tab2) => {
  grant(...paths)
  const nav = useNavigation()
  await nav.openFirstTab()
  // Comparing the whole list also shows that no other page was opened on the way.
  expect([opened, nav.tab, nav.tab2]).toEqual([[page], tab, tab2])
})

test('settings without a page of their own keep the page that is shown', async () => {
  grant('8', '0:5:1')
  const nav = useNavigation()
  await nav.gogo2(12)
  // Nothing travels, yet the bar must change to the entries of the settings.
  expect(opened).toEqual([])
  expect(nav.entries.map(({ label }) => label)).toEqual(['消息中心', '交班记录'])
})

// The branch holds '8:3' like the head shop but gets no 分店管理, and the warehouse holds '0' but gets
// no 营业: the kind of shop counts besides the rights.
test.each([
  ['a head shop', '1', '0', ['8:3', '3:7'], ['营业', '报表', '设置'], ['分店管理', '操作日志', '消息中心']],
  ['a branch', '0', '0', ['0', '8:3'], ['营业', '设置'], ['消息中心']],
  ['a warehouse', '0', '1', ['0', '2', '8'], ['库存', '设置'], ['消息中心']]
])('the menus of %s', async (_name, IsMasterShop, isware, paths, tabs, entries) => {
  grant('0', ...paths)
  sessionStorage.setItem('IsMasterShop', IsMasterShop)
  sessionStorage.setItem('isware', isware)
  const nav = useNavigation()
  nav.changetab(12)
  expect(nav.tabs.map(({ label }) => label)).toEqual(tabs)
  expect(nav.entries.map(({ label }) => label)).toEqual(entries)
})

test('a code of the account page shows it inside the settings, a shortcut with its own menu', async () => {
  const nav = useNavigation()
  await nav.gogo(1206)
  // 1206 is an older code for the same panel, so 1207 is what gets marked and what the session
  // keeps.
  expect([nav.tab, nav.tab2, sessionStorage.getItem('tab2')]).toEqual([12, 1207, '1207'])
  await nav.accountdetail('3')
  expect([nav.tab, nav.tab2]).toEqual([1000, 2000])
  // Both calls open the same path; embed tells the page that it stands inside the settings.
  expect(opened).toEqual([
    { path: '/accountdetail', query: { key: '5', embed: '1' } },
    { path: '/accountdetail', query: { key: '3' } }
  ])
})

// Shop and warehouse hold the same rights here, so the differences come from isware alone. A group
// with no line left vanishes together with its title, hence the empty list in the last row.
test.each([
  ['a shop', '0', ['0:5:2', '2'], [['零售柜台', '交班管理'], ['库存统计', '商品列表'], ['供应商商城']]],
  ['a warehouse', '1', ['0:5:2', '2'], [['交班管理'], ['库存统计', '商品列表', '仓库库存'], ['卖家中心']]],
  ['somebody without these rights', '0', ['3', '4'], []]
])('what stands under 更多 for %s', (_name, isware, paths, groups) => {
  grant(...paths)
  sessionStorage.setItem('isware', isware)
  expect(useNavigation().more.map(({ lines }) => lines.map(({ label }) => label))).toEqual(groups)
})

test('更多 opens areas with their bar, single pages without one, and no page that is still to come', async () => {
  grant('0:5:2', '2')
  // Lines that lead to these paths must be missing from the menu, while the others in their groups
  // remain.
  for (const path of ['/retail', '/activity', '/shopList']) later.add(path)
  expect(useNavigation().more.flatMap(({ lines }) => lines.map(({ opens }) => opens))).toEqual([
    '/jiaobanindex',
    '/StockAppropriationindex'
  ])
  // Has to come before the next useNavigation, so that the new menus find all pages present.
  later.clear()
  const nav = useNavigation()
  expect(nav.inMore).toBe(false)
  await nav.openMore(1)
  // A number opens an area, which marks a tab and an entry; the path further down opens a page by
  // itself, with an empty bar.
  expect([opened, nav.tab, nav.tab2, nav.inMore]).toEqual([['/retail'], 1, 32, true])
  await nav.gogo2(3)
  // Choosing an ordinary tab takes the mark away from 更多 again.
  expect(nav.inMore).toBe(false)
  await nav.openMore('/activity')
  expect([opened.at(-1), nav.entries, nav.inMore]).toEqual(['/activity', [], true])
})
