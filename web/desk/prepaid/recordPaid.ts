import type { Ask } from '../../../contract'
import { post, RequestFailure } from '../../core/requests'
import { notice, say } from '../../core/say'

/** Records what the customer has paid already: when the server doesn't take it, somebody has to know. */
export async function recordPaid(ask: Ask<'Tea/AddPrePad'>, log_no: string) {
  const reason = await post('Tea/AddPrePad', ask).then(
    answer => (answer.code === '0' ? String(answer.result || '服务器没有接受') : ''),
    (error: unknown) => {
      if (!(error instanceof RequestFailure)) throw error
      return error.reason || '服务器没有响应'
    }
  )
  if (!reason) return say.success('预付成功')
  notice({
    title: '预付款已收，但没有记入账单',
    message: `已收${ask.payvalue}元，流水号 ${log_no}。${reason}`,
    type: 'error',
    duration: 0,
    held: true
  })
}
