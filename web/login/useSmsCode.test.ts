// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, reactive, ref } from 'vue'
import { post } from '../core/requests'
import { useSmsCode } from './useSmsCode'

vi.mock('../core/requests', () => ({ patience: 20_000, post: vi.fn() }))
vi.mock('./toast', () => ({ toast: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * The scope stands in for the page and can be stopped like one. The error starts as "x" so that a
 * test can see it being cleared.
 */
function open() {
  const host = {
    fields: reactive({ Mobile: '13800000012', smsCaptcha: '8888' }),
    formError: ref('x'),
    complain: vi.fn(),
    renewPicture: vi.fn()
  }
  const scope = effectScope()
  return { host, scope, sms: scope.run(() => useSmsCode(host))! }
}

test('after a sent code the button counts down from 60, then asks for a new picture', async () => {
  const { host, sms } = open()
  vi.mocked(post).mockResolvedValue({ code: '1', result: 'Ok' })
  // Not awaited yet, so that the label can be read while the request is under way.
  const sending = sms.sendCode()
  expect([sms.sendLabel.value, sms.sendClass.value]).toEqual(['发送中', true])
  await sending
  expect([sms.sendLabel.value, host.fields.smsCaptcha, host.formError.value]).toEqual(['60秒后重新获取', '', ''])
  // After 59 of the 60 seconds the button is still locked and the old picture stays; the next
  // second frees it and asks for a new one.
  vi.advanceTimersByTime(59_000)
  expect([sms.sendLabel.value, sms.sendClass.value]).toEqual(['1秒后重新获取', true])
  expect(host.renewPicture).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1000)
  expect([sms.sendLabel.value, sms.sendClass.value]).toEqual(['重新获取', false])
  // Further seconds must neither take the wait below 0 nor ask for a second picture.
  vi.advanceTimersByTime(5000)
  expect([sms.smsWait.value, host.renewPicture.mock.calls.length]).toEqual([0, 1])
  // The sent code had emptied this field, so it is filled again before the next try.
  host.fields.smsCaptcha = '8888'
  // A failed request starts no countdown, and the label goes back to its first wording rather than
  // the one for a repeat.
  vi.mocked(post).mockRejectedValue({ status: 429 })
  await sms.sendCode()
  expect([sms.sendLabel.value, sms.sendClass.value]).toEqual(['获取验证码', false])
})

test('a misread picture frees the button and brings another picture', async () => {
  const { host, sms } = open()
  // "captcha" is a bare result word without a message, so the person reads the general text. No
  // countdown begins, and the picture is renewed at once.
  vi.mocked(post).mockResolvedValue({ code: '0', result: 'captcha' })
  await sms.sendCode()
  expect(host.complain).toHaveBeenCalledExactlyOnceWith('发送失败')
  expect([sms.sendLabel.value, host.fields.smsCaptcha, host.renewPicture.mock.calls.length]).toEqual([
    '获取验证码',
    '',
    1
  ])
})

test('leaving the page ends the countdown', async () => {
  const { host, scope, sms } = open()
  vi.mocked(post).mockResolvedValue({ code: '1', result: 'Ok' })
  await sms.sendCode()
  // Once the scope is stopped, 90 seconds change nothing: the wait stays at 60 and no picture is
  // requested for a page that is gone.
  scope.stop()
  vi.advanceTimersByTime(90_000)
  expect([sms.smsWait.value, host.renewPicture.mock.calls.length]).toEqual([60, 0])
})
