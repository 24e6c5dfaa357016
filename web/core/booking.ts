import { formatDate } from './dates'
import { mayCome, stepAfter } from './earlierTry'
import { granted, type Needed } from './permission'
import { lateSaves } from './progress'
import { inTime } from './requests'
import { ask, dropQuestions, say } from './say'
import { operator } from './session'
import { shopTimeAt } from './shopTime'
import { closeTry, confirmTry, isOpenTry, replaceTry, unansweredTries, type Try } from './unanswered'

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
  /** `arrived` compares a balance or a count, which tells nothing any more once something else has changed it. */
  compares?: boolean
  /** Where the operator sees whether it is there, when no record is read: "出入库明细". */
  listedIn?: string
  /** The right that opens this list: whoever lacks it is told whom to ask. */
  listedFor?: Needed
  /** There can be no second one (a bill is settled once): an earlier try that has arrived is this one. */
  isOnly?: boolean
  /** A new record: only the operator knows whether it is one more, or the earlier one with what was corrected. */
  isNew?: boolean
  /** A try without an answer that was kept elsewhere. */
  earlier?: Try
}

/** Where the operator sees it, or who does. */
const place = ({ listedIn, listedFor }: Booking) =>
  `${granted(listedFor) ? '' : '让经理或老板'}${listedIn ? `在“${listedIn}”中` : ''}`

export const checkFirst = (booking: Booking) => `请先${place(booking)}核实`

/** Each shop numbers its own records, and one window may serve several. */
export const keyOf = ({ about }: Pick<Booking, 'about'>) => `${operator().shopId}:${about}`

/** Whether this window has sent such a thing, and nobody knows yet what came of it. */
export const isUnanswered = (booking: Pick<Booking, 'about'>) => isOpenTry(keyOf(booking))

/** Whether the record shows it; nothing when it can't be read either. */
export const found = async (arrived?: Booking['arrived']) => inTime(async () => arrived?.()).catch(() => undefined)

/** Whether to send, where earlier tries may have been carried out; 'done' when such a one was all that was wanted. */
export async function isWanted(booking: Booking): Promise<boolean | 'done'> {
  const all = await unansweredTries(keyOf(booking))
  // one that was kept elsewhere is still open: what is done by now was another
  const tries = booking.earlier ? all.filter(({ isDone }) => !isDone) : all
  if (!tries.length && booking.earlier) tries.push(booking.earlier)
  for (const earlier of tries) {
    const answer = await isWantedBeside(earlier, booking)
    if (answer !== true) return answer
  }
  return true
}

async function isWantedBeside(earlier: Try, booking: Booking): Promise<boolean | 'done'> {
  const { name, work, isNew, isOnly } = booking
  const key = keyOf(booking)
  // a closed window reads nothing any more, but where there is only one, the record of this one is that of the other; what
  // was kept elsewhere knows its own
  const arrived = earlier.arrived ?? (booking.earlier ?? (isOnly ? booking : undefined))?.arrived
  const step = stepAfter(earlier, booking, await found(arrived))
  if (step === 'send') return true
  if (step === 'done') {
    await closeTry(key, earlier)
    return 'done'
  }

  const first = `${formatDate('m月d日HH:MM', shopTimeAt(earlier.at))}提交的“${earlier.name}”`
  function tellWhere() {
    say.info(`“${earlier.name}”已经保存，需要更正请${place(booking)}修改`)
    // its list may have been read before
    lateSaves.value++
  }

  async function isWantedAgain() {
    const text = `${first}已经保存。${isNew ? `“${name}”是另一笔吗？` : `还要再提交“${name}”吗？`}`
    const buttons = isNew ? { button: '这是另一笔', cancel: '已经保存' } : { button: '再次提交' }
    const answer = await ask(text, '提示', { type: 'warning', ...buttons })
    if (answer) await closeTry(key, earlier)
    else if (isNew) tellWhere()
    return answer
  }
  if (step === 'again') return isWantedAgain()

  // goods that were added since are on no earlier try
  const isSame = earlier === booking.earlier || (earlier.work === work && earlier.name === name)
  const isAnother = isNew && !isSame
  const text =
    step === 'wait'
      ? `${first}没有收到回复，现在还查不到，但可能还在保存。请过两分钟再提交，以免重复。`
      : `${first}没有收到回复，可能已经保存。${checkFirst(booking)}，${isAnother ? '已经保存的请在那里更正' : '确认没有保存再提交'}。`
  const button = isAnother ? '这是另一笔' : '没有保存，再次提交'
  const other = step === 'check' ? (isSame || isNew ? '已经保存' : '已经保存，继续本单') : undefined
  earlier.unask = dropQuestions
  const answer = await ask(text, '提示', { type: 'warning', button, other })
  earlier.unask = undefined
  // it has turned out while somebody was asked, and that was told
  if (earlier.isKnown || !answer) return false
  if (answer === true) {
    // of another one nobody has to hear again, once nothing can come of it any more
    if (isNew && (isSame || !mayCome(earlier))) await replaceTry(key, earlier)
    return true
  }

  await confirmTry(key, earlier)
  if (isNew) {
    tellWhere()
    return false
  }
  if (isSame && !work && !isOnly) return isWantedAgain()
  await closeTry(key, earlier)
  return isSame ? 'done' : true
}
