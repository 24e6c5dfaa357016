import type { Component } from 'vue'
import { say } from '../core/say'

/** A dialog that is loaded when it is first opened; nothing, once said, when it can't be had. */
export const fetched = <Dialog extends Component>(dialog: () => Promise<{ default: Dialog }>) =>
  dialog().then(
    ({ default: found }) => found,
    () => void say.error('设置没有打开，请检查网络后再试')
  )
