import DOMPurify from 'dompurify'

const tags = 'p br div span strong b em i u ol ul li a img'.split(' ')
const attributes: Record<string, string[]> = { A: ['href'], IMG: ['src', 'alt'] }

// an instance of its own: the hook holds for nobody else
const purifier = DOMPurify(window)

// the library's own lists also let data addresses of pictures, data- and aria- attributes through
purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  const known = attributes[element.nodeName]?.includes(attribute.attrName)
  attribute.keepAttr = !!known && (attribute.attrName === 'alt' || /^https?:\/\//i.test(attribute.attrValue))
})

/** An announcement's content, ready for the page: text with its line breaks, or the few elements that HTML may bring. */
export function announceHtml(content: string | null | undefined): DocumentFragment {
  const text = content ?? ''
  const tag = text.search(/<[a-z]/i)
  if (tag >= 0 && text.includes('>', tag)) {
    const clean = purifier.sanitize(text, {
      ALLOWED_TAGS: tags,
      FORBID_CONTENTS: ['script', 'style', 'iframe', 'object', 'embed'],
      RETURN_DOM_FRAGMENT: true
    })
    return clean ?? document.createDocumentFragment()
  }
  const fragment = document.createDocumentFragment()
  text.split(/\r\n|\r|\n/).forEach((line, index) => {
    if (index) fragment.append(document.createElement('br'))
    fragment.append(line)
  })
  return fragment
}
