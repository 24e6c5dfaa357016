/*
 * Answers the requests of a shop's wallet: balance, top-ups, bank cards, withdrawals and the lists
 * of what moved. Each answer takes what was asked and the visit, lets the books read or change the
 * wallet and wraps the outcome with done. Adding a card and withdrawing are each two requests: one
 * sends a code for a purpose, the next brings it back and checks it under that same purpose. The
 * lists are filtered by date first and cut into pages last.
 */
import type { WalletEndpoints } from '../../../contract'
import { daysOf, today } from '../books/periods'
import { codeFault, sendCode } from '../books/smsCodes'
import { total } from '../books/sums'
import {
  addBankCard,
  askForTopUp,
  balance,
  bankCards,
  movements,
  onlineIncome,
  withdraw,
  withdrawals
} from '../books/wallet'
import { timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, refuse, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

const codeReasons = { 0: '，验证码不正确', 7: '，请先获取验证码', 9: '，验证码错误次数过多，请15分钟后再试' }

/** Goes on only with the code that was sent for this. */
function checkCode(visit: Visit, purpose: string, typed: string) {
  const fault = codeFault(visit, purpose, typed)
  if (fault) refuse(codeReasons[fault])
}

/**
 * The purpose is fixed when the table of answers is built. It has to be the very text that
 * checkCode gets later, 'bankCard' or 'withdrawal', or the code is looked up under another
 * purpose.
 */
const sendFor = (purpose: string) => (_ask: void, visit: Visit) => {
  sendCode(visit, purpose)
  return done('Ok')
}

/**
 * Takes the shop and the range first, so that what is left fits straight into filter.
 */
const within =
  (shop: Shop, { sdt, edt }: { sdt: string; edt: string }) =>
  ({ at }: { at: Date }) =>
    isFromTo(shop, at, sdt, edt)

const topUp = ({ total_amount }: { total_amount: number }, visit: Visit) => done(askForTopUp(visit, total_amount))

export const walletAnswers: Answers<WalletEndpoints> = {
  'Shop/GetShopShareMoney': (_ask, { shop }) => done({ Table: [{ ShareMoney: balance(shop) }] }),
  // the provider pays out the next morning
  'Accountkeeper/ewalletBalanceQuery': (_ask, { shop, at }) => {
    // A day without any row of income leaves this undefined, and the balance is then told as 0.
    const [income] = onlineIncome(shop, today(shop, at), 0)
    return done({ respData: { curBalance: income?.hj ?? 0 } })
  },
  'RechargeShareMoney/ScanningShareDeviceRecharge': topUp,
  'RechargeShareMoney/ScanningShareGoodRecharge': topUp,

  'GysBanks/GetGysBanksList': (_ask, { shop }) => done(bankCards(shop)),
  'GysBanks/SendSmsCodeAddBank': sendFor('bankCard'),
  'GysBanks/AddGysBanks': (card, visit) => {
    // The right comes before the code and the code before the card, so nobody without the right
    // gets as far as having a code checked.
    needs(visit, '钱包提现')
    checkCode(visit, 'bankCard', card.Yzm)
    addBankCard(visit, card)
    return done(null)
  },
  'GysBankTixian/SendSmsCodeAddBankTixian': sendFor('withdrawal'),
  'GysBankTixian/AddShopBankTixian': ({ Txmoney, Id, Yzm }, visit) => {
    needs(visit, '钱包提现')
    checkCode(visit, 'withdrawal', Yzm)
    withdraw(visit, Number(Txmoney), Id)
    return done(null)
  },

  'Shop/GetShourumingxi': (ask, { shop }) => {
    // A movement that is no withdrawal is told with State 1 but without TxTime; a withdrawal has a
    // TxTime only in state 1.
    const found = movements(shop).filter(within(shop, ask))
    return done(
      pageOf(
        found.map(({ at, title, money, withdrawal }) => ({
          title,
          money,
          CreateTime: timeText(at),
          State: withdrawal?.state ?? 1,
          TxTime: withdrawal?.state === 1 ? timeText(withdrawal.decided!) : null
        })),
        ask
      )
    )
  },
  'GysBankTixian/GetShopBankTixianList': (ask, { shop }) => {
    // filter has made a new array, so reversing it in place leaves the list of the books in its
    // order.
    const found = withdrawals(shop).filter(within(shop, ask)).reverse()
    return done(
      pageOf(
        found.map(({ at, money, rest, state, decided }) => ({
          CreateTime: timeText(at),
          TxTime: state === 1 ? timeText(decided!) : null,
          State: state,
          Txmoney: money,
          Yemoney: rest
        })),
        ask
      )
    )
  },
  'Monitor/Get_Income': (ask, { shop }) => {
    const found = onlineIncome(shop, daysOf(shop, { dt: ask.sdt, ed: ask.edt }), ask.rpttype)
    // Without a page number the bare rows are the answer. With one the answer has three parts, and
    // its count and sums are of all rows found, not just of the page.
    if (!ask.pageindex) return done(found)
    const sum = (field: 'wx' | 'zfb' | 'zxzf' | 'hj') => total(found, row => row[field])
    return done({
      ds1: pageOf(found, ask).rows,
      ds: [{ Column1: found.length }],
      ds2: [{ zong: sum('hj'), zwx: sum('wx'), zzfb: sum('zfb'), zqt: sum('zxzf') }]
    })
  }
}
