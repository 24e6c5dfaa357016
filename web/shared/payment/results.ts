import { h, render } from 'vue'
import { progress } from '../../core/progress'
import ResultDialog from './ResultDialog.vue'

const place = document.createElement('div')
let shown = 0
let isFailure = false
let settled = 0

/** Which customer has paid last: that one's change may still have to be handed over. */
export const lastSettled = () => settled

/** Only the last result is shown: the next guest may have paid already. */
function show(props: InstanceType<typeof ResultDialog>['$props']) {
  const key = ++shown
  isFailure = props.failed === true
  if (!isFailure) settled++
  render(h(ResultDialog, { ...props, key, onDone: () => key === shown && render(null, place) }), place)
}

/** The next customer has paid, and nothing has to be told: what was shown to the one before goes. */
export function endResult() {
  settled++
  if (!isFailure) render(null, place)
}

/** Tells that a bill is settled, with the money taken. Goes by itself, but for the change. */
export const showSuccess = (
  amount: number | string,
  { title = '结账成功', text = '顾客付款成功，账单可查看消费详情', change = 0 } = {}
) =>
  show({
    title,
    caption: '收款金额',
    amount: `￥${typeof amount === 'number' ? amount.toFixed(2) : amount}`,
    change,
    text,
    closeAfter: 3000
  })

/** The same for a free or hung bill, which nobody has paid, or not all of it. */
export const showClosed = (how: string, change: number) =>
  show({ title: '结账成功', amount: how, change, text: '账单可查看消费详情', closeAfter: 3000 })

/**
 * Tells why a press has taken no money, or saved none: over a dialog a notice would fold away. It counts as an error that
 * was told, so that the next press isn't locked.
 */
export function showFailure(reason: string, title = '支付失败') {
  progress.errors++
  show({ title, text: reason, failed: true })
}

/** Tells that customers can't pay by their phone in this shop. */
export const tellNoMerchantAccount = () => void showFailure('暂未开通线上支付,开通线上支付扫码收付款。', '消息')
