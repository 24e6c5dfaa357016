/*
 * Exercises handovers, approval codes, staff and roles through the same functions the server
 * calls, on a company that is reset and filled again before each test. The deeds share one clock,
 * so the order in which they are made is also their order in time.
 */
import { beforeEach, expect, it } from 'vitest'
import type { HandoverRecord, NewStaff } from '../../../contract'
import { minutesLater, timeText } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { rightsOf } from '../rights'
import type { Deed } from '../visit'
import { enterCash } from './cashbook'
import { cancelHandover, figures, handOver, shifts } from './handovers'
import { staffBy } from './logins'
import { addStaff, approve, deleteRole, dismiss, saveRole, setApprovalCode } from './staff'

const BOSS = 12
const CASHIER = 13
const LEAD = 15
let clock: Date

beforeEach(() => {
  resetCompany()
  fillShops()
  clock = new Date()
})

/**
 * Every call moves the clock on by a minute, even where only the shop or the operator is read from
 * the result.
 */
function deed(staff = BOSS): Deed {
  clock = minutesLater(clock, 1)
  return { shop: company.shops[0]!, operator: company.staff.find(({ Id }) => Id === staff)!, at: clock }
}

it('a handover that is taken back leaves its shift as it was, and can be made again', () => {
  const { shop } = deed()
  const began = shifts(shop).running
  enterCash(deed(), { Type: 1, Money: 30 })
  // A function, since the start time has to be that of the shift running when the handover is
  // made.
  const record = () =>
    ({ JBName: '顾青', StartTime: timeText(shifts(shop).running.from), LiucunMoney: 200 }) as HandoverRecord
  const before = figures(shop)
  const first = handOver(deed(), record(), 'desk')
  expect(figures(shop).mdzc).toBe(0)
  enterCash(deed(), { Type: 1, Money: 12 })

  // The last entry is the handover just made, so this is the one before it.
  const older = shifts(shop).handovers.at(-2)!
  expect(() => cancelHandover(deed(), older.Id, '')).toThrow('只能取消最近一次交班')
  cancelHandover(deed(), first.Id, '点错了')
  expect(() => cancelHandover(deed(), first.Id, '')).toThrow('已经取消')
  expect(shifts(shop).running).toEqual(began)
  // The 12 entered after the handover now count in the resumed shift, on top of what it had
  // before.
  expect(figures(shop)).toEqual({ ...before, mdzc: before.mdzc + 12 })
  expect(handOver(deed(), record(), 'desk')).not.toBe(first)
})

it('a code approves for whoever holds it, and an empty one only for who runs the floor', () => {
  expect(approve(deed(CASHIER), '5151')?.Id).toBe(LEAD)
  expect(approve(deed(LEAD), '')).toBeUndefined()
  expect(() => approve(deed(CASHIER), '')).toThrow('授权码不正确')
  // The blank is trimmed to an empty code, which takes the old one away. A typed blank then
  // matches nobody, as `approve` compares it untrimmed.
  setApprovalCode(deed(), LEAD, ' ')
  expect(() => approve(deed(CASHIER), '5151')).toThrow('授权码不正确')
  expect(() => approve(deed(CASHIER), ' ')).toThrow('授权码不正确')
  expect(() => setApprovalCode(deed(), CASHIER, '1234')).toThrow()
})

it('waiters never log in, and nobody locks everybody out', () => {
  const form = { MasterAccount: '13812340000', MasterName: '小荷', Sex: '1', Type: 1 } as NewStaff
  addStaff(deed(), form)
  expect(staffBy('13812340000')).toBeUndefined()
  expect(() => addStaff(deed(), form)).toThrow('已经有员工使用')
  // The password is given, so only the other shop's id can make this form incomplete.
  const elsewhere = { ...form, MasterAccount: '13812340001', Password: 'x', Type: 0, RoleId: 2, ShopID: 4 } as NewStaff
  expect(() => addStaff(deed(), elsewhere)).toThrow('员工信息不完整')
  // Somebody else has to try it: for oneself, `dismiss` refuses earlier and with another message.
  expect(() => dismiss(deed(LEAD), BOSS)).toThrow('至少保留一位超级管理员')
  expect(() => deleteRole(deed(), 2)).toThrow('还有员工使用该角色')
  dismiss(deed(), CASHIER)
  expect(staffBy('cashier')).toBeUndefined()
})

it('nobody takes the configuring of roles from the own role', () => {
  const { role } = deed().operator
  const without = rightsOf(['营业', '营业设置'])
  expect(() => saveRole(deed(), role!.Id, role!.RoleName, without)).toThrow('不能取消自己角色的“配置权限”')
  const { role: other } = deed(CASHIER).operator
  // The same rights are accepted here because the role isn't the operator's own.
  saveRole(deed(), other!.Id, other!.RoleName, without)
  expect(other!.rights).toBe(without)
})
