import { sent, type CategoriesEndpoints, type CategoryRecord, type RoomRecord } from '../../../contract'
import { billsOf } from '../books/bills'
import { arrange, house, roomOf, ruleOf, type Room } from '../books/rooms'
import { roomState } from '../books/tables'
import { nextId, type Shop } from '../company'
import { done, refuse, type Visit } from '../visit'
import type { Answers } from './index'

const categoryOf = (shop: Shop, id: number) =>
  house(shop).categories.find(category => category.Id === Number(id)) ?? refuse('分类不存在，请刷新')

/** Also a table whose bill is merged into another one: it may come back. */
const isUsed = (shop: Shop, room: Room) =>
  roomState({ shop }, room.Id) !== 0 || billsOf(shop).some(({ state, roomid }) => state === 9 && roomid === room.Id)

/** Everybody's board shows it at once. */
function changed({ shop, push }: Visit) {
  arrange(house(shop))
  push('UpateRooms', '')
}

const lastOf = (list: { sortindex: number }[]) => Math.max(0, ...list.map(({ sortindex }) => sortindex))

function addRoom(shop: Shop, record: Partial<RoomRecord> & Pick<RoomRecord, 'name' | 'peoples' | 'category_id'>) {
  const { category_id, state: _state, ...given } = record
  const category = categoryOf(shop, category_id)
  const { rooms } = house(shop)
  rooms.push({
    open_min_phrase: false,
    minconsume: 1,
    min_phrase_money: 0,
    min_perpeople_phrase_money: 0,
    max_phrase_money: 0,
    isweihu: false,
    ...given,
    Id: nextId(),
    sortindex: given.sortindex || lastOf(rooms.filter(room => room.category === category)) + 1,
    category,
    smartdevice: null,
    jimadevice: null
  })
}

/** Why a name can't be given to a table of this category, if so. */
function checkName(shop: Shop, name: string, category: number, own = 0) {
  if (!name.trim()) refuse('桌台名称不能为空')
  const isTaken = house(shop).rooms.some(room => room.Id !== own && room.category.Id === category && room.name === name)
  if (isTaken) refuse(`“${name}”已经存在`)
}

export const categoriesAnswers: Answers<CategoriesEndpoints> = {
  'Setting/GetCateRoom': ({ id }, { shop }) => done({ data: sent<CategoryRecord>(categoryOf(shop, id)) }),
  'Setting/SaveCateRoom': ({ models }, visit) => {
    const { shop } = visit
    const { categories } = house(shop)
    const before = models.Id ? categoryOf(shop, models.Id) : undefined
    const isTaken = ({ Id, name, roomtype }: CategoryRecord) =>
      Id !== before?.Id && name === models.name && roomtype === models.roomtype
    if (categories.some(isTaken)) refuse('已有同名的分类')
    const saved = {
      ...models,
      default_billing_type: ruleOf(shop, models.default_billing_type).Id,
      Id: before?.Id ?? nextId(),
      CompId: shop.company.id,
      ShopId: shop.id,
      sortindex: models.sortindex || lastOf(categories) + 1
    }
    if (before) Object.assign(before, saved)
    else categories.push(saved)
    changed(visit)
    return done({ status: saved.Id })
  },
  'Setting/SaveRooms': ({ rooms }, visit) => {
    const names = rooms.map(({ name }) => name)
    const twice = names.find((name, index) => names.indexOf(name) !== index)
    if (twice) refuse(`“${twice}”填了两次`)
    for (const { name, category_id, peoples } of rooms) {
      checkName(visit.shop, name, category_id)
      if (!(Number(peoples) >= 1)) refuse(`请输入“${name}”的人数`)
    }
    for (const room of rooms) addRoom(visit.shop, { ...room, peoples: Math.floor(Number(room.peoples)) })
    changed(visit)
    return done(1)
  },
  'Setting/GetRooms': ({ cateid, pageindex, pagesize }, { shop }) => {
    const rooms = house(shop).rooms.filter(({ category }) => category.Id === Number(cateid))
    const page = rooms.slice((pageindex - 1) * pagesize, pageindex * pagesize)
    return done({
      status: rooms.length,
      data: page.map(({ Id, name, peoples, sortindex }) => ({ id: Id, name, peoples, sortindex }))
    })
  },
  'Setting/GetRoom': ({ id }, { shop }) => {
    const room = roomOf(shop, id)
    const { category, smartdevice: _switch, jimadevice: _device, ...record } = room
    return done({
      data: sent<RoomRecord>({ ...record, category_id: category.Id, state: roomState({ shop }, room.Id) })
    })
  },
  'Setting/saveroom': ({ models }, visit) => {
    const { shop } = visit
    checkName(shop, models.name, Number(models.category_id), models.Id)
    if (models.open_min_phrase && !(Number(models.min_phrase_money) >= 0 && `${models.min_phrase_money}`.trim()))
      refuse('最低消费不是有效的金额')
    if (models.Id) {
      // its state is the bills' own matter
      const { category_id, state: _state, ...given } = models
      Object.assign(roomOf(shop, models.Id), given, { category: categoryOf(shop, category_id) })
    } else addRoom(shop, models)
    changed(visit)
    return done(1)
  },
  'Setting/DelRoom': ({ id }, visit) => {
    const { rooms } = house(visit.shop)
    const room = roomOf(visit.shop, id)
    if (isUsed(visit.shop, room)) return done({ status: -1 as const })
    rooms.splice(rooms.indexOf(room), 1)
    changed(visit)
    return done({ status: 1 as const })
  },
  'Setting/ChangeRoomSort': ({ id, sortindex }, visit) => {
    roomOf(visit.shop, id).sortindex = orderOf(sortindex)
    changed(visit)
    return done(1)
  },
  'Setting/ChangeCateRoomSort': ({ id, sortindex }, visit) => {
    categoryOf(visit.shop, id).sortindex = orderOf(sortindex)
    changed(visit)
    return done(1)
  },
  'Setting/Del_CateRoom': ({ id }, visit) => {
    const { categories, rooms } = house(visit.shop)
    const category = categoryOf(visit.shop, id)
    const own = rooms.filter(room => room.category === category)
    if (own.some(room => isUsed(visit.shop, room))) refuse('该分类有桌台正在使用，不能删除')
    for (const room of own) rooms.splice(rooms.indexOf(room), 1)
    categories.splice(categories.indexOf(category), 1)
    changed(visit)
    return done(1)
  }
}

const orderOf = (typed: number | string) =>
  Number.isInteger(Number(typed)) && String(typed).trim() ? Number(typed) : refuse('显示顺序必须是整数')
