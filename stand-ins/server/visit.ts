import type { ActionResult, Envelope, HubPushes } from '../../contract'
import type { Shop, Staff } from './company'

/** Who does something, in which shop, and when. Whatever changes the books is told so. */
export interface Deed {
  shop: Shop
  operator: Staff
  at: Date
}

/** Who asks: a deed with its session, and the way to tell the shop's desks. */
export interface Visit extends Deed {
  token: string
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

/** What has nothing to tell answers with null. */
export const done = <Result>(result: Result) => ({
  code: '1' as const,
  result: (result ?? null) as Result extends void ? null : Result
})

/** For saves that tell a refusal inside their result. */
export function nested(save: () => void): Envelope<ActionResult> {
  try {
    save()
    return { code: '1', result: { status: 1 } }
  } catch (refusal) {
    if (refusal instanceof Refusal) return { code: '1', result: { status: 0, msg: refusal.message } }
    throw refusal
  }
}
