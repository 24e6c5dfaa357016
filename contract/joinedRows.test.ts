/*
 * Pins down the texts that carry goods lines and level prices, by comparing what is written with
 * exact literals and by reading it back. Stock texts put "," between fields and "|" between lines,
 * while packages swap the two. The cases spread one shared sample line into variants, so none
 * alters it.
 */
import { expect, it } from 'vitest'
import { readPackage, readStockIn, readStockOut, writePackage, writeStockIn, writeStockOut } from './joinedRows'
import { readLevelPrices, writeLevelPrices } from './levelPrices'

const tea = { Id: 15, GoodsID: 'A01', GoodsName: '绿茶', XPrice: 2.5, quantity: 4, Price: 6, ClassName: '饮料' }

it('stock comes in with its number first and its amount as it is, and goes out with its price first', () => {
  // The amount is quantity times `XPrice`, unrounded: 3 × 1.1 gives 3.3000000000000003 in floating
  // point.
  expect(writeStockIn([{ ...tea, quantity: 3, XPrice: 1.1 }, tea])).toBe(
    '15,A01,绿茶,3,1.1,3.3000000000000003,饮料|15,A01,绿茶,4,2.5,10,饮料'
  )
  expect(writeStockOut([tea])).toBe(',15,A01,绿茶,2.5,4,6,饮料')
  expect(writeStockOut([tea], true)).toBe(',15,A01,绿茶,2.5,4')
  expect([writeStockIn([]), writeStockOut([])]).toEqual(['', ''])
})

it('no mark inside a text moves the fields behind it', () => {
  const odd = { ...tea, GoodsID: 'A,0|1', GoodsName: '红茶,特级|春', ClassName: '茶|叶' }
  const clean = { ...tea, GoodsID: 'A 0 1', GoodsName: '红茶 特级 春', ClassName: '茶 叶' }
  // A stock-in line carries no retail price, so `Price` has to go before `toEqual` compares the
  // fields.
  const { Price: _retail, ...bought } = clean
  expect(readStockIn(writeStockIn([odd, tea]))[0]).toEqual(bought)
  expect(readStockOut(writeStockOut([odd, tea]))[0]).toEqual(clean)
  const line = { ...odd, StockNum: 9 }
  expect(readPackage(writePackage([line], [{ ...line, Id: 7 }, line]))).toMatchObject({
    components: [{ Id: 15, GoodsID: 'A 0 1', GoodsName: '红茶 特级 春', Price: 6, quantity: 4, StockNum: 9 }],
    sides: [{ Id: 7 }, { Id: 15 }]
  })
})

it('a package names its components before what may be ordered with it', () => {
  const line = { Id: 1, GoodsID: 'A', GoodsName: '茶', Price: 68, quantity: 2, StockNum: 60 }
  expect(writePackage([line], [{ ...line, Id: 2 }])).toBe('1|A|茶|68|2|60|0,2|A|茶|68|2|60|1')
  expect(readPackage('')).toEqual({ components: [], sides: [] })
})

it('only levels with a price of their own are named', () => {
  // These become levels 1 to 5; 0, the empty text and -3 aren't above 0, which leaves 1 and 3.
  const prices = [12, 0, '10.5', '', '-3'].map((price, index) => ({ level: index + 1, price }))
  expect(writeLevelPrices(prices)).toBe('1:12,3:10.5')
  expect(readLevelPrices('5:12,9:8')).toEqual([
    { level: '5', price: '12' },
    { level: '9', price: '8' }
  ])
  expect([readLevelPrices(''), readLevelPrices(null)]).toEqual([[], []])
})
