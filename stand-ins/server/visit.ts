import type { HubPushes } from '../../contract'
import { approvalCode, type Shop, type Staff } from './company'

/** Who does something, in which shop, and when. Whatever changes the books is told so. */
export interface Deed {
  shop: Shop
  operator: Staff
  at: Date
}

/** Who asks: a deed with its session, and the way to tell the shop's desks. */
export interface Visit extends Deed {
  token: string
  /** Whether the operator needs nobody's approval. */
  floorLead: boolean
  /** Tells every desk of the shop, the asking one included. */
  push<Method extends keyof HubPushes>(method: Method, payload: HubPushes[Method]): void
}

/** Tells every desk which rooms changed, each on its own. */
export function changed(visit: Pick<Visit, 'push'>, ...roomIds: number[]) {
  for (const id of new Set(roomIds)) if (id) visit.push('SendToGroupss', String(id))
}

/** Thrown by a book or an answer: the request is refused with this text. */
export class Refusal extends Error {}
export function refuse(reason: string): never {
  throw new Refusal(reason)
}

/** Thrown by an answer: another HTTP status than 200. */
export class HttpRefusal extends Error {
  constructor(
    readonly status: number,
    readonly body: unknown
  ) {
    super(`HTTP ${status}`)
  }
}

/** A manager's word: an empty code approves nothing but a floor lead's own operation. */
export function approve(visit: Visit, code: string) {
  if (code ? code !== approvalCode : !visit.floorLead) refuse('授权码不正确')
}

export const done = <Result>(result: Result) => ({ code: '1' as const, result })
