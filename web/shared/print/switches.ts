import type { ReceiptSwitches } from '../../../contract'
import { jsonText } from '../../core/json'
import { post } from '../../core/requests'
import { session } from '../../core/session'

/** The optional lines of the shop's receipts, as far as they are known: until then every one is off. */
export const receiptSwitches = () => jsonText<ReceiptSwitches>(session.get('GetPrintBy').split('|')[0], {})

/** Fetches the switches unless this session has them. */
export async function loadSwitches() {
  if (session.get('GetPrintBy')) return
  try {
    const answer = await post('Setting/GetPrintBy', {})
    if (answer.code === '1' && answer.result) session.set('GetPrintBy', answer.result)
  } catch {
    // the next receipt asks again
  }
}
