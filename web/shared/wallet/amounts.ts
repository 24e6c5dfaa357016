import { toFixedall } from '../../core/money'
import { limitNumberdayu } from '../../core/text'

/** The amount that a text begins with, to the cent; nothing when there is none. */
export function amountIn(text: string): number | undefined {
  const amount = toFixedall(Number.parseFloat(text))
  return Number.isFinite(amount) ? amount : undefined
}

/** A card's number as it stands on the card, in groups of four. */
export const grouped = (text: string) =>
  limitNumberdayu(text)
    .replace(/(\d{4})(?=\d)/g, '$1 ')
    .slice(0, 23)

/** What keeps a withdrawal from being asked for. */
export function withdrawalFault(form: { card: number | ''; code: string; amount: number | '' }, balance: number) {
  if (!form.card) return '请选择提现银行!'
  if (!form.code.trim()) return '验证码不能为空!'
  if (!(balance > 0) || !(Number(form.amount) > 0)) return '无可提现金额!'
}
