/*
 * Signs staff in, by password or by text message, and handles what happens before a session
 * exists. byPassword and bySms each yield either the staff member or a refusal. That result then
 * goes to shopsOf, which lists the shops to choose from, or to enter, which opens the session for
 * the chosen shop. Both ways count failures in the logins book, and the number reached decides how
 * the next attempt is met.
 */
import type { LoginAnswer, LoginEndpoints, LoginRefusal } from '../../../contract'
import { countFailure, failuresOf, forgetFailures, REST_MINUTES, sendSms, staffBy } from '../books/logins'
import { smsCode } from '../books/smsCodes'
import { company, type Staff } from '../company'
import { openSession } from '../sessions'
import { done, HttpRefusal } from '../visit'
import type { Answers } from './types'

/** These are asked before there is a session. */
export const open = new Set<string>(
  [
    'Account/LoginList',
    'Account/LoginSmsList',
    'Account/Login',
    'Account/LoginSms',
    'Account/RndNum',
    'Account/RndNum?kind=sms',
    'Account/SendSmsCode',
    'Account/ChangePassword',
    'ServiceHook/PublicBrand'
  ].map(path => path.toLowerCase())
)

/**
 * Drawn into the picture and compared with what is typed, so both sides must use this one
 * constant.
 */
const pictureText = '8888'

/** The picture that a person reads the text from. */
const picture = () => {
  // Places the digits 24 apart: at x 16, 40, 64 and 88. Those at odd positions sit 4 lower and
  // tilt the other way.
  const digits = [...pictureText].map((digit, index) => {
    const x = 16 + index * 24
    return `<text x="${x}" y="${28 + (index % 2) * 4}" rotate="${index % 2 ? 8 : -8}">${digit}</text>`
  })
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="116" height="40"><rect width="116" height="40" fill="#f3ead9"/><path d="M0 30 Q30 4 60 22 T116 12" stroke="#c4a574" fill="none"/><g font-family="Georgia,serif" font-size="26" fill="#5a4632">${digits.join('')}</g></svg>`
  return done({ image: `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}` })
}

/**
 * AdvanceTime carries the number of failures, not a time.
 */
const resting = (AdvanceTime: number): LoginRefusal => ({
  SessionKey: '9',
  message: `请${REST_MINUTES}分钟后再试`,
  AdvanceTime
})

/** Counts a failure; after five the picture is asked for, after ten the account rests. */
function fail(name: string, SessionKey: LoginRefusal['SessionKey']): LoginRefusal {
  const count = countFailure(name)
  // The tenth failure itself already answers with the rest message, not with the key that the
  // caller passed.
  return count >= 10 ? resting(count) : { SessionKey, AdvanceTime: count }
}

function byPassword(ask: { UserName: string; Password: string; code: string }): Staff | LoginRefusal {
  // The count is read before the password is looked at, so from ten failures on even the right
  // password is turned away.
  const count = failuresOf(ask.UserName)
  if (count >= 10) return resting(count)
  // A wrong picture text returns here without adding to the count: at 5 failures it stays at 5.
  if (count >= 5 && ask.code !== pictureText) return { SessionKey: '6', AdvanceTime: count }
  const staff = staffBy(ask.UserName)
  return staff?.password === ask.Password ? staff : fail(ask.UserName, '0')
}

function bySms(ask: { Mobile: string; Code: string }): Staff | LoginRefusal {
  const count = failuresOf(ask.Mobile)
  if (count >= 10) return resting(count)
  const staff = staffBy(ask.Mobile)
  // Unlike the password way, this one tells an unknown number ('1') from a wrong code ('0'). Both
  // count as failures.
  return staff && ask.Code === smsCode ? staff : fail(ask.Mobile, staff ? '0' : '1')
}

/**
 * SessionKey is what marks a refusal, so a Staff object must not have a field of that name.
 * Refusals pass through unchanged.
 */
const shopsOf = (staff: Staff | LoginRefusal) =>
  'SessionKey' in staff
    ? staff
    : {
        complist: company.shops
          .filter(shop => staff.shops.includes(shop.id))
          .map(shop => ({ CompID: shop.id, CompName: shop.name }))
      }

function enter(staff: Staff | LoginRefusal, compid: number): LoginAnswer | LoginRefusal {
  if ('SessionKey' in staff) return staff
  // The shop must exist and also be one of this person's, since compid comes from the request.
  const shop = company.shops.find(shop => shop.id === compid && staff.shops.includes(shop.id))
  if (!shop) return { SessionKey: '5' }
  // The failures are cleared only once a shop is settled; merely listing the shops leaves the
  // count as it was.
  forgetFailures(staff.account)
  return openSession(staff, shop)
}

export const loginAnswers: Answers<LoginEndpoints> = {
  'Account/LoginList': ask => shopsOf(byPassword(ask)),
  'Account/LoginSmsList': ask => shopsOf(bySms(ask)),
  'Account/Login': ask => enter(byPassword(ask), ask.compid),
  'Account/LoginSms': ask => enter(bySms(ask), ask.compid),
  'Account/RndNum': picture,
  'Account/RndNum?kind=sms': picture,
  'Account/SendSmsCode': ({ Mobile, Captcha }) => {
    const staff = staffBy(Mobile)
    // The picture is judged first, so a wrong text gets the same answer whether or not the number
    // is known.
    if (Captcha !== pictureText) return { code: '0', result: 'captcha', message: '图形验证码不正确' }
    if (!staff) return { code: '0', result: 'nouser', message: '不存在此用户' }
    if (!sendSms(staff.account)) throw new HttpRefusal(429, { result: 'rate', message: '请1分钟后再试' })
    // Shows the first three and last four digits: 12345678901 becomes 123****8901.
    return { code: '1', result: 'Ok', maskedMobile: `${staff.Mobile.slice(0, 3)}****${staff.Mobile.slice(-4)}` }
  },
  'Account/ChangePassword': ({ Mobile, PasswordCode, NewPassword }) => {
    const staff = staffBy(Mobile)
    if (!staff) return { SessionKey: '1' }
    if (PasswordCode !== smsCode) return { SessionKey: '0' }
    if (!NewPassword) return { SessionKey: '2', message: '请输入新密码' }
    staff.password = NewPassword
    return { SessionKey: '8', message: '修改成功' }
  },
  'Setting/GetAllPermission': (_ask, { operator }) =>
    done([{ PermissionString: JSON.stringify(operator.role!.rights) }]),
  'ServiceHook/PublicBrand': () => done(null)
}
