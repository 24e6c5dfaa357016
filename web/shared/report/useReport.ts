import { reactive, ref, shallowRef, toRefs } from 'vue'
import type { ReportAsk } from '../../../contract'
import { accepted, type Accepted, type Answered } from '../../core/accepted'
import type { RangeKind } from '../../core/dates'
import { newest } from '../../core/newest'
import { root } from '../../core/root'
import { trimmed } from '../../core/text'
import { refusedRange } from '../kit/dayRange'
import type { RowOf } from '../list/pageOf'
import { useList, type DaysRule, type ShownList } from '../list/useList'
import { askedBy, type ReportRange } from './range'

type ResultOf<Answer> = Accepted<Answer> extends { result: infer Result } ? Result : never

interface Plan<Filters, Answer, Details> {
  /** What stands beside the range, with its first values. */
  filters: Filters
  /** How long a range of days may be, and whether one that was refused and set back is asked at once. */
  days: DaysRule | 'any'
  /** A range of its own. Most reports share the one that lies on `root`. */
  range?: ReportRange
  load: (asked: ReportAsk, filters: Filters) => Promise<Answer>
  /** One page of the single rows behind the overview; pages count from 1. */
  details?: (asked: ReportAsk, filters: Filters, page: number, size: number) => Promise<Details>
  /** Rows of such a page, 20 at first. */
  size?: number
  /** A query asks only for what is shown: the overview or the details. */
  apart?: boolean
  /** Nothing is asked before the first `query()`. */
  lazy?: boolean
}

export interface Report<Filters extends object, Result, Row> {
  filters: Filters
  range: ReportRange
  /** What the range is counted in. */
  kind: RangeKind
  tab: 'overview' | 'details'
  readonly busy: boolean
  /** The last overview; nothing before the first one. */
  readonly result?: Result
  readonly details: ShownList<Row>
  /** Asks anew by range and filters as they stand. */
  query(): Promise<void>
}

/**
 * A report over days, months or years: its overview, and the single rows behind it page by page. A refusal or a failure
 * is said, and what is shown stays; only the newest answer counts.
 */
export function useReport<Filters extends object, Answer extends Answered, Details extends Answered>(
  plan: Plan<Filters, Answer, Details>
): Report<Filters, ResultOf<Answer>, RowOf<ResultOf<Details>>> {
  const filters = reactive(plan.filters) as Filters
  const range = plan.range ? reactive(plan.range) : root
  const kind = ref<RangeKind>(0)
  const tab = ref<'overview' | 'details'>('overview')
  const busy = ref(false)
  const result = shallowRef<ResultOf<Answer>>()
  const asked = () => askedBy(range, kind.value)

  const load = newest(plan.load)
  async function overview() {
    busy.value = true
    const answer = await accepted(load(asked(), trimmed(filters)))
    busy.value = false
    if (answer) result.value = (answer as { result: ResultOf<Answer> }).result
  }

  const single = useList({
    filters: {},
    lazy: true,
    size: plan.size,
    load: (_none, page, size) => plan.details!(asked(), trimmed(filters), page, size)
  })

  /** Sets a range of days back that is too long; whether to ask. */
  function mayAsk() {
    const { dt, ed } = asked()
    const instead = plan.days !== 'any' && kind.value === 0 && refusedRange(dt, ed, plan.days)
    if (!instead) return true
    ;[range.sdt, range.edt] = instead
    return plan.days !== 'any' && plan.days.then !== 'nothing'
  }

  async function query() {
    if (!mayAsk()) return
    const both = !plan.apart
    await Promise.all([
      (both || tab.value === 'overview') && overview(),
      plan.details && (both || tab.value === 'details') && single.turn(1)
    ])
  }
  async function turn(page: number, size?: number) {
    if (mayAsk()) await single.turn(page, size)
  }
  const details = { ...toRefs(single), turn, reload: () => turn(single.page) }
  if (!plan.lazy) void query()

  return reactive({ filters, range, kind, tab, busy, result, details, query }) as never
}
