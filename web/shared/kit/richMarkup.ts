import { announceHtml, type Allowed } from '../announcement/announceHtml'

const cell = ['colspan', 'rowspan']

/**
 * What the editor knows, and the `div` that other editors write their lines in: it makes paragraphs of them. Anything else
 * would be lost by it, and is taken out before it sees it.
 */
export const richMarkup: Allowed = {
  elements: (
    'p div br strong b em i u s del h1 h2 h3 h4 h5 h6 ul ol li blockquote pre code hr a img ' +
    'table thead tbody tr th td'
  ).split(' '),
  attributes: { a: ['href'], img: ['src', 'alt'], th: cell, td: cell },
  dropped: ['script', 'style', 'iframe', 'object', 'embed']
}

/** A text of the server, safe to be edited on the page. */
export function cleanHtml(text: string) {
  const box = document.createElement('div')
  box.append(announceHtml(text, richMarkup))
  return box.innerHTML
}

/** Where a link or a picture may come from: an address without a beginning gets one. */
export function webAddress(typed: string): string | undefined {
  const text = typed.trim()
  const address = /^[a-z][a-z+.-]*:/i.test(text) ? text : `https://${text}`
  return /^https?:\/\/[^\s/]+\.[^\s]+$/i.test(address) ? address : undefined
}
