import { randomUUID } from 'node:crypto'
import { readPackage, type ClassRecord, type GoodsToSave, type Json, type StoredPicture } from '../../../contract'
import { nameCode } from '../../../contract/nameCode'
import { nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { bestSellers, classes, plainGoods, type Goods } from './goods'
import { goodsOf, stockroom } from './stock'

/** What the keeper of a shop's goods changes about them. */

export const classOf = (shop: Shop, id: number | string) =>
  classes(shop).find(({ Id }) => Id === Number(id)) ?? refuse('商品分类不存在，请刷新')

/** Goods by barcode, short code or a part of the name. */
export const findGoods = (shop: Shop, text: string) => {
  const wanted = text.trim()
  return stockroom(shop).goods.filter(
    ({ GoodsID, NameCode, GoodsName }) =>
      GoodsName.includes(wanted) || GoodsID.includes(wanted) || NameCode.includes(wanted.toUpperCase())
  )
}

/** Those of one class; all of them when none is asked for, and as best sellers those that were sold most first. */
export function ofClass(goods: Goods[], id: number) {
  if (id === bestSellers.Id) return goods.toSorted((one, other) => other.sold - one.sold)
  return goods.filter(({ classId }) => !(id > 0) || classId === id)
}

/** The goods with exactly this code. */
export const goodsWithCode = (shop: Shop, code: string) =>
  stockroom(shop).goods.find(({ GoodsID }) => GoodsID === code.trim())

/** For goods that have no barcode. */
export const newCode = () => randomUUID().replaceAll('-', '').slice(0, 16).toUpperCase()

/** What lies on the shelves can't leave the books by itself. */
function mustBeOut({ GoodsName, MeasureUnit, StockNum }: Goods) {
  if (StockNum) refuse(`${GoodsName}还有库存${StockNum}${MeasureUnit}，请先出库`)
}

type Needed = 'GoodsID' | 'GoodsName' | 'GoodsClass' | 'MeasureUnit' | 'Price' | 'XPrice' | 'bjKc'
type Given = Pick<GoodsToSave, Needed> & Partial<GoodsToSave>

/**
 * Saves goods with their lines, as `writePackage` gives them. The stock and the picture are not the form's to change, nor
 * are the terms on which a supplier has left them here.
 */
export function saveGoods({ shop, operator }: Deed, given: Given, packageList: string) {
  const { goods } = stockroom(shop)
  const before = given.Id ? goodsOf(shop, given.Id) : undefined
  const GoodsName = given.GoodsName.trim()
  const GoodsID = given.GoodsID.trim() || newCode()
  if (!GoodsName) refuse('商品名称不能为空')
  if (before && !goods.includes(before)) refuse('商品已经被删除')
  if (goods.some(other => other !== before && other.GoodsID === GoodsID)) refuse('商品条码已经存在')
  const { Id: classId, ClassName } = classOf(shop, given.GoodsClass)
  const cost = before?.Ishare && before.GoodsType !== 9 ? before.XPrice : Number(given.XPrice)
  const amounts = { Price: Number(given.Price), XPrice: cost, bjKc: Number(given.bjKc) || 0 }
  if (!(amounts.Price >= 0) || !(amounts.XPrice >= 0)) refuse('商品价格不正确')

  const { components, sides } = readPackage(packageList)
  const ids = (lines: typeof sides) =>
    lines.map(({ Id, quantity }): [number, number] => [goodsOf(shop, Id).Id, Number(quantity)])
  const GoodsType = Number(given.GoodsType ?? 1) as Goods['GoodsType']
  if (components.some(({ Id }) => Id === before?.Id)) refuse('套餐不能包含自己')
  const {
    StockNum: _stock,
    Images: _picture,
    GoodsClass: _class,
    Id: _id,
    Ishare: _isShared,
    ShareMoney: _share,
    WareShopName: _supplier,
    ...fields
  } = given
  const saved: Partial<Goods> = {
    ...fields,
    ...amounts,
    GoodsName,
    GoodsID,
    GoodsType,
    classId,
    ClassName,
    NameCode: given.NameCode || nameCode(GoodsName),
    Jfdh: Number(given.Jfdh) || 0,
    IsDiscount: Number(given.IsDiscount) || 0,
    MemberZk: given.MemberZk ?? '',
    // what a package holds is counted, not the package
    isKcjs: given.isKcjs === false || GoodsType === 9 ? 0 : 1,
    IsGiftMoney: given.IsGiftMoney === false ? 0 : 1,
    PrintModel: given.PrintModel ?? '',
    Labels: given.Labels || null,
    contents: components.length ? ids(components) : undefined,
    sides: sides.length ? ids(sides) : undefined,
    HavePeiPing: sides.length ? 1 : 0
  }
  if (before && !saved.isKcjs) mustBeOut(before)
  if (before) return Object.assign(before, saved)
  const added = { ...plainGoods, ...(saved as Goods), Id: nextId(), by: operator.Id }
  goods.push(added)
  return added
}

/** What customers pay from now on. */
export const setPrice = (shop: Shop, id: number, price: number) => void (goodsOf(shop, id).Price = price)

export function deleteGoods(shop: Shop, id: number) {
  const room = stockroom(shop)
  const goods = goodsOf(shop, id)
  const user = room.goods.find(({ contents = [], sides = [] }) => [...contents, ...sides].some(([own]) => own === id))
  if (user) refuse(`“${user.GoodsName}”包含该商品，不能删除`)
  if (!room.goods.includes(goods)) refuse('商品已经被删除')
  mustBeOut(goods)
  // what comes back from an old bill is counted no more
  goods.isKcjs = 0
  room.goods.splice(room.goods.indexOf(goods), 1)
  room.gone.push(goods)
}

const goodsIn = (shop: Shop, classId: number) => stockroom(shop).goods.filter(goods => goods.classId === classId)

/** The classes with the number of goods in each, in their order. */
export const countedClasses = (shop: Shop): ClassRecord[] =>
  classes(shop).map(each => ({ ...each, d3: goodsIn(shop, each.Id).length }))

export function saveClass(shop: Shop, { Id, ClassName, DisplayOrder, ...given }: ClassRecord) {
  const name = ClassName.trim()
  const order = Number(DisplayOrder)
  const { d3: _count, ...rest } = given
  if (!name) refuse('分类名称不能为空')
  if (!Number.isInteger(order)) refuse('排行必须是整数')
  if ([bestSellers, ...classes(shop)].some(other => other.Id !== Id && other.ClassName === name))
    refuse('不能有相同分类名称')
  const saved = { ...rest, ClassName: name, DisplayOrder: order }
  if (Id) {
    Object.assign(classOf(shop, Id), saved)
    for (const goods of goodsIn(shop, Id)) goods.ClassName = name
  } else classes(shop).push({ ...saved, Id: nextId() })
  classes(shop).sort((one, other) => Number(one.DisplayOrder) - Number(other.DisplayOrder) || one.Id - other.Id)
}

export function deleteClass(shop: Shop, id: number) {
  const own = classOf(shop, id)
  const { length } = goodsIn(shop, own.Id)
  if (length) refuse(`该分类下还有${length}种商品，不能删除`)
  classes(shop).splice(classes(shop).indexOf(own), 1)
}

/** The picture that stands for goods; an empty address takes it away. */
export const setPicture = (shop: Shop, id: number, address: string) => void (goodsOf(shop, id).Images = address)
export const keepPictures = (shop: Shop, id: number, list: Json<StoredPicture[]>) =>
  void (goodsOf(shop, id).pictures = list)
