import { noTimes, type GiftActivity, type TimeRange, type TimeRule, type Validity } from '../../../contract'
import { jsonText } from '../../core/json'
import { day } from '../days'

/** The time section of an activity as it is typed. */
export interface TypedTimes extends TimeRule {
  /** "1": for ever. */
  OverTime: '0' | '1'
  StartTime: string
  EndTime: string
}

/** Dates that mean nothing are not taken over. A rule that can't be read leaves none. */
export function typedTimes(activity?: Validity & { times?: TimeRule }): TypedTimes {
  const isLimited = activity && Number(activity.OverTime) !== 1
  const dates = isLimited && {
    OverTime: '0' as const,
    StartTime: day(activity.StartTime),
    EndTime: day(activity.EndTime)
  }
  return { ...noTimes(), OverTime: '1', StartTime: '', EndTime: '', ...activity?.times, ...dates }
}

/** A date that was not touched goes back as it came; one that was cleared is empty. */
const dateToSave = (typed: string | null, stored?: string) => (typed && typed === day(stored) ? stored! : (typed ?? ''))

export const validityToSave = ({ OverTime, StartTime, EndTime }: TypedTimes, stored?: Validity): Validity => ({
  OverTime: OverTime === '1' ? 1 : 0,
  StartTime: dateToSave(StartTime, stored?.StartTime),
  EndTime: dateToSave(EndTime, stored?.EndTime)
})

/** What no editor shows: kept as it is, or as a new activity has it. */
export const unseen = (record?: Pick<GiftActivity, 'Online' | 'Offline' | 'Coups'>) => ({
  Online: !record || Number(record.Online) === 1 ? (1 as const) : (0 as const),
  Offline: !record || Number(record.Offline) === 1 ? (1 as const) : (0 as const),
  Coups: record && jsonText<unknown>(record.Coups, undefined) ? record.Coups : '{"Bili":10,"CoupCount":"1"}'
})

const isTurned = ({ isOn, start, end }: TimeRange) => isOn && start > end

/** What is wrong with the days and hours. Whether weekdays are needed, each editor says itself. */
export function timesFault({ OverTime, StartTime, EndTime, days, hours }: TypedTimes) {
  if (OverTime === '0') {
    if (!StartTime || !EndTime) return { box: StartTime ? '结束日期' : '开始日期', text: '自定义时间不能为空!' }
    if (StartTime > EndTime) return { box: '结束日期', text: '结束日期不能大于开始日期!' }
  }
  if (isTurned(days)) return { box: '日期范围', text: '结束日期不能大于开始日期!' }
  if (isTurned(hours)) return { box: '时间范围', text: '结束时间不能大于开始时间!' }
}

export const validityText = ({ OverTime, StartTime, EndTime }: Validity) =>
  Number(OverTime) === 1 ? '永久有效' : `${day(StartTime)} ~ ${day(EndTime)}`

/** Days and hours of the first moment, then those of the last. */
export function timeRangeText({ days, hours }: Pick<TimeRule, 'days' | 'hours'>) {
  if (!days.isOn && !hours.isOn) return '未设置'
  const side = (end: 'start' | 'end') => `${days.isOn ? `${days[end]}日` : ''}${hours.isOn ? `${hours[end]}点 ` : ''}`
  return `${side('start')} ~ ${side('end')}`
}
