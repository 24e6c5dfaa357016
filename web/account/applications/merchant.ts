/*
 * Takes a merchant's application from the stored record to the form, checks it step by step and
 * turns it back into what is saved. `merchantTyped` makes the form, and `merchantToSave` needs the
 * same stored record again for what the form doesn't carry. `stepFault` trims the form, runs the
 * checks of one step and gives the first that fails; `firstFault` does so for steps 1 to 3.
 * `needsLicense` and `hasPayee` decide which checks apply, so the kind of merchant and account
 * shape all of it. No state is kept here; the login is only read.
 */
import {
  blankApplication,
  type Ask,
  type MerchantApplication,
  type MerchantForm,
  type MerchantPictureKind
} from '../../../contract'
import { session } from '../../core/session'
import { trimmed } from '../../core/text'
import type { Wrong } from '../../shared/form/wrong'

export const businesses = ['餐饮', '茶饮', '休闲娱乐', '零售', '生活服务']
/**
 * The place in this list is the step number that `checks` and `stepFault` use, so both have to
 * keep the same order. The last one, 确认, has no checks.
 */
export const steps = ['类型', '经营', '证件', '结算', '确认']

/**
 * Taken off the form, because typed fields win over stored ones in `merchantToSave`: a blank
 * OrderNo in the form would wipe out the stored one.
 */
const serverFields = ['State', 'RejectReason', 'OrderNo', 'Files', 'Opened'] as const

/** What is typed, from the stored application; without one, what a new one begins with. */
export function merchantTyped(stored: MerchantApplication | null): MerchantForm {
  // A null would otherwise cover the blank default and break the later calls of `trim` and
  // `replace`.
  const known = Object.entries(stored ?? {}).filter(([, value]) => value !== null)
  // A new object, so that the deletions below touch neither `stored` nor the shared blank one.
  const typed: MerchantApplication = { ...blankApplication, ...Object.fromEntries(known) }
  for (const field of serverFields) delete (typed as Partial<MerchantApplication>)[field]
  if (!stored) return typed
  // `||=` also replaces empty texts. MerType has to be settled first, since AcctType is derived
  // from it: both empty become 小微 and then 对私.
  typed.MerType ||= '小微'
  typed.AcctType ||= typed.MerType === '企业' ? '对公' : '对私'
  typed.ContactMobile ||= session.get('LinkMobile')
  typed.MerBizName ||= session.get('ShopName')
  return typed
}

/** Where the kind of merchant leaves no choice, the account follows it. */
export function accountOf(MerType: MerchantForm['MerType']): Partial<MerchantForm> {
  // An empty change leaves the account and the payee as they were chosen.
  if (MerType === '个体工商户') return {}
  return { AcctType: MerType === '企业' ? '对公' : '对私', SettleIsLegal: true }
}

/** A small merchant is registered under the operator's name. */
export const registeredName = ({ MerType, LarName, MerRegName }: MerchantForm) =>
  MerType === '小微' && LarName.trim() ? `商户_${LarName.trim()}` : MerRegName

export const needsLicense = ({ MerType }: Pick<MerchantForm, 'MerType'>) => MerType !== '小微'

/** The money goes to somebody else than the operator. */
export const hasPayee = ({ MerType, AcctType, SettleIsLegal }: MerchantForm) =>
  MerType === '个体工商户' && AcctType === '对私' && !SettleIsLegal

/**
 * Later spreads win: blank, then stored, then typed. Fields that the form lacks, such as OrderNo,
 * thus survive, and MerRegName comes after them all because it may be derived from LarName.
 */
export function merchantToSave(
  typed: MerchantForm,
  stored: MerchantApplication | null,
  Submit: boolean
): Ask<'LakalaMer/Save'> {
  const { State: _state, Files: _files, Opened: _opened, ...record } = { ...blankApplication, ...stored }
  return { ...record, ...trimmed(typed), MerRegName: registeredName(typed).trim(), Submit }
}

/**
 * Goes by length and characters alone: 15 digits, or 17 and a digit or X. Sixteen digits fail.
 */
const isIdentity = (text: string) => /^(\d{15}|\d{17}[\dXx])$/.test(text)

type Has = (kind: MerchantPictureKind) => boolean
/** What is said where something is missing, and in which box. */
type Check = [isMissing: boolean, text: string, box?: string]

/**
 * Expects trimmed texts, as `stepFault` passes them. The region has one text for three boxes and
 * points at the first empty one: with a province but no city that is 市.
 */
const businessChecks = (form: MerchantForm): Check[] => [
  [!form.MerBizName, '请填写商户简称', '商户简称'],
  [needsLicense(form) && !form.MerRegName, '请填写注册名称', '注册名称'],
  [!form.BusiContent, '请选择经营内容', '经营内容'],
  [
    !form.Province || !form.City || !form.District,
    '请填写省、市、区',
    form.Province ? (form.City ? '区县' : '市') : '省'
  ],
  [!/^\d{6}$/.test(form.DistrictCode), '请填写 6 位区划代码', '区划代码'],
  [!form.MerRegAddr, '请填写详细地址', '详细地址'],
  [!form.ContactName, '请填写联系人', '联系人'],
  [!/^1\d{10}$/.test(form.ContactMobile), '请填写 11 位手机号', '手机号'],
  [!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(form.Email), '请填写联系邮箱', '邮箱']
]

/**
 * Dates are compared as texts, which works for the form 2020-01-01. An empty end would also count
 * as earlier than the start, so the row for a missing one has to stand before that comparison.
 * Photos name no box.
 */
function paperChecks(form: MerchantForm, has: Has): Check[] {
  const licensed = needsLicense(form)
  return [
    [!form.LarName, '请填写经营者姓名', '经营者姓名'],
    [!isIdentity(form.LarIdcard), '请填写正确的身份证号', '身份证号'],
    [!form.LarIdStart, '请填写身份证起始日期', '证件有效期起始'],
    [!form.LarIdLong && !form.LarIdEnd, '请填写身份证有效期', '证件有效期截止'],
    [!form.LarIdLong && form.LarIdEnd < form.LarIdStart, '身份证有效期的截止日期早于起始日期', '证件有效期截止'],
    [!has('idfront') || !has('idback'), '请上传身份证人像面和国徽面'],
    [licensed && !form.LicenseNo, '请填写营业执照号', '执照号'],
    [licensed && !form.LicenseName, '请填写执照名称', '执照名称'],
    [
      licensed && (!form.LicenseStart || (!form.LicenseLong && !form.LicenseEnd)),
      '请填写执照有效期',
      `执照有效期${form.LicenseStart ? '截止' : '起始'}`
    ],
    [
      licensed && !form.LicenseLong && form.LicenseEnd < form.LicenseStart,
      '执照有效期的截止日期早于起始日期',
      '执照有效期截止'
    ],
    [licensed && !has('license'), '请上传营业执照'],
    [!has('door') || !has('inside') || !has('cashier'), '请上传门头、店内和收银台照片']
  ]
}

/**
 * The account number is measured by its digits only, so blanks between groups don't count: "6222
 * 0212" has eight and passes.
 */
function accountChecks(form: MerchantForm, has: Has): Check[] {
  const other = hasPayee(form)
  return [
    [!form.AcctName, '请填写开户名', '开户名'],
    [form.AcctNo.replace(/\D/g, '').length < 8, '请填写结算账号', form.AcctType === '对公' ? '对公账号' : '银行卡号'],
    [!form.BankName, '请填写开户银行', '开户银行'],
    [!/^\d{12}$/.test(form.BankCode), '请填写 12 位联行号', '联行号'],
    [!form.BankBranch, '请填写开户支行', '开户支行'],
    [!has('bank'), `请上传${form.AcctType === '对公' ? '开户许可证' : '银行卡照片'}`],
    [
      other && (!form.SettleName || !form.SettleIdcard || !form.SettleIdEnd),
      '请填写结算人证件',
      form.SettleName ? (form.SettleIdcard ? '证件有效期' : '结算人证件') : '结算人'
    ],
    [other && (!has('settlefront') || !has('settleback') || !has('auth')), '请上传结算人身份证和授权函']
  ]
}

/** By step; each in the order in which it is told. */
const checks = [() => [], businessChecks, paperChecks, accountChecks]

/** What keeps a step from being left. */
export function stepFault(step: number, typed: MerchantForm, has: Has): Wrong | undefined {
  // All rows are worked out before the first failing one is picked. A step without checks, such as
  // 4, and one without a fault both end with `text` undefined.
  const [, text, box] = checks[step]?.(trimmed(typed), has).find(([isMissing]) => isMissing) ?? []
  return text && box ? { box, text } : text
}

/** The first of all steps that lacks something. */
export function firstFault(typed: MerchantForm, has: Has) {
  for (const step of [1, 2, 3]) {
    const reason = stepFault(step, typed, has)
    if (reason) return { step, reason }
  }
}

/** Everything once more before it is sent. */
export function summary(typed: MerchantForm, OrderNo: string): Record<string, string> {
  const form = trimmed(typed)
  // Leaves out empty parts, so that no stray blanks remain.
  const line = (...values: string[]) => values.filter(Boolean).join(' ')
  const lines: Record<string, string> = {
    类型: form.MerType,
    简称: form.MerBizName || '未填',
    注册名: registeredName(form) || '未填',
    地址: [form.Province, form.City, form.District, form.MerRegAddr].join(''),
    联系人: line(form.ContactName, form.ContactMobile),
    经营者: line(form.LarName, form.LarIdcard)
  }
  // Keys keep the order in which they are added, so the licence comes after the operator and
  // before the account.
  if (needsLicense(form)) lines['执照'] = line(form.LicenseName, form.LicenseNo)
  lines['结算'] = line(form.AcctType, form.AcctName, form.AcctNo)
  lines['开户行'] = line(form.BankName, form.BankBranch)
  if (OrderNo) lines['申请号'] = OrderNo
  return lines
}
