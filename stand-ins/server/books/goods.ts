import type { GoodsItem } from '../../../contract'

/** What a shop sells. Its stock is moved by `stock.ts` alone. */
export interface Goods extends GoodsItem {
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
}

export const classes = [
  { Id: 1, ClassName: '热销' },
  { Id: 2, ClassName: '名优绿茶' },
  { Id: 3, ClassName: '乌龙红茶' },
  { Id: 4, ClassName: '茶点小食' },
  { Id: 5, ClassName: '套餐' },
  { Id: 6, ClassName: '加料配品' }
]

/** The menu of a new shop, with an empty stock. */
export function menu(): Goods[] {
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
    StockNum: 0,
    IsDiscount: 1,
    MemberZk: '',
    XPrice: Math.round(Price * 0.3),
    ispz: 0 as const,
    Ishare: 0 as const,
    ShareMoney: 0,
    IsGiftMoney: 1 as const,
    Labels: null,
    PrintModel: classId === 4 ? '后厨' : '其它A',
    HavePeiPing: 0 as const,
    sold: 40 - id,
    ...more
  })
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
