import { computed, reactive, shallowRef } from 'vue'
import type { PayTypeCode } from '../../../contract'
import { roundMoney } from '../../core/money'
import { once } from '../../core/once'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { session } from '../../core/session'
import { tellWrong } from '../../shared/form/refusedBox'
import { mayPayOtherwise } from '../../shared/payment/paidBefore'
import { hasMerchantAccount, isWallet } from '../../shared/payment/payTypes'
import { scanPay } from '../../shared/payment/scanPay'
import { isPending, keyOf, saveTaken, tellPaidBefore, whilePending, type Payment } from '../../shared/payment/taken'
import { chargeRefusal } from '../checkout/chargeRefusal'
import type { RoomVisit } from '../visit'
import { fault, type Prepaid } from './fault'
import { isRecorded } from './isRecorded'
import { keysOf, unbooked } from './unbooked'

interface PrepaidForm extends Prepaid {
  memo: string
}

/**
 * Money paid before the checkout (`dire` 1) or given back (-1). What was taken by phone and did not reach the bill is
 * recorded the next time, without another scan. `gone` lets go of the prompt for the customer's code, and `finish` is
 * called once the money is on the bill.
 */
export function usePrepaid(
  visit: RoomVisit,
  { dire, surplus, gone, finish }: { dire: 1 | -1; surplus?: number; gone: AbortSignal; finish: () => unknown }
) {
  const { Id } = visit.bill
  const key = keyOf.prepaid(Id)
  /** It was paid by phone and is not on the bill yet. Each payment is recorded by itself. */
  const taken = shallowRef<Payment>()
  const prepaidData = reactive<PrepaidForm>({
    paytype: '-1',
    payvalue: surplus === undefined ? '' : roundMoney(surplus),
    dire,
    memo: ''
  })

  /** Also what a closed window has left behind since this one was opened. What was typed since doesn't count. */
  function findTaken() {
    taken.value = dire === 1 ? unbooked(visit)[0] : undefined
    Object.assign(prepaidData, taken.value?.form)
    return taken.value !== undefined
  }
  findTaken()

  const isScanned = computed(() => dire === 1 && hasMerchantAccount() && isWallet(Number(prepaidData.paytype)))

  function bookingOf({ paytype, payvalue }: Prepaid) {
    const operator = session.get('MasterName')
    const money = Number(payvalue) * dire
    return visit.change('Tea/AddPrePad', `${dire === 1 ? '预付款' : '退回预付款'}${payvalue}元`, (now, before) =>
      isRecorded(now.pay, before.pay, { paytype, money }, operator)
    )
  }

  async function record(form: PrepaidForm, payment = taken.value) {
    const { paytype, memo } = form
    const payvalue = Number(form.payvalue)
    const done = await saveTaken(payment ? [payment] : [], {
      send: () => post('Tea/AddPrePad', { orderid: Id, paytype, payvalue, memo: `预付款  ${memo}`, dire }),
      // the guest of another table may be served when a late payment arrives
      cover: gone.aborted ? undefined : '加载中',
      success: surplus === undefined ? '预付成功' : '退回预付成功',
      late: finish,
      booking: bookingOf(form)
    })
    if (done) finish()
    else findTaken()
  }

  async function scan(form: PrepaidForm) {
    if (isPending(key) || isPending(keyOf.bill(Id))) {
      return say.warning('这张账单还有一笔付款在等待结果，请稍候再收款')
    }
    await whilePending(key, async () => {
      const { prepaid, bills } = keysOf(visit)
      const paid = await scanPay({
        key,
        keys: prepaid,
        beside: bills,
        booking: bookingOf(form),
        onSavedBefore: finish,
        name: visit.room.title,
        record: '预付款',
        form,
        amount: Number(form.payvalue),
        payway: Number(form.paytype) as 2 | 3,
        refusal: () => chargeRefusal(visit, Id),
        signal: gone
      })
      if (paid) return record({ ...form, paytype: String(paid.payway), payvalue: paid.amount }, paid)
      findTaken()
    })
  }

  /** Whether the customer, who pays in another way, may have paid by phone before. */
  async function isUnpaid({ paytype, payvalue }: PrepaidForm) {
    const { prepaid, bills } = keysOf(visit)
    const amount = Number(payvalue)
    const typed = [
      { paytype: Number(paytype) as PayTypeCode, payValue: amount, realValue: amount, barcode: '' }
    ] as const
    return dire === -1 || mayPayOtherwise(prepaid, { typed, beside: bills })
  }

  const save = once(async () => {
    if (taken.value) return record({ ...prepaidData })
    if (findTaken()) return tellPaidBefore()
    const form = { ...prepaidData }
    // what the checkout gives back is a part of what it counted
    const missing = fault(form, surplus ?? visit.record?.received ?? 0)
    if (missing) return tellWrong(missing)
    if (isScanned.value) return scan(form)
    return (await isUnpaid(form)) ? record(form) : void findTaken()
  })

  function letGo() {
    taken.value = undefined
    Object.assign(prepaidData, { paytype: '-1', payvalue: '', memo: '' })
  }

  return { prepaidData, taken, isScanned, save, letGo }
}
