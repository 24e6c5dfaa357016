import { onActivated, onDeactivated, onMounted, onUnmounted, type Ref } from 'vue'
import { topDialog } from '../../core/topDialog'
import { mayGoOn } from '../form/refusedBox'

/** Fields and marks that do something of their own with the Enter key. */
const busyWithIt = 'button, a, textarea, [aria-expanded=true], .el-popper, .el-pagination'

/**
 * Whether a key press is an Enter that may run the query: none that ends a word being composed, none for a dialog that
 * lies over the filters.
 */
function isQueryKey(event: KeyboardEvent, filters: Element | null): boolean {
  if (event.key !== 'Enter' || event.isComposing || event.keyCode === 229 || event.defaultPrevented) return false
  const at = event.target instanceof Element ? event.target : undefined
  if (at?.closest(busyWithIt)) return false
  const top = topDialog()
  return !top || top.contains(filters)
}

/**
 * Runs the query by Enter, in the filters or wherever `isHere` allows it, while the page is shown. Gives what the button
 * beside them calls: neither asks while a filter holds what can't be asked by.
 */
export function useQueryKey(
  ask: () => unknown,
  filters: Readonly<Ref<Element | null>>,
  isHere = (target: Node) => filters.value?.contains(target)
) {
  async function query() {
    if (filters.value && (await mayGoOn(filters.value))) await ask()
  }
  const press = (event: KeyboardEvent) => {
    if (isHere(event.target as Node) && isQueryKey(event, filters.value)) void query()
  }
  const listen = () => addEventListener('keydown', press)
  const rest = () => removeEventListener('keydown', press)
  onMounted(listen)
  onActivated(listen)
  onDeactivated(rest)
  onUnmounted(rest)
  return query
}
