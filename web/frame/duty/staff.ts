import type { Answer } from '../../../contract'

export type DutyStaff = Extract<Answer<'Duty/GetFwMaster'>, { code: '1' }>['result'][number]

/** The staff in groups of one role; groups and their members keep the order in which they first come. */
export const byRole = (staff: DutyStaff[]): DutyStaff[][] => [
  ...staff
    .reduce(
      (roles, one) => roles.set(one.RoleId, [...(roles.get(one.RoleId) ?? []), one]),
      new Map<number, DutyStaff[]>()
    )
    .values()
]
