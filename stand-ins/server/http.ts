import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { hubPath } from '../../contract'
import { answers } from './answers/index'
import { tick } from './clock'
import { control, note, shaped } from './control'
import { asWritten } from './firstDay'
import { tellingOfLowStock } from './lowStock'
import { negotiation, openHub } from './hub'
import { open } from './answers/login'
import { fillShops } from './history'
import './minutes'
import { pictureStore, takeUpload } from './pictures'
import { currentLogins, groupOfLogin, takeOver, visitOf, type Login } from './sessions'
import { HttpRefusal, Refusal, type Visit } from './visit'

type Handler = (ask: unknown, visit: Visit | undefined) => unknown

// the server looks at no letter case in a path
const handlers = new Map(Object.entries(answers).map(([path, answer]) => [path.toLowerCase(), answer as Handler]))

/**
 * Gives undefined for an empty body, the raw buffer for anything not sent as json, and the parsed
 * value otherwise. Broken json rejects, and each caller has its own answer to that.
 */
async function bodyOf(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const body = Buffer.concat(chunks)
  if (!body.length) return undefined
  // uploads reach their answer as they came
  if (!request.headers['content-type']?.includes('json')) return body
  return JSON.parse(body.toString()) as unknown
}

function send(response: ServerResponse, status: number, body: unknown) {
  // Strings go out as plain text, everything else as json; undefined becomes null, because
  // `JSON.stringify` would give no text for it.
  const text = typeof body === 'string' ? body : JSON.stringify(body ?? null)
  response.writeHead(status, {
    'Content-Type': typeof body === 'string' ? 'text/plain; charset=utf-8' : 'application/json'
  })
  response.end(text)
}

async function answer(path: string, request: IncomingMessage, response: ServerResponse) {
  const ask = await bodyOf(request)
  note(path, ask)
  const shape = shaped(path)
  if (shape?.delay) await new Promise(resolve => setTimeout(resolve, shape.delay))
  if (shape?.drop) {
    // a browser asks again by itself when a connection ends before the answer has begun
    response.writeHead(200, { 'Content-Length': '2' })
    // One byte of the two announced: the answer has begun and can no longer be completed. The
    // short wait lets that byte leave before the socket is destroyed.
    response.write('{')
    return void setTimeout(() => request.socket.destroy(), 20)
  }
  // A shaped status or body takes the place of the handler, which then does not run. With a delay
  // alone the call goes on as usual.
  if (shape && (shape.body !== undefined || shape.status)) return send(response, shape.status ?? 200, shape.body)

  const handler = handlers.get(path.toLowerCase())
  // The path still carries its query string here, so a call with a query is only found under a key
  // that contains it.
  if (!handler) return send(response, 404, { message: `${path} is not known here` })
  const visit = visitOf(request.headers.authorization?.replace(/^Bearer\s+/i, '') ?? '')
  if (!visit && !open.has(path.toLowerCase())) return send(response, 401, { message: '登录已失效，请重新登录' })
  try {
    send(response, 200, asWritten(await tellingOfLowStock(() => handler(ask, visit))))
  } catch (problem) {
    // A `Refusal` is an answer of the shop and goes out with status 200 and code '0'; only an
    // `HttpRefusal` sets a status of its own. Other errors are logged and become a 500.
    if (problem instanceof Refusal) return send(response, 200, { code: '0', result: problem.message })
    if (problem instanceof HttpRefusal) return send(response, problem.status, problem.body)
    console.error(path, problem)
    send(response, 500, { message: '服务器出错' })
  }
}

/** The demo shop on the page's own server. One that takes the place of another closes it and goes on with its logins. */
export function openShop(server: Server, older?: { close(): Login[] }) {
  fillShops()
  // The older shop is closed before the new hub opens, so that the two do not listen on the same
  // server at once.
  if (older) takeOver(older.close())
  const closeHub = openHub(server, groupOfLogin)
  // Without `unref` the timer alone would keep the process running.
  const minutes = setInterval(tick, 60_000).unref()
  const close = () => {
    closeHub()
    clearInterval(minutes)
    return currentLogins()
  }
  const handle = (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const { pathname, search, searchParams } = new URL(request.url ?? '/', 'http://shop')
    const [, area, ...rest] = pathname.split('/')
    const isHub = area.toLowerCase() === hubPath.toLowerCase()
    if (!isHub && !['api', 'stand-in', 'pictures', 'upload'].includes(area)) return next()

    // the installed page comes from no server
    response.setHeader('Access-Control-Allow-Origin', request.headers.origin ?? '*')
    // Browsers refuse '*' together with credentials, so the origin of the request is repeated when
    // it names one.
    response.setHeader('Access-Control-Allow-Credentials', 'true')
    response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*')
    // A preflight needs only the headers set above and must not reach an area, where it would
    // count as a call.
    if (request.method === 'OPTIONS') return send(response, 204, '')

    if (isHub) return send(response, 200, negotiation())
    // `answer` deals with its handlers' errors itself; what arrives here, such as broken json,
    // ends the connection without an answer.
    if (area === 'api')
      return void answer(rest.join('/') + search, request, response).catch(() => request.socket.destroy())
    if (area === 'pictures')
      return void bodyOf(request)
        .then(body => pictureStore(rest.join('/'), request, response, body as Buffer | undefined))
        .catch(() => send(response, 400, ''))
    if (area === 'upload')
      return void bodyOf(request)
        .then(body => takeUpload(request, response, body as Buffer | undefined))
        .catch(() => send(response, 400, ''))
    void bodyOf(request)
      .then(body => send(response, 200, control(rest.join('/'), (body ?? {}) as Record<string, unknown>, searchParams)))
      .catch((problem: Error) => send(response, 400, problem.message))
  }
  return { handle, close }
}
