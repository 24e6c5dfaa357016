import { onScopeDispose } from 'vue'
import { pressKey } from './pressKey'

/*
 * Whoever has pressed "充值" types the amount, whether or not its box is there yet. Digits that find no box wait for the
 * next one that takes the cursor by itself: all of them or none, as half an amount looks like a whole one.
 */

/** A longer run that comes as fast as this (ms a key) is a scanner's. */
const LONGEST = 7
const SCAN = 35
/** Nobody waits longer for a box. */
const PATIENCE = 20_000

let typed: { key: string; at: number }[] = []
export const forgetTyped = () => void (typed = [])

/** What takes the keys that are pressed. */
export const isTextBox = (element: Element | null) =>
  element?.matches('textarea, [contenteditable=true], input:not([type=radio], [type=checkbox])')

function gather({ key, timeStamp: at, ctrlKey, altKey, metaKey }: KeyboardEvent) {
  if (ctrlKey || altKey || metaKey || ['Shift', 'CapsLock', 'NumLock'].includes(key)) return
  const isCharacter = key.length === 1 && key !== ' '
  if (isTextBox(document.activeElement) || !(isCharacter || key === 'Backspace')) forgetTyped()
  else if (isCharacter) typed.push({ key: key === '。' ? '.' : key, at })
  else typed.pop()
}

function arrive({ target, timeStamp: now }: FocusEvent) {
  if (!(target instanceof HTMLInputElement)) return
  const keys = typed
  forgetTyped()
  const [first, last] = [keys[0], keys.at(-1)]
  if (!first || !last || !target.autofocus || target.disabled || now - last.at > PATIENCE) return
  if (keys.some(({ key }) => !/[\d.]/.test(key))) return
  if (keys.length > LONGEST && (last.at - first.at) / keys.length < SCAN) return
  for (const { key } of keys) pressKey(target, key)
}

/** Keeps them as long as whoever calls it is shown. */
export function catchTypedAhead() {
  // before a cover takes the keys
  addEventListener('keydown', gather, true)
  addEventListener('pointerdown', forgetTyped, true)
  document.addEventListener('focusin', arrive)
  onScopeDispose(() => {
    removeEventListener('keydown', gather, true)
    removeEventListener('pointerdown', forgetTyped, true)
    document.removeEventListener('focusin', arrive)
  })
}
