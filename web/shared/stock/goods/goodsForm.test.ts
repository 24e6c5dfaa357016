/*
 * Checks the way of stored goods through an editor: goodsTyped turns one shared file into form
 * fields, a case overrides some of them, and goodsToSave builds the request from the result. The
 * same typed goods also feed the checks of the editor, while costOf is tried on bare lines. The
 * fixture is shared by the cases, so changing a value in it shifts expectations in several of
 * them.
 */
import { expect, it } from 'vitest'
import { readPackage, type GoodsRecord, type PackageRecord } from '../../../../contract'
import { checks } from './editor'
import { costOf, goodsToSave, goodsTyped, type TypedGoods } from './goodsForm'

/**
 * Level 77 in MemberZk has no entry in the levels of the file, and level 11 there has no price
 * here. The switches are left out, as a record may lack them.
 */
const tea = {
  Id: 15,
  GoodsType: 1,
  GoodsID: 'A01',
  GoodsName: '绿茶',
  NameCode: 'LC',
  GoodsClass: 3,
  MeasureUnit: '杯',
  Price: 12,
  XPrice: 5,
  IsDiscount: 2,
  MemberZk: '5:12,9:8,77:3',
  PrintModel: '后厨,其它A',
  Labels: '7',
  Images: 'http://img/a.jpg',
  isCashierDisplay: '1'
} as GoodsRecord
/**
 * GoodsType decides where a line lands: 1 among the components, 2 among the sides.
 */
const line = (GoodsId: number, GoodsType: 1 | 2): PackageRecord => ({
  GoodsId,
  GoodsType,
  GoodsCode: `C${GoodsId}`,
  GoodsName: `茶${GoodsId}`,
  GoodsPrice: 10,
  XPrice: 2.5,
  GoodsNum: 2,
  StockNum: 60
})
const file = {
  goods: tea,
  lines: [line(1, 1), line(2, 2)],
  labels: [{ Id: 7, Label_name: '浓淡' }],
  levels: [5, 9, 11].map(Id => ({ Id, LevelName: `等级${Id}` }))
}
const whole = { hasPrint: true, hasLabels: true }
/**
 * Changes are laid over the typed form, not over the stored record, so they pass through
 * goodsToSave as a keeper's typing would.
 */
const saved = (change: Partial<TypedGoods> = {}, plan = whole) =>
  goodsToSave({ ...goodsTyped(file), ...change }, file, plan, () => 60)

it('goods go back as they came, but for the price of a level that is gone', () => {
  // The Id of 15 makes t a 2; new goods with an Id of 0 would give 1. Switches that tea lacks come
  // back as undefined, which toEqual passes over.
  const { t, models } = saved()
  expect(t).toBe(2)
  expect(models).toEqual({ ...tea, MemberZk: '5:12,9:8' })
  // an editor without these fields leaves them alone
  const other = saved({ print: [], labels: [] }, { hasPrint: false, hasLabels: false }).models
  // The emptied lists must not reach the record: without the plan's flags the stored texts stay
  // from the spread of goods.
  expect([other.PrintModel, other.Labels]).toEqual(['后厨,其它A', '7'])
  expect(saved({ print: [], labels: [] }).models).toMatchObject({ PrintModel: '', Labels: '' })
})

it.each([
  ['a package sends what it holds, and what goes with it', '9', [[1], [2]]],
  ['plain goods only what goes with them', '1', [[], [2]]],
  ['what goes with others has nothing of its own', 2, [[], []]]
])('%s', (_name, GoodsType, expected) => {
  // The request carries the package as one text, so it is read back to compare the Ids. Kinds come
  // as text or number, and goodsToSave converts both.
  const { components, sides } = readPackage(saved({ GoodsType }).packageList)
  expect([components, sides].map(lines => lines.map(({ Id }) => Id))).toEqual(expected)
})

it('goods that were imported without a code or a unit open with empty boxes', () => {
  const goods = { ...tea, GoodsID: null, MeasureUnit: null } as unknown as GoodsRecord
  expect(goodsTyped({ ...file, goods })).toMatchObject({ GoodsID: '', MeasureUnit: '' })
})

it('only goods with prices of their own have prices by level', () => {
  // The prices belong to levels 5, 9 and 11 in that order; the 0 of level 9 drops out of the
  // written text.
  const prices = [12, 0, '10.5'].map((price, index) => ({ ...goodsTyped(file).prices[index]!, price }))
  expect(saved({ prices }).models.MemberZk).toBe('5:12,11:10.5')
  expect(saved({ prices, IsDiscount: '1' }).models.MemberZk).toBe('')
})

it('a package costs what it holds', () => {
  // 4.1 * 3 is slightly less than 12.3 in floating point, and rounding to four decimals mends
  // that. 12.425 shows that a third decimal survives.
  const parts = [
    { XPrice: 0.125, quantity: 1 },
    { XPrice: 4.1, quantity: 3 }
  ]
  expect([costOf(parts), costOf(parts.slice(1)), costOf([])]).toEqual([12.425, 12.3, 0])
})

// Each change is laid over valid goods with one component and one side, so emptying the components
// alone still leaves a side.
it.each<[string, keyof typeof checks, Partial<TypedGoods>, boolean]>([
  ['"|" would part the goods from themselves', 'bar', { GoodsName: '茶|叶' }, true],
  ['its double does not', 'bar', { GoodsName: '茶┃叶' }, false],
  ['a class of 0 is none', 'goodsClass', { GoodsClass: 0 }, true],
  ['nothing is given away by mistake', 'price', { Price: 0 }, true],
  ['an emptied cost is missing', 'cost', { XPrice: '' }, true],
  ['a cost of 0 is one', 'cost', { XPrice: 0 }, false],
  ['goods may be sold at what they cost', 'costAbovePrice', { Price: 10, XPrice: '10' }, false],
  ['but not below', 'costAbovePrice', { Price: '9.9', XPrice: 10 }, true],
  ['an empty package is none', 'contents', { GoodsType: '9', components: [], sides: [] }, true],
  ['one with things to go with it is one', 'contents', { GoodsType: '9', components: [] }, false]
])('%s', (_name, check, change, isWrong) => expect(checks[check][1]({ ...goodsTyped(file), ...change })).toBe(isWrong))
