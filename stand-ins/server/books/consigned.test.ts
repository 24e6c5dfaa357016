/*
 * Runs supplier bills through sending, accepting and refusing, then checks the stock, the prices
 * and the money owed that result. Sending a bill leaves the shop's stock alone; accepting it books
 * the lines, and a later sale of those goods creates the debt to the supplier. The tests share one
 * deed and a few helpers, and the company is reset before each, so fixed ids and exact stock
 * figures hold only from that fresh start.
 */
import { beforeEach, expect, it } from 'vitest'
import { now } from '../clock'
import { company, resetCompany } from '../company'
import type { Deed } from '../visit'
import { goodsWithCode, saveGoods } from './catalogue'
import { noTerms, sell, settle } from './checkout'
import { owedOn } from './consigned'
import { figures } from './handovers'
import { lineOf, returnGoods } from './lines'
import { deliver, goodsOf, stockroom } from './stock'
import { acceptBills, atSupplier, onShelf, refuseBills, sendBill, type SupplierBill } from './supplierBills'
import { receiveGoods, sendGoods } from './transfers'
import { balance } from './wallet'

let deed: Deed
beforeEach(() => {
  resetCompany()
  deed = { shop: company.shops[0]!, operator: company.staff[0]!, at: now() }
})

const tea = 9
/**
 * Ids on the supplier's side, while stock is read by the shop's own ids: 917 is 21 there, and 916,
 * used below, is 15.
 */
const [nuts, oolong] = [917, 909]
const bill = (...lines: SupplierBill['lines']) => sendBill(atSupplier(tea, deed.at), deed.shop, lines).Id
const stockOf = (id: number) => goodsOf(deed.shop, id).StockNum

it('a bill moves the stock once, and only when the shop has said yes', () => {
  const [first, second] = [
    bill({ goods_id: nuts, quantity: 10, price: 29.5 }),
    bill({ goods_id: nuts, quantity: 5, price: 28 })
  ]
  expect(stockOf(21)).toBe(0)
  acceptBills(deed, [first])
  // The bill's 29.5 becomes both the cost and the share owed for each piece; the selling price of
  // 48 is not taken from it.
  expect(goodsOf(deed.shop, 21)).toMatchObject({ StockNum: 10, ShareMoney: 29.5, XPrice: 29.5, Price: 48 })
  expect(() => acceptBills(deed, [first])).toThrow('单据已处理')
  // The second bill is still open here, but one handled bill in the list refuses the whole call,
  // so the second can still be refused below.
  expect(() => acceptBills(deed, [second, first])).toThrow('单据已处理')
  refuseBills(deed, [second])
  expect(() => acceptBills(deed, [second])).toThrow('单据已处理')
  expect(stockroom(deed.shop).movements.map(({ ManType, quantity }) => [ManType, quantity])).toEqual([[31, 10]])
})

it('what is no longer there can’t go back, and nothing of its bill does', () => {
  acceptBills(deed, [bill({ goods_id: nuts, quantity: 4, price: 28 }, { goods_id: 916, quantity: 4, price: 14 })])
  // The first line alone could go back, 4 of 4; the second asks for 5 of 4, and its failure must
  // leave both stocks at 4.
  const back = bill({ goods_id: 916, quantity: -4, price: 14 }, { goods_id: nuts, quantity: -5, price: 28 })
  expect(() => acceptBills(deed, [back])).toThrow('云仓松子库存不足')
  expect([stockOf(15), stockOf(21)]).toEqual([4, 4])
  acceptBills(deed, [bill({ goods_id: nuts, quantity: -4, price: 28 })])
  expect(stockroom(deed.shop).movements.at(-1)).toMatchObject({ ManType: 30, quantity: -4, other: tea })
})

it('a bill with goods whose stock isn’t counted moves nothing, also of its other lines', () => {
  const both = bill({ goods_id: nuts, quantity: 4, price: 28 }, { goods_id: 916, quantity: 4, price: 14 })
  goodsOf(deed.shop, 15).isKcjs = 0
  expect(() => acceptBills(deed, [both])).toThrow('云仓花生酥不参与库存计算')
  expect(stockOf(21)).toBe(0)
  goodsOf(deed.shop, 15).isKcjs = 1
  // The refusal has left the bill open, so the same one goes through once its goods are counted
  // again.
  acceptBills(deed, [both])
  expect([stockOf(15), stockOf(21)]).toEqual([4, 4])
})

it('new goods wait for a class and a price, and no form changes the terms of their supplier', () => {
  acceptBills(deed, [bill({ goods_id: oolong, quantity: 20, price: 78 })])
  const goods = onShelf(deed.shop, company.shops[2]!, oolong)!
  expect(goods).toMatchObject({ GoodsName: '高山乌龙300g', ClassName: '', Price: 78, StockNum: 20 })
  const { classId: _class, isKcjs: _counted, ...record } = goods
  // The cost, the share flag and the share typed here must be ignored; only the class and the
  // selling price get through.
  const typed = { GoodsClass: 3, Price: 138, XPrice: 1, Ishare: false, ShareMoney: 1 }
  saveGoods(deed, { ...record, IsGiftMoney: true, ...typed } as Parameters<typeof saveGoods>[1], '')
  expect(goods).toMatchObject({ ClassName: '乌龙红茶', Price: 138, XPrice: 78, Ishare: 1, ShareMoney: 78 })
  // a code of the shop's own doesn't make other goods of them
  goods.GoodsID = 'A1'
  // The goods are found by their tie to the supplier, not by their code: 20 and 2 make 22, and
  // nothing new appears under the supplier's code.
  acceptBills(deed, [bill({ goods_id: oolong, quantity: 2, price: 78 })])
  expect([goods.StockNum, goodsWithCode(deed.shop, goodsOf(company.shops[2]!, oolong).GoodsID)]).toEqual([
    22,
    undefined
  ])
})

it('no shop sends them to another one, where nobody would be owed for them', () => {
  acceptBills(deed, [bill({ goods_id: nuts, quantity: 4, price: 28 })])
  const send = (Id: number) =>
    sendGoods(deed, { to: 4, by: 12, Remark: '', lines: [{ Id, quantity: 2, XPrice: 28, Price: 48 }] })
  expect(() => send(21)).toThrow('只能由供应商补货或回货')
  // what the shop has bought itself stays apart from the supplier's in the other shop too
  const own = saveGoods(deed, { ...goodsOf(deed.shop, 1), Id: 0, GoodsClass: 4, GoodsID: 'A1' } as never, '')
  const [there] = company.shops.slice(1)
  // Both kinds now carry the same code in the receiving shop, so a match by code alone would add
  // the shop's own 2 pieces to the supplier's goods.
  goodsOf(there!, 21).GoodsID = 'A1'
  deliver(deed, [{ goods_id: own.Id, quantity: 2 }])
  receiveGoods({ ...deed, shop: there! }, send(own.Id).Id)
  expect([goodsOf(there!, 21).StockNum, goodsWithCode(there!, 'A1B')]).toMatchObject([0, { StockNum: 2, Ishare: 0 }])
})

it('a sold piece is owed for, also out of a package, until it comes back', () => {
  acceptBills(deed, [bill({ goods_id: nuts, quantity: 9, price: 28 }, { goods_id: 916, quantity: 9, price: 14 })])
  const by = deed.operator.Id
  const lines = [lineOf(deed, { goods_id: 15, quantity: 3, by }), lineOf(deed, { goods_id: 23, quantity: 1, by })]
  const total = 3 * 22 + 66
  const sold = sell(deed, { opuser: by, lines }, each =>
    settle(deed, each, { ...noTerms, total, payments: [{ type: 0, money: total }] })
  )
  // Three separate routes to one sum: the bill, the handover figures and the wallet, where a debt
  // is negative. Three pieces at 14 make 42, and the package holds one of each goods, 14 + 28 =
  // 42, together 84.
  const owed = () => [owedOn(deed.shop, sold.bill), figures(deed.shop).sharemoney, -balance(deed.shop)]
  expect(owed()).toEqual([84, 84, 84])
  // The customer gets back the selling price, 2 × 22 = 44, but the debt falls by the supplier's
  // share, 2 × 14 = 28, to 56.
  returnGoods(deed, sold.bill.Id, lines[0]!.id, { quantity: 2, money: 44, way: '现金' })
  expect(owed()).toEqual([56, 56, 56])
  expect([stockOf(15), stockOf(21)]).toEqual([7, 8])
})
