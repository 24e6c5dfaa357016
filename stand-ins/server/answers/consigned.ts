/*
 * Answers a shop's requests about the bills by which suppliers deliver goods to it: those waiting,
 * those accepted, their lines, and accepting or refusing them. `purchaseBill` turns a kept bill
 * into the printed form with the contacts of both sides. A bill moves from the waiting list to the
 * accepted one through its state, which the books change.
 */
import type { ConsignedEndpoints, PurchaseBill } from '../../../contract'
import { suppliersOf } from '../books/consigned'
import { classes } from '../books/goods'
import { addressesOf } from '../books/mallAddresses'
import { goodsOf } from '../books/stock'
import { acceptBills, billSums, refuseBills, supplierBills, type SupplierBill } from '../books/supplierBills'
import { dayText, timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, refuse } from '../visit'
import { pageOf } from './paging'
import { isFromTo } from './search'
import type { Answers } from './types'

/** Whom to ask for at a shop. */
function contactOf(shop: Shop) {
  // Without a default address the name stays empty and the shop's own telephone is used. The same
  // telephone steps in if the address has no tel.
  const { name = '', tel = shop.telephone } = addressesOf(shop).find(({ is_default }) => is_default) ?? {}
  return { name, tel }
}

function purchaseBill(bill: SupplierBill): PurchaseBill {
  const { Id, BillCode, at, by, supplier, shop } = bill
  const sums = billSums(bill)
  // The sign of the summed quantity tells the direction. With a Number of -4 the goods go back, so
  // the supplier becomes the customer, and its contact and address stand on both sides of the
  // bill.
  const isReturn = sums.Number < 0
  // whoever gets the goods is the customer
  const customer = isReturn ? supplier : shop
  const [here, there] = [contactOf(customer), contactOf(supplier)]
  return {
    Id,
    BillCode,
    CreateTime: timeText(at),
    WareShopName: supplier.name,
    ShopName: customer.name,
    ...sums,
    biaoti: `${supplier.name}${isReturn ? '回货单' : '送货单'}`,
    LinkMan: here.name,
    LinkMobile: here.tel,
    lianxidizhi: customer.address,
    Address: customer.address,
    WareLinkMan: there.name,
    dinghuodianha: there.tel,
    dizhi: supplier.address,
    zhidanren: by
  }
}

/**
 * Takes one id or several joined by commas: 7 gives [7], and "7,9" gives [7, 9].
 */
const idsIn = (text: number | string) => String(text).split(',').map(Number)
/** Days travel as texts; older desks send the moment at which they begin. */
const dayIn = (text: string) => (text.length > 10 ? dayText(new Date(text)) : text)

export const consignedAnswers: Answers<ConsignedEndpoints> = {
  'goodsclass/GetClassList': (_ask, visit) => {
    const { shop } = needs(visit, '库存', '云仓服务/云仓服务')
    return done(classes(shop).map(({ Id, ClassName }) => ({ Id, ClassName })))
  },
  'GoodsList/Purchasingrecords': (ask, visit) => {
    const { shop } = needs(visit, '商品入库')
    const waiting = supplierBills(shop).filter(({ state }) => state === 'waiting')
    return done(pageOf(waiting.map(purchaseBill), ask))
  },
  'GoodsList/GetPurchasingrecords': ({ BillCode }, visit) => {
    const { shop } = needs(visit, '商品入库')
    // Only bills of this shop are searched, so the code of another shop's bill is refused as
    // unknown.
    const bill = supplierBills(shop).find(bill => bill.BillCode === BillCode) ?? refuse('单据不存在')
    return done(
      bill.lines.map(({ goods_id, quantity, price }) => {
        // The goods_id of a line belongs to the supplier's stock, so it must be looked up there;
        // in the receiving shop the same id may name other goods or none.
        const { GoodsID, GoodsName } = goodsOf(bill.supplier, goods_id)
        return { GoodsCode: GoodsID, GoodsName, Number: quantity, GoodsPrice: price }
      })
    )
  },
  'GoodsList/Purchasingrecordsed': (ask, visit) => {
    const { shop } = needs(visit, '商品入库')
    // Both bounds are brought to plain days before the comparison. A text of up to 10 characters
    // is taken as a day already.
    const [first, last] = [ask.sdt, ask.edt].map(dayIn) as [string, string]
    // A ShopID that is 0 or no number lets all suppliers pass, and a part of the bill's code is
    // enough.
    const found = supplierBills(shop)
      .filter(({ state, at }) => state === 'accepted' && isFromTo(shop, at, first, last))
      .filter(({ supplier }) => !Number(ask.ShopID) || supplier.id === Number(ask.ShopID))
      .filter(({ BillCode }) => BillCode.includes(ask.Billcode))
    return done(pageOf(found.map(purchaseBill), ask))
  },
  'GoodsList/PurchasingrecordsedShop': (_ask, visit) => {
    const { shop } = needs(visit, '商品入库')
    return done(suppliersOf(shop).map(({ id, name }) => ({ SupplierID: id, WareShopName: name })))
  },
  'GysStockIn/GysStockInAll': ({ data }, visit) => {
    // What `needs` returns is handed on, so the books can't be called before the right is checked.
    acceptBills(needs(visit, '商品入库'), idsIn(data))
    return done(null)
  },
  'GysStockIn/Refuse': ({ Id }, visit) => {
    refuseBills(needs(visit, '商品入库'), idsIn(Id))
    return done(null)
  }
}
