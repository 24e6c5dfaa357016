import { randomUUID } from 'node:crypto'
import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { WebSocketServer, type WebSocket } from 'ws'
import { hubPath, type HubInvocations, type HubPushes } from '../../contract'

/** Messages of the hub's protocol are JSON texts closed by this character. */
const end = '\u001e'

interface Desk {
  socket: WebSocket
  token: string
  groups: Set<string>
}

const desks = new Set<Desk>()
/** Pushes by hand that came while a page was still connecting. */
const early: { until: number; message: unknown }[] = []

function send(desk: Desk, message: unknown) {
  desk.socket.send(JSON.stringify(message) + end)
}

interface Message {
  /** 1: a call of a method; the desk waits for its end when the call has an id. */
  type?: number
  target?: keyof HubInvocations
  arguments?: string[]
  invocationId?: string
}

function listen(desk: Desk, own: string) {
  let greeted = false
  function take(message: Message) {
    if (!greeted) {
      greeted = true
      send(desk, {})
      // what is sent before the greeting breaks the connection
      desks.add(desk)
      for (const { until, message } of early.splice(0)) if (Date.now() < until) send(desk, message)
      return
    }
    if (message.type !== 1) return
    const [group] = message.arguments ?? []
    if (message.target === 'JoinGroup' && group === own) desk.groups.add(group)
    if (message.target === 'LeaveGroup') desk.groups.delete(group)
    if (message.invocationId) send(desk, { type: 3, invocationId: message.invocationId, result: null })
  }
  desk.socket.on('message', data => {
    try {
      for (const text of String(data).split(end).filter(Boolean)) take(JSON.parse(text) as Message)
    } catch {
      desk.socket.close(1007)
    }
  })
  // without a listener a broken frame would end the whole demo
  desk.socket.on('error', () => desk.socket.terminate())
  const pulse = setInterval(() => send(desk, { type: 6 }), 10_000)
  desk.socket.on('close', () => {
    clearInterval(pulse)
    desks.delete(desk)
  })
}

/**
 * Takes the hub's connections on this server until it is closed; every other upgrade stays with whoever else listens.
 * A login joins the group of its own shop only.
 */
export function openHub(server: Server, groupOfLogin: (token: string) => string | undefined) {
  const sockets = new WebSocketServer({ noServer: true })
  const take = (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const address = new URL(request.url ?? '/', 'http://hub')
    if (address.pathname.toLowerCase() !== `/${hubPath.toLowerCase()}`) return
    // a desk that goes in the middle must not take the shop along
    socket.on('error', () => socket.destroy())
    const token = address.searchParams.get('access_token') ?? ''
    const own = groupOfLogin(token)
    if (!own) return void socket.end('HTTP/1.1 401 Unauthorized\r\n\r\n')
    sockets.handleUpgrade(request, socket, head, opened => listen({ socket: opened, token, groups: new Set() }, own))
  }
  server.on('upgrade', take)
  return () => {
    server.off('upgrade', take)
    dropDesks()
  }
}

export const negotiation = () => {
  const id = randomUUID()
  return {
    negotiateVersion: 1,
    connectionId: id,
    connectionToken: id,
    availableTransports: [{ transport: 'WebSockets', transferFormats: ['Text'] }]
  }
}

/** Pushes to every desk of a group. */
export function push<Method extends keyof HubPushes>(group: string, method: Method, payload: HubPushes[Method]) {
  pushTo(desk => desk.groups.has(group), method, payload)
}

export function pushTo<Method extends keyof HubPushes>(
  chosen: (desk: Pick<Desk, 'token' | 'groups'>) => boolean,
  method: Method,
  payload: HubPushes[Method]
) {
  for (const desk of desks) if (chosen(desk)) send(desk, { type: 1, target: method, arguments: [payload] })
}

/** Pushes whatever it is given to every desk, also what no server should send. The first desk gets it a little later. */
export function pushRaw(target: string, payloads: unknown[]) {
  const message = { type: 1, target, arguments: payloads }
  if (!desks.size) early.push({ until: Date.now() + 20_000, message })
  for (const desk of desks) send(desk, message)
}

/** Cuts every connection, as a lost network does. */
export function dropDesks() {
  early.length = 0
  for (const desk of desks) desk.socket.terminate()
  desks.clear()
}
