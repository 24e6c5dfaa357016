import { company, type Shop } from '../company'
import { closingsIn, ledger, type Bill, type ConsignedPiece, type Line, type Refund } from './bills'
import { cents } from './fees'
import type { Goods } from './goods'
import { always, within, type Stretch } from './periods'
import { goodsOf, stockroom } from './stock'
import { grouped, total } from './sums'

/** Goods that belong to suppliers until they are sold, and what the shop owes for them. */

export const supplierOf = ({ consigned }: Pick<Goods, 'consigned'>) =>
  company.shops.find(({ id }) => id === consigned?.supplier)

/** Those whose goods the shop has on its shelves, or had. */
export const suppliersOf = (shop: Shop) => {
  const { goods, gone } = stockroom(shop)
  return company.shops.filter(supplier => [...goods, ...gone].some(each => supplierOf(each) === supplier))
}

/** What of an ordered line belongs to suppliers; a package may hold some of their goods. */
export function piecesOf(shop: Shop, { id, goods_id, GoodsName, Ishare, ShareMoney, quantity }: Line) {
  const { contents = [], consigned } = goodsOf(shop, goods_id)
  const piece = (goods: Pick<Goods, 'Id' | 'GoodsName' | 'ShareMoney' | 'consigned'>, quantity: number) => ({
    line: id,
    supplier: goods.consigned?.supplier ?? 0,
    goods_id: goods.Id,
    GoodsName: goods.GoodsName,
    ShareMoney: goods.ShareMoney,
    quantity
  })
  const own = { Id: goods_id, GoodsName, ShareMoney, consigned }
  return [
    ...(Ishare && ShareMoney ? [piece(own, quantity)] : []),
    ...contents
      .map(([content, count]) => ({ goods: goodsOf(shop, content), count }))
      .filter(({ goods }) => goods.Ishare)
      .map(({ goods, count }) => piece(goods, count * quantity))
  ]
}

/** Goods of a supplier on a bill that was checked out; below 0 where that is undone, or they were returned. */
export interface SoldPiece extends ConsignedPiece {
  at: Date
  bill: Bill
}

const broughtBack = ({ at, bill, line, quantity }: Refund): SoldPiece[] =>
  bill
    .settled!.consigned.filter(piece => piece.line === line.id)
    .map(piece => ({ ...piece, at, bill, quantity: cents((-piece.quantity * quantity) / line.quantity) }))

/** In the order of their time. */
export function soldPieces(shop: Shop, stretch: Stretch): SoldPiece[] {
  const { closings, refunds } = ledger(shop)
  const sold = closingsIn(closings, stretch).flatMap(({ at, bill, settlement, sign }) =>
    settlement.consigned.map(piece => ({ ...piece, at, bill, quantity: sign * piece.quantity }))
  )
  const returned = within(refunds, stretch).flatMap(broughtBack)
  return [...sold, ...returned].sort((one, other) => one.at.getTime() - other.at.getTime())
}

export const owedFor = (pieces: readonly ConsignedPiece[]) =>
  total(pieces, ({ quantity, ShareMoney }) => quantity * ShareMoney)

/** What is owed for the goods on a closed bill; nothing for those that have come back. */
export const owedOn = (shop: Shop, bill: Bill) =>
  owedFor([
    ...(bill.settled?.consigned ?? []),
    ...ledger(shop)
      .refunds.filter(refund => refund.bill === bill)
      .flatMap(broughtBack)
  ])

/** What each checkout, its undoing and each return came to for the suppliers. */
export const paybacks = (shop: Shop) =>
  grouped(soldPieces(shop, { ...always, keepsUndone: true }), ({ at, bill }) => `${at.getTime()} ${bill.Id}`).map(
    ([, pieces]) => ({
      at: pieces[0]!.at,
      money: owedFor(pieces)
    })
  )
