import { formatDate } from './dates'
import { granted, type Needed } from './permission'
import { inTime } from './requests'
import { ask, dropQuestions } from './say'
import { operator } from './session'
import { closeTry, isOpenTry, unansweredTry, UNSURE, type Try } from './unanswered'

/** What brings in or takes out money, goods or time, and so must not be carried out twice. */
export interface Booking {
  /** The same for every try: what is done, and the record that it changes ("Tea/AddPrePad 17"). */
  about: string
  /** Which one it is, where several share their `about`: any quick sale asks about the last one. */
  work?: string
  /** How the operator knows this one: with its amount, "松风预付款100元". */
  name: string
  /** Reads the record again: whether it is there. Nothing where the record can't tell. */
  arrived?: () => Promise<boolean | undefined>
  /** Where the operator sees whether it is there, when no record is read: "出入库明细". */
  listedIn?: string
  /** The right that opens this list: whoever lacks it is told whom to ask. */
  listedFor?: Needed
  /** There can be no second one (a bill is settled once): an earlier try that has arrived is this one. */
  isOnly?: boolean
  /** A try without an answer that was kept elsewhere. */
  earlier?: Try
}

/** Where the operator can see whether it is there. */
export const checkFirst = ({ listedIn, listedFor }: Booking) =>
  `请先${granted(listedFor) ? '' : '让经理或老板'}${listedIn ? `在“${listedIn}”中` : ''}核实`

/** Each shop numbers its own records, and one window may serve several. */
export const keyOf = ({ about }: Pick<Booking, 'about'>) => `${operator().shopId}:${about}`

/** Whether this window has sent such a thing, and nobody knows yet what came of it. */
export const isUnanswered = (booking: Pick<Booking, 'about'>) => isOpenTry(keyOf(booking))

/** Whether the record shows it; nothing when it can't be read either. */
export const found = async (arrived?: Booking['arrived']) => inTime(async () => arrived?.()).catch(() => undefined)

/** Whether to send, where an earlier try may have been carried out; 'done' when that one was all that was wanted. */
export async function isWanted(booking: Booking): Promise<boolean | 'done'> {
  const { name, work, isOnly } = booking
  const key = keyOf(booking)
  const earlier = (await unansweredTry(key)) ?? booking.earlier
  if (!earlier) return true
  const isThere = await found(earlier.arrived)
  const mayCome = Date.now() - earlier.at < UNSURE
  if (isThere === false && !mayCome) return true

  // goods that were added since are on no earlier try
  const isSame = earlier === booking.earlier || (earlier.work === work && earlier.name === name)
  const first = `${formatDate('m月d日HH:MM', earlier.at)}提交的“${earlier.name}”`
  if (!isThere) {
    const text =
      isThere === false
        ? `${first}没有收到回复，现在还查不到，但可能还在保存。请过两分钟再提交，以免重复。`
        : `${first}没有收到回复，可能已经保存。${checkFirst(booking)}，确认没有保存再提交。`
    const other = isThere === undefined ? (isSame ? '已经保存' : '已经保存，继续本单') : undefined
    earlier.unask = dropQuestions
    const answer = await ask(text, '提示', { type: 'warning', button: '没有保存，再次提交', other })
    earlier.unask = undefined
    // it has turned out while somebody was asked, and that was told
    if (earlier.isKnown) return false
    if (answer !== 'other') return answer
  }
  await closeTry(key, earlier)
  // it is known whether that was this very one
  if (isSame ? work : !isThere || earlier.work !== work) return isSame ? 'done' : true
  // without a record of its own it may have been another one
  if (isOnly && (booking.arrived || isSame)) return 'done'
  const again = await ask(`${first}已经保存。还要再提交“${name}”吗？`, '提示', { type: 'warning', button: '再次提交' })
  return again || (isSame && 'done')
}
