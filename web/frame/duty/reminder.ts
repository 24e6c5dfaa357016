import { twoDigits } from '../../core/dates'

const minute = 60_000
export const oneDay = 24 * 60 * minute

/**
 * Milliseconds until the first reminder of a daily duty: the given minutes before its start, at once inside them.
 * When today's start has passed, the next one comes at tomorrow's start. Nothing without a readable setting.
 */
export function untilReminder(start: string, advance: string | number, now: Date): number | undefined {
  const time = /^(\d\d):(\d\d)$/.exec(start)
  if (!time || !/^\d+$/.test(String(advance))) return
  const gap = new Date(now).setHours(Number(time[1]), Number(time[2]), 0, 0) - Number(now)
  return gap < 0 ? gap + oneDay : Math.max(0, gap - Number(advance) * minute)
}

/** Why a duty can't run from one time to the other; nothing when it can, or when it has no end yet. */
export function wrongTimes(start: string, end: string | undefined): string | undefined {
  if (!end) return
  if (start > end) return '值班开始时间不能大余结束时间,请重新设置'
  if (start === end) return '值班开始时间和结束时间不能相同,请重新设置'
}

/** Every quarter of an hour from one hour to the other; a duty may end on the next day ("26:00"). */
export const quarters = (from: number, to: number) =>
  Array.from({ length: (to - from) * 4 + 1 }, (_, index) => {
    const minutes = from * 60 + index * 15
    return `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`
  })
