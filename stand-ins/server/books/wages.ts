import type { AttendanceRow, SalarySetting, StaffWages, WageFigures } from '../../../contract'
import { dayText } from '../clock'
import { company, kept, nextId, type Shop, type Staff } from '../company'
import { refuse, type Deed } from '../visit'
import { earnings } from './commissions'
import { cents } from './fees'
import { log } from './log'
import type { Period } from './periods'
import { roleAt } from './staff'
import { total } from './sums'
import { businessPeriods } from './turnover'

/** Who was there, and what everybody is paid, month by month ("YYYY-MM"). */

/** One month of one of the staff. */
interface Month {
  readonly Id: number
  readonly month: string
  readonly staff: Staff
  /** A code for each day: 1 there, 2 on leave, 3 late, 4 day off, 5 missing, 0 not recorded. */
  days: string[]
  /** What was changed by hand; the rest follows from settings and attendance. */
  changed: Partial<WageFigures>
}

/** What a month begins with. Another setting holds from its own month on: what was paid before stays. */
interface Setting extends Pick<SalarySetting, 'Dixin' | 'Quanqin' | 'Quanqinjiang'> {
  since: string
}

/** What is paid, then what is taken off. */
const paid = {
  Dixin: '底薪',
  Fullattendance: '全勤',
  Bonus: '奖金',
  PerformanceAward: '业绩奖',
  Subsidy: '补贴'
} as const
const takenOff = { Socialsecurity: '社保', Accommodation: '住宿', Publiccompensation: '公赔', Fine: '罚款' } as const
const names: Record<keyof WageFigures, string> = { ...paid, ...takenOff }
const wageFields = Object.keys(names) as (keyof WageFigures)[]
const nothing = Object.fromEntries(wageFields.map(field => [field, 0])) as unknown as WageFigures

const basePay: Record<string, number> = { 收银员: 4500, 经理: 7500, 茶艺师: 5200, 分店店长: 7800, 仓库管理员: 5000 }

const book = kept(() => ({ months: new Map<string, Month>(), settings: new Map<Staff, Setting[]>() }))

const monthText = (date: Date) => dayText(date).slice(0, 7)
const daysIn = (month: string) => new Date(Number(month.slice(0, 4)), Number(month.slice(5, 7)), 0).getDate()

/** Whoever worked here then: those who have left since stay in their months. */
const staffIn = (shop: Shop, month: string) =>
  company.staff.filter(
    ({ shops, created, left }) =>
      shops.includes(shop.id) && monthText(created) <= month && (!left || monthText(left) >= month)
  )

function monthOf(shop: Shop, month: string, staff: Staff): Month {
  const { months } = book(shop)
  const key = `${month} ${staff.Id}`
  const days = Array.from({ length: daysIn(month) }, () => '0')
  const known = months.get(key) ?? { Id: nextId(), month, staff, days, changed: {} }
  months.set(key, known)
  return known
}
const monthsIn = (shop: Shop, month: string) => staffIn(shop, month).map(staff => monthOf(shop, month, staff))

const monthWith = (shop: Shop, id: number) =>
  [...book(shop).months.values()].find(({ Id }) => Id === Number(id)) ?? refuse('该记录不存在，请刷新')

/** Whoever works in several shops is paid in the first. */
const firstSetting = (shop: Shop, staff: Staff): Setting => ({
  since: '',
  Dixin: staff.shops[0] === shop.id ? (staff.role ? (basePay[staff.role.RoleName] ?? 0) : 3800) : 0,
  Quanqin: 26,
  Quanqinjiang: staff.shops[0] === shop.id && staff.role?.Id !== 1 ? 200 : 0
})
/** Another role changes nothing of them. */
function settingsOf(shop: Shop, staff: Staff) {
  const { settings } = book(shop)
  const known = settings.get(staff) ?? [firstSetting(shop, staff)]
  settings.set(staff, known)
  return known
}

export const salarySettings = ({ shop, at }: Deed): SalarySetting[] =>
  staffIn(shop, monthText(at))
    .filter(({ hasLeft }) => !hasLeft)
    .map(staff => {
      const { since: _since, ...setting } = settingsOf(shop, staff).at(-1)!
      return { MasterID: staff.Id, MasterName: staff.MasterName, ...setting }
    })

export function setSalaries({ shop, at }: Deed, list: SalarySetting[]) {
  for (const { MasterID, Dixin, Quanqin, Quanqinjiang } of list) {
    const staff = company.staff.find(({ Id }) => Id === Number(MasterID)) ?? refuse('该员工已经被删除，请刷新')
    const since = monthText(at)
    const setting = { since, Dixin: amount(Dixin), Quanqin: Number(Quanqin), Quanqinjiang: amount(Quanqinjiang) }
    const before = settingsOf(shop, staff).filter(each => each.since !== since)
    book(shop).settings.set(staff, [...before, setting])
  }
}

/** A sum that was typed. */
const amount = (typed: number | string) => {
  const value = cents(Number(typed) || 0)
  return value < 0 ? refuse('金额不能小于0') : value
}

const daysWith = ({ days }: Month, code: string) => days.filter(day => day === code).length

function wagesOf(shop: Shop, month: Month): WageFigures {
  const settings = settingsOf(shop, month.staff)
  const { Dixin, Quanqin, Quanqinjiang } = settings.findLast(({ since }) => since <= month.month) ?? settings[0]!
  const Fullattendance = daysWith(month, '1') >= Quanqin ? Quanqinjiang : 0
  return { ...nothing, Dixin, Fullattendance, ...month.changed }
}

/** What everybody is paid for a month, but for commissions. */
export const wagesIn = (shop: Shop, { label, to }: Period): (StaffWages & { Id: number })[] =>
  monthsIn(shop, label).map(month => ({
    Id: month.Id,
    MasterID: month.staff.Id,
    MasterName: month.staff.MasterName,
    RoleName: roleAt(month.staff, to)?.RoleName ?? '服务员',
    Aday: daysWith(month, '1'),
    ...wagesOf(shop, month)
  }))

/** The months of the business, from this one through that one. */
export const monthsOf = (shop: Shop, first: string, last: string) =>
  // no day of the last one comes after this
  businessPeriods(shop, { dt: `${first}-01`, ed: `${last}-32`, rpttype: 1 })

/** What the staff earned in a month, one line for each who is paid for it. */
export function commissionsIn(shop: Shop, period: Period) {
  const earned = earnings(shop, period)
  return staffIn(shop, period.label).flatMap(({ Id: MasterID }) => {
    const own = earned.find(row => row.MasterID === MasterID)
    return own ? [{ MasterID, CommisstionMoney: own.CommisstionMoney, Ygmoney: own.Ygmoney }] : []
  })
}

/** All that is paid for these figures and commissions. */
export const netPay = (
  wages: readonly WageFigures[],
  commissions: readonly { CommisstionMoney: number; Ygmoney: number }[]
) =>
  cents(
    total(wages, row => total(wageFields, field => (field in paid ? row[field] : -row[field]))) +
      total(commissions, ({ CommisstionMoney, Ygmoney }) => CommisstionMoney + Ygmoney)
  )

/** Changes what somebody is paid for a month, and writes down what it was. */
export function changeWages(deed: Deed, list: (WageFigures & { Id: number })[]) {
  const { shop } = deed
  const changes = list.map(({ Id, ...typed }) => {
    const month = monthWith(shop, Id)
    const before = wagesOf(shop, month)
    // what stays as it is goes on following settings and attendance
    const changed = wageFields.filter(field => amount(typed[field]) !== before[field])
    return { month, before, changed, now: Object.fromEntries(changed.map(field => [field, amount(typed[field])])) }
  })
  for (const { month, now } of changes) month.changed = { ...month.changed, ...now }
  const months = new Set(changes.map(({ month }) => month.month))
  const earned = new Map(
    [...months].map(month => [month, monthsOf(shop, month, month).flatMap(period => commissionsIn(shop, period))])
  )
  for (const { month, before, changed } of changes) {
    if (!changed.length) continue
    const after = wagesOf(shop, month)
    const own = earned.get(month.month)!.filter(({ MasterID }) => MasterID === month.staff.Id)
    log(deed, '薪资表调整', {
      BillCode: month.month,
      RoomName: month.staff.MasterName,
      Total: netPay([after], own),
      Memo: changed.map(field => `${names[field]}${before[field]}元改为${after[field]}元`).join('，')
    })
  }
}

export const attendanceIn = (shop: Shop, month: string): AttendanceRow[] =>
  monthsIn(shop, month).map(each => {
    const [Aday, Bday, Cday, Dday, Eday] = ['1', '2', '3', '4', '5'].map(code => daysWith(each, code)) as [
      number,
      number,
      number,
      number,
      number
    ]
    const { Id, staff, days } = each
    const { Id: MasterID, MasterName } = staff
    return { Id, MasterID, MasterName, AContent: days.join(','), Aday, Bday, Cday, Dday, Eday, Remark: '' }
  })

export function setAttendance(shop: Shop, rows: { Id: number; AContent: string }[]) {
  const found = rows.map(({ Id, AContent }) => {
    const month = monthWith(shop, Id)
    const days = AContent.split(',')
    return days.length === month.days.length ? { month, days } : refuse('考勤天数不正确，请刷新')
  })
  for (const { month, days } of found) month.days = days
}

/** Marks one day of everybody who works here. */
export function markDay({ shop, at }: Deed, codeOf: (staff: Staff) => string) {
  for (const month of monthsIn(shop, monthText(at))) month.days[at.getDate() - 1] = codeOf(month.staff)
}

/** The same of whole months, each figure summed. */
export const wageSums = (rows: readonly WageFigures[]): WageFigures =>
  Object.fromEntries(wageFields.map(field => [field, total(rows, row => row[field])])) as unknown as WageFigures
