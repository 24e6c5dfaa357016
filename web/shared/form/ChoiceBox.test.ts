// @vitest-environment happy-dom
import { ElOption } from 'element-plus'
import { afterEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref, type App } from 'vue'

vi.mock('../../core/say', () => ({ say: { error: vi.fn() } }))
import ChoiceBox from './ChoiceBox.vue'
import { mayGoOn } from './refusedBox'

/**
 * Held outside the test so that afterEach can unmount it also when an expectation fails.
 */
let app: App
afterEach(() => {
  app.unmount()
  document.body.replaceChildren()
})

// The last two columns have defaults in the test below: Tab alone, and 5 ms between the typing and
// the first key.
it.each<[typed: string, chosen: string, may: boolean, keys?: string[], pause?: number]>([
  ['30', '30分钟', true],
  ['顾', '顾青', true],
  ['林晓', '林晓', true],
  ['林', '15分钟', false],
  ['20', '15分钟', false],
  ['20', '15分钟', false, ['Enter', 'Tab']],
  // before the kit has looked for it
  ['30', '30分钟', true, ['Enter'], 0],
  ['', '15分钟', true]
])(
  'whoever types “%s” and goes on has chosen %s, and may go on: %s',
  async (typed, chosen, may, keys = ['Tab'], pause = 5) => {
    // The names make the cases: “30” and “顾” each stand in one name only, “林” begins two, “20”
    // stands in none. “林晓” begins 林晓晓 as well, but is a name itself, so it is chosen.
    const names = ['15分钟', '30分钟', '顾青', '林晓', '林晓晓']
    const value = ref('15分钟')
    const options = () => names.map(name => h(ElOption, { key: name, value: name, label: name }))
    const box = () =>
      h(
        ChoiceBox,
        { modelValue: value.value, 'onUpdate:modelValue': (given: string) => (value.value = given) },
        { default: options }
      )
    const place = document.body.appendChild(document.createElement('div'))
    app = createApp({ render: box })
    app.mount(place)
    const input = place.querySelector('input')!
    await new Promise(resolve => setTimeout(resolve, 5))
    input.focus()
    input.value = typed
    input.dispatchEvent(new InputEvent('input', { bubbles: true }))
    // With a pause of 0 even the timer is left out, so the first key comes in the same turn as the
    // text.
    if (pause) await new Promise(resolve => setTimeout(resolve, pause))
    for (const each of keys) {
      input.dispatchEvent(new KeyboardEvent('keydown', { key: each, code: each, bubbles: true }))
      await nextTick()
    }
    expect(await mayGoOn(input)).toBe(may)
    expect(value.value).toBe(chosen)
  }
)
