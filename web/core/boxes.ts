import { ElMessageBox } from 'element-plus'
import type { BoxOptions } from './say'

const shared = ({ button = '确定', type }: BoxOptions) => ({
  type,
  confirmButtonText: button,
  // a press beside the box is an accident at a screen for fingers
  closeOnClickModal: false
})

/** When the user goes back, the kit takes an open question away and never answers it. */
const wentBack = () =>
  new Promise<false>(resolve => addEventListener('hashchange', () => resolve(false), { once: true }))

export const showQuestion = (text: string, title: string, options: BoxOptions) =>
  Promise.race([
    ElMessageBox.confirm(text, title, { ...shared(options), cancelButtonText: options.cancel ?? '取消' }).then(
      () => true,
      () => false
    ),
    wentBack()
  ])

export const showText = (text: string, title: string, options: BoxOptions) =>
  ElMessageBox.alert(text, title, { ...shared(options), showClose: false, closeOnHashChange: false }).then(() => {})
