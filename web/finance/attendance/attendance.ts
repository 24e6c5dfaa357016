import type { AttendanceRow } from '../../../contract'
import type { IconName } from '../../shared/kit/icons'

/** The codes of a day; any other one says that nothing was recorded. */
export const codes: { code: string; label: string; icon: IconName; tone: string }[] = [
  { code: '1', label: '出勤', icon: 'check', tone: 'there' },
  { code: '2', label: '请假', icon: 'edit', tone: 'leave' },
  { code: '3', label: '迟到', icon: 'close', tone: 'wrong' },
  { code: '4', label: '休息', icon: 'shop', tone: 'off' },
  { code: '5', label: '旷工', icon: 'warning', tone: 'wrong' }
]
export const codeOf = (code: string) => codes.find(each => each.code === code)

/** The days of a month ("YYYY-MM") with their weekdays. */
export function daysOf(month: string) {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const count = new Date(year, number, 0).getDate()
  return Array.from({ length: count }, (_, index) => ({
    day: index + 1,
    weekday: `周${'日一二三四五六'[new Date(year, number - 1, index + 1).getDay()]}`
  }))
}

/** The codes of somebody's days, by the number of the day. */
type Days = Record<number, string>
export const daysIn = ({ AContent }: Pick<AttendanceRow, 'AContent'>): Days =>
  AContent ? Object.fromEntries(AContent.split(',').map((code, index) => [index + 1, code])) : {}

/** The rows that have changed, whole, with their days counted anew. */
export const changedRows = (rows: readonly AttendanceRow[], typed: Record<number, Days>) =>
  rows.flatMap(row => {
    const AContentcopy = Object.values(typed[row.MasterID] ?? {})
    const AContent = AContentcopy.join(',')
    if (AContent === (row.AContent || '')) return []
    const count = (code: string) => AContentcopy.filter(day => day === code).length
    const counts = { Aday: count('1'), Bday: count('2'), Cday: count('3'), Dday: count('4'), Eday: count('5') }
    return [{ ...row, ...counts, AContent, AContentcopy }]
  })
