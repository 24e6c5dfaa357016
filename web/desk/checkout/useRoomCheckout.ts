import { computed, onUnmounted, shallowRef } from 'vue'
import type { MemberRecord } from '../../../contract'
import { accepted } from '../../core/accepted'
import { isUnanswered } from '../../core/booking'
import { roundMoney } from '../../core/money'
import { inTime, post } from '../../core/requests'
import { say, tell } from '../../core/say'
import { operator } from '../../core/session'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import type { Entry } from '../../shared/payment/entry'
import { tellNewDue } from '../../shared/payment/newDue'
import { keyOf, unsaved } from '../../shared/payment/taken'
import { keep, tell as tellTaken } from '../../shared/payment/till'
import { kindOf, slipTotal } from '../../shared/payment/toSave'
import { useCheckout, type Settling } from '../../shared/payment/useCheckout'
import { openRoomPhaseDetail } from '../../shared/print/printer'
import { maintainAfterCheckout } from '../maintenance/maintenance'
import { returnSurplus } from '../prepaid/prepaid'
import { keysOf } from '../prepaid/unbooked'
import type { RoomVisit } from '../visit'
import { chargeRefusal } from './chargeRefusal'
import { holdClock } from './hold'
import { loadCheckout, type CheckoutBill, type LoadedCheckout } from './loadCheckout'
import { usePrintState } from './printState'
import { rounding, type PaidRounding } from './rounding'
import { approvalFor, saveRoomBill, settlement } from './saveRoomBill'

const MINUTE = 60_000
/** Minutes after which an untouched checkout lets the clock run on. */
const PATIENCE = 9

/** The checkout of one room's bill, from the held clock to the saved bill. `close` takes the dialog away. */
export function useRoomCheckout(visit: RoomVisit, close: (settled?: boolean) => void) {
  const { desk, room } = visit
  const { Id } = visit.bill
  const hold = holdClock(desk.board, room.roomid, Id)
  const loaded = shallowRef<LoadedCheckout>()
  /** Another desk may merge a bill while this is open. */
  const keys = () => keysOf({ bill: visit.bill, record: loaded.value?.record ?? visit.record })
  const Irounding = rounding(desk, keys().bills)
  const { isPrinted, savePrintState } = usePrintState()
  let looksLeft = 0
  let isGone = false

  const checkout = useCheckout<CheckoutBill>({
    of: {
      key: keyOf.bill(Id),
      name: room.title,
      get form(): PaidRounding {
        return { rounding: Irounding.value }
      }
    },
    keys: () => keys().bills,
    doubts: () => ({ beside: keys().prepaid, held: hold.heldElsewhere, onDenied: hold.deny }),
    booking: () => settlement(visit, Id),
    savedBefore() {
      close()
      desk.board.rereadRoom(room.roomid)
    },
    staffid: () => operator().staffId,
    refusal: () => chargeRefusal(visit, Id),
    async save(settling, late) {
      const password = await approvalFor(settling.closing, visit)
      if (password === undefined) return
      const saved = await saveRoomBill(visit, Id, { settling, password, late })
      if (saved) return saved
      // a silent server has been waited for long enough
      if (!isUnanswered(settlement(visit, Id))) await inTime(() => follow(settling))
    },
    saved
  })

  function giveUp(reason: string) {
    say.error(reason)
    close()
  }

  /** The member of the bill, as far as this desk knows. */
  const knownMember = () => (loaded.value ? loaded.value.basis.member : visit.record?.currentBill)?.vipcard

  async function load(vipcard: unknown) {
    const read = () => loadCheckout(room.roomid, Id, vipcard)
    const { isGranted } = hold
    const asking = hold.ask()
    // the clock stands already, and the sums with it
    const reading = isGranted ? read() : undefined
    if (!(await asking)) return '暂停计时失败，请稍后再试'
    if (hold.refused) say.warning(hold.refused)
    if (!isGone) hold.mark()
    // where it was refused it may have run meanwhile
    return reading === undefined || hold.refused ? read() : reading
  }

  /**
   * Begins the checkout, or begins it anew from the server's bill, where `before` says so with what was entered. Tells
   * whether it has. `vipcard` is the member that the bill should have by now.
   */
  async function openCheckout(before?: Entry, vipcard: unknown = knownMember()) {
    if (checkout.busy || checkout.isSettled) return false
    const result = await checkout
      .alone('load', () => load(vipcard))
      .catch((fault: unknown) => {
        giveUp('结账数据异常，请稍后再试！')
        throw fault
      })
    if (isGone) return false
    if (typeof result === 'string') giveUp(result)
    else begin(result, before)
    return typeof result !== 'string'
  }

  function begin(bill: LoadedCheckout, before?: Entry) {
    loaded.value = bill
    looksLeft = PATIENCE
    checkout.start({ ...bill.basis, rounding: Irounding.value }, before)
    // nothing is rounded off what is given back, and what was prepaid beyond the due comes on top
    const { oddAmount, surplus } = checkout.sums!
    if (checkout.overpaid > 0) void prepayTaken(roundMoney(checkout.overpaid - oddAmount + surplus))
  }

  /** As prepaid money it comes onto the bill, and what is too much can be given back. */
  async function prepayTaken(surplus: number) {
    const { bills, prepaid } = keys()
    for (const payment of unsaved(bills)) {
      const { key, payway, amount, log_no } = payment
      const form = { paytype: String(payway), payvalue: amount, memo: `流水号 ${log_no}` }
      await keep(payment, { key: prepaid[bills.indexOf(key)], record: '预付款', form, isFromCheckout: true })
      tellTaken(payment)
    }
    close()
    const text =
      surplus > 0
        ? `已收到的扫码付款比应付金额多${surplus}元。请再次结账：先把它记为预付款，再退回多出的部分。`
        : '已收到的扫码付款超过抹零后的应付金额。请再次结账：先把它记为预付款。'
    await tell(text, '付款多于应付', { button: '知道了' })
  }

  /**
   * Goods may have been added elsewhere, or a discount has ended: then the checkout begins again, with the money that
   * was taken already.
   */
  async function follow(before: Pick<Settling<CheckoutBill>, 'sums' | 'entry'>) {
    const now = await loadCheckout(room.roomid, Id, knownMember())
    if (isGone) return
    // its push may have come while this desk was saving: the board looks again whether the bill is still there
    if (typeof now === 'string') return desk.board.rereadRoom(room.roomid)
    const entry = await checkout.renewed({ ...now.basis, rounding: Irounding.value }, before)
    if (!entry || isGone) return
    begin(now, entry)
    if (checkout.overpaid <= 0) tellNewDue(checkout.payable)
  }

  function saved({ sums, entry, closing }: Settling<CheckoutBill>) {
    if (room.isweihu === 'True') void maintainAfterCheckout(room)
    if (isPrinted.value) {
      void openRoomPhaseDetail(Id, 'jeizhang', kindOf(closing), slipTotal(sums, entry, closing))
    }
    if (!isGone) close(true)
    // the detail of this bill, and whatever was opened from it
    const isOther = (other?: RoomVisit) => other?.record?.currentBill.Id !== Id
    desk.dialogs.closeAbout(room.roomid, ({ props }) => isOther(props.visit as RoomVisit | undefined))
  }

  const clock = setInterval(() => {
    if (!looksLeft || --looksLeft > 0) return
    const isSaving = checkout.busy === 'save' && !desk.dialogs.isOpen(SecretDialog, room.roomid)
    if (checkout.locked || checkout.busy === 'scan' || isSaving) {
      // it waits for the money, and the clock with it
      looksLeft = 1
      void hold.ask()
      return
    }
    const text = hold.isHeld ? '结账超时，已关闭结账窗口并恢复计时' : '结账超时，已关闭结账窗口'
    close()
    void tell(text, '结账超时')
  }, MINUTE)

  onUnmounted(async () => {
    isGone = true
    clearInterval(clock)
    hold.unmark()
    // what it asks for belongs to these sums: an approval, or a surplus to give back
    desk.dialogs.closeAbout(room.roomid, ({ dialog, props }) => dialog !== SecretDialog && props.surplus === undefined)
    // the clock stands until a payment or a save that was sent has ended: its amount has to hold
    if (await checkout.end()) return hold.forget()
    const isShown = () => desk.dialogs.shown.some(({ props }) => props.visit === visit)
    if ((await hold.release()) && isShown()) void visit.reload()
  })

  /** Puts a member on the bill or takes the member off; the sums follow the server's bill. */
  async function relate(memid: number, vipname: string, before?: Entry) {
    const ask = { memid, vipname, billid: Id }
    const { sums, entry } = checkout
    const answer = await checkout.alone('load', async () => {
      const answer = await accepted(post('Tea/DeliverRelatedMem', ask), '关联会员失败', 'code 1')
      // without an answer it may be done all the same: nobody is charged for what was due before
      if (!answer) await follow({ sums: sums!, entry })
      return answer
    })
    if (!answer || isGone) return false
    if (!memid) {
      checkout.setMemo('')
      say.success('取消关联会员操作成功')
    }
    return openCheckout(before, memid)
  }

  /** Cash that covers everything stays, and the change is reckoned anew. */
  const setMember = ({ Id, CardName }: Pick<MemberRecord, 'Id' | 'CardName'>) =>
    checkout.link(
      Id,
      ({ paytype, payValue }) => paytype === 0 && payValue >= checkout.sums!.toPay,
      before => relate(Id, CardName, before)
    )

  async function removeMember() {
    const lost = [checkout.entered, checkout.memo.trim() && '备注信息']
    if (await checkout.mayRestart(lost, '此操作将删除会员关联, 是否继续?')) await relate(0, '')
  }

  async function returnPrepaid() {
    if (!(await returnSurplus(visit, checkout.sums!.surplus))) return
    const { entered } = checkout
    await openCheckout()
    if (entered && !isGone) say.warning(`预付款已退回，账单重新计算，已清除：${entered}`)
  }

  async function setRounding(on: boolean) {
    if (!(await checkout.mayRestart([checkout.entered]))) return
    Irounding.value = on
    void openCheckout()
  }

  void openCheckout()

  return {
    checkout,
    loaded,
    bills: computed(() => (checkout.sums ? checkout.sums.bills : [])),
    Irounding,
    setRounding,
    isPrinted,
    savePrintState,
    setMember,
    removeMember,
    returnPrepaid
  }
}
