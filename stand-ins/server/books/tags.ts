/*
 * Keeps a shop's tag categories, each holding its own tags, and flattens them into rows for
 * display. Changes are made in place on the list that `tagCategories` hands out. An id of 0 means
 * something new, which `name` checks but leaves to its callers to add.
 */
import type { GoodsLabel } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'

interface TagCategory {
  Id: number
  name: string
  tags: { Id: number; name: string }[]
}

/** What may be said of an ordered line. */
export const tagCategories = kept((): TagCategory[] => [
  { Id: 101, name: '浓淡', tags: ['淡茶', '正常', '浓茶'].map((name, index) => ({ Id: index + 1, name })) },
  { Id: 102, name: '器皿', tags: ['玻璃杯', '盖碗'].map((name, index) => ({ Id: index + 4, name })) }
])

/** One row for each tag; a category without any has a row of its own. */
export const tagRows = (shop: Shop): GoodsLabel[] =>
  tagCategories(shop).flatMap(({ Id: ParentId, name: p_Label_name, tags }) =>
    (tags.length ? tags : [{ Id: null, name: '' }]).map(({ Id, name }) => ({
      Id,
      Label_name: name,
      ParentId,
      p_Label_name
    }))
  )

const categoryOf = (shop: Shop, id: number) =>
  tagCategories(shop).find(({ Id }) => Id === Number(id)) ?? refuse('标签分类不存在，请刷新')

/** Gives a new one to the list, or another name to one that is there. */
function name(list: { Id: number; name: string }[], id: number, name: string) {
  // The entry's own id is left out, so saving it under an unchanged name is no clash.
  if (list.some(each => each.Id !== id && each.name === name)) refuse(`“${name}”已经存在`)
  const known = list.find(({ Id }) => Id === id)
  if (id && !known) refuse('标签不存在，请刷新')
  if (known) known.name = name
  return known
}

export function saveCategory(shop: Shop, id: number, text: string) {
  const categories = tagCategories(shop)
  if (!name(categories, id, text)) categories.push({ Id: nextId(), name: text, tags: [] })
}

export function saveTag(shop: Shop, category: number, id: number, text: string) {
  const { tags } = categoryOf(shop, category)
  // `name` gives nothing back for a new tag, so one is made here and pushed below; a known tag has
  // already been renamed in place.
  const tag = name(tags, id, text) ?? { Id: nextId(), name: text }
  if (!id) tags.push(tag)
  return tag.Id
}

export function dropCategory(shop: Shop, id: number) {
  const categories = tagCategories(shop)
  categories.splice(categories.indexOf(categoryOf(shop, id)), 1)
}

export function dropTag(shop: Shop, id: number) {
  // No category is given, so the tag's id alone must tell which one holds it.
  const { tags } = tagCategories(shop).find(({ tags }) => tags.some(({ Id }) => Id === id)) ?? refuse('标签不存在')
  tags.splice(
    tags.findIndex(({ Id }) => Id === id),
    1
  )
}
