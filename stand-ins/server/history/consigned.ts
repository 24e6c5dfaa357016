import { supplierOf } from '../books/consigned'
import { stockroom } from '../books/stock'
import { acceptBills, atSupplier, refuseBills, sendBill, type SupplierBill } from '../books/supplierBills'
import { minutesLater } from '../clock'
import type { Deed } from '../visit'
import type { Diary } from './diary'

const day = 24 * 60

/** Every supplier fills its shelves in this shop up to so many of each. */
function replenish(deed: Deed, upTo: number) {
  const { shop, at } = deed
  const goods = stockroom(shop).goods.filter(({ isKcjs, consigned }) => isKcjs && consigned)
  for (const supplier of new Set(goods.map(supplierOf))) {
    const lines = goods
      .filter(each => supplierOf(each) === supplier && each.StockNum < upTo)
      .map(({ consigned, StockNum, XPrice }) => ({
        goods_id: consigned!.goods_id,
        quantity: upTo - StockNum,
        price: XPrice
      }))
    if (lines.length) acceptBills(deed, [sendBill(atSupplier(supplier!.id, at), shop, lines).Id])
  }
}

/** Suppliers bring their goods every few days and take some back; two of their bills still wait. */
export function noteConsigned({ shop, note }: Diary, start: Date, at: Date, by: number) {
  const [tea, furniture] = [9, 11]
  const send = (deed: Deed, supplier: number, ...lines: SupplierBill['lines']) =>
    sendBill(atSupplier(supplier, deed.at), shop, lines).Id

  for (let time = minutesLater(start, 560); time < at; time = minutesLater(time, 4 * day))
    note(time, 0, by, deed => replenish(deed, 50))
  note(at, -3 * day, by, deed =>
    acceptBills(deed, [
      send(deed, tea, { goods_id: 917, quantity: -4, price: 28 }, { goods_id: 916, quantity: -2, price: 14 })
    ])
  )
  note(at, -5 * day, by, deed =>
    refuseBills(deed, [send(deed, furniture, { goods_id: 1117, quantity: 12, price: 30 })])
  )
  // the shelves as the journeys find them
  note(at, 0, by, deed => replenish(deed, 60))
  note(at, -900, by, deed => void send(deed, tea, { goods_id: 909, quantity: 20, price: 78 }))
  note(at, -180, by, deed => void send(deed, furniture, { goods_id: 1116, quantity: -6, price: 24 }))
}
