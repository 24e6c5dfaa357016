import { jsonText } from '../../core/json'

/** The address that a wallet opens to pay: servers send it as it is, or inside a JSON text. */
export function payAddress(sent: string): string {
  const { qrcode_url } = jsonText<{ qrcode_url?: string }>(sent, {})
  return qrcode_url ?? (sent.trim().startsWith('{') ? '' : sent.trim())
}
