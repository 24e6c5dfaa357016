import { reactive } from 'vue'
import { session } from '../../core/session'
import type { Desk } from '../desk'

export const reasons = ['打扫卫生', '设备维修']

const makeHabits = () =>
  reactive({
    /** Why rooms are maintained. */
    reason: reasons[0]!,
    /** The last repair report. */
    MaintenanceStaff: '',
    Mobile: session.get('LinkMobile'),
    Problemdescription: ''
  })
const habits = new WeakMap<Desk, ReturnType<typeof makeHabits>>()

/** What was last chosen and typed on this desk: it stays for the next time, as long as the desk is shown. */
export function habitsOf(desk: Desk) {
  const kept = habits.get(desk) ?? makeHabits()
  habits.set(desk, kept)
  return kept
}
