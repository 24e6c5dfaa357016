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

/**
 * 0 when the operator holds the right, or when none is asked for. Otherwise the number of the no-permission page:
 * 2 bills, 3 marketing, 4 micro services, 1 everywhere else.
 */
export function checkPermission(path?: Right): 0 | 1 | 2 | 3 | 4 {
  // trees carry numbers, booleans or texts here
  if (!path || Number(nodeAt(path)?.IsSelected) === 1) return 0
  const area = path[0]
  return area === '4' ? 2 : area === '5' ? 3 : area === '6' ? 4 : 1
}

/** For `v-if`: whether the operator holds the right. */
export const granted = (path?: Right) => checkPermission(path) === 0
