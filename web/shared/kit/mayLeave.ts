import { ask } from '../../core/say'

/** Before something closes that holds what somebody has entered: they are asked first. */
export const mayLeave = async (entered?: boolean) =>
  !entered || ask('输入的内容还没有保存，确定要关闭吗？', '提示', { type: 'warning', cancel: '继续编辑' })
