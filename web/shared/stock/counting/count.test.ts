/*
 * Runs the arithmetic of a count on one line of goods, 12 in stock at 2.5 apiece. The cases derive
 * their lines from this shared one, which works only because the functions return new lines and
 * leave the given one alone. `figures` cuts a line down to count, surplus and shortage, in that
 * order.
 */
import { expect, it } from 'vitest'
import type { CatalogueGoods } from '../../../../contract'
import type { CountLine } from '../stockroom'
import {
  countTotals,
  difference,
  gainOrLoss,
  newLine,
  resumedLine,
  stepCount,
  stockBefore,
  typeCount,
  withStock
} from './count'

const goods = { Id: 3, GoodsID: '6901', GoodsName: '碧螺春', StockNum: 12, XPrice: 2.5 } as CatalogueGoods
const line = newLine(goods, 900, '2027-01-04 15:00:00')
const figures = (of: typeof line) => [of.ReservedNumber1, of.ReservedNumber2, of.ReservedNumber3]

it('a picked line knows its goods, and nothing is missing', () => {
  expect(line).toMatchObject({ Id: 900, GoodsID: 3, GoodsCode: '6901', GoodsPrice: 2.5, Number: 12 })
  expect(figures(line)).toEqual([12, 0, 0])
})

// '07', '-1' and '1.5' fail the pattern, so the line comes back with its 12. Empty text passes but
// is not turned into 0, or it would count as 12 missing.
it.each([
  ['15', [15, 3, 0]],
  ['10', [10, 0, 2]],
  ['0', [0, 0, 12]],
  ['', ['', 0, 0]],
  ['07', [12, 0, 0]],
  ['-1', [12, 0, 0]],
  ['1.5', [12, 0, 0]]
])('typing "%s" counts %j', (text, expected) => {
  expect(figures(typeCount(line, text))).toEqual(expected)
})

it('no count falls below 0, and an emptied box waits for its number', () => {
  const none = typeCount(line, '0')
  expect(figures(stepCount(none, -1))).toEqual([0, 0, 12])
  expect(figures(stepCount(none, 1))).toEqual([1, 0, 11])
  expect(stepCount(typeCount(line, ''), 1).ReservedNumber1).toBe('')
})

it('the totals are those of the differences, at cost', () => {
  const lines = [typeCount(line, '15'), typeCount(line, '10'), typeCount(line, '')]
  expect(countTotals(lines, { worth: ({ XPrice = 0 }) => XPrice })).toEqual({ pn: 3, pm: 7.5, ln: 2, lm: 5 })
})

it('what is sold during a count changes no typed number, and is not found too much', () => {
  // Without a difference the count follows the stock down to 9. A typed number is kept and
  // compared anew: 10 was 2 short of 12 and is now 1 too much.
  expect(figures(withStock(line, 9))).toEqual([9, 0, 0])
  expect(figures(withStock(typeCount(line, '9'), 9))).toEqual([9, 0, 0])
  expect(figures(withStock(typeCount(line, '10'), 9))).toEqual([10, 1, 0])
})

it('what was sold while a bill waited is not found missing', () => {
  const stored = { ...line, StockNum: 9, ReservedNumber1: 12 } as CountLine
  expect(figures(resumedLine(stored))).toEqual([9, 0, 0])
  // The stored count of 12 is not read: the new one is the stock of 9 less the shortage of 2.
  expect(figures(resumedLine({ ...stored, ReservedNumber3: 2 }))).toEqual([7, 0, 2])
})

it('figures that come as texts are added, not joined', () => {
  const found = { StockNum: '9', ReservedNumber1: '12', ReservedNumber2: '3', ReservedNumber3: '0' }
  const stored = { ...line, ...found } as unknown as CountLine
  // The count is rebuilt as 9 + 3 = 12 before the step; joined as texts it would be "93".
  expect(figures(stepCount(resumedLine(stored), 1))).toEqual([13, 4, 0])
  expect(stockBefore(stored)).toBe(9)
  const picked = newLine({ ...goods, StockNum: '12' as never }, 900, '')
  expect(figures(stepCount(picked, 1))).toEqual([13, 1, 0])
})

it.each([
  ['a loss', { ReservedNumber1: 10, ReservedNumber3: 2 }, [12, -2, '亏']],
  ['a surplus', { ReservedNumber1: 15, ReservedNumber2: 3 }, [12, 3, '盈']],
  ['no difference', {}, [12, 0, '']]
])('a booked line still tells the stock that there was: %s', (_name, found, expected) => {
  const booked = { ...line, ...found } as CountLine
  // The stock is worked back from the count, 10 + 2 or 15 - 3. With no difference, `|| 0` turns
  // the -0 into a plain 0.
  expect([stockBefore(booked), difference(booked), gainOrLoss(booked)]).toEqual(expected)
})
