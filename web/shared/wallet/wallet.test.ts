// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { post } from '../../core/requests'
import { textOf } from '../form/wrong'
import { approval, change } from './records/entries'
import { askedIncome, incomeTotal, rangeFor } from './records/income'
import { withdrawalFault, withdrawalsOf } from './withdrawals'

// Only post is replaced and the rest of the module stays real, so withdrawalsOf does its own
// paging over whatever the mock answers.
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post: vi.fn() }))

// The checks go card, code, amount, and the first that fails is the one told: the first row lacks
// all three and hears only of the card. An empty balance stops even an amount of 10.
it.each([
  [{ card: '', code: '', amount: '' }, 100, '请选择提现银行!'],
  [{ card: 1, code: ' ', amount: 10 }, 100, '验证码不能为空!'],
  [{ card: 1, code: '1', amount: '' }, 100, '无可提现金额!'],
  [{ card: 1, code: '1', amount: 10 }, 0, '无可提现金额!'],
  [{ card: 1, code: '1', amount: 10 }, 100, undefined]
] as const)('a withdrawal of %o from %s is stopped by %s', (form, balance, fault) =>
  expect(textOf(withdrawalFault(form, balance))).toBe(fault)
)

// The date stands only beside a withdrawal in state 1; goods and rewards in that same state still
// read as waiting, and a top-up reads as nothing.
it.each([
  ['提现', 0, '-50.00', '审核中'],
  ['提现', 1, '-50.00', '2027-01-02'],
  ['提现', 2, '-50.00', '已拒绝'],
  ['充值', 1, '+50.00', ''],
  ['商品', 1, '-50.00', '审核中'],
  ['活动奖励', 1, '+50.00', '审核中']
])('the entry %s in state %s reads %s, %s', (title, State, text, approved) => {
  expect(change({ title, money: 50 }).text).toBe(text)
  expect(approval({ title, State, TxTime: '2027-01-02' })).toBe(approved)
})

// The end that is picked belongs to the period, while edt is the first day after it: up to 2024-01
// is asked until 2024-02-01, and up to 2023 until 2024-01-01.
it.each([
  [0, '2026-12-25', '2027-01-01', '2026-12-25', '2027-01-02'],
  [1, '2023-11', '2024-01', '2023-11-01', '2024-02-01'],
  [2, '2022', '2023', '2022-01-01', '2024-01-01']
] as const)('income of kind %i from %s to %s is asked from %s until %s', (rpttype, start, end, sdt, edt) =>
  expect(askedIncome({ start, end }, rpttype)).toEqual({ sdt, edt, rpttype })
)

it('another kind of period begins where the last one was, as far as that says it', () => {
  // What the old period can't tell is taken from today, so the clock has to stand still. Early
  // January shows that both the month before and the seven days before reach back into 2026.
  vi.useFakeTimers({ now: new Date(2027, 0, 3) })
  expect(rangeFor(1, { start: '2026-05-03', end: '2026-07-01' })).toEqual({ start: '2026-05', end: '2026-07' })
  expect(rangeFor(1, { start: '2026', end: '2026' })).toEqual({ start: '2026-12', end: '2027-01' })
  expect(rangeFor(2, { start: '', end: '' })).toEqual({ start: '', end: '' })
  expect(rangeFor(0, { start: '2026-05', end: '2026-07' })).toEqual({ start: '2026-12-27', end: '2027-01-03' })
  vi.useRealTimers()
})

it('adds up the income; where nothing is a number there is no sum', () => {
  // Three times 0.1 is a little more than 0.3 in floating point, so the sum must be rounded to two
  // places. An empty text counts as 0, but null is no number.
  const row = { dtstr: '2027', wx: 0.1, zfb: '' as never, zxzf: null as never, hj: 0.3 }
  const sums = (rows: (typeof row)[]) => (['wx', 'zfb', 'zxzf', 'hj'] as const).map(way => incomeTotal(rows, way))
  expect(sums([row, row, row])).toEqual(['0.30', '0.00', 'N/A', '0.90'])
  expect(sums([])).toEqual(['N/A', 'N/A', 'N/A', 'N/A'])
})

it('reads every page of the withdrawals, and ends where there are no more rows', async () => {
  const rows = Array.from({ length: 45 }, (_, Txmoney) => ({ Txmoney }))
  const server = (total: number) =>
    vi.mocked(post).mockImplementation(async (_path, ask) => {
      const { page } = ask as unknown as { page: number }
      return { code: '1', result: { rows: rows.slice((page - 1) * 20, page * 20), total } } as never
    })
  // Pages of 20, 20 and 5 rows reach the total of 45, which ends the loop without a fourth
  // request.
  server(45)
  expect(await withdrawalsOf('2027-01-01', '2027-01-02')).toEqual(rows)
  // A total of 99 is never reached by 45 rows, so here the empty fourth page has to end the loop.
  server(99)
  expect(await withdrawalsOf('2027-01-01', '2027-01-02')).toEqual(rows)
})
