import type { LoginAnswer, PermissionTree } from '../../contract'
import { readCookie, writeCookie } from './cookies'
import { jsonText } from './json'
import { root } from './root'
import { keepHere, KEPT } from './workstation'

/** What a login leaves in the window's session storage, under the server's own names. */
type SessionKey =
  | 'SessionKey'
  | 'UserInfo'
  | 'MasterName'
  | 'RoleName'
  | 'isJiaoBan'
  | 'isware'
  | 'ShopName'
  | 'ShopAddress'
  | 'PrintMobile'
  | 'LinkMobile'
  | 'isDuty'
  | 'AdvanceTime'
  | 'DutyStarttime'
  | 'DutyEndtime'
  | 'Brand'
  | 'Classify'
  | 'IsMasterShop'
  | 'Isjingmo'
  | 'Irounding'
  | 'CompTel'
  | 'IshaveLklPay'
  | 'IsScancode'
  | 'videoFlag'
  | 'Isgiftmember'
  | 'musicetop_up'
  | 'LOGIN_USER_BUTTON_AUTH'
  | 'stafflist'
  | 'tab'
  | 'tab2'
  | 'ql-announce-seen'
  | 'ql-told-unprinted'
  | 'ql-kitchen'
  | 'GetPrintBy'
  | 'GetTypes'
  | 'couplist'
  | 'memlevels'
  | 'onlineswitch'

export const session = {
  /** The value as text; empty when there is none. */
  get: (key: SessionKey) => sessionStorage.getItem(key) ?? '',
  set: (key: SessionKey, value: unknown) => sessionStorage.setItem(key, String(value ?? ''))
}

/**
 * The master switch of all sounds: "1" or "0". It is this window's own: in another one somebody may have logged out, or
 * work for another shop.
 */
export const soundSwitch = () => session.get('musicetop_up') || localStorage.getItem('musicetop_up')

/** The operator, read from the fields of `UserInfo`. */
export function operator() {
  const fields = session.get('UserInfo').split('|')
  const whole = (position: number) => Number.parseInt(fields[position] ?? '', 10) || 0
  return { staffId: whole(0), shopId: whole(1), companyId: whole(2), roleId: fields[3] ?? '' }
}

/** Who runs the floor needs nobody's approval code. */
export const floorLead = () => operator().roleId === '1' || ['经理', '超级管理员'].includes(session.get('RoleName'))

/** What pages keep of a shop for the rest of a session. */
const shopsOwn = [
  'GetPrintBy',
  'GetTypes',
  'couplist',
  'memlevels',
  'onlineswitch',
  'stafflist',
  'ql-told-unprinted',
  'ql-kitchen'
]

/**
 * Writes the answer of a login or of a shop switch. What was kept of another shop goes: an answer that came after a
 * logout may have left some. A switch keeps the two settings of scanning, which its answer does not carry, and reads a
 * 0 as off.
 */
export function writeSession(answer: LoginAnswer, from: 'login' | 'switch') {
  for (const key of shopsOwn) sessionStorage.removeItem(key)
  const user = answer.LogonUser
  const record: Partial<Record<SessionKey, unknown>> = {
    SessionKey: answer.SessionKey,
    UserInfo: answer.ckdata,
    MasterName: user.TrueName,
    RoleName: user.RoleName,
    isJiaoBan: user.isJieBan,
    isware: answer.isware,
    ShopName: answer.ShopName,
    ShopAddress: answer.ShopAddress,
    PrintMobile: answer.PrintMobile,
    LinkMobile: answer.LinkMobile,
    isDuty: answer.isDuty,
    AdvanceTime: answer.AdvanceTime,
    DutyStarttime: answer.DutyStarttime,
    DutyEndtime: answer.DutyEndtime,
    Brand: answer.Brand,
    Classify: answer.Classify,
    IsMasterShop: answer.IsMasterShop,
    Isjingmo: answer.Isjingmo,
    Irounding: answer.Irounding,
    CompTel: answer.CompTel
  }
  const off = (value: unknown) => value === false || (from === 'switch' && Number(value) === 0)
  if (from === 'login') Object.assign(record, { IshaveLklPay: answer.IshaveLklPay, IsScancode: answer.IsScancode })
  record.videoFlag = off(answer.videoFlag) ? '0' : '1'
  record.Isgiftmember = off(answer.Isgiftmember) ? '0' : '1'
  record.musicetop_up = off(answer.IsMessage) ? '0' : '1'
  for (const [key, value] of Object.entries(record)) session.set(key as SessionKey, value)
  keepHere('musicetop_up', record.musicetop_up as string)
  // other pages of the same server read it; it ends with the session
  writeCookie('tokendata', answer.SessionKey)
}

/** The operator's rights, as text for the next page load and parsed for this one. */
export function writePermissions(text: string) {
  session.set('LOGIN_USER_BUTTON_AUTH', text)
  root.PermissionArray = jsonText<PermissionTree>(text, [])
}

/** The settings of a workstation that outlive every session. */
const survivesSessionEnd = (key: string) =>
  key === 'theme' || key === 'ql-scan-gun' || key.startsWith('ql-announce-mute:') || key.startsWith(KEPT)

/**
 * Leaves nothing of a session on the workstation but the settings that outlive it. Somebody may have logged in in another
 * window since: then they are that one's.
 */
export function clearSession(token = session.get('SessionKey')) {
  sessionStorage.clear()
  const latest = readCookie('tokendata')
  if (token && latest && latest !== token) return
  for (const key of Object.keys(localStorage)) if (!survivesSessionEnd(key)) localStorage.removeItem(key)
  writeCookie('tokendata', '', -1)
}
