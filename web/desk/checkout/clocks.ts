import { notDone, type Answered } from '../../core/accepted'
import { post } from '../../core/requests'

/** The clock of one bill, for whose checkout the server lets it stand. */
export interface Clock {
  isHeld: boolean
  readonly refused: string | undefined
  ask(): Promise<boolean>
}
/** By its bill, as the checkout knows it that was opened last: the one before may still be ending. */
export const clocks = new Map<number, Clock>()

const NOT_HELD = '计时没有暂停，可能另一收银台正在结账'
/** Only a code of 1 holds it, and not where its result refuses: a `status` of 0 counts nothing here. */
export const notHeld = (answer: Answered) => notDone(answer, 'code 1', NOT_HELD) ?? notDone(answer, 'status', NOT_HELD)

export const held = (id: number, roomid: number) => ({ resumeTime: 10, id, pauseid: 0, roomid, state: 9 }) as const

export async function giveBack(id: number, roomid: number) {
  await post('Tea/deliverResumeTime', { id, state: 9, roomid }, { keepalive: true }).catch(() => {})
  // a checkout that was opened meanwhile may have asked for it before this has arrived
  void clocks.get(id)?.ask()
}
