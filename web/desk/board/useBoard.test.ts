// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, type App } from 'vue'
import type { BoardRoom } from '../../../contract'
import { say } from '../../core/say'
import { useBoard, type RoomBoard } from './useBoard'

/**
 * A post that waits in `requests`. Each test decides when and in which order the answers come, and
 * so plays through overtaken loads and late rows.
 */
interface Request {
  path: string
  ask: Record<string, unknown>
  answer(result: unknown): Promise<void>
  fail(): Promise<void>
}
const requests: Request[] = []
const settle = async () => void (await vi.advanceTimersByTimeAsync(0))

vi.mock('../../core/requests', () => ({
  post: (path: string, ask: Record<string, unknown>) =>
    new Promise((resolve, reject) => {
      // Resolves first, then hands out the promise of `settle`: whoever awaits `answer` finds the
      // board already updated and the requests that follow from it already in `requests`.
      const answer = (result: unknown) => (resolve({ code: '1', result }), settle())
      const fail = () => (reject(new Error('no line')), settle())
      requests.push({ path, ask, answer, fail })
    })
}))
vi.mock('../../core/say', () => ({ say: { failure: vi.fn(), error: vi.fn() } }))

/** The requests since the last look. */
const sent = () => requests.splice(0)
const paths = () => sent().map(({ path }) => path)

/**
 * Room 7 has bill 70, room 8 bill 80; `billOf` follows the same rule, so that `noteAmount` finds
 * its row. `phrase` is the figure by which the tests tell one version of a row from another.
 */
const row = (roomid: number, phrase = 0, fields: Partial<BoardRoom> = {}) =>
  ({
    roomid,
    billid: roomid * 10,
    phrase,
    state: 1,
    pauseminute: 0,
    arrivetime: '2026-05-01 14:00:00',
    ...fields
  }) as BoardRoom
const billOf = (roomid: number) => ({ Id: roomid * 10, roomid })
const hall = (...rooms: BoardRoom[]) => [{ Id: 1, name: '散座', roomtype: 2, rooms }]

let app: App
const onRead = vi.fn<(room: BoardRoom) => void>()
let board: RoomBoard
const amounts = () => board.data.flatMap(({ rooms }) => rooms.map(({ phrase }) => phrase))

function visit() {
  app = createApp({ setup: () => ((board = useBoard(onRead)), () => null) })
  app.mount(document.createElement('div'))
}

// The clock is faked and the session key set before mounting, since `useBoard` starts its interval
// and reads the login during setup. Each test then begins with rooms 7 and 8 at 100 and the time
// at 14:30.
beforeEach(async () => {
  vi.useFakeTimers()
  localStorage.clear()
  sessionStorage.setItem('SessionKey', 'one')
  sent()
  visit()
  void board.loadRooms(-1, 0)
  await sent()[0]!.answer(hall(row(7, 100), row(8, 100)))
  await sent()[0]!.answer('2026-05-01 14:30:00')
})
// Unmounts while the clock is still faked, so that the interval and a pending write are cleared on
// the clock that made them.
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

it('reads figures that come as texts, and texts that are missing', async () => {
  void board.loadRooms(-1, 0)
  const rooms = [{ roomid: 7, roomname: null, state: '3', arrivatedate: null }]
  await sent()[0]!.answer([{ Id: 1, name: null, roomtype: '2', other_billings: null, rooms }])
  expect(board.data).toMatchObject([
    { name: '', roomtype: 2, other_billings: '', rooms: [{ roomname: '', state: 3, arrivatedate: '' }] }
  ])
})

it('tells a shop without rooms from a filter that finds none', async () => {
  const load = async (state: number, kind: 0 | 2, rooms: BoardRoom[]) => {
    void board.loadRooms(state, kind)
    // A load that was answered leaves a request for the time behind it, so the newest entry is the
    // load.
    await sent()
      .at(-1)!
      .answer(hall(...rooms))
    return board.isBare
  }
  // A load of state 1 and kind 2 without rooms proves nothing and leaves the flag as it was: false
  // here, true after the full load has found none. A single room clears it, whatever was asked
  // for.
  expect(await load(1, 2, [])).toBe(false)
  expect(await load(-1, 0, [])).toBe(true)
  expect(await load(1, 2, [])).toBe(true)
  expect(await load(1, 2, [row(7)])).toBe(false)
})

it('shows the rooms of the last visit until those of now have come, and works with none of them', async () => {
  const shownAgain = () => {
    app.unmount()
    visit()
    return board.categories.flatMap(({ rooms }) => rooms.map(({ phrase }) => phrase))
  }
  expect(shownAgain()).toEqual([100, 100])
  expect([board.data, board.find(7)]).toEqual([[], undefined])
  void board.loadRooms(-1, 0)
  await sent()[0]!.answer(hall(row(7, 1)))
  expect(board.categories).toEqual(board.data)

  sessionStorage.setItem('SessionKey', 'of another login')
  expect(shownAgain()).toEqual([])
})

it('shows only the load that was started last', async () => {
  board.reloadRooms()
  board.reloadRooms()
  const [first, second] = sent()
  await first!.answer(hall(row(7, 1)))
  expect([amounts(), board.busy]).toEqual([[100, 100], true])
  await second!.answer(hall(row(7, 2)))
  expect([amounts(), board.busy]).toEqual([[2], false])
})

it('tells of every row that the server sends, so that open dialogs are checked like the board', async () => {
  onRead.mockClear()
  const heard = () => onRead.mock.calls.splice(0).map(([{ roomid, phrase }]) => [roomid, phrase])
  board.rereadRoom(8)
  await sent()[0]!.answer([row(8, 130)])
  expect(heard()).toEqual([[8, 130]])
  // A row asked for at the same time as a load, or later, wins over it: without these 10 ms room 8
  // would be heard with 130 again instead of 2.
  await vi.advanceTimersByTimeAsync(10)
  void board.loadRooms(-1, 0)
  await sent()[0]!.answer(hall(row(7, 1), row(8, 2)))
  expect(heard()).toEqual([
    [7, 1],
    [8, 2]
  ])
})

it('keeps the board when a load fails, and says so', async () => {
  board.reloadRooms()
  await sent()[0]!.fail()
  expect([amounts(), board.busy]).toEqual([[100, 100], false])
  expect(say.failure).toHaveBeenCalledOnce()
})

it('keeps a room that was re-read while the board was on its way, but no older one', async () => {
  // Room 8 is re-read 10 ms before the load starts, so the load's 100 replaces its 130. Room 7 is
  // asked for after the load, so its 120 stays although the load brings 100.
  board.rereadRoom(8)
  await sent()[0]!.answer([row(8, 130)])
  await vi.advanceTimersByTimeAsync(10)
  board.reloadRooms()
  const [load] = sent()
  board.applyRoomPush('7')
  await sent()[0]!.answer([row(7, 120)])
  await load!.answer(hall(row(7, 100), row(8, 100)))
  expect(amounts()).toEqual([120, 100])
})

it('shows no room as it was before the board was asked for, whichever answer comes last', async () => {
  // The room is asked for 10 ms before the board. An answer that comes first is put and then
  // replaced by the load's 150; one that comes last is dropped, because its time lies before
  // `shownFrom`.
  for (const isLast of [true, false]) {
    board.applyRoomPush('7')
    await vi.advanceTimersByTimeAsync(10)
    board.applyRoomPush('7,8')
    const [room, load] = sent()
    if (!isLast) await room!.answer([row(7, 1)])
    await load!.answer(hall(row(7, 150)))
    if (isLast) await room!.answer([row(7, 1)])
    expect(amounts()).toEqual([150])
    sent()
    await vi.advanceTimersByTimeAsync(10)
  }
})

it('lets whoever waits for the rooms wait for those that are shown', async () => {
  const ended = vi.fn()
  void board.loadRooms(-1, 0).then(ended)
  board.reloadRooms()
  const [first, second] = sent()
  // The overtaken load returns `lastLoad`, so the promise of its caller hangs on the second one.
  await first!.answer(hall(row(7, 1)))
  expect(ended).not.toHaveBeenCalled()
  await second!.answer(hall(row(7, 2)))
  expect(ended).toHaveBeenCalledOnce()
})

it('takes only the newest answer for a room', async () => {
  board.applyRoomPush('7')
  board.applyRoomPush('7')
  const [first, second] = sent()
  await second!.answer([row(7, 2)])
  await first!.answer([row(7, 1)])
  expect(amounts()).toEqual([2, 100])
})

it.each<[string, string, (request: Request) => Promise<void>]>([
  ['a room that the board does not show', '99', request => request.answer([row(99)])],
  ['a room that has gone', '7', request => request.answer([])],
  ['a failed request', '7', request => request.fail()]
])('loads the whole board after %s', async (_name, push, end) => {
  // The cases end alike in `rereadRoom`: no row could be put in place, so the whole board is asked
  // for.
  board.applyRoomPush(push)
  await end(sent()[0]!)
  expect(paths()).toEqual(['Default/GetRoom'])
})

it('lets pushes of several rooms that come during a reload share the next one', async () => {
  // The first push starts the load, the other four only set `again`, and together they get one
  // further load when it ends.
  for (let push = 0; push < 5; push++) board.applyRoomPush('7,8')
  const [load, ...more] = sent()
  expect(more).toEqual([])
  await load!.answer(hall(row(7, 1)))
  expect(paths()).toEqual(['Default/getServiceTime', 'Default/GetRoom'])
})

it('does not load the board again and again for a room that stays overdue', async () => {
  board.reloadRooms()
  await sent()[0]!.answer(hall(row(7, 0, { state: 3, canceldate: '2026-05-01 14:00:00' })))
  await sent()[0]!.answer('2026-05-01 14:30:00')
  // This re-read was started by the recount after a load, with `mayReload` false, so its failure
  // ends here. Another load would bring the same overdue room and start over.
  await sent()[0]!.fail()
  expect(paths()).toEqual([])
})

it('reads the time every minute, and only while it is shown', async () => {
  await vi.advanceTimersByTimeAsync(60_000)
  const [time] = sent()
  await time!.fail()
  expect(board.timeNow).toBe('2026-05-01 14:30:00')
  await vi.advanceTimersByTimeAsync(60_000)
  await sent()[0]!.answer('2026-05-01 15:32:00')
  expect(board.data[0]!.rooms[0]!.timespan).toBe('1小时32分钟')
  app.unmount()
  await vi.advanceTimersByTimeAsync(180_000)
  expect(paths()).toEqual([])
})

it.each([
  ['at most 120 s', 120_001],
  ['not beyond a clock that is set back', -13 * 3_600_000]
])("shows a bill's own total until the server has a newer figure, and %s", async (_until, later) => {
  const reread = async (phrase: number) => {
    board.rereadRoom(7)
    await sent()[0]!.answer([row(7, phrase)])
    return amounts()[0]
  }
  board.noteAmount(billOf(7), 120)
  expect(amounts()).toEqual([120, 100])
  // 100 is what the server said before the bill was noted, so 120 stays; 130 is a new figure and
  // takes over, and the 125 noted after it does not displace it.
  expect(await reread(100)).toBe(120)
  expect(await reread(130)).toBe(130)
  board.noteAmount(billOf(7), 125)
  expect(amounts()[0]).toBe(130)
  vi.setSystemTime(Date.now() + later)
  expect(await reread(100)).toBe(100)
})

it("never shows a settled bill's total on the next bill of its room", () => {
  board.noteAmount({ Id: 69, roomid: 7 }, 120)
  expect(amounts()).toEqual([100, 100])
})

it('asks for the chosen kind and state, and completes the board before another state is chosen', async () => {
  board.chooseState(3)
  expect(paths()).toEqual([])
  board.chooseTab('2')
  const [load] = sent()
  expect(load!.ask).toEqual({ state: 3, catetype: 2 })
  // also while that load is under way
  board.loadOtherStates()
  // `loadOtherStates` goes by what was asked for last, not by what has arrived: the pending load
  // for state 3 is enough to ask for -1.
  expect(sent()).toMatchObject([{ ask: { state: -1, catetype: 2 } }])

  board.chooseTab('2')
  await sent()[0]!.answer(hall(row(7)))
  sent()
  board.loadOtherStates()
  const [whole] = sent()
  expect(whole!.ask).toEqual({ state: -1, catetype: 2 })
  await whole!.answer(hall(row(7), row(8)))
  sent()
  board.loadOtherStates()
  expect(paths()).toEqual([])
  expect(localStorage.getItem('CurrentCateType')).toBe('2')

  board.chooseTab('3')
  // The loaded rooms were asked for as kind 2, so those of kind 3 are not known yet and the old
  // ones are seen unfiltered until the answer is there.
  expect(board.categories).toHaveLength(1)
  await sent()[0]!.answer([])
  expect(board.categories).toEqual([])
})

it('stores the board once for a burst of changes, and before the page goes', async () => {
  const write = vi.spyOn(JSON, 'stringify')
  for (const phrase of [1, 2, 3]) board.noteAmount(billOf(8), phrase)
  expect(write).not.toHaveBeenCalled()
  // The wait of 3000 ms runs from the first change and is not restarted by later ones.
  await vi.advanceTimersByTimeAsync(5000)
  expect(write).toHaveBeenCalledOnce()
  board.noteAmount(billOf(8), 4)
  dispatchEvent(new Event('pagehide'))
  expect(JSON.parse(localStorage.getItem('roomDatas')!)[0].rooms[1].phrase).toBe(4)
})

it('leaves nothing on the workstation after the session has ended', () => {
  sessionStorage.clear()
  board.noteAmount(billOf(8), 4)
  // Unmounting writes at once what is waiting, but the login no longer matches, so the write is
  // left out.
  app.unmount()
  expect(localStorage.getItem('roomDatas')).toBeNull()
})
