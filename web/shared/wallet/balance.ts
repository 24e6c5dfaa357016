import { reactive } from 'vue'
import type { Envelope } from '../../../contract'
import { accepted } from '../../core/accepted'
import { newest } from '../../core/newest'
import { say } from '../../core/say'

export interface Balance {
  /** Nothing before the first answer: an unknown balance is no empty one. */
  money?: number
  hasFailed: boolean
  /** Whether it was read. */
  read: () => Promise<boolean>
}

/** What the wallet holds; each page that shows it has a request of its own. */
export function useBalance(ask: () => Promise<Envelope<{ Table: { ShareMoney: number }[] }>>): Balance {
  const request = newest(ask)
  const balance = reactive<Balance>({
    hasFailed: false,
    async read() {
      const answer = await accepted(request())
      const money = Number(answer?.result?.Table?.[0]?.ShareMoney)
      const isRead = !isNaN(money)
      balance.hasFailed = !isRead
      if (isRead) balance.money = money
      else if (answer) say.error('余额没有加载出来')
      return isRead
    }
  })
  return balance
}
