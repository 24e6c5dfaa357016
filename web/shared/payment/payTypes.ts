import { payType, payTypes, type PayTypeCode } from '../../../contract'
import { session } from '../../core/session'

export const payName = (code: PayTypeCode) => payType(code).label

const money = payTypes.filter(type => 'isMoney' in type)
/** Money that comes in, known by its code or by the name that the server keeps it under. */
export const isMoney = (type: PayTypeCode | string) =>
  money.some(({ code, paytypename }) => type === code || type === paytypename)

/** Paid with a code on the customer's phone. */
export const walletCodes = payTypes.filter(type => 'isWallet' in type).map(({ code }) => code)
export type WalletCode = (typeof walletCodes)[number]
export const isWallet = (code: number): code is WalletCode => walletCodes.some(each => each === code)

/** Whether customers can pay by their phone; the server says so only where they can't. */
export const hasMerchantAccount = () => session.get('IshaveLklPay') !== 'false'

/** For a place with an order of its own: these types come first, the others follow as everywhere. */
export const startingWith = <Type extends { code: PayTypeCode }>(first: PayTypeCode[], types: readonly Type[]) => [
  ...first.flatMap(code => types.filter(type => type.code === code)),
  ...types.filter(({ code }) => !first.includes(code))
]

/** Where goods are paid: at a table, as a sale at the desk, at the counter. */
export type CheckoutPlace = 'room' | 'sale' | 'counter'

/** What a cashier chooses from at a checkout. */
export const payButtons = payTypes.filter(type => 'tip' in type)

/** The same at the counter, where no gift balance pays. */
export const counterButtons = startingWith(
  [0, 8],
  payButtons.filter(({ code }) => code !== 10)
).map(type => ({ ...type, tip: type.code === 2 ? '请输入微信金额' : type.tip }))

/** What can be prepaid. There the codes travel as texts. */
export const prepaidTypes = startingWith([2, 3], money).map(({ code, label }) => ({
  code: String(code),
  label: code === 2 ? '微信支付' : label
}))

/** What a member's card can be recharged with. */
export const rechargeTypes = payTypes
  .filter(type => 'recharge' in type && type.code !== 5)
  .map(type => ({ ...type, tip: type.code === 3 ? '请输入支付宝金额' : type.tip }))

export { shiftTypes } from '../../../contract'
