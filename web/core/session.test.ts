// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { LoginAnswer } from '../../contract'
import { clearSession, floorLead, operator, session, soundSwitch, writeSession } from './session'

/**
 * The defaults mix the two spellings of off: `Isgiftmember` is false, while `videoFlag` and
 * `IsMessage` are the number 0, which only a shop switch reads as off. `RoleName` is left out on
 * purpose of no test, and `more` is spread last so that a test's own values win.
 */
const answer = (more: Partial<LoginAnswer> = {}) =>
  ({
    SessionKey: 'token',
    ckdata: '12|3|7|1|沈岚|',
    LogonUser: { TrueName: '沈岚', isJieBan: 1 },
    IshaveLklPay: true,
    IsScancode: false,
    videoFlag: 0,
    Isgiftmember: false,
    IsMessage: 0,
    ...more
  }) as LoginAnswer

beforeEach(() => {
  sessionStorage.clear()
  localStorage.clear()
})

it('a login keeps what the server said, and nothing of a shop before it', () => {
  session.set('GetPrintBy', 'of another shop')
  writeSession(answer(), 'login')
  expect(operator()).toEqual({ staffId: 12, shopId: 3, companyId: 7, roleId: '1' })
  // The missing `RoleName` is kept as an empty text. A 0 in `videoFlag` counts as on after a
  // login, hence "1"; only the false of `Isgiftmember` gives "0".
  expect(['RoleName', 'IsScancode', 'videoFlag', 'Isgiftmember'].map(key => sessionStorage.getItem(key))).toEqual([
    '',
    'false',
    '1',
    '0'
  ])
  expect(localStorage.getItem('musicetop_up')).toBe('1')
  expect(session.get('GetPrintBy')).toBe('')
})

it('a shop switch reads 0 as off and keeps the settings of scanning', () => {
  writeSession(answer(), 'login')
  // Both settings of scanning are the opposite of the login's, so the old values below show that
  // the switch did not write them.
  writeSession(answer({ IshaveLklPay: false, IsScancode: true }), 'switch')
  expect(['IshaveLklPay', 'IsScancode', 'videoFlag'].map(key => sessionStorage.getItem(key))).toEqual([
    'true',
    'false',
    '0'
  ])
  expect(localStorage.getItem('musicetop_up')).toBe('0')
})

it('the end of a session leaves the settings of the workstation', () => {
  writeSession(answer(), 'login')
  const kept = { theme: 'custom-coffee', 'ql-scan-gun': '{}', 'ql-announce-mute:12': '[1]' }
  for (const [key, value] of Object.entries({ ...kept, 'ql-voice-call': '{}', roomDatas: '[]' })) {
    localStorage.setItem(key, value)
  }
  clearSession()
  expect(sessionStorage.length).toBe(0)
  // Compared as a whole, so a key wrongly kept fails the test as well as one wrongly removed.
  expect(Object.fromEntries(Object.keys(localStorage).map(key => [key, localStorage.getItem(key)]))).toEqual(kept)
  expect(document.cookie).not.toContain('tokendata')
})

it('the end of a session takes nothing from a window that has logged in since', () => {
  writeSession(answer(), 'login')
  const here = session.get('SessionKey')
  // Both windows share one session storage here. The second login replaces token and cookie;
  // putting the first token back afterwards plays the older window, whose token no longer matches
  // the cookie.
  writeSession(answer({ SessionKey: 'of the other window' }), 'login')
  session.set('SessionKey', here)
  clearSession()
  expect([sessionStorage.length, localStorage.getItem('musicetop_up')]).toEqual([0, '1'])
  expect(document.cookie).toContain('tokendata')
})

it('a full storage keeps nobody from logging in', () => {
  // The spy sits on the prototype and so catches both storages; `this` tells them apart. The
  // session's part is written as a property, because calling `setItem` here would end in the mock
  // again.
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    if (this === localStorage) throw new DOMException('', 'QuotaExceededError')
    this[key] = value
  })
  writeSession(answer(), 'login')
  full.mockRestore()
  expect(operator().staffId).toBe(12)
})

// Role 1 leads without any name; another role leads only by one of the listed names, and 店长 is not
// among them.
it.each([
  ['1', '', true],
  ['2', '经理', true],
  ['2', '店长', false]
])('role %s "%s" leads the floor: %s', (role, name, leads) => {
  session.set('UserInfo', `1|3|7|${role}`)
  session.set('RoleName', name)
  expect(floorLead()).toBe(leads)
})

it('a window keeps its own sounds when another one logs out, or works for a shop without', () => {
  writeSession(answer({ IsMessage: true }), 'login')
  // Stands for a write by another window. The session's own "1" is asked first, so neither this
  // "0" nor an emptied local storage changes the answer.
  localStorage.setItem('musicetop_up', '0')
  expect(soundSwitch()).toBe('1')
  localStorage.clear()
  expect(soundSwitch()).toBe('1')
})
