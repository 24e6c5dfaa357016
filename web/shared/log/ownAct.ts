import { daysOfRecord } from '../../core/dates'
import { shopNow } from '../../core/shopTime'
import { ownSave, type Sent } from '../payment/sent'

/** Something that was done, as a log has it. */
interface Act {
  /** Staff name. */
  by: string
  time: string
  /** How much it was; every figure of the sentence, where the log tells it in one. */
  amounts: number[]
}

/** What a log has of these days, the last one included; nothing where it can't be read. */
export type ReadLog = (startdate: string, enddate: string) => Promise<Act[] | undefined>

/**
 * Whether a record was changed by what was `sent` from here, and not by another desk that has done just the same. Nothing
 * where the log can't be read or doesn't tell: then somebody has to be asked.
 */
export async function isOwnAct(sent: Sent, log: ReadLog, amounts: number[], { isAll }: { isAll: boolean }) {
  const isOwn = await ownSave(sent, [])
  const acts = await log(...daysOfRecord(shopNow()))
  if (!acts) return
  const { by = '' } = sent
  const lately = acts.filter(({ time }) => isOwn(by, time))
  const own = lately.filter(act => act.by === by)
  // where nothing else has changed the record, its own difference is the amount
  if (own.some(act => isAll || act.amounts.some(amount => amounts.includes(amount)))) return true
  // a log without any of it may be behind its record
  return lately.length && !own.length ? false : undefined
}
