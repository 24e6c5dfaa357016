/*
 * Serves stock-taking: opening a count, adding and dropping lines, booking, calling off, resuming
 * and looking back at earlier counts. The rules of counting live in the books; here rights are
 * checked and StockCount and CountLine are turned into the records that a desk reads. For the
 * lists, countsOf picks the counts, bill or recordsOf shapes them and pageOf cuts out the page. On
 * the way back, foundOn reduces the desk's lines to what bookCount needs.
 */
import type { CountingEndpoints, StockTakingBill, StockTakingLine, StockTakingRecord } from '../../../contract'
import { findGoods } from '../books/catalogue'
import {
  addToCount,
  bookCount,
  callOffCount,
  countOf,
  counts,
  dropFromCount,
  openCount,
  resumeCount,
  type CountLine,
  type StockCount
} from '../books/counting'
import { daysOf, liesIn } from '../books/periods'
import { goodsOf } from '../books/stock'
import { timeDigits, timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { catalogueGoods } from './catalogue'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * The state of the count travels as BillType. The time is written by timeDigits here but by
 * timeText in line, so the two CreateTime fields differ in form.
 */
export const bill = ({ Id, BillCode, state, by, at, Remark }: StockCount): StockTakingBill => ({
  Id,
  BillCode,
  BillType: state,
  MasterID: by.Id,
  MasterName: by.MasterName,
  CreateTime: timeDigits(at),
  Remark
})

/**
 * Takes the shop first and gives back a function of one line, so that it can be handed straight to
 * map.
 */
export const line =
  (shop: Shop) =>
  ({ Id, goods_id, at, stock, counted, price }: CountLine): StockTakingLine => {
    // Two ids are at play: the line's goods_id goes out as GoodsID, and the GoodsID of the goods
    // as GoodsCode. StockNum is what the goods have now, whereas Number below is the stock noted
    // on the line.
    const { GoodsID, GoodsName, ClassName, MeasureUnit, XPrice, StockNum } = goodsOf(shop, goods_id)
    // Surplus and shortage never go below zero, so at most one of them is set. With a stock of 10,
    // a count of 7 gives 0 surplus, 3 short and ManType 2; a count of 12 gives 2 surplus, 0 short
    // and ManType 3. An exact match is ManType 3 too.
    return {
      Id,
      GoodsID: goods_id,
      GoodsCode: GoodsID,
      GoodsName,
      ClassName,
      MeasureUnit,
      XPrice,
      GoodsPrice: price,
      StockNum,
      Number: stock,
      ReservedNumber1: counted,
      ReservedNumber2: Math.max(0, counted - stock),
      ReservedNumber3: Math.max(0, stock - counted),
      ManType: counted < stock ? 2 : 3,
      CreateTime: timeText(at)
    }
  }

/** The newest first. `ed` is the first day that counts no more. */
export const countsOf = (shop: Shop, { st: dt, ed }: { st: string; ed: string }, staffId: number) =>
  counts(shop)
    .filter(({ at, by }) => liesIn(at, daysOf(shop, { dt, ed })) && (!staffId || by.Id === staffId))
    .reverse()

/** All that these bills have counted, line by line. */
export const recordsOf = (shop: Shop, found: StockCount[]): StockTakingRecord[] =>
  found.flatMap(count => {
    // Only these four fields come from the bill, so CreateTime and Id remain those of the line. A
    // count without lines brings no records.
    const { BillCode, BillType, MasterName, Remark } = bill(count)
    return count.lines.map(each => ({ ...line(shop)(each), BillCode, BillType, MasterName, Remark }))
  })

/**
 * A CatelogId of 0 or 1 stands for every class. Goods without isKcjs are never offered for
 * counting.
 */
export const goodsToCount = (shop: Shop, { CatelogId, searchKey }: { CatelogId: number; searchKey: string }) =>
  findGoods(shop, searchKey).filter(({ isKcjs, classId }) => isKcjs && (CatelogId <= 1 || classId === CatelogId))

/** What was found, as a desk sends it. */
export const foundOn = (list: StockTakingLine[]) =>
  list.map(({ Id, StockNum, ReservedNumber1 }) => ({ Id, stock: StockNum, counted: ReservedNumber1 }))

export const countingAnswers: Answers<CountingEndpoints> = {
  'StockInventory/GetInventoryList': (ask, visit) => {
    const { shop } = needs(visit, '盘点管理')
    return done(pageOf(countsOf(shop, ask, ask.StaffID).map(bill), { page: ask.page, rows: ask.rows }))
  },
  'StockInventory/GetInventoryDetailListMingxi': (ask, visit) => {
    const { shop } = needs(visit, '盘点管理')
    // Pages are cut by line and not by count, so one long count can run over several pages.
    return done(pageOf(recordsOf(shop, countsOf(shop, ask, ask.MasterID)), ask))
  },
  'StockInventory/GetInventoryDetailList': ({ BillCode, ...ask }, visit) => {
    const { shop } = needs(visit, '盘点管理')
    // An unknown BillCode gives an empty page and no error.
    return done(pageOf((countOf(shop, BillCode)?.lines ?? []).map(line(shop)), ask))
  },
  'StockInventory/GetCurrentInventoryAndDetailList': (_ask, visit) => {
    needs(visit, '新增盘点')
    return done(openCount(visit).BillCode)
  },
  'StockInventory/AddInventoryAndDetails': ({ BillCode, GoodsID }, visit) => {
    needs(visit, '新增盘点', '继续盘点')
    // The desk gets the Id of the line, by which the list in SubmitStockOrder names its lines
    // again.
    return done(addToCount(visit, BillCode, GoodsID).Id)
  },
  'StockInventory/DelInventoryAndDetails': ({ Id }, visit) => {
    needs(visit, '盘点管理')
    return done(dropFromCount(visit, Id))
  },
  'StockInventory/SubmitStockOrder': ({ BillCode, list, Remark }, visit) => {
    needs(visit, '继续盘点')
    // The stock handed to bookCount is the StockNum that the desk sends back, not the Number of
    // the line.
    return done(bookCount(visit, BillCode, foundOn(list), Remark))
  },
  'StockInventory/CancelInventory': ({ Id }, visit) => {
    needs(visit, '盘点管理')
    return done(callOffCount(visit, Id))
  },
  'StockInventory/RecoveryInventory': ({ Id }, visit) => {
    needs(visit, '盘点管理')
    return done(resumeCount(visit, Id))
  },
  'GoodsList/GetGoodsListPandian': (ask, visit) => {
    const { shop } = needs(visit, '盘点管理')
    return done(pageOf(goodsToCount(shop, ask).map(catalogueGoods), ask))
  }
}
