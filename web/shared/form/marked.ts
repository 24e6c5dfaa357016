import type { Directive } from 'vue'

const marking = new WeakSet<Element>()

interface Kind {
  /** Enter asks by what stands there, and what is typed next is another question. */
  isSearch?: boolean
  /** No finger puts a cursor between its digits: each touch marks the whole. */
  isFigure?: boolean
}

function mark(root: HTMLElement, { isSearch, isFigure }: Kind = {}) {
  const input = root.querySelector('input')
  if (!input || marking.has(input)) return
  marking.add(input)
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
  if (isSearch)
    input.addEventListener('keydown', ({ key, isComposing }) => {
      if (key !== 'Enter' || isComposing) return
      input.select()
      isAtWork = false
    })
  let isTouch = false
  root.addEventListener('pointerdown', ({ pointerType }) => (isTouch = pointerType === 'touch'))
  root.addEventListener('mousedown', event => {
    const setsCursor = hasCursor() && isAtWork && event.target === input && !(isFigure && isTouch)
    if (event.button || input.disabled || setsCursor) return
    if ((event.target as Element).closest('button, .el-input__clear, .el-input__password')) return
    // the kit would take the cursor away first, and the browser would set it into the text
    event.preventDefault()
    input.focus()
    input.select()
    isAtWork = true
  })
}

/** Sets the cursor into a box: what is typed next takes the place of what stands there. */
export function enterBox(box: HTMLElement) {
  if (box instanceof HTMLInputElement) box.select()
  box.focus()
}

/**
 * Whoever comes to a filled box finds the old value marked, so that the new one takes its place: by a press, also
 * beside the text, by Tab or by `autofocus`. The next press sets the cursor, unless that would stand before the whole
 * text: there nobody goes on. In a larger part `within` says where the box stands.
 */
export const vMarked: Directive<HTMLElement, { within?: string; isFigure?: boolean } | undefined> = {
  mounted(element, { value: { within, isFigure } = {} }) {
    const root = within ? element.querySelector<HTMLElement>(within) : element
    if (root) mark(root, { isFigure })
  }
}

/** The same for all boxes that a list or a report is searched by, also for those that come later. */
export const vMarkedSearch: Directive<HTMLElement> = {
  mounted(element) {
    // whichever tells first that somebody comes to a box: the box itself hears of it after that
    for (const name of ['mousedown', 'focus'])
      element.addEventListener(
        name,
        ({ target }) => {
          // dates mark themselves
          const box = (target as Element).closest<HTMLElement>('.el-input:not(.el-date-editor)')
          if (box) mark(box, { isSearch: true })
        },
        true
      )
  }
}
