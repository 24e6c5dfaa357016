import { onScopeDispose } from 'vue'
import { say } from './say'

/*
 * A scanner that types like a keyboard types wherever the cursor stands. It is told from a person by its speed: its keys
 * come a few milliseconds apart, and nobody types four in a row that fast. What may take its codes says so with
 * `data-scan`. Everywhere else they never become an amount, a number or a password, not even for a moment, and the Enter
 * behind them presses nothing; a field of plain text gets the text alone.
 */

/** The longest time between two keys of a scanner, in milliseconds. */
const GAP = 50
/** So many characters that fast are a scan; with an Enter right behind them, fewer. */
const SCAN = 6
const SCAN_WITH_ENTER = 4
/** A scanner may falter for so long, most of all before the Enter behind a code. */
const REST = 200

declare module '@vue/runtime-dom' {
  interface HTMLAttributes {
    /** The field takes what a scanner types. */
    'data-scan'?: boolean
  }
}

/** What is typed stands here; a choice takes no text. */
const isField = (target: EventTarget | null): target is HTMLInputElement | HTMLTextAreaElement =>
  (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) &&
  !target.readOnly &&
  !['radio', 'checkbox'].includes(target.type)
const takesFigures = (target: EventTarget | null): target is HTMLInputElement | HTMLTextAreaElement =>
  isField(target) && (['decimal', 'numeric'].includes(target.inputMode) || ['number', 'password'].includes(target.type))
const takesCodes = (target: EventTarget | null) => target instanceof Element && target.closest('[data-scan]') !== null

const modifiers = ['Shift', 'Control', 'Alt', 'Meta', 'CapsLock', 'NumLock']

/** Characters that have come one right after the other. */
let run = 0
let last = -Infinity
/** This run was kept out, or has arrived where it belongs: nothing of it presses or writes any more. */
let isOver = false
/** What was typed into a field of figures and waits for the next key to tell who types. */
let waiting = ''
let timer: ReturnType<typeof setTimeout> | undefined
/** What stood in the field before the first of these keys. */
let before: { field: HTMLInputElement | HTMLTextAreaElement; text: string } | undefined

/** A person has typed it: it goes into the field as if it had not waited. */
function release() {
  clearTimeout(timer)
  const typed = waiting
  waiting = ''
  // the one way of writing that an undo, a selection and a longest length know of
  if (typed && takesFigures(document.activeElement)) document.execCommand('insertText', false, typed)
}

/** The cursor goes elsewhere by itself: what was typed stays where it was typed. */
function leave({ target }: Event) {
  if (!waiting || !takesFigures(target)) return
  clearTimeout(timer)
  const { value, selectionStart, selectionEnd } = target
  target.value = value.slice(0, selectionStart ?? undefined) + waiting + value.slice(selectionEnd ?? value.length)
  waiting = ''
  target.dispatchEvent(new InputEvent('input', { bubbles: true }))
}

function wait(key: string) {
  waiting += key
  clearTimeout(timer)
  // in a step of its own: on a busy page the next key may be here already and not told yet
  timer = setTimeout(() => (timer = setTimeout(release)), GAP)
}

function swallow(event: KeyboardEvent) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

function keepOut(event: KeyboardEvent) {
  swallow(event)
  waiting = ''
  // the scanner has faltered, and what came before that was taken for a person's
  if (before && before.field === event.target && before.field.value !== before.text) {
    before.field.select()
    document.execCommand(before.text ? 'insertText' : 'delete', false, before.text)
  }
  if (!isOver) say.warning('这里不能扫码，扫到的内容没有录入')
  isOver = true
}

function press(event: KeyboardEvent) {
  const { key, target } = event
  if (modifiers.includes(key)) return
  const passed = event.timeStamp - last
  last = event.timeStamp
  const isCharacter = key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey
  if (event.repeat || passed > (run < SCAN ? GAP : REST)) {
    release()
    run = 0
    isOver = false
  }
  if (passed > REST) before = isField(target) ? { field: target, text: target.value } : undefined
  if (isCharacter) run++

  if (takesCodes(target)) {
    isOver = key === 'Enter' && run >= SCAN_WITH_ENTER
    return
  }
  const isText = isField(target) && !takesFigures(target)
  if (isCharacter) {
    if (isOver || (run >= SCAN && !isText)) return keepOut(event)
    // a blank inside a code would press the button under the cursor
    if (key === ' ' && run > 1 && !isField(target)) return swallow(event)
    if (!takesFigures(target) || event.isComposing || event.repeat) return
    event.preventDefault()
    return wait(key)
  }
  if ((key === 'Enter' || key === 'Tab') && run >= SCAN_WITH_ENTER) return isText ? swallow(event) : keepOut(event)
  // what was typed counts before the key that follows it
  release()
}

/** Watches as long as whoever calls it is shown: the login page takes what a password manager types. */
export function watchKeys() {
  // behind the window's own listeners: a covered screen takes no keys at all
  document.addEventListener('keydown', press, true)
  // the cursor is about to go elsewhere
  document.addEventListener('pointerdown', release, true)
  // a field tells of its change before it tells that the cursor has gone
  for (const name of ['change', 'focusout']) document.addEventListener(name, leave, true)
  onScopeDispose(() => {
    document.removeEventListener('keydown', press, true)
    document.removeEventListener('pointerdown', release, true)
    for (const name of ['change', 'focusout']) document.removeEventListener(name, leave, true)
  })
}
