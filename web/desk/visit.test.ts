// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { makeDialogs } from '../core/dialogs'
import type { ChosenRoom, Desk } from './desk'
import { visitRoom } from './visit'

const answers = vi.hoisted(() => [] as ((total: number) => void)[])
vi.mock('../core/requests', () => ({
  RequestFailure: Error,
  post: (path: string) =>
    new Promise(resolve => {
      const answer = (phraseMoney: number) => resolve({ code: '1', result: { bill: [{ Id: 55, phraseMoney }] } })
      if (path === 'Tea/GetRoomBill') answers.push(answer)
    })
}))

it('whoever reloads a bill goes on with one that is as new, though pushes load it again and answers come in any order', async () => {
  const board = { noteAmount() {} }
  const visit = visitRoom({ board, dialogs: makeDialogs() } as unknown as Desk, { roomid: 7 } as ChosenRoom)
  const seen: unknown[] = []
  const load = (name: string) => visit.reload().then(() => seen.push([name, visit.bill.phraseMoney]))
  const loads = ['first', 'second', 'third'].map(load)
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
