import { onScopeDispose } from 'vue'

/** The box that is typed into comes back into sight: a keyboard on the screen takes the lower part of the window. */
function show() {
  const box = document.activeElement
  if (box?.matches('input, textarea, [contenteditable=true]')) box.scrollIntoView({ block: 'nearest' })
}

/** Watches as long as whoever calls it is shown. */
export function keepBoxInSight() {
  addEventListener('resize', show)
  onScopeDispose(() => removeEventListener('resize', show))
}
