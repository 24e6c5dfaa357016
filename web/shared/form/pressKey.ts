/** Does in a box what a key would do there, by the same events: a digit, a point, or '' for the key that takes one back. */
export function pressKey(input: HTMLInputElement, key: string) {
  // the old value is marked then
  if (document.activeElement !== input) input.focus()
  const end = input.selectionEnd ?? input.value.length
  const mark = input.selectionStart ?? end
  const start = key || mark < end ? mark : Math.max(0, end - 1)

  const about = { data: key || null, inputType: key ? 'insertText' : 'deleteContentBackward', bubbles: true }
  input.dispatchEvent(new InputEvent('beforeinput', about))
  input.value = input.value.slice(0, start) + key + input.value.slice(end)
  input.setSelectionRange(start + key.length, start + key.length)
  input.dispatchEvent(new InputEvent('input', about))
}
