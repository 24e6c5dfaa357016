import { post, RequestFailure } from '../../core/requests'
import type { SaveResult, Settling } from '../../shared/payment/useCheckout'
import { openRoomPhaseDetail } from '../../shared/print/printer'
import { saleLine, type SaleBill } from './sale'

/** Makes the server create the bill of a sale, with its goods and its payments. */
export async function saveSale(
  { ask, basis, bills }: Settling<SaleBill>,
  taker: number
): Promise<SaveResult & { Id?: number }> {
  const unknown = (why: string): SaveResult => ({
    saved: false,
    isUnknown: true,
    title: '结账结果未知，请先核实',
    reason: `${why}，账单可能已经保存。请先在账单中核实，确认没有保存再结账`
  })
  try {
    const answer = await post('Tea/deliverNewSaleBill', {
      ...ask,
      memid: basis.member?.vipcard,
      str: JSON.stringify(bills[0]!.lines.map(line => saleLine(line, taker)))
    })
    if (!answer?.code) return unknown('服务器的回复无法识别')
    if (answer.code !== '1') return { saved: false, reason: `结账失败:${answer.result}` }
    // sold is sold, also when the answer leaves out what was asked to be shown of it
    const sold = answer.result?.data as Partial<typeof answer.result.data> | undefined
    return { saved: true, payments: sold?.data ?? [], Id: sold?.Id }
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    return unknown(error.reason || '没有收到服务器的回复')
  }
}

/** Prints a settled sale: at the server first, then here. */
export async function printSale(id: number, kind: string, totalMoney: number) {
  const answered = await post('Tea/PrintBill', { id, types: 1, jiezhang: kind, totalMoney }).catch(() => undefined)
  if (answered) await openRoomPhaseDetail(id, 1, kind, totalMoney)
}
