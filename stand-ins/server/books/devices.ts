import type { Shop } from '../company'
import { billsOf, type Bill } from './bills'
import { cents } from './fees'
import { house, type Room } from './rooms'

/** Tables with a machine that the shop doesn't own, and pays for by the time that guests use it. */

const moneyPerHour = 6

interface DeviceUse {
  bill: Bill
  room: Room
  from: Date
  to: Date
  minutes: number
  money: number
}

export const sharedDevices = (shop: Shop) => house(shop).rooms.filter(({ jimadevice }) => jimadevice)

/** The uses whose bill is checked out, in the order in which they ended. A use ends when its guests leave the table. */
export const deviceUses = (shop: Shop): DeviceUse[] =>
  billsOf(shop)
    .flatMap(bill => {
      const [first] = bill.segments
      if (!bill.usesDevice || !bill.settled || !first) return []
      const { room, from, to = bill.settled.at } = first
      const minutes = Math.max(0, Math.round((to.getTime() - from.getTime()) / 60_000))
      return [{ bill, room, from, to, minutes, money: cents((minutes * moneyPerHour) / 60) }]
    })
    .sort((one, other) => one.to.getTime() - other.to.getTime())
