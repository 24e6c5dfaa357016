import type { Entry, PayLine } from './entry'
import type { WalletCode } from './payTypes'
import type { PaidFor, Payment } from './till'

/**
 * What versions up to 5.0.4 have stored: all money for one thing in one record. A shop may have some of it on the day of
 * its update.
 */
export interface EarlierMoney
  extends PaidFor, Pick<Payment, 'id' | 'window' | 'by'>, Partial<Pick<Payment, 'reason' | 'tried'>> {
  lines: PayLine[]
  entry?: Entry
  agreed?: number
  awaited?: { payway: WalletCode; amount: number; at: number; trade?: string; reason?: string }
}

export function earlierPayments({ lines, entry, agreed = 0, awaited, reason, tried, ...of }: EarlierMoney): Payment[] {
  const made = lines.map(({ paytype, realValue, scanned }): Payment => ({
    ...of,
    ...{
      id: `${of.id}/${paytype}`,
      payway: paytype as WalletCode,
      amount: realValue,
      at: Number(of.id.split(':').at(-1)) || 0
    },
    ...{ log_no: scanned ?? '', reason, tried, beside: entry && { [of.key]: { entry, agreed } } }
  }))
  return awaited ? [...made, { ...of, id: `${of.id}/${awaited.at}`, ...awaited }] : made
}
