/*
 * Gives every shop that is not a warehouse the same set of sample bills, placed back in time from
 * the current moment. The inner bill helper opens one, and settled then closes it along with the
 * bills merged into it, writing the stop, the payment and the settlement straight onto the
 * objects. Finished bills come first; those after them stay open, one with a prepayment and one
 * paused.
 */
import type { PayTypeCode } from '../../contract'
import { lineOf, newBill, pauseBill, payable, payNames, prepay, type Bill, type Settlement } from './bills'
import { minutesLater, now, timeText } from './clock'
import { company, nextId, type Shop } from './company'
import { house } from './rooms'

/** A few days of bills and a shop in the middle of its afternoon. */
export function fillShops() {
  for (const shop of company.shops.filter(shop => !shop.warehouse)) fill(shop)
}

function fill(shop: Shop) {
  const { rooms, rules } = house(shop)
  // The assertion hides a name that no room has: the bill would then quietly become one without a
  // room.
  const room = (name: string) => rooms.find(room => room.name === name)!

  /** A bill that was opened so many minutes ago. */
  function bill(name: string, ago: number, goods: [id: number, quantity: number][], more: Partial<Bill> = {}): Bill {
    const opened = minutesLater(now(), -ago)
    const place = name ? room(name) : undefined
    const rule = place && rules.find(rule => rule.Id === place.category.rule)!
    // What is in more is spread last and wins over these defaults, so 云栖 gets 8 peoples although
    // the default stops at 4.
    return newBill(shop, {
      roomid: place?.Id ?? 0,
      opuser: 13,
      opened,
      peoples: place ? Math.min(4, place.seats) : 1,
      segments: place && rule ? [{ room: place, rule, from: opened }] : [],
      lines: goods.map(([goods_id, quantity]) => ({
        ...lineOf(shop, nextId(), { goods_id, quantity, by: 13 }),
        at: minutesLater(opened, 2)
      })),
      ...more
    })
  }

  /** Settles a bill `minutes` after it was opened. */
  function settled(main: Bill, minutes: number, paytype: PayTypeCode, merged: Bill[] = []) {
    const at = minutesLater(main.opened, minutes)
    for (const each of [main, ...merged]) {
      each.stop = { at, automatic: false }
      for (const segment of each.segments) segment.to = at
      for (const line of each.lines) line.Checkoutgood = true
    }
    // Linked before payable is asked, so the total is worked out on bills that are already stopped
    // and merged.
    for (const each of merged) Object.assign(each, { state: 9, mergedInto: main.Id })
    const total = payable(shop, main)
    const settlement: Settlement = {
      at,
      by: 13,
      kind: paytype === 6 ? 1 : paytype === 7 ? 2 : 0,
      total,
      memberDiscount: 0,
      couponDiscount: 0,
      activityDiscount: 0,
      pointsDiscount: 0,
      manualDiscount: 0,
      points: 0,
      memo: '',
      log_no: ''
    }
    main.payments.push({
      paytypeid: paytype,
      paytypename: payNames[paytype],
      paymoney: total,
      orderdate: timeText(at),
      MasterName: '林晓',
      memo: '',
      bill_id: main.Id
    })
    main.state = paytype === 6 ? 10 : paytype === 7 ? 4 : 1
    main.settled = settlement
    // Merged bills carry the same settlement with a total of 0, so a sum over settled bills counts
    // the money once.
    for (const each of merged) each.settled = { ...settlement, total: 0 }
  }

  const day = 24 * 60
  settled(
    bill(
      '松风',
      2 * day,
      [
        [5, 2],
        [9, 1]
      ],
      { memberId: 1, clientname: '王清和' }
    ),
    150,
    8,
    [
      bill('A2', 2 * day, [[1, 2]]),
      bill('A3', 2 * day - 10, [
        [3, 1],
        [11, 2]
      ])
    ]
  )
  settled(
    bill('A1', day + 300, [
      [1, 1],
      [10, 1]
    ]),
    60,
    6
  )
  settled(
    bill(
      '兰亭',
      day + 240,
      [
        [6, 1],
        [12, 1]
      ],
      { memberId: 2, clientname: '李明月' }
    ),
    120,
    7
  )
  // An empty name makes a sale without a room: roomid 0, one person and no segments.
  settled(
    bill('', day + 100, [
      [9, 2],
      [13, 1]
    ]),
    1,
    0
  )
  // This bill and the next two end 325, 200 and 150 minutes ago (400 - 75, 380 - 180, 200 - 50),
  // within the eight hours that the first running shift reaches back.
  settled(bill('B1', 400, [[7, 1]]), 75, 2)
  settled(
    bill(
      '云栖',
      380,
      [
        [17, 1],
        [5, 1]
      ],
      { peoples: 8 }
    ),
    180,
    3
  )
  settled(bill('A6', 200, [[2, 2]]), 50, 0)

  // Nothing is settled from here on. A1, 松风 and 云栖 can be taken again because their earlier bills
  // have ended.
  bill('A1', 42, [
    [1, 2],
    [9, 1]
  ])
  bill('A5', 15, [[4, 1]])
  bill(
    'B2',
    95,
    [
      [5, 1],
      [11, 1]
    ],
    { memo: '靠窗' }
  )
  const guests = bill(
    '松风',
    128,
    [
      [5, 2],
      [2, 1],
      [12, 1]
    ],
    { memberId: 1, clientname: '王清和', peoples: 6 }
  )
  prepay(guests, 0, 100, 13, '预付款  ')
  pauseBill(bill('梅坞', 70, [[6, 1]]), 40, 13, nextId())
  bill('云栖', 64, [[17, 1]], { peoples: 8 })
}
