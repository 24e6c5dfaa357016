/*
 * Checks the form of a member card: which fault is told first, what is left of a typed number, and
 * that an edited card is saved with what it had. Place matters, since only the members' page tests
 * the pattern of a mobile number and lets a default level stand in for a missing choice.
 */
import { expect, it } from 'vitest'
import type { MemberCard } from '../../../contract'
import { textOf } from '../form/wrong'
import { cardTyped, memberToSave, missing, mobileTyped, newRegistration, type Registration } from './register'

const levels = [
  { Id: 1, isDefault: false },
  { Id: 2, isDefault: true }
]
const given = { CardID: '1700000000000', StaffID: 12 }
const good = { CardName: '温如玉', Mobile: '13611112222' }

// Each case changes a form that is otherwise right. A PassWord of null stands for one nobody has
// touched, so it is not compared with its repetition, though the repetition must be filled in.
// Passwords are looked at only while YzType is 1, which is why the last case passes without a
// repetition.
it.each<[entered: Partial<Registration>, fault: string | undefined, place?: 'checkout']>([
  [{}, undefined],
  [{ CardName: ' ' }, '会员姓名不能为空'],
  [{ Mobile: '' }, '会员手机不能为空'],
  [{ Mobile: '12611112222' }, '请输入正确的手机号'],
  [{ Mobile: '1361111222' }, '请输入正确的手机号'],
  // a till takes any number, but no card without a level
  [{ Mobile: '0571-87000318', Level: 1 }, undefined, 'checkout'],
  [{ Level: '' }, '会员等级不能为空', 'checkout'],
  [{ YzType: 1 }, '请设置密码'],
  [{ YzType: 1, PassWord: '24' }, '请确认密码'],
  [{ YzType: 1, PassWord: '24', checkpass: '25' }, '密码不相同'],
  [{ YzType: 1, PassWord: null }, '请确认密码'],
  [{ YzType: 1, PassWord: null, checkpass: '25' }, undefined],
  [{ YzType: 2, PassWord: '24' }, undefined]
])('%o is answered with %s', (entered, fault, place = 'members' as 'checkout') =>
  expect(textOf(missing({ ...newRegistration(place, levels, given), ...good, ...entered }, place, levels))).toBe(fault)
)

it('without a default level one has to be chosen', () => {
  // Leaves only level 1, which is not the default, so the new form starts without a level.
  const none = levels.slice(0, 1)
  expect(newRegistration('members', levels, given).Level).toBe(2)
  const form = { ...newRegistration('members', none, given), ...good }
  expect(textOf(missing(form, 'members', none))).toBe('会员等级不能为空')
})

it.each([
  ['01361111', '1361111'],
  ['0', '']
])('of the number %s stays "%s"', (typed, left) => expect(mobileTyped(typed)).toBe(left))

it('a card comes back as it was, but for what was typed', () => {
  const card = {
    ...{ Id: 7, CardID: '8807', CardName: '王', Mobile: '13900000007', Level: 3, Sex: 1, YzType: 1, Money: 12.5 },
    ...{ BirthdayType: 1, BirthdayYear: 1990, BirthdayMonth: 5, BirthdayDay: 1, PassDate: 20280205, Point: 30 },
    ...{ MemberTag: '老顾客#and#少糖', Reminderdays: 7, Staff: 99, MasterName: '离职', Referer: 4, Email: 'a@b' },
    ...{ IdentityCode: 'X', Avatar: 'p', Address: '', Remark: '' }
  } as MemberCard
  // The card's Staff 99 goes before the operator 12. A cleared reminder is saved as 0 for an
  // existing card, where a new one would leave it out.
  const form = { ...cardTyped(card, 12), Remark: ' 靠窗 ', Reminderdays: '' as const }
  // The staff list is empty, so MasterName comes from the card. PassWord and KaiKaDate are
  // undefined for an existing card and vanish in JSON.
  expect(JSON.parse(JSON.stringify(memberToSave(form, 'members', [], card)))).toEqual({
    ...{ Id: 7, CardID: '8807', CardName: '王', Mobile: '13900000007', Level: 3, Sex: 1, YzType: 1, Money: 12.5 },
    ...{ BirthdayType: 1, Birthday_Year: 1990, Birthday_Month: 5, Birthday_Day: 1, PassDate: '2028-02-05', Point: 30 },
    ...{ MemberTag: '老顾客#and#少糖', Reminderdays: 0, StaffID: '99', MasterName: '离职', Referer: 4, Email: 'a@b' },
    ...{ IdentityCode: 'X', Avatar: 'p', Address: '', Remark: '靠窗' }
  })
})
