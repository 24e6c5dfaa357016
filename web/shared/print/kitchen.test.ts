// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { notices } from '../../core/notices'
import { awaitOrder, loseLine, takeOrder, tellUnprinted, watchKitchen } from './kitchen'

const told = () => notices.map(({ message }) => message)
const seconds = (count: number) => vi.advanceTimersByTime(count * 1000)

/**
 * The room number comes from the table's name, so A1 and A2 differ in `roomid` even with equal
 * goods.
 */
const order = (table: string, goods = '桂花糕') => ({ table, roomid: Number(table.slice(1)), goodlist: goods })
const send = (table: string, goods?: string) => awaitOrder(order(table, goods), true)
/**
 * The second call reports the ticket as printed, which drops it from the kept ones.
 */
const back = (table: string, goods?: string) => takeOrder(order(table, goods))()
/** An order that the hub brings back: from then on this desk knows that it does. */
function returned() {
  send('A9')
  back('A9')
}
const missing = (tables: string, cause = '') => `${cause}这台电脑没有打印${tables}的点单小票，请向后厨确认是否收到。`

let leave: () => void
// Fake timers must be in place before `watchKitchen`, and the storage empty, so that each case
// starts with no tickets and no order known to come back.
beforeEach(() => {
  vi.useFakeTimers()
  sessionStorage.clear()
  leave = watchKitchen()
})
afterEach(() => {
  leave()
  vi.useRealTimers()
})

// Two limits decide these cases: a ticket is late after 10 seconds and, if still untold, forgotten
// after 600. Lateness is told only once some order has come back in time. So A1 at 60 seconds is
// named as soon as A9 returns, while at 601 it is already gone. An equal order that returns after
// 60 seconds proves nothing, since its ticket was late by then.
it.each<[string, () => void, string[]]>([
  ['an order that does not come back', () => (returned(), send('A1'), seconds(10)), [missing('A1')]],
  ['nothing before its time is over', () => (returned(), send('A1'), seconds(9.9)), []],
  ['nothing where the server leaves out who has sent it', () => (send('A1'), send('A2'), seconds(60)), []],
  [
    'nothing there either, when another desk orders the same later on',
    () => (send('A1'), seconds(60), back('A1'), send('A2'), seconds(10)),
    []
  ],
  ['what was lost before one came back', () => (send('A1'), seconds(60), returned()), [missing('A1')]],
  ['nothing that guests have long asked for', () => (send('A1'), seconds(601), returned()), []],
  ['the tables before, too', () => (returned(), send('A1'), seconds(11), send('A2'), seconds(11)), [missing('A1、A2')]],
  ['one of two equal orders', () => (returned(), send('A1'), send('A1'), back('A1'), seconds(10)), [missing('A1')]],
  ['the table, not the goods', () => (returned(), send('A1'), send('A2'), back('A1'), seconds(10)), [missing('A2')]],
  [
    'the goods, not the table',
    () => (send('A1'), send('A1', '龙井'), back('A1', '龙井'), seconds(10)),
    [missing('A1')]
  ],
  ['nothing of what comes late', () => (returned(), send('A1'), seconds(26), back('A1')), []],
  [
    'a line that was lost meanwhile',
    () => (returned(), send('A1'), loseLine(), seconds(10)),
    [missing('A1', '与服务器的连接中断，')]
  ],
  [
    'a line that is away, at once, and not as the cause of what else is missing',
    () => (returned(), send('A1'), awaitOrder(order('A2'), false), seconds(10)),
    [missing('A1、A2')]
  ],
  [
    'who has refused',
    () => (tellUnprinted({ table: 'A1' }), tellUnprinted({ table: 'A2', printer: '水吧' })),
    ['这台电脑没有打印A1的点单小票；云打印机“水吧”可能没有打印A2的点单小票，请向后厨确认是否收到。']
  ]
])('tells of %s', (_what, happens, expected) => {
  happens()
  expect(told()).toEqual(expected)
})

it('names no table again that somebody has read of', () => {
  tellUnprinted({ table: 'A1' })
  // Closing the shown notice drops the tickets it named, so A1 can't turn up beside A2.
  notices[0]!.close()
  tellUnprinted({ table: 'A2' })
  expect(told()).toEqual([missing('A2')])
})

it('tells of an order that a reload has kept from its printer', () => {
  send('A1')
  // The returned function is not called, so the ticket stays marked as on its way to a printer.
  takeOrder(order('A1'))
  expect(told()).toEqual([])
  // Copied before leaving and put back afterwards, so the new watch reads what a reload would
  // find.
  const stored = { ...sessionStorage }
  leave()
  Object.assign(sessionStorage, stored)
  leave = watchKitchen()
  expect(told()).toEqual([missing('A1')])
})

it('goes on after a reload, and ends with the login', () => {
  returned()
  tellUnprinted({ table: 'A1' })
  send('A2')
  const stored = { ...sessionStorage }
  leave()
  // The old timer for A2 still fires here, but with nobody logged in there are no tickets to tell
  // of.
  seconds(20)
  expect(told()).toEqual([])
  Object.assign(sessionStorage, stored)
  leave = watchKitchen()
  expect(told()).toEqual([missing('A1')])
  // A1 was shown at once because it had been told before; A2 gets a full 10 seconds anew, whatever
  // time passed before the reload.
  seconds(10)
  expect(told()).toEqual([missing('A1、A2')])
})
