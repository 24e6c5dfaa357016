import type { Envelope } from './base'
import type { StaffCommission, StaffWages, WageFigures } from './finance'

/** Who was there, and what everybody is paid. Only whoever runs the shop sees wages. */

/** Somebody's pay for one month, with the number of its record; several months together have none. */
export interface SalaryRow extends StaffWages {
  Id?: number
}
export interface Salaries {
  salary: SalaryRow[]
  commission: StaffCommission[]
}

/** What a month begins with, until it is changed there. */
export interface SalarySetting {
  MasterID: number
  MasterName: string
  Dixin: number
  /** Days that bring the bonus for full attendance, and that bonus. */
  Quanqin: number
  Quanqinjiang: number
}

/** 1 there, 2 on leave, 3 late, 4 day off, 5 missing; anything else: not recorded. */
export interface AttendanceRow {
  /** Of this person and month. */
  Id: number
  MasterID: number
  MasterName: string
  /** The codes of all days, joined by ",". */
  AContent: string
  /** Days with each code, from 1 to 5. */
  Aday: number
  Bday: number
  Cday: number
  Dday: number
  Eday: number
  Remark: string
}

export interface WagesEndpoints {
  'Salary/GetSalaryListForMonth': { ask: { sdt: string }; answer: Envelope<Salaries> }
  /** From the first month through the last. */
  'Salary/GetSalaryList': { ask: { sdt: string | null; edt: string | null }; answer: Envelope<Salaries> }
  'Salary/UpdateSalaryList': { ask: { _list: (WageFigures & { Id: number })[] }; answer: Envelope<number> }
  'Salary/GetSalarySetList': { ask: Record<string, never>; answer: Envelope<SalarySetting[]> }
  'Salary/UpdateSalary': { ask: { _list: SalarySetting[] }; answer: Envelope<number> }

  /** `dt` is the first day of the month. */
  'AttendanceSheet/AttendanceSheetTable': { ask: { dt: string }; answer: Envelope<AttendanceRow[]> }
  'AttendanceSheet/UpdateAttendanceSheet': {
    ask: { _list: (AttendanceRow & { AContentcopy: string[] })[] }
    answer: Envelope<number>
  }
}
