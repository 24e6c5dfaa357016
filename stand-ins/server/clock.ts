/** The shop's time: the computer's own, moved on by the control address. */
let ahead = 0
const minuteJobs = new Set<() => void>()

export const now = () => new Date(Date.now() + ahead)

/** What runs out by itself: called once a minute of shop time, and at every step of a jump. */
export function everyMinute(job: () => void) {
  minuteJobs.add(job)
}

export function tick() {
  for (const job of minuteJobs) job()
}

/** Moves the shop's time on, minute by minute, so that everything on the way happens in its order. */
export function moveOn(minutes: number) {
  for (let minute = 0; minute < minutes; minute++) {
    ahead += 60_000
    tick()
  }
}

export function resetClock() {
  ahead = 0
}

const two = (number: number) => String(number).padStart(2, '0')

/** "YYYY-MM-DD", local time. */
export const dayText = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`
/** "YYYY-MM-DD HH:MM:SS", local time. */
export const timeText = (date: Date) =>
  `${dayText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`
/** "YYYYMMDDHHMMSS", as some records carry their time. */
export const timeDigits = (date: Date) => timeText(date).replace(/\D/g, '')
/** Reads both forms. */
export const timeOf = (text: string) => new Date(text.replace(' ', 'T').replace(/^(\d{4}-\d\d-\d\d)$/, '$1T00:00'))
export const minutesLater = (date: Date, minutes: number) => new Date(date.getTime() + minutes * 60_000)
/** At the same time of day, also where a day of 23 or 25 hours lies between. */
export function daysLater(date: Date, days: number) {
  const later = new Date(date)
  later.setDate(later.getDate() + days)
  return later
}
