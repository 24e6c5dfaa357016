import type { WalletEntry } from '../../../../contract'
import { summed } from '../../../core/money'

const isLess = ({ title }: Pick<WalletEntry, 'title'>) => title === '提现' || title === '商品'

/** What an entry did to the balance, with its sign. */
export const change = (entry: Pick<WalletEntry, 'title' | 'money'>) => ({
  isLess: isLess(entry),
  text: `${isLess(entry) ? '-' : '+'}${summed(entry.money).toFixed(2)}`
})

/** 同意时间: only withdrawals are ever approved, and a top-up needs no approval. */
export function approval({ title, State, TxTime }: Pick<WalletEntry, 'title' | 'State' | 'TxTime'>): string {
  if (title === '充值') return ''
  if (title !== '提现' || Number(State) === 0) return '审核中'
  return Number(State) === 1 ? (TxTime ?? '') : '已拒绝'
}
