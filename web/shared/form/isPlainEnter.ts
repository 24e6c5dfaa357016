/** Boxes that do something of their own with the Enter key: they pick, add, search or open. */
const own = 'textarea, button, a, .el-select, .el-cascader, .el-date-editor, [role=combobox], [aria-expanded=true]'

/** An Enter in a box of one line that nobody else has taken, and that ends no word that is being composed. */
export function isPlainEnter(event: KeyboardEvent) {
  const { target, defaultPrevented, isComposing, keyCode, repeat } = event
  if (defaultPrevented || isComposing || keyCode === 229 || repeat) return false
  return target instanceof HTMLInputElement && !['radio', 'checkbox'].includes(target.type) && !target.closest(own)
}
