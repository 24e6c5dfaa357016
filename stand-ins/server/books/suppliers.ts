import { picture } from '../pictures'
import type { Goods } from './goods'

/** Who sells tea, tea ware and furniture to other shops, out of a warehouse with goods of its own. */
interface Supplier {
  /** Every supplier is a company of its own. */
  CompID: number
  /** Staff id of whoever keeps the warehouse. */
  keeper: number
  /** Those that its customers may have. */
  levels: { Id: number; LevelName: string }[]
  classes: [id: number, name: string][]
  /** Class, name, price for customers, what the factory asks, unit. */
  goods: () => [
    classId: number,
    GoodsName: string,
    Price: number,
    XPrice: number,
    MeasureUnit: string,
    more?: Partial<Goods>
  ][]
}

const extra = { GoodsType: 2, IsDiscount: 0 } as const
const lesson = { GoodsType: 4, isKcjs: 0, IsDiscount: 0 } as const
/** Two tins in a bag. */
const giftBox: Partial<Goods> = {
  GoodsType: 9,
  isKcjs: 0,
  contents: [
    [901, 1],
    [903, 1],
    [922, 1]
  ]
}
/** With a bag and a card, if somebody wants them. */
const present: Partial<Goods> = {
  HavePeiPing: 1,
  sides: [
    [922, 1],
    [923, 1]
  ]
}
const withPictures = () => ({ pictures: JSON.stringify([picture('longjing-1'), picture('longjing-2')]) })

/** By the id of their warehouse; their goods are numbered from a hundred times that id on. */
export const suppliers: Partial<Record<number, Supplier>> = {
  9: {
    CompID: 21,
    keeper: 14,
    levels: [
      { Id: 911, LevelName: '签约茶楼' },
      { Id: 912, LevelName: '区域经销商' }
    ],
    classes: [
      [91, '绿茶花茶'],
      [92, '罐装红茶'],
      [93, '乌龙岩茶'],
      [94, '白茶普洱'],
      [95, '茶点干果'],
      [96, '礼盒套装'],
      [97, '包装配件'],
      [98, '茶艺培训']
    ],
    goods: () => [
      [91, '明前龙井250g', 268, 126, '罐', withPictures()],
      [91, '安吉白茶200g', 198, 92.5, '罐'],
      [91, '洞庭碧螺春250g', 228, 108, '罐'],
      [91, '黄山毛峰250g', 128, 56, '袋'],
      [91, '茉莉花茶250g', 68, 27.5, '袋'],
      [92, '正山小种250g', 168, 78, '罐'],
      [92, '滇红金针200g', 118, 49.9, '罐'],
      [92, '祁门红茶250g', 138, 61.5, '罐', { State: 1 }],
      [93, '高山乌龙300g', 158, 72, '盒'],
      [93, '武夷大红袍250g', 298, 142, '罐'],
      [93, '凤凰单丛250g', 218, 98, '盒'],
      [93, '安溪铁观音500g', 176, 80, '袋'],
      [94, '福鼎白牡丹350g', 188, 86, '饼'],
      [94, '熟普七子饼357g', 238, 112, '饼'],
      [94, '生普沱茶100g', 48, 18.125, '沱', { State: 1 }],
      // tea houses have it on shared terms, under the same barcode
      [95, '花生酥180g', 22, 9.8, '盒', { GoodsID: '6900000000015' }],
      [95, '手剥松子200g', 39.9, 21, '袋'],
      [95, '桂花糕16枚装', 36, 15, '盒'],
      [96, '明前双罐礼盒', 558, 268, '套', giftBox],
      [96, '四季茶礼', 488, 215, '套', present],
      [97, '密封茶罐', 18, 7.2, '个'],
      [97, '手提礼袋', 3, 0.85, '个', extra],
      [97, '烫金贺卡', 2, 0.4, '张', extra],
      [98, '上门茶艺课', 680, 400, '次', lesson]
    ]
  },
  10: {
    CompID: 22,
    keeper: 22,
    levels: [{ Id: 1011, LevelName: '签约茶楼' }],
    classes: [
      [101, '壶与盖碗'],
      [102, '杯与公道'],
      [103, '茶盘茶台'],
      [104, '煮水器具']
    ],
    goods: () => [
      [101, '白瓷盖碗150ml', 58, 24, '只'],
      [101, '朱泥西施壶180ml', 360, 168, '把'],
      [101, '青瓷提梁壶600ml', 268, 118, '把'],
      [102, '玻璃公道杯300ml', 32, 11.5, '只'],
      [102, '影青品茗杯六只装', 128, 52, '套'],
      [102, '建盏主人杯', 188, 79, '只'],
      [103, '竹制茶盘60cm', 198, 88, '个'],
      [103, '乌金石茶台80cm', 880, 430, '张'],
      [103, '茶道六君子', 68, 26, '套'],
      [104, '静音电陶炉', 298, 139, '台'],
      [104, '玻璃煮茶壶1L', 158, 66, '把'],
      [104, '铸铁壶1.2L', 420, 198, '把']
    ]
  },
  11: {
    CompID: 23,
    keeper: 23,
    levels: [{ Id: 1111, LevelName: '签约茶楼' }],
    classes: [
      [111, '麻将机'],
      [112, '桌椅沙发'],
      [113, '电器设备'],
      [114, '日用百货'],
      [115, '设计施工'],
      [116, '培训托管']
    ],
    goods: () => [
      [111, '静音四口麻将机', 2680, 1650, '台'],
      [111, '折叠麻将机', 1980, 1180, '台'],
      [111, '麻将机机芯', 680, 360, '套'],
      [111, '加厚麻将机台布', 58, 21, '张'],
      [111, '桌面净化灯', 320, 148, '盏'],
      [112, '榆木圈椅', 560, 290, '把'],
      [112, '藤编茶椅', 268, 120, '把'],
      [112, '布艺双人沙发', 1880, 960, '张'],
      [112, '老榆木茶桌', 2380, 1260, '张'],
      [113, '迷你消毒柜', 498, 260, '台'],
      [113, '双屏收银机', 1680, 1090, '台'],
      [113, '智能插座', 49, 18.5, '个'],
      [113, '恒温饮水机', 1299, 720, '台'],
      [114, '棉麻茶巾十条装', 39, 14, '包'],
      [114, '一次性拖鞋50双', 65, 28, '箱'],
      [114, '桂花米酒500ml', 36, 15.5, '瓶'],
      [114, '苏打水24瓶装', 48, 22, '箱'],
      [115, '包间新风安装', 3200, 2100, '间'],
      [115, '茶楼空间设计', 5800, 3600, '套'],
      [115, '吊顶翻新', 1600, 980, '间'],
      [116, '店长管理课', 1280, 600, '位'],
      [116, '开业营销陪跑', 3980, 2200, '次'],
      [116, '茶艺师招聘', 800, 300, '位']
    ]
  }
}
