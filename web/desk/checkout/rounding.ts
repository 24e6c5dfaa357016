import { ref, type Ref } from 'vue'
import { session } from '../../core/session'
import type { Desk } from '../desk'

const choices = new WeakMap<Desk, Ref<boolean>>()

/** Whether odd amounts are rounded off; chosen anew on each desk, from the shop's setting. */
export function rounding(desk: Desk) {
  const choice = choices.get(desk) ?? ref(session.get('Irounding') === 'true')
  choices.set(desk, choice)
  return choice
}
