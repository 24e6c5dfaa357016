import type { BoardRoom, RoomCategory } from '../../../contract'
import { inForm } from '../../core/inForm'
import { rowsOf } from '../../shared/list/pageOf'
import { roomDeviceCode } from '../../shared/room/deviceCode'
import type { ChosenRoom } from '../desk'

/** What a card looks like at first sight. */
export type Look = 'free' | 'used' | 'maintained' | 'booked' | 'paused'

const looks = { 0: 'free', 1: 'used', 2: 'maintained', 3: 'booked', 4: 'maintained' } as const

/** A paused room is in use, but nobody waits for its table. */
export const lookOf = (room: BoardRoom): Look => (room.pauseminute > 0 ? 'paused' : looks[room.state])

const roomForm: Partial<BoardRoom> = {
  roomid: 0,
  roomname: '',
  state: 0,
  phrase: 0,
  pauseminute: 0,
  lastpausedate: '',
  ismer: 0,
  iszhuan: 0,
  isbook: 0,
  preorderuser: '',
  arrivatedate: '',
  canceldate: ''
}

export function normalizeRoomLight(sent: BoardRoom): BoardRoom {
  const room = inForm(sent, roomForm)
  return room.state === 4 ? { ...room, state: 2 } : room
}

/** A category as the board reads it; its rooms are read one by one. */
export const readCategory = (category: RoomCategory): RoomCategory => ({
  ...inForm(category, { name: '', roomtype: 2, other_billings: '' }),
  rooms: [...rowsOf(category.rooms)]
})

/** Changes rooms one by one. A category without a change stays the same object, so that it isn't drawn again. */
export function mapRooms(categories: RoomCategory[], change: (room: BoardRoom) => BoardRoom) {
  return categories.map(category => {
    const rooms = category.rooms.map(change)
    return rooms.some((room, index) => room !== category.rooms[index]) ? { ...category, rooms } : category
  })
}

/** The row of one room, if the board shows it. */
export const rowOf = (categories: RoomCategory[], id: number | string) =>
  categories.flatMap(({ rooms }) => rooms).find(({ roomid }) => String(roomid) === String(id))

/** How many rooms show each look, and how many there are. */
export function countRooms(categories: RoomCategory[]) {
  const counts = { all: 0, free: 0, used: 0, maintained: 0, booked: 0, paused: 0 }
  for (const { rooms } of categories) {
    for (const room of rooms) {
      counts.all++
      counts[lookOf(room)]++
    }
  }
  return counts
}

/** Ids of rooms in a push: digits between commas or semicolons; everything else is left out. */
export const pushedRooms = (push: string | number | null | undefined) =>
  String(push ?? '')
    .split(/[,，;]/)
    .map(piece => piece.trim())
    .filter(piece => /^\d+$/.test(piece))

/** The room with this id as dialogs keep it. */
export function chooseRoom(categories: RoomCategory[], id: number | string): ChosenRoom | undefined {
  for (const category of categories) {
    const room = category.rooms.find(room => String(room.roomid) === String(id))
    if (!room) continue
    return {
      roomid: room.roomid,
      roomname: room.roomname,
      catename: category.name,
      roomtype: category.roomtype,
      defaultSeats: room.peoples,
      defaultRule: category.default_billing_type,
      otherRules: category.other_billings,
      smartdevice: roomDeviceCode(room.smartdevice),
      jimadevice: roomDeviceCode(room.jimadevice),
      ishare: room.ishare,
      isweihu: room.isweihu,
      title: `${category.name}\u00a0\u00a0-\u00a0\u00a0${room.roomname}`
    }
  }
}
