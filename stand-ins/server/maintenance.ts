/*
 * Holds the maintenances of each shop's rooms and answers the desk's calls that start, show and
 * end them. A record runs until its `ended` is set; it then stays in the shop's list, but the
 * lookups pass over it. A room has at most one running record through these answers, because a
 * start is refused while a bill is open or another maintenance runs. Starting and ending both
 * report the room through `changed`.
 */
import type { DeskEndpoints, OpenMaintenance } from '../../contract'
import type { Answers } from './answers'
import { changed, openBillOf, roomOf, staffName } from './bills'
import { minutesLater, now, timeText } from './clock'
import { kept, nextId, type Shop } from './company'
import { house } from './rooms'
import { done, refuse } from './visit'

/**
 * A shop begins with one maintenance that has run for 25 minutes, if it has the named room with a
 * jimadevice. A warehouse has no rooms, so its list begins empty.
 */
const maintenances = kept((shop): (OpenMaintenance & { ended?: string })[] => {
  const room = house(shop).rooms.find(room => room.jimadevice && room.name === '竹里')
  if (!room) return []
  const { Id, smartdevice, jimadevice } = room
  const opdate = timeText(minutesLater(now(), -25))
  return [
    { id: nextId(), roomid: Id, opdate, maintainusername: staffName(16), memo: '打扫卫生', smartdevice, jimadevice }
  ]
})

export const runningMaintenance = (shop: Shop, roomId: number) =>
  maintenances(shop).find(each => each.roomid === Number(roomId) && !each.ended)

type Mine = 'Tea/SaveRoomMaintain' | 'Tea/GetRoomMainTain' | 'Tea/MainTainComplete' | 'Baoxiu/AddBaoxiu'

export const maintenanceAnswers: Answers<Pick<DeskEndpoints, Mine>> = {
  'Tea/SaveRoomMaintain': ({ roomid, opdate, memo, maintainuser }, { shop, push }) => {
    const { Id, smartdevice, jimadevice } = roomOf(shop, roomid)
    if (openBillOf(shop, Id)) refuse('桌台使用中，不能维护')
    if (runningMaintenance(shop, Id)) refuse('桌台已经在维护中')
    const maintainusername = staffName(Number(maintainuser))
    maintenances(shop).push({ id: nextId(), roomid: Id, opdate, maintainusername, memo, smartdevice, jimadevice })
    changed({ push }, Id)
    return done(1)
  },
  'Tea/GetRoomMainTain': ({ roomid }, { shop }) => {
    const record = runningMaintenance(shop, roomid)
    return done(record ? [record] : [])
  },
  'Tea/MainTainComplete': ({ Id }, { shop, push }) => {
    // Only running records match, so ending the same maintenance twice is refused the second time.
    const record = maintenances(shop).find(each => each.id === Id && !each.ended) ?? refuse('维护已完成')
    record.ended = timeText(now())
    changed({ push }, record.roomid)
    return done(1)
  },
  'Baoxiu/AddBaoxiu': ({ Problemdescription }, { push }) => {
    if (!Problemdescription) refuse('请描述问题')
    push('BaoxiuMsg', 1)
    return done(1)
  }
}
