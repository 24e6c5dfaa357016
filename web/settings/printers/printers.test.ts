/*
 * Checks which positions are sent after their printers were typed over, how the print mode is
 * read, and what counts as a cloud printer.
 */
import { expect, it } from 'vitest'
import type { PrintPosition } from '../../../contract'
import { changedPositions, isCloud, printersTyped } from './printers'

const position = (Id: number, printname: string | null, sn: string | null) =>
  ({ Id, name: `位置${Id}`, printname, sn, enable: true }) as PrintPosition

it('only positions with another printer are saved, with all that they carry', () => {
  const positions = [
    position(1, '前台', ''),
    position(2, null, null),
    position(3, '云', '123'),
    position(4, '云', '123')
  ]
  // Position 2 has null for both texts and the form holds '', which must not pass for a change.
  const typed = printersTyped(positions, '1')
  expect(changedPositions(typed, positions)).toEqual([])
  // The keys are ids, not places in the list: this is position 2, the second one.
  typed.printers[2] = { printname: '后厨', sn: '' }
  // The name stays 云; another number alone makes it a change.
  typed.printers[3] = { printname: '云', sn: '456' }
  expect(changedPositions(typed, positions)).toEqual([position(2, '后厨', ''), position(3, '云', '456')])
})

// Anything but '0' reads as '1', an empty mode too.
it.each([
  ['0', '0'],
  ['1', '1'],
  ['true', '1'],
  ['', '1']
])('the print mode "%s" is %s', (mode, shown) => expect(printersTyped([], mode).Isjingmo).toBe(shown))

it('a number without a name is no cloud printer', () => {
  expect(isCloud({ printname: '云', sn: '123' })).toBe(true)
  expect(isCloud({ printname: '', sn: '123' })).toBe(false)
})
