import { reactive, toRefs } from 'vue'
import type { SettingGroup } from '../../contract'
import { understood } from '../core/accepted'
import { covered } from '../core/covered'
import { withNumbers } from '../core/inForm'
import { post } from '../core/requests'
import { session } from '../core/session'
import { rowsOf } from '../shared/list/pageOf'

/** The groups of tiles, by the menu's entries: 0 all, then one group each. */
export function useGroups() {
  const state = reactive({
    groups: [] as SettingGroup[],
    /** A text once it was chosen. */
    currentType: 0 as number | string,
    /** The last load brought nothing. */
    hasFailed: false
  })
  let last = 0

  async function load() {
    const mine = ++last
    const groups = await understood(post('Setting/GetTypes', { type: state.currentType }), found =>
      found.map(group => ({ ...withNumbers(group, ['SettingType']), DetailItems: rowsOf(group.DetailItems) }))
    )
    if (mine !== last) return
    state.hasFailed = !groups
    if (groups) state.groups = groups
    return groups
  }

  /** Shows another entry of the menu. */
  function handleSelect(type: string) {
    state.currentType = type
    return load()
  }

  /** After a change: the desk of this window learns the billing rules as well. */
  const reload = () =>
    covered(async () => {
      const rules = (await load())?.find(({ SettingType }) => SettingType === 1)
      if (rules) session.set('GetTypes', JSON.stringify([rules]))
      // long enough to see that something happened
      await new Promise(resolve => setTimeout(resolve, 1000))
    }, 'Loading')

  void load()
  return reactive({ ...toRefs(state), load, handleSelect, reload })
}
