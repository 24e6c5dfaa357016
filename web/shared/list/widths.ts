import { computed, ref } from 'vue'
import { isFigure, textOf, totalOf, valueOf, type Column } from './columns'
import { textWidth } from './textWidth'

/** What the forms need, in pixels; less in a tight table. */
const ofForm = { money: 88, cost: 88, count: 72, day: 104, minute: 136, time: 158 }

/** Wide enough for what its form holds, and for its head in one line. */
export function leastWidth({ label, tip, form, width, sorts, under }: Column<never>): number {
  // headings over columns have lines between them
  const head = label.length * 12 + (sorts ? 56 : 24) + (tip ? 20 : 0) + (under ? 2 : 0)
  if (width) return Math.max(head, width)
  if (typeof form !== 'object') return Math.max(head, form ? ofForm[form] : 80)
  return Math.max(head, ...form.map(([, text, tone]) => text.length * (tone ? 12 : 14) + (tone ? 56 : 24)))
}

/** Longer texts, such as remarks, may stand in two lines. */
const LINE = 172

/** A number, or from one day to another: these are never broken. */
const WHOLE = /^[\w-]+( ~ [\w-]+)?$/

/** The room of what stands in one line, beside the line of a cell. A long text needs none, a long name as much as a line. */
function lineWidth(text: string, isName: boolean) {
  const width = textWidth(text)
  if (width <= LINE || WHOLE.test(text)) return Math.ceil(width) + 26
  return isName ? LINE + 26 : 0
}

/** A row has one line: each column is as wide as the longest that it shows, the first also as what the totals are called. */
export function lineWidths<Row extends object>(
  columns: readonly Column<Row>[],
  rows: readonly Row[],
  totals = '',
  isDrawn: (field: string) => boolean = () => false
): number[] {
  const hasTotals = columns.some(({ total }) => total)
  return columns.map((column, index) => {
    // so the server calls the fields that tell the rows apart: rooms, goods, members, coupons
    const isName = /name$/i.test(column.field)
    // a page that draws its figures itself puts a sign before them
    const sign = isFigure(column) && isDrawn(column.field) ? '￥' : ''
    const texts = [...rows.map(row => sign + textOf(column.form, valueOf(column, row))), totalOf(column, rows)]
    if (!index && hasTotals) texts.push(totals)
    // of many texts only those are measured that may need more
    return texts.reduce(
      (most, text) => (text.length * 14 + 26 > most ? Math.max(most, lineWidth(text, isName)) : most),
      leastWidth(column)
    )
  })
}

/**
 * Before anybody scrolls, no column is cut by its neighbour that stays: those that stand whole between the kept ones
 * share the room that is left over.
 */
export function wholeWidths(columns: readonly { width: number; stays: boolean }[], room: number): number[] {
  const scrolled = columns.filter(({ stays }) => !stays)
  let left = columns.reduce((rest, { width, stays }) => (stays ? rest - width : rest), room)
  const whole: typeof scrolled = []
  for (const column of scrolled) {
    if (column.width > left) break
    whole.push(column)
    left -= column.width
  }
  const isCut = whole.length && whole.length < scrolled.length
  const shareOf = (place: number) => (isCut && place >= 0 ? Math.floor((left + place) / whole.length) : 0)
  return columns.map(column => column.width + shareOf(whole.indexOf(column)))
}

/** What the bar covers that scrolls the rows. */
const BAR = 8

const summed = (widths: readonly number[]) => widths.reduce((sum, width) => sum + width, 0)

interface Table<Row> {
  columns: () => readonly Column<Row>[]
  rows: () => readonly Row[]
  /** What the line of totals is called. */
  totals: () => string
  /** Whether the page draws the cells of a field itself. */
  isDrawn?: (field: string) => boolean
  /** What boxes to tick and marks to open take, before the first column. */
  marks: () => number
}

/** How the kit draws each column: how wide, and which stay in sight while the others scroll. */
export function useWidths<Row extends object>({ columns, rows, totals, isDrawn, marks }: Table<Row>) {
  const room = ref(Infinity)

  const keptFrom = computed(() => columns().findIndex(({ field, kept }) => kept === true || field === 'actions'))
  /** Wide tables scroll between what a row is and what it comes to or what can be done with it. */
  const sides = computed(() =>
    columns().map(({ kept, under }, index) => {
      if (keptFrom.value >= 0 && index >= keptFrom.value) return 'right'
      return kept === 'left' || (!index && !under) ? 'left' : undefined
    })
  )

  const roomy = computed(() => {
    const widths = lineWidths(columns(), rows(), totals(), isDrawn)
    return widths.map((width, index) => (index === widths.length - 1 ? width + BAR : width))
  })
  const left = computed(() => room.value - marks())
  /** At a small window more of the columns are seen at once. */
  const isTight = computed(() => summed(roomy.value) > left.value)
  const widths = computed(() =>
    wholeWidths(
      roomy.value.map((width, index) => ({ width: width - (isTight.value ? 8 : 0), stays: !!sides.value[index] })),
      left.value
    )
  )
  const pinned = (side: 'left' | 'right') => summed(widths.value.filter((_, index) => sides.value[index] === side))

  return {
    /** How wide the table is; without a place it has no width. */
    measure: (width: number) => width && (room.value = width),
    isTight,
    /** What covers the scrolled columns at either end. */
    covers: computed(() => ({ left: marks() + pinned('left'), right: pinned('right') })),
    drawn: computed(() =>
      columns().map((column, index) => ({
        minWidth: widths.value[index],
        fixed: sides.value[index],
        className: index === columns().length - 1 ? 'last' : '',
        align: isFigure(column) ? 'right' : 'left'
      }))
    )
  }
}
