import { h, render, type Component } from 'vue'

/**
 * Opens a dialog that belongs to no page, so that a payment can ask from anywhere. Gives its result, or nothing once it
 * was closed or `signal` has let go of it.
 */
export function openAlone<Result>(dialog: Component, props: object, signal?: AbortSignal) {
  const place = document.createElement('div')
  return new Promise<Result | undefined>(resolve => {
    const onDone = (result?: Result) => {
      resolve(result)
      render(null, place)
    }
    if (signal?.aborted) return resolve(undefined)
    signal?.addEventListener('abort', () => onDone(), { once: true })
    render(h(dialog, { ...props, onDone }), place)
  })
}
