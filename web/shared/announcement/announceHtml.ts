import DOMPurify from 'dompurify'

const webAddress = /^https?:\/\//i

/** What of an HTML text reaches the page; names are in lower case. */
export interface Allowed {
  /** Any other element is replaced by what it holds. */
  elements: readonly string[]
  /** By element, "*" for all of them. */
  attributes: Readonly<Record<string, readonly string[]>>
  /** These elements go with all that they hold. */
  dropped: readonly string[]
  /** Where links may lead; pictures always come from the web. */
  links?: RegExp
}

const plainMarkup: Allowed = {
  elements: 'p br div span strong b em i u ol ul li a img'.split(' '),
  attributes: { a: ['href'], img: ['src', 'alt'] },
  dropped: ['script', 'style', 'iframe', 'object', 'embed']
}

// each list has an instance of its own: the hook of one holds for no other
const purifiers = new Map<Allowed, ReturnType<typeof DOMPurify>>()

function purifierOf(allowed: Allowed) {
  const known = purifiers.get(allowed)
  if (known) return known
  const { attributes, links = webAddress } = allowed
  const purifier = DOMPurify(window)
  purifiers.set(allowed, purifier)
  // the library's own lists also let data addresses of pictures, data- and aria- attributes through
  purifier.addHook('uponSanitizeAttribute', ({ localName }, attribute) => {
    const { attrName: name, attrValue: value } = attribute
    const isKnown = attributes[localName]?.includes(name) || attributes['*']?.includes(name)
    const address = name === 'href' ? links : name === 'src' ? webAddress : undefined
    attribute.keepAttr = !!isKnown && (!address || address.test(value))
  })
  return purifier
}

/** An announcement's content, ready for the page: text with its line breaks, or the few elements that HTML may bring. */
export function announceHtml(content: string | null | undefined, allowed = plainMarkup): DocumentFragment {
  const text = content ?? ''
  const tag = text.search(/<[a-z]/i)
  if (tag >= 0 && text.includes('>', tag)) {
    const clean = purifierOf(allowed).sanitize(text, {
      ALLOWED_TAGS: [...allowed.elements],
      FORBID_CONTENTS: [...allowed.dropped],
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
