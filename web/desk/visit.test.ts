// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { makeDialogs } from '../core/dialogs'
import type { ChosenRoom, Desk } from './desk'
import { visitRoom } from './visit'

/**
 * One entry for each request for the bill, in the order of asking, so that a test can answer them
 * in any order. Called without a total, an entry makes its request fail.
 */
const answers = vi.hoisted(() => [] as ((total?: number, bill?: number) => void)[])
/**
 * Activities are answered apart from the bill, because the lines are shown before their prices are
 * known.
 */
const activities = vi.hoisted(() => [] as (() => void)[])
/**
 * Collects failures and warnings alike: it stays empty only if the cashier was told nothing.
 */
const told = vi.hoisted(() => [] as unknown[])
vi.mock('../core/say', () => {
  const note = (what: unknown) => void told.push(what)
  return { say: { failure: note, warning: note }, dropQuestions() {} }
})
const isUnanswered = vi.hoisted(() => vi.fn(() => false))
vi.mock('../core/booking', () => ({ isUnanswered }))
vi.mock('../core/requests', () => ({
  RequestFailure: Error,
  post: (path: string) =>
    new Promise((resolve, reject) => {
      const detail = [{ goods_id: 9, price: 18, quantity: 1, total: 18, state: 0 }]
      // Bill 55 unless a test names another, which then stands for the next guests.
      const answer = (phraseMoney?: number, Id = 55) =>
        phraseMoney === undefined
          ? reject(new Error('lost'))
          : resolve({ code: '1', result: { bill: [{ Id, phraseMoney }], detail } })
      // Applies to goods 9 and brings their price of 18 down to 14.4.
      const ActInfo = '[{"value1":8,"value3":"9"}]'
      if (path === 'Tea/GetRoomBill') answers.push(answer)
      else activities.push(() => resolve({ code: '1', result: [{ Sendway: 0, ActInfo }] }))
    })
}))

const rereadRoom = vi.fn()
const visitTable = (dialogs = makeDialogs()) =>
  visitRoom({ board: { noteAmount() {}, rereadRoom }, dialogs } as unknown as Desk, { roomid: 7 } as ChosenRoom)

it('whoever reloads a bill goes on with one that is as new, though pushes load it again and answers come in any order', async () => {
  const visit = visitTable()
  const seen: unknown[] = []
  const load = (name: string) => visit.reload().then(() => seen.push([name, visit.bill.phraseMoney]))
  const loads = ['first', 'second', 'third'].map(load)
  // The second request is answered first and shows 20. The older first one then brings 10, which
  // is dropped, so its caller goes on with 20 as well.
  answers[1]!(20)
  await loads[1]
  answers[0]!(10)
  await loads[0]
  answers[2]!(30)
  await loads[2]
  expect(seen).toEqual([
    ['second', 20],
    ['first', 20],
    ['third', 30]
  ])
})

it('a bill that is read again keeps the prices of its activities, and a lost answer is asked for once more', async () => {
  // Requests of the test before are still in these lists, and the indexes below count from 0.
  answers.length = activities.length = 0
  const visit = visitTable()
  const price = () => visit.record!.currentBillDetail[0]!.discountprice
  const first = visit.reload()
  answers[0]!(18)
  await first
  activities[0]!()
  await vi.waitFor(() => expect(price()).toBe(14.4))

  const again = visit.reload()
  // This answer is lost. As a record is already loaded, reload asks again by itself, which makes
  // the third request.
  answers[1]!()
  await vi.waitFor(() => expect(answers).toHaveLength(3))
  expect(visit.isReading).toBe(true)
  answers[2]!(18)
  // The second activities request is still open: 14.4 comes from the activities kept from the
  // first load, and the lost answer was not told.
  expect([await again, visit.isReading, price(), told]).toEqual([true, false, 14.4, []])
})

it('a visit never goes over to the bill of the next guests, but closes', async () => {
  answers.length = told.length = 0
  const dialogs = makeDialogs()
  const visit = visitTable(dialogs)
  void dialogs.open({}, { visit }, 7)
  const first = visit.reload()
  answers[0]!(18)
  await first
  const again = visit.reload()
  // Room 7 now answers with bill 56. The visit keeps 55, warns and closes its dialog.
  answers[1]!(0, 56)
  await again
  expect([visit.bill.Id, dialogs.shown.length, told]).toEqual([55, 0, [expect.stringContaining('桌台已经更新')]])
})

it('where a bill was not taken out of its room after all, the board looks whether another desk has done so', async () => {
  // The mock is shared by the whole file, so calls from earlier tests have to go first.
  rereadRoom.mockClear()
  const visit = visitTable()
  await visit.leave(Promise.resolve('moved'))
  // Any result but undefined means that the bill has left, so the board need not look.
  expect([visit.isLeaving, rereadRoom.mock.calls]).toEqual([true, []])
  const booking = { about: 'Tea/Trans 55', name: '' }
  await visit.leave(Promise.resolve(undefined), booking)
  expect([visit.isLeaving, rereadRoom.mock.calls]).toEqual([false, [[7]]])
  // its late answer goes on from what is open
  isUnanswered.mockReturnValue(true)
  // While the booking still waits for its answer, the board is not read again: the count stays at
  // one.
  await visit.leave(Promise.resolve(undefined), booking)
  expect(rereadRoom).toHaveBeenCalledOnce()
})
