import type { Json } from '../../../contract'
import { jsonText } from '../../core/json'

/** Rich text goes to the server as JSON text. */
export const writeHtml = (html: string): Json<string> => JSON.stringify(html)

/** It comes back so, or as it was typed; what was wrapped twice by mistake is unwrapped as often. */
export function readHtml(text: string | null | undefined): string {
  if (!text || text === 'null') return ''
  const inner = jsonText<unknown>(text, undefined)
  return typeof inner === 'string' ? readHtml(inner) : text
}
