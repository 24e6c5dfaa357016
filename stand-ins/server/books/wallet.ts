import type { BankCard, IncomeRow, NewBankCard, PayTypeCode } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { ledger } from './bills'
import { cardMoves } from './cards'
import { paybacks } from './consigned'
import { cents } from './fees'
import { dayOf, liesIn, type Stretch } from './periods'

/** One change of the wallet's balance, by what it is called there. */
interface Movement {
  readonly at: Date
  readonly title: '充值' | '提现' | '商品' | '商品退回'
  readonly money: number
  readonly withdrawal?: Withdrawal
}

interface Withdrawal {
  readonly at: Date
  readonly money: number
  /** The balance that it left. */
  readonly rest: number
  readonly card: number
  /** 0 waiting, 1 paid out, 2 refused. */
  state: 0 | 1 | 2
  decided?: Date
}

const wallets = kept(() => ({
  topUps: [] as { at: Date; money: number }[],
  /** The top-up whose code was shown last. */
  asked: undefined as number | undefined,
  withdrawals: [] as Withdrawal[],
  cards: [] as BankCard[]
}))

export const bankCards = (shop: Shop) => wallets(shop).cards
export const withdrawals = (shop: Shop): readonly Withdrawal[] => wallets(shop).withdrawals

/** All that came and went, the newest first. Suppliers are paid for what a checkout sold of their goods. */
export function movements(shop: Shop): Movement[] {
  const { topUps, withdrawals } = wallets(shop)
  const all: Movement[] = [
    ...topUps.map(({ at, money }) => ({ at, money, title: '充值' as const })),
    ...withdrawals.map(withdrawal => ({ ...withdrawal, title: '提现' as const, withdrawal })),
    ...paybacks(shop).map(({ at, money }) => ({
      at,
      money: Math.abs(money),
      title: money > 0 ? ('商品' as const) : ('商品退回' as const)
    }))
  ]
  return all.sort((one, other) => other.at.getTime() - one.at.getTime())
}

/** What a refused withdrawal would have taken is still there. */
export const balance = (shop: Shop) =>
  cents(
    movements(shop).reduce((sum, { title, money, withdrawal }) => {
      if (withdrawal?.state === 2) return sum
      return sum + (title === '充值' || title === '商品退回' ? money : -money)
    }, 0)
  )

/** Gives the text of the code to pay with. */
export function askForTopUp({ shop }: Deed, money: number) {
  if (!(money > 0)) refuse('充值金额不正确')
  wallets(shop).asked = money
  return `https://pay.shanlan.example/wallet?no=${nextId()}&amount=${money}`
}

/** The code was paid; false when there is none. */
export function payTopUp({ shop, at }: Deed) {
  const wallet = wallets(shop)
  if (!wallet.asked) return false
  wallet.topUps.push({ at, money: wallet.asked })
  wallet.asked = undefined
  return true
}

export function addBankCard({ shop }: Deed, { CardID, IsDefault }: Pick<NewBankCard, 'CardID' | 'IsDefault'>) {
  const { cards } = wallets(shop)
  if (cards.some(card => card.CardID === CardID)) refuse('，银行卡已绑定')
  const card = { Id: nextId(), CardID }
  if (IsDefault) cards.unshift(card)
  else cards.push(card)
  return card
}

export function withdraw({ shop, at }: Deed, money: number, card: number) {
  const { cards, withdrawals } = wallets(shop)
  if (!cards.some(({ Id }) => Id === card)) refuse('，银行卡不存在')
  if (!(money > 0)) refuse('，提现金额不正确')
  const rest = cents(balance(shop) - money)
  if (rest < 0) refuse('，余额不足')
  withdrawals.push({ at, money, rest, card, state: 0 })
}

/** What becomes of the withdrawals that wait. */
export function decideWithdrawals({ shop, at }: Deed, isAccepted: boolean) {
  for (const withdrawal of wallets(shop).withdrawals.filter(({ state }) => !state))
    Object.assign(withdrawal, { state: isAccepted ? 1 : 2, decided: at })
}

const [wechat, alipay]: PayTypeCode[] = [2, 3]

/** What guests paid by phone, for bills and onto cards, by day, month or year. */
export function onlineIncome(shop: Shop, days: Stretch, kind: 0 | 1 | 2): IncomeRow[] {
  const rows = new Map<string, IncomeRow>()
  const paid = [
    ...ledger(shop).payments.map(({ at, type, money }) => ({ at, type, money })),
    ...cardMoves(shop)
      .filter(move => move.shop === shop)
      .flatMap(({ at, paid }) =>
        Object.entries(paid).map(([type, money]) => ({ at, type: Number(type) as PayTypeCode, money }))
      )
  ]
  for (const { at, type, money } of paid) {
    if ((type !== wechat && type !== alipay) || !liesIn(at, days)) continue
    const dtstr = dayOf(shop, at).slice(0, [10, 7, 4][kind])
    const row = rows.get(dtstr) ?? { dtstr, wx: 0, zfb: 0, zxzf: 0, hj: 0 }
    rows.set(dtstr, row)
    const field = type === wechat ? 'wx' : 'zfb'
    row[field] = cents(row[field] + money)
    row.hj = cents(row.wx + row.zfb)
  }
  return [...rows.values()].sort((one, other) => (one.dtstr < other.dtstr ? -1 : 1))
}
