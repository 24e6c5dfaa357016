import type { Envelope } from './base'

/** A clock that is stopped before the checkout, by hand or at a time set beforehand. */

export interface HoldsEndpoints {
  /** 预结账 now, and back: 继续消费. */
  'Tea/UpYujiezhangBillCheck': { ask: { Id: number; yudate: string }; answer: Envelope<null> }
  'Tea/DelYujiezhangBillCheck': { ask: { Id: number }; answer: Envelope<null> }
  /** 预结账 at a time set beforehand, and without it again. */
  'Tea/UpYujiezhangBill': { ask: { Id: number; yudate: string }; answer: Envelope<null> }
  'Tea/DelYujiezhangBill': { ask: { Id: number }; answer: Envelope<null> }
}
