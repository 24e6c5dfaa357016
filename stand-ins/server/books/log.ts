import type { MemberOperation, OperationLogType } from '../../../contract'
import { kept, nextId } from '../company'
import type { Deed } from '../visit'
import { writeOf } from './messages'

/** The log of operations, in the words that its lists filter by. */
export type Operation = OperationLogType | MemberOperation

export interface LogEntry {
  OpCode: number
  at: Date
  Type: Operation
  /** Staff name. */
  Operator: string
  Device: 'pc' | 'phone' | 'ipad'
  /** What was done, in a sentence. */
  Memo: string
  Total: number
  BillCode: string
  RoomName: string
  Mem: string
  Telphone: string
  CardID: string
  /** JSON text: the goods of a cancelled line. */
  OtherData: string
}

export const operations = kept((): LogEntry[] => [])

/** Writes down what was done. */
export function log(deed: Deed, Type: Operation, about: Partial<LogEntry> = {}) {
  const { shop, operator, at } = deed
  const entry: LogEntry = {
    OpCode: nextId(),
    at,
    Type,
    Operator: operator.MasterName,
    Device: 'pc',
    Memo: '',
    Total: 0,
    BillCode: '',
    RoomName: '',
    Mem: '',
    Telphone: '',
    CardID: '',
    OtherData: '',
    ...about
  }
  operations(shop).push(entry)
  writeOf(deed, entry)
}
