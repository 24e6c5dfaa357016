import type { Answer, ProviderAnswer } from '../../../contract'
import { jsonText } from '../../core/json'
import { post, RequestFailure, UNSENT } from '../../core/requests'
import type { WalletCode } from './payTypes'

/** How a scanned payment ended. Without an answer it is unknown, not refused: the customer may have paid. */
export type Charge =
  | { state: 'paid'; log_no: string }
  | { state: 'refused'; reason: string; by: 'server' | 'provider' }
  | { state: 'unknown'; reason: string; timedOut?: true }

/** The provider waits for the customer as well, before it answers. */
const PATIENCE = 60_000
const QUERY_EVERY = 6000
const QUERIES = 10

interface ChargeAsk {
  total_amount: number
  auth_code: string
  /** Some screens name the wallet. */
  payway?: WalletCode
}

/**
 * Takes an amount with the code on the customer's phone, and waits until the customer has confirmed it. `onWait` gets the
 * number under which the provider can be asked for it.
 */
export async function charge(ask: ChargeAsk, onWait: (out_trade_no: string) => unknown): Promise<Charge> {
  try {
    return await outcome(await post('Tea/ScanningMemeber', ask, { timeout: PATIENCE }), onWait)
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    if (error.isUnsent) return { state: 'refused', reason: UNSENT, by: 'server' }
    return { state: 'unknown', reason: error.reason || '支付请求没有得到回复' }
  }
}

function outcome(answer: Answer<'Tea/ScanningMemeber'>, onWait: (trade: string) => unknown): Charge | Promise<Charge> {
  const code = String(answer?.code)
  if (code === '0') return { state: 'refused', reason: String(answer.result || '付款失败'), by: 'server' }
  if (code === '2') return ofProvider(answer.result as ProviderAnswer | undefined, onWait)
  const trade = jsonText(String(answer?.result ?? ''), {} as { code?: string; trade_state?: string; err_msg?: string })
  if (String(trade.code) === '0' && String(trade.trade_state) === '1') {
    return { state: 'paid', log_no: String((trade as { log_no?: string }).log_no ?? '') }
  }
  if (trade.err_msg) return { state: 'refused', reason: trade.err_msg, by: 'provider' }
  return { state: 'unknown', reason: '支付平台的回复无法识别' }
}

async function ofProvider(answer: ProviderAnswer | undefined, onWait: (trade: string) => unknown): Promise<Charge> {
  const { log_no, out_trade_no } = answer?.resp_data ?? {}
  if (answer?.code === 'BBS00000') return { state: 'paid', log_no: log_no ?? '' }
  if (answer?.code === 'BBS10000' && out_trade_no) {
    await onWait(out_trade_no)
    return startPolling(out_trade_no)
  }
  if (!answer?.code || answer.code === 'BBS10000') return { state: 'unknown', reason: '支付平台的回复无法识别' }
  return { state: 'refused', reason: answer.msg || '付款失败', by: 'provider' }
}

/** Asks for a trade once; nothing unless the customer has paid. */
export async function paidTrade(out_trade_no: string) {
  const answer = await post('Tea/tradequery', { out_trade_no }, { timeout: 20_000 }).catch(() => undefined)
  if (answer?.code !== '1' || answer.result?.trade_state !== 'SUCCESS') return
  return { state: 'paid', log_no: answer.result.log_no } as const
}

/** Asks for the trade until the customer has confirmed it; the answer to the last query still counts. */
export function startPolling(out_trade_no: string) {
  return new Promise<Charge>(resolve => {
    const queries: Promise<void>[] = []
    const timer = setInterval(() => {
      queries.push(
        paidTrade(out_trade_no).then(paid => {
          if (!paid) return
          clearInterval(timer)
          resolve(paid)
        })
      )
      if (queries.length < QUERIES) return
      clearInterval(timer)
      void Promise.all(queries).then(() =>
        resolve({ state: 'unknown', reason: `客户没有在时限内确认，交易单号 ${out_trade_no}`, timedOut: true })
      )
    }, QUERY_EVERY)
  })
}
