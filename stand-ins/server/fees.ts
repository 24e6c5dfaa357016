import type { Rule } from './rooms'

/** A stretch of time; open while it has no end. */
export interface Span {
  from: Date
  to?: Date
}

/** Whole minutes of `span` up to `until`, less those in which the clock stood. */
export function chargedMinutes(span: Span, until: Date, stops: Span[]) {
  const start = span.from.getTime()
  const end = Math.min((span.to ?? until).getTime(), until.getTime())
  if (end <= start) return 0
  // stops may overlap: a checkout can hold a clock that is paused
  const inside = stops
    .map(stop => [Math.max(start, stop.from.getTime()), Math.min(end, (stop.to ?? until).getTime())])
    .filter(([from, to]) => to > from)
    .sort(([a], [b]) => a - b)
  let stood = 0
  let reached = start
  for (const [from, to] of inside) {
    stood += Math.max(0, to - Math.max(from, reached))
    reached = Math.max(reached, to)
  }
  return Math.floor((end - start - stood) / 60_000)
}

/** The room's price for so many minutes: every started step counts. */
export const roomFee = (rule: Rule, minutes: number) =>
  cents((Math.ceil(minutes / rule.step) * rule.step * rule.hourly) / 60)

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
