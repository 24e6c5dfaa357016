// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { Booking } from './carryOut'

const said = vi.hoisted(() => ({ success: vi.fn(), error: vi.fn(), ask: vi.fn(async (_text: string) => true) }))
vi.mock('./say', () => ({
  say: { success: said.success, error: said.error },
  ask: said.ask,
  failureReason: () => '网络连接失败，请检查网络后重试'
}))

/** The page as it is after a load. */
async function freshPage() {
  vi.resetModules()
  const { carryOut } = await import('./carryOut')
  const { RequestFailure } = await import('./requests')
  return { carryOut, lost: () => Promise.reject(new RequestFailure()), failed: new RequestFailure(503) }
}

const paid: Booking = { about: 'prepaid 17', name: '松风预付款100元' }
const done = { code: '1', result: { status: 1 } } as const

// on a busy machine the first load takes longer than a test may
beforeAll(async () => void (await freshPage()), 60_000)

beforeEach(() => {
  sessionStorage.clear()
  vi.clearAllMocks()
  said.ask.mockResolvedValue(true)
})

it.each([
  ['a refusal', { code: '0', result: '余额不足' }, '余额不足'],
  ['a refusal without a reason', { code: '0' }, '保存失败'],
  ['a nested refusal', { code: '1', result: { status: -1, msg: '已结账' } }, '已结账'],
  ['a nested failure', { code: '1', result: { status: 0 } }, '保存失败'],
  ['an answer that nobody can read', undefined, '保存失败']
])('%s is no success', async (_name, answer, reason) => {
  const { carryOut } = await freshPage()
  const result = await carryOut({ send: async () => answer, success: '保存成功', otherwise: '保存失败' })
  expect(result).toBeUndefined()
  expect(said.error).toHaveBeenCalledWith(reason)
  expect(said.success).not.toHaveBeenCalled()
})

it('where only a "1" counts, nothing else is a success', async () => {
  const { carryOut } = await freshPage()
  const send = async () => ({ code: '-1', result: '' })
  expect(await carryOut({ send, confirmed: true, otherwise: '合并失败' })).toBeUndefined()
  expect(said.error).toHaveBeenCalledWith('合并失败')
})

it('a booking without an answer that its record shows is done, and not sent again', async () => {
  const { carryOut, lost } = await freshPage()
  const send = vi.fn(lost)
  const booking = { ...paid, arrived: async () => true }
  expect(await carryOut({ send, success: '预付成功', booking })).toEqual({ answer: undefined })
  expect(said.success).toHaveBeenCalledWith('预付成功')
  expect(send).toHaveBeenCalledOnce()
})

it('a booking that its record does not show can be sent again without a question, unless it has come since', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async () => false)
  await carryOut({ send: lost, booking: { ...paid, arrived } })
  expect(said.error).toHaveBeenCalledWith('松风预付款100元：没有收到服务器的回复，没有保存')

  arrived.mockResolvedValue(true)
  said.ask.mockResolvedValue(false)
  const send = vi.fn(async () => done)
  expect(await carryOut({ send, booking: { ...paid, arrived } })).toBeDefined()
  expect(send).not.toHaveBeenCalled()
  expect(said.ask.mock.lastCall![0]).toContain('松风预付款100元”已经保存')

  expect(await carryOut({ send, booking: { ...paid, arrived } })).toEqual({ answer: done })
})

it.each(['the next press', 'a reload'])('where no record tells, a question stands before %s', async next => {
  let page = await freshPage()
  await page.carryOut({ send: () => Promise.reject(page.failed), booking: { ...paid, listedIn: '预付款记录' } })
  expect(said.error.mock.lastCall![0]).toContain('可能已经保存，请先在“预付款记录”中核实')
  if (next === 'a reload') page = await freshPage()

  said.ask.mockResolvedValueOnce(false)
  const send = vi.fn(async () => done)
  expect(await page.carryOut({ send, booking: { ...paid, name: '松风预付款50元' } })).toBeUndefined()
  expect(said.ask.mock.calls[0]![0]).toMatch(/^\d\d:\d\d提交的“松风预付款100元”没有收到回复/)
  expect(send).not.toHaveBeenCalled()

  expect(await page.carryOut({ send, booking: paid })).toEqual({ answer: done })
  await page.carryOut({ send, booking: paid })
  expect(said.ask).toHaveBeenCalledTimes(2)
})

it.each(['plain', 'of its own form'])('an answer that nobody can read is none, %s', async form => {
  const { carryOut } = await freshPage()
  const { readable, refusal } = await import('./accepted')
  const refused = form === 'plain' ? undefined : (answer: typeof done) => refusal(readable(answer))
  await carryOut({ send: async () => '<html>' as never, refused, booking: paid })
  expect(said.error.mock.lastCall![0]).toContain('可能已经保存')
})

it('what can be there only once is not asked about, and tells in its own way', async () => {
  const { carryOut, lost } = await freshPage()
  const arrived = vi.fn(async (): Promise<boolean | undefined> => undefined)
  const tell = vi.fn()
  const booking = { ...paid, arrived, isOnly: true }
  await carryOut({ send: lost, tell, booking })
  expect(tell).toHaveBeenCalledWith(expect.stringContaining('可能已经保存'), { isUnknown: true })

  arrived.mockResolvedValue(true)
  const send = vi.fn(async () => done)
  expect(await carryOut({ send, tell, booking })).toEqual({ answer: undefined })
  expect([send.mock.calls.length, said.ask.mock.calls.length, said.error.mock.calls.length]).toEqual([0, 0, 0])
})
