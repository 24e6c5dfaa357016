import { ref, shallowRef } from 'vue'
import {
  createRouter,
  createWebHashHistory,
  isNavigationFailure,
  NavigationFailureType,
  type RouteLocationRaw,
  type RouteRecordRaw,
  type Router
} from 'vue-router'
import type { Needed } from './permission'
import { isServed } from './requests'
import { session } from './session'
import { letGo, mayLeavePage } from './unsaved'

declare module 'vue-router' {
  interface RouteMeta {
    /** The right that opens the page. */
    role?: Needed
    /** The area's frame keeps the page while another one is shown. */
    keepAlive?: boolean
    /** Whether a kept page shows what it showed before, or loads anew. */
    isBack?: boolean
    /** Where an address without content of its own leads. */
    instead?: { label: string; path: string }
  }
}

type Values = Record<string, unknown>

/** The page that was asked for takes its time. */
export const isUnderWay = ref(false)
let patience: ReturnType<typeof setTimeout> | undefined
function setOut() {
  clearTimeout(patience)
  patience = setTimeout(() => (isUnderWay.value = true), 150)
}
function arrive() {
  clearTimeout(patience)
  isUnderWay.value = false
}

let router: Router

/** The way that is being gone began in a dialog, or at the browser's button: what is typed in dialogs is lost by it. */
let takesDialogs = false
/** It began at a link in a dialog: whoever follows it thinks of the dialog, not of the goods that were picked behind it. */
let takesPicked = false

/** What the last page handed to the one that is shown; it is no part of the address, so a reload loses it. */
const carried = shallowRef<{ name: string; values: Values }>()
let next: { name: string; values: Values } | undefined

const noPermissionPages = { 1: '/nofind', 2: '/nofind2', 3: '/nofind3', 4: '/nofind4' }
const keptPages = ['goodsDetail', 'shopList', 'shopListStore']

/**
 * Makes the page's one router: nothing but the login page without a session, nothing that the operator may not see.
 * The `rest` of the addresses comes with the session, and so do the names of all rights: the login page doesn't grow
 * with every other page.
 */
export function makeRouter(routes: RouteRecordRaw[], rest?: () => Promise<RouteRecordRaw[]>) {
  const trail = createWebHashHistory()
  trail.listen((_to, _from, { delta }) => void (takesDialogs = delta !== 0))
  router = createRouter({
    history: trail,
    // the start address shows nothing itself: the guard sends it on, and with it every address that nobody knows
    routes: [...routes, { path: '/', component: () => null }, { path: '/:rest(.*)*', redirect: '/' }]
  })

  router.beforeEach(async (to, from) => {
    const values = next && next.name === to.name ? next.values : undefined
    if (keptPages.includes(String(to.name))) to.meta.isBack = !(values && Number(values.refresh) === 1)
    if (!session.get('SessionKey') && !session.get('LOGIN_USER_BUTTON_AUTH')) {
      return to.path === '/login' || { path: '/login', replace: true }
    }
    if (rest) {
      const [others] = await Promise.all([rest(), import('./permission')])
      for (const route of others) router.addRoute(route)
      rest = undefined
      // only now is it known where this leads
      return (to.redirectedFrom ?? to).fullPath
    }
    if (to.path === '/') return { path: '/index3', replace: true }
    const { checkPermission } = await import('./permission')
    const refused = checkPermission(to.meta.role)
    if (refused !== 0) return noPermissionPages[refused]
    // whoever is sent on elsewhere is asked once: only here is it known where this leads
    if (to.path !== from.path && session.get('SessionKey') && !(await mayLeavePage(takesDialogs, takesPicked)))
      return false
    setOut()
  })

  router.afterEach((to, _from, failure) => {
    takesDialogs = takesPicked = false
    // the next one has overtaken it, and is still on its way
    if (!isNavigationFailure(failure, NavigationFailureType.cancelled)) arrive()
    if (failure) return
    carried.value = next && next.name === to.name ? next : undefined
    next = undefined
  })

  // a page's code that did not load: the page before stays, and the person is told
  router.onError(async (_error, { fullPath }) => {
    arrive()
    // without a network this may not load either
    const toasts = await import('./say').catch(() => undefined)
    if (!toasts || isOffered) return
    const lost = '页面没有打开，请检查网络后再试'
    if (!isServed || !session.get('SessionKey')) return toasts.say.error(lost)
    isOffered = true
    const text = `${lost}。网络断开过，或者系统更新过，重新加载后才能打开。`
    const isWanted = await toasts.ask(text, '提示', { type: 'warning', button: '重新加载' }).catch(() => false)
    isOffered = false
    if (!isWanted) return
    // without a network there would be no page at all
    const isThere = await fetch(location.pathname, { cache: 'no-store' }).then(
      ({ ok }) => ok,
      () => false
    )
    if (!isThere) return toasts.say.error('网络连接失败，请检查网络后重试')
    history.replaceState({ ...history.state, isWanted }, '', `#${fullPath}`)
    letGo()
    location.reload()
  })
  return router
}

/** The browser remembers a script that did not come, until the page is loaded anew: that is being offered. */
let isOffered = false

/** The page was loaded anew for the address that is shown: whatever begins there begins with it. */
export const isLoadedFor = () => !!(history.state as { isWanted?: true } | null)?.isWanted
export const forgetLoadedFor = () => history.replaceState({ ...history.state, isWanted: undefined }, '')

/** Goes to an address. A navigation that fails, is repeated or overtaken ends quietly; false when its page is not shown. */
export const go = (to: RouteLocationRaw) =>
  router.push(to).then(
    failure => !failure || isNavigationFailure(failure, NavigationFailureType.duplicated),
    () => false
  )

/** The same for a way that leads out of a dialog: whoever has typed there, or picked goods before, is asked first. */
export function goFromDialog(to: RouteLocationRaw) {
  takesDialogs = takesPicked = true
  return go(to)
}

/** Opens a page by its name and hands it values. */
export async function open(name: string, values: Values = {}) {
  const mine = (next = { name, values })
  // "force": the page that is shown may be handed new values
  await go({ name, force: true })
  // a page that did not open must not get them another time
  if (next === mine) next = undefined
}

/** What was handed to the page of this name; empty after a reload. Read in a page's set-up, or watched by kept pages. */
export const handed = <Handed extends Values>(name: string): Partial<Handed> =>
  (carried.value?.name === name ? carried.value.values : {}) as Partial<Handed>

/** The right that opens the page to which this address leads. */
export function rightAt(to: RouteLocationRaw): Needed | undefined {
  const found = router.resolve(to)
  const redirect = found.matched.at(-1)?.redirect
  return typeof redirect === 'function' ? rightAt(redirect(found, currentRoute())) : found.meta.role
}

export const currentRoute = () => router.currentRoute.value
