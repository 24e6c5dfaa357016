/** What keeps a withdrawal from being asked for. */
export function withdrawalFault(form: { card: number | ''; code: string; amount: number | '' }, balance: number) {
  if (!form.card) return '请选择提现银行!'
  if (!form.code.trim()) return '验证码不能为空!'
  if (!(balance > 0) || !(Number(form.amount) > 0)) return '无可提现金额!'
}
