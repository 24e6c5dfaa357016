/*
 * Checks that four views of one stock tell the same story: the shelves, the overview of goods, the
 * movement log and the statistics. It first makes awkward movements on filled shops, then asks the
 * answers directly for the same range and compares their sums.
 */
import { beforeAll, expect, it } from 'vitest'
import { deleteGoods } from '../books/catalogue'
import { deliver, stockroom, takeOut } from '../books/stock'
import { acceptBills, atSupplier, sendBill } from '../books/supplierBills'
import { dayText, minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { resultOf, visitOf } from '../testVisit'
import { movementsAnswers } from './movements'
import { stockAnswers } from './stock'

/**
 * Without a second argument the rows themselves are added up, as Number leaves a number as it is.
 */
const sum = <Row>(rows: Row[], of: (row: Row) => number = Number) => rows.reduce((total, row) => total + of(row), 0)

// The company is shared by the modules, so it is reset before the shops are filled.
beforeAll(() => {
  resetCompany()
  fillShops()
})

it('overview, log, statistics and shelves agree, also once goods have left the list', async () => {
  const shop = company.shops[0]!
  const visit = visitOf(shop)
  const { Id, StockNum } = stockroom(shop).goods.find(({ GoodsName }) => GoodsName === '话梅')!
  // Goods with stock left can't be deleted. Taking out the full StockNum next is what lets the
  // second attempt through.
  expect(() => deleteGoods(shop, Id)).toThrow('请先出库')
  takeOut(visit, [{ goods_id: Id, quantity: StockNum }])
  deleteGoods(shop, Id)
  // new goods of a supplier have no class yet; and some costs come to parts of a cent
  acceptBills(visit, [sendBill(atSupplier(9, visit.at), shop, [{ goods_id: 909, quantity: 20, price: 78 }]).Id])
  // A price with three decimals gives sums that don't end at whole cents, so the sums of money
  // below are compared with toBeCloseTo.
  for (const goods_id of [2, 3, 5]) deliver(visit, [{ goods_id, quantity: 1, price: 17.125 }])

  const today = {
    dt: dayText(visit.at),
    ed: dayText(minutesLater(visit.at, 24 * 60)),
    goodsname: '',
    rpttype: 0
  } as const
  const { ds, ds3 } = await resultOf(movementsAnswers['GoodsList/GetRealgoods']({}, visit))
  const { a1, a2, a3, b2, b3, c2, c3 } = ds[0]!
  const { realdata } = await resultOf(stockAnswers['Report/Get_GoodsStock_Rpt'](today, visit))
  const taken = await resultOf(stockAnswers['Report/Get_Stock_Inprpt'](today, visit))
  const gone = await resultOf(stockAnswers['Report/Get_Stock_outprpt'](today, visit))
  // The log comes in pages, and came and went are added up from this one page, so it has to be
  // large enough for all movements of the range.
  const log = await resultOf(
    movementsAnswers['StockIn/Get_StockList'](
      {
        Btime: today.dt,
        Etime: today.ed,
        goodsname: '',
        goodsclass: '',
        sort: 'CreateTime',
        order: '',
        rpttype: '',
        pageindex: 1,
        pagesize: 1000
      },
      visit
    )
  )
  // The log signs its quantities: above zero came in, below zero went out. The statistics give
  // both as positive numbers, so went is turned round.
  const moved = log.rows.map(({ Number }) => Number)
  const came = sum(moved.filter(quantity => quantity > 0))
  const went = -sum(moved.filter(quantity => quantity < 0))
  expect(a2).toBe(sum(stockroom(shop).goods, goods => goods.StockNum))
  // These rows also include the deleted goods, which may therefore add nothing to what is left.
  expect(a2).toBe(sum(realdata, ({ leftqty }) => leftqty))
  expect([sum(ds3, row => row.d3), sum(ds3, row => row.d1)]).toEqual([a1, a2])
  expect(sum(ds3, row => row.d2)).toBeCloseTo(a3, 6)
  expect(sum(taken.realdata, row => row.intotal!)).toBeCloseTo(b3, 6)
  expect(sum(gone.realdata, row => row.outtotal!)).toBeCloseTo(c3, 6)
  // Quantities have to match exactly in the overview, the statistics of one direction, the stock
  // report and the log.
  expect([b2, sum(taken.realdata, row => row.inqty!), sum(realdata, row => row.inqty)]).toEqual([came, came, came])
  expect([c2, sum(gone.realdata, row => row.outqty!), sum(realdata, row => row.outqty)]).toEqual([went, went, went])
})
