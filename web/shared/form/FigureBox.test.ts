// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'

const { ask, said } = vi.hoisted(() => ({ ask: vi.fn(), said: { error: vi.fn() } }))
vi.mock('../../core/say', () => ({ ask, say: said }))
import { mayLeave } from '../kit/mayLeave'
import FigureBox from './FigureBox.vue'
import { pressKey } from './pressKey'
import { holdsRefused, mayGoOn } from './refusedBox'

let app: App | undefined
afterEach(() => {
  app?.unmount()
  document.body.replaceChildren()
  vi.clearAllMocks()
})

/** A box with a value, entered as by a press or by Tab. */
async function enter(props: object, start: number | string = '', take = (value: number | string) => value) {
  const value = ref(start)
  const left = vi.fn()
  const place = document.body.appendChild(document.createElement('div'))
  // Reads the value on each render, so that what `take` makes of a typed figure comes back to the
  // box as its modelValue; null is kept as ''.
  const box = () =>
    h(FigureBox, {
      ...props,
      modelValue: value.value,
      'onUpdate:modelValue': (typed: number | string | null) => (value.value = take(typed ?? '')),
      onChange: left
    })
  app = createApp({ render: box })
  app.mount(place)
  const input = place.querySelector('input')!
  // of several listeners on one element, Vue calls none that was added in the same millisecond
  const added = Date.now()
  await vi.waitUntil(() => Date.now() > added, { interval: 1 })
  input.focus()
  // Each argument is one entry: a spread text goes in key by key, a whole one at once, as when
  // pasted.
  const type = async (...keys: string[]) => {
    for (const key of keys) {
      pressKey(input, key)
      // the kit sets the cursor last
      await new Promise(resolve => setTimeout(resolve))
    }
  }
  return { value, left, input, type }
}

const money = { kind: 'money' }
const whole = { kind: 'whole' }
// `text` stands in the box while the cursor is there, `shown` once it is left. In 12.345 the 5 is
// dropped, because cleaning gives 12.34 again. 1234567890 is longer than the 9 characters of
// money, but with a `most` of 200 it isn't too long: it becomes 200.
it.each<[box: object, before: number | string, keys: string, text: string, value: number | string, shown?: string]>([
  // what is typed stays as typed
  [money, '', '10.05', '10.05', 10.05],
  [money, '', '.5', '.5', 0.5, '0.5'],
  [money, '', '10.', '10.', 10, '10'],
  [money, 25, '05', '05', 5, '5'],
  [money, '', '12.345', '12.34', 12.34],
  [money, '', '1.2.3', '1.23', 1.23],
  [{ kind: 'price' }, '', '12345678.95', '12345678.95', 12345678.95],
  // keys that don't belong here leave the mark where it is
  [money, 58, 'a ', '58', 58],
  [money, 58, 'a2', '2', 2],
  // what an input method for Chinese makes of the same keys
  [money, '', '18。5', '18.5', 18.5],
  [money, '', '１２．5', '12.5', 12.5],
  [{ kind: 'cost' }, '', '0.1234', '0.1234', 0.1234],
  [{ kind: 'factor' }, 0.9, '0.85', '0.85', 0.85],
  [whole, 1, '2', '2', 2],
  [whole, 1, '2.0', '2.0', 2, '2'],
  [{ kind: 'percent' }, '', '150', '150', 100, '100'],
  [{ kind: 'percent', decimals: 2 }, '', '12.5', '12.5', 12.5],
  [{ kind: 'code' }, '66', '0080', '0080', '0080'],
  [{ ...money, most: 200 }, 20, '300', '300', 200, '200'],
  [{ ...money, most: 200 }, '', '1234567890', '1234567890', 200, '200']
])('%j with %j takes the keys %s as %s', async (props, before, keys, text, value, shown = text) => {
  const box = await enter(props, before)
  await box.type(...keys)
  expect([box.input.value, box.value.value]).toEqual([text, value])
  box.input.blur()
  await nextTick()
  expect([box.input.value, box.value.value]).toEqual([shown, value])
  // One change event for all the keys, with the last value, and none where the value is the one
  // from before, as with 58 and “a ”.
  expect(box.left.mock.calls).toEqual(value === before ? [] : [[value]])
})

// `maxlength` counts what is left after cleaning, without the blanks between groups: 9 digits of
// 1111222233334 stay, shown as 11 characters. The telephone keeps its hyphen, so 0571-88886666
// fills its 13 exactly.
it.each([
  [{ kind: 'code', maxlength: 11 }, '138 0013 8000', '13800138000'],
  [{ kind: 'code', groups: 4, maxlength: 9 }, '1111-2222 33334', '1111 2222 3'],
  [{ kind: 'telephone' }, ' 138 0013　8000', '13800138000'],
  [{ kind: 'telephone', maxlength: 13 }, '0571-8888 6666 转 2', '0571-88886666'],
  [money, '¥12,800.00', '12800.00'],
  [whole, '1,000', '1000']
])('%j takes a pasted %s as %s', async (props, pasted, text) => {
  const { input, type } = await enter(props, '9')
  await type(pasted)
  expect(input.value).toBe(text)
})

// readFigure gives undefined for each: a fraction where there are no decimals, 8.5 above the
// factor's 1, a minus, or ten characters where nine are the most.
it.each([
  [whole, '2.5'],
  [{ kind: 'percent' }, '12.5'],
  [{ kind: 'factor' }, '8.5'],
  [money, '-5'],
  [money, '1234567.89'],
  [whole, '1234567890']
])('%j keeps %s in sight and refuses it; the value is the one from before', async (props, typed) => {
  const { input, value, left, type } = await enter(props, 1)
  await type(...typed)
  // On the way there the text may have stood for a value, as the 2 of “2.5” does; the refusal has
  // to bring back 1.
  expect(value.value).toBe(1)
  input.blur()
  await nextTick()
  expect(input.value).toBe(typed)
  expect(input.getAttribute('aria-invalid')).toBe('true')
  expect(said.error.mock.lastCall![0]).toContain(typed)
  expect(left).not.toHaveBeenCalled()
  expect(holdsRefused(document.body)).toBe(true)

  input.focus()
  await type('', '1')
  expect(holdsRefused(document.body)).toBe(false)
})

it('the value is cut at once by whoever takes it over, the text when the box is left', async () => {
  // The third argument plays a parent with a limit: 200 goes out, 128 comes back, and the text
  // must not change under the typing hand.
  const { input, value, type } = await enter(money, '', amount => Math.min(Number(amount), 128))
  await type('2', '0', '0')
  expect([input.value, value.value]).toEqual(['200', 128])
  input.blur()
  await nextTick()
  expect(input.value).toBe('128')
})

it('a dialog that takes the cursor right behind a key leaves what was typed', async () => {
  const { input, value, left } = await enter(money, '')
  for (const key of '125') pressKey(input, key)
  input.blur()
  await vi.waitFor(() => expect(left.mock.calls).toEqual([[125]]))
  expect([input.value, value.value]).toEqual(['125', 125])
})

it('an amount below 0 that was stored stays as it is', async () => {
  const { input, value } = await enter(money, -5)
  // Nothing is typed here. Read as an entry, “-5” would be refused, so leaving the box must not
  // judge an untouched value.
  input.focus()
  input.blur()
  expect([input.value, value.value, input.getAttribute('aria-invalid')]).toEqual(['-5', -5, null])
})

it('an empty box is refused where it needs a value', async () => {
  // readFigure gives '' for an empty text, which is no fault by itself; `needed` makes it one, and
  // its text is the message.
  const { input, value, type } = await enter({ ...money, needed: '请输入采购单价' }, 5)
  await type('')
  input.blur()
  expect([input.value, value.value, input.dataset.fault]).toEqual(['', 5, '请输入采购单价'])
  expect(said.error).toHaveBeenLastCalledWith('请输入采购单价')
  expect(holdsRefused(document.body)).toBe(true)
})

it('a quantity that was cut is seen first: the press that leaves the box saves nothing, the next one does', async () => {
  const { input, type } = await enter({ ...whole, showsCut: true }, 1, typed => Math.min(Number(typed), 20))
  await type('9', '9')
  input.blur()
  expect(await mayGoOn(input)).toBe(false)
  expect([input.value, said.error.mock.lastCall![0]]).toEqual(['20', '“99”已改为20，请核对后再确认'])
  // afterPress puts its work behind a timer where nothing is pressed, so one turn has to pass
  // before the next press can count.
  await new Promise(resolve => setTimeout(resolve))
  // `detail` is the number of presses in a row: afterDoublePress passes over a 2 and takes a 1 as
  // a new press.
  const pressed = (detail: number) => {
    document.body.dispatchEvent(new MouseEvent('mousedown', { detail, bubbles: true }))
    return mayGoOn(input)
  }
  expect(await pressed(2), 'nobody has read it before the second half of a double press').toBe(false)
  expect(await pressed(1)).toBe(true)
})

it('a figure that was cut is seen first also by whoever goes on by Tab and Enter', async () => {
  const { input, type } = await enter({ ...whole, showsCut: true, most: 20 }, 1)
  await type('8', '8')
  const [next, save] = ['input', 'button'].map(name => document.body.appendChild(document.createElement(name)))
  const press = (at: HTMLElement, key: string) => {
    at.focus()
    at.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    return mayGoOn(at)
  }
  next!.focus()
  // also where nothing is saved yet
  await vi.waitFor(() => expect(said.error).toHaveBeenLastCalledWith('“88”已改为20，请核对后再确认'))
  await new Promise(resolve => setTimeout(resolve))
  // Tab, and Enter on a button, are what afterDoublePress passes over; they come here before its
  // 500 ms are up. The Enter in the box itself counts, so the last press may go on.
  await press(next!, 'Tab')
  expect(await press(save!, 'Enter')).toBe(false)
  expect(document.activeElement).toBe(input)
  expect(await press(input, 'Enter')).toBe(true)
})

it('whoever is asked whether to close is told of a cut figure only once he stays', async () => {
  const { input, type } = await enter({ ...whole, showsCut: true, most: 20 }, 1)
  await type('7', '7')
  let stay = (_: boolean) => {}
  ask.mockReturnValue(new Promise(resolve => (stay = resolve)))
  input.blur()
  void mayLeave(true, null)
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(said.error).not.toHaveBeenCalled()
  stay(false)
  await vi.waitFor(() => expect(said.error.mock.calls).toEqual([['“77”已改为20，请核对后再确认']]))
})

it('whoever cuts a figure himself has said so: it is told again only where it would be saved', async () => {
  // The limit is in the parent here, not in `most` as above, so the box finds it only in the value
  // that comes back.
  const { input, type } = await enter({ ...whole, showsCut: true }, 1, typed => Math.min(Number(typed), 20))
  await type('6', '6')
  input.blur()
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(said.error).not.toHaveBeenCalled()
  expect(await mayGoOn(input)).toBe(false)
  expect(said.error).toHaveBeenCalledOnce()
})

it('a limit that falls takes the value along, and the text unless somebody is at it', async () => {
  const most = ref(88)
  const props = {
    ...money,
    // A getter, because enter spreads the props on each render: so the render depends on the ref,
    // and a new limit reaches the box. A plain number would stay 88.
    get most() {
      return most.value
    }
  }
  const { input, value, left } = await enter(props, 88)
  most.value = 30
  await nextTick()
  expect([input.value, value.value]).toEqual(['88', 30])
  input.blur()
  await nextTick()
  expect(input.value).toBe('30')
  most.value = 20
  await nextTick()
  expect([input.value, value.value, left.mock.calls]).toEqual(['20', 20, []])
})

it('a value that arrives while the cursor is in the box is marked', async () => {
  const { input, value, type } = await enter(money)
  value.value = 20
  await nextTick()
  await nextTick()
  await type('1', '0')
  expect(input.value).toBe('10')
})

it.each([
  ['beside the text', 0, '20'],
  ['into it', 1, '1200']
])('a press %s, where somebody has typed: the cursor at %i, then 20', async (_where, at, text) => {
  const { input, type } = await enter(money)
  await type('1', '0')
  input.setSelectionRange(at, at)
  // mark selects the whole text on a click that finds the cursor at 0, so 20 replaces 10. At 1 the
  // cursor stays, and the keys go between the digits: 120, then 1200.
  input.click()
  await type('2', '0')
  expect(input.value).toBe(text)
})

it('an emptied box shows nothing, and the cursor stays where a key was refused', async () => {
  const { input, value, type } = await enter(money, 1250)
  input.setSelectionRange(2, 2)
  // The refused x must leave the cursor at 2: behind the last digit the point would give “1250.”.
  await type('x', '.')
  expect(input.value).toBe('12.50')
  input.select()
  await type('')
  expect([input.value, value.value]).toEqual(['', ''])
  input.blur()
  await nextTick()
  expect(input.value).toBe('')
})

it('digits in groups are taken back at the cursor, also over a blank', async () => {
  const { input, value, type } = await enter({ kind: 'code', groups: 4 })
  await type(...'123456789')
  expect(input.value).toBe('1234 5678 9')
  // The cursor stands behind the blank. Taking back that alone would change no digit, so the 4
  // before it goes: 12356789, grouped anew, with the cursor behind three digits. The second time
  // the 3 goes, and 0 takes its place.
  input.setSelectionRange(5, 5)
  await type('')
  expect([input.value, input.selectionStart]).toEqual(['1235 6789', 3])
  await type('', '0')
  expect([input.value, input.selectionStart]).toEqual(['1205 6789', 3])
  expect(value.value).toBe('1205 6789')
})
