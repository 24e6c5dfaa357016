/*
 * Checks the words and actions for a transfer in each state, seen from either side. Every state
 * but 0, 1 and 2 counts as done, so 3 reads as sent and 5 as received.
 */
import { expect, it } from 'vitest'
import { transferActions, transferState, type Side } from './transfer'

it.each<[state: number, side: Side, isOwn: boolean, text: string, actions: string]>([
  [0, 1, true, '等待调出', '查看 取消'],
  [1, 1, true, '已取消', '查看'],
  [2, 1, true, '已驳回', '查看 修改 取消'],
  [2, 1, false, '已驳回', '查看 取消'],
  [3, 1, true, '已调出', '查看'],
  [0, 2, false, '等待调入', '查看 确认调入 驳回'],
  [1, 2, false, '已取消', '查看'],
  [2, 2, false, '已驳回', '查看'],
  [5, 2, false, '已调入', '查看']
])('state %i from side %i, own %s', (state, side, isOwn, text, actions) => {
  expect(transferState(state, side)).toBe(text)
  expect(transferActions(state, side, isOwn).join(' ')).toBe(actions)
})
