import { onScopeDispose } from 'vue'

/*
 * A press that comes too quickly to be meant: the second one of a double press, when the first has brought something else
 * under the finger, and the Enter key that is still down when a question opens. Neither presses what stands there now.
 */

/** What a press hits as a whole, however its inside is drawn anew. */
const whole =
  'button, a, input, label, td, li, [role=button], [role=switch], [role=tab], [role=option], [role=menuitem]'

function hitBy({ target }: Event) {
  const hit = (target as Element).closest(whole) ?? (target as Element)
  // the browser passes the press on to the box of the label
  return (hit instanceof HTMLLabelElement && hit.control) || hit
}

/** What the first press of a row of quick ones has hit. */
let meant: Element | undefined

function swallow(event: Event) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

function press(event: MouseEvent) {
  const hit = hitBy(event)
  // keys and code press with a count of 0
  if (event.detail === 1) meant = hit
  else if (event.detail > 1 && hit !== meant) swallow(event)
}

function hold(event: KeyboardEvent) {
  const isWriting = (event.target as HTMLElement).matches('textarea, [contenteditable=true]')
  if (event.key === 'Enter' && event.repeat && !isWriting) swallow(event)
}

/** Watches as long as whoever calls it is shown. */
export function keepOutStrayPresses() {
  document.addEventListener('click', press, true)
  document.addEventListener('keydown', hold, true)
  onScopeDispose(() => {
    document.removeEventListener('click', press, true)
    document.removeEventListener('keydown', hold, true)
  })
}
