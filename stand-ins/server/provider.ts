import type { ProviderAnswer } from '../../contract'
import { kept, nextId, type Shop } from './company'
import { refuse } from './visit'

/** The payment provider behind the shop. The code on the customer's phone tells how the payment ends. */

/** What a customer has paid, under the provider's number of the payment. */
export interface Received {
  log_no: string
  amount: number
  code: string
}

/** The provider's own account of the shop: it knows nothing of bills, and the shop's books nothing of it. */
export const received = kept((): Received[] => [])

/** Trades that the customer still has to confirm, with the queries that are left. */
const trades = kept(() => new Map<string, { left: number; amount: number; code: string }>())

export function charge(shop: Shop, amount: number, code: string): ProviderAnswer {
  if (code.startsWith('paid')) {
    const log_no = `LOG${nextId()}`
    received(shop).push({ log_no, amount, code })
    return { code: 'BBS00000', msg: '支付成功', resp_data: { log_no } }
  }
  const waits = code.startsWith('never') ? Infinity : Number(/^wait(\d+)/.exec(code)?.[1])
  if (!waits) return { code: 'BBS20001', msg: '付款码已失效，请刷新后重试' }
  const out_trade_no = `T${nextId()}`
  trades(shop).set(out_trade_no, { left: waits, amount, code })
  return { code: 'BBS10000', msg: '等待用户确认', resp_data: { out_trade_no } }
}

export function askForTrade(shop: Shop, out_trade_no: string) {
  const trade = trades(shop).get(out_trade_no) ?? refuse('交易不存在')
  trade.left--
  const isPaid = trade.left <= 0
  const log_no = isPaid ? `LOG-${out_trade_no}` : ''
  if (trade.left === 0) received(shop).push({ log_no, amount: trade.amount, code: trade.code })
  return { trade_state: isPaid ? 'SUCCESS' : 'USERPAYING', total_amount: trade.amount, log_no }
}
