// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, type App } from 'vue'
import { RequestFailure } from '../../core/requests'
import { mayGoOn } from '../form/refusedBox'
import SearchSelect from './SearchSelect.vue'

const members = [{ name: '沈清' }, { name: '沈禾' }, { name: '周以宁' }]
const search = vi.fn(async (text: string) => members.filter(member => member.name.includes(text)))
const pick = vi.fn()
let app: App
let input: HTMLInputElement

beforeEach(async () => {
  vi.useFakeTimers()
  search.mockClear()
  pick.mockClear()
  const place = document.body.appendChild(document.createElement('div'))
  const columns = [{ field: 'name' as const, label: '姓名' }]
  app = createApp({ render: () => h(SearchSelect<(typeof members)[0]>, { search, columns, onPick: pick }) })
  app.mount(place)
  input = place.querySelector('input')!
  // the kit listens from the next step on
  await vi.advanceTimersByTimeAsync(0)
  input.focus()
})
afterEach(() => {
  app.unmount()
  document.body.replaceChildren()
  vi.useRealTimers()
})

async function type(text: string, wait = 300) {
  input.value = text
  input.dispatchEvent(new Event('input', { bubbles: true }))
  await vi.advanceTimersByTimeAsync(wait)
}
async function press(...keys: string[]) {
  for (const key of keys) {
    input.dispatchEvent(new KeyboardEvent('keydown', { key, code: key, bubbles: true }))
    await vi.advanceTimersByTimeAsync(0)
  }
}

it('searches once after a pause, and arrows and Enter pick a row', async () => {
  await type('周', 100)
  await type('沈')
  expect(search.mock.calls).toEqual([['沈']])
  await press('ArrowDown', 'ArrowDown', 'Enter')
  expect(pick).toHaveBeenCalledWith(members[1])
})

it('takes an only match when Enter comes before the answer, as from a card reader', async () => {
  await type('周以宁', 0)
  await press('Enter')
  expect(pick).toHaveBeenCalledWith(members[2])
})

it('does not pick from several when Enter comes before the answer', async () => {
  await type('沈', 0)
  await press('Enter')
  expect(pick).not.toHaveBeenCalled()
  await press('Enter')
  expect(pick).toHaveBeenCalledWith(members[0])
})

it('never picks what an earlier text has found when the search for this one fails', async () => {
  await type('周以宁')
  search.mockRejectedValueOnce(new RequestFailure())
  await type('沈清', 0)
  await press('Enter')
  expect(pick).not.toHaveBeenCalled()
})

it('never picks what an earlier text has found while this one is still searched for', async () => {
  await type('周以宁')
  search.mockImplementationOnce(() => new Promise(() => {}))
  await type('沈清')
  await press('Enter')
  expect(pick.mock.calls).toEqual([[members[0]]])
})

it.each([
  ['周', 300, true],
  ['周', 0, true],
  ['沈', 300, false],
  ['王', 300, false],
  ['', 300, true]
])('whoever types “%s” and saves after %i ms may go on: %s', async (text, wait, may) => {
  await type(text, wait)
  const going = mayGoOn(input)
  await vi.advanceTimersByTimeAsync(10)
  expect(await going).toBe(may)
  expect(pick.mock.calls).toEqual(text && may ? [[members[2]]] : [])
})

it('keys behind Enter leave it its match', async () => {
  search.mockImplementationOnce(async text => {
    await new Promise(resolve => setTimeout(resolve, 100))
    return members.filter(member => member.name.includes(text))
  })
  await type('周以宁', 0)
  await press('Enter')
  await type('周以宁2', 150)
  expect(pick.mock.calls).toEqual([[members[2]]])
})

it('an answer that comes after the field was left opens nothing over the next one', async () => {
  await type('沈', 0)
  input.blur()
  await vi.advanceTimersByTimeAsync(300)
  expect(search).toHaveBeenCalledOnce()
  expect(input.getAttribute('aria-expanded')).toBe('false')
})

it('Escape closes the list first, and only then what is around it', async () => {
  const outside = vi.fn()
  document.addEventListener('keydown', outside)
  await type('沈')
  await press('Escape')
  expect(outside).not.toHaveBeenCalled()
  await press('Escape')
  expect(outside).toHaveBeenCalledOnce()
  document.removeEventListener('keydown', outside)
})
