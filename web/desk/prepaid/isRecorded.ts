import type { PaymentRecord } from '../../../contract'

type Payment = Pick<PaymentRecord, 'paytypeid' | 'paymoney' | 'MasterName'>

/**
 * Whether a payment has come onto a bill and still counts: what was given back since stands beside it. Nothing where it
 * may be that of another desk.
 */
export function isRecorded(
  now: readonly Payment[],
  before: readonly Payment[],
  { paytype, money }: { paytype: string; money: number },
  operator: string
) {
  const count = (payments: readonly Payment[], amount: number, by?: string) =>
    payments.filter(
      ({ paytypeid, paymoney, MasterName }) =>
        String(paytypeid) === paytype && Number(paymoney) === amount && (by === undefined || MasterName === by)
    ).length
  const left = (payments: readonly Payment[]) => count(payments, money) - count(payments, -money)
  return left(now) > left(before) && (count(now, money, operator) > count(before, money, operator) || undefined)
}
