// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { RequestFailure } from '../../core/requests'
import { charge } from './charge'

/**
 * Hoisted, since `vi.mock` is moved above the imports and its factory needs `post`.
 */
const answers = vi.hoisted(() => [] as unknown[])
const post = vi.hoisted(() =>
  vi.fn(async () => {
    // The last answer is never taken out, so `[waits, open]` answers every later query with
    // `open`.
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (answer instanceof Error) throw answer
    return answer
  })
)
// The rest of the module stays real, so `charge` recognizes the `RequestFailure` thrown here by
// `instanceof`.
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post }))
vi.mock('../../core/say')

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  // Emptied in place, because the mock keeps reading this same array.
  answers.length = 0
  post.mockClear()
})

const waits = { code: '2', result: { code: 'BBS10000', msg: '', resp_data: { out_trade_no: 'T1' } } }
const open = { code: '1', result: { trade_state: 'USERPAYING' } }
const success = { code: '1', result: { trade_state: 'SUCCESS', log_no: 'L1' } }
const lost = new RequestFailure()

// The count is the charge itself plus its queries: a lost query does not end the polling, and
// after ten queries without success, 11 requests in all, the state is unknown.
it.each([
  ['paid', [{ code: '2', result: { code: 'BBS00000', resp_data: { log_no: 'L1' } } }], 1],
  ['paid', [{ code: '1', result: '{"code":"0","trade_state":"1","log_no":"L1"}' }], 1],
  ['refused', [{ code: '1', result: '{"code":"9","err_msg":"余额不足"}' }], 1],
  ['refused', [{ code: '0', result: '没有开通' }], 1],
  ['unknown', [{ code: '1', result: 'no JSON' }], 1],
  ['unknown', [{ code: '2', result: null }], 1],
  ['unknown', [lost], 1],
  ['refused', [Object.assign(new RequestFailure(), { isUnsent: true })], 1],
  ['paid', [waits, open, lost, success], 4],
  ['paid', [waits, ...Array.from({ length: 9 }, () => open), success], 11],
  ['unknown', [waits, open], 11]
] as [string, unknown[], number][])('%s after %j', async (state, given, requests) => {
  answers.push(...given)
  const result = charge({ total_amount: 10, auth_code: 'code' }, () => {})
  // Ten queries, 6 seconds apart, end after 60 seconds, well within this time.
  await vi.advanceTimersByTimeAsync(120_000)
  expect(await result).toMatchObject({ state })
  expect(post).toHaveBeenCalledTimes(requests)
})
