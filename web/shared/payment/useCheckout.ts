import { computed, reactive, ref, shallowRef } from 'vue'
import type { PayTypeCode, SavedPayment } from '../../../contract'
import { toFixedall } from '../../core/money'
import { once } from '../../core/once'
import { say } from '../../core/say'
import { session } from '../../core/session'
import {
  changeOf,
  confirmed,
  dueOf,
  emptyEntry,
  isConfirmed,
  isLocked,
  lineOf,
  overpaidOf,
  pay,
  without,
  withCoupon,
  type Entry
} from './entry'
import { openAlone } from './openAlone'
import PasswordDialog from './PasswordDialog.vue'
import { isWallet } from './payTypes'
import { showSuccess } from './results'
import { scanPay } from './scanPay'
import { sumsOf, type Checkout, type PayableBill, type Sums } from './sums'
import { dropTaken, keepTaken, takenFor, tellUnsaved, whilePending, type Unsaved } from './taken'
import { saveFields, takenMoney, type CheckoutMember, type CheckoutSave, type Closing } from './toSave'
import { useAllowance } from './useAllowance'
import { useDiscounts } from './useDiscounts'
import { useMemberRights } from './useMemberRights'

/** What a checkout is computed from. */
export interface Basis<Bill extends PayableBill> extends Checkout<Bill> {
  member?: CheckoutMember
}

/** A checkout at the moment it is saved. */
export interface Settling<Bill extends PayableBill> {
  ask: CheckoutSave
  basis: Basis<Bill>
  /** The bills with their lines at the prices that are charged. */
  bills: ReturnType<typeof sumsOf<Bill>>['bills']
  sums: Sums
  entry: Entry
  closing?: Closing
}

export type SaveResult =
  | { saved: true; payments?: SavedPayment[] }
  /** Without a reason the cashier stopped it. */
  | ({ saved: false } & Partial<Unsaved>)

/** In what the checkout of a room and the sale of goods differ. */
export interface CheckoutHost<Bill extends PayableBill> {
  /**
   * What is paid for. Money that was taken for it stays with it until a save has recorded it, for a key that is a text
   * also when the page starts anew.
   */
  key: unknown
  /** How notices call it. */
  name?: string
  staffid(): number
  save(settling: Settling<Bill>): Promise<SaveResult>
  /** After the save, also when the dialog has closed meanwhile. */
  saved(settling: Settling<Bill>): void
}

/**
 * A checkout in progress: what is due, what the cashier enters, and the way to its save. One thing at a time: while a
 * payment or a save runs nothing can be changed, so that its success saves exactly what stood there when it was sent.
 */
export function useCheckout<Bill extends PayableBill>(host: CheckoutHost<Bill>) {
  const basis = shallowRef<Basis<Bill>>()
  const entry = shallowRef(emptyEntry())
  /** "code": the customer's code is awaited and nothing was sent yet. */
  const busy = ref<'load' | 'coupon' | 'code' | 'scan' | 'save'>()
  const isSettled = ref(false)
  const currentpaytype = ref<PayTypeCode>(0)
  const closing = ref<Closing>()
  const memo = ref('')
  /** The member's pay password was accepted. */
  let ismember = false
  const ended = new AbortController()
  let running: Promise<unknown> = Promise.resolve()

  const sums = computed(() => basis.value && sumsOf(basis.value))
  const toPay = computed(() => sums.value?.toPay ?? 0)
  const member = computed(() => basis.value?.member)
  const due = computed(() => dueOf(toPay.value, entry.value))
  const locked = computed(() => isLocked(entry.value))
  const rights = useMemberRights()
  const { yhfd, look } = useAllowance()

  /** Whether the form can be changed now. */
  const isOpen = () => !busy.value && !isSettled.value && sums.value !== undefined

  async function alone<Result>(what: NonNullable<typeof busy.value>, work: () => Promise<Result>) {
    busy.value = what
    const result = work().finally(() => (busy.value = undefined))
    running = result.catch(() => {})
    return result
  }

  const discounts = useDiscounts({ basis, sums, entry, isOpen, alone, yhfd })

  /** Begins, or begins anew: nothing that was entered stays but money that was taken. */
  function start(next: Basis<Bill>) {
    basis.value = next
    entry.value = { ...emptyEntry(), lines: takenFor(host.key)?.lines ?? [] }
    closing.value = undefined
    memo.value = ''
    ismember = false
    discounts.reset()
    rights.load(next.member?.vipcard ?? 0)
    void look(toPay.value)
    const [paid] = entry.value.lines
    currentpaytype.value = paid && !due.value ? paid.paytype : 0
    if (!currentpaytype.value && Number(next.member?.Money) > 0) enter(8)
  }

  const cap = (code: PayTypeCode) =>
    code === 8 ? Number(member.value?.Money ?? 0) : code === 10 ? Number(member.value?.GiftMoney ?? 0) : Infinity

  /** Makes a payment type the current one; it has a line from then on. */
  function enter(code: PayTypeCode) {
    currentpaytype.value = code
    changepayvalue(lineOf(entry.value, code)?.payValue ?? 0)
  }

  function changepayvalue(amount: number) {
    const code = currentpaytype.value
    entry.value = pay(toPay.value, entry.value, code, amount, cap(code))
  }

  const hasMerchantAccount = () => session.get('IshaveLklPay') !== 'false'

  async function changecurrentpaytype(code: PayTypeCode) {
    if (!isOpen() || closing.value) return
    enter(code)
    if (isWallet(code) && hasMerchantAccount()) await scan()
  }

  /** Takes all that is due with the customer's phone, and saves as soon as it is paid. */
  async function scan() {
    const payway = currentpaytype.value
    if (!isOpen() || !isWallet(payway)) return
    if (!(await passwordGiven()) || !isOpen()) return
    entry.value = without(toPay.value, entry.value, [2, 3])
    const amount = due.value
    const onSent = () => void (busy.value = 'scan')
    const { name = '' } = host
    await alone('code', () =>
      whilePending(host.key, async () => {
        const paid = await scanPay({
          amount,
          payway,
          name,
          shared: sums.value?.ShareMoney,
          signal: ended.signal,
          onSent
        })
        if (!paid) return
        entry.value = confirmed(entry.value, payway, paid.amount, paid.log_no)
        keepTaken(host.key, { name, lines: entry.value.lines.filter(isConfirmed) })
        await save()
      })
    )
    if (!locked.value) enter(payway)
  }

  /** Money leaves a member's card only with its password, where the member wants that. */
  async function passwordGiven() {
    const card = member.value
    const fromCard = [8, 10].some(code => lineOf(entry.value, code as PayTypeCode)?.realValue)
    if (!card || !fromCard || Number(card.YzType) !== 1) return true
    ismember ||= (await openAlone<boolean>(PasswordDialog, { member: card.vipcard }, ended.signal)) === true
    return ismember && !ended.signal.aborted
  }

  function refusal() {
    if (sums.value!.fixedtotamoney > 0) return '请退回预付款'
    if (closing.value) return
    if (overpaidOf(toPay.value, entry.value) > 0) return '付款金额不正确'
    if (due.value > 0) return '付款金额不够'
  }

  /** Whether the bill can be settled as it stands; says why not. */
  function isPayable() {
    if (!isOpen()) return false
    const reason = refusal()
    if (reason) say.error(reason)
    return !reason
  }

  /** Settles the bill; false when there was nothing to send. */
  const settle = once(async () => {
    // while the password was asked for, the checkout may have begun anew
    if (!isPayable() || !(await passwordGiven()) || !isPayable()) return false
    return (await alone('save', () => whilePending(host.key, save))) || undefined
  })

  async function save() {
    busy.value = 'save'
    const { bills, ...rest } = sums.value!
    const given = { member: member.value, closing: closing.value, memo: memo.value, staffid: host.staffid() }
    const settling: Settling<Bill> = {
      ask: saveFields(rest, entry.value, given),
      basis: basis.value!,
      bills,
      sums: rest,
      entry: entry.value,
      closing: closing.value
    }
    const result = await host.save(settling)
    if (result.saved) {
      isSettled.value = true
      dropTaken(host.key)
      const done = { free: '免单成功', hung: '挂单成功' }
      showSuccess(settling.closing ? done[settling.closing] : takenMoney(settling.entry, result.payments))
      host.saved(settling)
    } else if (result.reason) tellUnsaved(host.key, { ...result, reason: result.reason })
    return result.saved
  }

  /** A free order takes no payment; a hung bill lets the member owe what is not paid. */
  function close(how: Closing, on: boolean) {
    if (!isOpen() || locked.value || on === (closing.value === how)) return
    if (on && closing.value) return say.error('挂单和免单不能同时选择')
    closing.value = on ? how : undefined
    if (how === 'free') {
      // the coupon's own payment went with the others
      const coupon = on ? entry.value.coupon : undefined
      entry.value = withCoupon(toPay.value, { ...entry.value, lines: [] }, coupon)
    } else if (on) {
      const first = entry.value.lines.find(line => line.paytype <= 5)
      if (first) entry.value = without(toPay.value, entry.value, [first.paytype])
    }
  }

  /** Ends when nothing is under way any more. */
  async function idle() {
    while (busy.value) await running
  }

  /** The dialog has gone. What was sent goes on: ends with it, and tells whether the bill is settled. */
  async function end() {
    ended.abort()
    await running
    return isSettled.value
  }

  return reactive({
    start,
    idle,
    end,
    alone,
    sums,
    member,
    entry,
    busy,
    isSettled,
    /** Money was taken: discounts and the member have to stay as they are until it is saved. */
    locked,
    due,
    /** Change, and what was prepaid beyond the due. */
    ZL: computed(() => toFixedall(changeOf(entry.value) + (sums.value?.fixedtotamoney ?? 0))),
    currentpaytype,
    closing,
    memo,
    setMemo: (text: string) => void (memo.value = text),
    coupons: rights.coupons,
    rules: rights.rules,
    ...discounts,
    hasMerchantAccount,
    /** Makes a payment type the current one without taking anything. */
    enter,
    changecurrentpaytype,
    changepayvalue: (amount: number) => void (isOpen() && changepayvalue(amount)),
    scan,
    settle,
    freeOrder: (on: boolean) => close('free', on),
    guaOrder: (on: boolean) => close('hung', on)
  })
}

export type CheckoutState = ReturnType<typeof useCheckout<PayableBill>>
