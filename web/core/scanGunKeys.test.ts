// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { say } from './say'
import { takeScans, watchKeys } from './scanGunKeys'

// Vitest lifts this call above the imports, so the key watcher loads with a silent warning that
// the tests can count.
vi.mock('./say', () => ({ say: { warning: vi.fn() } }))

/**
 * One scope holds the listeners for all tests, and the watcher's own state carries over from one
 * test to the next. Only the last test stops it, so tests added behind that one would run
 * unwatched.
 */
const frame = effectScope()
frame.run(watchKeys)
/**
 * The clock that key events carry. It only goes forward, since the watcher compares each key with
 * the last one, even one from an earlier test.
 */
let time = 0
let pressed = 0

beforeEach(() => {
  vi.useFakeTimers()
  pressed = 0
  // Longer than any pause the watcher knows (2000 ms at most), so the first key of a test starts a
  // new run.
  time += 10_000
  // Replaces the selection whatever the command: after `select()` an empty text clears the field,
  // as a delete would. Without a selection the text goes in at the cursor.
  document.execCommand = (_command, _shows, text = '') => {
    const field = document.activeElement as HTMLInputElement
    field.setRangeText(text, field.selectionStart!, field.selectionEnd!, 'end')
    return true
  }
})
afterEach(() => vi.useRealTimers())

/** Types as a browser does, "…" for a moment's rest: a key whose event nobody stops writes into the field, and Enter presses. */
function type(field: HTMLElement, text: string, gap: number, cursor = field, rest = 200) {
  if (!field.isConnected) document.body.replaceChildren(field)
  cursor.focus()
  for (const character of text) {
    if (character === '…') {
      // Timers and key times are two clocks, and a rest has to move both.
      vi.advanceTimersByTime(100)
      time += 100
      continue
    }
    const key = character === '⏎' ? 'Enter' : character
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
    // An event's own time can't be set through its constructor, so a property on the object covers
    // it.
    Object.defineProperty(event, 'timeStamp', { value: (time += gap) })
    // Keys go to whatever has the focus now, since a handler may have moved it halfway through the
    // text.
    if (document.activeElement!.dispatchEvent(event)) {
      // Where a container is passed as `field`, no key writes by itself, and only what the watcher
      // writes can appear.
      if (key === 'Enter') pressed++
      else if (field instanceof HTMLInputElement) field.value += key
    }
    vi.advanceTimersByTime(gap)
  }
  // The default of 200 lets a waiting digit out (50 ms) but doesn't end a code without an Enter
  // (500 ms). Key times don't move along, so whoever needs a gap there adds to `time`.
  vi.advanceTimersByTime(rest)
  return (field as HTMLInputElement).value
}

const field = (markup: string) => {
  const place = document.createElement('div')
  place.innerHTML = markup
  return place.firstElementChild as HTMLElement
}
const amount = '<input inputmode="decimal">'

// Each row gives markup, keys, milliseconds between keys, the text left and the Enters that got
// through. "1001⏎" at 8 ms is a scan: the Enter comes 32 ms after the first key, and four keys
// allow 80. At 45 ms the eighth key decides. Two runs of 13 around a rest are two codes, while two
// of 9 stay one, as a half must have at least 10 to count as a code.
it.each([
  ['a payment code at an amount', amount, '281234567890123456⏎', 8, '', 0],
  ['a short code at an amount', amount, '1001⏎', 8, '', 0],
  ['a code without an Enter at an amount', amount, '6901234567892', 20, '', 0],
  ['a slow scanner', amount, '281234567890123456⏎', 45, '', 0],
  ['a scanner that falters', amount, '28…1234567890…56⏎', 8, '', 0],
  ['a code behind an amount', amount, '1…5…0…281234567890⏎', 8, '150', 0],
  ['a code at a telephone', '<input inputmode="tel" value="138-0013">', '281234567890⏎', 8, '138-0013', 0],
  ['a code at a password', '<input type="password">', '281234567890⏎', 8, '', 0],
  ['a code at a choice', '<input role="combobox">', '6901234567892⏎', 8, '', 0],
  ['a code at a button', '<button></button>', 'AB 12345⏎', 8, '', 0],
  ['a code at plain text', '<input>', '6901234567892⏎', 8, '6901234567892', 0],
  ['a code where codes belong', '<input data-scan>', '281234567890⏎', 8, '281234567890', 1],
  ['a code in the place of another', '<input data-scan value="6901234567892">', '281234567890⏎', 8, '281234567890', 1],
  ['one that falters', '<input data-scan value="6901234567892">', '2…8123…4567890⏎', 8, '281234567890', 1],
  ['a short one', '<input data-scan value="6901234567892">', '1001⏎', 8, '1001', 1],
  ['one that falters before its middle', '<input data-scan>', '690123…4567892⏎', 8, '6901234567892', 1],
  [
    'a payment code that falters in its middle',
    '<input data-scan>',
    '134567890…123456789⏎',
    8,
    '134567890123456789',
    1
  ],
  ['two before an Enter', '<input data-scan>', '6901234567892…6901234567885…⏎', 8, '6901234567885', 1],
  ['one right behind another', '<input data-scan>', '6901234567892……6901234567885……………', 10, '6901234567885', 0],
  ['one a little later', '<input data-scan>', '6901234567892…………6901234567885……………', 10, '6901234567885', 0],
  ['a person where codes belong', '<input data-scan value="69">', '1001⏎', 60, '691001', 1],
  ['a fast person', amount, '1234567.5⏎', 60, '1234567.5', 1],
  ['two keys rolled into one another', amount, '12⏎', 20, '12', 1],
  ['a person at a button', '<button></button>', '⏎', 500, undefined, 1]
])('%s', (_name, markup, text, gap, value, presses) => {
  const typed = type(field(markup), text, gap)
  expect([typed || '', pressed]).toEqual([value || '', presses])
})

/**
 * Of equal length on purpose: without an Enter, 26 characters with a rest after 13 are split into
 * two codes.
 */
const [one, other] = ['6901234567892', '6901234567885']
it.each([
  ['at plain text', '<input value="龙井">', `${one}⏎`, '龙井', [one]],
  ['at a quantity', '<input inputmode="numeric" value="2">', `${one}⏎${other}⏎`, '2', [one, other]],
  ['at a button', '<button></button>', `${one}⏎`, '', [one]],
  ['when they are short', '<input>', '1001⏎', '', ['1001']],
  ['when they are slow', '<input>', '69012346⏎', '', ['69012346']],
  ['without an Enter', '<input>', `${one}………${other}`, '', [one, other]],
  ['without an Enter, quickly', '<input>', `${one}……${other}`, '', [one, other]],
  ['in an open dialog', '<div role="dialog" aria-modal="true"><input></div>', `${one}⏎`, one, []],
  ['while the page rests', '<input>', `${one}⏎`, one, []],
  ['one soon after the other', '<input class="codes">', `${one}⏎……${other}⏎`, '', [one, other]],
  ['typed where a person types them', '<input class="codes">', `6…${one.slice(1, 5)}…${one.slice(5)}⏎`, '', [one]],
  ['however they falter', '<input>', '69012…34567892⏎', '', [one]],
  ['by a person', '<input value="龙">', '10⏎', '龙10', []]
])('a page that takes codes gets them %s', (name, markup, text, stays, codes) => {
  // Short codes have only their pace to show: "1001⏎" takes 80 ms at a gap of 20, just within the
  // limit, but 120 at 30. From eight characters on, any gap up to 50 will do.
  for (const gap of name === 'by a person' ? [60] : text.length < 8 ? [5, 20] : [5, 20, 30]) {
    const page = effectScope()
    const taken: string[] = []
    const place = field(`<main>${markup}<p><input></p></main>`)
    place.querySelector('p')!.inert = name === 'while the page rests'
    page.run(() =>
      takeScans(
        () => place.querySelector('.codes, p input'),
        code => taken.push(code)
      )
    )
    // Attached as a whole beforehand, or `type` would tear the input out of its page and put it
    // alone into the body.
    document.body.replaceChildren(place)
    const at = place.querySelector<HTMLElement>('input, button')!
    // A rest of 1000 outlasts the 500 ms of silence that end a code without an Enter.
    expect([type(at, text, gap, at, 1000), taken, pressed]).toEqual([stays, codes, name === 'by a person' ? 1 : 0])
    page.stop()
    time += 1000
  }
})

/** What stands in a field that takes the cursor after so many keys of a code. */
function typedEarly(markup: string, head: number) {
  const form = field('<div><button></button></div>')
  const box = field(markup)
  // No rest here: the field has to appear while the code is still coming.
  type(form, `${one}⏎`.slice(0, head), 8, form.querySelector('button')!, 0)
  form.append(box)
  // After 3000 ms a code that no field takes has been given up too, as it waits 2000.
  return type(box, `${one}⏎`.slice(head), 8, box, 3000)
}

it.each([
  ['where codes belong', '<input data-scan>', one],
  ['of plain text', '<input>', one],
  ['of plain text that holds another', '<input value="龙井">', '龙井'],
  ['of figures', amount, ''],
  ['of a choice', '<input role="combobox">', '']
])('a code goes whole or not at all into a field %s that comes in the middle of it', (_name, markup, value) => {
  // The last round types even the Enter at the button, so the box gets no key at all and can only
  // be handed the finished code.
  for (let head = 1; head <= one.length + 1; head++) {
    expect([head, typedEarly(markup, head)]).toEqual([head, value])
    time += 10_000
  }
})

it('thousands of amounts by a quick hand on a number pad, and thousands of codes: none is taken for the other', () => {
  // A fixed seed gives the same hands and scanners on every run, so a failure can be repeated.
  let seed = 7
  const random = () => (seed = (seed * 48271) % 2147483647) / 2147483647
  /** Around 0, as hands err. */
  const error = () => random() + random() + random() + random() - 2
  const box = field(amount) as HTMLInputElement
  /** What comes of it: the text, and the Enter that presses. */
  function arrives(text: string, gap: () => number) {
    box.value = ''
    pressed = 0
    time += 1000
    for (const key of text) type(box, key, gap(), box, 0)
    vi.advanceTimersByTime(1000)
    return box.value + '⏎'.repeat(pressed)
  }
  const wrong = { amounts: 0, codes: 0 }
  // The round sets both length and ending. Amounts have 4 to 7 digits, one short of the eight that
  // make a scan at any pace. Odd rounds scan them with an Enter, even ones twice over without,
  // which makes at least 8.
  for (let round = 0; round < 3000; round++) {
    const figures = String(Math.floor(1000 + random() * 10 ** (4 + (round % 3))))
    const pace = 60 + 60 * random()
    // The factor runs from -0.2 to 2.2, so the floor of 3 keeps time from running backwards.
    const typed = arrives(`${figures}⏎`, () => Math.max(3, pace * (1 + 0.6 * error())))
    if (typed !== `${figures}⏎`) wrong.amounts++
    // a machine that is busy tells of keys in steps of 16 ms
    if (arrives(figures + (round % 2 ? '⏎' : figures), () => (random() < 0.2 ? 16 : 5))) wrong.codes++
  }
  expect(wrong).toEqual({ amounts: 0, codes: 0 })
})

it('a digit that waits while its form begins to rest stays in its box', () => {
  const form = field(`<div>${amount}</div>`)
  const box = form.querySelector('input')!
  // With this way of writing switched off, the digit can only arrive by being set directly.
  const writes = vi.spyOn(document, 'execCommand').mockReturnValue(false)
  type(form, '5', 10, box, 0)
  form.inert = true
  vi.advanceTimersByTime(200)
  expect(box.value).toBe('5')
  writes.mockRestore()
})

it('a press right behind a code without an Enter finds it taken', () => {
  const page = effectScope()
  const take = vi.fn()
  const place = field('<div><input></div>')
  const box = place.querySelector('input')!
  page.run(() => takeScans(() => box, take))
  // After 50 ms the code is gathered but not yet handed over, so the press has something to
  // finish.
  type(place, one, 8, box, 50)
  expect(take).not.toHaveBeenCalled()
  place.dispatchEvent(new Event('pointerdown', { bubbles: true }))
  expect(take.mock.calls).toEqual([[one]])
  page.stop()
})

it.each(['<button></button>', amount])('a second Enter does nothing once the first has led on to %s', next => {
  const place = field(`<div><input data-scan>${next}</div>`)
  const [code, other] = place.children as unknown as [HTMLInputElement, HTMLElement]
  // Runs after the watcher, which listens on the document in the capture phase. The second Enter
  // therefore meets the other element while the run still counts as a scan.
  code.addEventListener('keydown', ({ key }) => key === 'Enter' && other.focus())
  document.body.replaceChildren(place)
  expect([type(code, '281234567890⏎⏎', 8), pressed]).toEqual(['281234567890', 1])
})

it('a code that a choice cannot take is not lost without a word', () => {
  // Earlier tests have caused warnings as well. Here the sixth digit brings the only one, and the
  // keys behind it are stopped silently.
  vi.mocked(say.warning).mockClear()
  type(field('<input type="radio">'), '6901234567892⏎', 8)
  expect(say.warning).toHaveBeenCalledOnce()
})

it('a code in a date is kept out, also where its calendar is told to close late', () => {
  const date = field('<input role="combobox">')
  date.addEventListener('keydown', ({ bubbles }) => {
    const close = new KeyboardEvent('keydown', { key: 'Escape' })
    // Taken for a key, it would seem to come 100 ms late and start the run afresh, so the digits
    // would never add up to a scan.
    Object.defineProperty(close, 'timeStamp', { value: time + 100 })
    // The Escape reaches this same listener, and without the check it would send itself again
    // without end.
    if (bubbles) date.dispatchEvent(close)
  })
  expect(type(date, '6901234567892⏎', 8)).toBe('')
  expect(pressed).toBe(0)
})

it('the last digit of a figure stays where it was typed when the page moves the cursor', () => {
  const place = field(`<div>${amount}<button></button></div>`)
  const [box, button] = place.children as unknown as [HTMLInputElement, HTMLElement]
  type(place, '38', 60, box)
  box.focus()
  box.dispatchEvent(new KeyboardEvent('keydown', { key: '0', bubbles: true, cancelable: true }))
  // The focus leaves while the 0 still waits, so it is put into the box it came from and its timer
  // is cancelled.
  button.focus()
  vi.advanceTimersByTime(200)
  expect(box.value).toBe('380')
})

it('ends with the frame: a login takes what a password manager types', () => {
  frame.stop()
  // Eight keys 5 ms apart would be a scan and be kept out of a password field if the listeners
  // were still there.
  expect(type(field('<input type="password">'), 'demo1234', 5)).toBe('demo1234')
})
