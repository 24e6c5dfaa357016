import { computed, reactive, ref, watch } from 'vue'
import type { LocationQueryRaw } from 'vue-router'
import type { PermissionTree } from '../../contract'
import { showing } from '../core/page'
import { mayOpen } from '../core/mayOpen'
import { asHolderOf, granted } from '../core/permission'
import { currentRoute, go, isLoadedFor } from '../core/router'
import { session } from '../core/session'
import { accountCodes, firstTabs, noEntry, noTab, pageCodes, pagesOf, thirdRows, topCodes } from './codes'
import { marksAt, type Marks } from './marks'
import { more, subBars, topTabs, type AccountKey, type MoreLine } from './menus'

/** What the menus have for whoever holds these rights, in the shop of this login. */
function offeredTo(may: typeof granted) {
  const isHeadShop = Number(session.get('IsMasterShop')) === 1
  const isSeen = (path: string) => mayOpen(path, may)
  /** The entries of an area's bar that lead somewhere. */
  const entriesOf = (tab: number) =>
    (subBars[tab] ?? []).filter(
      ({ code, role, panel, headShop }) =>
        (!headShop || isHeadShop) && may(role) && (panel || pagesOf(code).some(isSeen))
    )
  const leadsSomewhere = (code: number) => isSeen(topCodes[code]!.path) || entriesOf(code).length > 0
  const firstTab = () => firstTabs.find(({ code, role }) => may(role) && leadsSomewhere(code))
  return { isSeen, entriesOf, leadsSomewhere, firstTab }
}

/** Whether a login with these rights begins with a page, and not with a refusal. */
export const beginsSomewhere = (tree: PermissionTree) =>
  asHolderOf(tree, () => offeredTo(granted).firstTab() !== undefined)

/** The three levels of menus: what is marked, what is shown, and the codes that open pages. */
export function useNavigation(may = granted) {
  const tab = ref(Number(session.get('tab')))
  const tab2 = ref(Number(session.get('tab2')))

  // The bars follow the page, not the finger: the page that is still shown stays where it is until the next one comes.
  const barsOf = reactive({ tab: noTab, tab2: noEntry })
  const settle = () => Object.assign(barsOf, { tab: tab.value, tab2: tab2.value })

  /**
   * Marks what the shown page belongs to, however one got there. What was chosen stays where the page belongs to it too,
   * and where a refused page stands in place of the chosen one.
   */
  function follow() {
    const may = marksAt(currentRoute())
    const isMarked = ([top, entry = tab2.value]: Marks) => top === tab.value && entry === tab2.value
    if (may[0] && !may.some(isMarked)) mark(may[0][0], may[0][1] ?? tab2.value)
    else settle()
  }

  /** Goes back to what was chosen for the page that is shown. */
  function recall() {
    const { chosen } = (history.state ?? {}) as { chosen?: [number, number] }
    if (chosen) [tab.value, tab2.value] = chosen
    follow()
  }

  watch(() => currentRoute().fullPath, recall, { flush: 'sync' })

  let trips = 0
  let arrive = () => {}
  async function travel(path: string, query?: LocationQueryRaw) {
    const trip = ++trips
    const isThere = await go({ path, query, state: { chosen: [tab.value, tab2.value] } })
    // the next press has overtaken it
    if (trip !== trips) return
    arrive()
    // another tab of the same page
    if (isThere) follow()
    else recall()
  }

  const isShop = Number(session.get('isware')) === 0
  const { isSeen, entriesOf, leadsSomewhere, firstTab } = offeredTo(may)
  const tabs = computed(() =>
    topTabs.filter(({ code, role }) => may(role) && leadsSomewhere(code) && (code !== 0 || isShop))
  )
  const isOffered = ({ role, account }: MoreLine) => may(role) && (!account || (account === 'shop') === isShop)
  const groups = computed(() =>
    more.map(({ title, lines }) => ({ title, lines: lines.filter(isOffered) })).filter(({ lines }) => lines.length)
  )
  const entries = computed(() => entriesOf(barsOf.tab))
  const thirdRow = computed(() => (thirdRows[barsOf.tab]?.[barsOf.tab2] ?? []).filter(({ name }) => isSeen(`/${name}`)))

  function mark(top: number, entry: number) {
    tab.value = top
    tab2.value = entry
    session.set('tab', top)
    session.set('tab2', entry)
    settle()
  }

  function markTab(code: number) {
    tab.value = code
    settle()
  }

  async function openTab(code: number) {
    session.set('tab', code)
    if (code === 12) return openSettings()
    const target = topCodes[code]
    if (!target) return
    tab.value = target.tab
    const [first] = isSeen(target.path) ? [] : entriesOf(target.tab)
    if (first) return openEntry(first.code)
    tab2.value = target.tab2 ?? tab2.value
    await travel(target.path)
  }

  async function openSettings() {
    tab.value = 12
    // the panels of the account page are no settings; a branch sees the shops here, too
    const choice = subBars[12]!.find(({ path, role }) => path && may(role))
    if (!choice) return settle()
    if (choice.role !== '营业设置') return openEntry(choice.code)
    tab2.value = choice.code
    await travel('/setting')
  }

  async function openEntry(code: number) {
    // an older code of the log of operations
    const entry = code === 1206 ? 1207 : code
    tab2.value = entry
    session.set('tab2', entry)
    if (entry in accountCodes) await openSettingAccount(accountCodes[entry]!)
    else if (entry === 1309) await openAccount('5')
    else if (entry in pageCodes) await travel(pagesOf(entry).find(isSeen) ?? pageCodes[entry]!)
    else settle()
  }

  /** Opens a page that belongs to no tab: nothing is marked. */
  async function openAlone(path: string, query?: LocationQueryRaw) {
    tab.value = noTab
    tab2.value = noEntry
    await travel(path, query)
  }

  /** Opens a panel of the account page with the page's own menu. */
  const openAccount = (key: AccountKey) => openAlone('/accountdetail', { key })

  /** Opens a panel of the account page as a part of the settings. */
  async function openSettingAccount(key: AccountKey) {
    tab.value = 12
    await travel('/accountdetail', { key, embed: '1' })
  }

  /** Opens the first top tab that the operator may see; ends with its page, or with one that was pressed before it came. */
  function openFirstTab() {
    if (isLoadedFor()) return Promise.resolve(follow())
    const first = firstTab()
    const another = new Promise<void>(resolve => (arrive = resolve))
    return Promise.race([first ? openTab(first.code) : travel('/nofind'), another])
  }

  async function openCashbook() {
    const opened = openEntry(1106)
    tab.value = noTab
    tab2.value = noEntry
    await opened
  }

  async function openNewShop() {
    tab.value = 12
    await openEntry(1204)
  }

  const shownOfMore = computed(() =>
    groups.value
      .flatMap(({ lines }) => lines)
      .find(line => ('area' in line ? barsOf.tab === line.area : showing(line.path)))
  )

  return reactive({
    tab,
    tab2,
    tabs,
    more: groups,
    /** The line of "更多" whose page is shown. */
    shownOfMore,
    openMore: (line: MoreLine) => ('area' in line ? openTab(line.area) : openAlone(line.path)),
    entries,
    thirdRow,
    routeName: computed(() => currentRoute().name),
    markTab,
    openTab,
    openEntry,
    handleSelect: (name: string) => travel(`/${name}`),
    openAccount,
    openSettingAccount,
    openFirstTab,
    openCashbook,
    openNewShop
  })
}

export type Navigation = ReturnType<typeof useNavigation>
