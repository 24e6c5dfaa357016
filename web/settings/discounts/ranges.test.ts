/*
 * Tries typed discount ranges against those already stored and expects the text of the refusal, or
 * undefined where they may be saved. New ranges and a changed one go through the same comparison;
 * they differ in what they are compared with.
 */
import { expect, it } from 'vitest'
import type { DiscountRange } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { amountsOf, changedFault, newRangesFault, type TypedRange } from './ranges'

/**
 * Without a role this is a general range; the type follows from the role.
 */
const kept = (Id: number, startnum: number, endnum: number, roletype = 0): DiscountRange => ({
  Id,
  type: roletype ? 1 : 0,
  roletype,
  startnum,
  endnum,
  yhnum: 5
})
const row = (startnum: number, endnum: number | '', yhnum: number | '' = 5): TypedRange => ({ startnum, endnum, yhnum })

const taken = '已经存在该区间的设置。'
const backwards = '区间结束值必须大于起始值'
// Both ends belong to a range: beside 1–2, one from 2 is taken and one from 2.01 is not. Two rows
// of one save may overlap, as they are compared with stored ranges alone. The third value is the
// role, where 0 makes the new ranges general.
it.each([
  ['into an empty list', [], 0, [row(1, 2)], undefined],
  ['beside the others', [kept(1, 1, 2)], 0, [row(2.01, 3)], undefined],
  ['from the end of another one', [kept(1, 1, 2)], 0, [row(2, 3)], taken],
  ['begun inside another one', [kept(1, 0, 15)], 0, [row(10, 20)], taken],
  ['ended inside another one', [kept(1, 10, 20)], 0, [row(5, 12)], taken],
  ['around another one', [kept(1, 10, 20)], 0, [row(5, 30)], taken],
  ['of no length', [], 0, [row(5, 5)], backwards],
  ['with an empty field', [], 0, [row(1, 2, '')], '请填写开始值、结束值和优惠值'],
  ['two that overlap each other', [], 0, [row(1, 5), row(3, 8)], undefined],
  ['for a role, as another role has it', [kept(1, 1, 9, 2)], 3, [row(1, 9)], undefined],
  ['for a role that has it', [kept(1, 1, 9, 2)], 2, [row(1, 9)], taken],
  [
    'for a role beside general ones',
    [kept(1, 1, 9)],
    2,
    [row(10, 11)],
    '若要设置角色优惠区间，请先删除通用手动优惠!！'
  ],
  [
    'for all beside those of roles',
    [kept(1, 1, 9, 2)],
    0,
    [row(10, 11)],
    '若要设置通用手动优惠区间，请先删除角色优惠!！'
  ]
])('a new range %s', (_name, ranges, role, rows, fault) =>
  expect(textOf(newRangesFault({ type: role ? '1' : '0', role, rows }, ranges))).toBe(fault)
)

it('ranges by role need one', () =>
  expect(textOf(newRangesFault({ type: '1', role: 0, rows: [row(1, 2)] }, []))).toBe('请选择角色！'))

it('a changed range is compared with the others of its role, not with itself', () => {
  const ranges = [kept(1, 0, 10, 2), kept(2, 11, 20, 2), kept(3, 0, 99, 3)]
  const [first] = ranges
  // 0–10 would overlap its own record and the 0–99 of role 3; neither counts.
  expect(changedFault(amountsOf(first!), first!, ranges)).toBeUndefined()
  // Ending at 11 is enough to touch 11–20.
  expect(textOf(changedFault(row(0, 11), first!, ranges))).toBe(taken)
})
