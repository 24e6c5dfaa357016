import { noRights, type ChildPermissionCategory, type PermissionTree } from '../../../contract'

/** Stored trees carry 1 and 0 as well, or a text. */
const isOn = (flag: unknown) => Number(flag) === 1

/**
 * A stored tree with what it lacks of the tree that is known here, unticked, at the ends of its lists. Places are never
 * compared by their names, and nothing that was stored goes away.
 */
export function matching(stored: PermissionTree): PermissionTree {
  const known = noRights()
  return [...stored, ...known.slice(stored.length)].map((category, a) => {
    const groups = category.ChildPermissionCategoryList ?? []
    const knownGroups = known[a]?.ChildPermissionCategoryList ?? []
    return {
      ...category,
      ChildPermissionCategoryList: [...groups, ...knownGroups.slice(groups.length)].map((group, b) => {
        const rights = group.PermissionList ?? []
        return { ...group, PermissionList: [...rights, ...(knownGroups[b]?.PermissionList.slice(rights.length) ?? [])] }
      })
    }
  })
}

/** What is ticked of a tree, by its places: "5:3" a group, "5:3:2" a right in it. */
export type Ticks = Record<string, boolean>

export const ticksOf = (tree: PermissionTree): Ticks =>
  Object.fromEntries(
    tree.flatMap(({ ChildPermissionCategoryList: groups }, a) =>
      groups.flatMap(({ IsSelected, PermissionList }, b) => [
        [`${a}:${b}`, isOn(IsSelected)],
        ...PermissionList.map((right, c) => [`${a}:${b}:${c}`, isOn(right.IsSelected)])
      ])
    )
  ) as Ticks

const within = (ticks: Ticks, group: string) => Object.keys(ticks).filter(place => place.startsWith(`${group}:`))

/** A group is ticked with all its rights, and unticked with them. */
export function tickGroup(ticks: Ticks, group: string) {
  const ticked = !ticks[group]
  for (const place of [group, ...within(ticks, group)]) ticks[place] = ticked
}

/** Whoever has a right has its group; the group goes with its last right. */
export function tickRight(ticks: Ticks, right: string) {
  const group = right.slice(0, right.lastIndexOf(':'))
  ticks[right] = !ticks[right]
  ticks[group] = within(ticks, group).some(place => ticks[place])
}

/**
 * The tree with these ticks. Where nothing was changed it stays as it was stored. A category is granted with any of its
 * groups.
 */
export function withTicks(tree: PermissionTree, ticks: Ticks): PermissionTree {
  const stored = ticksOf(tree)
  return tree.map((category, a) => {
    const groups = category.ChildPermissionCategoryList.map((group, b): ChildPermissionCategory => {
      const place = `${a}:${b}`
      const rights = within(ticks, place)
      if ([place, ...rights].every(each => ticks[each] === stored[each])) return group
      // another desk may have unticked the group while a right in it was ticked here
      const IsSelected = ticks[place]! || rights.some(right => ticks[right])
      return {
        ...group,
        IsSelected,
        IsCheckedAll: IsSelected && rights.every(right => ticks[right]),
        PermissionList: group.PermissionList.map((right, c) => ({ ...right, IsSelected: ticks[`${place}:${c}`]! }))
      }
    })
    if (groups.every((group, b) => group === category.ChildPermissionCategoryList[b])) return category
    return {
      ...category,
      IsSelected: groups.some(({ IsSelected }) => isOn(IsSelected)),
      ChildPermissionCategoryList: groups
    }
  })
}
