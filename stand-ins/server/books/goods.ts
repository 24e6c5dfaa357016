import type { ClassRecord, GoodsItem, GoodsRecord, Json, StoredPicture } from '../../../contract'
import { nameCode } from '../../../contract/nameCode'
import { kept, type Shop } from '../company'
import { suppliers } from './suppliers'

/** What only the keeper of the goods sees of them. */
type Kept = Pick<
  GoodsRecord,
  | 'GoodsID'
  | 'NameCode'
  | 'bjKc'
  | 'isZzdd'
  | 'isZdxf'
  | 'isPeiping'
  | 'isHyjf'
  | 'isJfdh'
  | 'Jfdh'
  | 'IsPoint'
  | 'PointType'
  | 'MinDiscount'
  | 'IsGift'
  | 'isCashierDisplay'
>

/** What a shop sells. Its stock is moved by `stock.ts` alone, all else is changed by `catalogue.ts`. */
export interface Goods extends GoodsItem, Kept {
  readonly StockNum: number
  classId: number
  /** The places that print its tickets, joined by ",". */
  PrintModel: string
  /** Goods ids with their number in one package. */
  contents?: [id: number, count: number][]
  /** Side items with their number for each unit. */
  sides?: [id: number, count: number][]
  /** How often it was sold: the order of the first class. */
  readonly sold: number
  /** Address of the picture that stands for it, and all that were stored for it. */
  Images: string
  pictures: Json<StoredPicture[]> | null
  /** Staff id of whoever entered it. */
  by: number
  /** 1: a supplier has taken it off sale. */
  State?: 0 | 1
  /** Whose it is until it is sold, and the goods that it is in that warehouse. */
  consigned?: { supplier: number; goods_id: number }
}

/** No class of its own, but what is sold most of all. */
export const bestSellers = { Id: 1, ClassName: '热销' }

const goodsClass = (Id: number, ClassName: string): Omit<ClassRecord, 'd3'> => ({
  Id,
  ClassName,
  DisplayOrder: Id,
  IsOnline: 0,
  ParentList: '0',
  isgaijia: true,
  iszzdd: true,
  istbxsjg: true,
  MemberZk: ''
})

const menuClasses = () => [
  goodsClass(2, '名优绿茶'),
  goodsClass(3, '乌龙红茶'),
  goodsClass(4, '茶点小食'),
  goodsClass(5, '套餐'),
  goodsClass(6, '加料配品'),
  goodsClass(7, '茶叶礼盒'),
  goodsClass(8, '红茶'),
  goodsClass(9, '绿茶'),
  goodsClass(10, '白茶'),
  goodsClass(11, '乌龙茶'),
  goodsClass(12, '普洱茶'),
  goodsClass(13, '茶具'),
  goodsClass(14, '饮料'),
  goodsClass(15, '酒水')
]

/** The classes of a shop's goods; some hold nothing yet. */
export const classes = kept(
  ({ id }) => suppliers[id]?.classes.map(([Id, name]) => goodsClass(Id, name)) ?? menuClasses()
)

/** What new goods have unless somebody says other. */
export const plainGoods = {
  GoodsType: 1,
  isKcjs: 1,
  StockNum: 0,
  IsDiscount: 0,
  MemberZk: '',
  ispz: 0,
  Ishare: 0,
  ShareMoney: 0,
  IsGiftMoney: 1,
  Labels: null,
  PrintModel: '结账台',
  HavePeiPing: 0,
  bjKc: 10,
  isZzdd: true,
  isZdxf: true,
  isPeiping: false,
  isHyjf: false,
  isJfdh: false,
  Jfdh: 0,
  IsPoint: 0,
  PointType: 0,
  MinDiscount: 0,
  IsGift: 0,
  isCashierDisplay: '1',
  Images: '',
  pictures: null,
  sold: 0
} as const

/** Goods that a supplier leaves here, for so much each. */
const consigned = (supplier: number, goods_id: number, ShareMoney: number) =>
  ({ Ishare: 1, ShareMoney, XPrice: ShareMoney, IsDiscount: 0, consigned: { supplier, goods_id } }) as const

/** The barcode of packed goods in the menu; what is made here has a code of the shop's own. */
const barcode = (id: number, isPacked: boolean) =>
  isPacked ? `69${String(id).padStart(11, '0')}` : `5A0${String(id * 7919).padStart(13, '0')}`

/** The menu of a new shop, or what a supplier sells, with an empty stock. */
export function menu(shop: Shop): Goods[] {
  const named = new Map(classes(shop).map(({ Id, ClassName }) => [Id, ClassName]))
  const supplier = suppliers[shop.id]
  let id = supplier ? shop.id * 100 : 0
  const goods = (
    classId: number,
    GoodsName: string,
    Price: number,
    MeasureUnit: string,
    more: Partial<Goods> = {}
  ): Goods => {
    const isPacked = more.isKcjs !== 0 && classId !== 6
    return {
      ...plainGoods,
      Id: ++id,
      GoodsID: barcode(id, isPacked),
      NameCode: nameCode(GoodsName),
      classId,
      ClassName: named.get(classId)!,
      GoodsName,
      Price,
      MeasureUnit,
      IsDiscount: 1,
      XPrice: Math.round(Price * 0.3),
      PrintModel: classId === 4 ? '后厨' : '其它A',
      sold: 40 - id,
      by: 12,
      ...more
    }
  }
  if (supplier)
    return supplier
      .goods()
      .map(([classId, name, Price, XPrice, unit, more]) =>
        goods(classId, name, Price, unit, { XPrice, PrintModel: '', sold: 0, by: supplier.keeper, ...more })
      )
  return [
    goods(2, '明前龙井', 68, '杯', { Labels: '101,102', sides: [[19, 1]], HavePeiPing: 1 }),
    goods(2, '安吉白茶', 58, '杯', { Labels: '101', IsDiscount: 2, MemberZk: '1:55,2:52,3:48' }),
    goods(2, '碧螺春', 58, '杯', { Labels: '101' }),
    goods(2, '黄山毛峰', 48, '杯'),
    goods(3, '武夷大红袍', 88, '壶', { Labels: '101,102', sides: [[19, 2]], HavePeiPing: 1 }),
    goods(3, '凤凰单丛', 78, '壶', { Labels: '101,102' }),
    goods(3, '正山小种', 68, '壶'),
    goods(3, '滇红金针', 58, '壶'),
    goods(4, '桂花糕', 18, '份', { IsDiscount: 0 }),
    goods(4, '绿豆酥', 16, '份', { IsDiscount: 0 }),
    goods(4, '五香瓜子', 12, '碟', { IsDiscount: 0, IsGiftMoney: 0 }),
    goods(4, '时令果盘', 38, '份', { isKcjs: 0 }),
    goods(4, '茶香牛肉', 32, '份', { IsDiscount: 0 }),
    goods(4, '话梅', 10, '碟', { IsDiscount: 0 }),
    goods(4, '云仓花生酥', 22, '盒', consigned(9, 916, 14)),
    goods(5, '双人下午茶', 128, '套', {
      GoodsType: 9,
      isKcjs: 0,
      XPrice: 45,
      contents: [
        [1, 2],
        [9, 1]
      ]
    }),
    goods(5, '四人畅聊套餐', 288, '套', {
      GoodsType: 9,
      isKcjs: 0,
      XPrice: 45,
      contents: [
        [5, 1],
        [12, 1],
        [11, 2]
      ]
    }),
    goods(6, '加热水', 0.5, '次', { GoodsType: 2, isKcjs: 0, IsDiscount: 0 }),
    goods(6, '枸杞', 3, '份', { GoodsType: 2, IsDiscount: 0 }),
    goods(6, '冰糖', 2, '份', { GoodsType: 2, IsDiscount: 0 }),
    goods(4, '云仓松子', 48, '袋', consigned(9, 917, 28)),
    goods(15, '云仓米酒', 46, '瓶', consigned(11, 1116, 24)),
    goods(5, '云仓茶点双拼', 66, '套', {
      GoodsType: 9,
      isKcjs: 0,
      Ishare: 1,
      XPrice: 42,
      IsDiscount: 0,
      consigned: { supplier: 9, goods_id: 0 },
      contents: [
        [15, 1],
        [21, 1]
      ]
    })
  ]
}
