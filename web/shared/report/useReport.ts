import { onScopeDispose, reactive, ref, shallowRef, toRefs } from 'vue'
import type { ReportAsk } from '../../../contract'
import { accepted, refusal, type Accepted, type Answered } from '../../core/accepted'
import type { RangeKind } from '../../core/dates'
import { newest } from '../../core/newest'
import { root } from '../../core/root'
import { say } from '../../core/say'
import { trimmed } from '../../core/text'
import { endingToday, isReversed, refusedRange } from '../kit/dayRange'
import { pageOf, type RowOf } from '../list/pageOf'
import { useList, type DaysRule, type ShownList } from '../list/useList'
import type { Span } from './periods'
import { askedBy, endingThisYear, endsOf, type ReportRange } from './range'

type ResultOf<Answer> = Accepted<Answer> extends { result: infer Result } ? Result : never

interface ReportDays extends DaysRule {
  /** Another page of the details is asked for whatever the range has become. */
  turnsFreely?: boolean
}

interface Plan<Filters, Answer, Details> {
  /** What stands beside the range, with its first values. */
  filters: Filters
  /** How long a range of days may be, and whether one that was refused and set back is asked at once. */
  days: ReportDays | 'any'
  /** A range of its own. Most reports share the one that lies on `root`. */
  range?: ReportRange
  /** The overview. A report may have nothing but its details. */
  load?: (asked: ReportAsk, filters: Filters) => Promise<Answer>
  /** One page of the single rows behind the overview; pages count from 1. */
  details?: (asked: ReportAsk, filters: Filters, page: number, size: number) => Promise<Details>
  /** Rows of such a page, 20 at first. */
  size?: number
  /** A query asks only for what is shown: the overview or the details. */
  apart?: boolean
  /** Nothing is asked before the first `query()`. */
  lazy?: boolean
}

/** What an answer was asked by. Its headings and axes are made of this: the fields may show something else by now. */
export interface Asked<Filters> extends Span {
  filters: Filters
}

export interface Report<Filters extends object, Result, Row, Page = unknown> {
  filters: Filters
  range: ReportRange
  /** What the range is counted in. */
  kind: RangeKind
  tab: 'overview' | 'details'
  readonly busy: boolean
  /** The last overview, and what it was asked by; nothing before the first one. */
  readonly result?: Result
  readonly asked?: Asked<Filters>
  /** The single rows. A page may have been asked by another range than the overview. */
  readonly details: ShownList<Row> & {
    readonly asked?: Asked<Filters>
    /** All that came with them. */
    readonly result?: Page
  }
  /** Asks anew by range and filters as they stand. */
  query(): Promise<void>
}

/**
 * A report over days, months or years: its overview, and the single rows behind it page by page. A refusal or a failure
 * is said, and what is shown stays; only the newest answer counts.
 */
export function useReport<Filters extends object, Answer extends Answered, Details extends Answered>(
  plan: Plan<Filters, Answer, Details>
): Report<Filters, ResultOf<Answer>, RowOf<ResultOf<Details>>, ResultOf<Details>> {
  const filters = reactive(plan.filters) as Filters
  const range = plan.range ? reactive(plan.range) : root
  const kind = ref<RangeKind>(0)
  const shown = endsOf(range, () => kind.value)
  const tab = ref<'overview' | 'details'>(plan.load ? 'overview' : 'details')
  const busy = ref(false)
  const result = shallowRef<ResultOf<Answer>>()
  const asked = shallowRef<Asked<Filters>>()
  const askedDetails = shallowRef<Asked<Filters>>()

  const asks = () => askedBy(range, kind.value)
  const asking = (): Asked<Filters> => {
    const { sdt, edt, smonth, emonth, syear, eyear } = range
    return { range: { sdt, edt, smonth, emonth, syear, eyear }, kind: kind.value, filters: trimmed(filters) }
  }

  const load = plan.load && newest(plan.load)
  async function overview() {
    if (!load) return
    busy.value = true
    const by = asking()
    const answer = await accepted(load(asks(), by.filters), undefined, 'status')
    busy.value = false
    if (!answer) return
    if (!answer.result) return say.error('服务器的回复无法识别')
    asked.value = by
    result.value = answer.result as ResultOf<Answer>
  }

  const page = plan.details && newest(plan.details)
  /** What the details are asked by. To read them anew, after a change in one of their bills, keeps to it. */
  let wanted = asking()
  const single = useList({
    filters: {},
    lazy: true,
    size: plan.size,
    async load(_none, at, size) {
      const by = wanted
      const answer = await page!(askedBy(by.range, by.kind), by.filters, at, size)
      // the rows of before stay under what they were asked by
      if (refusal(answer) === undefined && pageOf(answer.result)) askedDetails.value = by
      return answer
    }
  })

  function show(to?: number, size?: number) {
    wanted = asking()
    return single.turn(to, size)
  }

  /** Sets a range of days back that is too long; whether to ask, and then for which page. */
  function mayAsk() {
    if (isReversed(shown.start, shown.end)) return false
    const { dt, ed } = asks()
    const instead = plan.days !== 'any' && kind.value === 0 && refusedRange(dt, ed, plan.days)
    if (!instead) return true
    if (instead === 'led on') return false
    ;[range.sdt, range.edt] = instead
    return plan.days !== 'any' && plan.days.then !== 'nothing' && (plan.days.then ?? 'same')
  }

  const renewDays = endingToday(range, 'sdt', 'edt')
  const renewYears = endingThisYear(range)
  async function query() {
    renewDays()
    renewYears()
    if (!mayAsk()) return
    const both = !plan.apart
    await Promise.all([
      (both || tab.value === 'overview') && overview(),
      page && (both || tab.value === 'details') && show(1)
    ])
  }
  async function turn(to?: number, size?: number) {
    const isFree = plan.days !== 'any' && plan.days.turnsFreely
    const may = isFree ? !isReversed(shown.start, shown.end) : mayAsk()
    if (may) await show(may === 'first' ? 1 : to, size)
  }
  const details = { ...toRefs(single), asked: askedDetails, turn }
  // whoever has left the page needs no word on its answers
  onScopeDispose(() => {
    load?.drop()
    page?.drop()
  }, true)
  if (!plan.lazy) void query()

  return reactive({ filters, range, kind, tab, busy, result, asked, details, query }) as never
}
