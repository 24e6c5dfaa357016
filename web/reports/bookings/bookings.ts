import type { BookingCounts } from '../../../contract'
import type { LineChart } from '../../core/chartKinds'
import { summed } from '../../core/money'
import type { Column } from '../../shared/list/columns'
import { grouped } from '../../shared/list/groups'
import { periodOf, periodsOf, valuesAt, type Span } from '../../shared/report/periods'

/** The bookings of one period, with whose they are. */
type PeriodRow = BookingCounts & { dt: string }

export const counts = [
  { field: 'totalcount', label: '预订总次数', form: 'count' },
  { field: 'kdcount', label: '已开单', form: 'count' },
  { field: 'cancelcount', label: '已取消', form: 'count' },
  { field: 'inbookcount', label: '预订中', form: 'count' }
] as const satisfies Column<BookingCounts>[]

export const sumOf = (rows: readonly BookingCounts[], field: keyof BookingCounts) =>
  summed(...rows.map(row => row[field]))

const groupsOf = <Row>(rows: readonly Row[], key: keyof Row) => [...grouped(rows, row => row[key]).values()]

/** One line for each room or person with all of its bookings, and under it those of each period. */
export const bookedLines = <Row extends PeriodRow>(rows: readonly Row[], key: keyof Row, { kind }: Span) =>
  groupsOf(rows, key).map(parts => {
    const line = { ...parts[0]!, dt: '' }
    for (const { field } of counts) line[field] = sumOf(parts, field)
    return { line, parts: parts.map(part => ({ ...part, dt: periodOf(part.dt, kind) })) }
  })

/** The bookings of each room or person in every period of the range. */
export const courseOf = <Row extends PeriodRow>(
  rows: readonly Row[],
  key: keyof Row,
  name: keyof Row,
  span: Span
): Pick<LineChart, 'periods' | 'lines'> => ({
  periods: periodsOf(span),
  lines: groupsOf(rows, key).map(own => ({
    name: String(own[0]![name] ?? ''),
    values: valuesAt(
      span,
      own.map(({ dt, totalcount }) => [dt, totalcount] as const)
    )
  }))
})
