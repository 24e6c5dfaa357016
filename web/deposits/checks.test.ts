/*
 * Plays the clicks on the checks of a depositor as chains of calls, each taking the state that the
 * one before returned, and compares what would be saved at the end. States read from a kept record
 * go through the same comparison.
 */
import { expect, it } from 'vitest'
import type { DepositorChecks } from '../../contract'
import { checksFrom, checksToSave, differ, switched } from './checks'

const kept = (security_verify: string | null, security_password = '') =>
  checksFrom({ security_verify, security_password })
const typed = (checks: DepositorChecks): DepositorChecks => ({
  ...checks,
  security_password: '77',
  security_confirmpassword: '77'
})
const on = (checks: DepositorChecks, which: Parameters<typeof switched>[1]) => switched(checks, which, true)
const off = (checks: DepositorChecks, which: Parameters<typeof switched>[1]) => switched(checks, which, false)

// The last column is undefined where the saved object must have no password at all. Going to a
// code and back still gives '77', since switching to the code leaves the typed passwords in the
// state and only checksToSave blanks them.
it.each<[string, DepositorChecks, string, string | undefined]>([
  ['nobody has touched it', {}, '', undefined],
  ['a password is the first choice', typed(on({}, 'opensecurity')), '密码 ', '77'],
  ['a code in place of it', on(typed(on({}, 'opensecurity')), 'opensms'), '短信 ', ''],
  ['and back, with what was typed', on(on(typed(on({}, 'opensecurity')), 'opensms'), 'openpass'), '密码 ', '77'],
  ['neither', off(typed(on({}, 'opensecurity')), 'openpass'), '', ''],
  ['off altogether', off(typed(on({}, 'opensecurity')), 'opensecurity'), '', ''],
  ['as it was kept', kept('密码 ', '1234'), '密码 ', '1234'],
  ['a code, with a password from before', kept('短信', '1234'), '短信 ', ''],
  ['nothing was kept', kept(null), '', '']
])('%s', (_, checks, security_verify, security_password) => {
  expect(checksToSave(checks)).toMatchObject({
    security_verify,
    ...(security_password !== undefined && { security_password })
  })
  // toMatchObject would let extra fields pass, so the untouched form is compared once more as a
  // whole.
  if (security_password === undefined) expect(checksToSave(checks)).toEqual({ security_verify })
})

it('passwords that differ count only where one is asked for', () => {
  const checks = { ...on({}, 'opensecurity'), security_password: '1', security_confirmpassword: '2' }
  // The passwords stay '1' and '2' in the second case, but choosing the code clears openpass, so
  // they no longer count.
  expect([differ(checks), differ(on(checks, 'opensms')), differ({})]).toEqual([true, false, false])
})
