/** A field marked "autofocus" takes the cursor from the dialog around it, so that one can type at once. */
export const takeCursor = (dialog: Element | null | undefined) =>
  setTimeout(() => dialog?.querySelector<HTMLElement>('[autofocus]')?.focus())
