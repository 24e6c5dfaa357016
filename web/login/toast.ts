type Kind = 'success' | 'warning' | 'error'

/** Toasts come with their own code, which a usable login page does not wait for. */
export const loadToasts = () => import('../core/say')

export async function toast(kind: Kind, text: string) {
  const { say } = await loadToasts()
  say[kind](text)
}
