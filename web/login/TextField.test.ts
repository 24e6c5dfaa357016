// @vitest-environment happy-dom
import { createApp, h, nextTick, ref } from 'vue'
import { expect, it } from 'vitest'
import TextField from './TextField.vue'

it('marks what is filled in under the cursor, and nothing that is being typed', async () => {
  const text = ref('')
  // Reading text.value while rendering ties the field to it, so an assignment from outside renders
  // it again.
  const field = () =>
    h(TextField, {
      modelValue: text.value,
      'onUpdate:modelValue': (typed: string) => (text.value = typed),
      label: '密码',
      placeholder: '登录密码',
      first: true
    })
  createApp(field).mount(document.body.appendChild(document.createElement('div')))
  const input = document.querySelector('input')!
  // Gives the selected part of the input; a mere cursor gives an empty text.
  const marked = async () => {
    await nextTick()
    await nextTick()
    return input.value.slice(input.selectionStart!, input.selectionEnd!)
  }
  text.value = 'remembered'
  expect(await marked()).toBe('remembered')
  // Acts as typing does: the event carries the value back into text, where the space at the end
  // must survive.
  input.value = 'ty '
  input.dispatchEvent(new Event('input'))
  expect([await marked(), text.value]).toEqual(['', 'ty '])
})
