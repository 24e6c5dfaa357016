/*
 * Turns the two legal texts, bundled as raw Markdown, into lists of typed paragraphs once, when
 * the module loads.
 */
import { settings } from '../../../settings'
import agreement from './agreement.md?raw'
import privacy from './privacy.md?raw'

interface Paragraph {
  kind: 'h3' | 'h4' | 'h5' | 'p' | 'contact'
  text: string
}

const kinds: Record<string, Paragraph['kind']> = { '#': 'h3', '##': 'h4', '###': 'h5' }

/** The lines of a document; "{operatorName}" stands for that setting, and "{contact}" for the contact block. */
const paragraphs = (document: string): Paragraph[] =>
  document
    .replaceAll('{operatorName}', settings.operatorName)
    .split(/\n+/)
    .filter(Boolean)
    .map(line => {
      // "## Scope" gives the marks "##" and the text "Scope", so an h4. A line without marks
      // doesn't match, and the empty array leaves marks undefined.
      const [, marks, text] = /^(#+) (.+)/.exec(line) ?? []
      if (marks) return { kind: kinds[marks]!, text: text! }
      return { kind: line === '{contact}' ? 'contact' : 'p', text: line }
    })

export const documents = {
  1: { title: '隐私政策', paragraphs: paragraphs(privacy) },
  2: { title: '用户协议', paragraphs: paragraphs(agreement) }
}
