import type { Envelope, PageIndexQuery, PageRows, PageRowsQuery } from './base'

/** The shop's wallet: what it tops up and withdraws, and the records of both. */

interface DaysAsk {
  /** First and last day; the last one counts whole. */
  sdt: string
  edt: string
}

export interface BankCard {
  Id: number
  /** The card's number, as it was typed. */
  CardID: string
}

export interface NewBankCard {
  /** 银行账户名 */
  Account: string
  CardID: string
  /** 开户银行 */
  BankName: string
  /** 预留手机号 */
  BankPhone: string
  /** The code of the SMS. */
  Yzm: string
  IsDefault: boolean
}

export interface WalletEntry {
  /** "提现", "商品", "充值" or another kind. */
  title: string
  CreateTime: string
  /** When a withdrawal was approved. */
  TxTime: string | null
  /** Of a withdrawal: 0 under review, 1 approved, anything else refused. */
  State: number
  money: number
}

export interface WithdrawalRecord {
  CreateTime: string
  /** When it was approved. */
  TxTime: string | null
  /** 0 waiting, 1 paid out, 2 refused. */
  State: number
  Txmoney: number
  /** The balance that it left. */
  Yemoney: number
}

/** What was paid online in one day, month or year. */
export interface IncomeRow {
  dtstr: string
  /** By WeChat. */
  wx: number
  /** By Alipay. */
  zfb: number
  /** Other online payments. */
  zxzf: number
  /** All together. */
  hj: number
}

/** A page of them, with the number of all rows and what they come to. */
export interface IncomePage {
  ds1: IncomeRow[]
  ds: { Column1: number }[]
  /** All, by WeChat, by Alipay, and other online payments. */
  ds2: { zong: number; zwx: number; zzfb: number; zqt: number }[]
}

type TopUp = { ask: { total_amount: number }; answer: Envelope<string> }

export interface WalletEndpoints {
  'Shop/GetShopShareMoney': { ask: void; answer: Envelope<{ Table: { ShareMoney: number }[] }> }
  /** What the payment provider's account keeper holds for the shop. */
  'Accountkeeper/ewalletBalanceQuery': { ask: void; answer: Envelope<{ respData: { curBalance: number } }> }

  /** Both answer the text of the code to pay with: for the balance of shared devices, and for that of shared goods. */
  'RechargeShareMoney/ScanningShareDeviceRecharge': TopUp
  'RechargeShareMoney/ScanningShareGoodRecharge': TopUp

  'GysBanks/GetGysBanksList': { ask: void; answer: Envelope<BankCard[]> }
  /** "Ok", or why the SMS did not go out. */
  'GysBanks/SendSmsCodeAddBank': { ask: void; answer: Envelope<string> }
  'GysBanks/AddGysBanks': { ask: NewBankCard; answer: Envelope<null> }
  'GysBankTixian/SendSmsCodeAddBankTixian': { ask: void; answer: Envelope<string> }
  /** `Id`: the card. */
  'GysBankTixian/AddShopBankTixian': { ask: { Txmoney: number; Id: number; Yzm: string }; answer: Envelope<null> }

  'Shop/GetShourumingxi': { ask: DaysAsk & PageRowsQuery; answer: Envelope<PageRows<WalletEntry>> }
  'GysBankTixian/GetShopBankTixianList': { ask: DaysAsk & PageRowsQuery; answer: Envelope<PageRows<WithdrawalRecord>> }
  'Monitor/Get_Income': {
    ask: {
      sdt: string
      /** The first day after the range. */
      edt: string
      /** 0 by days, 1 by months, 2 by years. */
      rpttype: 0 | 1 | 2
    } & Partial<PageIndexQuery>
    /** Whole, or the page that was asked for. */
    answer: Envelope<IncomeRow[] | IncomePage>
  }
}
