// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Endpoints } from '../../contract'

/**
 * Never settles, so a message stays open for the rest of its test, and what waits for its end
 * doesn't go on.
 */
const tell = vi.fn(() => new Promise<void>(() => {}))
// Vitest hoists this call above the imports, but the factory runs only when the mocked module is
// first imported. That happens through the `import()` in `freshPage`, when `tell` has been
// assigned.
vi.mock('./say', () => ({ tell }))

/**
 * Three parts divided by dots, the middle one being the claim as Base64 of its UTF-8 bytes. `btoa`
 * throws on characters beyond Latin-1, so a name like '王' has to become bytes first.
 */
const token = (surname: string) => {
  const claim = { 'http://schemas.xmlsoap.org/ws/2005/05/identity/claims/surname': surname }
  return `head.${btoa(String.fromCharCode(...new TextEncoder().encode(JSON.stringify(claim))))}.sign`
}
/**
 * Makes a new `Response` for each call, since a body can be read only once and some tests send two
 * requests.
 */
const answers = (status: number, body: string) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response(body, { status }))
  )

/** The page as it is after a load: nothing of an earlier session's end is left. */
async function freshPage() {
  // The import that follows evaluates the module anew; a static import would carry its state from
  // test to test.
  vi.resetModules()
  return import('./requests')
}

beforeEach(() => {
  tell.mockClear()
  sessionStorage.clear()
  // One test moves to the login page, where a 401 is treated differently, so the address is put
  // back each time.
  location.hash = '#/index3'
})

describe('an answer', () => {
  it.each([
    ['{"code":"1","result":[]}', { code: '1', result: [] }],
    ['{"code":1,"result":[]}', { code: '1', result: [] }],
    // bare text stays text, also when it looks like a number
    ['1', '1'],
    ['"ok"', 'ok'],
    ['{broken', '{broken']
  ])('%s is read as it is meant', async (text, read) => {
    answers(200, text)
    const { post } = await freshPage()
    expect(await post('Default/getServiceTime')).toEqual(read)
  })

  it.each<[keyof Endpoints, unknown, unknown]>([
    ['Default/GetRoom', null, []],
    ['Default/GetRoom', [{ rooms: null, name: null }], [{ rooms: [], name: null }]],
    ['Member/GetCoupList', { rows: { ds: null } }, { rows: { ds: [] } }],
    // no list, and lists whose null tells something
    ['Member/GetCoupList', { rows: null }, { rows: null }],
    ['Coupon/FormTable', { rows: null }, { rows: null }],
    ['Master/GetAllMaster', null, null]
  ])('of %s has a list where null stands for an empty one: %j', async (path, result, read) => {
    const { post } = await freshPage()
    const asked = post as (path: string) => Promise<unknown>
    answers(200, JSON.stringify({ code: 1, result }))
    expect(await asked(path)).toEqual({ code: '1', result: read })
    // With code '0' nothing is filled in: the same nulls come back as they were sent.
    answers(200, JSON.stringify({ code: '0', result }))
    expect(await asked(path)).toEqual({ code: '0', result })
  })

  // The proxy's page has status 200, the default of `Response`, and opens with a line break; still
  // it must not pass as bare text.
  it.each([
    ['that never came', () => Promise.reject(new TypeError('network'))],
    ['in whose place a proxy has sent a page', async () => new Response('\n<!DOCTYPE html><p>请登录网络</p>')]
  ])('%s is a failure without a status', async (_what, fetched) => {
    vi.stubGlobal('fetch', vi.fn(fetched))
    const { post, RequestFailure } = await freshPage()
    const failure = await post('Default/getServiceTime').catch((error: unknown) => error)
    expect(failure).toBeInstanceOf(RequestFailure)
    expect(failure).toMatchObject({ status: undefined })
  })
})

interface Line {
  /** Whether the browser is online when the request begins, and when it fails. */
  before?: boolean
  /**
   * Left out, it means offline, and so does `before`.
   */
  after?: boolean
  /** It was online between them. */
  returns?: true
  /**
   * `fetch` gives a response, but reading its text fails.
   */
  breaksOff?: true
  error?: Error
  /**
   * Milliseconds on the mocked clock until the failure; 10 when left out.
   */
  takes?: number
  isUnsent: boolean
}
// Only the first row expects `isUnsent`: offline throughout, with a quick `TypeError`. Each other
// row changes one circumstance, and that alone is enough for false.
it.each<[string, Line]>([
  ['offline all the while', { isUnsent: true }],
  ['offline only by the time it fails', { before: true, isUnsent: false }],
  ['offline again by the time it fails', { returns: true, isUnsent: false }],
  ['online by the time it fails', { after: true, isUnsent: false }],
  ['offline, with an answer that breaks off', { breaksOff: true, isUnsent: false }],
  ['offline, and waited for in vain', { error: new DOMException('', 'TimeoutError'), isUnsent: false }],
  ['offline, and given up late', { takes: 5000, isUnsent: false }]
])('a request that fails %s: whether it has left the computer', async (_when, how) => {
  const { before = false, after = false, returns, breaksOff, error = new TypeError(), takes = 10, isUnsent } = how
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(before)
  const now = vi.spyOn(performance, 'now').mockReturnValue(0)
  const { post } = await freshPage()
  const fail = async () => {
    // Only this event tells of the return, as `navigator.onLine` reads false both before and after
    // it.
    if (returns) dispatchEvent(new Event('online'))
    onLine.mockReturnValue(after)
    now.mockReturnValue(takes)
    throw error
  }
  vi.stubGlobal('fetch', breaksOff ? async () => ({ text: fail }) : fail)
  await expect(post('Default/getServiceTime')).rejects.toMatchObject({ isUnsent })
  onLine.mockRestore()
  now.mockRestore()
})

it('before a logout, what was sent is answered, and what follows from it; but nobody waits for long', async () => {
  // Replaced by each `fetch` with the resolver of its own request, so a call answers the latest
  // one.
  let answer = () => {}
  const fetched = vi.fn(async () => {
    await new Promise<void>(resolve => (answer = resolve))
    return new Response('{"code":"1"}')
  })
  vi.stubGlobal('fetch', fetched)
  const { allAnswered, post } = await freshPage()
  void post('Default/getServiceTime').then(() => post('Default/getServiceTime'))
  const ended = vi.fn()
  void allAnswered().then(ended)
  // `post` must have reached `fetch` by now; otherwise this would still be the empty function, and
  // the first request would stay open.
  answer()
  await vi.waitFor(() => expect(fetched).toHaveBeenCalledTimes(2))
  // The first request is answered, but the one that follows from it is under way and must hold
  // `allAnswered()` back.
  expect(ended).not.toHaveBeenCalled()
  answer()
  await vi.waitFor(() => expect(ended).toHaveBeenCalled())

  // Nobody answers this one, so `allAnswered()` has to give up by itself. Real time passes here.
  void post('Default/getServiceTime')
  const asked = Date.now()
  await allAnswered()
  expect(Date.now() - asked).toBeLessThan(4500)
})

describe('HTTP 401', () => {
  const refused = '{"message":"已在别处登录"}'

  it('ends the session once, with the reason of the server', async () => {
    sessionStorage.setItem('SessionKey', token('王'))
    answers(401, refused)
    const { post } = await freshPage()
    // Both requests are refused under the same token, yet the message may appear only once.
    // `allSettled` is needed because both reject.
    const results = await Promise.allSettled([post('Default/getServiceTime'), post('Default/getServiceTime')])
    expect(results.map(result => result.status)).toEqual(['rejected', 'rejected'])
    await vi.waitFor(() => expect(tell).toHaveBeenCalledOnce())
    expect(tell).toHaveBeenCalledWith('已在别处登录', '已退出', expect.anything())
    expect(sessionStorage.getItem('SessionKey')).toBeNull()
  })

  it.each([
    ['an earlier login on this workstation', token('李'), true],
    ['an older token of the same login', `${token('王')}x`, false]
  ])('of %s', async (_name, carried, goesOn) => {
    sessionStorage.setItem('SessionKey', carried)
    vi.stubGlobal(
      'fetch',
      vi.fn(async () => {
        // A login takes place while the request is under way, so the refused token is no longer
        // the stored one. If it belonged to '李', the new session of '王' goes on; if it was an
        // older one of '王', the session ends.
        sessionStorage.setItem('SessionKey', token('王'))
        return new Response(refused, { status: 401 })
      })
    )
    const { post } = await freshPage()
    await post('Default/getServiceTime').catch(() => {})
    // That no message comes can't be waited for, so one that is wrongly told gets 20 ms to show
    // up.
    await new Promise(resolve => setTimeout(resolve, 20))
    expect(tell).toHaveBeenCalledTimes(goesOn ? 0 : 1)
    expect(sessionStorage.getItem('SessionKey') !== null).toBe(goesOn)
  })

  it('on the login page is the page’s own to tell', async () => {
    sessionStorage.setItem('SessionKey', token('王'))
    location.hash = '#/login'
    answers(401, refused)
    const { post } = await freshPage()
    await post('Default/getServiceTime').catch(() => {})
    expect(tell).not.toHaveBeenCalled()
  })
})

it('knows the marks of this session’s login', async () => {
  const { isSameTokenUser } = await freshPage()
  expect(isSameTokenUser('岚')).toBe(false)
  sessionStorage.setItem('SessionKey', token('岚'))
  expect([isSameTokenUser('岚'), isSameTokenUser(''), isSameTokenUser('李')]).toEqual([true, false, false])
  // A text that can't be read as a token matches nobody, and must not throw.
  sessionStorage.setItem('SessionKey', 'no token')
  expect(isSameTokenUser('岚')).toBe(false)
})
