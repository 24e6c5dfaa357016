import { firstText } from '../../core/accepted'
import { covered } from '../../core/covered'
import type { Dialogs } from '../../core/dialogs'
import { offer } from '../../core/page'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { provideMemory } from './memory'
import PayCodeDialog from './PayCodeDialog.vue'
import RecordsDialog from './records/RecordsDialog.vue'
import type { RecordsTab } from './records/tabs'
import TopUpDialog from './TopUpDialog.vue'
import WithdrawalDialog from './WithdrawalDialog.vue'

/** Which balance is topped up: that of shared devices, or that of shared goods. */
const topUps = [
  'RechargeShareMoney/ScanningShareDeviceRecharge',
  'RechargeShareMoney/ScanningShareGoodRecharge'
] as const

const payCode = 'wallet-pay-code'

/**
 * The wallet's dialogs, for a page that shows its balance. The page says how the balance is read again: after a
 * withdrawal, and when the server tells that a top-up was paid.
 */
export function useWallet(dialogs: Dialogs, reloadBalance: () => void) {
  provideMemory()
  const closePayCode = () => dialogs.closeAbout(payCode)
  offer({ closePayCode, reloadBalance })

  async function topUp(kind: 0 | 1 = 0) {
    const amount = await dialogs.open(TopUpDialog)
    if (!amount) return
    const answer = await covered(() => post(topUps[kind], { total_amount: amount })).catch(say.failure)
    if (!answer) return
    const text = answer.code === '1' && firstText(answer.result)
    if (!text) return say.error('支付异常')
    await dialogs.open(PayCodeDialog, { text, amount }, payCode)
    // it may have been paid although nobody was told
    reloadBalance()
  }

  return {
    topUp,
    withdraw: (balance: number) => dialogs.open(WithdrawalDialog, { balance, onTried: reloadBalance }),
    /** One list of the wallet's records, or several as tabs. */
    showRecords: (...tabs: RecordsTab[]) => dialogs.open(RecordsDialog, { tabs })
  }
}
