import { sent, type CategoriesEndpoints, type CategoryRecord, type RoomRecord } from '../../../contract'
import { categoryOf, deleteCategory, deleteRoom, move, saveCategory, saveRooms } from '../books/owner'
import { house, roomOf } from '../books/rooms'
import { roomState } from '../books/tables'
import { done, type Visit } from '../visit'
import type { Answers } from './index'

/** Every board shows it at once. */
function changed({ push }: Visit) {
  push('UpateRooms', '')
  return done(1)
}

export const categoriesAnswers: Answers<CategoriesEndpoints> = {
  'Setting/GetCateRoom': ({ id }, { shop }) => done({ data: sent<CategoryRecord>(categoryOf(shop, id)) }),
  'Setting/SaveCateRoom': ({ models }, visit) => {
    const status = saveCategory(visit.shop, models)
    changed(visit)
    return done({ status })
  },
  'Setting/SaveRooms': ({ rooms }, visit) => {
    saveRooms(
      visit.shop,
      rooms.map(({ id: _id, peoples, ...room }) => ({ ...room, peoples: Number(peoples) }))
    )
    return changed(visit)
  },
  'Setting/GetRooms': ({ cateid, pageindex, pagesize }, { shop }) => {
    const rooms = house(shop).rooms.filter(({ category }) => category.Id === Number(cateid))
    const page = rooms.slice((pageindex - 1) * pagesize, pageindex * pagesize)
    return done({
      status: rooms.length,
      data: page.map(({ Id, name, peoples, sortindex }) => ({ id: Id, name, peoples, sortindex }))
    })
  },
  'Setting/GetRoom': ({ id }, visit) => {
    const { category, smartdevice: _switch, jimadevice: _device, ...room } = roomOf(visit.shop, id)
    return done({ data: sent<RoomRecord>({ ...room, category_id: category.Id, state: roomState(visit, room.Id) }) })
  },
  'Setting/saveroom': ({ models }, visit) => {
    saveRooms(visit.shop, [models])
    return changed(visit)
  },
  'Setting/DelRoom': ({ id }, visit) => {
    if (!deleteRoom(visit.shop, id)) return done({ status: -1 as const })
    changed(visit)
    return done({ status: 1 as const })
  },
  'Setting/ChangeRoomSort': ({ id, sortindex }, visit) => {
    move(visit.shop, roomOf(visit.shop, id), sortindex)
    return changed(visit)
  },
  'Setting/ChangeCateRoomSort': ({ id, sortindex }, visit) => {
    move(visit.shop, categoryOf(visit.shop, id), sortindex)
    return changed(visit)
  },
  'Setting/Del_CateRoom': ({ id }, visit) => {
    deleteCategory(visit.shop, id)
    return changed(visit)
  }
}
