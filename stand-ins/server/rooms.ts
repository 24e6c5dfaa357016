import { kept } from './company'
import type { RoomKind } from '../../contract'

/** How the time of a room is charged. */
export interface Rule {
  Id: number
  Name: string
  /** Yuan for an hour; every started step of so many minutes counts. */
  hourly: number
  step: number
  /** Yuan for each guest. */
  service: number
  /** Least consumption; 0 for none. */
  minimum: number
  /** Whether room and service money count toward the minimum. */
  minimumWithTime: boolean
  memberRates: boolean
}

export interface Category {
  Id: number
  name: string
  roomtype: RoomKind
  rule: number
  otherRules: number[]
}

export interface Room {
  Id: number
  name: string
  category: Category
  seats: number
  smartdevice: string | null
  jimadevice: string | null
  maintainAfterCheckout: boolean
}

const rule = (Id: number, Name: string, hourly: number, more: Partial<Rule> = {}): Rule => ({
  Id,
  Name,
  hourly,
  step: 15,
  service: 0,
  minimum: 0,
  minimumWithTime: false,
  memberRates: false,
  ...more
})

/** The rooms and billing rules of a shop. */
export const house = kept(shop => {
  if (shop.warehouse) return { rules: [], categories: [], rooms: [] }
  const rules = [
    rule(1, '散座不计时', 0),
    rule(2, '散座小时计费', 20),
    rule(3, '包间小时计费', 60, { service: 5, memberRates: true }),
    rule(4, '包间最低消费 200', 48, { minimum: 200, minimumWithTime: true, memberRates: true }),
    rule(5, '贵宾包间', 128, { service: 10, step: 30, minimum: 500, memberRates: true })
  ]
  const categories: Category[] = [
    { Id: 1, name: '临湖散座', roomtype: 2, rule: 1, otherRules: [2] },
    { Id: 2, name: '竹影雅座', roomtype: 2, rule: 2, otherRules: [1] },
    { Id: 3, name: '听松包间', roomtype: 3, rule: 3, otherRules: [4] },
    { Id: 4, name: '岚山贵宾', roomtype: 3, rule: 5, otherRules: [3, 4] }
  ]
  const names = [
    ['A1', 'A2', 'A3', 'A5', 'A6', 'A8'],
    ['B1', 'B2', 'B3', 'B5'],
    ['松风', '竹里', '梅坞', '兰亭', '菊圃', '荷塘'],
    ['云栖', '龙井']
  ]
  // the shops' rooms have numbers of their own
  const first = shop.id * 100
  const rooms = categories.flatMap((category, group) =>
    names[group].map((name, index): Room => ({
      Id: first + (group + 1) * 10 + index + 1,
      name,
      category,
      seats: category.roomtype === 2 ? 4 : group === 3 ? 10 : 6,
      smartdevice: category.roomtype === 3 ? `SW-${first + group * 10 + index}` : null,
      jimadevice: group === 2 && index < 2 ? `JM-${index + 1}` : null,
      maintainAfterCheckout: group === 3
    }))
  )
  return { rules, categories, rooms }
})
