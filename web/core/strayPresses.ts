import { onScopeDispose } from 'vue'
import { uncoveredAt } from './covered'

/*
 * A press that comes too quickly to be meant: the second one of a double press, when the first has brought something else
 * under the finger, an impatient one just when a slow answer does so, and the Enter key that is still down, or pressed once
 * more, when a question opens. None of them presses what stands there now.
 */

/** What a press hits as a whole, however its inside is drawn anew. */
const whole =
  'button, a, input, label, td, li, [role=button], [role=switch], [role=tab], [role=option], [role=menuitem]'

function hitBy(target: Element) {
  const hit = target.closest(whole) ?? target
  // the browser passes the press on to the box of the label
  return (hit instanceof HTMLLabelElement && hit.control) || hit
}

/** What the first press of a row of quick ones has hit, and when. */
let meant: Element | undefined
let begun = 0
/** Where that press was, a finger's too. */
let begunAt: Element | null = null
/** The answer to the first half of a double press may be here before the second, which then means nothing new (ms). */
const DOUBLE = 300
const isSecondHalf = ({ timeStamp }: Event) => begun < uncoveredAt() && timeStamp < uncoveredAt() + DOUBLE

function swallow(event: Event) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** A finger hides what comes under it: nobody means what has not been there for so long (ms). */
const SEEN = 500
/** Somebody waits as long as this for what a press brings (ms). */
const PATIENCE = 10_000
/** Where a finger has pressed last, what lies there now, and since when. */
let under: { x: number; y: number; hit?: Element; since: number } | undefined
let watching: ReturnType<typeof setInterval> | undefined

function at(x: number, y: number) {
  const target = document.elementFromPoint(x, y)
  return target ? hitBy(target) : undefined
}

function look() {
  if (!under) return
  const hit = at(under.x, under.y)
  if (hit !== under.hit) Object.assign(under, { hit, since: performance.now() })
}

/** Also when the finger scrolls: what comes then was fetched by hand. */
function leave() {
  clearInterval(watching)
  under = undefined
}

/** Since when the finger's place has held what this press hits; what comes there next is watched. */
function placeHeldSince(x: number, y: number) {
  look()
  const since = under && Math.hypot(x - under.x, y - under.y) < 24 ? under.since : -Infinity
  leave()
  under = { x, y, hit: at(x, y), since }
  const end = performance.now() + PATIENCE
  watching = setInterval(() => (performance.now() < end ? look() : leave()), 100)
  return since
}

function press(event: MouseEvent) {
  // keys and code press with a count of 0
  if (!event.detail) return
  if (event.detail === 1) {
    begun = event.timeStamp
    begunAt = event.target as Element
  } else if (isSecondHalf(event)) return swallow(event)
  if ((event as PointerEvent).pointerType === 'touch') {
    if (event.timeStamp - placeHeldSince(event.clientX, event.clientY) < SEEN) swallow(event)
    return
  }
  const hit = hitBy(event.target as Element)
  if (event.detail === 1) meant = hit
  else if (hit !== meant) swallow(event)
}

/** Whether a finger comes down on what has only just come there. */
function isUnseen({ timeStamp, clientX, clientY }: MouseEvent) {
  look()
  return !!under && Math.hypot(clientX - under.x, clientY - under.y) < 24 && timeStamp - under.since < SEEN
}

/** The same of a touch that counts at once, before there is a click: also the second one of a double press. */
export const isUnmeant = (touch: PointerEvent) =>
  isUnseen(touch) || (isSecondHalf(touch) && touch.timeStamp - begun < SEEN)

/** The page that a dialog or a drawer dims, and the dialogs themselves. */
const dimmed = '.el-overlay, .el-overlay-dialog, .el-overlay-message-box'
const dialogs = '.el-dialog, .el-drawer, .el-message-box'
/** A second press may come as late as this, and marks no text yet (ms). */
const AGAIN = 1000
const takesCursor = 'a, button, input, textarea, label, [contenteditable=true], [tabindex]'

/** Whether a press hits nothing, and would only take the cursor out of its box: the next key belongs there. */
function isNowhere({ target, timeStamp }: MouseEvent) {
  const at = target as Element
  if (at.matches(dimmed)) return true
  const dialog = at.closest(takesCursor)
  // the second press on what has opened a dialog lands on a bare part of it; any other one there may mark a text
  return timeStamp - begun < AGAIN && dialog?.matches(dialogs) === true && !dialog.contains(begunAt)
}

/** A press takes the cursor along before it counts: one that isn't meant leaves it in the box that has just got it. */
function lower(event: MouseEvent) {
  if (isUnseen(event) || (event.detail > 1 && hitBy(event.target as Element) !== meant)) swallow(event)
  else if (isNowhere(event)) event.preventDefault()
}

const questionOf = (target: EventTarget | null) => (target as Element).closest('.el-message-box')
/** When a question has got the cursor, as it does when it opens, or a button of another dialog. */
let asked = -Infinity
let offered: Element | undefined

/** Sets the cursor on the button that a dialog opens on: nobody means it who has not seen it. */
export function offer(button: HTMLElement) {
  offered = button
  asked = performance.now()
  button.focus()
}

function noteQuestion({ target, relatedTarget, timeStamp }: FocusEvent) {
  const question = questionOf(target)
  if (question && !question.contains(relatedTarget as Element | null)) asked = timeStamp
}

/** Where the key has gone down that is pressed now. */
let entered: EventTarget | null = null

function hold(event: KeyboardEvent) {
  const isWriting = (event.target as HTMLElement).matches('textarea, [contenteditable=true]')
  const isAsked = event.target === offered || questionOf(event.target)
  const isUnread = isAsked && event.timeStamp - asked < SEEN
  entered = event.target
  if (event.key === 'Enter' && (event.repeat || isUnread) && !isWriting) swallow(event)
}

/** An Enter that closes a dialog at once would press the button that has opened it, to which the cursor goes back. */
function end(event: KeyboardEvent) {
  if (event.key === 'Enter' && event.target !== entered) swallow(event)
}

/** Watches as long as whoever calls it is shown. */
export function keepOutStrayPresses() {
  document.addEventListener('mousedown', lower, true)
  document.addEventListener('click', press, true)
  document.addEventListener('pointercancel', leave, true)
  document.addEventListener('focusin', noteQuestion, true)
  document.addEventListener('keydown', hold, true)
  document.addEventListener('keypress', end, true)
  onScopeDispose(() => {
    leave()
    document.removeEventListener('mousedown', lower, true)
    document.removeEventListener('click', press, true)
    document.removeEventListener('pointercancel', leave, true)
    document.removeEventListener('focusin', noteQuestion, true)
    document.removeEventListener('keydown', hold, true)
    document.removeEventListener('keypress', end, true)
  })
}
