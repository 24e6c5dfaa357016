/**
 * Whether a box of figures in the same dialog or page holds what is no figure for it ("2.5" pieces). It gets the cursor:
 * nothing is sent without what was typed there.
 */
export function refusedBox(from: Element) {
  const box = (from.closest('[role=dialog]') ?? document).querySelector<HTMLInputElement>('input[aria-invalid=true]')
  box?.focus()
  return !!box
}
