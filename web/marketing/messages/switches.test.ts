/*
 * Tests that templates are compared with their switches anew on each call, so one that is switched
 * back drops out again.
 */
import { expect, it } from 'vitest'
import type { SmsTemplate } from '../../../contract'
import { changedTemplates, switchesOf } from './switches'

const template = (Id: number, IsAble: boolean, IsAddAddress = false) =>
  ({ Id, IsAble, IsAddAddress, TempName: `模板${Id}`, Tempkey: 'key' }) as SmsTemplate

it('only templates that were switched are sent, whole', () => {
  const templates = [template(1, true), template(2, false), template(3, true)]
  const switches = switchesOf(templates)
  expect(changedTemplates(templates, switches)).toEqual([])
  // This alters the copy made by `switchesOf`; the stored template keeps false, which is what
  // makes the difference visible.
  switches[2]!.IsAble = true
  switches[3]!.IsAddAddress = true
  expect(changedTemplates(templates, switches)).toEqual([template(2, true), template(3, true, true)])
  switches[2]!.IsAble = false
  expect(changedTemplates(templates, switches)).toEqual([template(3, true, true)])
})
