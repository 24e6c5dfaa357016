// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { checkPermission, type Needed } from './permission'
import { session } from './session'

const node = (IsSelected: unknown, more: object = {}) => ({ IsSelected, ...more })

beforeEach(() => {
  const desk = node(0, { ChildPermissionCategoryList: [node(1, { PermissionList: [node('1'), node(false)] })] })
  session.set('LOGIN_USER_BUTTON_AUTH', JSON.stringify([desk, node(true), node(''), node(null), node(0), node(0)]))
})

it.each<[needed: Needed | undefined, answer: number]>([
  [undefined, 0],
  ['1', 0],
  ['0:0', 0],
  // a right counts whatever its category says
  ['0:0:0', 0],
  ['0', 1],
  ['0:0:1', 1],
  ['2', 1],
  ['3', 1],
  // a stored tree may be shorter than the one that is known here
  ['4:1:5', 2],
  ['5:3:2', 3],
  ['6', 4],
  ['8:0', 1],
  // one of several is enough
  [['5:3:2', '1'], 0],
  [['5:3:2', '2'], 3]
])('%s answers %i', (path, answer) => expect(checkPermission(path)).toBe(answer))

it('grants nothing but no path when there is no tree, or an unreadable one', () => {
  for (const text of ['', '{']) {
    session.set('LOGIN_USER_BUTTON_AUTH', text)
    expect([checkPermission('0'), checkPermission('5'), checkPermission()]).toEqual([1, 3, 0])
  }
})
