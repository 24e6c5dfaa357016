// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { emptyEntry, pay } from './entry'
import PayPanel from './PayPanel.vue'
import type { CheckoutPlace } from './payTypes'

it.each<[place: CheckoutPlace, due: number, typed: number, awaits: boolean, pays: boolean]>([
  // whoever pays nothing is told so, or has paid before
  ['room', 150, 0, false, true],
  ['room', 0, 0, false, true],
  ['counter', 88, 0, false, false],
  ['counter', 0, 0, false, true],
  // the sums that a member brings are still on their way
  ['room', 0, 0, true, false],
  ['counter', 0, 0, true, false],
  ['room', 14, 136, true, true]
])('%s, %i yuan due, %i typed, new sums awaited: %s. Enter pays: %s', async (place, due, typed, awaits, pays) => {
  const enter = vi.fn()
  const entry = typed ? pay(due + typed, emptyEntry(), 0, typed, Infinity) : emptyEntry()
  const props = { due, change: 0, entry, code: 0 as const, hasMember: false, place, scans: false, scanned: 0 }
  const app = createApp({ render: () => h(PayPanel, { ...props, closed: false, awaits, onEnter: enter }) })
  const form = document.body.appendChild(document.createElement('div'))
  app.mount(form)
  // the kit listens from the next step on
  await new Promise(resolve => setTimeout(resolve, 5))
  form
    .querySelector('input')!
    .dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', bubbles: true }))
  await new Promise(resolve => setTimeout(resolve, 5))
  expect(enter.mock.calls).toEqual(pays ? [[awaits]] : [])
  app.unmount()
  form.remove()
})
