/**
 * The kit's choices keep Escape to themselves, also while they have no open list: then it means the dialog around them,
 * which has to hear of it first.
 */
export function takeEscape(event: Event) {
  const isClosed = (event.target as Element).matches('.el-select [role=combobox][aria-expanded=false]')
  if (isClosed) event.stopPropagation()
  return isClosed
}
