/*
 * Answers the requests about moving goods between shops. The sender creates or changes a transfer,
 * the receiver takes or rejects it, and the books keep its state. After sending, changing or
 * rejecting, the other side's desks get a push naming the tab to look at. Lists and single bills
 * are shown only to operators who work in one of the two shops.
 */
import {
  readStockOut,
  transferMove,
  type ActionResult,
  type TransferBill,
  type TransfersEndpoints,
  type TransferToSave
} from '../../../contract'
import { findGoods } from '../books/catalogue'
import { cents } from '../books/fees'
import { daysOf, liesIn } from '../books/periods'
import { goodsOf } from '../books/stock'
import {
  cancelTransfer,
  changeTransfer,
  receiveGoods,
  rejectGoods,
  sendGoods,
  transferOf,
  transfers,
  type Transfer
} from '../books/transfers'
import { timeDigits } from '../clock'
import { company, type Shop } from '../company'
import { needs } from '../rights'
import { desksOf } from '../sessions'
import { done, refuse, type Visit } from '../visit'
import { catalogueGoods } from './catalogue'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * Shops as a select box wants them. The lists offered below leave out warehouses.
 */
const choice = ({ id, name }: Shop) => ({ Id: id, ShopName: name })
const teaHouses = () => company.shops.filter(({ warehouse }) => !warehouse)

const bill = ({ Id, BillCode, from, to, state, by, at, Remark }: Transfer): TransferBill => ({
  Id,
  BillCode,
  ShopName: from.name,
  InShopName: to.name,
  State: state,
  MasterName: by.MasterName,
  CreateTime: timeDigits(at),
  Remark
})

/**
 * Turns a request into what the books take, for new and changed transfers alike. The lines arrive
 * encoded in data and are read by readStockOut, and openuser becomes a number.
 */
const given = ({ data, InShop, Remark, openuser }: TransferToSave) => ({
  to: InShop,
  by: Number(openuser),
  Remark,
  lines: readStockOut(data)
})

/** Each shop knows of its own transfers only; whoever works in several sees those of all of them. */
const isOwn = ({ operator }: Visit, { from, to }: Transfer) => [from, to].some(({ id }) => operator.shops.includes(id))

/** The tab of the transfer page that each side looks at. */
const tellReceiver = ({ to }: Transfer) => desksOf(to).push('SendToDioabo', '2')
/**
 * Counterpart of tellReceiver: the sender's desks are sent to tab 1, the receiver's to tab 2.
 */
const tellSender = ({ from }: Transfer) => desksOf(from).push('SendToDioabo', '1')

export const transfersAnswers: Answers<TransfersEndpoints> = {
  'StockAppropriation/AppropriationShop': ({ Id }, visit) => {
    needs(visit, '调拨管理')
    // The shop with the Id asked about is left out, so it isn't offered as a partner to itself.
    return done(
      teaHouses()
        .filter(({ id }) => id !== Id)
        .map(choice)
    )
  },
  'Default/GetShopListDouble': (_ask, visit) => {
    // ds holds all tea houses, ds2 just those the operator works in.
    const { operator } = needs(visit, '调拨管理')
    return done({
      ds: teaHouses().map(choice),
      ds2: teaHouses()
        .filter(({ id }) => operator.shops.includes(id))
        .map(choice)
    })
  },
  'Goods/AppropriationList': ({ BillType, Btime, Etime, OutShop, InShop, staffid, ...ask }, visit) => {
    const { shop } = needs(visit, '调拨管理')
    // A BillType other than transferMove gives an empty list. Zero or missing shops and staff
    // don't narrow it. The reverse works on the array that the filters made, so the list in the
    // books keeps its order.
    const found = transfers(shop)
      .filter(transfer => BillType === transferMove && isOwn(visit, transfer))
      .filter(({ at }) => liesIn(at, daysOf(shop, { dt: Btime, ed: Etime })))
      .filter(({ from, to }) => (!OutShop || from.id === OutShop) && (!InShop || to.id === InShop))
      .filter(({ by }) => !staffid || by.Id === staffid)
      .reverse()
    return done(pageOf(found.map(bill), ask))
  },
  'StockAppropriation/GetGoodsBills': ({ Id }, visit) => {
    const { shop } = needs(visit, '调拨管理')
    const transfer = transferOf(shop, Id)
    // Somebody from neither shop is told that the transfer doesn't exist, instead of that it isn't
    // theirs.
    if (!isOwn(visit, transfer)) refuse('调拨单不存在')
    const { from, to, by, lines } = transfer
    return done({
      ds1: [{ ...bill(transfer), InShop: to.id, MasterID: by.Id }],
      ds2: lines.map(({ goods_id, quantity, XPrice, Price }) => {
        // Goods are looked up at the sender, also when the receiver reads the bill, so StockNum is
        // the sender's present stock. The sum of a line uses XPrice: 3 pieces at 12.5 make 37.5.
        const { ClassName, GoodsID, GoodsName, MeasureUnit, StockNum, isKcjs } = goodsOf(from, goods_id)
        return {
          ClassName,
          GoodsCode: GoodsID,
          GoodsName,
          MeasureUnit,
          Number: quantity,
          GoodsPrice: XPrice,
          SmMoney: cents(XPrice * quantity),
          ReservedNumber2: goods_id,
          ReservedNumber1: Price,
          StockNum,
          isKcjs
        }
      })
    })
  },
  'StockAppropriation/AppropriationOrder2': (ask, visit) => {
    needs(visit, '新增调拨')
    // sendGoods runs first and returns the transfer, which says whose desks to tell. If it throws,
    // nobody is told.
    tellReceiver(sendGoods(visit, given(ask)))
    return done<ActionResult>({ status: 1 })
  },
  'StockAppropriation/UpdateAppropriationOrder': ({ Id, ...ask }, visit) => {
    needs(visit, '调拨管理')
    tellReceiver(changeTransfer(visit, Id, given(ask)))
    return done<ActionResult>({ status: 1 })
  },
  'StockAppropriation/SubmitDiaoBo': ({ Id }, visit) => {
    needs(visit, '调拨管理')
    // void drops what receiveGoods returns, so the transfer itself doesn't go out with the answer.
    return done(void receiveGoods(visit, Id))
  },
  'StockAppropriation/bohuiDiaoBo': ({ Id }, visit) => {
    needs(visit, '调拨管理')
    // From the inside out: the goods are rejected, the sender is told, then the answer is made.
    return done(tellSender(rejectGoods(visit, Id)))
  },
  'StockAppropriation/DelAllStock': ({ Id }, visit) => {
    needs(visit, '调拨管理')
    return done(void cancelTransfer(visit, Id))
  },
  'GoodsList/GetGoodsListDiaobo': ({ CatelogId, searchKey, ...ask }, visit) => {
    const { shop } = needs(visit, '调拨管理')
    // Only goods of type 1 or 2 that aren't marked Ishare can be moved. A CatelogId of 1 or less
    // stands for all classes.
    const found = findGoods(shop, searchKey)
      .filter(({ GoodsType, Ishare }) => (GoodsType === 1 || GoodsType === 2) && !Ishare)
      .filter(({ classId }) => CatelogId <= 1 || classId === CatelogId)
    return done(pageOf(found.map(catalogueGoods), ask))
  }
}
