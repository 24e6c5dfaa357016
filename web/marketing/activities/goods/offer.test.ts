/*
 * Runs typed offers through the fault check and through both save forms, then reads the saved
 * records back and compares them with what was typed. One shared offer, with spaces around its
 * name and two weekdays picked, is the base; the cases spread it and change single fields.
 */
import { expect, it } from 'vitest'
import type { DiscountActivity, MallActivityRecord } from '../../../../contract'
import { textOf } from '../../../shared/form/wrong'
import {
  joined,
  mallOffer,
  mallOfferToSave,
  offerFault,
  shopOffer,
  shopOfferToSave,
  typedOffer,
  type TypedOffer
} from './offer'

const tea = { Id: 12, GoodsName: '龙井', Price: 68, MeasureUnit: '杯' }
const cake = { Id: 9, GoodsName: '桂花糕', Price: 18, MeasureUnit: '份' }
const weekend = { ...typedOffer(undefined, []).times, weekdays: [6, 7] }
const typed: TypedOffer = { ...typedOffer(undefined, [tea, cake]), ActName: ' 周末 ', value: 9.5, times: weekend }

// Rows with several faults at once pin the order of the checks: weekdays before the name, the name
// before the value, the dates before the value and the goods. 0.85 is refused as a discount but
// passes as an amount.
it.each<[Partial<TypedOffer>, string | undefined]>([
  [{}, undefined],
  [{ times: { ...weekend, weekdays: [] }, ActName: '', value: '' }, '请选择活动生效星期!'],
  [{ ActName: ' ', value: '' }, '请填写活动名称!'],
  [{ value: '' }, '请填写折扣或减免金额!'],
  [{ value: 10 }, '折扣不正确!'],
  [{ value: '八' }, '折扣不正确!'],
  [{ value: 0 }, undefined],
  [{ value: 0.85 }, '折扣不正确! 八五折请填写8.5'],
  [{ Sendway: '1', value: 0.85 }, undefined],
  [{ Sendway: '1', value: 30 }, undefined],
  [{ value: 10, times: { ...weekend, OverTime: '0' }, goods: [] }, '自定义时间不能为空!'],
  [{ goods: [] }, '请添加商品!'],
  [{ goods: [], isForAll: true }, undefined]
])('an activity with %j: %s', (changes, fault) =>
  expect(textOf(offerFault({ ...typed, ...changes }, false))).toBe(fault)
)

it('waits for the goods that it has already, whatever was added', () => {
  // A filled list is still refused while waiting, because a save writes just the goods in the list
  // and would drop those not loaded yet.
  expect(offerFault(typed, true)).toBe('请添加商品!')
  // The first list keeps its order, and the second tea is left out by its Id.
  expect(joined([tea], [cake, tea])).toEqual([tea, cake])
})

it('comes back from the shop’s record as it was saved', () => {
  const save = shopOfferToSave(typed)
  expect(save).toMatchObject({
    Id: 0,
    ActName: '周末',
    Role: '0',
    OverTime: 1,
    State: 0,
    Sendway: 0,
    isIndeterminate: true
  })
  // Names and ids run in the same order: 龙井 is 12 and 桂花糕 is 9.
  expect(save.ActInfo).toBe('[{"value1":"9.5","value2":"龙井,桂花糕","value3":"12,9"}]')
  const stored = {
    ...save,
    Id: 4,
    State: 1,
    Online: 2,
    Coups: '{"Bili":5,"CoupCount":"2"}'
  } as unknown as DiscountActivity
  const offer = shopOffer(stored)
  expect(offer.goods).toBe('12,9')
  expect(typedOffer(offer, [tea, cake])).toEqual({ ...typed, ActName: '周末' })
  // Online 2 goes back as 0, since nothing but 1 counts as on, while Coups stays the very text
  // that was stored.
  expect(shopOfferToSave(typedOffer(offer, [tea]), offer)).toMatchObject({
    Id: 4,
    State: 1,
    Online: 0,
    Offline: 1,
    Coups: '{"Bili":5,"CoupCount":"2"}'
  })
})

it('comes back from the mall’s record, also for all goods', () => {
  const save = mallOfferToSave({ ...typed, goods: [], isForAll: true })
  expect(save).toMatchObject({
    ActInfo1: '9.5',
    ActInfo2: 'true',
    ActInfo3: 'true',
    Start3: '6,7',
    ActTime1: false,
    Start1: 0
  })
  const offer = mallOffer({ ...save, Id: 4, CreateTime: '' } as MallActivityRecord)
  // The word 'true' in ActInfo3 has to become the flag and leave the goods empty, or it would pass
  // for an id.
  expect([offer.isForAll, offer.goods, typedOffer(offer, []).times]).toEqual([true, '', weekend])
  expect(mallOfferToSave(typed)).toMatchObject({ ActInfo2: '龙井,桂花糕', ActInfo3: '12,9' })
})
