import { dateFtt, readDate } from '../../core/dates'

/** When a pause of so many hours and minutes ends: a running one is prolonged from its own end. */
export function resumeTime(hours: number, minutes: number, runningUntil: string, now: Date) {
  const from = runningUntil ? readDate(runningUntil) : now
  return dateFtt('YYYY-mm-dd HH:MM:SS', from.getTime() + (hours * 60 + minutes) * 60_000)
}
