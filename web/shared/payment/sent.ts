import type { PaymentEntry } from '../../../contract'
import { readDate } from '../../core/dates'
import { readShopTime, shopNow } from '../../core/shopTime'
import { session } from '../../core/session'
import { isWallet } from './payTypes'

/** Who has sent payments to be saved, by name, and when, in milliseconds. */
export interface Sent {
  by?: string
  readonly at: number
}

/**
 * When something was done, of which `performance.now()` was noted, by this computer's clock as it stands now: it may have
 * been set since.
 */
export const byClock = (noted: number) => Date.now() - (performance.now() - noted)

/** A save that notes when it goes out. */
export function noted<Answer>(save: () => Promise<Answer>) {
  let began = performance.now()
  const sent: Sent = {
    by: session.get('MasterName'),
    get at() {
      return byClock(began)
    }
  }
  const send = () => {
    began = performance.now()
    return save()
  }
  return { sent, send }
}

/** In ms. The two clocks may differ by as much. */
export const AT_ONCE = 5000
/** In ms. No save arrives later. */
const LATEST = 120_000

/**
 * Tells one's own payments from another desk's of the same kind and amount: the records have no number of a payment, but
 * who took it and when. The same operator may have logged in at another desk: money that a phone has paid twice has to be
 * given back, so only what was recorded at once is surely this.
 */
export async function ownSave({ by, at }: Sent, payments: readonly PaymentEntry[]) {
  await readShopTime().catch(() => {})
  const sent = at + shopNow().getTime() - Date.now()
  const isByPhone = payments.some(({ paytype, realValue }) => realValue && isWallet(paytype))
  return function isOwn(name: string, time: string) {
    const later = readDate(time).getTime() - sent
    return name === by && later > -AT_ONCE && later < (isByPhone ? AT_ONCE : LATEST)
  }
}
