/*
 * Checks which changes to a listing's variants are sent and what keeps it from being saved.
 */
import { expect, it } from 'vitest'
import { textOf } from '../../../shared/form/wrong'
import { listingFault, specChanges } from './listing'

/**
 * Typed variants are matched by DesId, while the changes name stored ones by UnionId: 902 is
 * renamed as 12, and 901 is deleted as 11.
 */
const stored = [
  { Id: 901, UnionId: 11, SouId: 7, DesId: 901, GoodsNameCopy: '龙井' },
  { Id: 902, UnionId: 12, SouId: 7, DesId: 902, GoodsNameCopy: '白茶' }
]
const spec = (Id: number, GoodsNameCopy: string) => ({ Id, GoodsNameCopy })

// The first case swaps the order, which is no change. Names are trimmed, and a new variant gets Id
// 0.
it.each([
  ['nothing changed', [spec(902, '白茶'), spec(901, '龙井')], { delId: '', upId: [], addId: [] }],
  [
    'one renamed, one gone, one new',
    [spec(902, ' 安吉白茶 '), spec(903, '碧螺春')],
    {
      delId: '11',
      upId: [{ Id: 12, SouId: 7, DesId: 902, GoodsNameCopy: '安吉白茶' }],
      addId: [{ Id: 0, SouId: 7, DesId: 903, GoodsNameCopy: '碧螺春' }]
    }
  ],
  ['all gone', [], { delId: '11,12', upId: [], addId: [] }]
])('%s', (_case, typed, changes) => expect(specChanges(stored, typed, 7)).toEqual(changes))

// Names are compared without their outer blanks. A prepayment of 0 is accepted, an empty one only
// while prepaying is off.
it.each([
  [[], false, 0, '请添加规格参数'],
  [['小罐', '小罐 '], false, 0, '规格名称不能相同'],
  [[' ', '小罐'], false, 0, '请填写规格名称'],
  [['小罐', '大罐'], false, '', undefined],
  // whoever leaves it empty means no order without a payment
  [['小罐'], true, '', '请填写预付款金额'],
  [['小罐'], true, 0, undefined]
])('variants %j, prepaid %s with %j: %s', (names, Isyufu, Yufumoney, fault) =>
  expect(textOf(listingFault({ specs: names.map((name, at) => spec(at, name)), Isyufu, Yufumoney }, String))).toBe(
    fault
  )
)
