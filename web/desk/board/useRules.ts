import { shallowRef, watch } from 'vue'
import type { BillingRuleName, RoomCategory, SettingGroup } from '../../../contract'
import { quietly } from '../../core/accepted'
import { withNumbers } from '../../core/inForm'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'

/** The rules that the categories of a board name. */
const named = (categories: RoomCategory[]) =>
  categories.flatMap(({ default_billing_type, other_billings }) =>
    [default_billing_type, ...other_billings.split(',')].map(Number).filter(Boolean)
  )

/**
 * The shop's billing rules: those of this session, or the server's. Without an answer there are none. They are read
 * again when a category names one that was made since.
 */
export function useRules(board: () => RoomCategory[]) {
  const rules = shallowRef<BillingRuleName[]>([])
  const show = ([group]: SettingGroup[]) =>
    (rules.value = (group?.DetailItems ?? []).map(rule => withNumbers(rule, ['Id'])))

  async function load() {
    const groups = await quietly(post('Setting/GetTypes', { type: 1 }))
    if (!groups?.[0]) return
    session.set('GetTypes', JSON.stringify(groups))
    show(groups)
  }

  const stored = session.get('GetTypes')
  if (stored) show(jsonText(stored, []))
  const first = stored ? undefined : load()

  // each is asked for once, also when the server doesn't know it either
  const asked = new Set<number>()
  watch(board, async categories => {
    await first
    const lacking = named(categories).filter(id => !asked.has(id) && !rules.value.some(({ Id }) => Id === id))
    for (const id of lacking) asked.add(id)
    if (lacking.length) void load()
  })
  return rules
}
