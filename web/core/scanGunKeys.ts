import { onScopeDispose } from 'vue'
import { isCovered } from './covered'
import { say } from './say'
import { topDialog } from './topDialog'

/*
 * A scanner that types like a keyboard types wherever the cursor stands. It is told from a person by its speed: its keys
 * come a few milliseconds apart, and nobody types four in a row that fast. What may take its codes says so with
 * `data-scan`: there a code takes the place of what stood in the field. A page that lives on codes takes all others with
 * `takeScans()`, wherever the cursor stands. Everywhere else codes never become an amount, a number or a password, not
 * even for a moment, and the Enter behind them presses nothing; a field of plain text gets the text alone.
 *
 * Whoever has pressed "+添加商品" scans at once, whether or not the field is there yet. A code that has begun elsewhere is
 * gathered to its end, and goes whole to the field where the cursor is by then, or to the next one that takes it.
 */

/** The longest time between two keys of a scanner, in milliseconds. */
const GAP = 50
/** No hand goes on like that for so many characters. */
const LONG = 8
/** Of fewer a quick one rolls some into one another: those of a scanner come that fast on average. */
const PACE = 20
/** So many are a scan then; with an Enter right behind them, fewer. */
const SCAN = 6
const SCAN_WITH_ENTER = 4
/** So long is each of two codes that no Enter parts: half of a payment code is shorter. */
const WHOLE = 10
/** A scanner may falter for so long, most of all before the Enter behind a code. */
const REST = 200
/** A code is whole after so long, where no Enter has ended it. */
const SILENCE = 500
/** After so long another code begins in the same field, whoever has typed the one before. */
const PAUSE = 1000
/** So long a code waits for a field that is on its way. */
const PATIENCE = 2000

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
/** In a choice or a date a code would only be looked for. */
const takesText = (target: EventTarget | null) =>
  isField(target) && !target.closest('[role=combobox]') && !takesFigures(target)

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
/** What stood in the fields before a scanner may have begun: in several, where the page has moved the cursor since. */
let before: { field: HTMLInputElement | HTMLTextAreaElement; text: string }[] = []
/** It has begun outside of the field where the cursor is now. */
let isAhead = false
/** Somebody has typed since the last rest: what falters is no scanner. */
let isByHand = false
/** What may be a code so far, and where it is typed. */
let code = ''
/** How long it was when its scanner rested last. */
let rested = 0
let place: Element | null = null

interface Taker {
  /** Where a person types codes: while that rests, no code is taken. */
  field: () => HTMLInputElement | null | undefined
  take: (code: string) => unknown
}
let taker: Taker | undefined
/** What has come since `before`. */
let arrived = ''
/** As much of a code as the page is to get, or a field that was not there when it began. */
let gathered = ''
let end: ReturnType<typeof setTimeout> | undefined
/** Whole codes that no field has taken yet. */
let early: { code: string; isEntered: boolean }[] = []
let given: ReturnType<typeof setTimeout> | undefined

/** As long as whoever calls it is shown, it gets every code that belongs neither to a field nor to an open dialog. */
export function takeScans(field: Taker['field'], take: Taker['take']) {
  const own = (taker = { field, take })
  onScopeDispose(() => taker === own && (taker = undefined))
}

const refuse = () => say.warning('这里不能扫码，扫到的内容没有录入')

function goesToPage() {
  const field = taker?.field()
  return !!field && !field.closest('[inert]') && !topDialog() && !isCovered()
}

/** Where no Enter parts them, two codes are told from one that has faltered by their length: it is the same. */
const parted = (codes: string) =>
  rested >= WHOLE && codes.length === 2 * rested ? [codes.slice(0, rested), codes.slice(rested)] : [codes]

function handOver(isEntered = false) {
  clearTimeout(end)
  const codes = parted(gathered)
  gathered = arrived = code = ''
  if (!codes[0]) return
  if (goesToPage()) for (const each of codes) taker!.take(each.trim())
  else if (!isAhead) refuse()
  else {
    early.push(...codes.map(each => ({ code: each, isEntered })))
    clearTimeout(given)
    given = setTimeout(giveUp, PATIENCE)
    giveEarly()
  }
}

function giveUp() {
  clearTimeout(given)
  if (early.length) refuse()
  early = []
}

/**
 * To the field that has the cursor: one for codes takes all of them, with their Enter, one of plain text a single one. On
 * a page that lives on codes they count like any others: left in its box, they would give way to the next one.
 */
function giveEarly() {
  const field = document.activeElement
  if (!early.length || !isField(field) || isCovered() || field.closest('[inert]')) return
  const codes = early
  const isEmpty = !field.value
  // what stands there now is to stay
  before = []
  if (field === taker?.field()) {
    early = []
    for (const each of codes) taker.take(each.code.trim())
  } else if (takesCodes(field)) {
    early = []
    for (const each of codes) {
      write(field, each.code)
      if (each.isEntered) enter(field)
    }
  } else if (isEmpty && codes.length === 1 && takesText(field)) {
    early = []
    write(field, codes[0]!.code)
  }
  giveUp()
}

/** The key behind a code that was early. */
let late: KeyboardEvent | undefined
function enter(field: HTMLInputElement | HTMLTextAreaElement) {
  late = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })
  // what the key does by itself
  if (field.dispatchEvent(late)) field.form?.requestSubmit()
}

/** For a field that takes no keys any more: what was typed stays where it was typed. */
function put(field: HTMLInputElement | HTMLTextAreaElement, typed: string) {
  const { value, selectionStart, selectionEnd } = field
  field.value = value.slice(0, selectionStart ?? undefined) + typed + value.slice(selectionEnd ?? value.length)
  field.dispatchEvent(new InputEvent('input', { bubbles: true }))
}

/** A person has typed it: it goes into the field as if it had not waited. */
function release() {
  clearTimeout(timer)
  const typed = waiting
  waiting = ''
  const field = document.activeElement
  if (!typed || !takesFigures(field)) return
  // its form has just begun to rest, and the cursor is about to go
  if (field.closest('[inert]')) put(field, typed)
  // the one way of writing that an undo, a selection and a longest length know of
  else document.execCommand('insertText', false, typed)
}

/** The cursor goes elsewhere by itself. */
function leave({ target }: Event) {
  if (!waiting || !takesFigures(target)) return
  clearTimeout(timer)
  const typed = waiting
  waiting = ''
  put(target, typed)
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

/** Nothing of a code stays where it was typed before it was known for one. */
function takeOut(event: KeyboardEvent) {
  swallow(event)
  waiting = ''
  for (const { field, text } of before) {
    if (field === document.activeElement) write(field, text)
    else if (field.value !== text) {
      field.value = text
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  }
}

function gather(event: KeyboardEvent, passed: number) {
  takeOut(event)
  if (event.key.length > 1) return handOver(event.key === 'Enter')
  if (passed > GAP) rested = gathered.length
  gathered += event.key
  clearTimeout(end)
  // in a step of its own, as above
  end = setTimeout(() => (end = setTimeout(handOver)), SILENCE)
}

/** A field has room for one code. */
function keepLast(field: HTMLInputElement | HTMLTextAreaElement) {
  const [, next] = parted(code)
  if (next && field === document.activeElement) write(field, (code = next))
}

function keepOut(event: KeyboardEvent) {
  takeOut(event)
  if (!isOver) refuse()
  isOver = true
}

function press(event: KeyboardEvent) {
  const { key, bubbles } = event
  // what the page tells a calendar bubbles nowhere: taken for a key, it would part a code on a busy computer
  if (modifiers.includes(key) || event === late || !bubbles) return
  // the page may just have moved the cursor to where codes belong
  const target = isCovered() ? null : document.activeElement
  const passed = event.timeStamp - last
  last = event.timeStamp
  const isCharacter = key.length === 1 && !event.ctrlKey && !event.altKey && !event.metaKey
  const isEnd = key === 'Enter' || key === 'Tab'
  if (gathered && (isCharacter || isEnd)) return gather(event, passed)
  // what was typed into one field is no part of what comes in the next
  const isLeft = target !== place && isField(place)
  if (passed > (isLeft ? REST : isAhead && !isField(place) ? PATIENCE : PAUSE)) code = ''
  place = target
  if (!code && isCharacter) isAhead = !target?.matches('input, textarea')
  if (event.repeat || passed > (isScan ? REST : GAP)) {
    release()
    isByHand = passed <= REST && (isByHand || run < 2)
    if (isByHand || passed > REST) {
      if (!code || !isAhead) before = isField(target) ? [{ field: target, text: target.value }] : []
      arrived = ''
    }
    run = 0
    first = last
    isOver = isScan = false
  }
  if (isCharacter && passed > GAP) rested = code.length
  if (isCharacter) run++
  const isFast = last - first <= PACE * (isEnd ? run : run - 1)
  if (!isScan && (run >= LONG || (isFast && run >= (isEnd ? SCAN_WITH_ENTER : SCAN)))) {
    isScan = true
    if (takesCodes(target) && !isAhead) write(target, code)
    // all that was typed there is a code, however its scanner has faltered
    if (target && target === taker?.field() && !isAhead) {
      before = [{ field: taker.field()!, text: '' }]
      arrived = code
    }
  }
  if (isScan && takesCodes(target) && !isAhead) {
    clearTimeout(end)
    if (isEnd) keepLast(target)
    else end = setTimeout(keepLast, SILENCE, target)
  }
  const head = code
  code = isCharacter ? code + key : ''

  const isForPage = !takesCodes(target) && goesToPage()
  if (isScan && (isCharacter || isEnd) && (isAhead || isForPage)) {
    // it was refused where it began
    if (isOver) return takeOut(event)
    gathered = isForPage ? arrived : head
    rested = 0
    return gather(event, 0)
  }
  if (isCharacter) arrived += key
  if (takesCodes(target)) {
    isOver = key === 'Enter' && isScan
    if (isEnd) arrived = ''
    // it stays where it belongs, whatever its scanner sends behind it
    if (isEnd && isScan) before = []
    return
  }
  const isText = takesText(target)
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

/** A cover keeps keys from everything that stands behind it. */
const overhear = (event: KeyboardEvent) => isCovered() && press(event)

/** The page has put the cursor here, perhaps in the middle of a code. */
function arrive({ target, timeStamp }: FocusEvent) {
  if (!isField(target)) return
  if (code && timeStamp - last <= (isAhead ? PAUSE : REST) && before.every(({ field }) => field !== target)) {
    before.push({ field: target, text: target.value })
    isAhead = true
  }
  // it has not quite arrived yet
  if (early.length) setTimeout(giveEarly)
}

/** What was typed last came from a scanner. */
export const isScanned = () => isScan

/** What was typed before its field was there waits like all figures, as long as it may be the head of a code. */
export function waitsForMore(typed: string) {
  const mayBeCode = performance.now() - last <= GAP && takesFigures(document.activeElement)
  if (mayBeCode) wait(typed)
  return mayBeCode
}

/** The cursor is about to go elsewhere, and what comes next is no part of a code. */
function point() {
  if (gathered) handOver()
  giveUp()
  release()
  last = -Infinity
}

/** Watches as long as whoever calls it is shown: the login page takes what a password manager types. */
export function watchKeys() {
  // behind the window's own listeners: a covered screen takes no keys at all
  document.addEventListener('keydown', press, true)
  addEventListener('keydown', overhear, true)
  document.addEventListener('pointerdown', point, true)
  document.addEventListener('focusin', arrive, true)
  // a field tells of its change before it tells that the cursor has gone
  for (const name of ['change', 'focusout']) document.addEventListener(name, leave, true)
  onScopeDispose(() => {
    early = []
    document.removeEventListener('keydown', press, true)
    removeEventListener('keydown', overhear, true)
    document.removeEventListener('pointerdown', point, true)
    document.removeEventListener('focusin', arrive, true)
    for (const name of ['change', 'focusout']) document.removeEventListener(name, leave, true)
  })
}
