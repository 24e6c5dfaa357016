import type { Result } from '../../../contract'

export type DutyStaff = Result<'Duty/GetFwMaster'>[number]

/** The staff in groups of one role; groups and their members keep the order in which they first come. */
export function byRole(staff: DutyStaff[]) {
  const roles = new Map<number, DutyStaff[]>()
  for (const one of staff) roles.set(one.RoleId, [...(roles.get(one.RoleId) ?? []), one])
  return [...roles.values()]
}
