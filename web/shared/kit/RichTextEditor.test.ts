// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import RichTextEditor from './RichTextEditor.vue'

it('an edit keeps the tables and small headings that another editor has written', async () => {
  const html = ref(
    '<p>春茶</p><h5>规格</h5><table><tbody><tr><td colspan="2">明前</td></tr><tr><td>一级</td><td>88元</td></tr></tbody></table>'
  )
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp({
    // Each change goes back in as the new model value, as with v-model, so the editor also has to
    // bear its own output.
    render: () =>
      h(RichTextEditor, { label: '说明', modelValue: html.value, 'onUpdate:modelValue': text => (html.value = text) })
  })
  app.mount(place)
  await nextTick()
  ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === '分割线')!.click()
  // Parsed rather than compared as text, so that markup which only differs in its writing still
  // passes.
  const edited = new DOMParser().parseFromString(html.value, 'text/html')
  // Proves that the edit arrived; without it, the untouched input would pass everything below.
  expect(edited.querySelector('hr')).toBeTruthy()
  expect(edited.querySelector('h5')?.textContent).toBe('规格')
  expect(
    [...edited.querySelectorAll('tr')].map(row => [...row.children].map(({ textContent }) => textContent))
  ).toEqual([['明前'], ['一级', '88元']])
  // The merged cell has to keep its width of two columns, not only its text.
  expect(edited.querySelector('td')?.colSpan).toBe(2)
  app.unmount()
})
