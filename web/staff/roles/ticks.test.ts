/*
 * Checks that groups, rights and categories stay consistent when ticks are pressed, and that
 * stored trees survive being completed and written back. The tests go the way of the page: a tree
 * is turned into ticks by place, the ticks are changed in place, and withTicks puts them back into
 * a tree. What it returns is compared, since unchanged parts must come back just as they were
 * stored.
 */
import { expect, it, test } from 'vitest'
import { noRights, type PermissionTree } from '../../../contract'
import { tickGroup, tickRight, matching, ticksOf, withTicks, type Ticks } from './ticks'

const group = (tree: PermissionTree, a: number, b: number) => tree[a]!.ChildPermissionCategoryList[b]!

/** What the tree says of a few places after these were pressed, one after the other. */
function pressed(...places: string[]) {
  const tree = noRights()
  const ticks = ticksOf(tree)
  // A place of two numbers is a group, one of three is a right.
  for (const place of places) (place.split(':').length === 2 ? tickGroup : tickRight)(ticks, place)
  return withTicks(tree, ticks)
}
const on = (places: string[]) => {
  const tree = pressed(...places)
  const { IsSelected, IsCheckedAll, PermissionList } = group(tree, 4, 1)
  // In the order of the table's last four columns: category, group, all, and how many rights are
  // ticked.
  return [tree[4]!.IsSelected, IsSelected, IsCheckedAll, PermissionList.filter(right => right.IsSelected).length]
}

// 4:1 has six rights, 4:0 has none
test.each<[name: string, places: string[], category: boolean, group: boolean, all: boolean, rights: number]>([
  ['a group brings all its rights', ['4:1'], true, true, true, 6],
  ['and takes them away', ['4:1', '4:1'], false, false, false, 0],
  ['a right brings its group', ['4:1:2'], true, true, false, 1],
  ['the last right goes with its group', ['4:1:2', '4:1:2'], false, false, false, 0],
  ['one of all is taken away', ['4:1', '4:1:5'], true, true, false, 5],
  ['all one by one', [0, 1, 2, 3, 4, 5].map(c => `4:1:${c}`), true, true, true, 6],
  ['a neighbour without rights keeps the category', ['4:0', '4:1', '4:1'], true, false, false, 0]
])('%s', (_name, places, ...expected) => expect(on(places)).toEqual(expected))

// With no rights to look at, every() is true, so the group's own tick decides.
it('a group without rights is whole when it is ticked', () => {
  expect(group(pressed('1:0'), 1, 0)).toMatchObject({ IsSelected: true, IsCheckedAll: true })
})

it('a stored tree is completed at its ends and keeps what only it has', () => {
  const known = noRights()
  // The stored tree is cut short at each level: categories here, groups and rights below. The new
  // name at place 5 must not keep it from being matched.
  const stored = noRights().slice(0, 7)
  stored[5]!.PermissionCategoryName = '推广'
  stored[5]!.ChildPermissionCategoryList.length = 2
  group(stored, 0, 0).PermissionList.length = 1
  // as the server may send them
  Object.assign(group(stored, 0, 0).PermissionList[0]!, { IsSelected: 1 })
  Object.assign(group(stored, 0, 0), { IsSelected: 1 })
  // A group that only the stored tree has, with a field of its own; pushed behind the four known
  // ones it stands at 6:4.
  const extra = { ...group(noRights(), 6, 3), PermissionCategoryName: '云仓服务2', IsSelected: 1, Code: 'K7' }
  stored[6]!.ChildPermissionCategoryList.push(extra)

  const tree = matching(stored)
  expect(tree.map(({ PermissionCategoryName }) => PermissionCategoryName)).toEqual(
    known.map(({ PermissionCategoryName }, a) => (a === 5 ? '推广' : PermissionCategoryName))
  )
  expect(tree[5]!.ChildPermissionCategoryList).toEqual(known[5]!.ChildPermissionCategoryList)
  // The stored 1 stays a 1, and the three rights that were lacking come unticked.
  expect(group(tree, 0, 0).PermissionList.map(right => right.IsSelected)).toEqual([1, false, false, false])

  const ticks = ticksOf(tree)
  expect(ticks['0:0:0']).toBe(true)
  // Nothing was pressed, so each stored 1 must come back as it is and not as true.
  expect(withTicks(tree, ticks)).toEqual(tree)
  // This rebuilds category 6, yet the untouched group in it keeps its 1 and its own field.
  tickGroup(ticks, '6:0')
  expect(group(withTicks(tree, ticks), 6, 4)).toEqual(extra)
})

it('what two desks ticked at once never grants a right without its group', () => {
  const tree = pressed('0:2')
  // The group and all its other rights are off while one right is on: the group must come back
  // ticked, but not as whole.
  const here: Ticks = { ...ticksOf(tree), '0:2:1': true }
  for (const place of ['0:2', '0:2:0', '0:2:2', '0:2:3', '0:2:4', '0:2:5']) here[place] = false
  expect(group(withTicks(tree, here), 0, 2)).toMatchObject({ IsSelected: true, IsCheckedAll: false })
})
