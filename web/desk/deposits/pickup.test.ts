/*
 * Checks which typed quantities are sent and which are refused.
 */
import { expect, it } from 'vitest'
import { wantedOf, wrongRow } from './pickup'

const row = (Id: number, leftqty: number, toTake: number | '') => ({
  Id,
  leftqty,
  toTake,
  memo: `备注${Id}`,
  goodsname: '',
  getqty: 0,
  stockplace: '',
  expiredate: ''
})

it('hands out what is typed and passes over the rest', () => {
  expect(wantedOf([row(1, 5, 2), row(2, 3, ''), row(3, 1, 1)])).toEqual([
    { orderid: 1, recieveqty: 2, memo: '备注1' },
    { orderid: 3, recieveqty: 1, memo: '备注3' }
  ])
})

// Of 3 left, 7 is too many, 0 and -1 are below one and 1.5 is not whole; a blank row is passed
// over.
it.each([7, 0, -1, 1.5])('finds the row whose quantity is %s', typed => {
  expect(wrongRow([row(1, 5, 2), row(2, 3, typed)])).toBe(1)
  expect(wrongRow([row(1, 5, 2), row(2, 3, '')])).toBe(-1)
})
