import type { ReceiptSwitches } from '../../../contract'
import { quietly } from '../../core/accepted'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'

/** The optional lines of the shop's receipts, as far as they are known: until then every one is off. */
export const receiptSwitches = () => jsonText<ReceiptSwitches>(session.get('GetPrintBy').split('|')[0], {})

/** Fetches the switches anew. Without an answer the next receipt asks again. */
export async function refreshSwitches() {
  const switches = await quietly(post('Setting/GetPrintBy', {}))
  if (switches) session.set('GetPrintBy', switches)
}

/** Fetches the switches unless this session has them. */
export async function loadSwitches() {
  if (!session.get('GetPrintBy')) await refreshSwitches()
}
