import { nextTick, onScopeDispose } from 'vue'
import { typedDate, type TypedParts } from '../../core/dates'
import { say } from '../../core/say'

/*
 * What the kit makes of a typed date is a guess: "1-5" becomes a day in 2001, February 30 one in March, and a time
 * without seconds is lost. So the boxes of its calendars are read here first: the kit gets a date as it is written, or
 * the one that stood there before.
 */

const examples: Record<TypedParts, string> = {
  year: '2027',
  month: '2027-01',
  date: '2027-01-05',
  time: '18:30',
  datetime: '2027-01-05 18:30'
}

/** Date and time have boxes of their own in an open calendar. */
const inCalendar = '.el-date-picker__editor-wrap'

function partsOf(box: HTMLInputElement): TypedParts | undefined {
  const wrap = box.closest(inCalendar)
  if (wrap) return wrap.previousElementSibling?.matches(inCalendar) ? 'time' : 'date'
  const kind = /el-date-editor--(year|month|datetime|date|time)(?= |range|$)/.exec(
    box.closest('.el-date-editor')?.className ?? ''
  )
  return kind?.[1] as TypedParts | undefined
}

/** The box that is being typed into, and what stood there before. */
let typing: { box: HTMLInputElement; before: string } | undefined
let isMending = false

function put(box: HTMLInputElement, text: string) {
  if (box.value === text) return
  isMending = true
  box.value = text
  box.dispatchEvent(new InputEvent('input', { bubbles: true }))
  isMending = false
}

/** Whether what was typed can stay; if not, it is said. */
function isRead(box: HTMLInputElement) {
  if (typing?.box !== box || !box.value.trim()) return true
  const parts = partsOf(box)!
  const read = typedDate(box.value, parts)
  if (read) put(box, read)
  else say.error(`“${box.value}”不是有效的${parts === 'time' ? '时间' : '日期'}，请这样填写：${examples[parts]}`)
  return !!read
}

async function press(event: KeyboardEvent) {
  const box = event.target
  if (isMending || event.key !== 'Enter' || event.isComposing || !(box instanceof HTMLInputElement) || !partsOf(box))
    return
  if (!isRead(box)) {
    event.preventDefault()
    return event.stopPropagation()
  }
  typing = undefined
  if (box.closest(inCalendar)) return
  // the kit keeps this key to itself, and opens a closed calendar by it: it learns first what was typed, then the list
  // hears of the key. All of it before the next key, which may be on its way
  event.stopPropagation()
  const { key, code } = event
  const isOpen = box.closest('[aria-expanded=true]') !== null
  isMending = true
  box.dispatchEvent(isOpen ? new KeyboardEvent('keydown', { key, code, cancelable: true }) : new Event('change'))
  isMending = false
  await nextTick()
  enter({ target: box })
  box.closest('.el-date-editor')?.dispatchEvent(new KeyboardEvent('keydown', { key, code, bubbles: true }))
}

function leave({ target }: Event) {
  if (typing?.box !== target) return
  const { box, before } = typing
  // whoever presses a day in the calendar has thought better of it
  if (document.querySelector('.el-picker-panel:active') || !isRead(box)) put(box, before)
  typing = undefined
}

function type({ target }: Event) {
  if (isMending || !(target instanceof HTMLInputElement) || !partsOf(target)) return
  if (typing?.box !== target) typing = { box: target, before: known.get(target) ?? '' }
}

/** What stood in a box when the cursor came. */
const known = new WeakMap<EventTarget, string>()

/** The old date is marked, so that a new one takes its place. */
function enter({ target }: Pick<Event, 'target'>) {
  if (!(target instanceof HTMLInputElement) || !partsOf(target) || typing?.box === target) return
  known.set(target, target.value)
  target.select()
}

/** A press would set the cursor into the old date once the button is up again. */
function pressBox(event: MouseEvent) {
  const { target, button } = event
  if (button || !(target instanceof HTMLInputElement) || target.disabled) return
  if (!partsOf(target) || typing?.box === target) return
  event.preventDefault()
  target.focus()
  enter(event)
}

/** Reads typed dates as long as whoever calls it is shown. */
export function readDates() {
  const listeners = { focusin: enter, mousedown: pressBox, input: type, keydown: press, change: leave, focusout: leave }
  for (const [name, listener] of Object.entries(listeners))
    document.addEventListener(name, listener as EventListener, true)
  onScopeDispose(() => {
    for (const [name, listener] of Object.entries(listeners))
      document.removeEventListener(name, listener as EventListener, true)
  })
}
