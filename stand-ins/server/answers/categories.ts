/*
 * Answers requests about the rooms of a shop and the categories they belong to: reading, saving,
 * sorting and deleting them. The kind of a category, its roomtype, decides which right a change
 * needs, so answers that save or delete often look the category up before they check the right.
 * Once a change is made, `changed` pushes a message to the boards and gives the empty answer.
 */
import { sent, type CategoriesEndpoints, type CategoryRecord, type RoomKind, type RoomRecord } from '../../../contract'
import { categoryOf, deleteCategory, deleteRoom, move, saveCategory, saveRooms } from '../books/owner'
import { house, roomOf } from '../books/rooms'
import { roomState } from '../books/tables'
import { needs } from '../rights'
import { done, type Visit } from '../visit'
import type { Answers } from './types'

/** Every board shows it at once. */
function changed({ push }: Visit) {
  push('UpateRooms', '')
  return done(null)
}

/** Whoever may change the categories of a kind may change their rooms as well. */
const mayChange = (visit: Visit, kind: RoomKind) => needs(visit, kind === 2 ? '新增/修改散座' : '新增/修改包间')

export const categoriesAnswers: Answers<CategoriesEndpoints> = {
  'Setting/GetCateRoom': ({ id }, visit) => {
    const { shop } = needs(visit, '营业设置')
    return done({ data: sent<CategoryRecord>(categoryOf(shop, id)) })
  },
  'Setting/SaveCateRoom': ({ models }, visit) => {
    mayChange(visit, models.roomtype)
    // The status has to be kept here, since `changed` answers with null and its result is dropped.
    const status = saveCategory(visit.shop, models)
    changed(visit)
    return done({ status })
  },
  'Setting/SaveRooms': ({ rooms }, visit) => {
    // The rights for all rooms are checked before any is saved. A batch may mix categories of both
    // kinds, and a missing right for one of them must not leave half of it saved.
    for (const { category_id } of rooms) mayChange(visit, categoryOf(visit.shop, category_id).roomtype)
    // The ids are dropped, so this batch reaches `saveRooms` without any, unlike the single room
    // in 'Setting/saveroom'. The number of people may come as a text and is made a number.
    saveRooms(
      visit.shop,
      rooms.map(({ id: _id, peoples, ...room }) => ({ ...room, peoples: Number(peoples) }))
    )
    return changed(visit)
  },
  'Setting/GetRooms': ({ cateid, pageindex, pagesize }, visit) => {
    const { shop } = needs(visit, '营业设置')
    const rooms = house(shop).rooms.filter(({ category }) => category.Id === Number(cateid))
    // Pages count from 1: page 2 of 10 rooms takes slice(10, 20). The status then carries the
    // number of all rooms in the category, not that of the page.
    const page = rooms.slice((pageindex - 1) * pagesize, pageindex * pagesize)
    return done({
      status: rooms.length,
      data: page.map(({ Id, name, peoples, sortindex }) => ({ id: Id, name, peoples, sortindex }))
    })
  },
  'Setting/GetRoom': ({ id }, visit) => {
    needs(visit, '营业设置')
    const { category, smartdevice: _switch, jimadevice: _device, ...room } = roomOf(visit.shop, id)
    return done({ data: sent<RoomRecord>({ ...room, category_id: category.Id, state: roomState(visit, room.Id) }) })
  },
  'Setting/saveroom': ({ models }, visit) => {
    mayChange(visit, categoryOf(visit.shop, models.category_id).roomtype)
    saveRooms(visit.shop, [models])
    return changed(visit)
  },
  'Setting/DelRoom': ({ id }, visit) => {
    // The room must be read before it is deleted, because its category decides the right.
    mayChange(visit, roomOf(visit.shop, id).category.roomtype)
    // A room that can't be deleted gives -1 and no push, since nothing has changed for the boards.
    if (!deleteRoom(visit.shop, id)) return done({ status: -1 as const })
    changed(visit)
    return done({ status: 1 as const })
  },
  'Setting/ChangeRoomSort': ({ id, sortindex }, visit) => {
    needs(visit, '营业设置')
    move(visit.shop, roomOf(visit.shop, id), sortindex)
    return changed(visit)
  },
  'Setting/ChangeCateRoomSort': ({ id, sortindex }, visit) => {
    needs(visit, '营业设置')
    move(visit.shop, categoryOf(visit.shop, id), sortindex)
    return changed(visit)
  },
  'Setting/Del_CateRoom': ({ id }, visit) => {
    needs(visit, categoryOf(visit.shop, id).roomtype === 2 ? '删除散座' : '删除包间')
    deleteCategory(visit.shop, id)
    return changed(visit)
  }
}
