// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { effectScope } from 'vue'
import { watchKeys } from '../../core/scanGunKeys'
import { catchTypedAhead } from './typedAhead'

// The scope is never stopped, so the listeners and what they have gathered last through all the
// tests below.
effectScope().run(() => {
  watchKeys()
  catchTypedAhead()
})
beforeEach(() => {
  document.body.innerHTML = '<input id="amount" inputmode="decimal" autofocus><input id="other">'
  // A press makes forgetTyped drop what the last test has left.
  document.dispatchEvent(new Event('pointerdown'))
})

/** Keys with so many milliseconds between them. */
function type(keys: string[], gap: number) {
  for (const [index, key] of keys.entries()) {
    const event = new KeyboardEvent('keydown', { key, bubbles: true })
    // timeStamp can't be assigned, so it is defined anew. The last key lies one gap back: three
    // keys at 100 ms lie 300, 200 and 100 ms back, and a gap of 30 000 ms is beyond PATIENCE.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() - gap * (keys.length - index) })
    document.body.dispatchEvent(event)
  }
}

// A letter spoils all the digits until it is taken back, while Enter or a blank only drops those
// before it. “15⌫600” loses its 5 and leaves 1600; “other” has no autofocus and gets nothing.
it.each([
  ['150', 100, 'amount', '150'],
  ['12。5', 100, 'amount', '12.5'],
  ['13800138000', 100, 'amount', '13800138000'],
  ['6901234567892', 5, 'amount', ''],
  ['690123', 5, 'amount', ''],
  ['150', 100, 'other', ''],
  ['15⌫600', 100, 'amount', '1600'],
  ['15a0', 100, 'amount', ''],
  ['15a⌫0', 100, 'amount', '150'],
  ['7↵15', 100, 'amount', '15'],
  ['7 15', 100, 'amount', '15'],
  ['150', 30_000, 'amount', '']
])('%s, %i ms a key, stands in the box “%s” as “%s” once that takes the cursor', (keys, gap, id, text) => {
  const named: Record<string, string> = { '⌫': 'Backspace', '↵': 'Enter' }
  type(
    [...keys].map(key => named[key] ?? key),
    gap
  )
  const box = document.getElementById(id) as HTMLInputElement
  box.focus()
  expect(box.value).toBe(text)
})

it('a press begins anew', () => {
  type(['1', '5'], 100)
  document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  const box = document.getElementById('amount') as HTMLInputElement
  box.focus()
  expect(box.value).toBe('')
})

// “⌫5” finds no waiting digit to take back, so it shortens 12 to 1 and then adds 5. Where another
// box takes the cursor, both the old text and the new digits are dropped.
it.each([
  ['amount', 'amount', '50', '1250'],
  ['amount', 'amount', '⌫5', '15'],
  ['amount', 'amount', '', '12'],
  ['other', 'other', '50', '1250'],
  ['other', 'amount', '50', '']
])('“12” in the box “%s”, which rests then; in “%s” “%s” makes it “%s”', (first, next, keys, text) => {
  const [box, then] = [first, next].map(id => document.getElementById(id) as HTMLInputElement)
  box!.focus()
  box!.value = '12'
  box!.dispatchEvent(new Event('input', { bubbles: true }))
  // Only a box that loses the cursor inside something inert counts as resting, and leave() looks
  // for that during the blur.
  document.body.inert = true
  box!.blur()
  document.body.inert = false
  // as it is shown once it is left
  box!.value = '0'
  type(
    [...keys].map(key => (key === '⌫' ? 'Backspace' : key)),
    100
  )
  then!.focus()
  expect(then!.value).toBe(text)
})

it('a box that was left by hand stays as it is', () => {
  const box = document.getElementById('amount') as HTMLInputElement
  box.focus()
  box.value = '12'
  box.dispatchEvent(new Event('input', { bubbles: true }))
  box.blur()
  box.value = '0'
  box.focus()
  expect(box.value).toBe('0')
})
