import type { Right } from '../../../contract'
import { fullTime, shortDate } from '../../core/dates'
import { roundMoney, summed } from '../../core/money'
import type { Gap } from '../kit/pageList'

export type Tone = 'ok' | 'warn' | 'danger' | 'info' | 'accent'

/** The server's codes with their texts, in the order of a choice. One with a tone stands in a table as a state. */
export type Codes<Code = string | number> = readonly (readonly [code: Code, text: string, tone?: Tone])[]

type Form = 'money' | 'count' | 'cost' | 'day' | 'minute' | 'time'

/** What every table says of a column. */
interface AnyColumn<Row> {
  /** The field that is shown; a slot of this name draws its cells itself. */
  field: string
  label: string
  /** What is shown in place of the field itself. `place` counts the rows, or their groups, from 1. */
  value?: (row: Row, place: number) => unknown
  /** Figures stand to the right; costs keep all their decimals. Without a form the text stands as it came. */
  form?: Form | Codes
}

/** A column of a short table, see `PlainTable`. */
export interface PlainColumn<Row> extends AnyColumn<Row> {
  form?: Form
  /** Never broken, as times are: names of staff, and how long something took. */
  whole?: boolean
}

/** A column of a table of records. */
export interface Column<Row> extends AnyColumn<Row> {
  /** `actions` is no field, but a row's buttons. */
  field: (keyof Row & string) | 'actions'
  /** How its figures come about; a mark beside the label says it. */
  tip?: string
  /** In the line of totals: the sum of what the column shows, or a figure of its own. */
  total?: true | ((rows: readonly Row[]) => unknown)
  /** The least width. */
  width?: number
  /**
   * From here to the end the columns stay in sight when a wide table scrolls: what the list is read for. At its other end
   * the first column stays, and whatever says so: whom a row is about.
   */
  kept?: boolean | 'left'
  /** The heading over this column and its neighbours with the same one. */
  under?: string
  /** Stands once for all rows of a group. */
  shared?: boolean
  /** A press on its head sorts the shown rows. */
  sorts?: boolean
  /** Without this right the cells stay empty. */
  role?: Right
}

/** How a table of records is drawn. */
export interface TableLook<Row> {
  /** Rows with the same value here stand together and share the cells of the columns marked `shared`. */
  group?: keyof Row & string
  /** The field that tells the rows apart; `keepsTicks` needs it, and rows with `children`. */
  rowKey?: keyof Row & string
  /** What the line of totals is called. */
  totals?: string
  /** It stands under an empty table too. */
  alwaysTotals?: boolean
  /** Ticks outlive a change of page. */
  keepsTicks?: boolean
  /** Whether a row has a box to tick; all have one without it. A group has the box of its first row. */
  mayTick?: (row: Row) => boolean
  /** Rows that no longer count stand back. */
  pale?: (row: Row) => boolean
  /** Rows that somebody has to see to stand in red. */
  alarming?: (row: Row) => boolean
  /** What an empty table says. */
  empty?: string
  /** A row was pressed, but for its buttons. */
  onPick?: (row: Row) => unknown
}

/** How a table looks that has a pager below it. */
export interface SheetLook<Row> extends TableLook<Row> {
  /** Links to single pages in place of the numbered pager, with this mark for the last gap. */
  links?: Gap
  /** Nothing leads to other pages. */
  single?: boolean
  /** Only the numbered pager asks for rows, the first ones too: it stands before there are any. */
  pagerAsks?: boolean
}

/** Draw cells of their own: each has the name of its column's field. `open` is what lies under an opened row. */
export type CellSlots<Row> = {
  [Field in (keyof Row & string) | 'actions']?: (given: { row: Row; text: string }) => unknown
} & { open?: (given: { row: Row }) => unknown }

/** Numbers the rows, or their groups. */
export const place = (_row: object, place: number) => place

export const isFigure = ({ form }: AnyColumn<never>) => form === 'money' || form === 'count' || form === 'cost'

export const valueOf = <Row extends object>({ field, value }: AnyColumn<Row>, row: Row, place = 0): unknown =>
  value ? value(row, place) : field in row ? row[field as keyof Row] : undefined

/** The server writes times as 14 or 8 digits, or with a "T" and fractions of a second. */
const timeText = (value: unknown) => {
  const text = String(value)
  if (/^\d{14}$/.test(text)) return fullTime(text)
  if (/^\d{8}$/.test(text)) return shortDate(text)
  return text.replace('T', ' ')
}
const lengths = { day: 10, minute: 16, time: 19 }

/** What a value reads like in its column, the same in the cells and in the line of totals. */
export function textOf(form: AnyColumn<never>['form'], value: unknown): string {
  // what a missing figure was reckoned into is none
  if (value === null || value === undefined || value === '' || Number.isNaN(value)) return ''
  if (typeof form === 'object') return codeOf(form, value)?.[1] ?? ''
  if (form === 'day' || form === 'minute' || form === 'time')
    return value ? timeText(value).slice(0, lengths[form]) : ''
  const figure = Number(value)
  // some cells hold a word in place of an amount
  if (!form || isNaN(figure)) return String(value)
  // what doubles leave behind is no decimal
  if (form === 'cost') return String(Number(figure.toFixed(6)))
  return form === 'money' ? roundMoney(figure).toFixed(2) : String(roundMoney(figure))
}

export const codeOf = (codes: Codes, value: unknown) => codes.find(([code]) => String(code) === String(value))

/** The line of totals under a table; nothing where no column is added up. */
export function totalOf<Row extends object>(column: Column<Row>, rows: readonly Row[]): string {
  if (!column.total) return ''
  const sum = () => summed(...rows.map(row => valueOf(column, row)))
  return textOf(column.form ?? 'count', column.total === true ? sum() : column.total(rows))
}
