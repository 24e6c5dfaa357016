import { minutesLater, now } from '../clock'
import { company, keptTogether } from '../company'

/** How often logins have failed, and when an account got its last SMS code. */
const attempts = keptTogether(() => ({
  failures: new Map<string, { count: number; until?: Date }>(),
  lastSms: new Map<string, Date>()
}))
const book = () => attempts(company.shops[0]!)

/** Minutes in which an account rests that has failed too often. */
export const REST_MINUTES = 15

/** Waiters have no role and never log in. */
export const staffBy = (name: string) =>
  company.staff.find(({ account, Mobile, role, hasLeft }) => role && !hasLeft && [account, Mobile].includes(name))

/** An account has one count, whether it is named by its account or by its mobile number. */
const keyOf = (name: string) => staffBy(name)?.account ?? name

/** So often a login has failed; it begins anew when the account's rest is over. */
export function failuresOf(name: string) {
  const failed = book().failures.get(keyOf(name))
  return failed && !(failed.until && failed.until <= now()) ? failed.count : 0
}

export function countFailure(name: string) {
  const count = failuresOf(name) + 1
  book().failures.set(keyOf(name), { count, until: count >= 10 ? minutesLater(now(), REST_MINUTES) : undefined })
  return count
}

export const forgetFailures = (name: string) => void book().failures.delete(keyOf(name))

/** Notes that an SMS code goes out. False: the last one went within a minute. */
export function sendSms(name: string) {
  const last = book().lastSms.get(keyOf(name))
  if (last && minutesLater(last, 1) > now()) return false
  book().lastSms.set(keyOf(name), now())
  return true
}
