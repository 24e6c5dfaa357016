import { nextTick } from 'vue'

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
  const places = [missing, isBox && from, button, dialog, dialog?.querySelector<HTMLElement>('[tabindex]')]
  for (const place of places)
    if (place && [document.body, button].includes(document.activeElement as HTMLElement)) place.focus()
}

/** The kit's dialogs take the cursor when they open, and put it back when they go: whoever writes elsewhere keeps it. */
export function leaveCursor(event: Event) {
  const at = document.activeElement
  const isWriting = at?.matches('input, textarea, [contenteditable=true]')
  if (isWriting && !(event.currentTarget as Element).contains(at)) event.preventDefault()
}
