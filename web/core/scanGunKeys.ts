import { onScopeDispose } from 'vue'
import { say } from './say'

/*
 * A scanner that types like a keyboard types wherever the cursor stands. It is told from a person by its speed: its keys
 * come a few milliseconds apart, and nobody types four in a row that fast. What may take its codes says so with
 * `data-scan`: there a code takes the place of what stood in the field. Everywhere else codes never become an amount, a
 * number or a password, not even for a moment, and the Enter behind them presses nothing; a field of plain text gets the
 * text alone.
 */

/** The longest time between two keys of a scanner, in milliseconds. */
const GAP = 50
/** No hand goes on like that for so many characters. */
const LONG = 10
/** Of fewer a quick one rolls some into one another: those of a scanner come that fast on average. */
const PACE = 20
/** So many are a scan then; with an Enter right behind them, fewer. */
const SCAN = 6
const SCAN_WITH_ENTER = 4
/** A scanner may falter for so long, most of all before the Enter behind a code. */
const REST = 200
/** After so long another code begins in the same field, where no Enter has ended the one before. */
const PAUSE = 1000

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
  isField(target) &&
  (['decimal', 'numeric', 'tel'].includes(target.inputMode) || ['number', 'password'].includes(target.type))
const takesCodes = (target: EventTarget | null): target is HTMLInputElement | HTMLTextAreaElement =>
  isField(target) && target.closest('[data-scan]') !== null

const modifiers = ['Shift', 'Control', 'Alt', 'Meta', 'CapsLock', 'NumLock']

/** Characters that have come one right after the other, and when the first and the last key of them came. */
let run = 0
let first = 0
let last = -Infinity
/** They come from a scanner. */
let isScan = false
/** This run was kept out, or has arrived where it belongs: nothing of it presses or writes any more. */
let isOver = false
/** What was typed into a field of figures and waits for the next key to tell who types. */
let waiting = ''
let timer: ReturnType<typeof setTimeout> | undefined
/** What stood in the field before a scanner may have begun. */
let before: { field: HTMLInputElement | HTMLTextAreaElement; text: string } | undefined
/** Somebody has typed since the last rest: what falters is no scanner. */
let isByHand = false
/** What may be a code so far, and where it is typed. */
let code = ''
let place: Element | null = null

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

/** In the place of everything that stands there. */
function write(field: HTMLInputElement | HTMLTextAreaElement, text: string) {
  if (field.value === text) return
  field.select()
  document.execCommand(text ? 'insertText' : 'delete', false, text)
}

function keepOut(event: KeyboardEvent) {
  swallow(event)
  waiting = ''
  // the scanner has faltered, and what came before that was taken for a person's
  if (before && before.field === document.activeElement) write(before.field, before.text)
  if (!isOver) say.warning('这里不能扫码，扫到的内容没有录入')
  isOver = true
}

function press(event: KeyboardEvent) {
  const { key } = event
  if (modifiers.includes(key)) return
  // the page may just have moved the cursor to where codes belong
  const target = document.activeElement
  const passed = event.timeStamp - last
  last = event.timeStamp
  const isCharacter = key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey
  if (event.repeat || passed > (isScan ? REST : GAP)) {
    release()
    isByHand = passed <= REST && (isByHand || run < 2)
    if (isByHand || passed > REST) before = isField(target) ? { field: target, text: target.value } : undefined
    run = 0
    first = last
    isOver = isScan = false
  }
  if (passed > PAUSE || target !== place) code = ''
  place = target
  const isEnd = key === 'Enter' || key === 'Tab'
  if (isCharacter) run++
  const isFast = last - first <= PACE * (isEnd ? run : run - 1)
  if (!isScan && (run >= LONG || (isFast && run >= (isEnd ? SCAN_WITH_ENTER : SCAN)))) {
    isScan = true
    if (takesCodes(target)) write(target, code)
  }
  code = isCharacter ? code + key : ''

  if (takesCodes(target)) {
    isOver = key === 'Enter' && isScan
    return
  }
  const isText = isField(target) && !takesFigures(target)
  if (isCharacter) {
    if (isOver || (isScan && !isText)) return keepOut(event)
    // a blank inside a code would press the button under the cursor
    if (key === ' ' && run > 1 && !isField(target)) return swallow(event)
    if (!takesFigures(target) || event.isComposing || event.repeat) return
    event.preventDefault()
    return wait(key)
  }
  if (isEnd && isScan) return isText ? swallow(event) : keepOut(event)
  // what was typed counts before the key that follows it
  release()
}

/** The cursor is about to go elsewhere, and what comes next is no part of a code. */
function point() {
  release()
  last = -Infinity
}

/** Watches as long as whoever calls it is shown: the login page takes what a password manager types. */
export function watchKeys() {
  // behind the window's own listeners: a covered screen takes no keys at all
  document.addEventListener('keydown', press, true)
  document.addEventListener('pointerdown', point, true)
  // a field tells of its change before it tells that the cursor has gone
  for (const name of ['change', 'focusout']) document.addEventListener(name, leave, true)
  onScopeDispose(() => {
    document.removeEventListener('keydown', press, true)
    document.removeEventListener('pointerdown', point, true)
    for (const name of ['change', 'focusout']) document.removeEventListener(name, leave, true)
  })
}
