import type { Answer, Ask, Endpoints } from '../../contract'
import { pageHost } from '../../contract/bridge'
import { settings } from '../../settings'
import { progress, rightsRefused } from './progress'
import { clearSession, session } from './session'

/** The page that the shell carries comes from no server. */
export const isServed = location.host !== pageHost

/** Base address of the server. The shell's own page asks the demo shop unless the build says other. */
export const staticServer = settings.staticServer || (isServed ? `${location.origin}/` : settings.demoServer)

/** A request that was not answered with a success status; without a status it got no answer at all. */
export class RequestFailure extends Error {
  constructor(
    readonly status?: number,
    readonly body?: unknown
  ) {
    super(status ? `HTTP ${status}` : 'no answer')
  }
  /** It came before a request that was therefore never sent. */
  isBefore = false
  /** The computer was offline all the while, so nothing of this request has left it. */
  isUnsent = false
  /** What the server says of it, if it says anything. */
  get reason() {
    const { message } = (this.body ?? {}) as { message?: unknown }
    return typeof message === 'string' ? message : ''
  }
}

/** Said of what could not leave the computer: it can be sent again without a question. */
export const UNSENT = '网络已断开，没有提交'

/** An answer that nobody can read tells nothing of what was done: it counts as none. */
export const unreadable = () => new RequestFailure(undefined, { message: '服务器的回复无法识别' })

/** Whether something may have been carried out all the same: it was sent, and no answer tells. */
export const isLost = ({ isBefore, status = 500 }: RequestFailure) => !isBefore && status >= 500

/** Begins to watch whether a request can leave the computer; the answer tells, once it has failed, that it could not. */
function watchLine() {
  const began = performance.now()
  let isOffline = !navigator.onLine
  if (isOffline) addEventListener('online', () => (isOffline = false), { once: true })
  // one that took its time may have been on its way over a line that was only just cut
  const isAtOnce = () => performance.now() - began < 1000
  return (error: unknown) => isOffline && !navigator.onLine && error instanceof TypeError && isAtOnce()
}

/** Reads what a request needs. Where that fails, the request isn't sent, and nothing was carried out. */
export async function beforeSending<Result>(read: () => Promise<Result>): Promise<Result> {
  try {
    return await read()
  } catch (error) {
    if (error instanceof RequestFailure) error.isBefore = true
    throw error
  }
}

type Options = { timeout?: number; signal?: AbortSignal; /** Arrives also when the page goes. */ keepalive?: boolean }
type Asked<Path extends keyof Endpoints> =
  Ask<Path> extends void ? [ask?: undefined, options?: Options] : [ask: Ask<Path>, options?: Options]

/** The longest that something may wait for an answer which a person waits for as well. */
export const patience = 20_000
let hurried = 0

/** Requests that `work` and whatever else begins until it has ended wait no longer than that for their answers. */
export async function inTime<Result>(work: () => Promise<Result>): Promise<Result> {
  hurried++
  try {
    return await work()
  } finally {
    hurried--
  }
}

/** Asks the server. Fails with a `RequestFailure`; whether an answer is a success, its `code` tells. */
export async function post<Path extends keyof Endpoints>(
  path: Path,
  ...[ask, options]: Asked<Path>
): Promise<Answer<Path>> {
  return (await send(path, ask === undefined ? undefined : JSON.stringify(ask), options)) as Answer<Path>
}

/** Sends a file with its fields as form data. */
export async function upload<Path extends keyof Endpoints>(
  path: Path,
  form: FormData,
  options?: Options
): Promise<Answer<Path>> {
  return (await send(path, form, options)) as Answer<Path>
}

/** Requests without an answer. */
const underWay = new Set<Promise<unknown>>()

/**
 * Waits for the answers to all that was sent, and to what follows from them: a kitchen ticket behind its order. Slow
 * ones hold nobody up for more than 3 s.
 */
export async function allAnswered() {
  const end = Date.now() + 3000
  while (underWay.size && Date.now() < end) await new Promise(resolve => setTimeout(resolve, 20))
}

function send(...asked: Parameters<typeof answerTo>) {
  const request = answerTo(...asked)
  underWay.add(request)
  const end = () => underWay.delete(request)
  request.then(end, end)
  return request
}

async function answerTo(path: string, body?: string | FormData, options: Options = {}) {
  const { timeout = hurried ? patience : undefined, signal, keepalive } = options
  progress.sent++
  const token = session.get('SessionKey')
  const headers = new Headers({ 'X-Pos-Client': 'pc' })
  if (typeof body === 'string') headers.set('Content-Type', 'application/json')
  if (token) headers.set('Authorization', `Bearer ${token}`)
  const limits = [signal, timeout ? AbortSignal.timeout(timeout) : undefined].filter(limit => limit !== undefined)
  const hasNotLeft = watchLine()
  let response: Response | undefined
  let text: string
  try {
    response = await fetch(`${staticServer}api/${path}`, {
      method: 'POST',
      headers,
      body,
      keepalive,
      signal: limits.length ? AbortSignal.any(limits) : undefined
    })
    text = await response.text()
  } catch (error) {
    throw Object.assign(new RequestFailure(), { isUnsent: !response && hasNotLeft(error) })
  }
  const answer = parsed(text)
  if (lacksRight(answer)) rightsRefused.value++
  // whatever stands between here and the server answers with a page of its own
  if (response.ok && /^\s*</.test(text)) throw unreadable()
  if (response.ok) {
    // the login page does without this table: it comes with the first null
    if (text.includes('null')) await import('./emptyLists').then(lists => lists.fillLists(path, answer)).catch(() => {})
    return answer
  }
  const failure = new RequestFailure(response.status, answer)
  if (response.status === 401) endSessionOf(token, failure.reason)
  throw failure
}

function lacksRight(answer: unknown) {
  if (typeof answer !== 'object' || !answer) return false
  const { code, result, message } = answer as { code?: unknown; result?: unknown; message?: unknown }
  return !(Number(code) > 0) && [result, message].some(text => typeof text === 'string' && text.includes('没有权限'))
}

/** Some endpoints answer bare text, which may look like a number; only objects, lists and quotes are read as JSON. */
function parsed(text: string): unknown {
  if (!/^\s*[{["]/.test(text)) return text
  try {
    const answer = JSON.parse(text) as { code?: unknown }
    // some send the code as a number; it is compared as text everywhere
    if (typeof answer.code === 'number') answer.code = String(answer.code)
    return answer
  } catch {
    return text
  }
}

/** The mark of one login inside a token: equal marks mean the same login. */
function tokenSurname(token: string) {
  try {
    const part = token.split('.')[1].replace(/-/g, '+').replace(/_/g, '/')
    const bytes = Uint8Array.from(atob(part), character => character.charCodeAt(0))
    const payload = JSON.parse(new TextDecoder().decode(bytes)) as Record<string, unknown>
    return String(payload['http://schemas.xmlsoap.org/ws/2005/05/identity/claims/surname'] ?? '')
  } catch {
    return ''
  }
}

/** Whether a login mark belongs to the session of this window. */
export const isSameTokenUser = (mark: unknown) =>
  typeof mark === 'string' && mark !== '' && mark === tokenSurname(session.get('SessionKey'))

function endSessionOf(carried: string, reason: string) {
  const current = session.get('SessionKey')
  // a late answer to an earlier login on this workstation
  if (current && carried && current !== carried && tokenSurname(current) !== tokenSurname(carried)) return
  void forceRelogin(reason)
}

let ending = false

const onLoginPage = () => location.hash.startsWith('#/login') || /\/login\/?$/.test(location.pathname)

/** Ends the session of this window: says why, then starts the page anew on the login page. */
export async function forceRelogin(reason: string) {
  if (ending || onLoginPage() || !session.get('SessionKey')) return
  ending = true
  const token = session.get('SessionKey')
  sessionStorage.removeItem('SessionKey')
  await import('./say')
    .then(({ tell }) => tell(reason || '登录已失效，请重新登录', '已退出', { type: 'warning', button: '重新登录' }))
    .catch(() => {}) // what says it could not be loaded: it ends all the same
  clearSession(token)
  location.hash = '#/login'
  location.reload()
  // a page that holds money may be kept open, and somebody logs in again in it
  ending = false
}
