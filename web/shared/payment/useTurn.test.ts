// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, effectScope, reactive, shallowRef } from 'vue'
import { catchTypedAhead } from '../form/typedAhead'
import type { CheckoutState } from './useCheckout'
import { useTurn } from './useTurn'

// useTurn moves the cursor from a setTimeout, so nothing happens here until a test advances the
// clock.
beforeEach(() => void vi.useFakeTimers())

it('what was typed ahead stands in the box once, also on a page that is slower than the hand', async () => {
  const checkout = reactive({ busy: 'load' }) as unknown as CheckoutState
  const box = document.createElement('input')
  box.autofocus = true
  // The comma expression ends in `() => null`, which Vue takes as the render function; the two
  // calls before it run inside setup.
  const setup = () => (catchTypedAhead(), useTurn(checkout, shallowRef(document.body), () => box), () => null)
  const app = createApp({ setup })
  app.mount(document.createElement('div'))
  const press = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))

  press('3')
  press('8')
  checkout.busy = undefined
  // The box joins the page only after `busy` has cleared, yet before the timer fires.
  document.body.append(box)
  // No await has run since `busy` cleared, so 3, 8 and 0 must add up to 380.
  press('0')
  await vi.advanceTimersByTimeAsync(5)
  expect(document.activeElement).toBe(box)
  expect(box.value).toBe('380')
  app.unmount()
})

it('where no amount can be typed any more, the cursor stays in the dialog', async () => {
  document.body.innerHTML = '<a href="#">behind</a><div aria-modal="true"><div tabindex="-1" id="dialog"></div></div>'
  const checkout = reactive({ busy: 'save' }) as unknown as CheckoutState
  // Outside a component, the scope owns the watchers, and `stop` ends them.
  const scope = effectScope()
  scope.run(() => useTurn(checkout, shallowRef(document.body), () => null))
  checkout.busy = undefined
  await vi.advanceTimersByTimeAsync(5)
  expect(document.activeElement!.id).toBe('dialog')
  scope.stop()
})
