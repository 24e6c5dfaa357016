import { noRights, type PermissionTree, type Right } from '../../contract'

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
