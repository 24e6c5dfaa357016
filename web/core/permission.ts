import type { PermissionTree, Right } from '../../contract'
import { jsonText } from './json'
import { session } from './session'

/** The node of the operator's tree at this place. A stored tree may be shorter than the one that is known here. */
function nodeAt(path: Right) {
  const [category, group, right] = path.split(':').map(Number)
  const top = jsonText<PermissionTree>(session.get('LOGIN_USER_BUTTON_AUTH'), [])[category!]
  if (group === undefined) return top
  const middle = top?.ChildPermissionCategoryList?.[group]
  return right === undefined ? middle : middle?.PermissionList?.[right]
}

/** A right, or several of which one is enough. */
export type Needed = Right | readonly [Right, ...Right[]]

/**
 * 0 when the operator holds what is needed, or when nothing is. Otherwise the number of the no-permission page:
 * 2 bills, 3 marketing, 4 micro services, 1 everywhere else.
 */
export function checkPermission(needed?: Needed): 0 | 1 | 2 | 3 | 4 {
  if (!needed) return 0
  const paths = [needed].flat() as Right[]
  // trees carry numbers, booleans or texts here
  if (paths.some(path => Number(nodeAt(path)?.IsSelected) === 1)) return 0
  const area = paths[0]![0]
  return area === '4' ? 2 : area === '5' ? 3 : area === '6' ? 4 : 1
}

/** For `v-if`: whether the operator holds the right. */
export const granted = (needed?: Needed) => checkPermission(needed) === 0
