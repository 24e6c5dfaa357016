import { ofThisLogin } from '../../core/accepted'
import type { Booking } from '../../core/carryOut'
import { inTime } from '../../core/requests'

/**
 * Makes a new record. When no answer comes, it is there if more records have its name than before, and the next press
 * makes no second one. `count` reads how many there are.
 */
export function madeOnce<Answer>(
  name: string,
  send: () => Promise<Answer>,
  count: () => Promise<number | undefined>
): { send: () => Promise<Answer>; booking: Booking } {
  let before: number | undefined
  return {
    async send() {
      before = await ofThisLogin(inTime(count))
      return send()
    },
    booking: {
      about: `新增 ${name}`,
      name,
      async arrived() {
        const now = before === undefined ? undefined : await count()
        return now === undefined ? undefined : now > before!
      }
    }
  }
}
