import { onActivated, onDeactivated, onMounted, onUnmounted } from 'vue'

/** Fields and marks that do something of their own with the Enter key. */
const busyWithIt = 'button, a, textarea, [aria-expanded=true], [role=dialog], .el-popper, .el-pagination'

/** Whether a key press is an Enter that may run the query: none that ends a word being composed, none for a dialog. */
function isQueryKey(event: KeyboardEvent): boolean {
  if (event.key !== 'Enter' || event.isComposing || event.keyCode === 229 || event.defaultPrevented) return false
  const at = event.target instanceof Element ? event.target : undefined
  if (at?.closest(busyWithIt)) return false
  // a dialog may have lost the cursor
  return ![...document.querySelectorAll('[aria-modal=true]')].some(box => box.checkVisibility())
}

/** Runs the query by Enter, wherever `isHere` allows it, while the page is shown. */
export function useQueryKey(query: () => unknown, isHere: (target: Node) => boolean | undefined) {
  const press = (event: KeyboardEvent) => {
    if (isHere(event.target as Node) && isQueryKey(event)) void query()
  }
  const listen = () => addEventListener('keydown', press)
  const rest = () => removeEventListener('keydown', press)
  onMounted(listen)
  onActivated(listen)
  onDeactivated(rest)
  onUnmounted(rest)
}
