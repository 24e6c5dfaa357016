/*
 * Steers the demo shop from outside and keeps a record of what was asked of it. Shapes queued by
 * "next" wait per endpoint until shaped takes them, and what note stores is read back by "calls".
 * Both tables ignore the case of endpoint names and last until a reset.
 */
import { moveOn, resetClock, timeText, now } from './clock'
import { company, resetCompany } from './company'
import { dropDesks, pushRaw } from './hub'
import { fillShops } from './history'
import { growTo, playScene } from './scenes'
import { closeSessions } from './sessions'

/** How the next answer of an endpoint is to turn out. */
export interface Shape {
  status?: number
  body?: unknown
  /** Milliseconds before the answer. */
  delay?: number
  /** The connection breaks without an answer. */
  drop?: boolean
}

const shapes = new Map<string, Shape[]>()
const calls = new Map<string, unknown[]>()

/**
 * Takes the oldest shape out of the queue, so each one serves a single answer; undefined when none
 * waits.
 */
export const shaped = (endpoint: string) => shapes.get(endpoint.toLowerCase())?.shift()

export function note(endpoint: string, ask: unknown) {
  const key = endpoint.toLowerCase()
  // Keeps the newest 200 asks: 199 old ones and this one.
  calls.set(key, [...(calls.get(key) ?? []).slice(-199), ask ?? null])
}

/** The addresses under /stand-in, by which tests and people steer the demo shop. */
export function control(name: string, body: Record<string, unknown>, query: URLSearchParams): unknown {
  switch (name) {
    case 'push':
      pushRaw(String(body.method), (body.arguments as unknown[] | undefined) ?? [])
      return { done: true }
    case 'scene':
      playScene(String(body.name))
      return { done: true }
    case 'next': {
      const { endpoint, ...shape } = body as unknown as { endpoint: string } & Shape
      const key = endpoint.toLowerCase()
      shapes.set(key, [...(shapes.get(key) ?? []), shape])
      return { done: true }
    }
    case 'clock':
      moveOn(Number(body.minutes) || 0)
      return { now: timeText(now()) }
    case 'rooms':
      growTo(company.shops[0]!, Number(body.count))
      return { done: true }
    case 'calls':
      return calls.get((query.get('endpoint') ?? '').toLowerCase()) ?? []
    case 'drop':
      dropDesks()
      return { done: true }
    case 'reset':
      shapes.clear()
      calls.clear()
      dropDesks()
      closeSessions()
      resetCompany()
      resetClock()
      // Must come after resetCompany, since kept tables hang on the Shop objects, and those have
      // just been replaced.
      fillShops()
      return { done: true }
    default:
      throw new Error(`/stand-in/${name} is not known`)
  }
}
