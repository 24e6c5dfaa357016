/** Fields and marks that do something of their own with the Enter key. */
const busyWithIt = 'button, a, textarea, [aria-expanded=true], [role=dialog], .el-popper, .el-pagination'

/** Whether a key press is an Enter that may run the query: none that ends a word being composed, none for a dialog. */
export function isQueryKey(event: KeyboardEvent): boolean {
  if (event.key !== 'Enter' || event.isComposing || event.keyCode === 229 || event.defaultPrevented) return false
  const at = event.target instanceof Element ? event.target : undefined
  if (at?.closest(busyWithIt)) return false
  // a dialog may have lost the cursor
  return ![...document.querySelectorAll('[aria-modal=true]')].some(box => box.checkVisibility())
}
