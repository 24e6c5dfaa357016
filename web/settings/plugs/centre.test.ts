/*
 * Feeds answers of the control centre in either letter case to the reader and expects one full
 * state with small letters, whatever is left out.
 */
import { expect, it } from 'vitest'
import type { ControlCentreAnswer } from '../../../contract'
import { ewelinkFrom } from './centre'

const none = { connected: false, logged: false, account: '', message: '', devices: [] }
// A small-letter flag or list wins as soon as it is there, even as false or []. Texts differ: an
// empty one gives way to the capital one, so '' beside 'a' reads 'a'.
it.each<[string, ControlCentreAnswer | null | undefined, object]>([
  ['no state', null, none],
  ['small letters', { connected: true, account: 'a' }, { ...none, connected: true, account: 'a' }],
  [
    'capitals',
    { Connected: true, Account: 'a', Message: 'm' },
    { ...none, connected: true, account: 'a', message: 'm' }
  ],
  ['a small "off" beside a capital "on"', { connected: false, Connected: true }, none],
  ['an empty small text beside a capital one', { account: '', Account: 'a' }, { ...none, account: 'a' }],
  ['an empty small list beside a capital one', { devices: [], Devices: [{ id: '1' }] }, none],
  [
    'plugs',
    { Devices: [{ Id: '1', Name: '灯', Online: true }] },
    { ...none, devices: [{ id: '1', name: '灯', online: true, on: false, testing: false }] }
  ]
])('reads %s', (_name, result, centre) => expect(ewelinkFrom({ result })).toEqual(centre))

it('takes the message of the answer where the state has none', () =>
  expect(ewelinkFrom({ message: '请重新登录' }).message).toBe('请重新登录'))
