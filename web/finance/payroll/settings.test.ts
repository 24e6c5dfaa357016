/*
 * Checks that what is typed finds its way back to the right row through typedSettings and
 * changedSettings, even where staff have no number.
 */
import { expect, it } from 'vitest'
import type { SalarySetting } from '../../../contract'
import { changedSettings, typedSettings } from './settings'

const row = (MasterID: number | undefined, MasterName: string, Dixin: number) =>
  ({ MasterID, MasterName, Dixin, Quanqin: 26, Quanqinjiang: 200 }) as SalarySetting

it('who has no number keeps the own pay, also beside somebody of the same name', () => {
  const list = [row(undefined, '林晓', 4000), row(undefined, '林晓', 5000), row(3, '顾青', 6000)]
  const typed = typedSettings(list)
  expect(changedSettings(list, typed)).toEqual([])
  // The second of the two equal names: only their order tells them apart.
  Object.values(typed)[1]!.Dixin = '5500'
  expect(changedSettings(list, typed)).toEqual([{ ...list[1], Dixin: 5500 }])
  // they may have changed places
  expect(changedSettings([list[1]!, list[0]!, list[2]!], typed)).toEqual([])
})
