import type { CatalogueGoods, GoodsToSave } from '../../../../contract'
import type { GoodsSource } from '../../goods/useGoodsList'
import type { GoodsPages } from '../pages'
import type { TypedGoods } from './goodsForm'

/** The kinds that goods can be given: plain goods, what goes with others, packages. */
export type GoodsKind = 1 | 2 | 9

export const switchNames = {
  isPeiping: '属于配赠商品',
  isZzdd: '支持自助点单',
  isKcjs: '参与库存计算',
  isZdxf: '参与最低消费',
  IsGiftMoney: '参与赠送金额消费',
  isHyjf: '参与会员积分',
  isJfdh: '属于积分兑换商品'
}
type Switch = keyof typeof switchNames

/** What is said of a box that must not stay as it is, when, and its label. */
export type Check = readonly [text: string, isWrong: (typed: TypedGoods) => boolean, box?: string]

/** Which goods belong to the edited ones: those in the package, or those that may be ordered with them. */
export type Belonging = 'components' | 'sides'

/** How the goods are shown that a package is made of, or that go with others. */
interface PickerPlan extends Pick<GoodsSource<CatalogueGoods>, 'placeholder'> {
  marks?: (goods: Partial<CatalogueGoods>) => Record<string, unknown>
}

/** What one editor of goods has that another has not: its fields, its switches, its checks in their order. */
export interface EditorPlan {
  /** What new goods begin with. */
  fresh: GoodsToSave
  /** What the fields call the goods. */
  word: '商品' | '产品'
  /** What goes with others; "加料配品" without it. */
  sideItem?: string
  /** The kinds that stored goods may be given; new ones have all. */
  becomes: (stored: number) => readonly GoodsKind[]
  switches: Record<GoodsKind, readonly Switch[]>
  checks: readonly Check[]
  /** When goods without a barcode get a code of the shop's own. */
  codeComes: 'at once' | 'with the save'
  /** Said when it is saved. */
  success: string

  /** The barcode of stored goods stays. */
  keepsCode?: boolean
  /** Notes under barcode and short code. */
  hasTips?: boolean
  /** Units to choose from. */
  hasUnits?: boolean
  hasLabels?: boolean
  /** Places that print the tickets. */
  hasPrint?: boolean
  /** What a package costs follows from what it holds. */
  countsCost?: boolean
  /** What the empty boxes say. */
  prompts?: { unit: string; price: string }
  /** What goods cost is shown, and never typed. */
  givenCost?: boolean
  /** The Enter key saves. */
  savesOnEnter?: boolean
  pickers: Record<Belonging, PickerPlan>
  pages: GoodsPages
  /** The lists to pick from open as they were left, without asking anew. */
  opensAsLeft?: boolean
  /** What such a list says of the stock; by default the number with its unit. */
  stock?: (goods: Partial<CatalogueGoods>) => string
}

/** Which fields goods have that others have not. */
export function ownFields({ GoodsType, isKcjs, isJfdh }: TypedGoods, { hasLabels }: EditorPlan) {
  const kind = Number(GoodsType)
  const isOrdered = kind === 1 || kind === 9
  return {
    components: kind === 9,
    sides: isOrdered,
    labels: isOrdered && hasLabels,
    // a package is counted by what it holds
    alarm: isKcjs && kind !== 9,
    points: isJfdh && kind !== 2
  }
}

export const newGoods: GoodsToSave = {
  GoodsType: '1',
  GoodsName: '',
  NameCode: '',
  GoodsID: '',
  GoodsClass: '',
  MeasureUnit: '',
  MemberZk: '',
  Price: 0,
  XPrice: 0,
  IsPoint: 0,
  PointType: 0,
  IsDiscount: 0,
  MinDiscount: 0,
  isCashierDisplay: '1',
  isPeiping: false,
  isZzdd: true,
  isKcjs: true,
  isZdxf: false,
  isHyjf: false,
  isJfdh: false,
  bjKc: 0,
  Jfdh: 0,
  IsGift: 0
}

/** The switches of goods that also earn points, or can be had for them. */
export const switchesWithPoints: EditorPlan['switches'] = {
  1: ['isPeiping', 'isZzdd', 'isKcjs', 'isZdxf', 'isHyjf', 'isJfdh'],
  9: ['isPeiping', 'isZzdd', 'isZdxf', 'isHyjf', 'isJfdh'],
  2: ['isZzdd', 'isKcjs', 'isHyjf']
}

/** What editors check; each has its own choice and order, some have words of their own. */
export const checks = {
  name: ['商品名称不能为空', ({ GoodsName }) => !GoodsName, '商品名称'],
  bar: ['商品名称不能有特殊符号┃，请使用其它符号代替', ({ GoodsName }) => GoodsName.includes('|'), '商品名称'],
  goodsClass: ['请选择商品分类', ({ GoodsClass }) => !GoodsClass, '商品分类'],
  unit: ['计量单位不能为空', ({ MeasureUnit }) => !MeasureUnit.trim(), '计量单位'],
  price: ['请输入零售价格', ({ Price }) => !(Number(Price) > 0), '零售价格'],
  cost: ['请输入入库单价', ({ XPrice }) => XPrice === '', '入库单价'],
  contents: [
    '套餐商品没设置商品组合',
    ({ GoodsType, components, sides }) => Number(GoodsType) === 9 && !components.length && !sides.length
  ],
  costAbovePrice: ['零售价格不能小于入库单价', ({ Price, XPrice }) => Number(Price) < Number(XPrice), '零售价格']
} satisfies Record<string, Check>

/** The check in the words of another editor. */
export const inOtherWords = (text: string, [, isWrong]: Check, box?: string): Check => [text, isWrong, box]

export const units = ['包', '个', '杯', '份', '袋', '泡', '件', '盘', '壶']
export const printPlaces = ['结账台', '后厨', '其它A', '其它B', '其它C', '其它D']
