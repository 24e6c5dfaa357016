/*
 * Answers requests about a shop's goods, their classes, tags and pictures, and imports goods from
 * a sheet. Lists follow one path: find the goods, filter them, turn them into records with
 * `catalogueGoods`, then cut a page. The import reads the sheet into entries, checks them all, and
 * only then saves goods and delivers quantities. Rules about storing goods and classes lie in the
 * books that are called; here the rights are checked and the shapes converted.
 */
import type { Ask, CatalogueEndpoints, CatalogueGoods, GoodsListQuery, PackageRecord } from '../../../contract'
import {
  classOf,
  countedClasses,
  deleteClass,
  deleteGoods,
  findGoods,
  goodsWithCode,
  keepPictures,
  newCode,
  ofClass,
  saveClass,
  saveGoods,
  setPicture
} from '../books/catalogue'
import { supplierOf } from '../books/consigned'
import { bestSellers, classes, type Goods } from '../books/goods'
import { isListing, keepListingPictures } from '../books/ownListings'
import { deliver, goodsOf, stockroom } from '../books/stock'
import { tagCategories } from '../books/tags'
import { company, type Shop } from '../company'
import { deletePicture, pictureToken } from '../pictures'
import { needs } from '../rights'
import { done, nested, refuse } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { refusedSheet, sheetIn, type SheetRow } from './sheets'

/** Goods as their keeper sees them. */
export const catalogueGoods = ({
  classId,
  contents: _contents,
  sides: _sides,
  sold: _sold,
  pictures: _pictures,
  by: _by,
  consigned,
  ...goods
}: Goods): CatalogueGoods => ({
  ...goods,
  WareShopName: supplierOf({ consigned })?.name,
  GoodsClass: classId,
  isKcjs: goods.isKcjs === 1,
  IsGiftMoney: goods.IsGiftMoney === 1,
  Ishare: !!goods.Ishare
})

/** A page of the goods that may be picked. */
function pick(ask: Ask<'GoodsList/GetGoodsListFor'>, shop: Shop, may: (goods: Goods) => unknown) {
  // The goods named by ask.Id are left out, so that goods are not offered as a part of themselves.
  // `may` adds the condition of the single request, and any truthy result lets the goods pass.
  const found = ofClass(findGoods(shop, ask.searchKey), ask.CatelogId)
    .filter(goods => goods.GoodsType === ask.GoodsType && goods.Id !== ask.Id)
    .filter(may)
  return done(pageOf(found.map(catalogueGoods), ask))
}
/** Goods of suppliers come and go by their bills alone. */
const movedByHand = ({ isKcjs, Ishare }: Goods) => isKcjs && !Ishare

/**
 * Contents are kept as pairs of goods id and number, so names, prices and stock are looked up each
 * time and follow later changes of the goods. A pair [7, 2] becomes a line with GoodsId 7 and
 * GoodsNum 2. GoodsType is no property of the goods here but tells the two lists apart: 1 for
 * contents, 2 for sides.
 */
const lines = (shop: Shop, GoodsType: 1 | 2, own: Goods['contents'] = []): PackageRecord[] =>
  own.map(([id, GoodsNum]) => {
    const { GoodsID, GoodsName, Price, XPrice, StockNum } = goodsOf(shop, id)
    return { GoodsId: id, GoodsCode: GoodsID, GoodsName, GoodsPrice: Price, XPrice, GoodsNum, StockNum, GoodsType }
  })

/** A line of the import's template. Goods whose barcode the shop knows only come in. */
function enteredGoods(shop: Shop, { text, figure }: SheetRow) {
  // A class name that the shop does not have becomes an empty GoodsClass, which `entryFault`
  // refuses later if the goods are new.
  return {
    GoodsID: text('商品条码'),
    GoodsName: text('商品名称'),
    GoodsClass: classes(shop).find(({ ClassName }) => ClassName === text('商品分类'))?.Id ?? ('' as const),
    MeasureUnit: text('计量单位'),
    Price: figure('零售价格'),
    XPrice: figure('入库单价'),
    bjKc: figure('报警库存'),
    quantity: figure('入库数量')
  }
}
type EnteredGoods = ReturnType<typeof enteredGoods>

/**
 * Gives the reason to refuse a row, or undefined if it may come in. The order matters: goods that
 * are known, or named by a row above, return before the checks for name, class, unit and price, so
 * such rows may leave those out. Only the name must agree with that of the row above.
 */
function entryFault(entry: EnteredGoods, shop: Shop, others: readonly EnteredGoods[]) {
  const known = goodsWithCode(shop, entry.GoodsID)
  // Rows without a barcode never count as repeated, so several new goods may come in without one.
  const above = others.find(({ GoodsID }) => GoodsID && GoodsID === entry.GoodsID)
  if (above && above.GoodsName !== entry.GoodsName) return `商品条码和“${above.GoodsName}”相同`
  if (known && !known.isKcjs) return '该商品不参与库存计算'
  if (known?.Ishare) return '该商品只能由供应商补货'
  // A repeated barcode is fine only with a quantity to deliver. Two rows of the same new goods
  // with quantities 0 and 5 both pass: the first creates the goods, the second brings in 5.
  if (known || above) return entry.quantity ? undefined : '商品条码已经存在'
  if (!entry.GoodsName) return '没有商品名称'
  if (!entry.GoodsClass) return '没有这个商品分类'
  if (!entry.MeasureUnit) return '没有计量单位'
  return entry.Price > 0 ? undefined : '零售价格不正确'
}

/** The goods that a list asks for, the newest first; `found` are those of the name that was typed. */
export function askedGoods({ goodsInfo, ishare }: Omit<GoodsListQuery, 'page' | 'rows'>, found: Goods[]) {
  const { IsGift } = goodsInfo
  // The fields may be texts or numbers. After the conversion 0 and NaN switch the filters for type
  // and owner off, and for the class a negative number does so too. An ishare of "1" keeps the
  // goods of suppliers alone, any other text that isn't empty the shop's own alone.
  const [type, owner, classId] = [goodsInfo.GoodsType, goodsInfo.MasterID, goodsInfo.GoodsClass].map(Number)
  return (
    found
      .filter(goods => !ishare || !!goods.Ishare === (ishare === '1'))
      .filter(goods => (!type || goods.GoodsType === type) && (!owner || goods.by === owner))
      .filter(goods => !(classId! > 0) || goods.classId === classId)
      // "0" asks for gifts, "1" for all others, the number 0 for both
      .filter(({ isPeiping }) => typeof IsGift === 'number' || isPeiping === (IsGift === '0'))
      .sort((one, other) => other.Id - one.Id)
  )
}

export const catalogueAnswers: Answers<CatalogueEndpoints> = {
  'GoodsList/GetList': (ask, visit) => {
    const { shop } = needs(visit, '库存', '云仓服务/云仓服务')
    // The search by name comes first; the other filters only narrow what it found, and the page is
    // cut last so that it follows the sorted order.
    return done(pageOf(askedGoods(ask, findGoods(shop, ask.goodsInfo.GoodsName)).map(catalogueGoods), ask))
  },
  'GoodsList/Delete': ({ ID }, visit) => {
    needs(visit, '删除商品')
    return nested(() => deleteGoods(visit.shop, ID))
  },
  'GoodsList/getGoods': ({ gId }, visit) => {
    const { shop } = needs(visit, '库存')
    const goods = goodsOf(shop, gId)
    // Finding the goods is not enough: they must be the same object as one on the shop's present
    // list, so goods that have left it are refused.
    if (!stockroom(shop).goods.includes(goods)) refuse('商品已经被删除')
    const { ClassName: _name, ...record } = catalogueGoods(goods)
    return done(record)
  },
  'GoodsList/GetGoodsDetail': ({ gId }, visit) => {
    const { shop } = needs(visit, '库存')
    const { contents, sides } = goodsOf(shop, gId)
    return done({ rows: [...lines(shop, 1, contents), ...lines(shop, 2, sides)] })
  },
  'GoodsList/GuidTo16String': (_ask, visit) => {
    needs(visit, '库存')
    // The code goes out bare, without the wrapping of `done` that most answers here have.
    return newCode()
  },
  'GoodsList/SaveEidt': ({ packageList, models }, visit) => {
    needs(visit, models.Id ? '编辑商品' : '添加商品')
    return nested(() => saveGoods(visit, models, packageList))
  },
  'GoodsList/GetGoodsListForType': (ask, visit) => {
    const { shop } = needs(visit, '库存')
    return pick(ask, shop, () => true)
  },
  'GoodsList/GetGoodsListForKucun': (ask, visit) => {
    const { shop } = needs(visit, '库存')
    return pick(ask, shop, movedByHand)
  },
  'GoodsList/GetGoodsListFor': (ask, visit) => {
    const { shop } = needs(visit, '库存')
    return pick(ask, shop, movedByHand)
  },
  'GoodsList/GetAdvanceSearchParam': (_ask, visit) => {
    const { shop } = needs(visit, '库存', '云仓服务/云仓服务')
    return done({
      a: classes(shop).map(({ Id, ClassName }) => ({ id: Id, name: ClassName })),
      b: company.staff
        .filter(({ shops }) => shops.includes(shop.id))
        .map(({ Id, MasterName }) => ({ id: Id, text: MasterName }))
    })
  },
  'GoodsList/ExportToExcel_Goods': (_ask, visit) => {
    needs(visit, '商品导出')
    // The export takes in the whole list of the shop; nothing in the request narrows it.
    return done(
      stockroom(visit.shop).goods.map(goods => ({
        商品条码: goods.GoodsID,
        商品名称: goods.GoodsName,
        商品分类: goods.ClassName,
        计量单位: goods.MeasureUnit,
        零售价格: goods.Price,
        入库单价: goods.XPrice,
        库存量: goods.StockNum,
        参与库存计算: goods.isKcjs === 1
      }))
    )
  },
  'UpLoad/ImportGoods': async (form, visit) => {
    needs(visit, '商品批量导入', '云仓库存')
    const rows = await sheetIn(form)
    if (!rows) return { code: '0', message: '请选择要导入的文件' }
    const entries = rows.map(row => enteredGoods(visit.shop, row))
    // The whole sheet is checked before the first save, so a refused one changes nothing. Each
    // entry is compared only with those above it: the row at index 2 sees the entries 0 and 1.
    // This needs `entries` and `rows` to stay in the same order.
    const refused = refusedSheet(rows, '商品', ['零售价格', '入库单价', '入库数量', '报警库存'], (_row, index) =>
      entryFault(entries[index]!, visit.shop, entries.slice(0, index))
    )
    if (refused) return refused
    for (const { quantity, ...entry } of entries) {
      // The barcode is looked up anew for every entry, because a row above may just have created
      // the goods. Looking all of them up beforehand would save goods with a repeated barcode
      // twice.
      const { Id } =
        goodsWithCode(visit.shop, entry.GoodsID) ?? saveGoods(visit, { ...entry, PrintModel: '结账台' }, '')
      // New goods with a quantity of 0 are created without a delivery.
      if (quantity) deliver(visit, [{ goods_id: Id, quantity, price: entry.XPrice }], '表格导入')
    }
    return { code: '1', message: `成功导入${entries.length}种商品` }
  },

  'goodsclass/GetList': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '库存', '报表', '活动管理', '员工提成')
    return done({ rows: [bestSellers, ...classes(shop).map(({ Id, ClassName }) => ({ Id, ClassName }))] })
  },
  'goodsclass/GetGoodsList': (_ask, visit) => {
    const { shop } = needs(visit, '库存', '云仓服务/云仓服务')
    return done(countedClasses(shop))
  },
  'goodsclass/Add': ({ model }, visit) => {
    needs(visit, '添加分类')
    // Id 0 replaces whatever Id the model brings, so adding can't overwrite a class that exists.
    return nested(() => saveClass(visit.shop, { ...model, Id: 0 }))
  },
  'goodsclass/Update': ({ model }, visit) => {
    needs(visit, '编辑分类')
    // The Id that is saved comes from the class found in this shop, not straight from the request.
    return nested(() => saveClass(visit.shop, { ...model, Id: classOf(visit.shop, model.Id).Id }))
  },
  'goodsclass/Delete': ({ ID }, visit) => {
    needs(visit, '删除分类')
    return nested(() => deleteClass(visit.shop, ID))
  },
  'Goods/GoodsLabel_getlist': (_ask, visit) => {
    const { shop } = needs(visit, '库存')
    return done(tagCategories(shop).map(({ Id, name }) => ({ Id, Label_name: name })))
  },
  'Goods/GoodsLabel_getlist_ids': ({ Ids }, visit) => {
    const { shop } = needs(visit, '库存')
    // "3,5" becomes [3, 5]. The answer keeps the shop's order of tags rather than that of the
    // request, and ids the shop does not have drop out.
    const ids = Ids.split(',').map(Number)
    return done(
      tagCategories(shop)
        .filter(({ Id }) => ids.includes(Id))
        .map(({ Id, name }) => ({ Id, Label_name: name }))
    )
  },

  'GoodsList/getQiniuToken': (_ask, visit) => {
    needs(visit, '库存')
    return done(pictureToken())
  },
  'GoodsList/GetImagesList': ({ Id }, visit) => {
    const { shop } = needs(visit, '库存')
    const { Images, pictures } = goodsOf(shop, Id)
    return done([{ Images, ImagesList: pictures }])
  },
  'GoodsList/UpdateImages': ({ Id, keys }, visit) => {
    needs(visit, '编辑商品')
    return done(setPicture(visit.shop, Id, keys))
  },
  'GoodsList/UpdateImagesList': ({ Id, keys }, visit) => {
    // Listings share this request with goods but have a right and a store of their own, so the
    // kind of Id must be settled before any right is asked for.
    if (isListing(Id)) {
      keepListingPictures(needs(visit, '库存').shop, Id, keys)
      return done('1')
    }
    needs(visit, '编辑商品')
    return done(keepPictures(visit.shop, Id, keys))
  },
  'GoodsList/delQiniufile': ({ key }, visit) => {
    needs(visit, '库存')
    deletePicture(key)
    return done(null)
  }
}
