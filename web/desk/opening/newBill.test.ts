/*
 * Checks the bill that is offered for a room, the member put on it, and the two refusals: for what
 * was typed and for the booking that the room has by then. The current time is passed in as a
 * fixed value, so no result depends on the clock.
 */
import { expect, test } from 'vitest'
import type { Booking } from '../../../contract'
import type { ChosenRoom } from '../desk'
import { textOf } from '../../shared/form/wrong'
import { fault, newBill, otherBooking, withMember } from './newBill'

const room = { roomid: 12, defaultRule: 5, defaultSeats: 6, jimadevice: '', ishare: 0 } as ChosenRoom
const booking = { Id: 40, roomid: 12, preorderuser: '李明月', memid: 8, memo: '靠窗', peoples: 9 } as Booking
const now = new Date(2026, 4, 1, 14, 30, 5)
const picked = { Id: 3, CardName: '王清和' }

test('a free room opens for its seats, now, by its own rule and without a member', () => {
  const bill = newBill(room, 13, now)
  expect(bill).toMatchObject({ roomid: 12, billingtype: 5, peoples: 6, orderdate: '2026-05-01 14:30:05', opuser: 13 })
  expect(bill).toMatchObject({ isbook: 0, vipcard: 0, vipname: '', clientname: '', memo: '' })
  expect(bill).not.toHaveProperty('billFrom')
  expect(withMember(bill, picked)).toMatchObject({ vipcard: 3, vipname: '王清和', clientname: '王清和' })
})

test('a booking that is taken over brings its guest, whatever is picked', () => {
  const bill = withMember(newBill(room, 13, now, { booking, takeOver: true }), picked)
  // With a booking `peoples` is 4, neither the room's 6 nor the booking's 9. As `isbook` is 1,
  // `withMember` returns the bill untouched: member 8 stays and the picked 3 is ignored.
  expect(bill).toMatchObject({ billFrom: 1, isbook: 1, peoples: 4, vipcard: 8, clientname: '李明月', memo: '靠窗' })
})

test('others who take a booked room bring nothing of the booking', () => {
  const bill = newBill(room, 13, now, { booking, takeOver: false })
  expect(bill).toMatchObject({ billFrom: 0, isbook: 0, peoples: 4, vipcard: 0, clientname: '', memo: '' })
})

// The first missing field wins, in the order staff, rule, time, so a row lacking two names the
// earlier one. A time equal to now passes; one minute later doesn't.
test.each([
  [{ opuser: 0, billingtype: '' }, '请选择开单员工'],
  [{ billingtype: '', orderdate: '' }, '请选择计费规则'],
  [{ orderdate: '' }, '请选择开单时间'],
  [{ orderdate: null }, '请选择开单时间'],
  [{ orderdate: '2026-05-01 14:31:05' }, '开单时间不能大于当前时间'],
  [{ orderdate: '2026-05-01 13:30:05' }, undefined],
  [{}, undefined]
])('%j: %s', (given, message) => {
  expect(textOf(fault({ ...newBill(room, 13, now), ...(given as object) }, now))).toBe(message)
})

const next = { ...booking, Id: 41, preorderuser: '周小满' }
test.each([
  ['a free room', undefined, null, undefined],
  ['a free room that was booked since', undefined, next, '被周小满预订'],
  ['the booking whose guests have come', true, booking, undefined],
  ['one that has left the room since', true, null, '这个预订已经转走、取消或开单'],
  ['one that has lapsed since', true, null, undefined, '2026-05-01 14:30:00'],
  ['one in whose place another has come', true, next, '被周小满预订'],
  ['a booked room for others', false, booking, undefined],
  ['a booked room for others, which is free since', false, null, undefined]
])('%s', (_name, takeOver, there, told, canceldate = '2026-05-01 14:50:00') => {
  // By default the booking lapses at 14:50, after now, so its absence means that somebody ended
  // it. At 14:30:00, five seconds before now, it has lapsed by itself and the guests are let in.
  const from = takeOver === undefined ? undefined : { booking: { ...booking, canceldate }, takeOver }
  const refused = otherBooking(there, now, from)
  // Rows without a text stay undefined here and so demand that nothing is refused.
  expect(refused).toEqual(told && expect.stringContaining(told))
})
