import { ofThisLogin } from '../../core/accepted'
import type { Booking } from '../../core/carryOut'
import { beforeSending, inTime } from '../../core/requests'

interface NewRecord extends Pick<Booking, 'listedFor'> {
  /** The kind of record: an earlier one of the same kind may be this one, before something was corrected. */
  about: string
  name: string
  /** What was typed beside the name, as far as the record's list shows it: never a password or a code. */
  shown?: unknown[]
  /** Where a record that is there can be corrected. */
  listedIn: string
}

/** How many there are; beside them, where it is known whose they are, how many are the operator's own. */
type Count = number | readonly [all: number, own: number]

/**
 * Makes a new record. When no answer comes, it is there if there are more like it than before, and the next press asks
 * before it makes a second one. `count` reads how many there are.
 */
export function madeOnce<Answer>(
  { shown, ...record }: NewRecord,
  send: () => Promise<Answer>,
  count: () => Promise<Count | undefined>
): { send: () => Promise<Answer>; booking: Booking } {
  let before: Count | undefined
  return {
    async send() {
      before = await beforeSending(() => ofThisLogin(inTime(count)))
      return send()
    },
    booking: {
      ...record,
      work: shown && JSON.stringify(shown),
      isNew: true,
      compares: true,
      async arrived() {
        const now = before === undefined ? undefined : await count()
        if (now === undefined) return
        const [all, own = all] = [now].flat() as [number, number?]
        const [allBefore, ownBefore = allBefore] = [before!].flat() as [number, number?]
        // another desk may have made the same
        return all > allBefore && (own > ownBefore || undefined)
      }
    }
  }
}
