import { computed, reactive, ref, watch } from 'vue'
import { showing } from '../core/page'
import { granted } from '../core/permission'
import { currentRoute, go, stands } from '../core/router'
import { session } from '../core/session'
import {
  accountCodes,
  firstTabs,
  more,
  noEntry,
  noTab,
  pageCodes,
  settingsChoice,
  subBars,
  thirdRows,
  topCodes,
  topTabs,
  type AccountKey,
  type MoreLine
} from './codes'

/** The three levels of menus: what is marked, what is shown, and the codes that open pages. */
export function useNavigation() {
  const tab = ref(Number(session.get('tab')))
  const tab2 = ref(Number(session.get('tab2')))

  // The bars follow the page, not the finger: the page that is still shown stays where it is until the next one comes.
  const barsOf = reactive({ tab: noTab, tab2: noEntry })
  const settle = () => Object.assign(barsOf, { tab: tab.value, tab2: tab2.value })

  /** What was marked on each page, for the browser's way back. */
  const marks = new Map<string, [tab: number, tab2: number]>()
  const remember = () => marks.set(currentRoute().fullPath, [tab.value, tab2.value])
  let trips = 0
  let travelling = 0

  async function travel(to: Parameters<typeof go>[0]) {
    const trip = (travelling = ++trips)
    const isThere = await go(to)
    // the next press has overtaken it
    if (trip !== travelling) return
    travelling = 0
    const stayed = !isThere && marks.get(currentRoute().fullPath)
    if (stayed) return mark(...stayed)
    settle()
    remember()
  }
  watch(
    () => currentRoute().fullPath,
    page => {
      if (travelling) return
      const then = marks.get(page)
      if (then) mark(...then)
      else remember()
    },
    { flush: 'sync' }
  )

  const isShop = Number(session.get('isware')) === 0
  const isHeadShop = Number(session.get('IsMasterShop')) === 1
  const tabs = topTabs.filter(({ code, role }) => granted(role) && (code !== 0 || isShop))
  const mayOpen = ({ role, account, opens }: MoreLine) =>
    granted(role) &&
    (!account || (account === 'shop') === isShop) &&
    stands(typeof opens === 'number' ? topCodes[opens]!.path : opens)
  const groups = more
    .map(({ title, lines }) => ({ title, lines: lines.filter(mayOpen) }))
    .filter(({ lines }) => lines.length)
  const entries = computed(() =>
    (subBars[barsOf.tab] ?? []).filter(
      ({ roles, headShop }) => (!headShop || isHeadShop) && (!roles || roles.some(granted))
    )
  )
  const thirdRow = computed(() => thirdRows[barsOf.tab]?.[barsOf.tab2] ?? [])

  function mark(top: number, entry: number) {
    tab.value = top
    tab2.value = entry
    session.set('tab', top)
    session.set('tab2', entry)
    settle()
  }

  function changetab(code: number) {
    tab.value = code
    settle()
  }

  async function gogo2(code: number) {
    session.set('tab', code)
    if (code === 12) return openSettings()
    const target = topCodes[code]
    if (!target) return
    tab.value = target.tab
    tab2.value = target.tab2 ?? tab2.value
    await travel(target.path)
  }

  async function openSettings() {
    tab.value = 12
    const choice = settingsChoice.find(({ role }) => granted(role))
    if (!choice) return settle()
    if (choice.role !== '8:0') return gogo(choice.code)
    tab2.value = choice.code
    await travel('/setting')
  }

  async function gogo(code: number) {
    // an older code of the log of operations
    const entry = code === 1206 ? 1207 : code
    tab2.value = entry
    session.set('tab2', entry)
    if (entry in accountCodes) await openSettingAccount(accountCodes[entry]!)
    else if (entry === 1309) await accountdetail('5')
    else if (entry in pageCodes) await travel(pageCodes[entry]!)
    else settle()
  }

  /** Opens a page that belongs to no tab: nothing is marked. */
  async function openAlone(to: Parameters<typeof go>[0]) {
    tab.value = noTab
    tab2.value = noEntry
    await travel(to)
  }

  /** Opens a panel of the account page with the page's own menu. */
  const accountdetail = (key: AccountKey) => openAlone({ path: '/accountdetail', query: { key } })

  /** Opens a panel of the account page as a part of the settings. */
  async function openSettingAccount(key: AccountKey) {
    tab.value = 12
    await travel({ path: '/accountdetail', query: { key, embed: '1' } })
  }

  /** Opens the first top tab that the operator may see. */
  async function openFirstTab() {
    const first = firstTabs.find(({ role }) => granted(role))
    if (first) await gogo2(first.code)
    else await travel('/nofind')
  }

  async function openCashbook() {
    const opened = gogo(1106)
    tab.value = noTab
    tab2.value = noEntry
    await opened
  }

  async function xinzengfendian() {
    tab.value = 12
    await gogo(1204)
  }

  return reactive({
    tab,
    tab2,
    tabs,
    more: groups,
    inMore: computed(() =>
      groups.some(({ lines }) =>
        lines.some(({ opens }) => (typeof opens === 'number' ? tab.value === opens : showing(opens)))
      )
    ),
    openMore: (opens: MoreLine['opens']) => (typeof opens === 'number' ? gogo2(opens) : openAlone(opens)),
    entries,
    thirdRow,
    routeName: computed(() => currentRoute().name),
    mark,
    changetab,
    gogo2,
    gogo,
    handleSelect: (name: string) => travel(`/${name}`),
    accountdetail,
    openSettingAccount,
    openFirstTab,
    openCashbook,
    xinzengfendian
  })
}

export type Navigation = ReturnType<typeof useNavigation>
