// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'
import TagBox from './TagBox.vue'

let app: App
afterEach(() => app.unmount())

it('the Enter that ends the composition of a word adds nothing, the next one adds the word', async () => {
  const tags = ref(['喜静'])
  const place = document.body.appendChild(document.createElement('div'))
  // Plays the parent's half of v-model: without it the box would be rendered with the old tags for
  // ever.
  const take = (given: string[]) => (tags.value = given)
  app = createApp({ render: () => h(TagBox, { modelValue: tags.value, 'onUpdate:modelValue': take }) })
  app.mount(place)
  place.querySelector<HTMLElement>('[aria-label=添加标签]')!.click()
  await nextTick()
  const input = place.querySelector('input')!
  // the kit listens from the next step on
  await new Promise(resolve => setTimeout(resolve, 5))
  // An input method confirms a word with Enter as well, and isComposing alone tells that key press
  // from a real one.
  const enter = (isComposing: boolean) =>
    input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', code: 'Enter', isComposing, bubbles: true }))
  enter(true)
  await nextTick()
  // The field is still in the document, so the first Enter has not closed it.
  expect(input.isConnected).toBe(true)
  input.value = '老客'
  // Setting a value by script fires no event, so the box has to be told.
  input.dispatchEvent(new Event('input', { bubbles: true }))
  enter(false)
  expect(tags.value).toEqual(['喜静', '老客'])
})
