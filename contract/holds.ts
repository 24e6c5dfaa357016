import type { Envelope } from './base'

/** A clock that is stopped before the checkout, by hand or at a time set beforehand. */

export interface HoldsEndpoints {
  /** Stops it now (预结账), and lets it go on (继续消费). `yudate` is that time. */
  'Tea/UpYujiezhangBillCheck': { ask: { Id: number; yudate: string }; answer: Envelope<null> }
  'Tea/DelYujiezhangBillCheck': { ask: { Id: number }; answer: Envelope<null> }
  /** Stops it at the time `yudate`, and calls that off. */
  'Tea/UpYujiezhangBill': { ask: { Id: number; yudate: string }; answer: Envelope<null> }
  'Tea/DelYujiezhangBill': { ask: { Id: number }; answer: Envelope<null> }
}
