/*
 * Runs the proposed and corrected booking times against a fixed moment, so that the results can be
 * written out in full.
 */
import { expect, it } from 'vitest'
import { afterArrival, afterLapse, firstTimes } from './times'

/**
 * Month 0 is January. The 700 ms must not count: 14:00:00 chosen at 14:00:00.700 is still
 * accepted.
 */
const now = new Date(2027, 0, 5, 14, 0, 0, 700)
const at = (time: string) => `2027-01-05 ${time}`

it('a new booking proposes half an hour, and twenty minutes of patience', () => {
  expect(firstTimes(now)).toEqual({ arrivatedate: at('14:30:00'), canceldate: at('14:50:00') })
})

it.each([
  [at('18:00:00'), at('18:00:00'), at('18:20:00'), undefined],
  // the very second in which it is chosen has not passed
  [at('14:00:00'), at('14:00:00'), at('14:20:00'), undefined],
  [at('13:59:59'), at('14:00:00'), at('14:20:00'), '预订时间不能小于当前时间，请重新选择！'],
  [null, at('14:00:00'), at('14:20:00'), '预订时间不能小于当前时间，请重新选择！']
])('the arrival %s becomes %s, kept until %s', (chosen, arrivatedate, canceldate, fault) => {
  expect(afterArrival(chosen, now)).toEqual({ arrivatedate, canceldate, fault })
})

// 17:00 is later than now but before the arrival, so it becomes 18:00 plus 20 minutes; a past or
// cleared end becomes now plus one minute, 14:01.
it.each([
  [at('18:05:00'), at('18:05:00'), undefined],
  [at('13:00:00'), at('14:01:00'), '取消时间不能小于当前时间，请重新选择！'],
  [null, at('14:01:00'), '取消时间不能小于当前时间，请重新选择！'],
  [at('17:00:00'), at('18:20:00'), '取消时间不能小于预抵时间，请重新选择！']
])('with guests at 18:00, the end %s becomes %s', (chosen, canceldate, fault) => {
  const { fault: said, ...times } = afterLapse(chosen, at('18:00:00'), now)
  expect([times, said]).toEqual([{ canceldate }, fault])
})
