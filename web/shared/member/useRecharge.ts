import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import type { MemberLevel, MemberRecord, RechargeSlip } from '../../../contract'
import { formatDate, shortDate } from '../../core/dates'
import { roundMoney } from '../../core/money'
import { inTime, post } from '../../core/requests'
import { say } from '../../core/say'
import { operator } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { tellSmsFailure } from '../../core/smsFailure'
import { isMeant, severalKinds } from '../payment/doubts'
import { tellWrong } from '../form/refusedBox'
import type { PayLine } from '../payment/entry'
import { bookedBy, mayPayOtherwise } from '../payment/paidBefore'
import { hasMerchantAccount, isWallet, rechargeTypes } from '../payment/payTypes'
import { showSuccess, tellNoMerchantAccount } from '../payment/results'
import { scanPay } from '../payment/scanPay'
import { isPending, keyOf, takenFor, tellPaidBefore, whilePending, type Taken } from '../payment/taken'
import { cardOf } from './card'
import { readLevel } from './levels'
import {
  bonusOf,
  newRecharge,
  paidMoney,
  rechargeToSave,
  type RechargeBill,
  type RechargeForm,
  type RechargePlace,
  type RechargeType
} from './recharge'
import { rechargeBooking, saveRecharge, type SavedRecharge } from './saveRecharge'

const slipLater = '充值单可以在“会员充值记录”中打印'

/**
 * A recharge in progress. While a payment or a save runs nothing can be changed, so its success saves exactly what
 * stood there when it was sent; it lives on when the dialog has closed.
 */
export function useRecharge(
  bill: RechargeBill,
  {
    place,
    print,
    isOnTop,
    onSlip,
    onLate
  }: {
    place: RechargePlace
    /** Whether a new form prints its slip. */
    print: boolean
    /** False while something else has been opened over it: what is confirmed late opens nothing there. */
    isOnTop: () => boolean
    onSlip: (slip: RechargeSlip) => void
    /** What was given up has been saved after all, and nothing else was entered since. */
    onLate: () => void
  }
) {
  const isManaged = place === 'members'
  const MemID = Number(bill.vipcard)
  const key = keyOf.recharge(MemID)
  const level = shallowRef<MemberLevel>()
  const payType = ref<RechargeType>(0)
  const form = reactive(newRecharge(operator().staffId, print))
  const busy = ref<'scan' | 'save'>()
  /** Money was taken for exactly this and is not on the card yet. */
  const paid = shallowRef<Taken>()
  const isOnline = hasMerchantAccount()
  const prompt = new AbortController()
  const card = shallowRef<MemberRecord>()
  let result: Promise<MemberRecord | undefined> = Promise.resolve(undefined)

  const paidAmount = computed(() => paidMoney(form.amounts))
  const total = computed(() => roundMoney(paidAmount.value + form.SongMoney))
  /** A wallet's money comes by a scan, where the shop can scan. */
  const isScanned = computed(() => isOnline && isWallet(payType.value))

  /** Whether the dialog can open; why not, the cashier has been told. */
  async function load() {
    const opening = `${key}:opening`
    // pressed twice
    if (isPending(opening)) return false
    if (isPending(key)) {
      say.warning('这位会员还有一笔充值在等待结果，请稍候再充值')
      return false
    }
    if (!(await whilePending(opening, readMember))) return false
    showPaid()
    return true
  }

  /** What was taken by phone is saved with the form that it was taken for. */
  function showPaid() {
    paid.value = takenFor([key])
    if (!paid.value) return
    Object.assign(form, paid.value.form)
    payType.value = paid.value.payments[0]!.payway
  }

  /** Reads the card and its level, and tells whether it can be recharged. */
  async function readMember() {
    card.value = await cardOf(MemID)
    const last = Number(card.value.PassDate)
    if (last && Number(formatDate('YYYYmmdd', shopNow())) > last) {
      say.error(`当前会员已过期!  到期日期:${isManaged ? shortDate(last) : last}`)
      return false
    }
    const answer = await post('MemLevel/GetMemLevelModel', { id: Number(card.value.Level) })
    const found = answer.code === '1' && answer.result.data
    level.value = found ? readLevel(found) : undefined
    if (level.value?.IsValueCard === 1) return true
    const noLevel = isManaged ? '当前会员未设置会员等级,请先完成相关设置!' : '当前会员不能充值'
    say.error(level.value ? '当前会员等级未开启储值卡功能,不能进行充值操作!' : noLevel)
    return false
  }

  function setAmounts(amounts: RechargeForm['amounts']) {
    form.amounts = amounts
    Object.assign(form, bonusOf(level.value!, paidMoney(amounts)))
  }

  const setAmount = (amount: number) => setAmounts({ ...form.amounts, [payType.value]: amount })

  /** The wallet that was to be scanned: its amount is not paid until that has succeeded. */
  let unpaid: RechargeType | undefined

  /** Makes a payment type the current one. At a checkout one wallet pays at most, and always begins at 0. */
  function chooseType(code: RechargeType) {
    payType.value = code
    // the customer pays in another way instead, and not once more
    if (unpaid !== undefined && code !== unpaid) {
      setAmounts({ ...form.amounts, [unpaid]: 0 })
      unpaid = undefined
    }
    if (isManaged) return
    const others = Object.entries(form.amounts).filter(([type]) => !isWallet(Number(type)))
    if (isWallet(code)) setAmounts({ ...Object.fromEntries(others), [code]: 0 })
  }

  function alone(what: 'scan' | 'save', work: () => Promise<MemberRecord | undefined>) {
    busy.value = what
    result = whilePending(key, work).finally(() => (busy.value = undefined))
    return result
  }

  const readCard = async () => void (card.value = await cardOf(MemID).catch(() => card.value))

  async function save(of: RechargeForm) {
    busy.value = 'save'
    async function late({ sms }: SavedRecharge) {
      paid.value = takenFor([key])
      await readCard()
      if (sms !== undefined) tellSmsFailure(sms)
      if (of.isPrint) say.info(slipLater)
      if (busy.value || JSON.stringify(form) !== JSON.stringify(of)) return
      result = Promise.resolve(card.value)
      onLate()
    }
    const given = { payments: bookedBy([key], linesOf(of)), late }
    const saved = await saveRecharge(rechargeToSave(bill, of, place), card.value!, given)
    // a silent server has been waited for long enough
    if (!saved) return void readCard()
    await inTime(readCard)
    if (saved.sms !== undefined) tellSmsFailure(saved.sms)
    const isHere = isOnTop()
    // where the answer was lost, the slip was lost with it
    const slip = isHere && of.isPrint ? saved.slip : undefined
    if (slip) onSlip(slip)
    else if (of.isPrint) say.info(slipLater)
    const title = isManaged ? '收款成功' : '支付成功'
    // above the slip, which stays when it has gone
    if (isHere) void nextTick(() => showSuccess(paidMoney(of.amounts).toFixed(2), { title, text: '顾客付款成功' }))
    return card.value
  }

  const amountBox = () => ({ box: rechargeTypes.find(({ code }) => code === payType.value)!.tip })
  /** A closed window may have left money behind since this form was opened. */
  function isPaidSince() {
    if (paid.value || !takenFor([key])) return false
    showPaid()
    tellPaidBefore()
    return true
  }

  /** Saves what was paid by hand, or once more what was scanned. */
  async function submit() {
    if (busy.value || isPaidSince()) return
    // a bonus alone can be given too
    if (!(total.value > 0)) return void tellWrong({ ...amountBox(), text: '请输入充值金额' })
    const pressed = JSON.stringify(form)
    const isUnpaid = paid.value !== undefined || (await mayPayOtherwise([key], { typed: linesOf(form) }))
    if (!isUnpaid) return void isPaidSince()
    // an earlier payment was looked up, and something else was entered meanwhile
    if (JSON.stringify(form) !== pressed) return
    if ((await isMeantSo()) && !isPaidSince()) return alone('save', () => save({ ...form }))
  }

  const payments = () => rechargeTypes.map(({ code }) => ({ paytype: code, amount: form.amounts[code] ?? 0 }))

  const linesOf = ({ amounts }: RechargeForm): PayLine[] =>
    rechargeTypes.map(({ code }) => {
      const amount = amounts[code] ?? 0
      return { paytype: code, payValue: amount, realValue: amount, barcode: '' }
    })

  /** Several kinds of money add up. What was taken by phone was asked about before, and its save always goes on. */
  const isMeantSo = async () =>
    paid.value !== undefined || ((await isMeant(severalKinds(payments()))) && !busy.value && !prompt.signal.aborted)

  /** The cashier has seen to the money that was taken: it was saved after all, or paid back. */
  function letGo() {
    paid.value = undefined
    Object.assign(form, newRecharge(operator().staffId, print))
  }

  /** Takes the amount of the current type with the customer's phone and saves the recharge once it is paid. */
  async function scan() {
    const payway = payType.value
    const amount = form.amounts[payway] ?? 0
    if (busy.value || paid.value || !isWallet(payway)) return
    if (!(amount > 0)) return void tellWrong({ ...amountBox(), text: '请输入正确付款金额' })
    if (!isOnline) return tellNoMerchantAccount()
    unpaid = payway
    if (!(await isMeantSo())) return
    const of = { key, name: bill.CardName ?? '', record: '充值', form: { ...form } } as const
    const others = payments().filter(({ paytype }) => paytype !== payway)
    const booking = rechargeBooking(rechargeToSave(bill, form, place), card.value!)
    return alone('scan', async () => {
      const payment = await scanPay({
        ...of,
        ...{ amount, payway, others, booking },
        onSavedBefore: onLate,
        signal: prompt.signal,
        onRefused: say.error
      })
      showPaid()
      if (payment) return save({ ...form })
    })
  }

  /** The card, where the host still shows another balance: a save may have arrived without an answer. */
  const changedCard = () => (Number(card.value?.Money) !== Number(bill.Money) ? card.value : undefined)

  return reactive({
    load,
    card,
    form,
    level,
    busy,
    paid,
    payType,
    isScanned,
    paidAmount,
    total,
    chooseType,
    setAmount,
    submit,
    letGo,
    scan,
    /** Lets go of the prompt for the customer's code, and gives the member once what was sent has ended. */
    async end() {
      prompt.abort()
      return (await result) ?? changedCard()
    }
  })
}
