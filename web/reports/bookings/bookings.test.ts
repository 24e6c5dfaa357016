/*
 * Checks that bookings are summed for each room, and spread over the months of a range with 0
 * where a month has none.
 */
import { expect, it } from 'vitest'
import { bookedLines, courseOf } from './bookings'

/**
 * Whatever was not opened counts as cancelled, so the counts add up: room 7 has 2 + 5 bookings, of
 * which 1 + 5 were opened and 1 + 0 cancelled.
 */
const row = (roomid: number, dt: string, totalcount: number, kdcount = 0) => ({
  roomid,
  dt,
  name: `包间${roomid}`,
  totalcount,
  kdcount,
  cancelcount: totalcount - kdcount,
  inbookcount: 0
})
// a month is named by any day within it, and nobody promises an order
const rows = [row(7, '2027-03-01', 2, 1), row(3, '2027-01-31 00:00:00', 4), row(7, '2027-01-15', 5, 5)]
const range = { sdt: '', edt: '', smonth: '2027-01', emonth: '2027-03', syear: '', eyear: '' }
const span = { range, kind: 1 } as const

it('a room has all of its bookings, and under them those of each month', () => {
  const [first, second] = bookedLines(rows, 'roomid', span)
  expect(first!.line).toMatchObject({ name: '包间7', totalcount: 7, kdcount: 6, cancelcount: 1 })
  expect(first!.parts.map(({ dt, totalcount }) => [dt, totalcount])).toEqual([
    ['2027-03', 2],
    ['2027-01', 5]
  ])
  expect(second!.line.totalcount).toBe(4)
})

it('every booking stands at its own month, wherever its row comes', () => {
  // Room 7 comes with March before January, yet its values follow the periods.
  expect(courseOf(rows, 'roomid', 'name', span)).toEqual({
    periods: ['2027-01', '2027-02', '2027-03'],
    lines: [
      { name: '包间7', values: [5, 0, 2] },
      { name: '包间3', values: [4, 0, 0] }
    ]
  })
})
