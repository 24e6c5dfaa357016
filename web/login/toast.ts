type Kind = 'success' | 'warning' | 'error'

/** Toasts come with their own code, which a usable login page does not wait for. */
export const loadToasts = () => import('../core/say')

export async function toast(kind: Kind, text: string) {
  // without a network there may be none; what went wrong stands under the fields as well
  const toasts = await loadToasts().catch(() => undefined)
  toasts?.say[kind](text)
}

export async function forgetErrors() {
  const toasts = await loadToasts().catch(() => undefined)
  toasts?.say.forgetErrors()
}
