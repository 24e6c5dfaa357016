import type { Envelope, PageIndexQuery, ReportAsk, ReportDays, ReportRows } from './base'

/** What members consumed and recharged over a range of days, months or years. All money is in yuan. */

/** Who it was. */
export interface ReportedMember {
  vipname: string
  cardid: string
  mobile: string
  levelname: string
}

/** A member with the card as it stands now, and what became of it in the range. */
export interface MemberSummary {
  cardname: string
  cardid: string
  mobile: string
  levelname: string
  /** Balance and points of today. */
  money: number
  point: number
  /** Still owed on bills that were hung. */
  gdmoney: number
  /** What was paid for recharges, what was given on top, and how many there were. */
  czmoney: number
  zsmoney: number
  czcount: number
  /** What was consumed, and how often. */
  xfmoney: number
  xfcount: number
}

export interface ConsumptionSums {
  /** Goods, rooms and service, before discounts. */
  phrasemoney: number
  roommoney: number
  servicemoney: number
  /** Taken off by member prices, by points, by coupons, by hand, by activities. */
  discount: number
  discountpoint: number
  djqmoney: number
  yhmoney: number
  discountactivity: number
  /** Given free, and hung. */
  mdmoney: number
  gdmoney: number
  /** What is left of it: 实际消费金额. */
  realphrasemoney: number
  /** How often. */
  xfcount: number
}
export interface MemberConsumption extends ReportedMember, ConsumptionSums {
  lastcheckoutdate: string
}
/** The same in one period; `vipcard` tells the members apart. */
interface MemberConsumptionPeriod extends ReportedMember, ConsumptionSums {
  vipcard: number
  dt: string
}

interface Recharged {
  /** What came onto the card: what was paid, and in it `zsmoney`, what was given on top. */
  realmoney: number
  zsmoney: number
  /** How often. */
  czcount: number
  /** Paid in one recharge, on average. */
  avgmoney: number
}
export interface MemberRecharges extends ReportedMember, Recharged {
  /** What was paid. */
  paymoney: number
  lastcreatetime: string
}
export interface MemberRechargesPeriod extends ReportedMember, Recharged {
  vipcard: number
  dt: string
}

/** The recharges of one period by their ways of payment: cash, card, Alipay, WeChat. */
export interface RechargeWays {
  dt: string
  paycash: number
  cashcount: number
  payunion: number
  unioncount: number
  payzfb: number
  zfbcount: number
  paywx: number
  wxcount: number
}

interface MembersAsk {
  /** Name of a level, empty for all. */
  levelname: string
  /** A part of the member's name, phone or card number. */
  vipname: string
}

export interface MemberReportsEndpoints {
  'Report/Get_VIP_HZ': { ask: ReportDays & PageIndexQuery & MembersAsk; answer: Envelope<ReportRows<MemberSummary>> }
  'Report/GetMemCardXF_TJ': { ask: ReportDays & MembersAsk; answer: Envelope<{ realdata: MemberConsumption[] }> }
  'Report/GetMemCardXF_MX': {
    ask: ReportAsk & PageIndexQuery & MembersAsk
    answer: Envelope<ReportRows<MemberConsumptionPeriod>>
  }
  'Report/GetMemCardCZ_TJ': {
    ask: ReportDays & Pick<MembersAsk, 'vipname'>
    answer: Envelope<{ realdata: MemberRecharges[] }>
  }
  'Report/GetMemCardCZ_MX': {
    ask: ReportAsk & PageIndexQuery & Pick<MembersAsk, 'vipname'>
    answer: Envelope<ReportRows<MemberRechargesPeriod>>
  }
  'Report/GetMemCardCZFS': { ask: ReportAsk; answer: Envelope<{ realdata: RechargeWays[] }> }
}
