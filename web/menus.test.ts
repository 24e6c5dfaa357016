// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import { createApp, effectScope } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import { noRights, placeOf, type PermissionTree, type Right } from '../contract'
import { currentRoute, go, makeRouter } from './core/router'
import { routes } from './routes'
import { accountCodes, pageCodes, thirdRows } from './frame/codes'
import { subBars } from './frame/menus'
import { beginsSomewhere, useNavigation } from './frame/useNavigation'

/**
 * Holds the effects of every navigation that a test makes, so that one stop ends them all.
 */
let scope = effectScope()
/**
 * A scope that was stopped runs nothing and gives undefined, so the assertion holds only while
 * scope is a live one.
 */
const navigation = () => scope.run(useNavigation)!

const page = { render: () => null }
/** The table of all addresses, with pages that show nothing. */
const bare = (rows: RouteRecordRaw[]): RouteRecordRaw[] =>
  rows.map(({ path, name, redirect, meta, children = [] }) => ({
    path,
    name,
    redirect,
    meta,
    children: bare(children),
    component: page
  }))

/** Stores a tree in which exactly these rights are granted, and the categories around them. */
const grant = (...rights: (Right | typeof everything)[]) => store(rights.map(right => right && placeOf(right)))
/**
 * A path is "a", "a:b" or "a:b:c", by position in the tree. A node is selected when it is named
 * itself or lies above a named one: "2:1:4" selects 2, 2:1 and 2:1:4, but none of their
 * neighbours. The colon in the prefix keeps a number from matching a longer one that begins alike.
 */
function store(paths: string[]) {
  const node = (path: string) => ({
    IsSelected: paths.some(each => each === path || each.startsWith(`${path}:`) || each === '') ? 1 : 0
  })
  // Nine categories of eight groups with twelve rights each. A place beyond these sizes would be
  // granted without any effect and without an error.
  const tree = Array.from({ length: 9 }, (_, a) => ({
    ...node(`${a}`),
    ChildPermissionCategoryList: Array.from({ length: 8 }, (_, b) => ({
      ...node(`${a}:${b}`),
      PermissionList: Array.from({ length: 12 }, (_, c) => node(`${a}:${b}:${c}`))
    }))
  }))
  sessionStorage.setItem('LOGIN_USER_BUTTON_AUTH', JSON.stringify(tree))
}
const everything = ''

// Installing the router starts its first navigation, so the session key is stored before that, and
// isReady waits for the end of it. One router serves all tests, which is why its address has to be
// reset before each.
beforeAll(async () => {
  sessionStorage.setItem('SessionKey', 'token')
  const router = makeRouter(bare(routes))
  createApp(page).use(router)
  await router.isReady()
})

// Without the stop, the navigation of an earlier test would go on reacting to the shared router.
// The new scope is needed because a stopped one cannot run again.
afterEach(() => {
  scope.stop()
  scope = effectScope()
})

// The storage is emptied before the address moves, so that rights and marks of the test before
// take no part in this navigation. Tests that want a warehouse overwrite isware afterwards.
beforeEach(async () => {
  sessionStorage.clear()
  sessionStorage.setItem('SessionKey', 'token')
  sessionStorage.setItem('isware', '0')
  await go('/nofind')
})

// The two numbers are the marked tab and the marked entry below it. The last two rows find no page
// to start on: they end on /nofind with both marks at 0.
test.each<[held: Right[], start: string, tab: number, tab2: number]>([
  [['营业', '报表'], '/index3', 0, 0],
  [['概览查看', '库存'], '/realmemberindex', 2, 11],
  [['商品概览'], '/realgoods', 3, 28],
  [['报表', '账单'], '/realdata', 13, 1301],
  [['账单概览'], '/billreportrealdata', 6, 0],
  [['查看短信模板'], '/msgComp', 4, 26],
  [['云仓服务/云仓服务'], '/cloudwarehouse/overviewof', 5, 0],
  [['报修服务/报修服务'], '/warrantyservice', 5, 0],
  [['服务'], '/mstore/Storesetup', 5, 0],
  [['概览'], '/finance', 11, 1101],
  [['营业设置'], '/setting', 12, 1],
  [['用户权限', '员工列表'], '/masterroleindex', 12, 23],
  [['连锁分店管理'], '/chain', 12, 1204],
  [['商品入库', '商品出库'], '/nofind', 0, 0],
  [[], '/nofind', 0, 0]
])('whoever holds %j starts on %s', async (held, start, tab, tab2) => {
  grant(...held)
  const nav = navigation()
  await nav.openFirstTab()
  expect([currentRoute().path.toLowerCase(), nav.tab, nav.tab2]).toEqual([start.toLowerCase(), tab, tab2])

  // the owner, who may see everything, is told the same while giving these rights
  const given = JSON.parse(sessionStorage.getItem('LOGIN_USER_BUTTON_AUTH')!) as PermissionTree
  // The rights were read out before this overwrites them. beginsSomewhere must judge the tree it
  // is handed, not the one in the storage, which now grants everything.
  grant(everything)
  expect(beginsSomewhere(given)).toBe(start !== '/nofind')
})

// Each press notes its marks, leaves for a page of another tab and comes back by the bare address,
// which alone must bring the same marks again.
test('an address marks what its menu marks, however one got there', async () => {
  grant(everything)
  const nav = navigation()
  const marked = () => ({
    tab: nav.tab,
    entries: nav.entries.map(({ label, code }) => [label, code === nav.tab2]),
    thirdRow: nav.thirdRow
  })
  // These are functions and not promises, so that the loop below runs them one after the other. An
  // entry is opened after its tab is marked, because several tabs can share an address and the
  // pressed one then counts.
  const presses = [
    ...nav.tabs.map(
      ({ code }) =>
        () =>
          nav.openTab(code)
    ),
    ...nav.more.flatMap(({ lines }) => lines.map(line => () => nav.openMore(line))),
    ...Object.entries(subBars).flatMap(([tab, entries]) =>
      entries
        // the import of the warehouse's menu is that of the shop's
        .filter(({ code }) => code !== 1406 && (pageCodes[code] ?? accountCodes[code]))
        .map(
          ({ code }) =>
            () => (nav.markTab(Number(tab)), nav.openEntry(code))
        )
    ),
    ...Object.values(thirdRows).flatMap(rows =>
      Object.values(rows).flatMap(buttons =>
        buttons.map(
          ({ name }) =>
            () =>
              nav.handleSelect(name)
        )
      )
    ),
    () => nav.openAccount('3'),
    () => nav.openCashbook()
  ]
  // Keeps the loop from passing merely because the menus came out empty.
  expect(presses.length).toBeGreaterThan(70)
  for (const press of presses) {
    await press()
    const byMenu = marked()
    const address = currentRoute().fullPath
    // The detour has to change the tab, or the return would prove nothing: from tab 2 it goes to
    // tab 3, from any other to tab 2.
    await go(nav.tab === 2 ? '/goodslist' : '/memberlevel')
    expect(nav.tab).toBe(byMenu.tab === 2 ? 3 : 2)
    await go(address)
    // The address stands on both sides only to name the page when the marks differ.
    expect({ address, ...marked() }).toEqual({ address, ...byMenu })
  }
})

test.each([
  ['/couponUsemx', 4, 26],
  ['/goodsbill', 6, 0],
  ['/deposit4', 0, 0],
  ['/retailCheckout2', 1, 32],
  ['/cashbook', 1000, 2000],
  ['/yg_sptctj', 13, 1303],
  ['/goodsImport', 3, 22]
])('the page %s, which no menu names, belongs to tab %i', async (path, tab, tab2) => {
  grant(everything)
  const nav = navigation()
  // Sets marks beforehand. No row expects 13 as its entry, so a mark that merely stayed would be
  // noticed.
  await nav.openEntry(13)
  await go(path)
  expect([nav.tab, nav.tab2]).toEqual([tab, tab2])
})

test('where several tabs share an address, and on a refused page, what was pressed stays', async () => {
  grant('营业', '库存')
  const nav = navigation()
  // The press has already begun when it is handed over; address and marks are read once it has
  // ended.
  const pressed = async (press: Promise<unknown>) => {
    await press
    return [currentRoute().path, nav.tab, nav.tab2]
  }
  expect(await pressed(nav.openTab(17))).toEqual(['/warehouseindex', 17, 1701])
  // Marked without opening anything, so the entry that follows is pressed within tab 14.
  nav.markTab(14)
  expect(await pressed(nav.openEntry(1404))).toEqual(['/warepandian', 14, 1404])
  nav.markTab(11)
  // These rights do not open the page of 1107, so the address becomes /nofind, yet both marks
  // remain on what was pressed.
  expect(await pressed(nav.openEntry(1107))).toEqual(['/nofind', 11, 1107])
})

test('a logout leaves no marks to the next login', async () => {
  grant(everything)
  // Nobody uses the result, but the navigation lives on in the scope and follows the address, so
  // it could write marks again after the storage is cleared.
  navigation()
  await go('/setting')
  sessionStorage.clear()
  await go('/login')
  expect([sessionStorage.getItem('tab'), sessionStorage.getItem('tab2')]).toEqual([null, null])
})

test('whatever single right somebody holds, no menu leads to a page that is refused', async () => {
  // One path for each single right, and the path of the group itself where a group lists no
  // rights.
  const places = noRights().flatMap(({ ChildPermissionCategoryList: groups }, a) =>
    groups.flatMap(({ PermissionList: rights }, b) =>
      rights.length ? rights.map((_, c) => `${a}:${b}:${c}`) : [`${a}:${b}`]
    )
  )
  // Collected instead of failing at once, so that one run shows every place and menu that goes
  // astray.
  const astray: string[] = []
  for (const place of places) {
    store([place])
    const nav = navigation()
    async function press(name: string, open: () => Promise<unknown>) {
      await open()
      if (currentRoute().path.startsWith('/nofind')) astray.push(`${place} ${name}`)
    }
    // something that everybody may see
    await go('/accountdetail')
    // The menus are read anew at each level, since opening a tab changes the entries, and opening
    // an entry changes the third row.
    for (const line of nav.more.flatMap(({ lines }) => lines)) await press(line.label, () => nav.openMore(line))
    for (const tab of nav.tabs) {
      await press(tab.label, () => nav.openTab(tab.code))
      for (const entry of nav.entries) {
        await press(entry.label, () => nav.openEntry(entry.code))
        for (const { name } of nav.thirdRow) await press(name, () => nav.handleSelect(name))
      }
    }
    // afterEach comes only once, after the whole loop. Without this, the navigations of all
    // earlier places would follow the address too.
    scope.stop()
    scope = effectScope()
  }
  expect(places.length).toBeGreaterThan(100)
  expect(astray).toEqual([])
})

test('settings without a page of their own keep the page that is shown', async () => {
  grant('设置', '查看交班对账单')
  const nav = navigation()
  await nav.openTab(12)
  // Here /nofind is no refusal: it is the page that beforeEach went to, and opening the tab leaves
  // it in place.
  expect(currentRoute().path).toBe('/nofind')
  expect(nav.entries.map(({ label }) => label)).toEqual(['消息中心', '交班记录'])
})

// Holding a right is not enough: the branch holds 连锁分店管理 but lacks its entry, and the warehouse
// holds 营业 but has no such tab.
test.each<[name: string, head: string, ware: string, held: Right[], tabs: string[], entries: string[]]>([
  [
    'a head shop',
    '1',
    '0',
    ['连锁分店管理', '操作日志'],
    ['营业', '报表', '设置'],
    ['分店管理', '操作日志', '消息中心']
  ],
  ['a branch', '0', '0', ['营业', '连锁分店管理'], ['营业', '设置'], ['消息中心']],
  ['a warehouse', '0', '1', ['营业', '商品概览', '设置'], ['库存', '设置'], ['消息中心']]
])('the menus of %s', (_name, IsMasterShop, isware, held, tabs, entries) => {
  grant('营业', ...held)
  sessionStorage.setItem('IsMasterShop', IsMasterShop)
  sessionStorage.setItem('isware', isware)
  const nav = navigation()
  // Shows the entries of the settings without going to any page.
  nav.markTab(12)
  expect(nav.tabs.map(({ label }) => label)).toEqual(tabs)
  expect(nav.entries.map(({ label }) => label)).toEqual(entries)
})

test('a code of the account page shows it inside the settings, a shortcut with its own menu', async () => {
  const nav = navigation()
  await nav.openEntry(1206)
  // 1206 is asked for, but 1207 gets marked. The storage keeps the mark as text.
  expect([nav.tab, nav.tab2, sessionStorage.getItem('tab2')]).toEqual([12, 1207, '1207'])
  expect(currentRoute().query).toEqual({ key: '5', embed: '1' })
  await nav.openAccount('3')
  expect([nav.tab, nav.tab2]).toEqual([1000, 2000])
  // The whole query is compared, so embed must be gone once the account is opened by its shortcut.
  expect(currentRoute().query).toEqual({ key: '3' })
})

test.each<[name: string, ware: string, held: Right[], found: string]>([
  ['a shop', '0', ['查看交班记录', '库存'], '零售柜台 交班管理 供应商商城'],
  ['a warehouse', '1', ['查看交班记录', '库存'], '交班管理 仓库库存 卖家中心'],
  ['somebody without these rights', '0', ['账单'], '']
])('%s finds under 更多 what it may open', (_name, isware, held, found) => {
  grant(...held)
  sessionStorage.setItem('isware', isware)
  const lines = navigation().more.flatMap(({ lines }) => lines.map(({ label }) => label))
  // The labels found are joined in this order, not in that of the menu. 系统参数 is expected in no row
  // and must stay hidden from all three.
  const some = ['零售柜台', '交班管理', '仓库库存', '供应商商城', '卖家中心', '系统参数']
  expect(some.filter(label => lines.includes(label)).join(' ')).toBe(found)
})

test('更多 opens areas with their bar and single pages with their name', async () => {
  grant('查看交班记录', '库存')
  const nav = navigation()
  const line = (label: string) => nav.more.flatMap(({ lines }) => lines).find(line => line.label === label)!
  // Only what was opened through 更多 has a name here; the press on tab 3 further down takes it away
  // again.
  expect(nav.shownOfMore).toBeUndefined()
  await nav.openMore(line('零售柜台'))
  expect([currentRoute().path, nav.tab, nav.tab2, nav.shownOfMore?.label]).toEqual(['/retail', 1, 32, '零售柜台'])
  await nav.openTab(3)
  expect(nav.shownOfMore).toBeUndefined()
  await nav.openMore(line('商品列表'))
  expect([currentRoute().path, nav.entries, nav.shownOfMore?.label]).toEqual(['/activity', [], '商品列表'])
})
