import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import type { MemberLevel, MemberRecord } from '../../../contract'
import { dateFtt } from '../../core/dates'
import { toFixedall } from '../../core/money'
import { post } from '../../core/requests'
import { notice, say } from '../../core/say'
import { operator, session } from '../../core/session'
import { openshow } from '../../core/smsFailure'
import { isWallet } from '../payment/payTypes'
import { showSuccess } from '../payment/results'
import { scanPay } from '../payment/scanPay'
import { bonusOf, paidMoney, rechargeToSave, type RechargeBill, type RechargeForm, type RechargeType } from './recharge'
import { charged, memberCard, saveRecharge, type Charged, type Saved } from './saveRecharge'

/**
 * A recharge in progress. While a payment or a save runs nothing can be changed, so its success saves exactly what
 * stood there when it was sent; it lives on when the dialog has closed.
 */
export function useRecharge(bill: RechargeBill, onSlip: (slip: NonNullable<Saved['slip']>) => void) {
  const MemID = Number(bill.vipcard)
  const level = shallowRef<MemberLevel>()
  const currentpaytype = ref<RechargeType>(0)
  const form = reactive<RechargeForm>({
    amounts: {},
    SongMoney: 0,
    SongPoint: 0,
    Rec_Remark: '',
    StaffID: operator().staffId,
    isPrint: false
  })
  const busy = ref<'scan' | 'save'>()
  /** Money was taken for exactly this and is not on the card yet. */
  const paid = shallowRef<Charged>()
  const isOnline = session.get('IshaveLklPay') !== 'false'
  const prompt = new AbortController()
  let card: MemberRecord | undefined
  let result: Promise<MemberRecord | undefined> = Promise.resolve(undefined)

  const Rec_Money = computed(() => paidMoney(form.amounts))
  /** A wallet's money comes by a scan, where the shop can scan. */
  const isScanned = computed(() => isOnline && isWallet(currentpaytype.value))

  /** Whether this member can be recharged; why not, the cashier has been told. */
  async function load() {
    card = await memberCard(MemID)
    if (!card) return false
    const last = Number(card.PassDate)
    if (last && Number(dateFtt('YYYYmmdd', new Date())) > last) {
      say.error(`当前会员已过期!  到期日期:${last}`)
      return false
    }
    const answer = await post('MemLevel/GetMemLevelModel', { id: Number(card.Level) })
    level.value = (answer.code === '1' && answer.result.data) || undefined
    if (Number(level.value?.IsValueCard) === 1) {
      paid.value = charged.get(MemID)
      if (paid.value) Object.assign(form, paid.value.form)
      return true
    }
    say.error(level.value ? '当前会员等级未开启储值卡功能,不能进行充值操作!' : '当前会员不能充值')
    return false
  }

  function setAmounts(amounts: RechargeForm['amounts']) {
    form.amounts = amounts
    Object.assign(form, bonusOf(level.value!, paidMoney(amounts)))
  }

  const changerechargevalue = (amount: number) => setAmounts({ ...form.amounts, [currentpaytype.value]: amount })

  /**
   * Makes a payment type the current one. One wallet pays at most, and always begins at 0. Where wallets are scanned,
   * an amount that waits for its scan goes when another type is chosen: nobody has paid it.
   */
  function changerechargetype(code: RechargeType) {
    const amounts = { ...form.amounts }
    if (isOnline || isWallet(code)) for (const wallet of [2, 3] as const) delete amounts[wallet]
    if (isWallet(code)) amounts[code] = 0
    currentpaytype.value = code
    // a bonus typed by hand stays as long as the money does
    if (paidMoney(amounts) !== Rec_Money.value) setAmounts(amounts)
    else form.amounts = amounts
  }

  function alone(what: 'scan' | 'save', work: () => Promise<MemberRecord | undefined>) {
    busy.value = what
    result = work().finally(() => (busy.value = undefined))
    return result
  }

  async function save(of: RechargeForm) {
    busy.value = 'save'
    const saved = await saveRecharge(rechargeToSave(bill, of), paid.value)
    if (!saved) return
    say.success('充值成功！')
    if (of.isPrint && saved.slip) onSlip(saved.slip)
    // above the slip, which stays when it has gone
    void nextTick(() => showSuccess(paidMoney(of.amounts).toFixed(2), '支付成功', '顾客付款成功'))
    if (saved.sms !== undefined) openshow(saved.sms)
    const fresh = await memberCard(MemID).catch(() => undefined)
    return fresh ?? { ...card!, Money: saved.slip?.EndMoney ?? card!.Money }
  }

  /** Saves what was paid by hand, or once more what was scanned. False when there is nothing to save. */
  function SaveBill() {
    if (busy.value) return false
    if (Rec_Money.value > 0) return alone('save', () => save({ ...form }))
    say.error('请输入充值金额')
    return false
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
      paid.value = { form: sent, payment }
      return save(sent)
    })
    return isSent ? fresh : false
  }

  return reactive({
    load,
    form,
    level,
    busy,
    paid,
    currentpaytype,
    isOnline,
    isScanned,
    Rec_Money,
    Rec_Total: computed(() => toFixedall(Rec_Money.value + form.SongMoney)),
    changerechargetype,
    changerechargevalue,
    SaveBill,
    scan,
    /** Lets go of the prompt for the customer's code, and gives the member once what was sent has ended. */
    end() {
      prompt.abort()
      return result
    }
  })
}
