import { noRights, type Permission, type PermissionTree, type Right } from '../../contract'
import { refuse, type Deed } from './visit'

/** Whether a role's tree holds a right. Stored trees carry booleans, numbers or texts. */
export function holds(tree: PermissionTree, right: Right) {
  const [category, group, single] = right.split(':').map(Number) as [number, number?, number?]
  const top = tree[category]
  const middle = group === undefined ? top : top?.ChildPermissionCategoryList[group]
  const node = single === undefined ? middle : (middle?.PermissionList as Permission[] | undefined)?.[single]
  return Number(node?.IsSelected) === 1
}

/** Refuses what the operator has no right to; one of several is enough. An answer names those of all pages that ask it. */
export function needs<Who extends Deed>(visit: Who, ...rights: Right[]): Who {
  if (!rights.some(right => holds(visit.operator.role!.rights, right))) refuse('没有权限')
  return visit
}

/** The tree of rights, selected at the places given and below them ("0", "1:1"). */
export function rightsOf(given: Right[]): PermissionTree {
  const may = (path: string) => given.some(right => path === right || path.startsWith(`${right}:`))
  // whoever holds a single right sees the group and the category around it
  const holdsWithin = (path: string) => may(path) || given.some(right => right.startsWith(`${path}:`))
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
