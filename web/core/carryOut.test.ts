// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { Booking } from './carryOut'
import type { Lasting } from './lasting'

/**
 * Hoisted, because vitest lifts the `vi.mock` calls above the imports, and their factories need
 * these functions by then. `ask` answers yes unless a test gives it another answer, so a test that
 * forgets a question still sends.
 */
const said = vi.hoisted(() => ({
  success: vi.fn(),
  error: vi.fn(),
  warning: vi.fn(),
  info: vi.fn(),
  notice: vi.fn(),
  ask: vi.fn(async (_text: string, _title?: string, _options?: object): Promise<boolean | 'other'> => true),
  dropQuestions: vi.fn()
}))
vi.mock('./say', () => ({
  say: { success: said.success, error: said.error, warning: said.warning, info: said.info },
  ask: said.ask,
  dropQuestions: said.dropQuestions,
  notice: said.notice,
  // Takes the place of the real wording: a failure made without a reason, as `lost` gives it, is
  // told with this fixed text.
  failureReason: ({ reason }: { reason: string }) => reason || '网络连接失败，请检查网络后重试'
}))
// the desk's own clock may go wrong
vi.mock('./shopTime', () => ({ shopTimeAt: () => new Date(2027, 4, 6, 18, 5) }))
/**
 * Stands outside the modules that `freshPage()` loads anew, so what was kept here outlives a
 * "reload" within a test, as a disk would.
 */
const disk = vi.hoisted(() => new Map<string, unknown>())
vi.mock('./lasting', async actual => ({
  ...(await actual<object>()),
  lastingRecords: () => ({
    // The way through JSON drops functions. A try that is read back after a reload therefore has
    // no `arrived` of its own, which is what the tests of a closed window rest on.
    keep: async (record: Lasting) => void disk.set(record.id, JSON.parse(JSON.stringify(record))),
    drop: async (id: string) => void disk.delete(id),
    all: async () => [...disk.values()]
  })
}))

/** The page as it is after a load. */
async function freshPage() {
  // Throws away what the modules hold in memory, such as `running` and the reader that an open try
  // carries, while `disk` and `sessionStorage` stay. `RequestFailure` is imported after it too, so
  // that it belongs to the same set of modules as `carryOut`.
  vi.resetModules()
  const { carryOut } = await import('./carryOut')
  const { RequestFailure } = await import('./requests')
  return {
    carryOut,
    // A function, since each call needs a rejection of its own; the two below are bare errors.
    // Without a status it counts as 504 in `firstLook()`, so the booking may still arrive. 500 and
    // 503 lie below that and count as ended, provided that a record can tell.
    lost: () => Promise.reject(new RequestFailure()),
    failed: new RequestFailure(503),
    fault: new RequestFailure(500)
  }
}

const paid: Booking = { about: 'prepaid 17', name: '松风预付款100元' }
const done = { code: '1', result: '' } as const

// on a busy machine the first load takes longer than a test may
beforeAll(async () => void (await freshPage()), 60_000)

beforeEach(() => {
  // `Date` has to move along with the timers: the age of a try is `Date.now() - at`, and it
  // decides between waiting, asking and giving up.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  sessionStorage.clear()
  disk.clear()
  vi.clearAllMocks()
  // Clearing the mocks forgets their calls but not an answer that a test has set for good, so the
  // yes is set anew.
  said.ask.mockResolvedValue(true)
})
afterEach(() => vi.useRealTimers())
/**
 * The async form lets promises settle between the timers. `watch()` sets its next timer only after
 * it has awaited a read, so a plain advance would get no further than the first.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
/**
 * Changes the shop that `operator()` gives, and with it every key from `keyOf()`: the same booking
 * is then another one.
 */
const inShop = (id: number) => sessionStorage.setItem('UserInfo', `12|${id}|1|1`)

// Without a booking nothing is noted or followed: the reason goes from `refusedBy` straight to
// `conclude()`, which says it and gives nothing back.
it.each([
  ['a refusal', { code: '0', result: '余额不足' }, '余额不足'],
  ['a refusal without a reason', { code: '0' }, '保存失败'],
  ['a nested refusal', { code: '1', result: { status: -1, msg: '已结账' } }, '已结账'],
  ['a nested failure', { code: '1', result: { status: 0 } }, '保存失败'],
  ['an answer that nobody can read', undefined, '服务器的回复无法识别']
])('%s is no success', async (_name, answer, reason) => {
  const { carryOut } = await freshPage()
  const result = await carryOut({
    send: async () => answer,
    doneBy: 'status',
    success: '保存成功',
    otherwise: '保存失败'
  })
  expect(result).toBeUndefined()
  expect(said.error).toHaveBeenCalledWith(reason)
  expect(said.success).not.toHaveBeenCalled()
})

/**
 * Says nothing of any code but "7". `refusedBy` then falls back to what `notDone` has found, so a
 * status of 0 stays a refusal although this function has no objection.
 */
const ownCode = (answer: { code: string }) => (answer.code === '7' ? '请发送验证码' : undefined)
it.each<[what: string, answer: object | string, own: object, reason: string | undefined]>([
  [
    'a refusal that the caller knows nothing of',
    { code: '1', result: { status: 0, msg: '已停用' } },
    { refused: ownCode },
    '已停用'
  ],
  ['a code of its own', { code: '7', result: 1 }, { refused: ownCode }, '请发送验证码'],
  ['a success', { code: '1', result: 1 }, { refused: ownCode }, undefined],
  ['a nested refusal below 0', { code: '1', result: { status: -3 } }, { refused: () => undefined }, '保存失败'],
  ['any reason', { code: '0', result: '没有权限' }, { instead: '授权密码错误' }, '授权密码错误'],
  ['a text that refuses', '该手机号码已经存在', { refusedText: (text: string) => text }, '该手机号码已经存在'],
  ['a text that tells of a success', '1', { refusedText: () => undefined }, undefined],
  [
    'a refusal where a text is expected',
    { code: '0', result: '没有权限' },
    { refusedText: () => undefined },
    '没有权限'
  ],
  ['a text where none is expected', 'OK', { refused: () => undefined }, '服务器的回复无法识别']
])('%s is told as the caller says, and makes no refusal a success', async (_what, answer, own, reason) => {
  const { carryOut } = await freshPage()
  const send = async () => answer as { code: string }
  const result = await carryOut({ send, otherwise: '保存失败', success: '保存成功', ...own })
  // Both halves are compared at once: a refusal gives no result and a reason, a success gives its
  // answer and no reason.
  expect([result, said.error.mock.lastCall?.[0]]).toEqual([reason ? undefined : { answer }, reason])
})

it('where only a "1" counts, nothing else is a success', async () => {
  const { carryOut } = await freshPage()
  const send = async () => ({ code: '-1', result: '' })
  expect(await carryOut({ send, doneBy: 'code 1', otherwise: '合并失败' })).toBeUndefined()
  expect(said.error).toHaveBeenCalledWith('合并失败')
})

// With an empty reason the lead stands alone and loses its closing colon: "删除失败：" becomes "删除失败".
it.each([
  ['库存不足', '删除失败：库存不足'],
  ['', '删除失败']
])('words stand before the reason "%s" of a refusal', async (reason, told) => {
  const { carryOut } = await freshPage()
  await carryOut({ send: async () => ({ code: '0', result: reason }), lead: '删除失败：' })
  expect(said.error).toHaveBeenCalledWith(told)
})

it('a double press sends once', async () => {
  const { carryOut } = await freshPage()
  let answer = (_given: typeof done) => {}
  const send = vi.fn(() => new Promise<typeof done>(resolve => (answer = resolve)))
  const press = () => carryOut({ send, booking: { about: 'cancel 5', name: '取消桂花糕×1' } })
  // Both calls run in the same turn. That is enough, because `carryOut()` enters a press into
  // `running` before it first awaits anything, if it has no question to ask.
  const presses = [press(), press()]
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  expect(await press(), 'nor one that comes while it is saved').toBeUndefined()
  expect(said.warning).not.toHaveBeenCalled()
  // Goes beyond the 2000 ms within which another press counts as part of a double press and is
  // passed over in silence.
  await pass(3)
  await press()
  expect(said.warning, 'whoever comes back to it').toHaveBeenCalledWith('还在等待服务器的回复，请稍候')
  answer(done)
  await Promise.all(presses)
  expect(send).toHaveBeenCalledTimes(1)
  // With the end of the first one its entry in `running` is gone, and a success leaves no open
  // try: the same press is a new order and sends again.
  void press()
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2))
})

it('a booking whose count could not be read was never sent, and may not have been saved', async () => {
  const { carryOut, lost } = await freshPage()
  const { beforeSending } = await import('./requests')
  const arrived = vi.fn(async () => undefined)
  expect(await carryOut({ send: () => beforeSending(lost), booking: { ...paid, arrived } })).toBeUndefined()
  expect(said.error).toHaveBeenCalledExactlyOnceWith('网络连接失败，请检查网络后重试')
  await carryOut({ send: async () => done, booking: paid })
  // Neither the record nor the operator is asked: what fails inside `beforeSending` leaves no try
  // behind that might have been carried out.
  expect([arrived, said.ask].map(({ mock }) => mock.calls.length)).toEqual([0, 0])
})

it('a booking without an answer that its record shows is done, and not sent again', async () => {
  const { carryOut, lost } = await freshPage()
  const send = vi.fn(lost)
  const booking = { ...paid, arrived: async () => true }
  // The answer is missing because `firstLook()` found the record and ended with an empty outcome,
  // which counts as done.
  expect(await carryOut({ send, success: '预付成功', booking })).toEqual({ answer: undefined })
  expect(said.success).toHaveBeenCalledWith('预付成功')
  expect(send).toHaveBeenCalledOnce()
})

it('a booking that arrives later is found behind the work that goes on, and closes what is open for it', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async () => false)
  const late = vi.fn()
  expect(await carryOut({ send: lost, success: '预付成功', late, booking: { ...paid, arrived } })).toBeUndefined()
  expect(said.error.mock.lastCall![0]).toMatch(/^松风预付款100元：没有收到服务器的回复，可能还在保存/)

  // The distances double from 4 s, so the record is read after 4, 12 and 28 s. The first two reads
  // fall within these 15 s and find nothing; the third falls within the next 20 s.
  await pass(15)
  expect(late).not.toHaveBeenCalled()
  arrived.mockResolvedValue(true)
  await pass(20)
  expect(said.success).toHaveBeenCalledWith('松风预付款100元：预付成功')
  expect(late).toHaveBeenCalledOnce()
  const reads = arrived.mock.calls.length
  // Once it is known how the try ended, `watch()` stops; otherwise there would be further reads in
  // these five minutes.
  await pass(300)
  expect(arrived).toHaveBeenCalledTimes(reads)
})

it('a form that stays open when its booking has arrived late does not book it again', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async () => false)
  await carryOut({ send: lost, booking: { ...paid, arrived } })
  arrived.mockResolvedValue(true)
  await pass(10)
  expect(said.success).toHaveBeenCalledOnce()
  said.ask.mockResolvedValueOnce(false)
  const send = vi.fn(async () => done)
  // The new booking's own reader says false and yet the question comes: an earlier try is judged
  // by its own `arrived` first, and that still says true.
  expect(await carryOut({ send, booking: { ...paid, arrived: async () => false } })).toBeUndefined()
  expect(said.ask.mock.lastCall![0]).toContain('已经保存。还要再提交')
  expect(send).not.toHaveBeenCalled()
  expect(said.success).toHaveBeenCalledOnce()

  // another desk takes it back
  arrived.mockResolvedValue(false)
  // Now the earlier try's record shows nothing any more, so there is nothing to be doubled and it
  // is sent without a second question.
  expect(await carryOut({ send, booking: paid })).toEqual({ answer: done })
  expect(said.ask).toHaveBeenCalledOnce()
})

it('for two minutes the next press asks; then what is not there was not saved, and is told so', async () => {
  const { carryOut, lost } = await freshPage()
  const booking = { ...paid, arrived: async () => false }
  await carryOut({ send: lost, booking })
  const send = vi.fn(async () => done)
  said.ask.mockResolvedValueOnce(false)
  expect(await carryOut({ send, booking })).toBeUndefined()
  expect(said.ask.mock.lastCall![0]).toContain('可能还在保存')
  expect([send.mock.calls.length, said.notice.mock.calls.length]).toEqual([0, 0])

  // The reads come after 4, 12, 28, 60 and 124 s. The last is the first one past the two minutes,
  // and only there does a missing record count as not saved. That closes the try, so the next
  // press sends unasked.
  await pass(130)
  expect(said.notice.mock.lastCall![0]).toMatchObject({ title: '没有保存', duration: 0 })
  expect(await carryOut({ send, booking })).toEqual({ answer: done })
  expect(said.ask).toHaveBeenCalledOnce()
})

it('a silent server lets the desk go after 20 s, and its late answer still tells', async () => {
  const { carryOut } = await freshPage()
  const late = vi.fn()
  const send = () => new Promise<typeof done>(resolve => setTimeout(() => resolve(done), 26_000))
  const saving = carryOut({ send, cover: '加载中', success: '预付成功', late, booking: paid })
  // The race in `ended()` is lost to `patience` here, but the request goes on and its answer at 26
  // s still reaches `endLate()`.
  await pass(20)
  expect(await saving).toBeUndefined()
  expect(said.success).not.toHaveBeenCalled()
  await pass(7)
  expect(said.success).toHaveBeenCalledWith('松风预付款100元：预付成功')
  expect(late).toHaveBeenCalledWith({ answer: done })
  // a hand may have been on its way to press once more
  said.ask.mockResolvedValueOnce(false)
  expect(await carryOut({ send, booking: paid })).toBeUndefined()
  expect(said.ask.mock.lastCall![0]).toContain('已经保存。还要再提交')
})

it.each([
  ['another desk has undone since', {}, false, '可能在别处撤销了'],
  ['another purchase has used up since', { compares: true }, false, undefined],
  ['nobody can read', {}, undefined, undefined]
])('a late success that %s', async (_what, how, isThere, reason) => {
  const { carryOut } = await freshPage()
  const late = vi.fn()
  const send = () => new Promise<typeof done>(resolve => setTimeout(() => resolve(done), 26_000))
  void carryOut({ send, late, booking: { ...paid, ...how, arrived: async () => isThere } })
  await pass(27)
  // Only a record that plainly says false takes a late success back. With `compares` it isn't read
  // at all, since a changed balance proves nothing, and an unreadable one gives the benefit of the
  // doubt to the answer.
  expect([said.success, late].map(({ mock }) => mock.calls.length)).toEqual(reason ? [0, 0] : [1, 1])
  const told = said.notice.mock.lastCall?.[0] as { message: string } | undefined
  if (reason) expect(told?.message).toContain(reason)
  else expect(told).toBeUndefined()
})

it('each new record without an answer is kept and asked about, also after a reload', async () => {
  let page = await freshPage()
  const expense = (money: number) => ({ about: '支出', name: `房租${money}元`, listedIn: '日记账', isNew: true })
  async function add(money: number, send: () => Promise<typeof done>) {
    // Moves the clock, so that no two tries bear the same `at`.
    await pass(1)
    return page.carryOut({ send, booking: expense(money) })
  }
  // Takes the calls out as it reads them, so each check sees only the questions since the last
  // one. The first quoted name in the text is that of the earlier try.
  const asked = () => said.ask.mock.calls.splice(0).map(([text]) => /“(.*?)”/.exec(text)![1])

  await add(300, page.lost)
  await add(400, page.lost)
  // The yes to this question means "another one", but the 300 may still arrive, so it stays open
  // beside the 400.
  expect(asked()).toEqual(['房租300元'])
  page = await freshPage()
  said.ask.mockResolvedValueOnce('other')
  const send = vi.fn(async () => done)
  expect(await add(300, send), 'it is saved').toBeUndefined()
  expect(said.info.mock.lastCall![0]).toContain('在“日记账”中修改')
  said.ask.mockResolvedValueOnce(false)
  expect(await add(300, send), 'and still is').toBeUndefined()
  expect(send).not.toHaveBeenCalled()
  asked()
  await add(300, send)
  // The yes about the 300, known to be saved, closes it. The 400 is still without an answer and is
  // asked about next, and again before the 500.
  expect(asked()).toEqual(['房租300元', '房租400元'])
  await add(500, send)
  expect(asked(), 'what is known to be saved is asked about once').toEqual(['房租400元'])
  expect(send).toHaveBeenCalledTimes(2)
})

it('an answer that comes while somebody is asked about it takes the question away, and nothing is sent again', async () => {
  const { carryOut } = await freshPage()
  let answer = (_answer: typeof done) => {}
  void carryOut({ send: () => new Promise<typeof done>(resolve => (answer = resolve)), booking: paid })
  // One second more than `patience`: the first call has let go of its entry in `running`, without
  // which the second would be taken for a press on the same thing.
  await pass(21)
  // The question stays open until `dropQuestions` is called, and is then answered with yes, the
  // worst case. Nothing is sent all the same, because `isWantedBeside()` looks at `isKnown` before
  // it looks at the answer.
  said.ask.mockReturnValueOnce(new Promise(resolve => said.dropQuestions.mockImplementationOnce(() => resolve(true))))
  const send = vi.fn(async () => done)
  const again = carryOut({ send, booking: paid })
  await pass(1)
  answer(done)
  expect(await again).toBeUndefined()
  expect(send).not.toHaveBeenCalled()
})

it('nobody hears of it in another shop, which may do the same', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async () => false)
  const send = async () => done
  inShop(1)
  await carryOut({ send: lost, booking: { ...paid, arrived } })
  arrived.mockResolvedValue(true)
  inShop(2)
  expect(await carryOut({ send, booking: paid })).toEqual({ answer: done })
  // Long enough for all reads of `watch()`. It ends at the first one after the change of shop,
  // where the key no longer fits.
  await pass(130)
  expect([said.ask, said.success, said.notice].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0])
  inShop(1)
  await carryOut({ send, booking: paid })
  expect(said.ask.mock.lastCall![0]).toContain('已经保存')
})

// The last column says whether the try is still asked about at home. A success is confirmed there
// instead of closed, since nobody has heard of it; a refusal closes it; a lost one stays open.
it.each([
  ['done', done, 1],
  ['refused', { code: '0', result: '余额不足' }, 0],
  ['lost', undefined, 1]
])('%s when somebody has logged into another shop, it is neither told nor followed there', async (_how, end, asked) => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async () => true)
  let answer = () => {}
  const send = async () => {
    await new Promise<void>(resolve => (answer = resolve))
    return end ?? lost()
  }
  inShop(1)
  const saving = carryOut({ send, booking: { ...paid, arrived } })
  await pass(5)
  inShop(2)
  answer()
  expect(await saving).toBeUndefined()
  // `arrived` isn't called even for the lost one: the record with this number would be read in the
  // wrong shop.
  expect([said.success, said.error, arrived].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0])
  // at home it is asked about, unless it was refused
  inShop(1)
  await carryOut({ send: async () => done, booking: paid })
  expect(said.ask).toHaveBeenCalledTimes(asked)
})

it('a fault of the server itself ends at once: what is not there then was not saved', async () => {
  const { carryOut, fault } = await freshPage()
  const booking = { ...paid, arrived: async () => false }
  await carryOut({ send: () => Promise.reject(fault), booking })
  // A 500 together with a record that says false ends the try at once, without the two minutes
  // that a lost connection needs.
  expect(said.error.mock.lastCall![0]).toMatch(/^松风预付款100元：.*，没有保存$/)
  await carryOut({ send: async () => done, booking })
  expect(said.ask).not.toHaveBeenCalled()
})

// the next customer's sale, and the same one pressed again
it.each([
  ['sale:2', '已经保存，继续本单', 1],
  ['sale:1', '已经保存', 0]
])('that an earlier sale is saved can be said: %s', async (work, other, sent) => {
  const { carryOut, lost } = await freshPage()
  const sale = { about: 'sale', name: '商品销售18元' }
  await carryOut({ send: lost, booking: { ...sale, work: 'sale:1' } })
  said.ask.mockResolvedValueOnce('other')
  const send = vi.fn(async () => done)
  // Both give a result. For the next customer's sale the earlier try is closed and this one is
  // sent; for the same `work` the earlier one was all that was wanted, so it is done without
  // sending.
  expect(await carryOut({ send, booking: { ...sale, work } })).toBeDefined()
  expect(said.ask.mock.lastCall![2]).toMatchObject({ other })
  expect([send.mock.calls.length, said.ask.mock.calls.length]).toEqual([sent, 1])
})

it('a sale that turned out to be saved is not taken for the same one with more goods', async () => {
  const { carryOut } = await freshPage()
  const sale = { about: 'sale', work: 'sale:1', name: '商品销售18元' }
  let answer = (_answer: typeof done) => {}
  void carryOut({ send: () => new Promise<typeof done>(resolve => (answer = resolve)), booking: sale })
  await pass(30)
  answer(done)
  await pass(1)
  said.ask.mockResolvedValueOnce(false)
  const send = vi.fn(async () => done)
  // `work` is the same but the name has changed from 18 to 36元, so what is saved doesn't cover it:
  // the operator is asked, and the no sends nothing.
  expect(await carryOut({ send, booking: { ...sale, name: '商品销售36元' } })).toBeUndefined()
  expect(said.ask.mock.lastCall![0]).toContain('已经保存。还要再提交“商品销售36元”吗')
  expect(send).not.toHaveBeenCalled()
})

it('money that was tried for another bill is not taken for what is done by now, and its own record tells', async () => {
  const { carryOut } = await freshPage()
  void carryOut({ send: () => new Promise<typeof done>(() => {}), booking: { ...paid, arrived: async () => true } })
  await pass(30)
  const send = vi.fn(async () => done)
  // Tried 130 s ago and not in its own record, so nothing can come of it any more. The try above,
  // found done by its record after 24 s, is left out because `earlier` is given.
  const earlier = { name: '听雨预付款50元', at: Date.now() - 130_000, arrived: async () => false }
  expect(await carryOut({ send, booking: { ...paid, name: '松风预付款50元', isOnly: true, earlier } })).toBeDefined()
  expect([send.mock.calls.length, said.ask.mock.calls.length]).toEqual([1, 0])
})

it.each(['the next press', 'a reload'])('where no record tells, a question stands before %s', async next => {
  let page = await freshPage()
  // A 503 has ended, but without `arrived` nobody can say how. So it is told as possibly saved,
  // and the try stays open for the question.
  await page.carryOut({
    send: () => Promise.reject(page.failed),
    booking: { ...paid, listedIn: '预付款记录', listedFor: '消费单明细' }
  })
  // this operator may not open it
  expect(said.error.mock.lastCall![0]).toContain('可能已经保存，请先让经理或老板在“预付款记录”中核实')
  if (next === 'a reload') page = await freshPage()

  said.ask.mockResolvedValueOnce(false)
  const send = vi.fn(async () => done)
  expect(await page.carryOut({ send, booking: { ...paid, name: '松风预付款50元' } })).toBeUndefined()
  expect(said.ask.mock.calls[0]![0]).toMatch(/^5月6日18:05提交的“松风预付款100元”没有收到回复/)
  expect(send).not.toHaveBeenCalled()

  expect(await page.carryOut({ send, booking: paid })).toEqual({ answer: done })
  await page.carryOut({ send, booking: paid })
  // Three presses, two questions: once the second press has been sent and answered, the first try
  // is no longer asked about.
  expect(said.ask).toHaveBeenCalledTimes(2)
})

it.each([
  ['was done and undone since', false, 1],
  ['stands', true, 0]
])('of a closed window the record tells what there can be only once: it %s', async (_how, isThere, sent) => {
  let page = await freshPage()
  // After the reload the kept try has no reader. `isOnly` lets the new booking's `arrived` speak
  // for it, as both mean the same record.
  const booking = { ...paid, isOnly: true }
  await page.carryOut({ send: page.lost, booking })
  page = await freshPage()
  await pass(130)
  const send = vi.fn(async () => done)
  expect(await page.carryOut({ send, booking: { ...booking, arrived: async () => isThere } })).toBeDefined()
  expect([send.mock.calls.length, said.ask.mock.calls.length]).toEqual([sent, 0])
})

it.each(['plain', 'of its own form'])('an answer that nobody can read is none, %s', async form => {
  const { carryOut } = await freshPage()
  const { readable, refusal } = await import('./accepted')
  // `readable` runs inside the caller's own `refused` here. Its failure is caught in `answered()`
  // like one of `send`, so the booking stays open in both forms.
  const how = form === 'plain' ? {} : { refused: (answer: typeof done) => refusal(readable(answer)) }
  await carryOut({ send: async () => '<html>' as never as typeof done, ...how, booking: paid })
  expect(said.error.mock.lastCall![0]).toContain('可能已经保存')
})

it('what has not left the computer is sent again without a question', async () => {
  const { carryOut, lost } = await freshPage()
  // `isUnsent` turns the failure into a plain refusal: it closes the try, and the next press finds
  // nothing to ask about.
  const unsent = () => lost().catch((failure: object) => Promise.reject(Object.assign(failure, { isUnsent: true })))
  expect(await carryOut({ send: unsent, booking: paid })).toBeUndefined()
  expect(said.error).toHaveBeenCalledExactlyOnceWith('网络已断开，没有提交')
  expect(await carryOut({ send: async () => done, booking: paid })).toEqual({ answer: done })
  expect(said.ask).not.toHaveBeenCalled()
})

it('what can be there only once is not asked about, and tells in its own way', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async (): Promise<boolean | undefined> => undefined)
  const tell = vi.fn()
  const booking = { ...paid, arrived, isOnly: true }
  await carryOut({ send: lost, tell, booking })
  // `tell` takes the place of `say.error`, and the text comes without the booking's name in front.
  expect(tell).toHaveBeenCalledWith(expect.stringContaining('可能已经保存'), { isUnknown: true })

  arrived.mockResolvedValue(true)
  const send = vi.fn(async () => done)
  // The record can be read by now and shows it. For something that is there only once this settles
  // the matter, so the second press ends as done without sending.
  expect(await carryOut({ send, tell, booking })).toEqual({ answer: undefined })
  expect([send.mock.calls.length, said.ask.mock.calls.length, said.error.mock.calls.length]).toEqual([0, 0, 0])
})
