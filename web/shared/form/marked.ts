import type { Directive } from 'vue'

/**
 * Whoever comes to a filled box finds the old value marked, so that the new one takes its place: by a press, also
 * beside the text, by Tab or by `autofocus`. The next press sets the cursor, unless that would stand before the whole
 * text: there nobody goes on. In a larger part its value says where the box stands.
 */
export const vMarked: Directive<HTMLElement, string | undefined> = {
  mounted(element, { value: place }) {
    const root = place ? element.querySelector<HTMLElement>(place) : element
    const input = root?.querySelector('input')
    if (!root || !input) return
    const hasCursor = () => document.activeElement === input
    let within = false
    /** Somebody has pressed or typed here since: the next press sets the cursor. */
    let isAtWork = false
    input.addEventListener('focus', () => {
      if (!within) input.select()
      within = true
    })
    input.addEventListener('input', () => (isAtWork = true))
    input.addEventListener('blur', () => {
      // a window that is left and comes back finds its cursor where it was
      within = hasCursor()
      isAtWork &&= within
    })
    input.addEventListener('click', () => input.selectionEnd || input.select())
    root.addEventListener('mousedown', event => {
      if (event.button || input.disabled || (hasCursor() && isAtWork && event.target === input)) return
      if ((event.target as Element).closest('button, .el-input__clear, .el-input__password')) return
      // the kit would take the cursor away first, and the browser would set it into the text
      event.preventDefault()
      input.focus()
      input.select()
      isAtWork = true
    })
  }
}
