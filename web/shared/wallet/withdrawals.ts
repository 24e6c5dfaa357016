import type { WithdrawalRecord } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { post } from '../../core/requests'

const rows = 20

/** Every withdrawal of these days, not only those of the first page. */
export async function withdrawalsOf(sdt: string, edt: string): Promise<WithdrawalRecord[]> {
  const all: WithdrawalRecord[] = []
  for (let page = 1; ; page++) {
    const found = await resultOf(post('GysBankTixian/GetShopBankTixianList', { sdt, edt, page, rows }))
    all.push(...(found.rows ?? []))
    if (!found.rows?.length || !(all.length < found.total)) return all
  }
}

/** What keeps a withdrawal from being asked for. */
export function withdrawalFault(form: { card: number | ''; code: string; amount: number | '' }, balance: number) {
  if (!form.card) return { box: '选择银行卡', text: '请选择提现银行!' }
  if (!form.code.trim()) return { box: '验证码', text: '验证码不能为空!' }
  if (!(balance > 0) || !(Number(form.amount) > 0)) return { box: '提现金额', text: '无可提现金额!' }
}
