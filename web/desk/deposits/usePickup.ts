/*
 * Loads one depositor's goods, lets quantities be typed beside them and hands them out onto the
 * visit's bill. Choosing a person empties `holder` until the answer is there, and handing out
 * works on the holder that was shown when it began. When that ends without success, though not for
 * want of an answer, the deposits are read again, and fresh stock is merged under what was typed,
 * provided that the same holder is still shown.
 */
import { ref } from 'vue'
import type { Answer, DepositOnBill } from '../../../contract'
import { quietly, understood } from '../../core/accepted'
import { isUnanswered } from '../../core/booking'
import { carryOut, type Done } from '../../core/carryOut'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { operator } from '../../core/session'
import { tellSmsFailure } from '../../core/smsFailure'
import { proofOf, type Proof } from '../../shared/deposits/proof'
import { tellWrong } from '../../shared/form/refusedBox'
import type { RoomVisit } from '../visit'
import { handedOut, wantedOf, wrongRow, type PickupRow } from './pickup'

interface Person {
  name: string
  telphone: string
}

/** One person's deposits with the checks of that same person: they come together and go together. */
interface Holder {
  telphone: string
  data: PickupRow[]
  depositorId: number
  proof: Proof
}

/** `finish` is called once goods were handed out. */
export function usePickup(visit: RoomVisit, finish: () => unknown, deposit?: DepositOnBill) {
  const person = ref('')
  const staffid = ref(operator().staffId)
  const holder = ref<Holder>()
  const busy = ref(false)

  const load = newest((ask: Person & { Id: number }) => post('deposit/GetDepositOrderByTel', ask))
  // Set in the same step that empties `holder`, so while a holder is shown this is the request
  // that it came from, and reading again asks for the same person and deposit.
  let asked = { name: '', telphone: '', Id: 0 }

  async function chooseHolder({ name, telphone }: Person, Id = 0) {
    asked = { name, telphone, Id }
    person.value = `${name}(${telphone})`
    // Emptied before the request goes out: `handOut` stops without a holder, so the goods of the
    // person before cannot be handed out under the new name.
    holder.value = undefined
    busy.value = true
    const found = await understood(load(asked), ({ dt, dt2 }) => ({ dt, dt2 }))
    busy.value = false
    if (!found) return
    const { dt, dt2 } = found
    const [depositor] = dt2 ?? []
    holder.value = {
      telphone: depositor?.telphone ?? telphone,
      data: (dt ?? []).map(line => ({ ...line, toTake: '', memo: '' })),
      depositorId: depositor?.Id ?? 0,
      proof: proofOf(depositor?.security_verify)
    }
  }

  if (deposit) void chooseHolder(deposit, deposit.Id)
  else if (visit.bill.Mobile) void chooseHolder({ name: visit.bill.CardName ?? '', telphone: visit.bill.Mobile })

  async function findPeople(key: string) {
    const request = post('deposit/GetSearchdepositpeople', { key, pageindex: 1, pagesize: 20 })
    return (await understood(request, ({ rows }) => rows)) ?? []
  }

  async function handOut() {
    // Kept across the waiting below, since another person may be chosen meanwhile. It is the
    // reactive object itself, so a later change to its `data` shows in the dialog.
    const shown = holder.value
    if (!shown) return
    const { data, depositorId, proof } = shown
    const { yztype, password, smsverifycode } = proof
    const row = wrongRow(data)
    if (row >= 0) return tellWrong({ box: '取货数量', row, text: '数量错误' })
    const orderlist = wantedOf(data)
    if (!orderlist.length) return
    const ask = { billid: visit.bill.Id, orderlist, staffid: staffid.value, password, smsverifycode, yztype }
    const names = data.filter(({ toTake }) => toTake !== '').map(({ goodsname, toTake }) => `${goodsname}×${toTake}`)
    function late({ answer }: Done<Answer<'deposit/deliverreceivelist'>>) {
      if (answer?.code === '2') tellSmsFailure(answer.result)
      void visit.reload()
      finish()
    }
    const about = `deposit/deliverreceivelist ${depositorId}`
    // Counts as done once each deposit's total on this bill has grown by at least what was asked:
    // with 2 handed out before and 3 asked for, it takes 5.
    const booking = visit.change(about, `领取寄存${names.join('、')}`, (now, before) =>
      orderlist.every(({ orderid, recieveqty }) => handedOut(now, orderid) >= handedOut(before, orderid) + recieveqty)
    )
    const send = () => post('deposit/deliverreceivelist', { ...ask, Id: depositorId })
    const done = await carryOut({ send, success: '领取成功', late, booking })
    if (done) late(done)
    else if (!isUnanswered(booking)) await lookAgain(shown)
  }

  /** Another desk may have handed out some of it: that is why it was refused here. What was typed stays. */
  async function lookAgain(shown: Holder) {
    // somebody else may be chosen by now, whose deposits are on their way
    const isStill = () => holder.value === shown
    const lines = isStill() && (await quietly(post('deposit/GetDepositOrderByTel', asked)))?.dt
    const typed = (id: number) => shown.data.find(({ Id }) => Id === id)
    // The second look at `isStill` is needed because the holder may have changed during the
    // request. Where no remaining quantity differs, the refusal had another reason and no warning
    // is given.
    if (!lines || !isStill() || lines.every(({ Id, leftqty }) => typed(Id)?.leftqty === leftqty)) return
    // The order of the spreads matters: blanks for rows that are new, then what was typed, then
    // the server's line on top. With 2 typed of 5 and only 1 left now, the 2 stays beside the new
    // 1, and `wrongRow` stops it on the next try.
    shown.data = lines.map(line => ({ toTake: '', memo: '', ...typed(line.Id), ...line }))
    say.warning('寄存的商品刚才在别处领取过，剩余数量已经更新')
  }

  return { person, staffid, holder, busy, chooseHolder, findPeople, handOut }
}
