import { reactive, ref, shallowRef, toRefs, watch, type Ref } from 'vue'
import { accepted, type Accepted, type Answered, type DoneBy } from '../../core/accepted'
import { withNumbers } from '../../core/inForm'
import { newest } from '../../core/newest'
import { lateSaves } from '../../core/progress'
import { say } from '../../core/say'
import { trimmed } from '../../core/text'
import { endingToday, isReversed, refusedRange, type RangeRule } from '../kit/dayRange'
import { usePaged } from '../kit/paged'
import { pageOf, type RowOf } from './pageOf'

/** How long the range of days may be, and what a refused one leads to when it has been set back. */
export interface DaysRule extends RangeRule {
  /** Its first page, the page that was asked for, or nothing. */
  then?: 'first' | 'same' | 'nothing'
}

interface Options<Filters, Answer> {
  /** What stands above the list, with its first values. `start` and `end` are its range of days. */
  filters: Filters
  /** Ranges of days under other names. */
  ranges?: readonly (readonly [start: string & keyof Filters, end: string & keyof Filters])[]
  /** Asks for one page; pages count from 1. Texts arrive without the blanks around them. */
  load: (filters: Filters, page: number, size: number) => Promise<Answer>
  /** Some answers count their records by a `status`: there a 0 refuses nothing, and this is 'code 1'. */
  doneBy?: DoneBy
  /** Codes of a row that the page compares: some servers write such numbers as texts. */
  codes?: readonly (keyof RowOf<ResultOf<NoInfer<Answer>>>)[]
  /** Rows of a page, 20 at first. Lists that are given the same `ref` share it. */
  size?: number | Ref<number>
  /** A new search asks for the page that is shown, not for the first. */
  keepsPage?: boolean
  /** What a new search puts back before it asks: a member that was picked for the last one. */
  reset?: (filters: Filters) => void
  /** Nothing is loaded before the first `search()`. */
  lazy?: boolean
}

/** Whoever has a range of days says how long it may be. */
type WithDays<Filters> = Filters extends { start: string; end: string } ? { days: DaysRule | 'any' } : { days?: never }

/** What `RecordList.vue` shows. */
export interface ShownList<Row> {
  readonly rows: readonly Row[]
  readonly total: number
  readonly page: number
  readonly size: number
  readonly busy: boolean
  /** Something has arrived since the page was opened. */
  readonly loaded: boolean
  /** The last request brought nothing. */
  readonly failed: boolean
  /** The rows are those of before, read anew: none of them moves. */
  readonly isReread: boolean
  /** Asks by the filters as they stand, from page 1. */
  search(): Promise<void>
  /**
   * Reads the shown page anew, by what it was asked by: whoever has typed into a filter since, and not searched, still finds
   * the same rows under the hand.
   */
  reload(): Promise<void>
  /** The same after an edit, which moves no row: whoever is on the next one already can press it meanwhile. */
  refresh(): Promise<void>
  /** Shows another page, or another number of rows on each, by the filters as they stand; without a page the same one. */
  turn(page?: number, size?: number): Promise<void>
}

export interface List<Filters, Result> extends ShownList<RowOf<Result>> {
  readonly filters: Filters
  /** The whole of the last answer, for the sums that come with some lists. */
  readonly result?: Result
}

type ResultOf<Answer> = Accepted<Answer> extends { result: infer Result } ? Result : never

/**
 * A list of records that the server pages. A refusal or a failure is said, and the rows stay; only the newest answer
 * counts.
 */
export function useList<Filters extends object, Answer extends Answered>(
  options: Options<Filters, Answer> & WithDays<Filters>
): List<Filters, ResultOf<Answer>> {
  type Result = ResultOf<Answer>
  const filters = reactive(options.filters) as Filters
  const days = options.days as DaysRule | 'any' | undefined
  const result = shallowRef<Result>()
  const request = newest(options.load)
  /** The filters as they were when somebody last searched or turned the page. */
  let asked: Filters | undefined
  /** Those that have brought the shown rows. */
  let shownBy: Filters | undefined
  const isReread = ref(false)

  const { rows, state, show, wanted } = usePaged<RowOf<Result>>(async (page, size) => {
    const by = (asked ??= trimmed(filters))
    const answer = await accepted(request(by, page, size), undefined, options.doneBy ?? 'status')
    if (!answer) return
    const found = pageOf((answer as { result: Result }).result)
    if (found) {
      result.value = (answer as { result: Result }).result
      isReread.value = by === shownBy && page === state.page
      shownBy = by
    } else say.error('服务器的回复无法识别')
    const { codes } = options
    if (found && codes) found.rows = found.rows.map(row => withNumbers(row as object, codes) as typeof row)
    return found
  }, options.size ?? 20)

  const range = filters as Record<string, string> & { start: string; end: string }
  const ranges: readonly (readonly [string, string])[] = options.ranges ?? (days ? [['start', 'end']] : [])
  const renewals = ranges.map(names => endingToday(range, ...names))
  function ask(page: number, size: number) {
    asked = trimmed(filters)
    return show(page, size)
  }
  async function turn(page = wanted().page, size = wanted().size) {
    if (ranges.some(([start, end]) => isReversed(range[start]!, range[end]!))) return
    const instead = days && days !== 'any' && refusedRange(range.start, range.end, days)
    if (!instead) return ask(page, size)
    if (instead === 'led on') return
    ;[range.start, range.end] = instead
    const { then = 'first' } = days
    if (then === 'same') await ask(page, size)
    if (then === 'first') await begin(size)
  }
  async function begin(size = wanted().size) {
    options.reset?.(filters)
    await turn(options.keepsPage ? state.page : 1, size)
  }
  const search = () => {
    for (const renew of renewals) renew()
    return begin()
  }
  const reload = () => show()
  const refresh = () => show(undefined, undefined, state.loaded)

  if (!options.lazy) void search()
  watch(lateSaves, () => state.loaded && reload())
  return reactive({ ...toRefs(state), isReread, filters, rows, result, search, reload, refresh, turn }) as List<
    Filters,
    Result
  >
}
