import { holds, placeOf, type PermissionTree, type Right } from '../../contract'
import { jsonText } from './json'
import { session } from './session'

/** A right, or several of which one is enough. */
export type Needed = Right | readonly [Right, ...Right[]]

/** The operator's rights as they were read last: every button asks, and the text is long. */
let read = { text: '', tree: [] as PermissionTree }
/** Those of somebody else, while `asHolderOf()` looks. */
let others: PermissionTree | undefined
function ownRights() {
  if (others) return others
  const text = session.get('LOGIN_USER_BUTTON_AUTH')
  if (text !== read.text) read = { text, tree: jsonText<PermissionTree>(text, []) }
  return read.tree
}

/**
 * 0 when the operator holds what is needed, or when nothing is. Otherwise the number of the no-permission page:
 * 2 bills, 3 marketing, 4 micro services, 1 everywhere else.
 */
export function checkPermission(needed?: Needed, tree?: PermissionTree): 0 | 1 | 2 | 3 | 4 {
  if (!needed) return 0
  tree ??= ownRights()
  const rights = [needed].flat() as [Right, ...Right[]]
  if (rights.some(right => holds(tree, right))) return 0
  const area = placeOf(rights[0])[0]
  return area === '4' ? 2 : area === '5' ? 3 : area === '6' ? 4 : 1
}

/** For `v-if`: whether the operator holds the right. */
export const granted = (needed?: Needed) => checkPermission(needed) === 0

/** What `look` finds where somebody with these rights is logged in. */
export function asHolderOf<Found>(tree: PermissionTree, look: () => Found): Found {
  others = tree
  try {
    return look()
  } finally {
    others = undefined
  }
}
