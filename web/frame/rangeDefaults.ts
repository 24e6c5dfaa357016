import { addDate, formatDate } from '../core/dates'

/** The range that reports and lists begin with: the last seven days, the last six years, the months of this year. */
export function rangeDefaults(today: Date) {
  const year = today.getFullYear()
  return {
    sdt: addDate(new Date(today), -6),
    edt: formatDate('YYYY-mm-dd', today),
    syear: String(year - 5),
    eyear: String(year),
    smonth: `${year}-01`,
    emonth: `${year}-12`
  }
}
