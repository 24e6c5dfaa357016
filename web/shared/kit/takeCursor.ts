/**
 * A field marked "autofocus" takes the cursor from the dialog around it, so that one can type at once. Whoever has set
 * the cursor into a field by then keeps it, and a dialog that is closing takes nothing.
 */
export const takeCursor = (dialog: Element | null | undefined) =>
  setTimeout(() => {
    if (!dialog || dialog.closest('[class*=-leave-active]') || dialog.querySelector('input:focus, textarea:focus'))
      return
    dialog.querySelector<HTMLElement>('[autofocus]')?.focus()
  })
