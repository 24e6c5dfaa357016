import { nextTick, onScopeDispose } from 'vue'
import { addDate, formatDate, readDate, typedDate, type TypedParts } from '../../core/dates'
import { shopNow } from '../../core/shopTime'
import { markFault, tellFault } from './refusedBox'

/*
 * What the kit makes of a typed date is a guess: "1-5" becomes a day in 2001, February 30 one in March, and a time
 * without seconds is lost. So it hears nothing while somebody types into the boxes of its calendars: once they are left
 * it gets a date as it is written. What can't be read stays in its box, refused.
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
/** What chooses another date there. */
const choices = '.el-picker-panel :is(td, .el-picker-panel__shortcut)'

function partsOf(box: HTMLInputElement): TypedParts | undefined {
  const wrap = box.closest(inCalendar)
  if (wrap) return wrap.previousElementSibling?.matches(inCalendar) ? 'time' : 'date'
  const kind = /el-date-editor--(year|month|datetime|date|time)(?= |range|$)/.exec(
    box.closest('.el-date-editor')?.className ?? ''
  )
  return kind?.[1] as TypedParts | undefined
}

const isDateBox = (target: EventTarget | null): target is HTMLInputElement =>
  target instanceof HTMLInputElement && partsOf(target) !== undefined

/** The box that is being typed into. */
let typing: HTMLInputElement | undefined
/** The box whose calendar is open, if any is. */
let owner: HTMLInputElement | undefined
/** What can't be read, and still stands in its box. */
const refused = new WeakMap<HTMLInputElement, string>()
const held = new WeakMap<HTMLInputElement, string>()
let isMending = false

/** The date that a box holds for the kit, whatever is typed there. */
function heldBy(box: HTMLInputElement) {
  if (typing !== box && !refused.has(box)) held.set(box, box.value)
  return held.get(box) ?? ''
}

function send(box: HTMLInputElement, event: Event) {
  isMending = true
  box.dispatchEvent(event)
  isMending = false
}
const key = (name: string) => new KeyboardEvent('keydown', { key: name, code: name, cancelable: true })

/**
 * The kit takes over a date by its change, or by the Enter key that closes the calendar as well. It opens that first, and
 * tells of a change only where it has seen what stood there then.
 */
async function hand(box: HTMLInputElement, text: string, closes: boolean) {
  box.value = text
  send(box, new InputEvent('input', { bubbles: true }))
  await nextTick()
  await nextTick()
  send(box, closes ? key('Enter') : new Event('change', { bubbles: true }))
}

function accept(box: HTMLInputElement) {
  refused.delete(box)
  markFault(box)
}

function refuse(box: HTMLInputElement, text: string, fault: string) {
  box.value = text
  refused.set(box, text)
  markFault(box, fault)
}

const HALF_A_DAY = 12 * 3_600_000

/** Without a day, a time means the one that stands there, else today; late in the evening "0030" is yet to come. */
function read(box: HTMLInputElement, parts: TypedParts) {
  const time = parts === 'datetime' && typedDate(box.value, 'time')
  if (!time) return typedDate(box.value, parts)
  const now = shopNow()
  const day = heldBy(box).slice(0, 10) || formatDate('YYYY-mm-dd', now)
  const isNextDay = box.closest('.to-come') && +now - +readDate(`${day} ${time}`) > HALF_A_DAY
  return `${isNextDay ? addDate(readDate(day), 1) : day} ${time}`
}

/** Takes over what was typed. Gives nothing where it can't be read: that is said. */
function settle(box: HTMLInputElement, closes: boolean) {
  const text = box.value.trim()
  const parts = partsOf(box)!
  const date = text && read(box, parts)
  const before = heldBy(box)
  typing = undefined
  if (date !== undefined) {
    if (!closes || date !== before) return hand(box, date, closes)
    // the kit hears of no change, and would take the key for one that opens the calendar
    box.value = date
    return Promise.resolve()
  }
  const fault = `“${text}”不是有效的${parts === 'time' ? '时间' : '日期'}，请这样填写：${examples[parts]}`
  if (!box.closest(inCalendar) || !owner) refuse(box, text, fault)
  else {
    // its calendar may be about to close
    const [day = '', time = ''] = heldBy(owner).split(' ')
    box.value = before
    refuse(owner, (parts === 'time' ? [day, text] : [text, time]).join(' ').trim(), fault)
  }
}

async function press(event: KeyboardEvent) {
  const box = event.target
  if (isMending || event.key !== 'Enter' || event.isComposing || !isDateBox(box)) return
  forget()
  const isTyped = typing === box
  const isOpen = box.closest('[aria-expanded=true]') !== null
  const taken = isTyped ? settle(box, !box.closest(inCalendar)) : undefined
  if (isTyped ? !taken : refused.has(box)) {
    if (!isTyped) tellFault(box)
    event.preventDefault()
    return event.stopPropagation()
  }
  if (box.closest(inCalendar)) return
  // the kit keeps this key to itself, and opens a closed calendar by it: the list hears of the key once the date is
  // known, and before the next key, which may be on its way
  event.stopPropagation()
  if (!isTyped && isOpen) send(box, key('Enter'))
  await taken
  await nextTick()
  void enter({ target: box })
  const { key: name, code } = event
  box.closest('.el-date-editor')?.dispatchEvent(new KeyboardEvent('keydown', { key: name, code, bubbles: true }))
}

function leave(event: Event) {
  const box = event.target
  if (isMending || !isDateBox(box)) return
  // the kit would put the old date over a refused one
  if (event.type === 'change' && refused.has(box)) return event.stopPropagation()
  if (typing !== box) return
  // whoever chooses a day in the calendar has thought better of what can't be read
  if (document.querySelector(`${choices}:active`) && !read(box, partsOf(box)!)) {
    box.value = heldBy(box)
    typing = undefined
  } else void settle(box, event.type !== 'change' && !box.closest(inCalendar))
  if (event.type === 'change') event.stopPropagation()
}

function type(event: Event) {
  const box = event.target
  if (isMending || !isDateBox(box)) return
  event.stopPropagation()
  if (event.type !== 'input') return
  typing = box
  accept(box)
  // the calendar would lie over what is pressed next
  if (!box.closest(inCalendar)) send(box, key('Escape'))
}

/** What the calendar or the page has put in place of a refused date is none. */
function forget() {
  for (const box of document.querySelectorAll<HTMLInputElement>('.el-date-editor [aria-invalid=true]'))
    if (box.value !== refused.get(box)) accept(box)
}

const note = ({ target }: Event) => isDateBox(target) && heldBy(target)

/** The old date is marked, so that a new one takes its place. */
async function enter({ target: box }: Pick<Event, 'target'>) {
  if (!isDateBox(box) || typing === box) return
  if (!box.closest(inCalendar)) owner = box
  heldBy(box)
  box.select()
  // the press that has left another box may have changed this one
  await nextTick()
  if (document.activeElement === box && typing !== box) box.select()
}

/** A press would set the cursor into the old date once the button is up again. */
function pressBox(event: MouseEvent) {
  const { target, button } = event
  if (button || !isDateBox(target) || target.disabled || typing === target) return
  event.preventDefault()
  target.focus()
  void enter(event)
}

function click(event: MouseEvent) {
  forget()
  void nextTick(forget)
  if (!owner || !refused.has(owner) || !(event.target as Element).closest('.el-picker-panel')) return
  if ((event.target as Element).closest(choices)) {
    owner.value = heldBy(owner)
    return accept(owner)
  }
  if (!(event.target as Element).closest('.el-picker-panel__footer')) return
  event.stopPropagation()
  tellFault(owner)
  send(owner, key('Escape'))
  owner.focus()
}

/** Reads typed dates as long as whoever calls it is shown. */
export function readDates() {
  const listeners = {
    focusin: enter,
    mousedown: pressBox,
    beforeinput: note,
    input: type,
    compositionstart: type,
    compositionend: type,
    keydown: press,
    change: leave,
    focusout: leave,
    click
  }
  for (const [name, listener] of Object.entries(listeners))
    document.addEventListener(name, listener as EventListener, true)
  onScopeDispose(() => {
    for (const [name, listener] of Object.entries(listeners))
      document.removeEventListener(name, listener as EventListener, true)
  })
}
