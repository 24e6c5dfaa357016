import type { CountingEndpoints, StockTakingBill, StockTakingLine } from '../../../contract'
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
import { goodsOf } from '../books/stock'
import { timeDigits, timeOf, timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { catalogueGoods } from './catalogue'
import type { Answers } from './types'
import { pageOf } from './paging'

const bill = ({ Id, BillCode, state, by, at, Remark }: StockCount): StockTakingBill => ({
  Id,
  BillCode,
  BillType: state,
  MasterID: by.Id,
  MasterName: by.MasterName,
  CreateTime: timeDigits(at),
  Remark
})

const line =
  (shop: Shop) =>
  ({ Id, goods_id, at, stock, counted, price }: CountLine): StockTakingLine => {
    const { GoodsID, GoodsName, ClassName, MeasureUnit, XPrice, StockNum } = goodsOf(shop, goods_id)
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

/** The newest first. */
const countsOf = (shop: Shop, { st, ed }: { st: string; ed: string }, staffId: number) =>
  counts(shop)
    .filter(({ at, by }) => at >= timeOf(st) && at < timeOf(ed) && (!staffId || by.Id === staffId))
    .reverse()

export const countingAnswers: Answers<CountingEndpoints> = {
  'StockInventory/GetInventoryList': (ask, { shop }) =>
    done(pageOf(countsOf(shop, ask, ask.StaffID).map(bill), { page: ask.page, rows: ask.rows })),
  'StockInventory/GetInventoryDetailListMingxi': (ask, { shop }) => {
    const found = countsOf(shop, ask, ask.MasterID).flatMap(count =>
      count.lines.map(line(shop)).map(each => {
        const { BillCode, BillType, MasterName, Remark } = bill(count)
        return { ...each, BillCode, BillType, MasterName, Remark }
      })
    )
    return done(pageOf(found, ask))
  },
  'StockInventory/GetInventoryDetailList': ({ BillCode, ...ask }, { shop }) =>
    done(pageOf((countOf(shop, BillCode)?.lines ?? []).map(line(shop)), ask)),
  'StockInventory/GetCurrentInventoryAndDetailList': (_ask, visit) => {
    needs(visit, '2:3:2')
    return done(openCount(visit).BillCode)
  },
  'StockInventory/AddInventoryAndDetails': ({ BillCode, GoodsID }, visit) =>
    done(addToCount(visit, BillCode, GoodsID).Id),
  'StockInventory/DelInventoryAndDetails': ({ Id }, visit) => done(dropFromCount(visit, Id)),
  'StockInventory/SubmitStockOrder': ({ BillCode, list, Remark }, visit) => {
    needs(visit, '2:3:3')
    const found = list.map(({ Id, StockNum, ReservedNumber1 }) => ({ Id, stock: StockNum, counted: ReservedNumber1 }))
    return done(bookCount(visit, BillCode, found, Remark))
  },
  'StockInventory/CancelInventory': ({ Id }, visit) => done(callOffCount(visit, Id)),
  'StockInventory/RecoveryInventory': ({ Id }, visit) => done(resumeCount(visit, Id)),
  'GoodsList/GetGoodsListPandian': ({ CatelogId, searchKey, ...ask }, { shop }) => {
    const found = findGoods(shop, searchKey).filter(
      ({ isKcjs, classId }) => isKcjs && (CatelogId <= 1 || classId === CatelogId)
    )
    return done(pageOf(found.map(catalogueGoods), ask))
  }
}
