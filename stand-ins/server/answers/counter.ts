/*
 * Answers what a till asks for: goods and their stock, orders put aside, bill details, payment and
 * the activities on offer. Each handler first checks the right 营业 through needs and only then
 * reads or changes the books. Order lines arrive as JSON text and become orders in ordersIn,
 * whether they are kept for later or sold at once. SaveBill2 pays an order that was saved before
 * and SaveBill3 sells a new one, and both end in settleAtCounter, which works out the full total
 * and settles the bill.
 */
import type { BasketSave, CounterEndpoints, KeptGoods, PaymentEntry, SavedOrderSave } from '../../../contract'
import { amounts, billById, counts, type Bill } from '../books/bills'
import { billLine, consumptionBill, paymentRecord } from '../books/billRecord'
import { findGoods, ofClass } from '../books/catalogue'
import { noTerms, sell, settle } from '../books/checkout'
import { cents } from '../books/fees'
import { bestSellers } from '../books/goods'
import { lineOf, type Order } from '../books/lines'
import { activities } from '../books/marketing'
import { standing } from '../books/payments'
import { quote } from '../books/prices'
import { cancelOrder, savedOrder, savedOrders, saveOrder } from '../books/savedOrders'
import { goodsOf } from '../books/stock'
import { relate } from '../books/tables'
import { timeText } from '../clock'
import { nextId, type Shop } from '../company'
import { needs } from '../rights'
import { done, nested, type Visit } from '../visit'
import type { Answers } from './types'

/**
 * An empty JSON list gives no orders, and text that is no JSON throws before a caller has saved or
 * sold anything. opuser goes on as by, which keptLines later turns back into opuser.
 */
const ordersIn = (str: string) =>
  (JSON.parse(str) as KeptGoods[]).map(({ goods_id, quantity, ispz, price, memo, opuser }): Order => ({
    goods_id,
    quantity,
    // some goods are marked as gifts and still have a price
    gift: ispz === 1 && !price,
    memo,
    by: opuser
  }))

/**
 * Lines that counts turns down are left out. The fields written after the spread win over those of
 * the same name from billLine, so discountprice is the price on the line itself, while XPrice
 * comes from the goods.
 */
const keptLines = (shop: Shop, bill: Bill) =>
  bill.lines.filter(counts).map(line => {
    const { isKcjs, XPrice } = goodsOf(shop, line.goods_id)
    return { ...billLine(shop, bill, line), discountprice: line.price, isKcjs, XPrice, opuser: line.by }
  })

/** The counter sends what is left of the total after all discounts. */
function settleAtCounter(visit: Visit, bill: Bill, save: SavedOrderSave | BasketSave) {
  const { discountactivity: activity, discountMTmoney: coupon, discountpoint: pointsMoney, yhmoney: manual } = save
  // The till does not send the discounts that follow from the prices, so they are worked out anew
  // for this bill at the time of the visit.
  const { discounts } = quote(visit.shop, bill, visit.at)
  // The total has to be the one before all reductions, because activity, coupon, points and manual
  // go to settle as amounts of their own. With 80 left, 10 of discounts, 5 of activity and 5 of
  // coupon, it is 80 + 10 + 5 + 5 = 100. noTerms is spread first, so it only fills in terms that
  // are not named here.
  settle(visit, bill, {
    ...noTerms,
    total: cents(save.totalmoney + discounts + activity + coupon + pointsMoney + manual),
    payments: (JSON.parse(save.paytypes) as PaymentEntry[]).map(({ paytype, realValue }) => ({
      type: paytype,
      money: Number(realValue)
    })),
    activity,
    coupon,
    couponId: save.couponId,
    points: save.RefPoint,
    pointsMoney,
    manual,
    memo: save.memo,
    by: save.staffid,
    buypaytype: save.buypaytype
  })
  // Comes after settle, so a settlement that throws announces nothing.
  visit.push('RealTeaDataMsg', '')
}

export const counterAnswers: Answers<CounterEndpoints> = {
  'GoodsList/GetGoodsAllList': ({ CatelogId, searchKey }, visit) => {
    const { shop } = needs(visit, '营业')
    // A CatelogId of 0 falls back to the class of best sellers.
    const found = ofClass(findGoods(shop, searchKey), CatelogId || bestSellers.Id)
    const rows = found.map(goods => ({ ...goods, SaleNum: goods.sold }))
    return done({ rows, total: rows.length })
  },
  'BiLLReport/inithistroyData': (_ask, visit) => {
    const { shop, at } = needs(visit, '营业')
    // Lines that counts turns down add nothing to the quantity: 2 and 3 that count beside a 4 that
    // does not make 5. The final reverse turns round the order in which savedOrders lists them.
    return done(
      savedOrders(shop)
        .map(bill => ({
          Id: bill.Id,
          total: amounts(bill, at).phraseMoney,
          quantity: bill.lines.filter(counts).reduce((sum, { quantity }) => sum + quantity, 0),
          orderdate: timeText(bill.opened)
        }))
        .reverse()
    )
  },
  'BillReport/Del_room_bill': ({ billid }, visit) => {
    needs(visit, '营业')
    return done(cancelOrder(visit, billid))
  },
  'Tea/openRoomBillDetail': ({ roomids }, visit) => {
    const { shop, at } = needs(visit, '营业')
    // Despite its name, roomids holds the id of a bill.
    const bill = billById(shop, roomids)
    return done({
      bill: [consumptionBill(shop, bill, at)],
      detail: keptLines(shop, bill),
      pay: standing(bill).map(paymentRecord)
    })
  },
  'Tea/AddSelGoods2': ({ str, Id }, visit) => {
    needs(visit, '营业')
    // Passes on the Id of the order, which is all that sets it apart from AddSelGoods3.
    saveOrder(visit, ordersIn(str), Id)
    return done(null)
  },
  'Tea/AddSelGoods3': ({ str }, visit) => {
    needs(visit, '营业')
    saveOrder(visit, ordersIn(str))
    return done(null)
  },
  'GoodsList/GetGoodStack': ({ ids }, visit) => {
    const { shop } = needs(visit, '营业')
    // The Set gives repeated ids one row only, in the order of their first appearance: '3,5,3'
    // brings rows for 3 and 5.
    return done(
      [...new Set(ids.split(',').map(Number))].map(id => ({ GoodsID: id, StockNum: goodsOf(shop, id).StockNum }))
    )
  },
  'Tea/SaveBill2': (save, visit) => {
    needs(visit, '营业')
    return nested(() => {
      const bill = savedOrder(visit.shop, save.billids)
      // Done before the payment, so that quote sees the bill with its member. A missing memid
      // leaves the bill as it is, while a 0 is still handed to relate.
      if (save.memid !== undefined) relate(visit, bill.Id, save.memid, save.CardName)
      settleAtCounter(visit, bill, save)
    })
  },
  'Tea/SaveBill3': (save, visit) => {
    needs(visit, '营业')
    return nested(() => {
      // The lines are made here, before sell is called, so a line that throws stops the sale
      // before it starts.
      const given = {
        opuser: save.staffid,
        memberId: save.memid ?? 0,
        memo: save.memo,
        atCounter: true,
        lines: ordersIn(save.str).map(order => lineOf(visit, order))
      }
      // The bill comes into being within sell, so the payment is handed over as a callback that
      // receives it.
      sell(visit, given, bill => settleAtCounter(visit, bill, save))
    })
  },
  'Tea/ScanningCode': ({ total_amount }, visit) => {
    needs(visit, '营业')
    // The answer is a JSON text inside the answer, so the till has to parse it once more. Nothing
    // is booked here; nextId makes the address differ from one call to the next.
    return done(JSON.stringify({ qrcode_url: `https://pay.demo.example/${nextId()}?amount=${total_amount}` }))
  },
  'Comm/GetActivitys': (_ask, visit) => {
    const { shop } = needs(visit, '营业')
    return done({
      rows: activities(shop)
        .filter(({ ActType, State }) => ActType === 6 && !State)
        .map(({ Id, ActName }) => ({ Id, ActName }))
    })
  }
}
