import { ElMessageBox, ElNotification } from 'element-plus'
import type { BoxOptions, Notice } from './say'

const shared = ({ button = '确定', type }: BoxOptions) => ({
  type,
  confirmButtonText: button,
  // a press beside the box is an accident at a screen for fingers
  closeOnClickModal: false
})

export const showQuestion = (text: string, title: string, options: BoxOptions) =>
  ElMessageBox.confirm(text, title, { ...shared(options), cancelButtonText: options.cancel ?? '取消' }).then(
    () => true,
    () => false
  )

export const showText = (text: string, title: string, options: BoxOptions) =>
  ElMessageBox.alert(text, title, shared(options)).then(
    () => {},
    () => {}
  )

export function showNotice({ onClick, duration = 4500, ...notice }: Notice, onClose: () => void) {
  const shown = ElNotification({
    ...notice,
    duration,
    onClose,
    customClass: onClick && 'is-link',
    onClick:
      onClick &&
      (() => {
        shown.close()
        onClick()
      })
  })
  return shown
}
