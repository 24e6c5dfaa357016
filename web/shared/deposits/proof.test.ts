/*
 * Checks which proofs proofOf finds in a text, and that the first becomes yztype.
 */
import { expect, it } from 'vitest'
import { proofOf } from './proof'

it.each([
  ['密码,短信', [1, 2]],
  ['短信 ', [2]],
  ['密码 ', [1]],
  ['', []],
  [null, []]
])('"%s" asks for %j, the first by itself', (security_verify, checks) => {
  expect(proofOf(security_verify)).toMatchObject({ checks, yztype: checks[0] ?? 0 })
})
