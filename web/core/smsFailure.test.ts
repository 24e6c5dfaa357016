/*
 * Checks what the cashier reads when an SMS fails, with `notice` replaced by a spy. A code is
 * explained only when spelt exactly as listed; other text, even the inherited name "constructor",
 * passes unchanged, and undefined becomes an empty message.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { notice } from './say'
import { tellSmsFailure } from './smsFailure'

vi.mock('./say', () => ({ notice: vi.fn() }))
beforeEach(() => vi.clearAllMocks())

it.each([
  [
    'LimitExceeded.PhoneNumberOneHourLimit',
    '单个手机号1小时内下发短信条数超过设定的上限，可自行到控制台调整短信频率限制策略。'
  ],
  ['limitexceeded.phonenumberonehourlimit', 'limitexceeded.phonenumberonehourlimit'],
  ['UnsupportedOperation.', '不支持该请求。'],
  ['UnsupportedOperation', '操作不支持。'],
  ['constructor', 'constructor'],
  ['短信通道维护中', '短信通道维护中'],
  [undefined, '']
])('explains %s in a notice that stays', (code, message) => {
  tellSmsFailure(code)
  expect(notice).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ message, type: 'warning', duration: 0 }))
})
