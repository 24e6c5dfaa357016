import { tellBuyers } from './answers/mallOrders'
import { letLapse } from './books/bookings'
import { letTimePass } from './books/mallCourse'
import { letRunOut } from './books/stops'
import { everyMinute, now } from './clock'
import { company, kept } from './company'
import { desksOf } from './sessions'
import { changed } from './visit'

const lastRun = kept(() => ({ at: now() }))

/** Pauses, holds, bookings and automatic pre-checkouts run out by themselves, and the desks hear of it. */
everyMinute(() => {
  const at = now()
  for (const shop of company.shops) {
    const run = lastRun(shop)
    const ended = [...letRunOut(shop, run.at, at), ...letLapse(shop, at)]
    run.at = at
    changed(desksOf(shop), ...ended.map(({ roomid }) => roomid))
  }
})

/** Purchases that nobody has paid end, and so do returns. */
everyMinute(() => tellBuyers(letTimePass(company.shops[0]!, now())))
