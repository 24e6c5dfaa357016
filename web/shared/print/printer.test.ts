// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { LocalPrintAnswer, LocalPrintRequest } from '../../../contract/bridge'
import { onScreen } from './onScreen'
import { openRoomPhaseDetail, printRecharge } from './printer'

/**
 * vi.mock factories are lifted above the imports, so the mocks they close over must be made in
 * vi.hoisted or they would not exist yet.
 */
const { post, invoke, toast } = vi.hoisted(() => ({
  post: vi.fn<(path: string, ask: { id: number }, options?: { timeout?: number }) => Promise<unknown>>(),
  invoke: vi.fn<(channel: string, payload: LocalPrintRequest) => Promise<LocalPrintAnswer | undefined>>(),
  toast: vi.fn()
}))
// The patience given here is the number that the "server is silent" case looks for in the options
// of the request.
vi.mock('../../core/requests', () => ({ patience: 20_000, post }))
vi.mock('../../core/bridge', () => ({ ipcInvoke: invoke }))
// The kind goes in as the first argument, so one mock records both which toast was shown and its
// text.
vi.mock('../../core/say', () => ({
  say: Object.fromEntries(['success', 'error', 'warning'].map(kind => [kind, (text: string) => toast(kind, text)]))
}))

/**
 * The default printer stands in for undefined but not for null, so the "no printer at all" case
 * really sends null. The Id returns inside billcode, which lets a test tell whose paper was
 * printed.
 */
const bill = (Id: number, printer: unknown = { printname: '小票机', sn: '' }) => ({
  code: '1',
  result: {
    printer,
    bill: [{ Id, billcode: `XF${Id}`, roomid: 0, phraseMoney: 8, roomMoney: 0, serviceMoney: 0, MasterName: '<b>林晓' }]
  }
})

// The reset also drops implementations, so the accepting shell must be set after it. Isjingmo "0"
// selects the silent path; the test of printing by hand overrides it.
beforeEach(() => {
  vi.resetAllMocks()
  invoke.mockResolvedValue({ success: true })
  sessionStorage.clear()
  sessionStorage.setItem('Isjingmo', '0')
  sessionStorage.setItem('GetPrintBy', '{}|{}')
})

const noBill = '收银台没有取到这张账单'
const refused = '打印机没有接受这张小票'
const cloud = '云打印还没有接上，小票没有发出'
const noPrinter = '收银台还没有默认打印机'

// The columns are the case, the server's answer, how the shell behaves, and the kind and text of
// the toast. A null shell means that the print must end before the shell is asked.
it.each<[string, unknown, (() => Promise<LocalPrintAnswer | undefined>) | null, string, string]>([
  ['accepted', bill(5), async () => ({ success: true }), 'success', '小票已送到打印机 小票机'],
  ['refused with a reason', bill(5), async () => ({ success: false, message: '缺纸' }), 'error', '缺纸'],
  ['refused without one', bill(5), async () => ({ success: false }), 'error', refused],
  ['shell failed', bill(5), () => Promise.reject(new Error('gone')), 'error', refused],
  ['no shell', bill(5), async () => undefined, 'error', '这台收银台没有本地打印组件'],
  ['cloud printer', bill(5, { printname: '云', sn: '92' }), null, 'error', cloud],
  ['no printer name', bill(5, { printname: '', sn: '92' }), null, 'error', noPrinter],
  ['no printer at all', bill(5, null), null, 'error', noPrinter],
  ['server refuses', { code: '0', result: '账单不存在' }, null, 'error', '账单不存在'],
  ['server refuses silently', { code: '0', result: '' }, null, 'error', noBill],
  ['unreadable answer', { code: '1', result: {} }, null, 'error', noBill],
  ['request failed', new Error('offline'), null, 'error', noBill],
  ['server is silent', 'silence', null, 'error', noBill]
])('ends in one toast and one acknowledgement: %s', async (_case, answer, shell, kind, message) => {
  // A silent server rejects only a request that carries the timeout of 20,000 ms. Without that
  // option the promise never settles and the test itself would time out.
  if (answer instanceof Error) post.mockRejectedValue(answer)
  else if (answer === 'silence')
    post.mockImplementation((_path, _ask, { timeout } = {}) =>
      timeout === 20_000 ? Promise.reject(new Error('no answer')) : new Promise(() => {})
    )
  else post.mockResolvedValue(answer)
  // With null the shell would still accept, so a call that should not happen shows up in the count
  // below.
  if (shell) invoke.mockImplementation(shell)
  const acknowledge = vi.fn()
  await openRoomPhaseDetail(5, 0, '主账单', 0, acknowledge)
  expect(toast.mock.calls).toEqual([[kind, message]])
  expect(acknowledge.mock.calls).toEqual([[{ id: 5, ok: kind === 'success', message }]])
  expect(invoke).toHaveBeenCalledTimes(shell ? 1 : 0)
})

it('tells each of two requests at once its own outcome, and prints each with its own bill', async () => {
  // Keeps the resolver of each request by bill id. Both are there once map returns, because the
  // request is sent before the first await of printBill; bill 2 can then be answered before bill
  // 1.
  const answers = new Map<number, (answer: unknown) => void>()
  post.mockImplementation((_path, { id }) => new Promise(resolve => answers.set(id, resolve)))
  // The shell refuses with the bill code it finds in the HTML, so a mixed-up paper would show in
  // the outcome as the wrong code.
  invoke.mockImplementation(async (_channel, { html }) => ({ success: false, message: /XF\d/.exec(html)?.[0] }))
  const told: unknown[] = []
  const prints = [1, 2].map(id => openRoomPhaseDetail(id, 0, '', 0, outcome => told.push(outcome)))
  answers.get(2)!(bill(2))
  answers.get(1)!(bill(1))
  await Promise.all(prints)
  expect(told).toEqual([
    { id: 2, ok: false, message: 'XF2' },
    { id: 1, ok: false, message: 'XF1' }
  ])
})

it('prints names as text', async () => {
  post.mockResolvedValue(bill(5))
  await openRoomPhaseDetail(5)
  expect(invoke.mock.calls[0][1].html).toContain('&lt;b&gt;林晓')
})

it('shows the receipt where the shop prints by hand', async () => {
  sessionStorage.setItem('Isjingmo', '1')
  post.mockResolvedValue(bill(5))
  const acknowledge = vi.fn()
  await openRoomPhaseDetail(5, 1, '', 0, acknowledge)
  const message = '已在电脑收银台弹出小票，需要在电脑上确认后才会出纸'
  expect(toast.mock.calls).toEqual([['warning', message]])
  expect(acknowledge).toHaveBeenCalledExactlyOnceWith({ id: 5, ok: false, message })
  expect(onScreen.value?.title).toBe('订单详情')
  expect(invoke).not.toHaveBeenCalled()
})

// The amount paid is the change less the gift: 500 - 50 gives 450.00. A missing amount counts as
// 0, and a missing record as an empty one.
it.each([
  [{ ChangeMoney: 500, SongMoney: 50 }, '450.00'],
  [{ SongMoney: 50 }, '-50.00'],
  [undefined, '0.00']
])('prints what was paid for a recharge: %j', async (record, paid) => {
  post.mockResolvedValue({ code: '1', result: { printname: '小票机', sn: null } })
  await printRecharge(record)
  // Parsing the HTML again compares the bare text, whatever tags stand between the label and the
  // amount.
  const paper = document.createElement('div')
  paper.innerHTML = invoke.mock.calls[0][1].html
  expect(paper.textContent).toContain(`充值金额：${paid}`)
})
