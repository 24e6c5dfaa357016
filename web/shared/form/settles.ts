import type { Directive } from 'vue'
import { markFault } from './refusedBox'

/**
 * The kit's choices forget what was typed as soon as the cursor has gone. This one takes it over before: gives why it
 * can't, or nothing.
 */
export const vSettles: Directive<HTMLElement, (typed: string) => string | undefined> = {
  mounted(element, { value: take }) {
    const input = element.querySelector('input')!
    function settle() {
      const fault = input.value.trim() ? take(input.value.trim()) : undefined
      if (fault) markFault(input, fault)
    }
    const rest = () => document.removeEventListener('mousedown', press, true)
    function press({ target }: MouseEvent) {
      const at = target as Element
      // what has gone with its cursor has said nothing
      if (!element.isConnected) rest()
      else if (!element.contains(at) && !at.closest('.el-popper')) settle()
    }
    element.addEventListener('focusin', () => {
      markFault(input)
      document.addEventListener('mousedown', press, true)
    })
    element.addEventListener('focusout', rest)
    element.addEventListener('keydown', ({ key }) => key === 'Tab' && settle(), true)
  }
}
