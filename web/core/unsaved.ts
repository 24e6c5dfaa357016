import { shallowReactive } from 'vue'

/** The forms that stand on pages: each says whether something is typed there that is not saved. */
const forms = shallowReactive(new Set<() => boolean>())

/** Called by such a form: whoever would lose what is typed there is asked first. What it gives ends that. */
export function guardTyped(isEntered: () => boolean) {
  forms.add(isEntered)
  return () => void forms.delete(isEntered)
}

export const isUnsaved = () => [...forms].some(isEntered => isEntered())

/** Before a page, or a sheet on it, makes room for another one. */
export async function mayLeavePage() {
  if (!isUnsaved()) return true
  // the browser's way back would take the question away that it has raised itself
  await new Promise(resolve => setTimeout(resolve))
  const { ask } = await import('./say')
  return ask('输入的内容还没有保存，确定要离开吗？', '提示', { type: 'warning', button: '离开', cancel: '继续编辑' })
}
