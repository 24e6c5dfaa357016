import { receiptStyle } from '../../contract/receiptStyle'

/** The content of a rendered receipt with all the styles it needs to be printed elsewhere. Empty without an element. */
export function buildReceiptHtml(element: Element | null | undefined) {
  if (!element) return ''
  const texts = new Set([
    ...[...document.styleSheets].map(sheetText),
    ...[...document.querySelectorAll('style')].map(text)
  ])
  texts.delete('')
  const pageStyles = texts.size ? `<style>${[...texts].join('\n')}</style>` : ''
  return `${pageStyles}<style>${receiptStyle}</style>${element.innerHTML}`
}

const text = (element: Element) => element.textContent ?? ''

function sheetText(sheet: CSSStyleSheet) {
  try {
    return [...sheet.cssRules].map(rule => `${rule.cssText}\n`).join('')
  } catch {
    return '' // a sheet from elsewhere shows nobody its rules
  }
}
