import {
  readLevelPrices,
  writeLevelPrices,
  writePackage,
  type Ask,
  type GoodsToSave,
  type LabelRecord,
  type MemberLevel,
  type PackageRecord
} from '../../../../contract'
import { inForm, isYes } from '../../../core/inForm'
import { shownText } from '../../../core/text'
import { switchNames, type EditorPlan } from './editor'

/** What the editor has read: the goods with all that belongs to them. */
export interface GoodsFile {
  goods: GoodsToSave
  lines: PackageRecord[]
  labels: LabelRecord[]
  levels: Pick<MemberLevel, 'Id' | 'LevelName'>[]
}

/** Goods in a package, or that may be ordered with others. */
export interface TypedLine {
  Id: number
  GoodsID: string
  GoodsName: string
  Price: number
  XPrice: number
  quantity: number
}

/** The fields of the record that an editor may change. */
const fields = [
  'GoodsType',
  'GoodsID',
  'GoodsName',
  'NameCode',
  'GoodsClass',
  'MeasureUnit',
  'Price',
  'XPrice',
  'IsDiscount',
  'isPeiping',
  'isZzdd',
  'isKcjs',
  'isZdxf',
  'IsGiftMoney',
  'isHyjf',
  'isJfdh',
  'bjKc',
  'Jfdh'
] as const

export interface TypedGoods extends Pick<GoodsToSave, (typeof fields)[number]> {
  print: string[]
  labels: LabelRecord[]
  components: TypedLine[]
  sides: TypedLine[]
  /** By level. */
  prices: { Id: number; LevelName: string; price: number | string }[]
}

const lineForm: Partial<PackageRecord> = { GoodsCode: '', GoodsName: '', GoodsPrice: 0, XPrice: 0, GoodsNum: 0 }
function typedLine(stored: PackageRecord): TypedLine {
  const { GoodsId, GoodsCode, GoodsName, GoodsPrice, XPrice, GoodsNum } = inForm(stored, lineForm)
  return { Id: GoodsId, GoodsID: GoodsCode, GoodsName, Price: GoodsPrice, XPrice, quantity: GoodsNum }
}

export function goodsTyped({ goods, lines, labels, levels }: GoodsFile): TypedGoods {
  const own = readLevelPrices(goods.MemberZk)
  // what a record lacks stays out of it
  const read = (field: (typeof fields)[number]) =>
    field in switchNames && goods[field] != null ? isYes(goods[field]) : goods[field]
  const kept = Object.fromEntries(fields.map(field => [field, read(field)])) as Pick<
    GoodsToSave,
    (typeof fields)[number]
  >
  return {
    ...kept,
    // imported goods may lack them
    GoodsID: shownText(goods.GoodsID),
    GoodsName: shownText(goods.GoodsName),
    MeasureUnit: shownText(goods.MeasureUnit),
    // a class of 0 is none
    GoodsClass: goods.GoodsClass || '',
    print: goods.PrintModel ? shownText(goods.PrintModel).split(',') : [],
    labels,
    components: lines.filter(({ GoodsType }) => Number(GoodsType) === 1).map(typedLine),
    sides: lines.filter(({ GoodsType }) => Number(GoodsType) === 2).map(typedLine),
    prices: levels.map(({ Id, LevelName }) => ({
      Id,
      LevelName: shownText(LevelName),
      price: own.find(({ level }) => String(level) === String(Id))?.price ?? 0
    }))
  }
}

/** What a package costs the shop: as exactly as costs are typed. */
export const costOf = (components: readonly Pick<TypedLine, 'XPrice' | 'quantity'>[]) =>
  Number(components.reduce((sum, { XPrice, quantity }) => sum + XPrice * quantity, 0).toFixed(4))

/** What is sent. `stockOf` knows the stock of goods in a line; what no field shows goes back as it came. */
export function goodsToSave(
  { print, labels, components, sides, prices, ...typed }: TypedGoods,
  { goods }: Pick<GoodsFile, 'goods'>,
  { hasPrint, hasLabels }: Pick<EditorPlan, 'hasPrint' | 'hasLabels'>,
  stockOf: (id: number) => number
): Ask<'GoodsList/SaveEidt'> {
  const withStock = (lines: TypedLine[]) => lines.map(line => ({ ...line, StockNum: stockOf(line.Id) }))
  const kind = Number(typed.GoodsType)
  const models: GoodsToSave = {
    ...goods,
    ...typed,
    GoodsID: typed.GoodsID.trim(),
    GoodsName: typed.GoodsName.trim(),
    MeasureUnit: typed.MeasureUnit.trim(),
    MemberZk:
      Number(typed.IsDiscount) === 2 ? writeLevelPrices(prices.map(({ Id, price }) => ({ level: Id, price }))) : ''
  }
  if (hasPrint) models.PrintModel = print.join(',')
  if (hasLabels) models.Labels = labels.map(({ Id }) => Id).join(',')
  return {
    t: goods.Id ? 2 : 1,
    packageList: writePackage(
      kind === 9 ? withStock(components) : [],
      kind === 9 || kind === 1 ? withStock(sides) : []
    ),
    models
  }
}
