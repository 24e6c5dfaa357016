import type { Discounts, Envelope, Json, PageIndexQuery, ReportAsk, ReportDays } from './base'
import type { ListedBill } from './billLists'

/** What the shop took in over a range of days, months or years. All money is in yuan. */

/** What a whole range came to. */
export interface BusinessFigures extends Discounts {
  /** The turnover (实际营业额) without `yckje`. */
  realyyje: number
  /** Goods, rooms and service together. */
  ysje: number
  /** What bills lacked to their least consumption: 最低消费差价. */
  min_phrase_money: number
  /** Goods, rooms, service. */
  spje: number
  bjje: number
  fwje: number
  /** Given free, hung, and what was paid of hung bills in this time. */
  mdje: number
  gdje: number
  xzje: number
  /** Paid from members' balances. */
  yckje: number
  /** Paid onto members' cards, and out of them again. */
  vipczsr: number
  hyjetk: number
  /** All refunds, and those of them that went back to a card. */
  tkje: number
  thje: number
  /** Owed to suppliers for goods of theirs that were sold: 云仓回本. */
  sharemoney: number
  /** Guests. */
  xfrs: number
  /** Checkouts. */
  jzds: number
}

/** The same for one period of the range; some figures have other names here. */
export interface BusinessPeriod extends Pick<
  BusinessFigures,
  | 'spje'
  | 'bjje'
  | 'jfdx'
  | 'djq'
  | 'sdyh'
  | 'mdje'
  | 'gdje'
  | 'xzje'
  | 'yckje'
  | 'vipczsr'
  | 'hyjetk'
  | 'jzds'
  | 'xfrs'
> {
  /** "YYYY-MM-DD", "YYYY-MM" or "YYYY". */
  dt: string
  /** `fwje`, and `min_phrase_money`. */
  fwf: number
  zdxf: number
  /** Member prices on goods, rooms and service together. */
  vipyh: number
  /** Activities: `hdyh`. */
  yxyh: number
  /** All refunds, and those of them that went back to a card. */
  spthtk: number
  spyetk: number
  /** The turnover (实际营业额) without `xzje`. */
  zsyye: number
  /** Paid onto members' cards, as `vipczsr`. */
  czje: number
}

/** A bill in the transaction detail. `checkoutdate` has a "T" between date and time. */
export interface TransactedBill extends Pick<
  ListedBill,
  | 'Id'
  | 'billcode'
  | 'checkoutdate'
  | 'timespan'
  | 'catename'
  | 'roomname'
  | 'roomid'
  | 'roomMoney'
  | 'serviceMoney'
  | 'phraseMoney'
  | 'discount'
  | 'discountroom'
  | 'discountservice'
  | 'yhMoney'
  | 'discountpoint'
  | 'discountactivity'
  | 'paymoney'
  | 'realMoney'
  | 'Expr1'
  | 'isfree'
  | 'CardName'
  | 'checkMasterName'
> {
  /** What it lacked to its least consumption. On an open bill this name means what counts towards it. */
  zdxf: number
}

/** Today, as it stands now. */
export interface LiveFigures {
  /** The time that the figures cover. */
  startdatetime: string
  enddatetime: string
  /** What was checked out; hung and free bills are still in it. */
  yye: number
  /** Hung, given free, and what was paid of hung bills today. */
  gdje: number
  mdje: number
  xzje: number
  /** Paid onto members' cards, less what was paid out of them again. */
  hyczsr: number
  /** Checkouts, and their guests. */
  billcount: number
  xfrs: number
  /** Seats of the hall: per cent in use, in use, in all. */
  szkdrate: number
  usesz: number
  szcount: number
  /** Private rooms, likewise. */
  bjkdrate: number
  usebjcount: number
  bjcount: number
  /** Bookings: per cent opened, opened, in all. */
  yykdrate: number
  yykd: number
  yycount: number
  /** Checkouts in the hall, in private rooms and without a room. */
  szjzcount: number
  bjjzcount: number
  spxscount: number
  /** Guests in the hall and in private rooms. */
  realszpeoples: number
  realbjpeoples: number
}

/** Goods as they were sold. */
export interface SoldGoods {
  goodsname: string
  classname: string
  quantity: number
  /** Given with others. */
  pzquantity: number
  /** What was charged. */
  discounttotal: number
}

/** What came in, or went back, by one way of payment. */
export interface PaidWay {
  paytypename: string
  paymoney: number
  /** How often. */
  ct: number
}
export interface PeriodPaidWay extends Omit<PaidWay, 'ct'> {
  dt: string
  /** How often. */
  chkcount: number
}
interface PaymentsReport {
  ask: ReportAsk
  answer: Envelope<{ realdata?: PaidWay[]; detailst?: PeriodPaidWay[] }>
}

export interface ReportsEndpoints {
  'Report/Get_Real_YHReport': {
    ask: ReportAsk
    answer: Envelope<{ realdata: BusinessFigures[]; detailst: BusinessPeriod[] }>
  }
  /** By the day of the checkout. Ids are 0 for all. */
  'Report/GetBillsS': {
    ask: ReportDays &
      PageIndexQuery & {
        /** All, free, hung. */
        billtype: 0 | 1 | 2
        /** Who checked it out; "-1": the guests themselves. */
        checoutuser: number | '-1'
        category: number
        roomid: number
        /** A part of the bill's number. */
        billno: string
        /** A part of the member's name, phone or card number. */
        vipname: string
      }
    answer: Envelope<Json<{ bills: TransactedBill[]; recordcount: number }>>
  }
  'Report/GetRealData': {
    ask: Record<string, never>
    answer: Envelope<{ realdata: LiveFigures[]; detailst: SoldGoods[] }>
  }
  'Report/Get_Real_CheckOutReport': PaymentsReport
  /** What went back is below 0. */
  'Report/Get_Real_TKCheckOutReport': PaymentsReport
}
