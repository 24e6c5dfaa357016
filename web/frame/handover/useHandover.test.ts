// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { carryOut, type Operation } from '../../core/carryOut'
import { post } from '../../core/requests'
import { tell } from '../../core/say'
import { printSilently } from '../../shared/print/print'
import { useHandover } from './useHandover'

vi.mock('../../core/carryOut')
// Replaces post alone; the other exports of the module stay real.
vi.mock('../../core/requests', async actual => ({ ...(await actual<object>()), post: vi.fn() }))
vi.mock('../../core/covered', () => ({ covered: (work: () => unknown) => work() }))
vi.mock('../../core/say')
vi.mock('../../shared/print/print', () => ({
  drawn: () => ({ drop() {} }),
  printSilently: vi.fn(async () => ({ ok: true }))
}))

/** A handover whose answer has not come in time, with its statement asked for. */
async function handOver() {
  // '0' chooses silent printing. Otherwise finish would wait for statementClosed, which no test
  // calls.
  sessionStorage.setItem('Isjingmo', '0')
  // One answer serves every request, the figures as well as the print switches.
  vi.mocked(post).mockResolvedValue({
    code: '1',
    result: { jb: null, realdata: [], Yjgoods: [], Wjgoods: [] }
  } as never)
  let operation!: Operation<unknown>
  // Stands in for a request whose outcome is unknown: tell with isUnknown keeps handingOver true,
  // and the undefined result keeps save from calling end. The operation is kept so that a test can
  // call its late step.
  vi.mocked(carryOut).mockImplementation(async given => {
    operation = given as Operation<unknown>
    operation.tell!('没有收到服务器的回复', { isUnknown: true })
    return undefined
  })
  const logout = vi.fn()
  const handover = useHandover(logout)
  await handover.open()
  // save turns back before it sends anything when no successor is chosen.
  handover.shiftRecord.value.JBName = '顾青'
  handover.printsStatement.value = true
  await handover.save()
  expect([handover.shown.value, logout.mock.calls.length]).toEqual([true, 0])
  return { handover, logout, operation }
}

it('takes nothing over from a handover that was not made', async () => {
  const { handover } = await handOver()
  await handover.open()
  // it ends when its figures were read
  const [, read] = vi.mocked(post).mock.lastCall!
  // The time sent as ed must be the one in the record, so that the figures and JBTime describe the
  // same moment.
  expect(handover.shiftRecord.value).toMatchObject({ JBName: '', JBTime: (read as { ed: string }).ed })
  handover.shiftRecord.value.JBName = '林晓'
  handover.printsStatement.value = true
  // The statement is ticked again, but open has reset handingOver, and finish needs both to print.
  await handover.finish()
  expect(printSilently).not.toHaveBeenCalled()
})

it('prints the statement when the hub tells of a handover before its late answer', async () => {
  const { handover } = await handOver()
  // finish stands for the logout that the hub brings about; the unknown outcome still counts as a
  // possible handover.
  await handover.finish()
  expect(printSilently).toHaveBeenCalledOnce()
})

it('leads out of a shift that a late answer has handed over', async () => {
  const { handover, logout, operation } = await handOver()
  // Faked only now, since just the wait inside end needs it.
  vi.useFakeTimers()
  const ended = operation.late!({})
  // the hub would end the session meanwhile
  await vi.advanceTimersByTimeAsync(2000)
  await ended
  vi.useRealTimers()
  expect(tell).toHaveBeenCalledWith(expect.stringContaining('已交给顾青'), expect.anything(), expect.anything())
  expect([handover.shown.value, logout.mock.calls.length]).toEqual([false, 1])
})
