// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent } from 'vue'
import type { RouteRecordRaw } from 'vue-router'
import type { Right } from '../../contract'
import { go, handed, makeRouter, open } from './router'
import { ask } from './say'
import { session } from './session'
import { guardTyped } from './unsaved'

// Vitest lifts this above the imports, so the router's lazy `import('./say')` gets the mocks as
// well. `ask` answers no by default, which ends an offer to load the page anew before
// `location.reload()`.
vi.mock('./say', () => ({ say: { error: vi.fn() }, ask: vi.fn(async () => false) }))

const page = defineComponent({ render: () => null })
const route = (path: string, name: string, role?: Right): RouteRecordRaw => ({
  path,
  name,
  meta: { role },
  component: page
})
const loaded = vi.fn(async () => page)
const table = [
  route('/login', 'login'),
  route('/index3', 'index3', '营业'),
  route('/couponList', 'couponList', '查看优惠券列表'),
  route('/goodsDetail', 'goodsDetail'),
  { path: '/later', name: 'later', component: () => loaded() },
  { path: '/mall', redirect: '/goodsDetail' },
  ...['/nofind', '/nofind2', '/nofind3', '/nofind4'].map(path => route(path, path))
]

async function started(...given: Parameters<typeof makeRouter>) {
  const router = makeRouter(...given)
  // Installing the router sets off its first navigation, which `isReady()` waits for. `go` and
  // `open` then use this router, because `makeRouter` keeps the latest one for the whole module.
  createApp(page).use(router)
  await router.isReady().catch(() => {})
  return router
}

beforeEach(() => {
  sessionStorage.clear()
  // The next router would otherwise start at the address where the last test ended.
  location.hash = ''
})

it('shows nothing but the login page without a session', async () => {
  const router = await started(table)
  for (const path of ['/', '/index3', '/nowhere']) {
    await go(path)
    expect(router.currentRoute.value.path).toBe('/login')
  }
})

it('knows the other addresses with the session, also after they could not be had', async () => {
  // The first call fails, and the guard forgets `rest` only after a success. So the second visit
  // asks again, and `/mall` finds its route without a third call.
  const rest = vi.fn(async () => table).mockRejectedValueOnce(new Error('offline'))
  const router = await started([route('/login', 'login')], rest)
  await go('/goodsDetail')
  expect([router.currentRoute.value.path, rest.mock.calls.length]).toEqual(['/login', 0])
  session.set('SessionKey', 'token')
  expect(await go('/goodsDetail')).toBe(false)
  expect(await go('/goodsDetail')).toBe(true)
  await go('/mall')
  expect([router.currentRoute.value.path, rest.mock.calls.length]).toEqual(['/goodsDetail', 2])
  // only a page that is loaded anew has it
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  // The call would otherwise count in the later test that expects exactly one.
  vi.mocked(ask).mockClear()
})

it('leads from the start, and from addresses that nobody knows, to the front desk', async () => {
  // There is no `SessionKey` here: the guard takes either of the two values for a session.
  session.set('LOGIN_USER_BUTTON_AUTH', '[{"IsSelected":1}]')
  const router = await started(table)
  expect(router.currentRoute.value.path).toBe('/index3')
  // Route paths match in any case, so this leaves the front desk first; otherwise the last check
  // would hold without any move.
  await go('/GoodsDetail')
  await go('/nowhere')
  expect(router.currentRoute.value.path).toBe('/index3')
})

it('shows the no-permission page of the area that was asked for', async () => {
  session.set('SessionKey', 'token')
  const router = await started(table)
  // The start leads to `/index3`, whose right is missing, and from there to the page for its area.
  expect(router.currentRoute.value.path).toBe('/nofind')
  await go('/couponList')
  expect(router.currentRoute.value.path).toBe('/nofind3')
})

it('hands values to the page that is opened, for that one time', async () => {
  session.set('SessionKey', 'token')
  const router = await started(table)
  await open('goodsDetail', { Id: 5, refresh: true })
  expect([handed('goodsDetail'), router.currentRoute.value.meta.isBack]).toEqual([{ Id: 5, refresh: true }, false])
  // Without `refresh` the kept page counts as gone back to. The page is already shown, so it takes
  // the forced navigation in `open` to hand over new values.
  await open('goodsDetail', { Id: 6 })
  expect([handed('goodsDetail'), router.currentRoute.value.meta.isBack]).toEqual([{ Id: 6 }, true])
  await go('/nofind')
  await go('/goodsDetail')
  expect(handed('goodsDetail')).toEqual({})

  // `open` must drop the values when the page's code fails to load, or the plain visit below would
  // receive `Id: 7`.
  loaded.mockRejectedValueOnce(new Error('offline'))
  await open('later', { Id: 7 })
  expect(router.currentRoute.value.name).toBe('goodsDetail')
  await vi.waitFor(() => expect(ask).toHaveBeenCalledOnce())
  await go('/later')
  expect([router.currentRoute.value.name, handed('later')]).toEqual(['later', {}])
})

it.each([
  ['a page', '/goodsDetail'],
  ['one that leads on to another', '/couponList']
])('asks once before a typed sheet is left for %s', async (_case, path) => {
  session.set('SessionKey', 'token')
  const router = await started(table)
  const release = guardTyped(() => true)
  vi.mocked(ask).mockClear()
  await go(path)
  expect([router.currentRoute.value.path, vi.mocked(ask).mock.calls.length]).toEqual(['/nofind', 1])
  // The yes holds for one question. `/couponList` is refused and sent on to `/nofind3`, so a
  // question before that redirect as well would make the count 3.
  vi.mocked(ask).mockResolvedValueOnce(true)
  await go(path)
  release()
  expect(vi.mocked(ask)).toHaveBeenCalledTimes(2)
})
