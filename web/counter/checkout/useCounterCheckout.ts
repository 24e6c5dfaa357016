import { onUnmounted, reactive, ref, shallowRef, watch } from 'vue'
import type { CounterSave } from '../../../contract'
import { accepted } from '../../core/accepted'
import type { Dialogs } from '../../core/dialogs'
import { jsonText } from '../../core/json'
import { once } from '../../core/once'
import { inTime, post } from '../../core/requests'
import { go } from '../../core/router'
import { say } from '../../core/say'
import { shopNow } from '../../core/shopTime'
import { guardPicked } from '../../core/unsaved'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import { fillBeside } from '../../shared/kit/fillBeside'
import { lineOf } from '../../shared/payment/entry'
import { goodsBill, type GoodsBill } from '../../shared/payment/goodsBill'
import type { Settling } from '../../shared/payment/useCheckout'
import { useGoodsCheckout } from '../../shared/payment/useGoodsCheckout'
import SlipSheet from '../../shared/print/SlipSheet.vue'
import PayCode from '../../shared/qr/PayCode.vue'
import { soldLate } from '../soldLate'
import { counterReceipt, type SaleFacts } from './receipt'
import { counterSave, type Buyer } from './save'

/** In what the checkouts of a kept order and of a fresh basket differ. */
export interface CounterSource {
  /** What is paid for; see `PaidFor`. */
  key: string
  /** What the save is booked under. */
  about: string
  goods: readonly SelectedGoodsLine[]
  /** The order stays in the list of kept ones, whatever becomes of this page. */
  isKept?: true
  /** Who pays so far; 0 for nobody. */
  memid?: number
  /** Staff id. */
  staffid: number
  facts: SaleFacts
  relate?(memid: number, vipname: string): Promise<unknown>
  /** True when it is saved; `late` hears of what turns out to be saved after all. */
  save(ask: CounterSave, settling: Settling<GoodsBill>, late: () => unknown): Promise<boolean>
  /** The goods as they are now, where another desk can change them; nothing when nobody can tell. */
  readAgain?(): Promise<readonly SelectedGoodsLine[] | undefined>
  back(): unknown
}

export function useCounterCheckout(source: CounterSource, dialogs: Dialogs) {
  const bill = shallowRef(goodsBill(source.goods))
  const buyer = reactive<Buyer>({ buyname: '', buyphone: '', buypaytype: '全款', region: [], street: '' })
  /** The text of the search for members. */
  const search = ref('')
  const isPrinted = ref(false)
  const hasFailed = ref(false)
  let isGone = false
  onUnmounted(() => (isGone = true))

  const { checkout, begin, setMember, removeMember } = useGoodsCheckout({
    of: { key: source.key, name: '零售' },
    booking: () => ({ about: source.about, name: '零售' }),
    staffid: () => source.staffid,
    bill: () => bill.value,
    async readAgain() {
      const goods = await source.readAgain?.()
      if (goods) bill.value = goodsBill(goods)
    },
    relate: source.relate,
    counter: { mayOwe: () => buyer.buypaytype === '定金' },
    save: async (settling, late) =>
      (await source.save(counterSave(settling, buyer, search.value), settling, () => late({}))) ? {} : undefined,
    saved
  })

  onUnmounted(guardPicked(() => !checkout.isSettled && (!source.isKept || checkout.isEntered)))

  async function saved(settling: Settling<GoodsBill>) {
    say.success('下单成功')
    if (isPrinted.value && !isGone) {
      const sections = counterReceipt(source.facts, settling, shopNow())
      await dialogs.open(SlipSheet, { title: '结账单打印', heading: '结账单', sections })
    }
    if (isGone) soldLate.value = source.key
    else await go('/retail')
  }

  /** Whether whoever pays was typed, and not chosen from the list: then a typed contact stays. */
  let isTyped = false
  function chooseMember(member: Parameters<typeof setMember>[0], typed = false) {
    isTyped = typed
    return setMember(member)
  }
  // whoever pays is who bought; with a member who is taken off goes what came from the card
  watch(
    () => checkout.member?.vipcard,
    () => {
      const { member } = checkout
      const contact = { buyname: member?.CardName ?? '', buyphone: member?.Mobile ?? '' }
      fillBeside(buyer, contact, isTyped || !member)
    }
  )

  async function takeMemberOff() {
    if (await removeMember()) isPrinted.value = false
  }

  async function start() {
    hasFailed.value = false
    hasFailed.value = !(await begin(source.memid))
  }
  void start()

  /** Shows a code for the amount of the current payment type. */
  const showPayCode = once(async () => {
    const orderamount = lineOf(checkout.entry, checkout.payType)?.payValue
    // a member who was found by this very press may change what is due
    if (checkout.busy) return
    if (!orderamount) return say.error('请先输入收款金额')
    const isOnTop = dialogs.mark()
    const request = () => post('Tea/ScanningCode', { total_amount: orderamount })
    const answer = await inTime(() => accepted(request(), '支付异常', 'code 1'))
    if (!answer || isGone || !isOnTop()) return
    const { qrcode_url } = jsonText<{ qrcode_url?: string }>(answer.result, {})
    if (!qrcode_url) return say.error('支付异常')
    void dialogs.open(PayCode, { text: qrcode_url, orderamount, billcode: source.facts.billcode ?? '' })
  })

  return {
    checkout,
    bill,
    buyer,
    search,
    isPrinted,
    hasFailed,
    start,
    setMember: chooseMember,
    takeMemberOff,
    showPayCode
  }
}
