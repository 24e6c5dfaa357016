import { jsonText } from '../../core/json'

/** The address that a wallet opens to pay: servers send it as it is, or inside a JSON text. */
export function payAddress(sent: unknown): string {
  const text = typeof sent === 'string' ? sent.trim() : ''
  const { qrcode_url } = jsonText<{ qrcode_url?: string }>(text, {})
  return qrcode_url ?? (text.startsWith('{') ? '' : text)
}
