/*
 * Keeps the goods of a shop with their stock, and answers the requests that list them. `menu`
 * builds the goods, `stockroom` holds them by shop together with movements and activities, and the
 * functions below find single goods by id through `goodsOf`. An order goes through `checkStock`
 * first, which only counts, and then through `takeStock`, which changes the numbers and writes the
 * movements. Both walk into packages and deal with what these hold.
 */
import type { GoodsActivity, GoodsEndpoints, GoodsItem, GoodsLabel } from '../../contract'
import type { Answers } from './answers'
import { now, timeText } from './clock'
import { kept, type Shop } from './company'
import { done, refuse } from './visit'

export interface Goods extends GoodsItem {
  classId: number
  /** Goods ids with their number in one package. */
  contents?: [id: number, count: number][]
  /** Side items with their number for each unit. */
  sides?: [id: number, count: number][]
  sold: number
}

/**
 * No goods on the menu carry class 1: the listing shows the goods of all classes under it, best
 * sellers first. `menu` looks up the class names here by `classId`.
 */
const classes = [
  { Id: 1, ClassName: '热销' },
  { Id: 2, ClassName: '名优绿茶' },
  { Id: 3, ClassName: '乌龙红茶' },
  { Id: 4, ClassName: '茶点小食' },
  { Id: 5, ClassName: '套餐' },
  { Id: 6, ClassName: '加料配品' }
]

/**
 * Goods point to these in `Labels`, as ids joined by commas.
 */
const labels: GoodsLabel[] = [
  { Id: 1, Label_name: '淡茶', p_Label_name: '浓淡', ParentId: 101 },
  { Id: 2, Label_name: '正常', p_Label_name: '浓淡', ParentId: 101 },
  { Id: 3, Label_name: '浓茶', p_Label_name: '浓淡', ParentId: 101 },
  { Id: 4, Label_name: '玻璃杯', p_Label_name: '器皿', ParentId: 102 },
  { Id: 5, Label_name: '盖碗', p_Label_name: '器皿', ParentId: 102 }
]

function menu(): Goods[] {
  // Ids follow the order of the calls below, starting at 1. `contents`, `sides` and the activity
  // in `stockroom` refer to them by number, so new goods belong at the end; put in the middle,
  // they would shift what those numbers mean. `sold` falls with the id, from 39 to 20, which gives
  // the best sellers a fixed order at first.
  let id = 0
  const goods = (
    classId: number,
    GoodsName: string,
    Price: number,
    MeasureUnit: string,
    more: Partial<Goods> = {}
  ) => ({
    Id: ++id,
    classId,
    ClassName: classes.find(each => each.Id === classId)!.ClassName,
    GoodsName,
    GoodsType: 1 as const,
    Price,
    MeasureUnit,
    isKcjs: 1 as const,
    StockNum: 60,
    IsDiscount: 1,
    MemberZk: '',
    XPrice: Math.round(Price * 0.3),
    ispz: 0 as const,
    Ishare: 0 as const,
    ShareMoney: 0,
    IsGiftMoney: 1 as const,
    Labels: null,
    HavePeiPing: 0 as const,
    sold: 40 - id,
    ...more
  })
  return [
    goods(2, '明前龙井', 68, '杯', { Labels: '1,2,3,4,5', sides: [[19, 1]], HavePeiPing: 1 }),
    goods(2, '安吉白茶', 58, '杯', { Labels: '1,2,3', IsDiscount: 2, MemberZk: '1:55,2:52,3:48' }),
    goods(2, '碧螺春', 58, '杯', { Labels: '1,2,3' }),
    goods(2, '黄山毛峰', 48, '杯', { StockNum: 2 }),
    goods(3, '武夷大红袍', 88, '壶', { Labels: '1,2,3,5', sides: [[19, 2]], HavePeiPing: 1 }),
    goods(3, '凤凰单丛', 78, '壶', { Labels: '1,2,3,5' }),
    goods(3, '正山小种', 68, '壶'),
    goods(3, '滇红金针', 58, '壶', { StockNum: 0 }),
    goods(4, '桂花糕', 18, '份', { IsDiscount: 0 }),
    goods(4, '绿豆酥', 16, '份', { IsDiscount: 0 }),
    goods(4, '五香瓜子', 12, '碟', { IsDiscount: 0, IsGiftMoney: 0 }),
    goods(4, '时令果盘', 38, '份', { isKcjs: 0, StockNum: 0 }),
    goods(4, '茶香牛肉', 32, '份', { IsDiscount: 0 }),
    goods(4, '话梅', 10, '碟', { IsDiscount: 0 }),
    goods(4, '云仓花生酥', 22, '盒', { Ishare: 1, ShareMoney: 14, IsDiscount: 0 }),
    goods(5, '双人下午茶', 128, '套', {
      GoodsType: 9,
      isKcjs: 0,
      contents: [
        [1, 2],
        [9, 1]
      ]
    }),
    goods(5, '四人畅聊套餐', 288, '套', {
      GoodsType: 9,
      isKcjs: 0,
      contents: [
        [5, 1],
        [12, 1],
        [11, 2]
      ]
    }),
    goods(6, '加热水', 0.5, '次', { GoodsType: 2, isKcjs: 0, IsDiscount: 0 }),
    goods(6, '枸杞', 3, '份', { GoodsType: 2, IsDiscount: 0 }),
    goods(6, '冰糖', 2, '份', { GoodsType: 2, IsDiscount: 0 })
  ]
}

/**
 * `menu` builds new objects at each call, so stock taken from one result leaves the others alone.
 */
export const stockroom = kept(() => ({
  goods: menu(),
  /** Every movement of the stock; what goes out is below 0. */
  movements: [] as { at: string; goodsId: number; quantity: number; reason: string; billId: number }[],
  activities: [
    { Sendway: 0, ActInfo: JSON.stringify([{ value1: 8, value2: '桂花糕', value3: '9' }]) }
  ] as GoodsActivity[]
}))

export function goodsOf(shop: Shop, id: number): Goods {
  return stockroom(shop).goods.find(goods => goods.Id === Number(id)) ?? refuse('商品不存在')
}

/** Takes goods out of the stock, or puts them back with a number below 0. Packages move what they hold. */
export function takeStock(shop: Shop, id: number, quantity: number, reason: string, billId = 0) {
  // Nothing is put back if a refusal comes halfway: contents and `sold` may have changed by then.
  // So `checkStock` has to go over the whole order beforehand.
  const goods = goodsOf(shop, id)
  // Two of goods 16 take 4 of goods 1 and 2 of goods 9. The contents get their own movements and
  // count as sold themselves; the package has `isKcjs` 0 and gets no movement.
  for (const [content, count] of goods.contents ?? []) takeStock(shop, content, count * quantity, reason, billId)
  goods.sold += quantity
  if (!goods.isKcjs) return
  // With a quantity of -1 and a stock of 0 or more this cannot refuse; the subtraction below then
  // adds one, and the movement reads 1.
  if (goods.StockNum < quantity) refuse(`${goods.GoodsName}库存不足`)
  goods.StockNum -= quantity
  stockroom(shop).movements.push({ at: timeText(now()), goodsId: id, quantity: -quantity, reason, billId })
}

/** Whether there is enough of everything, before anything is taken. */
export function checkStock(shop: Shop, wanted: { goods_id: number; quantity: number }[]) {
  // Shared by the lines of the order, so goods wanted twice, or once alone and once inside a
  // package, draw on one number. With 2 in stock, lines of 1 and 2 leave 1 and then -1, which is
  // refused.
  const left = new Map<number, number>()
  const take = (id: number, quantity: number) => {
    const goods = goodsOf(shop, id)
    for (const [content, count] of goods.contents ?? []) take(content, count * quantity)
    // Goods whose stock is not counted cannot run out, even with a `StockNum` of 0.
    if (!goods.isKcjs) return
    left.set(id, (left.get(id) ?? goods.StockNum) - quantity)
    if (left.get(id)! < 0) refuse(`${goods.GoodsName}库存不足`)
  }
  for (const line of wanted) take(Number(line.goods_id), Number(line.quantity))
}

/** What one package holds, with the numbers for `quantity` of them. */
export const contentsOf = (shop: Shop, id: number, quantity = 1) =>
  (goodsOf(shop, id).contents ?? []).map(([content, count]) => {
    // `GoodsNum` and `TotalMoney` are for one package, and `quantity` is for those asked for: two
    // of goods 17 hold goods 11 with 2, 24 and 4.
    const { GoodsName, Price, MeasureUnit, Ishare, ShareMoney } = goodsOf(shop, content)
    return {
      GoodsName,
      GoodsPrice: Price,
      MeasureUnit,
      TotalMoney: Price * count,
      GoodsNum: count,
      quantity: count * quantity,
      Ishare,
      ShareMoney
    }
  })

export const goods: Answers<GoodsEndpoints> = {
  'goodsclass/GetListNoZero': () => done({ rows: classes }),
  'GoodsList/GetGoodsListNoZero': ({ page, rows, CatelogId, searchKey }, { shop }) => {
    const found = stockroom(shop)
      .goods.filter(goods => CatelogId <= 1 || goods.classId === CatelogId)
      .filter(goods => goods.GoodsName.includes(searchKey.trim()))
    // `filter` has made a new array, so sorting leaves the order in the stockroom alone.
    if (CatelogId === 1) found.sort((a, b) => b.sold - a.sold)
    // Pages start at 1: page 2 with 10 rows takes indices 10 to 19. `total` is counted before the
    // page is cut out.
    return done({ rows: found.slice((page - 1) * rows, page * rows), total: found.length })
  },
  'Tea/GetTaocanGoods': ({ id }, { shop }) => done(contentsOf(shop, id)),
  'GoodsList/getPeiping': ({ gId }, { shop }) =>
    done((goodsOf(shop, gId).sides ?? []).map(([id, GoodsNum]) => ({ ...goodsOf(shop, id), GoodsNum, GID: gId }))),
  'Goods/GoodsLabel_getlist_ids2': ({ Ids }) => {
    const ids = Ids.split(',').map(Number)
    // Comes in the order of `labels`, whatever the order of the ids asked for.
    return done(labels.filter(label => ids.includes(label.Id!)))
  },
  'Activity/GetActivityListGoods': (_ask, { shop }) => done(stockroom(shop).activities)
}
