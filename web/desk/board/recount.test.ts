/*
 * Holds rooms against one fixed time and checks what a minute changes on them: the texts, the
 * sound and whether the server must be asked again. The remaining cases cover how pushes, device
 * codes and looks are read.
 */
import { expect, it } from 'vitest'
import type { BoardRoom } from '../../../contract'
import { roomDeviceCode } from '../../shared/room/deviceCode'
import { recount } from './recount'
import { lookOf, pushedRooms } from './rooms'

const room = (fields: Partial<BoardRoom>) => ({ state: 0, pauseminute: 0, timespan: '', ...fields }) as BoardRoom

const paused = (lastpausedate: string) => room({ state: 1, pauseminute: 9, lastpausedate })
const booked = (canceldate: string) => room({ state: 3, canceldate })
const now = '2026-05-01 14:30:20'

// The seconds matter, as now is 14:30:20. A pause ending at 14:30:55 falls before 14:31:00 and is
// stale, while one ending at 14:31:05 has 45 seconds left and shows a full minute. Bookings are
// compared by the text of date and minute, so any second within 14:35 sounds the warning.
it.each<[string, BoardRoom, Partial<BoardRoom>, { stale?: boolean; sound?: string }]>([
  ['counts the open time', room({ state: 1, arrivetime: '2026-04-30 12:25:10' }), { timespan: '1天2小时5分钟' }, {}],
  ['leaves a free room alone', room({ arrivetime: '2026-04-30 12:25:10' }), { timespan: '' }, {}],
  ['re-reads a pause that ends in this minute', paused('2026-05-01 14:30:55'), {}, { stale: true }],
  ['shows at least a minute', paused('2026-05-01 14:31:05'), { lefttimespan: '1分钟' }, {}],
  [
    'warns five minutes before the end of a pause',
    paused('2026-05-01 14:35:50'),
    { lefttimespan: '5分钟' },
    { sound: '有桌台即将结束暂停计费，请留意' }
  ],
  ['is silent a minute later', paused('2026-05-01 14:34:50'), { lefttimespan: '4分钟' }, {}],
  ['re-reads a lapsed booking', booked('2026-05-01 14:30:19'), {}, { stale: true }],
  ['warns five minutes before', booked('2026-05-01 14:35:59'), {}, { sound: '有预定即将到期，请及时处理' }],
  ['but not on another day', booked('2026-05-02 14:35:59'), {}, {}]
])('%s', (_name, given, fields, { stale = false, sound }) => {
  const counted = recount(given, now)
  expect(counted.room).toMatchObject(fields)
  expect(counted.stale ?? false).toBe(stale)
  expect(counted.sound).toBe(sound)
})

// Both times lie 30 whole minutes after arrival, so the text stays equal and toBe can demand the
// very same object.
it('draws nothing anew where the minute changes nothing', () => {
  const { room: first } = recount(room({ state: 1, arrivetime: '2026-05-01 14:00:00' }), now)
  expect(recount(first, '2026-05-01 14:30:50').room).toBe(first)
})

// Pieces that aren't purely digits are dropped without spoiling their neighbours, and the
// full-width comma separates too.
it.each([
  ['12', ['12']],
  [12, ['12']],
  [' 12 ;x', ['12']],
  ['12,13', ['12', '13']],
  ['12，13;14', ['12', '13', '14']],
  ['', []],
  ['room', []],
  [undefined, []]
])('reads the push %j as rooms %j', (push, rooms) => expect(pushedRooms(push)).toEqual(rooms))

it.each([
  [null, ''],
  [' null ', ''],
  ['undefined', ''],
  [' SW-1 ', 'SW-1'],
  [7, '7']
])('reads the device %j as %j', (value, code) => expect(roomDeviceCode(value)).toBe(code))

// The pause is looked at before the state, so state 1 alone doesn't make a room look used.
it('shows a paused room as paused and state 4 as maintenance', () => {
  expect(lookOf(room({ state: 1, pauseminute: 5 }))).toBe('paused')
  expect(lookOf(room({ state: 4 }))).toBe('maintained')
})
