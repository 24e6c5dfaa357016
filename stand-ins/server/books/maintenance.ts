/*
 * Takes tables out of use for maintenance and ends that again. A record without `ended` is still
 * running. `maintain` adds one once it finds neither an open bill nor a running record for the
 * table, and `endMaintenance` stamps it with the end time instead of removing it. Both write to
 * the log and return the room's id.
 */
import type { OpenMaintenance } from '../../../contract'
import { timeText } from '../clock'
import { kept, nextId, staffName, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { openBillOf } from './bills'
import { log } from './log'
import { fullName, roomOf } from './rooms'

const maintenances = kept((): (OpenMaintenance & { ended?: string })[] => [])

export const runningMaintenance = (shop: Shop, roomId: number) =>
  maintenances(shop).find(each => each.roomid === Number(roomId) && !each.ended)

const aboutRoom = (shop: Shop, id: number) => ({ RoomName: fullName(roomOf(shop, id)) })

export function maintain(
  deed: Deed,
  { roomid, opdate, memo, by }: { roomid: number; opdate: string; memo: string; by: number }
) {
  const { shop } = deed
  const { Id, smartdevice, jimadevice } = roomOf(shop, roomid)
  if (openBillOf(shop, Id)) refuse('桌台使用中，不能维护')
  if (runningMaintenance(shop, Id)) refuse('桌台已经在维护中')
  const maintainusername = staffName(by)
  maintenances(shop).push({ id: nextId(), roomid: Id, opdate, maintainusername, memo, smartdevice, jimadevice })
  log(deed, '桌台维护', { ...aboutRoom(shop, Id), Memo: memo })
  return Id
}

export function endMaintenance(deed: Deed, id: number) {
  // A record that has ended no longer matches, so a second call is refused and the first end time
  // stays.
  const record = maintenances(deed.shop).find(each => each.id === id && !each.ended) ?? refuse('维护已完成')
  record.ended = timeText(deed.at)
  log(deed, '结束维护', aboutRoom(deed.shop, record.roomid))
  return record.roomid
}
