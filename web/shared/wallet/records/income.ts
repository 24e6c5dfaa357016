import { computed, type Ref } from 'vue'
import type { IncomePage, IncomeRow } from '../../../../contract'
import { dayAfterRange, type RangeKind } from '../../../core/dates'
import { lastWeek } from '../../kit/dayRange'
import type { Column } from '../../list/columns'

interface Range {
  start: string
  end: string
}

const lengths = [10, 7, 4]

/**
 * The range that a new kind begins with: as it was, cut to months or years. Where it is too short for that, this week's;
 * one that nobody has chosen yet stays empty, but for days.
 */
export function rangeFor(kind: RangeKind, range: Range): Range {
  const length = lengths[kind]!
  if (kind !== 0 && !range.start && !range.end) return { start: '', end: '' }
  const { start, end } = kind === 0 || range.start.length < length ? lastWeek() : range
  return { start: start.slice(0, length), end: end.slice(0, length) }
}

/** The kind of a range for `RangeFields.vue`: another one takes the range along. */
export const kindOf = (range: Range, kind: Ref<RangeKind>) =>
  computed({
    get: () => kind.value,
    set(chosen) {
      kind.value = chosen
      Object.assign(range, rangeFor(chosen, range))
    }
  })

/** What is asked for a range of days, months or years: its first day, and the first day after it. */
export function askedIncome({ start, end }: Range, rpttype: RangeKind) {
  const firstDay = (text: string) => text + ['', '-01', '-01-01'][rpttype]!
  return { sdt: firstDay(start), edt: dayAfterRange(firstDay(end), rpttype), rpttype }
}

/** A page of the income as lists read one, with what the whole range comes to. */
export function incomePage(result: readonly IncomeRow[] | IncomePage | null) {
  const { ds1, ds, ds2 } = (result ?? {}) as Partial<IncomePage>
  return { data: ds1 ?? [], recordcount: ds?.[0]?.Column1 ?? 0, sums: ds2?.[0] }
}

type Way = 'wx' | 'zfb' | 'zxzf' | 'hj'

export function incomeTotal(rows: readonly IncomeRow[], way: Way, unit = '') {
  const amounts = rows.map(row => Number(row[way] ?? NaN)).filter(amount => !isNaN(amount))
  if (!amounts.length) return 'N/A'
  return amounts.reduce((total, amount) => total + amount, 0).toFixed(2) + unit
}

/** The columns of the income; the sums of some of them name their unit. */
export const incomeColumns = (withUnit: readonly Way[] = []): Column<IncomeRow>[] => {
  const amount = (field: Way, label: string): Column<IncomeRow> => ({
    field,
    label,
    form: 'money',
    total: rows => incomeTotal(rows, field, withUnit.includes(field) ? ' 元' : '')
  })
  return [
    { field: 'dtstr', label: '时间' },
    amount('wx', '微信'),
    amount('zfb', '支付宝'),
    amount('zxzf', '在线支付'),
    amount('hj', '合计')
  ]
}
