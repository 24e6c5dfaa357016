/*
 * Carries out the hub's two print pushes. A bill is announced by voice and then handed to the
 * printer module with a callback that posts the outcome; if that module can't be loaded, the
 * callback reports the failure at once. A recharge slip goes to the same module, but nothing is
 * posted here for it.
 */
import type { HubPushes } from '../../../contract'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { sceneSpeech } from '../../core/voiceSetting'
import { announce } from '../notices/voice'

const notReady = '出票窗口没准备好'

async function receiptPrinter() {
  const printer = await import('../../shared/print/printer').catch(() => undefined)
  if (!printer) say.error(notReady)
  return printer
}

/** The server wants a bill on paper, and to know whether it got there: each request has its own answer. */
export async function printBill({ id, Id, types, jiezhang, totalMoney }: HubPushes['Printbill']) {
  const bill = id ?? Id ?? 0
  // Closes over this call's own bill number, so overlapping requests can't mix up their answers; a
  // failed post is dropped.
  const acknowledge = ({ ok, message }: { ok: boolean; message: string }) =>
    void post('Tea/PrintBillAck', { Id: bill, Ok: ok, Message: message }).catch(() => {})
  announce(undefined, sceneSpeech('print', ''))
  const printer = await receiptPrinter()
  if (printer) await printer.openRoomPhaseDetail(bill, types, jiezhang, totalMoney, acknowledge)
  else acknowledge({ ok: false, message: `收银台${notReady}` })
}

export const printRecharge = async (slip: HubPushes['PrintRecharge']) => (await receiptPrinter())?.printRecharge(slip)
