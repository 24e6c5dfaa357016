import { ref, type Ref } from 'vue'
import { session } from '../../core/session'
import { takenFor, type Keys } from '../../shared/payment/taken'
import type { Desk } from '../desk'

/** What is kept with money that was taken: the customer has paid the sum that came of it. */
export interface PaidRounding {
  rounding: boolean
}

const choices = new WeakMap<Desk, Ref<boolean>>()

/**
 * Whether odd amounts are rounded off; chosen anew on each desk, from the shop's setting. What was paid already, under
 * one of the `keys`, is rounded as it was then.
 */
export function rounding(desk: Desk, keys: Keys) {
  const paid = takenFor(keys)?.form as Partial<PaidRounding> | undefined
  if (paid?.rounding !== undefined) return ref(paid.rounding)
  const choice = choices.get(desk) ?? ref(session.get('Irounding') === 'true')
  choices.set(desk, choice)
  return choice
}
