import { formatDate } from '../core/dates'

/** A duration text ("1天2小时5分钟") with its days folded into hours. */
function folded(text: string) {
  const parts = /^(\d+)天(?:(\d+)小时)?(.*)$/.exec(text)
  if (!parts) return text
  const [, days, hours, rest] = parts
  return `${24 * Number(days) + Number(hours ?? 0)}小时${rest}`
}

/** How long a room has been in use; "0分钟" for less than a minute. */
export const returnHours = (text: string | null | undefined) => (text ? folded(text) : '0分钟')

/** The same for a stretch of time, which may be blank. */
export const spanText = (text: string | null | undefined) => (text ? folded(text) : '')

/** The time so many hours and minutes after another, as "YYYY-MM-DD HH:MM:SS". */
export const timeAfter = (from: Date, hours: number, minutes: number) =>
  formatDate('YYYY-mm-dd HH:MM:SS', from.getTime() + (hours * 60 + minutes) * 60_000)
