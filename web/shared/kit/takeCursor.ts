import { nextTick } from 'vue'
import { offer } from '../../core/strayPresses'
import { isLeaving, topDialog } from '../../core/topDialog'
import { enterBox } from '../form/marked'

const isOnTop = (dialog: Element) => topDialog()?.contains(dialog) ?? false

/** What one types into, or opens with a key. */
export const boxes =
  'input:not([type=radio], [type=checkbox], [type=file], [readonly]:not([role=combobox])), textarea, [contenteditable=true]'

/** Where the work in a dialog begins: in what is marked "autofocus", else in its first box, else on its main button. */
function startOf(dialog: Element) {
  const marked = dialog.querySelector<HTMLElement>('[autofocus]')
  if (marked) return marked
  const box = [...dialog.querySelectorAll<HTMLElement>(boxes)].find(
    each => !each.matches(':disabled, .el-pagination *') && each.checkVisibility()
  )
  return box ?? dialog.querySelector<HTMLElement>('.main-button:enabled')
}

/**
 * The cursor of a dialog, from its opening on: it begins where the work does, so that one can type at once, before the
 * next key, which may be on its way. What comes later (a record, the next step) is begun in the same way, and so is the
 * dialog itself when the row has gone in which the cursor was. A cursor that a hand has put elsewhere stays.
 */
export async function takeCursor(dialog: HTMLElement | null | undefined) {
  if (!dialog) return
  /** Where the kit sets it first: on the dialog itself, or in a drawer, which takes no cursor, on a mark at its start. */
  const rest = dialog.querySelector<HTMLElement>('.el-drawer__sr-focus') ?? dialog
  let begun: HTMLElement | null = null
  let last: Element = rest

  /** What closes now, the menu that has opened it or another dialog, fetches the cursor back to the page behind. */
  async function keep({ target }: FocusEvent) {
    if (!dialog!.isConnected) return document.removeEventListener('focusin', keep)
    const next = target as Element
    if (dialog!.contains(next)) return void (last = next)
    await nextTick()
    if (next.closest('.el-popper') || !isOnTop(dialog!) || isLeaving(dialog!)) return
    for (const place of [last, rest]) if (document.activeElement === next) (place as HTMLElement).focus()
  }
  document.addEventListener('focusin', keep)

  function begin(isLater = false) {
    const at = document.activeElement
    const isLost = at === document.body && !last.isConnected
    // the step has gone that this button has ended
    const isNext = begun?.isConnected === false && at?.matches('.main-button')
    const rests = at === document.body || at === rest || isNext || (at === begun && !at?.matches(boxes))
    if (!rests || isLeaving(dialog!) || (at === document.body && !isOnTop(dialog!))) return
    const next = startOf(dialog!)
    if (!next || (next === begun && !isLost)) return
    // it may be on its way from one box to the next
    if (at === document.body && !isLater) return void setTimeout(begin, 0, true)
    if (next.matches(boxes)) enterBox(next)
    else offer(next)
    if (document.activeElement === next) begun = next
    else if (isLost) rest.focus()
  }
  // the kit sets it there first
  await nextTick()
  await nextTick()
  begin()
  const watching = new MutationObserver(() => begin())
  watching.observe(dialog, { childList: true, subtree: true, attributeFilter: ['disabled'] })
}

/**
 * Puts a lost cursor into the box that says what is missing there, else back into the one from which a button has taken
 * it, else to the button. It never leaves an open dialog: the next key would work on the page behind.
 */
export function putBack(button: HTMLElement, from: EventTarget | null) {
  const dialog = button.closest<HTMLElement>('[role=dialog]')
  if (dialog && isLeaving(dialog)) return
  const isBox = from instanceof HTMLElement && from.matches('input, textarea, [contenteditable=true]')
  const missing = dialog?.querySelector<HTMLElement>('.el-form-item.is-error :is(input, textarea)')
  if (document.activeElement !== button && document.activeElement !== document.body) return
  for (const place of [missing, isBox && from, button, dialog, dialog?.querySelector<HTMLElement>('[tabindex]')]) {
    if (!place) continue
    place.focus()
    // a button that rests doesn't take it
    if (document.activeElement === place) return
  }
}

/**
 * The kit's dialogs take the cursor when they open, and put it back when they go: whoever writes elsewhere keeps it, and
 * one that goes from under another gives nothing to the page behind.
 */
export function leaveCursor(event: Event) {
  const dialog = event.currentTarget as Element
  const at = document.activeElement
  const isWriting = at?.matches('input, textarea, [contenteditable=true]')
  const top = topDialog()
  const isUnder = top && dialog.compareDocumentPosition(top) & Node.DOCUMENT_POSITION_FOLLOWING
  if (isUnder || (isWriting && !dialog.contains(at))) event.preventDefault()
}

/** A cursor whose place has gone stays in the dialog on top: the next key would work on the page behind. */
export function keepCursor(place?: HTMLElement | null) {
  const dialog = topDialog()?.querySelector<HTMLElement>('[tabindex]')
  if (document.activeElement === document.body) dialog?.focus()
  const at = document.activeElement
  if (at === document.body || (at === dialog && dialog?.contains(place ?? null))) place?.focus()
}

let last: HTMLElement | undefined
/** What has opened the dialog that is being made: one that follows another at once was opened where that one was. */
export function openerNow() {
  const pressed = document.activeElement
  if (pressed === document.body) return last
  // a menu goes with its press: what has opened it stays
  const menu = pressed?.closest('[role=menu]')
  const opener = menu ? document.getElementById(menu.getAttribute('aria-labelledby') ?? '') : pressed
  return opener instanceof HTMLElement ? opener : undefined
}

/** A dialog goes, and the cursor back to where it was opened, unless what `follows` has taken it. */
export function goBack(opener: HTMLElement | undefined, follows: () => unknown) {
  last = opener
  follows()
  setTimeout(() => {
    last = undefined
    keepCursor(opener)
  })
}
