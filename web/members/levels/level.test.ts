/*
 * Tests the way of a stored level into the form and back into a save, with one figure edited in
 * between.
 */
import { expect, it } from 'vitest'
import type { MemberLevel } from '../../../contract'
import { levelToSave, levelTyped } from './level'

it('an edited level sends back what no field shows', () => {
  const level = {
    Id: 7,
    LevelName: '老茶客',
    Remark: '',
    RechargePointInfo: '200|5',
    PointInfo: '30|2',
    BalanceInfo: '9|8',
    StartValue: 66,
    StartCount: '[{"Id":1}]',
    StartCoupon: '[3]',
    PointValidBusiInfo: 'a|b'
  } as MemberLevel
  // Only the recharge percent changes, from 5 to 6. The 200 of `200|5` has no field and must come
  // from the stored level.
  const { mem, ...figures } = levelToSave({ ...levelTyped(level), rechargePercent: 6 }, level)
  const sent = {
    MemLevel_Point_Money: 30,
    MemLevel_Point_Point: 2,
    MemLevel_Point_RechargeMoney: 200,
    MemLevel_Point_RechargePoint: 6,
    MemLevel_Balance_Money: 9,
    MemLevel_Balance_Point: 8
  }
  expect(figures).toEqual({ MemLevel_ID: 7, MyPa: 'true', ...sent })
  expect(mem).toMatchObject({
    ...sent,
    StartValue: 66,
    StartCount: '[{"Id":1}]',
    StartCoupon: '[3]',
    PointValidBusiInfo: 'a|b'
  })
  // The id goes beside `mem` as `MemLevel_ID`, not inside it.
  expect(mem).not.toHaveProperty('Id')
})
