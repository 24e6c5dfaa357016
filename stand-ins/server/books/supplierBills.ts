import { nameCode } from '../../../contract/nameCode'
import { company, keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { goodsWithCode } from './catalogue'
import { plainGoods, type Goods } from './goods'
import { addressesOf } from './mallAddresses'
import { checkStock, countedGoods, goodsOf, moveConsigned, stockroom } from './stock'
import { total } from './sums'
import { suppliers } from './suppliers'

/** With these a supplier brings goods to a shop, or fetches them again. Nothing moves before the shop has said yes. */

export interface SupplierBill {
  readonly Id: number
  readonly BillCode: string
  readonly at: Date
  /** Staff name. */
  readonly by: string
  readonly supplier: Shop
  readonly shop: Shop
  /** By the ids of the supplier's warehouse; what goes back is below 0. */
  readonly lines: readonly { goods_id: number; quantity: number; price: number }[]
  state: 'waiting' | 'accepted' | 'refused'
}

const book = keptTogether((): SupplierBill[] => [])

/** What the suppliers have sent to this shop, the newest first. */
export const supplierBills = (shop: Shop) =>
  book(shop)
    .filter(bill => bill.shop === shop)
    .reverse()

export const billSums = ({ lines }: SupplierBill) => ({
  Number: total(lines, ({ quantity }) => quantity),
  PurTotalMoney: total(lines, ({ quantity, price }) => quantity * price)
})

/** What a supplier's keeper does at this moment. */
export const atSupplier = (id: number, at: Date): Deed => ({
  shop: company.shops.find(shop => shop.id === id)!,
  operator: company.staff.find(staff => staff.Id === suppliers[id]!.keeper)!,
  at
})

/** The deed is the supplier's. */
export function sendBill({ shop: supplier, operator, at }: Deed, shop: Shop, lines: SupplierBill['lines']) {
  const Id = nextId()
  const bill: SupplierBill = {
    Id,
    BillCode: `YC${Id}`,
    at,
    by: operator.MasterName,
    supplier,
    shop,
    lines,
    state: 'waiting'
  }
  book(shop).push(bill)
  return bill
}

const waiting = (shop: Shop, ids: number[]) =>
  [...new Set(ids)].map(id => {
    const bill = supplierBills(shop).find(({ Id }) => Id === id) ?? refuse('单据不存在')
    return bill.state === 'waiting' ? bill : refuse('单据已处理，请刷新')
  })

/** The goods of a supplier as this shop has them. */
export const onShelf = (shop: Shop, supplier: Shop, id: number) =>
  stockroom(shop).goods.find(({ consigned }) => consigned?.supplier === supplier.id && consigned.goods_id === id)

/** Goods that the shop never had: they wait for a class and a price. */
function newOnShelf({ shop, operator }: Deed, supplier: Shop, id: number, price: number) {
  const { GoodsID, GoodsName, MeasureUnit } = goodsOf(supplier, id)
  const goods: Goods = {
    ...plainGoods,
    Id: nextId(),
    // what the shop has bought itself lies apart
    GoodsID: goodsWithCode(shop, GoodsID) ? `${GoodsID}S` : GoodsID,
    GoodsName,
    NameCode: nameCode(GoodsName),
    MeasureUnit,
    classId: 0,
    ClassName: '',
    Price: price,
    XPrice: price,
    Ishare: 1,
    consigned: { supplier: supplier.id, goods_id: id },
    by: operator.Id
  }
  stockroom(shop).goods.push(goods)
  return goods
}

/** All of these bills or none. */
export function acceptBills(deed: Deed, ids: number[]) {
  const { shop } = deed
  const bills = waiting(shop, ids)
  if (!addressesOf(shop).length) refuse('请设置收货地址')
  const lines = bills.flatMap(({ supplier, lines }) => lines.map(line => ({ ...line, supplier })))
  for (const { supplier, goods_id } of lines) {
    const goods = onShelf(shop, supplier, goods_id)
    if (goods) countedGoods(shop, goods.Id)
  }
  const back = lines.filter(({ quantity }) => quantity < 0)
  checkStock(
    shop,
    back.map(({ supplier, goods_id, quantity }) => {
      const { GoodsName } = goodsOf(supplier, goods_id)
      return { goods_id: onShelf(shop, supplier, goods_id)?.Id ?? refuse(`${GoodsName}库存不足`), quantity: -quantity }
    })
  )
  for (const { supplier, goods_id, quantity, price } of lines) {
    const goods = onShelf(shop, supplier, goods_id) ?? newOnShelf(deed, supplier, goods_id, price)
    if (quantity > 0) Object.assign(goods, { XPrice: price, ShareMoney: price })
    moveConsigned(deed, goods.Id, quantity, price, supplier)
  }
  for (const bill of bills) bill.state = 'accepted'
}

export function refuseBills({ shop }: Deed, ids: number[]) {
  for (const bill of waiting(shop, ids)) bill.state = 'refused'
}
