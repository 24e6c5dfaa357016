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
