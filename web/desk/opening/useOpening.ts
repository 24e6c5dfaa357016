import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { MemberRecord } from '../../../contract'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { operator } from '../../core/session'
import { timeAfter } from '../../shared/bill/durations'
import { rulesFor } from '../../shared/bill/rules'
import type { ChosenRoom, Desk } from '../desk'
import { addGoods } from '../order/addGoods'
import { showVisit } from '../room/showRoom'
import { fault, newBill, withMember } from './newBill'
import type { FromBooking } from './openBill'

export function useOpening(desk: Desk, room: ChosenRoom, from?: FromBooking) {
  const bill = reactive(newBill(room, operator().staffId, new Date(), from))
  const rules = computed(() => rulesFor(desk.rules.value, room))

  const hours = ref(0)
  const minutes = ref(0)
  const stopsAt = ref('')
  watch([hours, minutes], () => (stopsAt.value = timeAfter(new Date(), hours.value, minutes.value)))

  const member = shallowRef<MemberRecord>()
  const memberText = ref(from?.takeOver && bill.vipcard ? `${from.booking.preorderuser}(${from.booking.telphone})` : '')
  const fetchMember = newest((id: number) => post('Member/GetSearchMemListForOne', { id }))

  async function pickMember(id: number) {
    const answer = await fetchMember(id).catch((error: unknown) => say.failure(error))
    if (!answer) return
    const found = answer.code === '1' ? answer.result[0] : undefined
    if (!found) return say.error('关联会员失败')
    member.value = found
    memberText.value = `${found.CardName}(${found.Mobile})`
    say.success('关联会员操作成功')
  }

  // another text in the field is no longer the member who was picked
  function typeMember(text: string) {
    memberText.value = text
    member.value = undefined
    fetchMember.drop()
  }

  /** False while something is missing; true when the bill is open. */
  async function deliverNewBill() {
    const missing = fault(bill, new Date())
    if (missing) {
      say.error(missing)
      return false
    }
    const answer = await post('Tea/deliverNewBill', {
      hours: hours.value,
      miniues: minutes.value,
      model: withMember({ ...bill }, member.value)
    }).catch((error: unknown) => say.failure(error))
    if (!answer) return
    if (answer.code === '0') return say.error('已开单')
    if (answer.code === '2') return say.error('共享时间已用完，请充值')
    say.success(bill.isbook ? '预订开单成功' : '开单成功')
    desk.board.reread(room.roomid)
    void addGoods(showVisit(desk, room))
    return true
  }

  return { bill, rules, hours, minutes, stopsAt, memberText, pickMember, typeMember, deliverNewBill }
}
