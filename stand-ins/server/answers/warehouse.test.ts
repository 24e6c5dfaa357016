/*
 * Checks the warehouse's endpoints against a company filled with generated history. The log, the
 * overview and the shelves are compared with each other instead of with fixed figures, so the
 * history may change without breaking the tests. All tests share one keeper and one stockroom and
 * do take goods out or delete them, so their order matters.
 */
import { beforeAll, expect, it } from 'vitest'
import { stockMoveType, wareMoveFilters, type StoredPicture } from '../../../contract'
import { stockroom, takeOut } from '../books/stock'
import { dayText } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { deletePicture, picture } from '../pictures'
import { resultOf, visitOf } from '../testVisit'
import type { Visit } from '../visit'
import { warehouseAnswers as answers } from './warehouse'

const visitBy = (shopId: number, staffId: number) =>
  visitOf(
    company.shops.find(({ id }) => id === shopId)!,
    company.staff.find(({ Id }) => Id === staffId)
  )
const sum = <Row>(rows: Row[], of: (row: Row) => number) => rows.reduce((total, row) => total + of(row), 0)

let keeper: Visit
// The keeper is looked up last, because resetting and filling decide which shops and staff there
// are to find.
beforeAll(() => {
  resetCompany()
  fillShops()
  keeper = visitBy(9, 14)
})

const logged = (rpttype: string) => {
  const day = dayText(keeper.at)
  // The same day stands at both ends, which asks for that whole day, and the large page keeps all
  // of it in one answer.
  const asked = { Btime: day, Etime: day, goodsname: '', goodsclass: '', sort: '', order: '', rpttype } as const
  return resultOf(answers['WareStockIn/Get_StockList']({ ...asked, pageindex: 1, pagesize: 1000 }, keeper))
}

it('log, overview and shelves tell the same, of all that moved until now', async () => {
  const { goods } = stockroom(keeper.shop)
  // Makes sure that something went out today. As this is 2 pieces, a c2 above 2 further down
  // proves that the history's own movements count too.
  takeOut(keeper, [{ goods_id: goods[0]!.Id, quantity: 2 }])
  const { rows } = await logged('')
  const went = rows.filter(({ ManType }) => ManType === 1)
  const came = rows.filter(({ ManType }) => ManType !== 1)
  const { ds, ds1, ds2, ds3 } = await resultOf(answers['WareGoodsList/WareGetRealgoods']({}, keeper))
  const { a1, a2, a3, b2, b3, c2, c3 } = ds[0]!
  expect([b2, c2]).toEqual([sum(came, row => row.Number), -sum(went, row => row.Number)])
  expect(c2).toBeGreaterThan(2)
  // GoodsPrice is an average, cost divided by Number, so multiplying gives the cost back up to
  // rounding; hence toBeCloseTo.
  const cost = (kinds: typeof ds1) => sum(kinds, ({ Number, GoodsPrice }) => Number * GoodsPrice)
  expect(cost(ds1)).toBeCloseTo(b3)
  expect(cost(ds2)).toBeCloseTo(c3)
  expect([sum(ds3, ({ d1 }) => d1), sum(ds3, ({ d2 }) => d2)]).toEqual([a1, a2])
  expect(sum(ds3, ({ d3 }) => d3)).toBeCloseTo(a3)
  expect(a2).toBe(sum(goods, ({ StockNum }) => StockNum))
})

it('every movement is found under one type, which tells its way', async () => {
  const { total } = await logged('')
  let found = 0
  for (const [code, text] of wareMoveFilters) {
    const { rows } = await logged(code)
    found += rows.length
    // The text stands on both sides only so that a failure tells which filter it was.
    for (const { ManType } of rows) expect([text, ManType === 1]).toEqual([text, text.endsWith('出库')])
  }
  // A movement under no filter would make this sum too small, one under two filters too large.
  expect(found).toBe(total)
  const known = wareMoveFilters.map(([code]) => code)
  // Goes through the codes directly, each in both directions, since a day's log need not contain
  // them all.
  for (const code of [0, 1, 2, 3, 10, 11, 22, 24, 25, 27, 28, 29, 30, 31])
    for (const InShop of [0, 1]) expect(known).toContain(String(stockMoveType(code, InShop, 1).ware))
})

it('no account of a tea house reaches a stock through them', () => {
  expect(() => answers['WareGoodsList/WareGetRealgoods']({}, visitBy(3, 13))).toThrow('没有权限')
})

it('goods are deleted with their own pictures, and with nobody else’s', async () => {
  const goods = stockroom(keeper.shop).goods.find(({ pictures }) => pictures)!
  // a package that holds them goes first
  for (const { Id, contents = [] } of [...stockroom(keeper.shop).goods])
    if (contents.some(([id]) => id === goods.Id)) await answers['WareGoodsList/WareDelete']({ ID: Id }, keeper)
  takeOut(keeper, [{ goods_id: goods.Id, quantity: goods.StockNum }])
  const [own, kept] = (JSON.parse(goods.pictures!) as StoredPicture[]).map(({ response }) => response!.key!)
  picture('of-others')
  // Names one picture of the goods and one that isn't theirs, and leaves out the second of their
  // own.
  const keys = [own, 'of-others'].join()
  expect(await answers['WareGoodsList/WareDelete']({ ID: goods.Id, keys }, keeper)).toMatchObject({
    result: { status: 1 }
  })
  // Deleting again shows what was left: false for the file that had already gone, true for the two
  // that were still there.
  expect([own!, kept!, 'of-others'].map(deletePicture)).toEqual([false, true, true])
})
