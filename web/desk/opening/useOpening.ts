import { ref, watch } from 'vue'
import type { MemberRecord, NewBill } from '../../../contract'
import { quietly, understood } from '../../core/accepted'
import { readDate } from '../../core/dates'
import { atMost3s } from '../../core/lasting'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { operator } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { useForm } from '../../shared/form/useForm'
import { rowOf } from '../board/rooms'
import { readBooking } from '../bookings/loadBooking'
import type { ChosenRoom, Desk } from '../desk'
import { timeAfter } from '../durations'
import { fault, newBill, otherBooking, withMember } from './newBill'
import type { FromBooking } from './openBill'

/** What is asked for a new bill. */
interface Opening extends NewBill {
  /** After so long the clock stops by itself. */
  hours: number
  minutes: number
  memberText: string
  member: Pick<MemberRecord, 'Id' | 'CardName'> | null
}

const refusals: Record<string, string> = { 0: '已开单', 2: '共享时间已用完，请充值' }

/** Whether the room has the bill that was opened at this time; nothing when nobody can tell. */
async function isOpen(roomid: number, opened: string) {
  const answer = await quietly(post('Tea/GetRoomBill', { roomids: roomid }))
  return answer && !!answer.bill?.some(({ orderdate }) => Number(readDate(orderdate)) === Number(readDate(opened)))
}

export function useOpening({ board }: Pick<Desk, 'board'>, room: ChosenRoom, from?: FromBooking) {
  /** Where the board still shows a free room, no other answer is waited for. */
  const mayBeBooked = () => from !== undefined || rowOf(board.data, room.roomid)?.state !== 0

  function offered(): Opening {
    const bill = newBill(room, operator().staffId, shopNow(), from)
    const memberText = from?.takeOver && bill.vipcard ? `${from.booking.preorderuser}(${from.booking.telphone})` : ''
    return { ...bill, hours: 0, minutes: 0, memberText, member: null }
  }

  const form = useForm({
    load: offered,
    typed: opening => ({ ...opening }),
    fault: typed => fault(typed, shopNow()),
    save: ({ hours, minutes, memberText: _text, member, ...typed }) => ({
      async send() {
        // from here on the bill tells whose it is
        fetchMember.drop()
        // nobody waits for a server that doesn't tell: a bill that is opened much later is nobody's
        const booking = mayBeBooked() ? await atMost3s(readBooking(room.roomid)) : undefined
        const changed = booking === undefined ? undefined : otherBooking(booking, shopNow(), from)
        if (changed) return { code: '0' as const, result: changed }
        const ask = { hours, miniues: minutes, model: withMember(typed, member) }
        const answer = await post('Tea/deliverNewBill', ask)
        const reason = refusals[answer?.code]
        return reason ? { code: '0', result: reason } : answer
      },
      success: typed.isbook ? '预订开单成功' : '开单成功',
      booking: {
        about: `Tea/deliverNewBill ${room.roomid}`,
        name: `${room.roomname}开单`,
        arrived: () => isOpen(room.roomid, typed.orderdate)
      }
    })
  })

  const stopsAt = ref('')
  watch(
    () => [form.typed?.hours, form.typed?.minutes],
    (_now, [before]) => {
      const { hours, minutes } = form.typed!
      if (before !== undefined) stopsAt.value = timeAfter(shopNow(), hours, minutes)
    }
  )

  const fetchMember = newest((id: number) => post('Member/GetSearchMemListForOne', { id }))

  /** Stands in the form at once: whoever opens the bill right away opens it for this member. */
  async function pickMember({ Id, CardName, Mobile }: Pick<MemberRecord, 'Id' | 'CardName' | 'Mobile'>) {
    const typed = form.typed!
    const { member, memberText } = typed
    Object.assign(typed, { member: { Id, CardName }, memberText: `${CardName}(${Mobile})` })
    const isFound = await understood(fetchMember(Id), ([member]) => !!member, '关联会员失败')
    if (isFound) return say.success('关联会员操作成功')
    if (isFound === false) say.error('关联会员失败')
    Object.assign(typed, { member, memberText })
  }

  // another text in the field is no longer the member who was picked
  function typeMember(memberText: string) {
    Object.assign(form.typed!, { member: null, memberText })
    fetchMember.drop()
  }

  return { form, stopsAt, pickMember, typeMember }
}
