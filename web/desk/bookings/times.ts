import { readDate } from '../../core/dates'
import { timeAfter } from '../durations'

type Times = { arrivatedate: string; canceldate: string }

/** A booking is kept for twenty minutes after the guests were expected. */
const keptFor = (arrivatedate: string) => timeAfter(readDate(arrivatedate), 0, 20)

/** What a new booking proposes. */
export function firstTimes(now: Date): Times {
  const arrivatedate = timeAfter(now, 0, 30)
  return { arrivatedate, canceldate: keptFor(arrivatedate) }
}

type Judged = Partial<Times> & { fault?: string }

/** The times after another arrival was chosen; a cleared field counts as a time that has passed. */
export function afterArrival(chosen: string | null, now: Date): Judged {
  const earliest = timeAfter(now, 0, 0)
  const isPast = !chosen || chosen < earliest
  const arrivatedate = isPast ? earliest : chosen
  return {
    arrivatedate,
    canceldate: keptFor(arrivatedate),
    fault: isPast ? '预订时间不能小于当前时间，请重新选择！' : undefined
  }
}

/** The same after another end of the booking was chosen. */
export function afterLapse(chosen: string | null, arrivatedate: string, now: Date): Judged {
  if (!chosen || chosen < timeAfter(now, 0, 0)) {
    return { canceldate: timeAfter(now, 0, 1), fault: '取消时间不能小于当前时间，请重新选择！' }
  }
  if (chosen < arrivatedate) {
    return { canceldate: keptFor(arrivatedate), fault: '取消时间不能小于预抵时间，请重新选择！' }
  }
  return { canceldate: chosen }
}
