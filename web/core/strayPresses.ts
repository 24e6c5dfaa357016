import { onScopeDispose } from 'vue'

/*
 * A press that comes too quickly to be meant: the second one of a double press, when the first has brought something else
 * under the finger, an impatient one just when a slow answer does so, and the Enter key that is still down when a question
 * opens. None of them presses what stands there now.
 */

/** What a press hits as a whole, however its inside is drawn anew. */
const whole =
  'button, a, input, label, td, li, [role=button], [role=switch], [role=tab], [role=option], [role=menuitem]'

function hitBy(target: Element) {
  const hit = target.closest(whole) ?? target
  // the browser passes the press on to the box of the label
  return (hit instanceof HTMLLabelElement && hit.control) || hit
}

/** What the first press of a row of quick ones has hit. */
let meant: Element | undefined

function swallow(event: Event) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** A finger hides what comes under it: nobody means what has not been there for so long (ms). */
const SEEN = 500
/** A finger may wait as long as this for what its press brings (ms). */
const WAITING = 10_000
/** Where a finger has pressed last, what lies there now, and since when. */
let under: { x: number; y: number; hit?: Element; since: number } | undefined
let watching: ReturnType<typeof setInterval> | undefined

function note(hit: Element | undefined) {
  if (under && hit !== under.hit) Object.assign(under, { hit, since: performance.now() })
}

function leave() {
  clearInterval(watching)
  under = undefined
}

/** Follows what comes under the finger after its press. */
function follow(x: number, y: number, hit: Element) {
  clearInterval(watching)
  if (!under || Math.hypot(x - under.x, y - under.y) > 24) under = { x, y, hit, since: -Infinity }
  const end = performance.now() + WAITING
  watching = setInterval(() => {
    const target = document.elementFromPoint(x, y)
    note(target ? hitBy(target) : undefined)
    if (performance.now() > end) leave()
  }, 100)
}

function press(event: MouseEvent) {
  // keys and code press with a count of 0
  if (!event.detail) return
  const hit = hitBy(event.target as Element)
  if ((event as PointerEvent).pointerType === 'touch') {
    follow(event.clientX, event.clientY, hit)
    note(hit)
    if (event.timeStamp - under!.since < SEEN) swallow(event)
  } else if (event.detail === 1) meant = hit
  else if (hit !== meant) swallow(event)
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
    leave()
    document.removeEventListener('click', press, true)
    document.removeEventListener('keydown', hold, true)
  })
}
