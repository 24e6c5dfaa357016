// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { checkPermission, type Needed } from './permission'
import { session } from './session'

const node = (IsSelected: unknown, more: object = {}) => ({ IsSelected, ...more })

beforeEach(() => {
  const desk = node(0, { ChildPermissionCategoryList: [node(1, { PermissionList: [node('1'), node(false)] })] })
  session.set(
    'LOGIN_USER_BUTTON_AUTH',
    JSON.stringify([desk, node(true), node(''), node(null), node(0), node(0), node('0'), node('False')])
  )
})

it.each<[needed: Needed | undefined, answer: number]>([
  [undefined, 0],
  ['会员', 0],
  ['开单', 0],
  // a right counts whatever its category says
  ['新增开单', 0],
  ['营业', 1],
  ['开单/选择员工', 1],
  ['库存', 1],
  ['报表', 1],
  // a stored tree may be shorter than the one that is known here
  ['打印消费单', 2],
  ['商品优惠活动', 3],
  ['服务', 4],
  ['财务', 1],
  ['设置', 1],
  ['营业设置', 1],
  // one of several is enough
  [['商品优惠活动', '会员'], 0],
  [['商品优惠活动', '库存'], 3]
])('%s answers %i', (path, answer) => expect(checkPermission(path)).toBe(answer))

it('grants nothing but no path when there is no tree, or an unreadable one', () => {
  for (const text of ['', '{']) {
    session.set('LOGIN_USER_BUTTON_AUTH', text)
    expect([checkPermission('营业'), checkPermission('营销'), checkPermission()]).toEqual([1, 3, 0])
  }
})
