import { announceHtml, type Allowed } from '../announcement/announceHtml'

/** What the editor knows. Anything else would be lost by it, and is taken out before it sees it. */
export const richMarkup: Allowed = {
  elements: 'p br strong b em i u s del h1 h2 h3 ul ol li blockquote pre code hr a img'.split(' '),
  attributes: { a: ['href'], img: ['src', 'alt'] },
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
