import DetailTab from './DetailTab.vue'
import IncomeTab from './IncomeTab.vue'
import WithdrawalsTab from './WithdrawalsTab.vue'

/** The lists of the wallet's records. */
export const recordsTabs = { 收支明细: DetailTab, 提现记录: WithdrawalsTab, 收入记录: IncomeTab }
export type RecordsTab = keyof typeof recordsTabs
