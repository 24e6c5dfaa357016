/*
 * Sets up the billing rules, categories and rooms of a shop and finds a room or a rule by its
 * number. A room holds its category as an object, so a change to a category shows in all of its
 * rooms at once. roomOf and ruleOf refuse an unknown number, so their callers needn't handle a
 * missing one.
 */
import type { CategoryRecord, RoomKind, RoomRecord } from '../../../contract'
import { kept, type Shop } from '../company'
import { refuse } from '../visit'
import { firstRules, type Rule } from './rules'

type Category = CategoryRecord

export interface Room extends Omit<RoomRecord, 'category_id' | 'state'> {
  category: Category
  /**
   * The id of a plug as controlCentre lists it, or null for a room without one.
   */
  smartdevice: string | null
  jimadevice: string | null
}

/** A room as records and messages name it. */
export const fullName = ({ category, name }: Room) => `${category.name}-${name}`

export interface House {
  rules: Rule[]
  categories: Category[]
  rooms: Room[]
}

/** The billing rules of a shop, and its categories and rooms in the order in which everybody shows them. */
export const house = kept((shop): House => {
  // A warehouse has nothing to let, so roomOf and ruleOf refuse every number there.
  if (shop.warehouse) return { rules: [], categories: [], rooms: [] }
  const category = (
    Id: number,
    name: string,
    roomtype: RoomKind,
    default_billing_type: number,
    other_billings: string
  ): Category => ({
    Id,
    name,
    roomtype,
    default_billing_type,
    other_billings,
    immed_pay: false,
    min_phrase_money: 0,
    max_phrase_money: 0,
    CompId: shop.company.id,
    ShopId: shop.id,
    sortindex: Id
  })
  // The billing numbers match Ids in firstRules: the first category has 1 as its default, with 2
  // and 7 beside it.
  const categories = [
    category(1, '临湖散座', 2, 1, '2,7'),
    category(2, '竹影雅座', 2, 2, '1'),
    category(3, '听松包间', 3, 3, '4,6'),
    category(4, '岚山贵宾', 3, 5, '3,4')
  ]
  // One list for each category, matched by position: both must stay in the same order.
  const names = [
    ['A1', 'A2', 'A3', 'A5', 'A6', 'A8'],
    ['B1', 'B2', 'B3', 'B5'],
    ['松风', '竹里', '梅坞', '兰亭', '菊圃', '荷塘'],
    ['云栖', '龙井']
  ]
  // the shops' rooms have numbers of their own
  const first = shop.id * 100
  // In shop 1 the first room of the third category (group 2, index 0) gets 100 + 30 + 1 = 131. Its
  // plug leaves out both additions of 1 and is SW-120, the number that plugs.ts gives to 松风插座. An
  // eleventh name in a category would run into the numbers of the next one.
  const rooms = categories.flatMap((category, group) =>
    names[group]!.map((name, index): Room => ({
      Id: first + (group + 1) * 10 + index + 1,
      name,
      category,
      peoples: category.roomtype === 2 ? 4 : group === 3 ? 10 : 6,
      sortindex: index + 1,
      open_min_phrase: group === 3,
      minconsume: 1,
      min_phrase_money: group === 3 ? 500 : 0,
      min_perpeople_phrase_money: 0,
      max_phrase_money: 0,
      isyufu: false,
      isweihu: group === 3,
      smartdevice: category.roomtype === 3 ? `SW-${first + group * 10 + index}` : null,
      jimadevice: group === 2 && index < 2 ? `JM-${index + 1}` : null
    }))
  )
  return { rules: firstRules(), categories, rooms }
})

export const roomOf = (shop: Shop, id: number) =>
  house(shop).rooms.find(room => room.Id === Number(id)) ?? refuse('桌台不存在')
export const ruleOf = (shop: Shop, id: number) =>
  house(shop).rules.find(rule => rule.Id === Number(id)) ?? refuse('计费规则不存在')
