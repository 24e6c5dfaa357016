/** "-1" while no payment type is chosen. */
export interface Prepaid {
  paytype: string
  payvalue: number | ''
  /** 1 paid in, -1 given back. */
  dire: 1 | -1
}

/** What keeps an amount from being recorded, or nothing. Nobody gets back more than was prepaid. */
export function fault({ paytype, payvalue, dire }: Prepaid, prepaid: number) {
  if (paytype === '-1') return '请选择付款方式'
  if (!payvalue) return { box: '金额', text: '请输入付款金额' }
  if (dire === -1 && payvalue > prepaid) return { box: '金额', text: '退回金额不能超过已经预付的金额' }
}
