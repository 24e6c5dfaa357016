// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { createApp, nextTick, reactive, shallowRef } from 'vue'
import type { CheckoutState } from './useCheckout'
import { useTurn } from './useTurn'

it('what was typed ahead stands before the next key, also on a page that is slower than the hand', async () => {
  const checkout = reactive({ busy: 'load', sums: undefined }) as unknown as CheckoutState
  const box = document.createElement('input')
  const form = shallowRef(document.body)
  const app = createApp({ setup: () => (useTurn(checkout, form, () => box), () => null) })
  app.mount(document.createElement('div'))
  const press = (key: string) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))

  press('3')
  press('8')
  checkout.busy = undefined
  document.body.append(box)
  await nextTick()
  box.focus()
  press('0')
  expect(box.value).toBe('38')
  app.unmount()
})
