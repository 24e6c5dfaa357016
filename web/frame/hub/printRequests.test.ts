// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { post } from '../../core/requests'
import { printBill, printRecharge } from './printRequests'

vi.mock('../../core/say')
vi.mock('../../core/requests')

it(
  'answers each print request once, with its own bill and outcome, however they overlap',
  { timeout: 30_000 },
  async () => {
    // Holds the resolver of each open bill request by its id, so the test decides which one is
    // answered first.
    const slow: Record<number, () => void> = {}
    vi.mocked(post).mockImplementation(async (path, ask) => {
      // The acknowledgements need a promise too: printBill calls catch on what post returns.
      if (path !== 'Tea/PrintBill_ById') return { code: '1', result: null } as never
      const { id } = ask as unknown as { id: number }
      await new Promise<void>(resolve => (slow[id] = resolve))
      return { code: '0', result: `账单${id}不存在` } as never
    })
    const bill = { types: 0, jiezhang: '主账单', totalMoney: 0 }
    // The second bill has a null id, so id ?? Id ?? 0 gives 6. The recharge slip overlaps both and
    // must add no acknowledgement.
    const all = [printBill({ id: 5, ...bill }), printBill({ id: null, Id: 6, ...bill }), printRecharge({} as never)]
    await vi.waitFor(() => expect(Object.keys(slow)).toEqual(['5', '6']), 20_000)
    // Bill 6 was asked for second but fails first, so its answer must come first, under its own
    // number.
    slow[6]!()
    await all[1]
    slow[5]!()
    await Promise.all(all)
    const answers = vi.mocked(post).mock.calls.filter(([path]) => path === 'Tea/PrintBillAck')
    expect(answers.map(([, ask]) => ask)).toEqual([
      { Id: 6, Ok: false, Message: '账单6不存在' },
      { Id: 5, Ok: false, Message: '账单5不存在' }
    ])
  }
)
