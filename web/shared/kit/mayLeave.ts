import { ask } from '../../core/say'
import { holdsRefused } from '../form/refusedBox'

/** Whether closing loses what somebody has entered, also what was refused. */
export const holdsEntered = (entered: boolean | undefined, body: Element | null | undefined) =>
  !!entered || (entered === false && holdsRefused(body?.closest('[role=dialog]')))

/** Before it closes, they are asked. */
export const mayLeave = async (entered: boolean | undefined, body: Element | null | undefined) =>
  !holdsEntered(entered, body) ||
  ask('输入的内容还没有保存，确定要关闭吗？', '提示', { type: 'warning', cancel: '继续编辑' })
