import { hourOf, remainders, type BillingSegment } from '../../../contract'
import type { Rule } from './rules'

/** A stretch of time; open while it has no end. */
export interface Span {
  from: Date
  to?: Date
}

const MINUTE = 60_000

/** The whole minutes of `span` up to `until` in which the clock ran, each by its last moment. */
export function chargedMinutes(span: Span, until: Date, stops: Span[]): number[] {
  const end = Math.min((span.to ?? until).getTime(), until.getTime())
  const minutes: number[] = []
  let reached = span.from.getTime()
  // running time that is no whole minute yet
  let begun = 0
  function run(to: number) {
    if (to <= reached) return
    for (let at = reached + MINUTE - begun; at <= to; at += MINUTE) minutes.push(at - 1)
    begun = (begun + to - reached) % MINUTE
  }
  // stops may overlap: a checkout can hold a clock that is paused
  for (const stop of [...stops].sort((one, other) => one.from.getTime() - other.from.getTime())) {
    run(Math.min(stop.from.getTime(), end))
    reached = Math.max(reached, (stop.to ?? until).getTime())
  }
  run(end)
  return minutes
}

/** The price by full hours, and by the three numbers for what is left. */
function byHours(rule: Rule, minutes: number, hourly: number | string, numbers: keyof typeof remainders) {
  const [free, most, as] = remainders[numbers].map(field => rule[field])
  const left = minutes % 60
  return (Number(hourly) * (minutes - left + (left <= free! ? 0 : left <= most! ? as! : 60))) / 60
}

type Period = Pick<BillingSegment, 'market1_start' | 'market1_end'>

interface Stay<Each> {
  period: Each
  /** When the period began, also before the guest came. */
  began: number
  minutes: number
}

/** The minutes by the periods of the day in which they were spent. */
function stays<Each extends Period>(periods: Each[], minutes: number[]) {
  const found: Stay<Each>[] = []
  let hourEnds = 0
  let stay: Stay<Each> | undefined

  function stayAt(moment: Date) {
    const hour = (mark: string, daysAgo: number) =>
      new Date(moment.getFullYear(), moment.getMonth(), moment.getDate() - daysAgo, hourOf(mark)).getTime()
    for (const period of periods) {
      for (const daysAgo of [0, 1]) {
        const began = hour(period.market1_start, daysAgo)
        if (+moment < began || +moment >= hour(period.market1_end, daysAgo)) continue
        const last = found.at(-1)
        if (last?.period === period && last.began === began) return last
        found.push({ period, began, minutes: 0 })
        return found.at(-1)
      }
    }
  }

  for (const moment of minutes) {
    // periods begin and end with an hour
    if (moment >= hourEnds) {
      stay = stayAt(new Date(moment))
      hourEnds = new Date(moment).setMinutes(60, 0, 0)
    }
    if (stay) stay.minutes++
  }
  return found
}

const sum = <Each>(list: Each[], amount: (each: Each) => number) => list.reduce((all, each) => all + amount(each), 0)

function hourlyFee(rule: Rule, minutes: number) {
  const hourly = Number(rule.per_hour_money)
  if (minutes <= 60) return hourly
  return Number(rule.overflow_hour_billing_type) ? byHours(rule, minutes, hourly, 'hourly') : (hourly * minutes) / 60
}

function blockFee(rule: Rule, minutes: number) {
  const block = rule.segment_hour * 60
  const price = Number(rule.segment_hour_money)
  if (minutes <= block || rule.no_overtime_fees_charged) return price
  return Number(rule.overflow_segment_billing_type)
    ? price + byHours(rule, minutes - block, rule.overflow_segment_perhour_money, 'block')
    : (price * minutes) / block
}

function sessionsFee(rule: Rule, minutes: number[]) {
  const visited = stays(rule.segments, minutes)
  const [first, ...later] = visited
  if (!first) return 0
  const price = ({ period }: Stay<BillingSegment>) => Number(period.market1_money)
  const crossing = Number(rule.cross_market_type)
  if (!crossing) {
    const free = rule.free_cross_market_minute_overflow_allmoney
    const isCharged = ({ began }: Stay<BillingSegment>) => minutes.at(-1)! - began > free * MINUTE
    return minutes.length < free ? 0 : sum(visited.filter(isCharged), price)
  }
  const beyond = sum(later, stay => stay.minutes)
  return crossing === 1
    ? price(first) + (Number(rule.overflow_1_market_hour_money) * beyond) / 60
    : price(first) + byHours(rule, beyond, rule.overflow_1_market_perhour_money, 'sessions')
}

function periodFee(rule: Rule, { period, minutes }: Stay<BillingSegment>) {
  const price = Number(period.market1_money)
  const length = Number(period.segment_market1_per)
  switch (Number(rule.hour_segment_type)) {
    case 0:
      return Number(rule.hour_segment_cross_hour_type)
        ? byHours(rule, minutes, price, 'periodsByHour')
        : (price * minutes) / 60
    case 1: {
      const block = length * 60
      if (minutes <= block) return price
      return Number(rule.hour_segment_market_cross_type)
        ? price + byHours(rule, minutes - block, rule.exceed_money, 'periodsByBlock')
        : (price * minutes) / block
    }
    default:
      return price * Math.ceil(minutes / length)
  }
}

function periodsFee(rule: Rule, minutes: number[]) {
  // by steps of minutes, the first ones of a visit may have a price of their own
  const first = Number(rule.hour_segment_type) === 2 ? minutes.slice(0, rule.hour_segment_overflow_minutes).length : 0
  const fees = sum(stays(rule.segments, minutes.slice(first)), stay => periodFee(rule, stay))
  return first * Number(rule.hour_segment_overflow_minutes_money) + fees
}

/** What these minutes in a room cost. After a change of table some rules have no start charge. */
export function roomFee(rule: Rule, minutes: number[], isMoved = false) {
  const count = minutes.length
  if (!count) return 0
  if (count <= rule.startbill_minute && !(isMoved && rule.open_trans_Phrase_immed)) return Number(rule.startbill_money)
  const byKind = {
    0: () => hourlyFee(rule, count),
    1: () => blockFee(rule, count),
    2: () => sessionsFee(rule, minutes),
    3: () => periodsFee(rule, minutes)
  }
  return cents(byKind[rule.billing_type]())
}

/** Service is charged in its own hours alone. */
export function serviceMinutes(rule: Rule, minutes: number[]) {
  const hours = { market1_start: rule.service_start_time, market1_end: rule.service_end_time }
  return rule.open_service_Money ? sum(stays([hours], minutes), stay => stay.minutes) : 0
}

/** What the service costs in these minutes. */
export function serviceFee(rule: Rule, minutes: number[]) {
  if (!rule.open_service_Money) return 0
  const count = serviceMinutes(rule, minutes)
  return cents(
    Number(rule.open_serivce_type)
      ? byHours(rule, count, rule.per_service_hour_money, 'service')
      : Math.floor(count / rule.per_service_minutes) * Number(rule.per_serivce_minutes_money)
  )
}

export const cents = (yuan: number) => Math.round(yuan * 100) / 100

/** "1天2小时5分钟"; empty for less than a minute. */
export function durationText(minutes: number) {
  const parts: [number, string][] = [
    [Math.floor(minutes / 1440), '天'],
    [Math.floor(minutes / 60) % 24, '小时'],
    [Math.floor(minutes) % 60, '分钟']
  ]
  return parts
    .filter(([count]) => count > 0)
    .map(([count, unit]) => `${count}${unit}`)
    .join('')
}
