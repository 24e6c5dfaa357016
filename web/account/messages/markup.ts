import type { Allowed } from '../../shared/announcement/announceHtml'

/** What an announcement may bring along where there is room to read it. */
export const fullMarkup: Allowed = {
  elements:
    'p br div span b strong i em u s strike sub sup small h1 h2 h3 h4 h5 h6 ul ol li blockquote pre code hr table thead tbody tfoot tr th td a img'.split(
      ' '
    ),
  attributes: {
    '*': ['title'],
    a: ['href'],
    img: ['src', 'alt', 'width', 'height'],
    th: ['colspan', 'rowspan'],
    td: ['colspan', 'rowspan']
  },
  dropped:
    'script style iframe frame object embed form input button select textarea link meta base svg math template noscript'.split(
      ' '
    ),
  links: /^(https?:\/\/|mailto:)/i
}
