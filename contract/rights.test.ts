import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { noRights, placeOf, type Right } from './rights'

test.each<[place: string, right: Right]>([
  ['0:1:11', '领取寄存'],
  ['0:7:3', '钱包提现'],
  ['1:1:10', '赠送卡券'],
  ['2:1:11', '商品导出'],
  ['3:1:7', '查看员工提成统计'],
  ['4:1:5', '打印消费单'],
  ['5:3:7', '查看优惠活动详细信息'],
  ['7:2:6', '数据存档'],
  ['8:0:19', '结账抹零设置'],
  ['8:3:2', '删除店铺']
])('stored roles mean by %s the right "%s"', (place, name) => {
  const [category, group, right] = place.split(':').map(Number)
  const list = noRights()[category!]!.ChildPermissionCategoryList[group!]!.PermissionList
  expect(list[right!]?.PermissionName).toBe(name)
  expect(placeOf(name)).toBe(place)
})

test.each<[right: Right, place: string]>([
  ['营业', '0'],
  // a group keeps its name, the right in it gives way
  ['结账', '0:2'],
  ['结账/结账', '0:2:5'],
  ['微点单/微点单', '6:1:0'],
  // a right of this name stands in two groups
  ['开单/选择员工', '0:0:1'],
  ['预订/选择员工', '0:3:1'],
  ['仓库商品入库', '2:0:2']
])('%s stands at %s', (right, place) => expect(placeOf(right)).toBe(place))

// roles are stored by place: in the wrong one, whoever may hang a bill gives it free
test('every right stands where stored roles have it, and new ones only behind them', () => {
  const stored = readFileSync(new URL('storedRights.txt', import.meta.url), 'utf8')
    .trimEnd()
    .split('\n')
  const known = noRights().flatMap(({ PermissionCategoryName, ChildPermissionCategoryList }, a) => [
    `${a} ${PermissionCategoryName}`,
    ...ChildPermissionCategoryList.map(
      ({ PermissionCategoryName, PermissionList }, b) =>
        `${a}:${b} ${PermissionCategoryName}: ${PermissionList.map(({ PermissionName }) => PermissionName).join('、')}`
    )
  ])
  expect(stored.filter(place => !known.some(line => line.startsWith(place)))).toEqual([])
})

test('a name that is not in the tree, or means two rights, does not compile', () => {
  // @ts-expect-error misspelt
  const unknown: Right = '会员导出来'
  // @ts-expect-error with a table or with a booking?
  const twice: Right = '选择员工'
  // @ts-expect-error a place
  const place: Right = '0:1:5'
  expect(new Set<string>([unknown, twice, place]).size).toBe(3)
})
