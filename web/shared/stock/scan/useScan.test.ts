// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { useScan } from './useScan'

// The waiting code is passed on from the queue and not through the box, so '6902' is asked in full
// while the half-typed '69' stays. Going through lookUp again would overwrite it.
it('a code that waits for its turn leaves alone what is typed by then', async () => {
  const answers: (() => void)[] = []
  const lookUp = vi.fn(() => new Promise(resolve => answers.push(() => resolve({ code: '1', result: {} }))))
  const scan = useScan({ stockroom: { lookUp }, outShop: () => 1, classes: () => [], moved() {} } as never)
  void scan.lookUp('6901')
  void scan.lookUp('6902')
  scan.code = '69'
  answers[0]!()
  await vi.waitFor(() => expect(lookUp).toHaveBeenLastCalledWith({ Code: '6902', WithPublic: true }))
  expect(scan.code).toBe('69')
})
