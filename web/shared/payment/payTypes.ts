import type { PayTypeCode } from '../../../contract'

/** The payment types that a cashier chooses from, in the order of their buttons. */
export const payButtons: { code: PayTypeCode; label: string; tip: string }[] = [
  { code: 0, label: '现金', tip: '请输入现金' },
  { code: 2, label: '微信', tip: '请输入微信支付金额' },
  { code: 3, label: '支付宝', tip: '请输入支付宝支付金额' },
  { code: 1, label: 'pos刷卡', tip: '请输入POS刷卡金额' },
  { code: 5, label: '其它', tip: '请输入其它金额' },
  { code: 8, label: '会员余额', tip: '请输入余额' },
  { code: 10, label: '会员赠送余额', tip: '请输入赠送余额' }
]
/** Paid with a code on the customer's phone. */
export const isWallet = (code: PayTypeCode): code is 2 | 3 => code === 2 || code === 3
/** What the success dialog counts as money taken. */
export const takenNames = ['现金', '支付宝', '其它', '微信', 'POS刷卡']
export const payName = (code: PayTypeCode) => payButtons.find(button => button.code === code)?.label ?? ''
