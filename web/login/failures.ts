import type { LoginRefusal } from '../../contract'
import type { RequestFailure } from '../core/requests'

/** The two ways in. */
export type Road = 'password' | 'sms'

type Code = LoginRefusal['SessionKey']

const texts: Partial<Record<Code, string>> = {
  '2': '系统异常，请稍后再试',
  '3': '获取公司信息失败',
  '4': '获取总店信息失败',
  '5': '获取分店信息失败',
  '6': '图形验证码不正确',
  '7': '请先获取验证码',
  '8': '请填写完整信息',
  '9': '请15分钟后再试',
  '11': '未知设备'
}

/** A refusal carries a result code where a login has its token. */
export const isRefusal = (answer: { SessionKey?: string }): answer is LoginRefusal =>
  /^(\d|11)$/.test(answer.SessionKey ?? '')

export function loginFailMessage({ SessionKey, message }: LoginRefusal, road: Road) {
  const wrong = SessionKey === '0' || SessionKey === '1'
  // which of the two was wrong is nobody's business
  if (message) return SessionKey === '0' && road === 'password' ? '账号或密码不正确' : message
  if (wrong) return road === 'sms' ? '短信验证码不正确' : '账号或密码不正确'
  return texts[SessionKey]!
}

/** The account rests for a while: such a refusal counts nothing, and no picture helps. */
export const isResting = (refusal: LoginRefusal, road: Road) =>
  /请\d+(分钟|小时)后再试/.test(loginFailMessage(refusal, road))

/** The failed logins after this one; from 5 on a picture is asked for. */
export function failuresAfter(count: number, refusal: LoginRefusal, road: Road) {
  const { SessionKey, AdvanceTime } = refusal
  if (isResting(refusal, road)) return count
  if (SessionKey === '0' || SessionKey === '1' || (SessionKey === '6' && road === 'password')) count++
  return SessionKey !== '9' && Number(AdvanceTime) >= 5 ? Math.max(count, 5) : count
}

interface SmsAnswer {
  result?: unknown
  message?: string
}

/** Why no code was sent, when the server answers. */
export function smsFailMessage({ result, message }: SmsAnswer) {
  if (message) return message
  if (result === 'rate') return '请1分钟后再试'
  const silent = ['captcha', 'nouser', 'nophone', 'fail']
  return typeof result === 'string' && result && !silent.includes(result) ? result : '发送失败'
}

/** Why no code was sent, when the request failed. */
export function smsRefusedMessage({ status, body }: Pick<RequestFailure, 'status' | 'body'>) {
  if (status !== 429) return '发送失败，请重试'
  const { message, result } = (typeof body === 'object' && body ? body : {}) as SmsAnswer
  const text = message || result
  return typeof text === 'string' && /分钟|小时/.test(text) ? text : '请1分钟后再试'
}

const resetTexts: Record<string, string> = {
  '0': '验证码错误或已过期',
  '1': '不存在此用户！',
  '2': '系统异常！',
  '6': '短信验证码验证频繁，请1个小时后再试！',
  '7': '请发送验证码！'
}

/** Why the new password was not saved; empty when it was. */
export function resetFailMessage({ SessionKey, message }: { SessionKey?: string; message?: string }) {
  if (message && SessionKey !== '8') return message
  return SessionKey === undefined ? '系统异常！' : (resetTexts[SessionKey] ?? '')
}
