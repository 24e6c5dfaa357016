import type { PayTypeCode, WriteOff } from '../../../../contract'
import { roundMoney } from '../../../core/money'
import { emptyEntry, isConfirmed, lineOf, pay, type Entry, type PayLine } from '../entry'
import { isWallet, payButtons, startingWith, walletCodes } from '../payTypes'

export interface HungBill {
  Id: number
  /** What was hung on it. */
  amount: number
}

/** Whose debts are settled. */
export interface Debts {
  bills: HungBill[]
  /** The member whose balance can pay; 0 without one. */
  memid: number
  /** How notices call them. */
  name: string
}

/** How one bill is settled, from its detail, or several of a member, from their list. */
export interface Manner {
  /** The type that is chosen at first, and what its field says until another one is. */
  first: PayTypeCode
  firstTip?: string
  prompt: string
  /** Said of a refused save in place of the server's own words. */
  refused?: string
  /** A dialog tells of the success, with the sum. */
  showsSum?: true
}
export const manners = {
  one: { first: 0, prompt: '请使用扫码枪支付' },
  several: { first: 8, firstTip: '请输入金额', prompt: '请客户出示付款码', refused: '销账失败', showsSum: true }
} as const satisfies Record<string, Manner>

const tips: Partial<Record<PayTypeCode, string>> = { 3: '请输入支付宝金额', 8: '请输入使用金额' }
export const writeOffTypes = startingWith(
  [0, 2, 3, 8],
  payButtons.filter(({ code }) => code !== 10)
).map(({ code, label, tip }) => ({ code, label, tip: tips[code] ?? tip }))

/** The same debts as they are by now, some of them perhaps settled. */
export const withBills = ({ bills: before, memid, name }: Debts, bills: HungBill[]): Debts => ({
  bills,
  memid,
  name: bills.length < before.length ? `${name}中的${bills.length}张` : name
})

export const debtOf = (bills: readonly HungBill[]) =>
  roundMoney(bills.reduce((sum, { amount }) => sum + Number(amount), 0))

/** Nothing of it is paid by phone any more, but for what the provider has confirmed. */
export const noWallets = (toPay: number, entry: Entry) =>
  walletCodes.reduce((rest, code) => (lineOf(rest, code) ? pay(toPay, rest, code, 0) : rest), entry)

/** What was entered beside payments that were taken and not saved, and these. */
export const withTaken = (entered: readonly PayLine[], taken: readonly PayLine[]): Entry => ({
  ...emptyEntry(),
  lines: [...entered.filter(({ paytype }) => !taken.some(line => line.paytype === paytype)), ...taken]
})

/** A wallet's money comes by a scan, where the shop can scan: until it has, there is nothing to save. */
export const isPaidFor = (entry: Entry, code: PayTypeCode, scans: boolean) =>
  !scans || !isWallet(code) || isConfirmed(lineOf(entry, code))

export const writeOffToSave = ({ bills, memid }: Debts, { lines }: Entry, openuser: number): WriteOff => ({
  memid,
  paytypes: JSON.stringify(
    lines.map(({ paytype, payValue, realValue }) => ({ paytype, payValue, realValue, barcode: '' }))
  ),
  yhmoney: 0,
  memo: '',
  paybarcode: '',
  billids: bills.map(({ Id }) => Id).join(','),
  openuser,
  totalmoney: debtOf(bills)
})
