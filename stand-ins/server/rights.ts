import { holds, noRights, placeOf, type PermissionTree, type Right } from '../../contract'
import { refuse, type Deed } from './visit'

/** Refuses what the operator has no right to; one of several is enough. An answer names those of all pages that ask it. */
export function needs<Who extends Deed>(visit: Who, ...rights: Right[]): Who {
  if (!rights.some(right => holds(visit.operator.role!.rights, right))) refuse('没有权限')
  return visit
}

/** The tree of rights, selected at those given and below them. */
export function rightsOf(given: Right[]): PermissionTree {
  const places = given.map(placeOf)
  const may = (path: string) => places.some(place => path === place || path.startsWith(`${place}:`))
  // whoever holds a single right sees the group and the category around it
  const holdsWithin = (path: string) => may(path) || places.some(place => place.startsWith(`${path}:`))
  return noRights().map((category, a) => ({
    ...category,
    IsSelected: holdsWithin(`${a}`),
    ChildPermissionCategoryList: category.ChildPermissionCategoryList.map((group, b) => ({
      ...group,
      IsSelected: holdsWithin(`${a}:${b}`),
      IsCheckedAll: may(`${a}:${b}`),
      PermissionList: group.PermissionList.map((right, c) => ({ ...right, IsSelected: may(`${a}:${b}:${c}`) }))
    }))
  }))
}
