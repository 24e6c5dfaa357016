/*
 * Pins which version counts as newer; a remote text that is no version never does.
 */
import { expect, test } from 'vitest'
import { isNewer } from './version'

// In "5.x.9" the x counts as 0, so 5.0.1 is older than it.
test.each([
  ['5.0.5', '5.0.4', true],
  ['5.0.10', '5.0.9', true],
  ['5.1', '5.0.4', true],
  ['6', '5.9.9', true],
  ['5.0.4.1', '5.0.4', true],
  ['5.0.4', '5.0.4', false],
  ['5.0.4.0', '5.0.4', false],
  ['5.0.3', '5.0.4', false],
  ['5.0.1', '5.x.9', false],
  ['v5.0.5', '5.0.4', false],
  ['6.0.0.0.0', '5.0.4', false],
  ['6.', '5.0.4', false],
  ['', '5.0.4', false]
])('%s after %s: %s', (remote, local, newer) => expect(isNewer(remote, local)).toBe(newer))
