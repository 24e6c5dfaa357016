import type { Answered } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { unlessOne } from '../../shared/member/outcome'

/** Asks first. Gives something only when the activity is cancelled. */
export const cancelActivity = (send: () => Promise<Answered>, success?: string) =>
  carryOut({ question: '此操作将取消活动, 是否继续?', send, success })

export const deleteActivity = (send: () => Promise<Answered>) =>
  carryOut({
    question: '此操作将删除活动, 是否继续?',
    send,
    refused: answer => (unlessOne('')(answer) === undefined ? undefined : '删除失败！'),
    success: '删除成功！'
  })
