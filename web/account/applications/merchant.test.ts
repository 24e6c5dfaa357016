// @vitest-environment happy-dom
import { beforeEach, describe, expect, it } from 'vitest'
import { blankApplication, type MerchantForm, type MerchantPictureKind } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { accountOf, firstFault, merchantToSave, merchantTyped, stepFault, summary } from './merchant'

/** A company that has filled in everything. */
const full: MerchantForm = {
  ...merchantTyped(null),
  MerType: '企业',
  AcctType: '对公',
  MerBizName: '山岚茶舍',
  MerRegName: '杭州山岚茶舍有限公司',
  BusiContent: '茶饮',
  Province: '浙江',
  City: '杭州',
  District: '西湖区',
  DistrictCode: '330106',
  MerRegAddr: '龙井路 6 号',
  ContactName: '方圆',
  ContactMobile: '13800000018',
  Email: 'fang@shanlan.cn',
  LarName: '沈岚',
  LarIdcard: '33010619900101123x',
  LarIdStart: '2020-01-01',
  LarIdLong: true,
  LicenseNo: '91330106MA27',
  LicenseName: '杭州山岚茶舍有限公司',
  LicenseStart: '2020-01-01',
  LicenseEnd: '2040-01-01',
  AcctName: '杭州山岚茶舍有限公司',
  AcctNo: '6222 0212',
  BankName: '工商银行',
  BankCode: '102331002345',
  BankBranch: '西湖支行'
}
/**
 * Of this kind with a private account, `hasPayee` hangs on SettleIsLegal alone.
 */
const person: Partial<MerchantForm> = { MerType: '个体工商户', AcctType: '对私' }
/**
 * SettleIdcard is only asked to be filled, so three digits are enough here, while LarIdcard has to
 * look like an identity number.
 */
const payee = { ...person, SettleIsLegal: false, SettleName: '方圆', SettleIdcard: '330', SettleIdEnd: '2030-01-01' }

// Each row changes `full` and expects the first thing told for that step; undefined means that the
// step can be left. The name ' ' fails because texts are trimmed before they are checked.
// '0571-870003' has eleven characters but isn't a 1 followed by ten digits. '6222 021' has seven
// digits without its blank, one too few, and the '6222 0212' of `full` has just the eight needed.
// With 对公 in the last row there is no payee, so nobody misses the empty SettleName.
it.each<[step: number, change: Partial<MerchantForm>, reason: string | undefined]>([
  [0, {}, undefined],
  [1, {}, undefined],
  [1, { MerBizName: ' ' }, '请填写商户简称'],
  [1, { MerRegName: '' }, '请填写注册名称'],
  [1, { MerRegName: '', MerType: '小微' }, undefined],
  [1, { District: '', DistrictCode: '' }, '请填写省、市、区'],
  [1, { DistrictCode: '33010' }, '请填写 6 位区划代码'],
  [1, { ContactMobile: '0571-870003' }, '请填写 11 位手机号'],
  [1, { Email: 'fang@shanlan' }, '请填写联系邮箱'],
  [1, { Email: 'a@b.c' }, undefined],
  [2, {}, undefined],
  [2, { LarIdcard: '3301061990010112' }, '请填写正确的身份证号'],
  [2, { LarIdLong: false }, '请填写身份证有效期'],
  [2, { LicenseEnd: '' }, '请填写执照有效期'],
  [2, { LicenseNo: '', LicenseEnd: '', MerType: '小微' }, undefined],
  [3, {}, undefined],
  [3, { AcctNo: '6222 021' }, '请填写结算账号'],
  [3, { BankCode: '10233100234' }, '请填写 12 位联行号'],
  [3, payee, undefined],
  [3, { ...payee, SettleName: '' }, '请填写结算人证件'],
  [3, { ...payee, SettleName: '', AcctType: '对公' }, undefined]
])('step %i with %o lacks %s', (step, change, reason) => {
  // Every photo counts as there, so only a field can fail. A fault is a bare text or a text with
  // its box, and `textOf` makes both comparable with the reason.
  expect(textOf(stepFault(step, { ...full, ...change }, () => true))).toBe(reason)
})

// The faults of photos are plain texts without a box, and `toEqual` would show one. Which photos
// are needed follows the form: 小微 needs no licence, the words for "bank" follow AcctType, and
// "auth" is missed only where the money goes to a payee.
it.each<[missing: MerchantPictureKind, change: Partial<MerchantForm>, fault: object | undefined]>([
  ['idback', {}, { step: 2, reason: '请上传身份证人像面和国徽面' }],
  ['license', {}, { step: 2, reason: '请上传营业执照' }],
  ['license', { MerType: '小微' }, undefined],
  ['cashier', {}, { step: 2, reason: '请上传门头、店内和收银台照片' }],
  ['bank', {}, { step: 3, reason: '请上传开户许可证' }],
  ['bank', person, { step: 3, reason: '请上传银行卡照片' }],
  ['auth', payee, { step: 3, reason: '请上传结算人身份证和授权函' }],
  ['auth', person, undefined]
])('without the photo "%s", %o is sent back to its step', (missing, change, fault) => {
  // All else in the form is filled in, so the fault can only come from the one kind that is taken
  // away.
  expect(firstFault({ ...full, ...change }, kind => kind !== missing)).toEqual(fault)
})

describe('an application', () => {
  // These are the two values that `merchantTyped` falls back on through `session`.
  beforeEach(() => Object.assign(sessionStorage, { LinkMobile: '13800000012', ShopName: '龙井店' }))

  it('begins with what the login knows, and keeps what was stored', () => {
    // The casts let in values that the types rule out. The null is dropped, so the blank text
    // stands, and the two empty texts are replaced later.
    const missing = { MerType: '' as never, AcctType: '' as never, LarName: null as never }
    const stored = { ...blankApplication, ...missing, MerBizName: '茶舍' }
    expect(merchantTyped(stored)).toMatchObject({
      LarName: '',
      MerType: '小微',
      AcctType: '对私',
      ContactMobile: '13800000012',
      MerBizName: '茶舍'
    })
    // Without a stored application the login isn't asked: ContactMobile stays empty although the
    // session holds a number.
    expect(merchantTyped(null)).toMatchObject({ ContactMobile: '', MerBizName: '', SettleIsLegal: true })
  })

  it('goes back with all that it came with, but for what the server owns', () => {
    // The form has no OrderNo, so the JJ1 that is expected below can only come from `stored`.
    const stored = { ...blankApplication, State: 2, Opened: false, OrderNo: 'JJ1', CompID: 7 }
    // The name 旧名 gives way to one made from LarName, which is trimmed first.
    const typed = { ...merchantTyped(stored), LarName: ' 沈岚 ', MerRegName: '旧名' }
    const saved = merchantToSave(typed, stored, true)
    expect(saved).toMatchObject({ Submit: true, OrderNo: 'JJ1', CompID: 7, LarName: '沈岚', MerRegName: '商户_沈岚' })
    // `toMatchObject` overlooks fields that are too many, so these are looked for by name.
    for (const field of ['State', 'Files', 'Opened']) expect(saved).not.toHaveProperty(field)
  })

  it('of a company has a company account; a single trader chooses', () => {
    // Lays the change over a form that already has a payee, which shows what survives it: a single
    // trader gets an empty change and keeps both the private account and the payee.
    const after = (MerType: MerchantForm['MerType']) => ({ ...full, ...payee, ...accountOf(MerType) })
    expect(after('企业')).toMatchObject({ AcctType: '对公', SettleIsLegal: true })
    expect(after('小微')).toMatchObject({ AcctType: '对私', SettleIsLegal: true })
    expect(after('个体工商户')).toMatchObject({ AcctType: '对私', SettleIsLegal: false })
  })

  it('is read once more before it is sent', () => {
    // With MerRegName empty, the name in the summary has to come from LarName.
    const small = { ...full, MerType: '小微' as const, MerRegName: '' }
    expect(summary(small, '')).toMatchObject({
      注册名: '商户_沈岚',
      地址: '浙江杭州西湖区龙井路 6 号',
      联系人: '方圆 13800000018'
    })
    // The line is left out altogether, not just empty.
    expect(Object.keys(summary(small, ''))).not.toContain('执照')
    expect(summary(full, 'JJ1')).toMatchObject({ 执照: '杭州山岚茶舍有限公司 91330106MA27', 申请号: 'JJ1' })
  })
})
