import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import type { MemberLevel, MemberRecord, RechargeSlip } from '../../../contract'
import { dateFtt } from '../../core/dates'
import { toFixedall } from '../../core/money'
import { post } from '../../core/requests'
import { ask, notice, say } from '../../core/say'
import { operator, session } from '../../core/session'
import { openshow } from '../../core/smsFailure'
import { confirmed, emptyEntry } from '../payment/entry'
import { isWallet } from '../payment/payTypes'
import { showSuccess } from '../payment/results'
import { scanPay } from '../payment/scanPay'
import { dropTaken, isPending, keepTaken, takenFor, tellUnsaved, whilePending, type Taken } from '../payment/taken'
import {
  bonusOf,
  newRecharge,
  paidMoney,
  rechargeToSave,
  type RechargeBill,
  type RechargeForm,
  type RechargeType
} from './recharge'
import { memberCard, saveRecharge } from './saveRecharge'

/**
 * A recharge in progress. While a payment or a save runs nothing can be changed, so its success saves exactly what
 * stood there when it was sent; it lives on when the dialog has closed.
 */
export function useRecharge(bill: RechargeBill, onSlip: (slip: RechargeSlip) => void) {
  const MemID = Number(bill.vipcard)
  const key = `${operator().shopId}:recharge:${MemID}`
  const level = shallowRef<MemberLevel>()
  const currentpaytype = ref<RechargeType>(0)
  const form = reactive(newRecharge(operator().staffId))
  const busy = ref<'scan' | 'save'>()
  /** Money was taken for exactly this and is not on the card yet. */
  const paid = shallowRef<Taken>()
  const isOnline = session.get('IshaveLklPay') !== 'false'
  const prompt = new AbortController()
  const card = shallowRef<MemberRecord>()
  let result: Promise<MemberRecord | undefined> = Promise.resolve(undefined)

  const Rec_Money = computed(() => paidMoney(form.amounts))
  const Rec_Total = computed(() => toFixedall(Rec_Money.value + form.SongMoney))
  /** A wallet's money comes by a scan, where the shop can scan. */
  const isScanned = computed(() => isOnline && isWallet(currentpaytype.value))

  /** Whether the dialog can open; why not, the cashier has been told. */
  async function load() {
    const opening = `${key}:opening`
    // pressed twice
    if (isPending(opening)) return false
    if (isPending(key)) {
      say.warning('这位会员还有一笔充值在等待结果，请稍候再充值')
      return false
    }
    if (!(await whilePending(opening, mayRecharge))) return false
    paid.value = takenFor(key)
    if (paid.value) {
      Object.assign(form, paid.value.form)
      currentpaytype.value = paid.value.lines[0]!.paytype as RechargeType
    }
    return true
  }

  async function mayRecharge() {
    card.value = await memberCard(MemID)
    if (!card.value) return false
    const last = Number(card.value.PassDate)
    if (last && Number(dateFtt('YYYYmmdd', new Date())) > last) {
      say.error(`当前会员已过期!  到期日期:${last}`)
      return false
    }
    const answer = await post('MemLevel/GetMemLevelModel', { id: Number(card.value.Level) })
    level.value = (answer.code === '1' && answer.result.data) || undefined
    if (Number(level.value?.IsValueCard) === 1) return true
    say.error(level.value ? '当前会员等级未开启储值卡功能,不能进行充值操作!' : '当前会员不能充值')
    return false
  }

  function setAmounts(amounts: RechargeForm['amounts']) {
    form.amounts = amounts
    Object.assign(form, bonusOf(level.value!, paidMoney(amounts)))
  }

  const changerechargevalue = (amount: number) => setAmounts({ ...form.amounts, [currentpaytype.value]: amount })

  /** Makes a payment type the current one. One wallet pays at most, and always begins at 0. */
  function changerechargetype(code: RechargeType) {
    currentpaytype.value = code
    if (isWallet(code)) setAmounts({ ...form.amounts, 2: undefined, 3: undefined, [code]: 0 })
  }

  function alone(what: 'scan' | 'save', work: () => Promise<MemberRecord | undefined>) {
    busy.value = what
    result = whilePending(key, work).finally(() => (busy.value = undefined))
    return result
  }

  async function save(of: RechargeForm) {
    busy.value = 'save'
    const saved = await saveRecharge(rechargeToSave(bill, of), paid.value !== undefined)
    if (!saved.saved) {
      tellUnsaved(key, saved)
      // the balance tells whether it was saved
      if (saved.isUnknown) card.value = (await memberCard(MemID).catch(() => undefined)) ?? card.value
      return
    }
    dropTaken(key)
    say.success('充值成功！')
    if (of.isPrint && saved.slip) onSlip(saved.slip)
    // above the slip, which stays when it has gone
    void nextTick(() => showSuccess(paidMoney(of.amounts).toFixed(2), '支付成功', '顾客付款成功'))
    if (saved.sms !== undefined) openshow(saved.sms)
    const fresh = await memberCard(MemID).catch(() => undefined)
    return fresh ?? { ...card.value!, Money: saved.slip?.EndMoney ?? card.value!.Money }
  }

  /** Saves what was paid by hand, or once more what was scanned. False when there is nothing to save. */
  function SaveBill() {
    if (busy.value) return false
    // a bonus alone can be given too
    if (Rec_Total.value > 0) return alone('save', () => save({ ...form }))
    say.error('请输入充值金额')
    return false
  }

  /** The cashier has seen to the money that was taken: it was saved after all, or paid back. */
  async function letGo() {
    const text = '请先核对会员余额。只有这笔充值已经到账，或者已经退款，才能不再保存。'
    if (!(await ask(text, '不再保存', { type: 'warning', button: '不再保存' })) || busy.value) return
    dropTaken(key)
    paid.value = undefined
    Object.assign(form, newRecharge(operator().staffId))
  }

  /** Takes the amount of the current type with the customer's phone and saves the recharge once it is paid. */
  async function scan() {
    const payway = currentpaytype.value
    const amount = form.amounts[payway] ?? 0
    if (busy.value || paid.value || !isWallet(payway)) return false
    if (!(amount > 0)) {
      say.error('请输入正确付款金额')
      return false
    }
    if (!isOnline) {
      notice({ title: '消息', message: '暂未开通线上支付,开通线上支付扫码收付款。', type: 'info', duration: 0 })
      return false
    }
    let isSent = false
    const fresh = await alone('scan', async () => {
      const sent = { ...form }
      const onSent = () => void (isSent = true)
      const payment = await scanPay({ amount, payway, signal: prompt.signal, onSent, onRefused: say.error })
      if (!payment) return
      const { lines } = confirmed(emptyEntry(), payway, payment.amount, payment.log_no)
      keepTaken(key, { name: bill.CardName ?? '', record: '充值', lines, form: sent })
      paid.value = takenFor(key)
      return save(sent)
    })
    return isSent ? fresh : false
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
    currentpaytype,
    isScanned,
    Rec_Money,
    Rec_Total,
    changerechargetype,
    changerechargevalue,
    SaveBill,
    letGo,
    scan,
    /** Lets go of the prompt for the customer's code, and gives the member once what was sent has ended. */
    async end() {
      prompt.abort()
      return (await result) ?? changedCard()
    }
  })
}
