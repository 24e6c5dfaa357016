import { dateFtt, readDate } from '../../core/dates'

type Times = { arrivatedate: string; canceldate: string }

const MINUTE = 60_000
const stamp = (time: number) => dateFtt('YYYY-mm-dd HH:MM:SS', time)
const later = (text: string, minutes: number) => stamp(readDate(text).getTime() + minutes * MINUTE)

/** A booking is kept so many minutes after the guests were expected. */
const KEPT = 20

/** What a new booking proposes. */
export const firstTimes = (now: Date): Times => ({
  arrivatedate: stamp(now.getTime() + 30 * MINUTE),
  canceldate: stamp(now.getTime() + (30 + KEPT) * MINUTE)
})

type Judged = Partial<Times> & { fault?: string }

/** The times after another arrival was chosen; a cleared field counts as a time that has passed. */
export function afterArrival(chosen: string | null, now: Date): Judged {
  const isPast = !chosen || chosen < stamp(now.getTime())
  const arrivatedate = isPast ? stamp(now.getTime()) : chosen
  return {
    arrivatedate,
    canceldate: later(arrivatedate, KEPT),
    fault: isPast ? '预订时间不能小于当前时间，请重新选择！' : undefined
  }
}

/** The same after another end of the booking was chosen. */
export function afterLapse(chosen: string | null, arrivatedate: string, now: Date): Judged {
  if (!chosen || chosen < stamp(now.getTime())) {
    return { canceldate: stamp(now.getTime() + MINUTE), fault: '取消时间不能小于当前时间，请重新选择！' }
  }
  if (chosen < arrivatedate) {
    return { canceldate: later(arrivatedate, KEPT), fault: '取消时间不能小于预抵时间，请重新选择！' }
  }
  return { canceldate: chosen }
}
