// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, ref, type App } from 'vue'

vi.mock('../../core/say', () => ({ say: { error: vi.fn() } }))
vi.mock('../../core/shopTime', () => ({ shopNow: () => new Date(2027, 0, 2, 9, 30) }))
import DateBox from './DateBox.vue'
import { mayGoOn } from './refusedBox'
import { readDates } from './typedDates'

const forms = { date: 'YYYY-MM-DD', month: 'YYYY-MM', datetime: 'YYYY-MM-DD HH:mm:ss' }
let app: App
const date = ref('')
const toCome = ref(false)
let input: HTMLInputElement

beforeEach(() => void document.body.replaceChildren())
afterEach(() => {
  app.unmount()
  toCome.value = false
})

async function open(type: keyof typeof forms, before: string) {
  date.value = before
  const box = () =>
    h(DateBox, {
      type,
      toCome: toCome.value,
      format: forms[type],
      valueFormat: forms[type],
      modelValue: date.value,
      'onUpdate:modelValue': (given: string | null) => (date.value = given ?? '')
    })
  app = createApp({
    setup() {
      readDates()
      return box
    }
  })
  const place = document.body.appendChild(document.createElement('div'))
  app.mount(place)
  input = place.querySelector('input')!
  await new Promise(resolve => setTimeout(resolve, 5))
  input.focus()
}

const leave = () => {
  input.dispatchEvent(new Event('change', { bubbles: true }))
  input.blur()
}
const enter = () =>
  void input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', bubbles: true }))

it.each<[type: keyof typeof forms, before: string, typed: string, shown: string, saved?: string]>([
  ['date', '2027-01-02', '20270105', '2027-01-05', '2027-01-05'],
  ['date', '', '2027/1/5', '2027-01-05', '2027-01-05'],
  ['date', '2027-01-02', '', '', ''],
  ['date', '2027-01-02', '1-5', '1-5'],
  ['date', '2027-01-02', '2026-2-30', '2026-2-30'],
  ['month', '2027-01', '2026-12', '2026-12', '2026-12'],
  ['datetime', '2027-01-05 09:00:00', '18:30', '2027-01-05 18:30:00', '2027-01-05 18:30:00'],
  ['datetime', '', '18:30', '2027-01-02 18:30:00', '2027-01-02 18:30:00'],
  ['datetime', '2027-01-05 09:00:00', '25:10', '25:10']
])('a box for a %s with “%s”, typed over with “%s”, shows “%s”', async (type, before, typed, shown, saved) => {
  for (const end of [leave, enter]) {
    await open(type, before)
    input.value = typed
    input.dispatchEvent(new InputEvent('input', { bubbles: true }))
    end()
    await vi.waitFor(() => expect([input.value, date.value]).toEqual([shown, saved ?? before]))
    expect(await mayGoOn(input)).toBe(saved !== undefined)
    if (end === leave) app.unmount()
  }
})

// now it is 9:30
it.each([
  ['2027-01-01 22:00:00', '21:29', '2027-01-02 21:29:00'],
  ['2027-01-01 22:00:00', '21:31', '2027-01-01 21:31:00'],
  ['2027-01-02 22:00:00', '00:30', '2027-01-02 00:30:00'],
  ['2027-01-03 00:30:00', '01:00', '2027-01-03 01:00:00'],
  ['2027-01-01 22:00:00', '2027-01-01 08:00', '2027-01-01 08:00:00']
])('where something is yet to come, “%s” typed over with “%s” means %s', async (before, typed, saved) => {
  toCome.value = true
  await open('datetime', before)
  input.value = typed
  input.dispatchEvent(new InputEvent('input', { bubbles: true }))
  enter()
  await vi.waitFor(() => expect(date.value).toBe(saved))
})
