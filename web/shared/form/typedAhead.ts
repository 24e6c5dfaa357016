import { onScopeDispose } from 'vue'
import { isScanned, waitsForMore } from '../../core/scanGunKeys'
import { pressKey } from './pressKey'

/*
 * Whoever has pressed "充值" types the amount, whether or not its box is there yet. Digits that find no box wait for the
 * next one that takes the cursor by itself: all of them or none, as half an amount looks like a whole one. A box that
 * rests in the middle of an amount gets the rest of it. A scanner's codes are no digits of anybody (`scanGunKeys.ts`).
 */

/** Nobody waits longer for a box. */
const PATIENCE = 20_000

let typed: { key: string; at: number }[] = []
/** What was typed last into a box, as long as no press and no other key has ended that. */
let writing: { box: HTMLInputElement; text: string } | undefined
/** The same once the box has lost the cursor in the middle of it, as its form rests. */
let begun: typeof writing
export const begunBox = () => begun?.box

function forgetTyped() {
  typed = []
  writing = begun = undefined
}

/** What takes the keys that are pressed. */
export const isTextBox = (element: Element | null) =>
  element?.matches('textarea, [contenteditable=true], input:not([type=radio], [type=checkbox])')

function gather({ key, timeStamp: at, ctrlKey, altKey, metaKey }: KeyboardEvent) {
  if (ctrlKey || altKey || metaKey || ['Shift', 'CapsLock', 'NumLock'].includes(key)) return
  if (isScanned()) typed = []
  const isCharacter = key.length === 1 && key !== ' '
  if (isTextBox(document.activeElement) || !(isCharacter || key === 'Backspace')) forgetTyped()
  else if (isCharacter) typed.push({ key: key === '。' ? '.' : key, at })
  else if (!typed.pop() && begun) begun.text = begun.text.slice(0, -1)
}

function write({ target }: Event) {
  if (target instanceof HTMLInputElement && isTextBox(target)) writing = { box: target, text: target.value }
}

function leave({ target }: FocusEvent) {
  if (writing?.box === target && writing.box.closest('[inert]')) begun = writing
}

function arrive({ target, timeStamp: now }: FocusEvent) {
  if (!(target instanceof HTMLInputElement)) return
  const [keys, before] = [isScanned() ? [] : typed, begun]
  forgetTyped()
  if (target.disabled || (before ? before.box !== target : !target.autofocus)) return
  const last = keys.at(-1)
  if (last && (now - last.at > PATIENCE || keys.some(({ key }) => !/[\d.]/.test(key)))) return
  if (before) {
    target.select()
    pressKey(target, before.text)
  } else if (last && waitsForMore(keys.map(({ key }) => key).join(''))) return
  for (const { key } of keys) pressKey(target, key)
}

/** Keeps them as long as whoever calls it is shown. */
export function catchTypedAhead() {
  // before a cover takes the keys
  addEventListener('keydown', gather, true)
  addEventListener('pointerdown', forgetTyped, true)
  document.addEventListener('input', write)
  document.addEventListener('focusout', leave)
  document.addEventListener('focusin', arrive)
  onScopeDispose(() => {
    removeEventListener('keydown', gather, true)
    removeEventListener('pointerdown', forgetTyped, true)
    document.removeEventListener('input', write)
    document.removeEventListener('focusout', leave)
    document.removeEventListener('focusin', arrive)
  })
}
