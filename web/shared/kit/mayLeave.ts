import { ask } from '../../core/say'
import { holdsRefused } from '../form/refusedBox'

/** Whether closing loses what somebody has entered, also what was refused. */
export const holdsEntered = (entered: boolean | undefined, body: Element | null | undefined) =>
  !!entered || (entered === false && holdsRefused(body?.closest('[role=dialog]')))

let answer: Promise<unknown> = Promise.resolve()
/** Comes once nobody is asked any more whether to close something. */
export const answered = () => answer

/** Before it closes, they are asked. */
export async function mayLeave(entered: boolean | undefined, body: Element | null | undefined) {
  if (!holdsEntered(entered, body)) return true
  const asked = ask('输入的内容还没有保存，确定要关闭吗？', '提示', { type: 'warning', cancel: '继续编辑' })
  answer = asked
  return asked
}
