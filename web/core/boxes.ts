import { ElButton, ElMessageBox } from 'element-plus'
import { h } from 'vue'
import './boxes.css'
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

/** The kit's box has two buttons: a third answer stands below the question. */
const withOther = (text: string, other: string, onClick: () => void) => () =>
  h('div', [h('p', text), h(ElButton, { class: 'other-answer', onClick }, () => other)])

export function showQuestion(text: string, title: string, { other, ...options }: BoxOptions & { other?: string }) {
  let press = () => {}
  const otherPressed = new Promise<'other'>(resolve => (press = () => resolve('other')))
  // it never answers once it was closed from outside
  void otherPressed.then(() => ElMessageBox.close())
  const message = other ? withOther(text, other, () => press()) : text
  return Promise.race([
    ElMessageBox.confirm(message, title, { ...shared(options), cancelButtonText: options.cancel ?? '取消' }).then(
      () => true,
      () => false
    ),
    otherPressed,
    wentBack()
  ])
}

export const showText = (text: string, title: string, options: BoxOptions) =>
  ElMessageBox.alert(text, title, { ...shared(options), showClose: false, closeOnHashChange: false }).then(() => {})
