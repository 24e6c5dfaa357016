/*
 * Tries one valid booking with small changes laid over it, so that a case differs from a good
 * booking only in the fields it names. `fault` is judged by the text it gives, `memberOf` by the
 * member id that is left.
 */
import { expect, it } from 'vitest'
import type { Booking } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { fault, memberOf } from './fault'

const booking: Booking = {
  preorderuser: '王清和',
  telphone: '13900000001',
  arrivatedate: '2027-01-05 18:00:00',
  canceldate: '2027-01-05 18:20:00',
  peoples: 4,
  preuser: 13,
  memo: ''
}

// The checks stop at the first failure: without staff and booker, the staff is asked for. An end
// equal to the arrival is already too early.
it.each<[string, Partial<Booking>, string | undefined]>([
  ['a phone number', {}, undefined],
  ['a chat id', { telphone: 'qing-he_1988' }, undefined],
  ['no staff before all else', { preuser: '', preorderuser: '' }, '请选择员工'],
  ['no booker', { preorderuser: '', telphone: '' }, '请输入预订人'],
  ['no phone', { telphone: '' }, '请输入散客电话或微信号'],
  ['a blank inside', { telphone: '139 0000' }, '散客电话可以填手机号或微信号'],
  ['21 characters', { telphone: 'a'.repeat(21) }, '散客电话可以填手机号或微信号'],
  ['no arrival', { arrivatedate: '' }, '请输入预抵时间'],
  ['no end', { canceldate: '' }, '请输入取消时间'],
  ['an end at the arrival', { canceldate: booking.arrivatedate }, '取消时间超过预抵时间']
])('%s', (_what, change, message) => expect(textOf(fault({ ...booking, ...change }))).toBe(message))

// Member 8 is dropped to 0 only where name and phone both differ from the picked booking.
it.each<[string, Partial<Booking>, number]>([
  ['another name', { preorderuser: '王先生' }, 8],
  ['another phone', { telphone: '13900000002' }, 8],
  ['another name with another phone', { preorderuser: '赵一', telphone: '13900000002' }, 0]
])('a booking with %s than the member has', (_what, change, memid) =>
  expect(memberOf({ ...booking, memid: 8, ...change }, booking)).toBe(memid)
)
