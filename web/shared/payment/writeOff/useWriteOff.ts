import { computed, reactive, ref, shallowRef } from 'vue'
import type { PayTypeCode } from '../../../../contract'
import { roundMoney } from '../../../core/money'
import { once } from '../../../core/once'
import { post } from '../../../core/requests'
import { say } from '../../../core/say'
import { openRoomPhaseDetail } from '../../print/printer'
import { isMeant, paidBy, paymentsText, unusedCash } from '../doubts'
import { changeOf, confirmed, dueOf, emptyEntry, isConfirmed, lineOf, overpaidOf, pay, type Entry } from '../entry'
import { bookedBy, mayPayOtherwise } from '../paidBefore'
import { hasMerchantAccount, isWallet } from '../payTypes'
import { showFailure, showSuccess, tellNoMerchantAccount } from '../results'
import { scanPay } from '../scanPay'
import { noted } from '../sent'
import { isCounted, keyOf, saveTaken, takenFor, takenSince, whilePending, type Taken } from '../taken'
import {
  debtOf,
  isPaidFor,
  noWallets,
  withBills,
  withTaken,
  writeOffToSave,
  writeOffTypes,
  type Debts,
  type Manner
} from './form'
import { writeOffHabits } from './habits'
import { chargeRefusal, hungNow, isWrittenOff } from './hungBills'

/** What is needed to settle hung bills. */
export interface WriteOffAsk {
  debts: Debts
  manner: Manner
  /** What the member's balance can pay. */
  balance: number
  /** What was entered before, with payments that were taken and not saved. */
  entry?: Entry
  /** Reads anew whatever shows these bills, which are settled now. */
  changed: (bills: readonly number[]) => void
}

/** What belongs to a payment that is on its way, and comes back with it when it could not be saved. */
export interface WriteOffForm {
  debts: Debts
  lines: Entry['lines']
}

/** One key for the same bills, in whatever order they were ticked. */
export const keyFor = ({ bills }: Debts) =>
  keyOf.writeoff(
    bills
      .map(({ Id }) => Id)
      .sort((one, other) => one - other)
      .join()
  )

/**
 * Hung bills in the course of being paid. While a payment or a save runs nothing can be changed, so that its success
 * saves exactly what stood there when it was sent; it lives on when the dialog has closed.
 */
export function useWriteOff({ debts: asked, manner, balance, entry: before = emptyEntry(), changed }: WriteOffAsk) {
  /** Without those that turned out to be settled already. */
  const debts = shallowRef(asked)
  const keyNow = () => keyFor(debts.value)
  const total = computed(() => debtOf(debts.value.bills))
  const habits = writeOffHabits()
  const scans = hasMerchantAccount()
  const entry = shallowRef(before)
  const payType = ref<PayTypeCode>(before.lines.find(isConfirmed)?.paytype ?? manner.first)
  const payTip = ref(manner.firstTip)
  const busy = ref<'code' | 'scan' | 'save'>()
  const isSettled = ref(false)
  const taken = shallowRef<Taken | undefined>(takenFor([keyNow()]))
  const prompt = new AbortController()
  let running: Promise<unknown> = Promise.resolve()

  const due = computed(() => dueOf(total.value, entry.value))
  const isOpen = () => !busy.value && !isSettled.value
  const canSave = computed(() => due.value === 0 && isPaidFor(entry.value, payType.value, scans))

  function alone(what: NonNullable<typeof busy.value>, work: () => Promise<unknown>) {
    busy.value = what
    // another form may hold one of these bills: each of them is kept from being paid twice
    const all = debts.value.bills.reduce(
      (inner, { Id }) =>
        () =>
          whilePending(keyOf.bill(Id), inner),
      work
    )
    running = all().finally(() => (busy.value = undefined))
    return running
  }

  function setAmount(amount: number) {
    if (!isOpen()) return
    const code = payType.value
    entry.value = pay(total.value, entry.value, code, amount, code === 8 ? balance : Infinity)
  }

  async function chooseType(code: PayTypeCode) {
    if (!isOpen()) return
    if (isWallet(code) && scans && !isConfirmed(lineOf(entry.value, code))) {
      const others = noWallets(total.value, entry.value)
      // a scan for nothing would only stand in the way of the save
      if (!dueOf(total.value, others)) return say.warning(`已由${paymentsText(paidBy(others.lines))}付清`)
    }
    payType.value = code
    payTip.value = undefined
    if (isWallet(code) && scans) return scan()
    if (!isWallet(code)) entry.value = noWallets(total.value, entry.value)
    setAmount(lineOf(entry.value, code)?.payValue ?? 0)
  }

  /** Takes all that is due with the customer's phone, and saves as soon as it is paid. */
  async function scan() {
    const payway = payType.value
    if (!isOpen() || !isWallet(payway)) return
    if (!scans) return tellNoMerchantAccount()
    entry.value = noWallets(total.value, entry.value)
    const amount = due.value
    // what was taken before covers it all
    if (!amount && canSave.value) return
    setAmount(amount)
    const { openuser, isprint } = habits
    const key = keyNow()
    const form: WriteOffForm = { debts: debts.value, lines: entry.value.lines.filter(line => !isConfirmed(line)) }
    let isStale = false
    await alone('code', async () => {
      const paid = await scanPay({
        key,
        name: debts.value.name,
        record: '销账',
        form,
        booking: booking(),
        onSavedBefore: () => settled(),
        amount,
        payway,
        sendsPayway: true,
        async refusal() {
          const reason = await chargeRefusal(debts.value.bills)
          isStale = reason !== undefined
          return reason
        },
        signal: prompt.signal,
        prompt: manner.prompt,
        counted: entry.value.lines,
        others: paidBy(entry.value.lines.filter(line => line.paytype !== payway)),
        onSent: () => void (busy.value = 'scan'),
        onRefused: (reason, by) => (by === 'provider' && manner.showsSum ? showFailure(reason) : say.error(reason))
      })
      if (!paid) return countTaken() || (isStale && follow())
      taken.value = takenFor([key])
      entry.value = confirmed(entry.value, paid.payway, paid.amount, paid.log_no!)
      say.success('支付成功')
      if (isCovered()) await save(openuser, isprint)
    })
  }

  /** What was taken since this form was opened, or saved elsewhere, counts from now on. Tells how much more or less. */
  function countTaken() {
    const since = takenSince([keyNow()], entry.value.lines)
    if (since) {
      taken.value = takenFor([keyNow()])
      const typed = noWallets(total.value, entry.value).lines.filter(line => !isConfirmed(line))
      entry.value = withTaken(typed, taken.value?.lines ?? [])
    }
    return since
  }

  function isCovered() {
    if (due.value > 0) say.error('付款金额不够')
    else if (overpaidOf(total.value, entry.value) > 0) {
      const paid = roundMoney(total.value + overpaidOf(total.value, entry.value))
      say.error(`已收${paid.toFixed(2)}元，多于现在应收的${total.value.toFixed(2)}元，没有销账，请先核实`)
    } else return true
    return false
  }

  function settled(bills = debts.value.bills) {
    isSettled.value = true
    changed(bills.map(({ Id }) => Id))
  }

  const booking = () => ({
    about: `Tea/SaveBillDestory ${debts.value.bills.map(({ Id }) => Id).join()}`,
    name: `${debts.value.name}销账${total.value}元`,
    isOnly: true
  })

  async function save(openuser: number, isprint: boolean) {
    busy.value = 'save'
    const { bills } = debts.value
    const ask = writeOffToSave(debts.value, entry.value, openuser)
    const { lines } = entry.value
    let isRefused = false
    const { sent, send } = noted(() => post('Tea/SaveBillDestory', ask))
    const done = await saveTaken(bookedBy([keyNow()], lines), {
      send,
      doneBy: 'code 1',
      otherwise: '销账失败',
      refused(_answer, reason) {
        isRefused = reason !== undefined
        return reason && (manner.refused ?? reason)
      },
      success: '销账成功',
      late: () => settled(bills),
      booking: { ...booking(), arrived: () => isWrittenOff(bills, lines, sent) }
    })
    if (!done) return isRefused && follow()
    if (manner.showsSum) showSuccess(total.value, { text: '顾客付款成功', change: changeOf(entry.value) })
    settled(bills)
    if (isprint) void openRoomPhaseDetail(bills[0]!.Id, 'jeizhang')
  }

  /**
   * Another desk may have changed the bills, or settled some of them: says so, and goes on with what is owed by now. Money
   * that was taken by phone stays. It was taken for all of them: where one is settled, somebody has to see to it.
   */
  async function follow() {
    const now = await hungNow(debts.value.bills)
    if (!now) return
    const { bills, settled } = now
    const before = total.value
    const taken = entry.value.lines.filter(isConfirmed)
    const stories = settled.map(({ story }) => story).join('、')
    if (settled.length && taken.length) return say.error(`${stories}，请核实已收的款`)
    if (!settled.length && debtOf(bills) === before) return
    changed(settled.map(({ Id }) => Id))
    if (!bills.length) {
      isSettled.value = true
      return say.warning(stories)
    }
    debts.value = withBills(debts.value, bills)
    entry.value = { ...emptyEntry(), lines: taken }
    // more was taken than is owed by now
    if (overpaidOf(total.value, entry.value) > 0) return void isCovered()
    const what = settled.length ? `${stories}，已从这次销账中去掉` : `挂单金额已经不是${before.toFixed(2)}元`
    say.warning(`${what}。现在应收${total.value.toFixed(2)}元，请按新的金额收款`)
  }

  const isPayable = () => !prompt.signal.aborted && isOpen() && isCovered() && canSave.value

  const settle = once(async () => {
    if (!isPayable()) return
    const isUnchanged = () => isCounted(countTaken())
    if (!isUnchanged()) return
    if (!(await mayPayOtherwise([keyNow()], { typed: entry.value.lines }))) return void isUnchanged()
    if (!(await isMeant(unusedCash(entry.value)))) return
    if (isPayable() && isUnchanged()) await alone('save', () => save(habits.openuser, habits.isprint))
  })

  return reactive({
    debts,
    habits,
    entry,
    busy,
    isSettled,
    taken,
    due,
    canSave,
    scans,
    balance,
    payType,
    payTip: computed(() => payTip.value ?? writeOffTypes.find(({ code }) => code === payType.value)!.tip),
    /** Only cash gives change, and only while it is chosen the form speaks of it. */
    changeDue: computed(() => (payType.value === 0 ? changeOf(entry.value) : 0)),
    /** What a closed form would lose; what was entered beside a payment that was taken is kept with it. */
    isEntered: computed(() => isOpen() && !taken.value && entry.value.lines.some(({ payValue }) => payValue > 0)),
    setAmount,
    chooseType,
    scan,
    settle,
    /** The dialog has gone. What was sent goes on: ends with it, and tells whether the bills are settled. */
    async end() {
      prompt.abort()
      await running
      return isSettled.value
    }
  })
}
