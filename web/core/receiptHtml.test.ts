// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest'
import { receiptStyle } from '../../contract/receiptStyle'
import { buildReceiptHtml } from './receiptHtml'

const compact = `<style>${receiptStyle}</style>`

function receipt() {
  const element = document.createElement('section')
  element.innerHTML = '<p class="name">茶 &amp; 点</p>'
  return element
}

// The tests share one document: a style left in its head would turn up in the next receipt.
afterEach(() => {
  document.head.innerHTML = ''
  vi.restoreAllMocks()
})

test('a receipt that is not rendered gives the empty text', () => expect(buildReceiptHtml(null)).toBe(''))

test('a page without styles: the compact style, then the content without its own element', () =>
  expect(buildReceiptHtml(receipt())).toBe(`${compact}<p class="name">茶 &amp; 点</p>`))

test('each style of the page stands once, before the compact style; unreadable sheets are left out', () => {
  document.head.innerHTML = '<style>.a { color: red; }</style><style>.a { color: red; }</style>'
  const foreign = {
    // Browsers throw this when the rules of a cross-origin sheet are read; `sheetText` makes it an
    // empty text, which is then dropped.
    get cssRules(): CSSRuleList {
      throw new DOMException('from elsewhere', 'SecurityError')
    }
  }
  const rules = { cssRules: [{ cssText: '.b { top: 0px; }' }, { cssText: '.c { top: 0px; }' }] }
  // The same sheet stands here twice, as the same style element does in the head, so both sources
  // have to be freed of repeats.
  vi.spyOn(document, 'styleSheets', 'get').mockReturnValue([foreign, rules, rules] as unknown as StyleSheetList)
  // Each rule ends with a line break and the join adds another, hence the blank line before `.a`.
  expect(buildReceiptHtml(receipt())).toBe(
    `<style>.b { top: 0px; }\n.c { top: 0px; }\n\n.a { color: red; }</style>${compact}<p class="name">茶 &amp; 点</p>`
  )
})
