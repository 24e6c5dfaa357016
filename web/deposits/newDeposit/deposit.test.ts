/*
 * Checks which fault a new deposit reports first and what is sent once there is none. The cases
 * start from one complete deposit and change only the fields they are about, so an unchanged copy
 * has to pass.
 */
import { expect, it } from 'vitest'
import { textOf } from '../../shared/form/wrong'
import { depositFault, depositToSave, goodsFault, noGoods, type TypedDeposit } from './deposit'

const tea = { ...noGoods, goodsName: '普洱', qty: 2, unit: '包' }
const typed: TypedDeposit = {
  name: '冯远',
  telphone: '139',
  checks: {},
  createuer: 12,
  next: noGoods,
  goods: [tea]
}
const password = { opensecurity: true, openpass: true, security_password: '1', security_confirmpassword: '1' }

// The second row lacks both unit and quantity, which pins the order: the unit is reported first. A
// quantity of 0 counts as missing.
it.each([
  ['请选择商品', { goodsName: '', unit: '' }],
  ['请输入商品单位', { unit: '', qty: '' as const }],
  ['请输入寄存数量', { qty: 0 }],
  [undefined, {}]
])('goods: %s', (fault, change) => {
  expect(textOf(goodsFault({ ...tea, ...change }))).toBe(fault)
})

// Several rows break two rules at once to fix the order of the checks. An empty password box comes
// before the missing name, while passwords that differ are reported only after missing goods, yet
// before the missing staff member.
it.each<[string | undefined, Partial<TypedDeposit>]>([
  ['请填写密码', { checks: { ...password, security_confirmpassword: '' }, name: '' }],
  ['寄存人姓名不能为空', { name: '', telphone: '' }],
  ['寄存人联系方式不能为空', { telphone: '', goods: [] }],
  ['请添加寄存的商品', { goods: [], checks: { ...password, security_confirmpassword: '2' } }],
  ['“竹茶则”还没有添加到已选', { next: { ...noGoods, goodsName: '竹茶则' } }],
  ['两次输入的密码不一致！', { checks: { ...password, security_confirmpassword: '2' }, createuer: '' }],
  ['请选择员工', { createuer: '' }],
  // a code alone needs no password
  [undefined, { checks: { ...password, openpass: false, opensms: true, security_password: '' } }]
])('deposit: %s', (fault, change) => {
  expect(textOf(depositFault({ ...typed, ...change }))).toBe(fault)
})

it('goods are known by what was picked, and by their name alone once that was typed over', () => {
  const picked = { ...tea, goodsName: '普洱饼', picked: { Id: 7, GoodsName: '普洱饼' }, days: 30, place: 'A1' } as const
  // It still carries the picked Id 7, but its name no longer equals the picked GoodsName, so it is
  // saved with goodsid 0.
  const other = { ...picked, goodsName: '自带茶杯' }
  expect(depositToSave({ ...typed, goods: [tea, picked, other] }).goods).toMatchObject([
    { goodsid: 0, goodsName: '普洱', days: 0, leftdays: 0, qty: '2', leftqty: '2', createuser: 12 },
    { goodsid: 7, goodsName: '普洱饼', days: '30', leftdays: '30', place: 'A1', stockplace: 'A1' },
    { goodsid: 0, goodsName: '自带茶杯' }
  ])
})

// One match is enough to keep Id 5, be it the name or the phone; only when both differ does the Id
// become 0, as for somebody new.
it.each([
  ['as chosen', {}, 5],
  ['with a corrected name', { name: '冯元' }, 5],
  ['with a new phone', { telphone: '138' }, 5],
  ['typed over by somebody else', { name: '何小满', telphone: '138' }, 0]
])('a chosen depositor, %s', (_, change, Id) => {
  const chosen = { Id: 5, name: '冯远', telphone: '139' }
  expect(depositToSave({ ...typed, chosen, ...change }).model).toMatchObject({ Id, createuer: 12, security_verify: '' })
})
