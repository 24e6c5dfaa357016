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

/** The kit's dialogs take the cursor when they open, and put it back when they go: whoever writes elsewhere keeps it. */
export function leaveCursor(event: Event) {
  const at = document.activeElement
  const isWriting = at?.matches('input, textarea, [contenteditable=true]')
  if (isWriting && !(event.currentTarget as Element).contains(at)) event.preventDefault()
}
