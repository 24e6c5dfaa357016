/*
 * Pins down which texts a refused login, SMS code or password reset shows, and how a refused login
 * changes the count of failures. The tables feed plain answers to pure functions, so no row
 * depends on another. Rows that look alike differ in the road, the message or the code, which is
 * where the rules branch.
 */
import { expect, test } from 'vitest'
import type { LoginRefusal } from '../../contract'
import {
  failuresAfter,
  isRefusal,
  loginFailMessage,
  resetFailMessage,
  smsFailMessage,
  smsRefusedMessage
} from './failures'

// One digit or exactly 11 is a refusal; 10 and longer texts pass as tokens, and a missing key is
// no refusal.
test.each([
  ['0', true],
  ['9', true],
  ['11', true],
  ['10', false],
  ['eyJhbGciOiJub25lIn0.e30.', false],
  [undefined, false]
])('%s in the place of the token: refused %s', (SessionKey, refused) => expect(isRefusal({ SessionKey })).toBe(refused))

// AdvanceTime 5 lifts the count from 0 over 1 to 5. A misread picture counts on the password road
// alone. A text that asks to wait some minutes or hours leaves the count as it is, and so does
// code 9 with another text, even with AdvanceTime 10.
test.each<[LoginRefusal, 'password' | 'sms', text: string, before: number, after: number]>([
  [{ SessionKey: '0', message: '密码错误' }, 'password', '账号或密码不正确', 3, 4],
  [{ SessionKey: '0', message: '验证码已过期' }, 'sms', '验证码已过期', 0, 1],
  [{ SessionKey: '1' }, 'sms', '短信验证码不正确', 0, 1],
  [{ SessionKey: '1' }, 'password', '账号或密码不正确', 4, 5],
  [{ SessionKey: '0', AdvanceTime: 5 }, 'password', '账号或密码不正确', 0, 5],
  [{ SessionKey: '6', AdvanceTime: 7 }, 'password', '图形验证码不正确', 6, 7],
  [{ SessionKey: '6' }, 'sms', '图形验证码不正确', 0, 0],
  [{ SessionKey: '9', AdvanceTime: 10 }, 'password', '请15分钟后再试', 2, 2],
  [{ SessionKey: '9', message: '设备已停用', AdvanceTime: 10 }, 'password', '设备已停用', 2, 2],
  [{ SessionKey: '1', message: '请2小时后再试', AdvanceTime: 10 }, 'password', '请2小时后再试', 2, 2],
  [{ SessionKey: '6', message: '请15分钟后再试' }, 'password', '请15分钟后再试', 2, 2],
  [{ SessionKey: '2' }, 'password', '系统异常，请稍后再试', 1, 1]
])('%j on the %s road says "%s" and counts %i to %i', (refusal, road, text, before, after) => {
  expect(loginFailMessage(refusal, road)).toBe(text)
  expect(failuresAfter(before, refusal, road)).toBe(after)
})

test.each([
  [{ result: 'captcha', message: '图形验证码不正确' }, '图形验证码不正确'],
  [{ result: 'rate' }, '请1分钟后再试'],
  [{ result: 'nophone' }, '发送失败'],
  [{ result: '今日次数已用完' }, '今日次数已用完'],
  [{}, '发送失败']
])('a code that was not sent: %j says "%s"', (answer, text) => expect(smsFailMessage(answer)).toBe(text))

// The server's own text is shown only for status 429, and only when it names minutes or hours.
test.each([
  [429, { message: '请3分钟后再试' }, '请3分钟后再试'],
  [429, { result: '请2小时后再试' }, '请2小时后再试'],
  [429, { message: 'Too many requests' }, '请1分钟后再试'],
  [429, 'busy', '请1分钟后再试'],
  [500, { message: '请3分钟后再试' }, '发送失败，请重试'],
  [undefined, undefined, '发送失败，请重试']
])('HTTP %s with %j says "%s"', (status, body, text) => expect(smsRefusedMessage({ status, body })).toBe(text))

// Code 8 means success, so its message is not taken for a failure and the text is empty.
test.each([
  [{ SessionKey: '8', message: '修改成功' }, ''],
  [{ SessionKey: '0' }, '验证码错误或已过期'],
  [{ SessionKey: '0', message: '验证码已失效' }, '验证码已失效'],
  [{}, '系统异常！']
])('a reset answered with %j says "%s"', (answer, text) => expect(resetFailMessage(answer)).toBe(text))
