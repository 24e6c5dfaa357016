import { nextTick } from 'vue'
import { topDialog } from '../../core/topDialog'

/**
 * A field marked "autofocus" takes the cursor from the dialog around it, so that one can type at once: before the next
 * key, which may be on its way.
 */
export async function takeCursor(dialog: Element | null | undefined) {
  // the kit sets it on the dialog itself first
  await nextTick()
  await nextTick()
  dialog?.querySelector<HTMLElement>('[autofocus]')?.focus()
}

/**
 * Puts a lost cursor into the box that says what is missing there, else back into the one from which a button has taken
 * it, else to the button. It never leaves an open dialog: the next key would work on the page behind.
 */
export function putBack(button: HTMLElement, from: EventTarget | null) {
  const dialog = button.closest<HTMLElement>('[role=dialog]')
  if (dialog?.closest('[class*=fade-leave]')) return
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

/** The kit's dialogs take the cursor when they open, and put it back when they go: whoever writes elsewhere keeps it. */
export function leaveCursor(event: Event) {
  const at = document.activeElement
  const isWriting = at?.matches('input, textarea, [contenteditable=true]')
  if (isWriting && !(event.currentTarget as Element).contains(at)) event.preventDefault()
}

/** A cursor whose place has gone stays in the dialog on top: the next key would work on the page behind. */
export function keepCursor(place?: HTMLElement | null) {
  for (const next of [place, topDialog()?.querySelector<HTMLElement>('[tabindex]')])
    if (document.activeElement === document.body) next?.focus()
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
