/*
 * Checks which role a new form presets and what is sent when staff are created or edited. One
 * typed form, begun with newStaff, goes through staffToCreate as operator and as waiter; the edit
 * starts from a stored row and passes through staffTyped first.
 */
import { expect, it } from 'vitest'
import type { StaffRow } from '../../../contract'
import { newStaff, staffToCreate, staffToEdit, staffTyped } from './staff'

const roles = [
  { Id: 2, RoleName: '收银员' },
  { Id: 1, RoleName: '超级管理员' }
]
/**
 * The blanks at the ends must go and the one inside the name must stay. RoleId is 2 already, by
 * the preset.
 */
const typed = {
  ...newStaff(roles),
  MasterAccount: ' 13812345678 ',
  MasterName: ' 阿 青 ',
  Password: 'tea 2027 ',
  again: 'tea 2027',
  Address: '湖滨'
}

// Number 1 or the administrator's name is each enough to be passed over; where no other role is
// left, the choice stays empty.
it.each([
  [[roles[1]!, roles[0]!], 2],
  [[roles[1]!], ''],
  [[{ Id: 9, RoleName: '超级管理员' }], ''],
  // the role of whoever has made the shop, under another name
  [[{ Id: 1, RoleName: '老板' }], '']
])('of the roles %j the first that is no administrator is preset', (given, preset) =>
  expect(newStaff(given).RoleId).toBe(preset)
)

it('a new operator gets the chosen role, in the shop that was given', () => {
  expect(staffToCreate(typed, 0, 3, roles)).toEqual({
    MasterAccount: '13812345678',
    Phone: '13812345678',
    Mobile: '13812345678',
    MasterName: '阿 青',
    Password: 'tea 2027',
    Sex: '0',
    RoleId: 2,
    RoleName: '收银员',
    Email: '',
    Address: '湖滨',
    Remark: '',
    ShopID: 3,
    Type: 0
  })
})

// The same form has a password, a role and an address, so this shows that they are blanked and not
// merely absent.
it('a new waiter has neither password nor role nor shop', () => {
  const empty = { Password: '', RoleName: '', Email: '', Address: '', Remark: '', RoleId: 0, ShopID: 0 }
  expect(staffToCreate(typed, 1, 3, roles)).toMatchObject({ ...empty, Type: 1, MasterName: '阿 青' })
})

it('an edit names the chosen role, and keeps the name of one that is gone', () => {
  // Role 7 is not among the roles, so its name can come only from the row. Sex 2 is neither choice
  // of the form and turns into '1'.
  const row: StaffRow = { Id: 9, MasterName: '林晓', Sex: 2, RoleId: 7, RoleName: '领班', CreateTime: 0 }
  const fields = staffTyped(row)
  const edit = { Id: 9, MasterName: '林晓', Sex: '1', Address: '', Email: '', Remark: '' }
  expect(staffToEdit(fields, row, roles)).toEqual({ ...edit, RoleId: 7, RoleName: '领班' })
  expect(staffToEdit({ ...fields, RoleId: 2 }, row, roles)).toMatchObject({ RoleId: 2, RoleName: '收银员' })
})
