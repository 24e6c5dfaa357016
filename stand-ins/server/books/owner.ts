/*
 * Edits the billing rules, categories and rooms that `house` keeps for a shop, changing its lists
 * in place. What breaks a rule is turned down with `refuse`, which throws. Rules point to nothing
 * themselves, but categories name them by number and bills hold them, while rooms hold their
 * category as an object; deleting therefore looks for users first. Saving or moving categories and
 * rooms ends with sorting both lists again.
 */
import {
  blankRule,
  type BillingRule,
  type BillingSegment,
  type CategoryRecord,
  type RoomRecord
} from '../../../contract'
import { timeText } from '../clock'
import { nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { billsOf, followRule } from './bills'
import { house, roomOf, ruleOf, type House, type Room } from './rooms'
import { unchargeable } from './rules'
import { roomState } from './tables'

/** What an owner changes about the rules, categories and rooms of a shop. */

export function saveRule({ shop, at }: Deed, given: BillingRule, segments: BillingSegment[]) {
  const { rules } = house(shop)
  const before = given.Id ? ruleOf(shop, given.Id) : undefined
  const Id = before?.Id ?? nextId()
  // What follows `given` wins over it: a known rule keeps its number and creation time, and
  // segments are numbered from 1 in the order they came.
  const rule = {
    ...blankRule,
    ...given,
    id: Id,
    Id,
    createtime: before?.createtime ?? timeText(at),
    segments: segments.map((segment, index) => ({ ...segment, Id: index + 1 }))
  }
  // The rule being changed is left out by identity, so it may keep its own name. Both checks come
  // before the lists are touched.
  if (rules.some(other => other !== before && other.name === rule.name)) refuse('已有同名的计费规则')
  const reason = unchargeable(rule)
  if (reason) refuse(reason)
  if (before) rules[rules.indexOf(before)] = rule
  else rules.push(rule)
  followRule(shop, rule)
}

export function deleteRule(shop: Shop, id: number) {
  const { rules, categories } = house(shop)
  const rule = ruleOf(shop, id)
  // `other_billings` is text with commas: "3,7" blocks the deletion of rules 3 and 7, just as the
  // default rule is blocked.
  const user = categories.find(({ default_billing_type, other_billings }) =>
    [default_billing_type, ...other_billings.split(',')].some(each => Number(each) === rule.Id)
  )
  if (user) refuse(`“${user.name}”正在使用这条计费规则，不能删除`)
  // Looks at open bills and at merged ones, which may come back. The last segment alone counts, so
  // a rule that a bill has already left does not block.
  const isOnBill = billsOf(shop).some(
    ({ state, segments }) => (state === 0 || state === 9) && segments.at(-1)?.rule.Id === rule.Id
  )
  if (isOnBill) refuse('有未结账的账单正在使用这条计费规则，不能删除')
  rules.splice(rules.indexOf(rule), 1)
}

export const categoryOf = (shop: Shop, id: number) =>
  house(shop).categories.find(category => category.Id === Number(id)) ?? refuse('分类不存在，请刷新')

/** Everybody lists categories and rooms in their order. */
function arrange({ categories, rooms }: House) {
  for (const list of [categories, rooms])
    list.sort((one, other) => one.sortindex - other.sortindex || one.Id - other.Id)
}

/**
 * The 0 covers an empty list, where the first entry gets place 1. After places 1, 2 and 5 the next
 * is 6.
 */
const lastOf = (list: { sortindex: number }[]) => Math.max(0, ...list.map(({ sortindex }) => sortindex))

/** Gives the number of the category. */
export function saveCategory(shop: Shop, given: CategoryRecord) {
  const { categories } = house(shop)
  const before = given.Id ? categoryOf(shop, given.Id) : undefined
  // A name may occur again under another `roomtype`.
  const isTaken = ({ Id, name, roomtype }: CategoryRecord) =>
    Id !== before?.Id && name === given.name && roomtype === given.roomtype
  if (categories.some(isTaken)) refuse('已有同名的分类')
  const saved = {
    ...given,
    default_billing_type: ruleOf(shop, given.default_billing_type).Id,
    Id: before?.Id ?? nextId(),
    CompId: shop.company.id,
    ShopId: shop.id,
    sortindex: given.sortindex || lastOf(categories) + 1
  }
  // The object must stay the same one, because rooms refer to it and `deleteCategory` finds them
  // by comparing objects.
  if (before) Object.assign(before, saved)
  else categories.push(saved)
  arrange(house(shop))
  return saved.Id
}

/** Also a table whose bill is merged into another one: it may come back. */
const isUsed = (shop: Shop, room: Room) =>
  roomState({ shop }, room.Id) !== 0 || billsOf(shop).some(({ state, roomid }) => state === 9 && roomid === room.Id)

function dropRoom(shop: Shop, room: Room) {
  const { rooms } = house(shop)
  rooms.splice(rooms.indexOf(room), 1)
}

export function deleteCategory(shop: Shop, id: number) {
  const { categories, rooms } = house(shop)
  const category = categoryOf(shop, id)
  // A list of its own, so dropping rooms from `rooms` does not disturb the loop. No room goes
  // until all of them are found unused.
  const own = rooms.filter(room => room.category === category)
  if (own.some(room => isUsed(shop, room))) refuse('该分类有桌台正在使用，不能删除')
  for (const room of own) dropRoom(shop, room)
  categories.splice(categories.indexOf(category), 1)
}

type NewRoom = Partial<RoomRecord> & Pick<RoomRecord, 'name' | 'peoples' | 'category_id'>

/** Saves rooms, all or none; those without a number are new. */
export function saveRooms(shop: Shop, given: NewRoom[]) {
  const { rooms } = house(shop)
  for (const [index, { Id = 0, name, peoples, category_id, ...room }] of given.entries()) {
    const isSame = (other: { name: string }) => other.name === name
    // A room is not compared with itself. Names repeated within the request show up through
    // `findIndex`: the second "A1" finds index 0 instead of its own.
    const neighbours = rooms.filter(other => other.category.Id === Number(category_id) && other.Id !== Id)
    if (!name.trim()) refuse('桌台名称不能为空')
    if (neighbours.some(isSame) || given.findIndex(isSame) !== index) refuse(`“${name}”已经存在`)
    if (!(Number(peoples) >= 1)) refuse(`请输入“${name}”的人数`)
    // Blank text is caught separately, as `Number` would turn it into 0 and let it pass.
    if (room.open_min_phrase && !(`${room.min_phrase_money}`.trim() && Number(room.min_phrase_money) >= 0))
      refuse('最低消费不是有效的金额')
  }
  for (const { category_id, state: _state, ...record } of given) {
    const category = categoryOf(shop, category_id)
    // People are counted in whole numbers, 4.7 becoming 4, and the category's number gives way to
    // the category itself.
    const saved = { ...record, peoples: Math.floor(Number(record.peoples)), category }
    if (record.Id) Object.assign(roomOf(shop, record.Id), saved)
    else
      rooms.push({
        open_min_phrase: false,
        minconsume: 1,
        min_phrase_money: 0,
        min_perpeople_phrase_money: 0,
        max_phrase_money: 0,
        isweihu: false,
        ...saved,
        Id: nextId(),
        sortindex: record.sortindex || lastOf(rooms.filter(room => room.category === category)) + 1,
        smartdevice: null,
        jimadevice: null
      })
  }
  arrange(house(shop))
}

/** False when the room is in use. */
export function deleteRoom(shop: Shop, id: number) {
  const room = roomOf(shop, id)
  if (isUsed(shop, room)) return false
  dropRoom(shop, room)
  return true
}

/** Puts a category or a room in another place. */
export function move(shop: Shop, what: CategoryRecord | Room, place: number | string) {
  // Blank text would count as 0, hence the first check. Negative whole numbers are accepted and
  // sort to the front.
  if (!`${place}`.trim() || !Number.isInteger(Number(place))) refuse('显示顺序必须是整数')
  what.sortindex = Number(place)
  arrange(house(shop))
}
