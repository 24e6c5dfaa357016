import type { Permission, PermissionTree } from '../../contract'
import { jsonText } from './json'
import { session } from './session'

const isWhole = (text: string) => /^\d+$/.test(text)

function nodeAt(path: string): Permission | undefined {
  const indexes = path.split(':')
  if (indexes.length > 3 || !indexes.every(isWhole)) return
  const [category, child, permission] = indexes.map(Number)
  const top = jsonText<PermissionTree>(session.get('LOGIN_USER_BUTTON_AUTH'), [])[category]
  if (child === undefined) return top
  const middle = top?.ChildPermissionCategoryList?.[child]
  return permission === undefined ? middle : middle?.PermissionList?.[permission]
}

/**
 * 0 when the operator holds the right that the path names ("0:1:5"), or when there is no path. Otherwise the number
 * of the no-permission page: 2 bills, 3 marketing, 4 micro services, 1 everywhere else.
 */
export function checkPermission(path?: string | number | null): 0 | 1 | 2 | 3 | 4 {
  if (path == null || path === '') return 0
  const text = String(path)
  // trees carry numbers, booleans or texts here
  if (Number(nodeAt(text)?.IsSelected) === 1) return 0
  const area = text.split(':')[0]
  return area === '4' ? 2 : area === '5' ? 3 : area === '6' ? 4 : 1
}

/** For `v-if`: whether the operator holds the right. */
export const granted = (path?: string | number | null) => checkPermission(path) === 0
