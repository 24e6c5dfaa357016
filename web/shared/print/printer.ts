import type { PrintableBill, ReceiptPrinter, RechargeSlip } from '../../../contract'
import { quietly } from '../../core/accepted'
import { atMost3s } from '../../core/lasting'
import { patience, post } from '../../core/requests'
import { say } from '../../core/say'
import { session } from '../../core/session'
import { showPaper } from './onScreen'
import { drawn, printSilently, type PrintResult } from './print'
import Receipt from './Receipt.vue'
import { receiptData, receiptShop, type ReceiptKind } from './receiptData'
import RechargeReceipt from './RechargeReceipt.vue'
import { loadSwitches, receiptSwitches } from './switches'

/** How the print of one bill ended. */
interface PrintOutcome extends PrintResult {
  id: number
}

type Outcome = PrintResult & { kind?: 'warning' }

const failed = (message: string, kind?: 'warning'): Outcome => ({ ok: false, message, kind })

const NO_BILL = '收银台没有取到这张账单'
const NO_PRINTER = '收银台还没有默认打印机'

const silent = () => session.get('Isjingmo') === '0'

/**
 * Prints the receipt of a bill. `types` 1 is the short form of a sale without a room; `jiezhang` is "免单", "挂单" or
 * "主账单", and anything else means the last; `totalMoney` is the total of a hung bill. Every call ends in one toast
 * and tells its own `acknowledge` once.
 */
export async function openRoomPhaseDetail(
  id: number,
  types?: unknown,
  jiezhang?: string,
  totalMoney?: number | string,
  acknowledge?: (outcome: PrintOutcome) => void
) {
  const kind: ReceiptKind = jiezhang === '免单' || jiezhang === '挂单' ? jiezhang : '主账单'
  const { ok, message } = report(await printBill(id, Number(types) === 1, kind, totalMoney))
  acknowledge?.({ id, ok, message })
}

async function printBill(id: number, printType: boolean, kind: ReceiptKind, totalMoney?: number | string) {
  const switched = loadSwitches()
  let printer: PrintableBill['printer']
  let obj: ReturnType<typeof receiptData>
  try {
    const answer = await post('Tea/PrintBill_ById', { id }, { timeout: patience })
    if (answer.code !== '1') return failed(answer.result || NO_BILL)
    // without them it would lack most of its lines
    await atMost3s(switched)
    printer = answer.result.printer
    obj = receiptData(answer.result, { kind, printType, totalMoney, shop: receiptShop(), switches: receiptSwitches() })
  } catch {
    return failed(NO_BILL)
  }
  if (silent()) return send(printer, () => drawn(Receipt, { obj }))
  showPaper({ title: printType ? '订单详情' : '结账单', component: Receipt, props: { obj } })
  return failed('已在电脑收银台弹出小票，需要在电脑上确认后才会出纸', 'warning')
}

/** Prints the slip of a recharge. */
export async function printRecharge(record: Partial<RechargeSlip> | null | undefined) {
  report(await printSlip(record ?? {}))
}

async function printSlip(slip: Partial<RechargeSlip>) {
  const props = { shop: session.get('ShopName'), slip }
  if (!silent()) {
    showPaper({ title: '会员充值单', width: 280, component: RechargeReceipt, props })
    return failed('已在电脑收银台弹出充值单，需要在电脑上确认后才会出纸', 'warning')
  }
  return send(await quietly(post('Printer/GetPrinterStatic', {}, { timeout: patience })), () =>
    drawn(RechargeReceipt, props)
  )
}

async function send(printer: ReceiptPrinter | null | undefined, draw: () => ReturnType<typeof drawn>) {
  if (!printer?.printname) return failed(NO_PRINTER)
  if (printer.sn) return failed('云打印还没有接上，小票没有发出')
  let paper: ReturnType<typeof drawn>
  try {
    paper = draw()
  } catch {
    return failed('出票窗口没准备好')
  }
  const sent = printSilently('PrinterModel3', paper.element, printer.printname)
  return sent.finally(paper.drop)
}

function report(outcome: Outcome) {
  say[outcome.ok ? 'success' : (outcome.kind ?? 'error')](outcome.message)
  return outcome
}
