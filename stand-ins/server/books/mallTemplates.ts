/*
 * Keeps two lists of reusable HTML texts for a shop, one for descriptions and one for ordering
 * notes. Saving adds to a list or changes an entry in it, and both saving and deleting work on the
 * kept arrays themselves. Listings point to a template by its id in `from`, so deletion looks
 * there first.
 */
import type { ListingTemplate } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'
import { usualNotes } from './mallListings'
import { ownListings, type TextKind } from './ownListings'

/** Texts that a supplier begins those of its listings with. */

const template = (Id: number, TempName: string, html: string): ListingTemplate => ({ Id, TempName, html })

const seeds: Record<number, () => Record<TextKind, ListingTemplate[]>> = {
  9: () => ({
    text: [
      template(
        951,
        '茶楼装系列',
        '<h2>茶楼装</h2><p>按<strong>茶楼日常用量</strong>分装，开袋即用。</p><ul><li>同批次拼配，口味稳定</li><li>附冲泡卡</li></ul>'
      ),
      template(952, '春茶上新', '<h2>今年春茶</h2><p>清明前后采摘，先试泡再入库。</p>'),
      template(953, '礼盒', '<h2>送礼与节庆</h2><p>可加印店名，满二十套免费。</p>')
    ],
    notes: [
      template(961, '通用订购须知', usualNotes),
      template(962, '定制商品', '<p>定制商品确认样品后七天发货，不支持无理由退货。</p>')
    ]
  })
}

/** Oldest first. */
export const templates = kept(({ id }) => seeds[id]?.() ?? { text: [], notes: [] })

export function saveTemplate(shop: Shop, kind: TextKind, { Id, TempName, html }: ListingTemplate) {
  const book = templates(shop)[kind]
  const name = TempName.trim()
  if (!name) refuse('模板名称不能为空')
  // Without an Id the template is new; pushing it at the end keeps the list oldest first.
  if (!Id) return void book.push({ Id: nextId(), TempName: name, html })
  const known = book.find(each => each.Id === Number(Id)) ?? refuse('模板不存在，请刷新')
  Object.assign(known, { TempName: name, html })
}

/** False where a listing still uses it. */
export function deleteTemplate(shop: Shop, kind: TextKind, id: number): boolean {
  if (ownListings(shop).some(({ from }) => from[kind] === Number(id))) return false
  const book = templates(shop)[kind]
  // Emptied and refilled in place, because assigning to `book` would leave the kept list as it
  // was. An unknown id changes nothing and still gives true.
  book.splice(0, book.length, ...book.filter(({ Id }) => Id !== Number(id)))
  return true
}
