import { computed, reactive, shallowRef } from 'vue'
import { roundMoney } from '../../core/money'
import { once } from '../../core/once'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { session } from '../../core/session'
import { tellWrong } from '../../shared/form/refusedBox'
import { hasMerchantAccount, isWallet } from '../../shared/payment/payTypes'
import { scanPay } from '../../shared/payment/scanPay'
import { isPending, keyOf, saveTaken, takenFor, tellPaidBefore, whilePending } from '../../shared/payment/taken'
import { chargeRefusal } from '../checkout/chargeRefusal'
import type { RoomVisit } from '../visit'
import { fault, type Prepaid } from './fault'
import { isRecorded } from './isRecorded'
import { unbooked } from './unbooked'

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
  const taken = shallowRef(dire === 1 ? unbooked(visit)[0] : undefined)
  let key = taken.value?.key ?? keyOf.prepaid(Id)
  const prepaidData = reactive<PrepaidForm>({
    paytype: '-1',
    payvalue: surplus === undefined ? '' : roundMoney(surplus),
    dire,
    memo: '',
    ...taken.value?.form
  })

  const isScanned = computed(() => dire === 1 && hasMerchantAccount() && isWallet(Number(prepaidData.paytype)))

  async function record({ paytype, memo, ...form }: PrepaidForm) {
    const payvalue = Number(form.payvalue)
    const operator = session.get('MasterName')
    const done = await saveTaken(key, {
      send: () => post('Tea/AddPrePad', { orderid: Id, paytype, payvalue, memo: `预付款  ${memo}`, dire }),
      // the guest of another table may be served when a late payment arrives
      cover: gone.aborted ? undefined : '加载中',
      success: surplus === undefined ? '预付成功' : '退回预付成功',
      late: finish,
      booking: visit.change('Tea/AddPrePad', `${dire === 1 ? '预付款' : '退回预付款'}${payvalue}元`, (now, before) =>
        isRecorded(now.pay, before.pay, { paytype, money: payvalue * dire }, operator)
      )
    })
    taken.value = takenFor(key)
    if (done) finish()
  }

  /** A closed window may have left money behind since this one was opened. */
  function findTaken() {
    taken.value = takenFor(key)
    Object.assign(prepaidData, taken.value?.form)
    return taken.value !== undefined
  }

  async function scan(form: PrepaidForm) {
    if (isPending(key) || isPending(keyOf.bill(Id))) {
      return say.warning('这张账单还有一笔付款在等待结果，请稍候再收款')
    }
    await whilePending(key, async () => {
      const paid = await scanPay({
        key,
        name: visit.room.title,
        record: '预付款',
        form,
        amount: Number(form.payvalue),
        payway: Number(form.paytype) as 2 | 3,
        refusal: () => chargeRefusal(visit, Id),
        signal: gone
      })
      if (paid) return record({ ...form, paytype: String(paid.payway), payvalue: paid.amount })
      findTaken()
    })
  }

  const save = once(async () => {
    if (taken.value) return record({ ...prepaidData })
    if (dire === 1 && findTaken()) return tellPaidBefore()
    // what the checkout gives back is a part of what it counted
    const missing = fault(prepaidData, surplus ?? visit.record?.received ?? 0)
    if (missing) return tellWrong(missing)
    return isScanned.value ? scan({ ...prepaidData }) : record({ ...prepaidData })
  })

  function letGo() {
    taken.value = undefined
    key = keyOf.prepaid(Id)
    Object.assign(prepaidData, { paytype: '-1', payvalue: '', memo: '' })
  }

  return { prepaidData, taken, isScanned, save, letGo }
}
