import { unlessOne } from '../../core/accepted'
import type { Answered } from '../../core/accepted'

/** Why a sale was not saved; only a status of 1 says that it was. */
export function refused(answer: Answered) {
  const reason = unlessOne('')(answer)
  return reason && `下单失败：${reason}`.replace(/：$/, '')
}
