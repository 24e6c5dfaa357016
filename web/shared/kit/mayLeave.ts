import { ask } from '../../core/say'
import { holdsRefused } from '../form/refusedBox'

/** Before something closes that holds what somebody has entered, also what was refused: they are asked first. */
export async function mayLeave(entered: boolean | undefined, body: Element | null | undefined) {
  const isAsked = entered || (entered === false && holdsRefused(body?.closest('[role=dialog]')))
  return !isAsked || ask('输入的内容还没有保存，确定要关闭吗？', '提示', { type: 'warning', cancel: '继续编辑' })
}
