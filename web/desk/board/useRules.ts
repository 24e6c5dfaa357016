import { shallowRef } from 'vue'
import type { BillingRuleName } from '../../../contract'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'

/** The shop's billing rules: those of this session, or the server's. Without an answer there are none. */
export function useRules() {
  const rules = shallowRef<BillingRuleName[]>([])
  const show = ([subject]: { DetailItems: BillingRuleName[] }[]) => (rules.value = subject?.DetailItems ?? [])

  async function load() {
    const stored = session.get('GetTypes')
    if (stored) return show(jsonText(stored, []))
    const answer = await post('Setting/GetTypes', { type: 1 }).catch(() => undefined)
    if (answer?.code !== '1' || !answer.result?.[0]) return
    session.set('GetTypes', JSON.stringify(answer.result))
    show(answer.result)
  }

  void load()
  return rules
}
