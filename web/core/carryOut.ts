import { confirmRefusal, readable, saveRefusal, type Accepted, type Answered } from './accepted'
import { covered } from './covered'
import { parseTime } from './dates'
import { jsonText } from './json'
import { inTime, RequestFailure } from './requests'
import { ask, failureReason, say } from './say'
import { operator } from './session'

export interface Try {
  name: string
  /** When it was sent, in milliseconds. */
  at: number
  arrived?: Booking['arrived']
}

/** What brings in or takes out money, goods or time, and so must not be carried out twice. */
export interface Booking {
  /** The same for every try: what is done, and the record that it changes ("Tea/AddPrePad 17"). */
  about: string
  /** How the operator knows this one: with its amount, "松风预付款100元". */
  name: string
  /** Reads the record again: whether it is there. Nothing where the record can't tell. */
  arrived?: () => Promise<boolean | undefined>
  /** Where the operator sees whether it is there, when no record is read: "出入库明细". */
  listedIn?: string
  /** There can be no second one (a bill is settled once): an earlier try that has arrived is this one. */
  isOnly?: boolean
  /** A try without an answer that this window knows nothing of: it was made before a restart. */
  earlier?: Try
}

export interface Operation<Answer> {
  /** Asked before anything is sent. */
  question?: string
  send: () => Promise<Answer>
  /** Covers the screen meanwhile, with this text. */
  cover?: string
  /** Said when it is done. */
  success?: string
  /** Said when a refusal brings no reason. */
  otherwise?: string
  /** Only a "1" says that it was done. */
  confirmed?: boolean
  /** Why the server refused, where the answer has a form of its own. */
  refused?: (answer: Answer) => string | undefined
  /** Says in the caller's own way why it was not done, or that nobody knows whether it was. */
  tell?: (reason: string, how: { isUnknown: boolean; answer?: Answer }) => void
  booking?: Booking
}

/** The answer is missing where only the record showed that it was done. */
export interface Done<Answer> {
  answer?: Accepted<Answer>
}

/** Bookings whose answer never came, by what they are about. A reload in the middle forgets none. */
const storage = 'unanswered'
const unanswered = new Map(Object.entries(jsonText<Record<string, Try>>(sessionStorage.getItem(storage), {})))
const keep = () => sessionStorage.setItem(storage, JSON.stringify(Object.fromEntries(unanswered)))
const answered = (key = '') => void (unanswered.delete(key) && keep())

const checkFirst = ({ listedIn }: Booking) => `请先${listedIn ? `在“${listedIn}”中` : ''}核实`

/** Whether the record shows it; nothing when it can't be read either. */
const found = async (arrived?: Booking['arrived']) => inTime(async () => arrived?.()).catch(() => undefined)

/** Whether to send, where an earlier try may have been carried out; 'done' when that one was all that was wanted. */
async function isWanted(booking: Booking, key: string): Promise<boolean | 'done'> {
  const { name, isOnly } = booking
  const earlier = unanswered.get(key) ?? booking.earlier
  const isThere = earlier && (await found(earlier.arrived))
  if (!earlier || isThere === false) return true
  const first = `${parseTime(earlier.at, '{h}:{i}')}提交的“${earlier.name}”`
  if (!isThere) {
    const text = `${first}没有收到回复，可能已经保存。${checkFirst(booking)}，确认没有保存再提交。`
    return ask(text, '提示', { type: 'warning', button: '没有保存，再次提交' })
  }
  answered(key)
  if (isOnly) return 'done'
  const again = await ask(`${first}已经保存。还要再提交“${name}”吗？`, '提示', { type: 'warning', button: '再次提交' })
  return again || (earlier.name === name && 'done')
}

/**
 * Asks, sends, and says how that ended; gives nothing unless it was done. A booking without an answer may have been
 * carried out: its record is read again and the operator learns whether it arrived; where no record tells, the next try
 * asks first. The screen stays as it is, so whoever called reads anew what has changed.
 */
export async function carryOut<Answer>(operation: Operation<Answer>): Promise<Done<Answer> | undefined> {
  const { question, send, cover, success, otherwise, confirmed, refused, booking } = operation
  const tell: NonNullable<typeof operation.tell> = operation.tell ?? (reason => say.error(reason))
  if (question && !(await ask(question, '提示', { type: 'warning' }))) return

  // each shop numbers its own records, and one window may serve several
  const key = `${operator().shopId}:${booking?.about}`
  const wanted = !booking || (await isWanted(booking, key))
  if (!wanted) return
  const succeeded = (answer?: Accepted<Answer>) => {
    if (success) say.success(success)
    return { answer }
  }
  if (wanted === 'done') return succeeded()

  if (booking) {
    unanswered.set(key, { name: booking.name, at: Date.now(), arrived: booking.arrived })
    keep()
  }
  try {
    const answer = await (cover === undefined ? inTime(send) : covered(send, cover))
    const why = confirmed ? confirmRefusal : saveRefusal
    if (booking && !refused) readable(answer as Answered)
    const reason = refused ? refused(answer) : why(answer as Answered, otherwise)
    answered(key)
    if (reason === undefined) return succeeded(answer as Accepted<Answer>)
    tell(reason, { isUnknown: false, answer })
  } catch (error) {
    const reason = failureReason(error)
    const { status = 500, reason: given } = error as RequestFailure
    if (!booking || status < 500) {
      answered(key)
      return void (reason && tell(reason, { isUnknown: false }))
    }
    const look = () => found(booking.arrived)
    const isThere = await (cover === undefined ? look() : covered(look, '正在核实是否已经保存'))
    if (isThere) {
      answered(key)
      return succeeded()
    }
    const what = isThere === false ? '没有保存' : `可能已经保存，${checkFirst(booking)}，再次提交时会先询问`
    const told = `${given || '没有收到服务器的回复'}，${what}`
    if (operation.tell) operation.tell(told, { isUnknown: isThere === undefined })
    else say.error(`${booking.name}：${told}`)
  }
}
