import { computed, nextTick, reactive, ref, shallowRef, watch } from 'vue'
import type { PayTypeCode, SavedPayment } from '../../../contract'
import type { Booking } from '../../core/carryOut'
import { roundMoney } from '../../core/money'
import { isDialogOpen } from '../../core/notices'
import { once } from '../../core/once'
import { inTime } from '../../core/requests'
import { say } from '../../core/say'
import { clearing, enteredText, isMeant, unusedCash } from './doubts'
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
  resumed,
  withLines,
  without,
  type Entry,
  type PayLine
} from './entry'
import { isSameDue } from './newDue'
import { openAlone } from './openAlone'
import { bookedBy, mayPayOtherwise, type Doubts } from './paidBefore'
import PasswordDialog from './PasswordDialog.vue'
import { hasMerchantAccount, isMoney, isWallet, walletCodes } from './payTypes'
import { endResult, lastSettled, showClosed, showSuccess } from './results'
import { scanPay } from './scanPay'
import { sharedRefusal } from './sharedGoods'
import { sumsOf, type Checkout, type PayableBill, type Sums } from './sums'
import {
  isCounted,
  noteEntry,
  takenFor,
  takenSince,
  whilePending,
  type Keys,
  type PaidFor,
  type Payment
} from './taken'
import { kindOf, saveFields, takenMoney, type CheckoutMember, type CheckoutSave, type Closing } from './toSave'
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
  /** The payments by phone that it records. */
  payments: readonly Payment[]
}

/** What comes from a member's card. */
const isBalance = (code: PayTypeCode) => code === 8 || code === 10

/** What a payment type can take: both balances end, nothing else does. */
const balanceFor = (member: CheckoutMember | undefined, code: PayTypeCode) =>
  code === 8 ? Number(member?.Money ?? 0) : code === 10 ? Number(member?.GiftMoney ?? 0) : Infinity

export interface Saved {
  payments?: SavedPayment[]
}

/** In what the checkout of a room and the sale of goods differ. */
export interface CheckoutHost<Bill extends PayableBill> {
  /** What is paid for. Money that was taken for it stays with it until a save has recorded it. */
  of: PaidFor
  /** The same with the bills that are merged into it. */
  keys?(): Keys
  /** Why the customer may have paid already. */
  doubts?(): Doubts
  /** What the save is booked under. */
  booking(total: number): Booking
  /** A save without an answer has turned out to be done, so nobody is charged. */
  savedBefore?(): void
  staffid(): number
  /** What the limit for manual discounts is looked up for; all that is to pay where nothing is said. */
  limitedBy?(sums: Sums): number
  /** Why nobody may be charged by phone now, or nothing; asked right before. */
  refusal?(): Promise<string | undefined>
  /**
   * Ends with nothing when it was not saved, and has said why. A save whose answer was lost lists no payments. `late`
   * takes what turns out to be saved after all.
   */
  save(settling: Settling<Bill>, late: (saved: Saved) => unknown): Promise<Saved | undefined>
  /** After the save, also when the dialog has closed meanwhile. */
  saved(settling: Settling<Bill>): void
  /**
   * The counter charges nobody by phone: what a wallet has paid is typed. Of a discount that is too large the largest
   * is taken, and whoever makes a down payment may owe the rest.
   */
  counter?: { mayOwe(): boolean }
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
  const payType = ref<PayTypeCode>(0)
  const closing = ref<Closing>()
  const memo = ref('')
  /** The member's pay password was accepted. */
  let isPasswordGiven = false
  /**
   * A member is being linked, perhaps one whom a press has found: that pays nothing meanwhile. Ends with whether the
   * checkout has begun again with him.
   */
  let linking: Promise<boolean> | undefined
  /** A member was meant, and could not be linked. */
  const isUnlinked = ref(false)
  /** As it stood when a member was typed, or when it was to begin again: what is entered since counts on the new sums. */
  let enteredBefore: Entry | undefined
  const ended = new AbortController()
  let running: Promise<unknown> = Promise.resolve()

  const sums = computed(() => basis.value && sumsOf(basis.value))
  const toPay = computed(() => sums.value?.toPay ?? 0)
  const member = computed(() => basis.value?.member)
  const due = computed(() => dueOf(toPay.value, entry.value))
  const locked = computed(() => isLocked(entry.value))
  const rights = useMemberRights()
  const { discountLimit, look, known } = useAllowance()

  /** Whether the form can be changed now. */
  const isOpen = () => !busy.value && !isSettled.value && sums.value !== undefined
  /** New sums are on their way: whoever pays is not kept waiting for them. */
  const isReading = () => !isSettled.value && (busy.value === 'load' || busy.value === 'coupon')
  const mayType = () => isOpen() || (isReading() && sums.value !== undefined)

  async function alone<Result>(what: NonNullable<typeof busy.value>, work: () => Promise<Result>) {
    busy.value = what
    if (what === 'load') enteredBefore ??= entry.value
    // what a person waits for at this screen has its limit; the customer may take longer, and the late answer to a save
    // still tells
    const isLimited = what === 'load' || what === 'coupon'
    const result = (isLimited ? inTime(work) : work()).finally(() => (busy.value = undefined))
    running = result.catch(() => {})
    return result
  }

  const keys = () => host.keys?.() ?? [host.of.key]
  const agreed = () => takenFor(keys())?.agreed ?? 0
  const limitedBy = (of: Sums) => host.limitedBy?.(of) ?? of.toPay
  const {
    renewed: discountsNow,
    takeAwaited,
    awaitDiscount,
    ...discounts
  } = useDiscounts({
    basis,
    sums,
    entry,
    isOpen,
    isReading,
    alone,
    discountLimit,
    known: () => known(limitedBy(sums.value!)),
    agreed,
    atCounter: host.counter !== undefined
  })
  const mayOwe = () => host.counter?.mayOwe() === true

  /** What was entered for the sums that are awaited, with the member who pays them: a balance is one member's alone. */
  function typedSince(vipcard?: number) {
    const { lines, yhmoney } = entry.value
    const before = enteredBefore ?? entry.value
    const isSame = vipcard === member.value?.vipcard
    const isNew = (line: PayLine) =>
      !isConfirmed(line) && line.payValue !== (lineOf(before, line.paytype)?.payValue ?? 0)
    return {
      lines: lines.filter(line => isNew(line) && (isSame || !isBalance(line.paytype))),
      yhmoney: yhmoney === before.yhmoney ? undefined : yhmoney
    }
  }

  /**
   * Begins, or begins anew. Nothing that was entered stays but money that was taken, with what belongs to it, and the
   * chosen way to pay, unless `before` goes on.
   */
  function start(next: Basis<Bill>, before?: Entry) {
    const taken = takenFor(keys())
    const isFirst = !basis.value
    const meant = typedSince(next.member?.vipcard)
    enteredBefore = undefined
    basis.value = next
    const given = withLines(before ?? taken?.entry ?? emptyEntry(), meant.lines)
    if (meant.yhmoney !== undefined) awaitDiscount(meant.yhmoney)
    // what was agreed when the money was taken stands, also where a smaller bill had no room for all of it
    const yhmoney = Math.max(given.yhmoney, taken?.agreed ?? 0)
    entry.value = resumed(toPay.value, { ...given, yhmoney }, taken?.lines ?? [], cap)
    const less = roundMoney(yhmoney - entry.value.yhmoney)
    if (taken && less > 0) say.warning(`已收的款不变，手动优惠减少${less}元，现在是${entry.value.yhmoney}元`)
    if (!before || (closing.value === 'hung' && !next.member)) closing.value = undefined
    isPasswordGiven = false
    discounts.reset()
    rights.load(next.member?.vipcard ?? 0)
    void look(limitedBy(sums.value!))
    takeAwaited()
    if (!isFirst) {
      if (!next.member && isBalance(payType.value)) payType.value = 0
      return
    }
    const [paid] = entry.value.lines
    const typed = entry.value.lines.find(line => !isConfirmed(line))
    payType.value = (typed ?? (due.value ? undefined : paid))?.paytype ?? 0
    if (!typed && !payType.value && Number(next.member?.Money) > 0) enter(8)
  }
  watch(entry, now => noteEntry(keys(), now))
  // one thing may follow another at once: a member who was linked brings new sums
  watch(busy, now => now || setTimeout(() => isOpen() && takeAwaited()))

  /**
   * After a refusal: what was entered, as it counts on the bill of now, where the bill, a discount, the member or the
   * member's balance has changed meanwhile. Nothing where all is as it was.
   */
  async function renewed(
    next: Basis<Bill>,
    { sums: before, entry: sent }: Pick<Settling<Bill>, 'sums' | 'entry'>
  ): Promise<Entry | undefined> {
    const fresh = sumsOf(next)
    await look(limitedBy(fresh))
    const now = await discountsNow(next, sent)
    const isOnCard = sent.lines.every(({ paytype, payValue }) => payValue <= balanceFor(next.member, paytype))
    const isSameMember = next.member?.vipcard === member.value?.vipcard
    return isSameDue(fresh, before) && isSameMember && isOnCard && !now ? undefined : (now ?? sent)
  }

  const cap = (code: PayTypeCode) => balanceFor(member.value, code)

  /** Makes a payment type the current one; it has a line from then on. */
  function enter(code: PayTypeCode) {
    payType.value = code
    setAmount(lineOf(entry.value, code)?.payValue ?? 0)
  }

  function setAmount(amount: number) {
    const code = payType.value
    entry.value = pay(toPay.value, entry.value, code, amount, cap(code))
  }

  async function chooseType(code: PayTypeCode) {
    if (!mayType() || closing.value) return
    const scans = isWallet(code) && hasMerchantAccount() && !host.counter
    if (scans && !((await newSums()) && isOpen())) return
    enter(code)
    if (scans) await scan()
  }

  /** What a phone pays takes the place of the amounts that were typed for wallets. */
  const byPhone = () => without(toPay.value, entry.value, walletCodes)

  /** Takes all that is due with the customer's phone, and saves as soon as it is paid. */
  async function scan() {
    const payway = payType.value
    if (!isOpen() || !isWallet(payway)) return
    takeAwaited()
    if (!(await passwordGiven()) || !(await discounts.isAllowed()) || !isOpen()) return
    // while something was asked for, another way to pay was chosen
    if (payType.value !== payway) return
    entry.value = byPhone()
    const amount = due.value
    const { ShareMoney } = sums.value!
    await alone('code', () =>
      whilePending(host.of.key, async () => {
        const paid = await scanPay({
          ...host.of,
          keys: keys(),
          ...host.doubts?.(),
          booking: host.booking(sums.value!.total),
          onSavedBefore: host.savedBefore,
          entry: entry.value,
          amount,
          payway,
          refusal: async code => (await sharedRefusal(ShareMoney, amount, code)) ?? host.refusal?.(),
          signal: ended.signal,
          onSent: () => void (busy.value = 'scan')
        })
        if (!paid) return void countTaken()
        entry.value = confirmed(entry.value, paid.payway, paid.amount, paid.log_no!)
        if (isCovered()) await save()
      })
    )
    if (!locked.value) enter(payway)
  }

  /** What was taken since, or saved elsewhere, counts from now on. Tells how much more or less that is. */
  function countTaken() {
    const since = ended.signal.aborted ? 0 : takenSince(keys(), entry.value.lines)
    if (!since) return 0
    closing.value = undefined
    start(basis.value!, entry.value)
    return since
  }

  /** Whether the customer, who pays in another way, may have paid by phone before. */
  const isUnpaid = async () =>
    closing.value !== undefined ||
    host.counter !== undefined ||
    mayPayOtherwise(keys(), { ...host.doubts?.(), typed: entry.value.lines })

  /** Money leaves a member's card only with its password, where the member wants that. */
  async function passwordGiven() {
    const card = member.value
    const fromCard = entry.value.lines.some(({ paytype, realValue }) => isBalance(paytype) && realValue)
    if (!card || !fromCard || Number(card.YzType) !== 1) return true
    isPasswordGiven ||= (await openAlone<boolean>(PasswordDialog, { member: card.vipcard }, ended.signal)) === true
    return isPasswordGiven && !ended.signal.aborted
  }

  function refusal() {
    if (!sums.value) return
    if (sums.value.surplus > 0) return '请退回预付款'
    if (closing.value) return
    if (overpaidOf(toPay.value, entry.value) > 0) return '付款金额不正确'
    if (due.value > 0 && !mayOwe()) return '付款金额不够'
  }

  /** What the cashier has entered and a closed dialog would lose; money that was taken is kept elsewhere. */
  const isEntered = computed(() => isOpen() && (enteredText(entry.value) !== '' || memo.value.trim() !== ''))

  const canRestart = () => !ended.signal.aborted && isOpen() && !locked.value
  /** Whether it may begin again. Asks where something would be lost by that, so nothing may be sent before. */
  async function mayRestart(lost: Parameters<typeof clearing>[0], question?: string) {
    if (!canRestart() || !(await isMeant(clearing(lost, question))) || !canRestart()) return false
    enteredBefore = entry.value
    return true
  }

  /**
   * Links a member: `begin` begins again with what stays, and tells whether it did. The payments that are `kept` stay, and
   * what else was entered is asked about. After a recharge only the balance is another one, and all of it stays.
   */
  async function link(id: number, kept: (line: PayLine) => boolean, begin: (before: Entry) => Promise<boolean>) {
    const { lines, yhmoney } = entry.value
    const isSame = id === member.value?.vipcard
    const stays = isSame ? entry.value : { ...emptyEntry(), lines: lines.filter(kept) }
    const typed = typedSince(id)
    const others = {
      lines: lines.filter(line => !kept(line) && !typed.lines.includes(line)),
      yhmoney: typed.yhmoney === undefined ? yhmoney : 0
    }
    const lost = isSame ? '' : enteredText({ ...entry.value, ...others })
    isUnlinked.value = false
    const since = enteredBefore ?? entry.value
    linking = mayRestart([lost]).then(async isMeant => {
      enteredBefore = since
      const hasBegun = isMeant && (await begin(stays))
      isUnlinked.value = isMeant && !hasBegun
      return hasBegun
    })
    await linking.finally(() => (linking = undefined))
  }

  /** A press may come before the new sums, and may itself have found the member who was typed: it waits for them. */
  async function newSums() {
    if (linking && !(await linking)) return false
    while (isReading()) {
      await running
      // what was read is taken over first, and may lead to more that has to be read
      await new Promise(resolve => setTimeout(resolve))
    }
    return true
  }

  /** Whether what was entered settles the bill; says why not. */
  function isCovered() {
    const reason = refusal()
    if (reason) say.error(reason)
    return !reason
  }
  const isPayable = () => !linking && !ended.signal.aborted && isOpen() && isCovered()

  const paymoney = once(async () => {
    if (isOpen()) takeAwaited()
    if (!isPayable()) return
    const isUnchanged = () => isCounted(countTaken())
    if (!isUnchanged()) return
    if (!(await isUnpaid())) return void isUnchanged()
    if (!(await isMeant(unusedCash(entry.value)))) return
    if (!(await discounts.isAllowed()) || !(await passwordGiven())) return
    // while something was asked for, the checkout may have begun anew
    if (isPayable() && isUnchanged()) await alone('save', () => whilePending(host.of.key, save))
  })

  /** What was typed, and how much of it counts. */
  const paid = () => JSON.stringify(entry.value.lines.filter(({ payValue }) => payValue))

  /** Pays as soon as the new sums are there, where all that was typed counts on them as it was seen: else they are read first. */
  async function payAwaited() {
    const seen = paid()
    if (!(await newSums()) || paid() !== seen) return
    // what is filled in from the member's card is saved as well
    await nextTick()
    await paymoney()
  }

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
      closing: closing.value,
      payments: bookedBy(keys(), entry.value.lines)
    }
    const before = lastSettled()
    const isLast = () => lastSettled() === before
    const saved = await host.save(settling, saved => {
      // the change of an earlier customer is not shown over what the next one pays, nor in the place of the next one's
      if (isLast() && (!ended.signal.aborted || !isDialogOpen())) tell(settling, saved)
      conclude(settling)
    })
    if (!saved) return
    if (isLast()) tell(settling, saved)
    else say.success('结账成功')
    conclude(settling)
  }

  function tell({ entry, closing }: Settling<Bill>, { payments }: Saved) {
    const change = changeOf(entry)
    // at the counter only the change to hand over is worth a dialog
    if (host.counter && !change) return endResult()
    if (closing) showClosed(`${kindOf(closing)}成功`, change)
    else showSuccess(takenMoney(entry, payments), { change })
  }

  function conclude(settling: Settling<Bill>) {
    isSettled.value = true
    host.saved(settling)
  }

  /** A free order takes no payment; a hung bill lets the member owe what is not paid. */
  async function close(how: Closing, on: boolean) {
    // pressed right behind the choice of a coupon, it counts all the same
    if (busy.value === 'coupon') await running
    if (!isOpen() || locked.value || on === (closing.value === how)) return
    if (on && closing.value) return say.error('挂单和免单不能同时选择')
    closing.value = on ? how : undefined
    if (how === 'free') {
      // a bill that costs nothing uses up neither coupon nor points
      entry.value = { ...emptyEntry(), yhmoney: entry.value.yhmoney }
    } else if (on) {
      const first = entry.value.lines.find(line => isMoney(line.paytype))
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
    mayRestart,
    link,
    isUnlinked,
    renewed,
    idle,
    end,
    alone,
    sums,
    member,
    entry,
    busy,
    isSettled,
    /** Nothing is taken in now. How it is closed can still be said while a coupon is looked up. */
    isFrozen: computed(() => isSettled.value || (!!busy.value && busy.value !== 'coupon')),
    /** Money was taken: discounts and the member have to stay as they are until it is saved. */
    locked,
    /** What has come to be due since then can be waived all the same. */
    isDiscountFixed: computed(() => locked.value && !due.value && entry.value.yhmoney <= agreed()),
    due,
    /** What a scan asks for. */
    dueByPhone: computed(() => dueOf(toPay.value, byPhone())),
    /** What the customer pays in all. */
    payable: computed(() => dueOf(toPay.value, { ...entry.value, lines: [] })),
    /** What was taken by phone beyond the due of a bill that has become smaller since. */
    overpaid: computed(() => overpaidOf(toPay.value, entry.value)),
    isEntered,
    /** The same by name, with how it is to be closed. */
    entered: computed(() => enteredText(entry.value, closing.value)),
    /** What was entered settles it, or as much of it as has to be paid now. */
    isReady: computed(() => closing.value === 'free' || (!closing.value && (due.value <= 0 || mayOwe()))),
    /** What still stands between this and the save. */
    missing: computed(() => (due.value > 0 ? `还差${due.value.toFixed(2)}元` : refusal())),
    /** Change, and what was prepaid beyond the due. */
    changeDue: computed(() => roundMoney(changeOf(entry.value) + (sums.value?.surplus ?? 0))),
    payType,
    closing,
    memo,
    setMemo: (text: string) => void (memo.value = text),
    coupons: rights.coupons,
    pointsRules: rights.pointsRules,
    lacksCoupons: rights.lacksCoupons,
    neededCoupons: rights.neededCoupons,
    neededRules: rights.neededRules,
    ...discounts,
    hasMerchantAccount,
    /** Makes a payment type the current one without taking anything. */
    enter,
    chooseType,
    setAmount: (amount: number) => void (mayType() && setAmount(amount)),
    /** Somebody types who pays: what is entered from now on counts for that member. */
    awaitMember: (typed: string) => void (enteredBefore = typed.trim() ? entry.value : undefined),
    scan: async () => (await newSums()) && scan(),
    paymoney,
    payAwaited,
    freeOrder: (on: boolean) => close('free', on),
    hangBill: (on: boolean) => close('hung', on)
  })
}

export type CheckoutState = ReturnType<typeof useCheckout<PayableBill>>
