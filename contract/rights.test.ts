import { expect, test } from 'vitest'
import { noRights, type Right } from './rights'

test.each<[place: Right, name: string]>([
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
})

test('a right that is not in the tree does not compile', () => {
  // @ts-expect-error the group ends at 11
  const beyond: Right = '0:1:12'
  // @ts-expect-error nothing stands below a single right
  const below: Right = '0:1:11:0'
  expect(new Set<string>([beyond, below]).size).toBe(2)
})
