/*
 * Answers the requests about wages and attendance. Wages are guarded twice by mayPay, by a right
 * and by being among the approvers, while attendance takes just its own right. Months are worked
 * out one at a time, and a longer range is put together from them.
 */
import type { SalaryRow, WagesEndpoints } from '../../../contract'
import { approvers } from '../books/staff'
import { grouped, total } from '../books/sums'
import {
  attendanceIn,
  changeWages,
  commissionsIn,
  monthsOf,
  salarySettings,
  setAttendance,
  setSalaries,
  wagesIn,
  wageSums
} from '../books/wages'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, refuse, type Visit } from '../visit'
import type { Answers } from './types'

/** Whoever has the right may open the page; wages are shown only to those who run the shop. */
function mayPay(visit: Visit) {
  const { shop, operator } = needs(visit, '员工薪资', '薪资考勤设置')
  // operator is compared by identity, so it has to be the same object that approvers returns, not
  // a copy.
  if (!approvers(shop).includes(operator)) refuse('仅经理和老板可以查看和调整薪资')
  return shop
}

/**
 * The same month is both start and end of the range, and flatMap gives empty lists if monthsOf
 * finds no period.
 */
const thisMonth = (shop: Shop, month: string) => {
  const periods = monthsOf(shop, month, month)
  return {
    salary: periods.flatMap(period => wagesIn(shop, period)),
    commission: periods.flatMap(period => commissionsIn(shop, period))
  }
}

export const wagesAnswers: Answers<WagesEndpoints> = {
  'Salary/GetSalaryListForMonth': ({ sdt }, visit) => done(thisMonth(mayPay(visit), sdt)),
  'Salary/GetSalaryList': ({ sdt, edt }, visit) => {
    const shop = mayPay(visit)
    // A missing end is passed on as an empty text. The label of a month then serves as the month
    // to ask for.
    const months = monthsOf(shop, sdt ?? '', edt ?? '').map(({ label }) => thisMonth(shop, label))
    const rows = months.flatMap(({ salary }) => salary)
    return done({
      salary: grouped(rows, ({ MasterID }) => MasterID).map(([MasterID, own]): SalaryRow => {
        // Name and role come from the person's last row, so a role changed within the range shows
        // as it was in the last month listed. A group has at least one row.
        const { MasterName, RoleName } = own.at(-1)!
        return { MasterID, MasterName, RoleName, Aday: total(own, ({ Aday }) => Aday), ...wageSums(own) }
      }),
      commission: months.flatMap(({ commission }) => commission)
    })
  },
  'Salary/UpdateSalaryList': ({ _list }, visit) => {
    mayPay(visit)
    // Comes after mayPay, so nothing is written if that throws. The answer is the number of
    // entries sent.
    changeWages(visit, _list)
    return done(_list.length)
  },
  'Salary/GetSalarySetList': (_ask, visit) => {
    mayPay(visit)
    return done(salarySettings(visit))
  },
  'Salary/UpdateSalary': ({ _list }, visit) => {
    mayPay(visit)
    setSalaries(visit, _list)
    return done(_list.length)
  },

  'AttendanceSheet/AttendanceSheetTable': ({ dt }, visit) => {
    const { shop } = needs(visit, '员工考勤')
    // Cuts a date down to its month: 2024-05-17 becomes 2024-05.
    return done(attendanceIn(shop, dt.slice(0, 7)))
  },
  'AttendanceSheet/UpdateAttendanceSheet': ({ _list }, visit) => {
    const { shop } = needs(visit, '员工考勤')
    setAttendance(shop, _list)
    return done(_list.length)
  }
}
