/*
 * Tries each refusal of fault, and amounts that pass, against 100 prepaid.
 */
import { expect, it } from 'vitest'
import { textOf } from '../../shared/form/wrong'
import { fault } from './fault'

// 500 may be paid in, since the limit binds only what is given back: there 100 still passes and
// 100.01 doesn't.
it.each([
  ['-1', 50, 1, '请选择付款方式'],
  ['0', '', 1, '请输入付款金额'],
  ['0', 0, -1, '请输入付款金额'],
  ['0', 500, 1, undefined],
  ['0', 100, -1, undefined],
  ['0', 100.01, -1, '退回金额不能超过已经预付的金额']
] as const)('with 100 prepaid: type %s, amount %s, direction %i', (paytype, payvalue, dire, message) => {
  expect(textOf(fault({ paytype, payvalue, dire }, 100))).toBe(message)
})
