import type { Envelope, Json, PageIndexQuery, PageRows } from './base'
import type { DetailedBill } from './bills'
import type { RechargeSlip } from './hub'
import type { MemberLevel } from './levels'
import type { RechargePayment } from './members'

/** The members' figures of today, and what was done with their cards. */

/** Today's figures: numbers of members, cards and cases, and amounts in yuan. */
export interface MemberFigures {
  /** Members who can use their card, and all others. */
  statenum: number
  stateerrornum: number
  addmemcount: number
  /** The balance of all members together. */
  yemoney: number
  /** Paid in today's recharges, and what they brought onto the cards with their gifts. */
  PayMoneys: number
  RealMoneys: number
  rechargecount: number
  /** The balance that was used today, and how often. */
  paymoney: number
  paycount: number
  /** Coupons that members hold, that were given today, that were used today. */
  couponcount: number
  zscouponcount: number
  usecouponcount: number
}

/** Money that came onto a card: a recharge, or points that were turned into balance. */
export interface RechargeLogRecord extends RechargeSlip, Required<Omit<RechargePayment, 'SongPoint'>> {
  Id: number
  /** 0 valid; all else is cancelled. */
  State: number
  /** "提现到余额": points were exchanged. */
  ChangeInfo: string
  /** What is on the card now. */
  Money: number
  MasterName: string
}

export interface PayLogRecord {
  Id: number
  MemName: string
  Telphone: string
  ShopName: string
  /** The balance before. */
  Xmoney: number
  /** What was paid from it; below 0: given back to it. */
  Ymoney: number
  CreateDate: string
  MasterName: string
}

/** A checked-out bill beside its member. */
export interface ConsumedBill extends Pick<
  DetailedBill,
  | 'Id'
  | 'checkoutdate'
  | 'phraseMoney'
  | 'roomMoney'
  | 'serviceMoney'
  | 'discount'
  | 'discountroom'
  | 'discountservice'
  | 'yhMoney'
  | 'realMoney'
  | 'isfree'
  | 'checkMasterName'
> {
  billcode: string | null
  timespan: string | null
  catename: string | null
  roomname: string | null
  /** What was given back for returned goods: `realMoney` still holds it. */
  Expr1: number
  CardName: string | null
  LevelName: string | null
}

export const memberOperations = [
  '新增会员',
  '修改会员',
  '会员状态变更',
  '会员密码变更',
  '退款',
  '手动赠送积分',
  '手动扣除积分',
  '赠送优惠卷'
] as const
export type MemberOperation = (typeof memberOperations)[number]

export interface MemberLogRecord {
  MemName: string
  Telphone: string
  CardID: string
  Type: MemberOperation
  LogContent: string
  CreateDate: string
  MasterName: string
}

/** Days are "YYYY-MM-DD". */
export interface MemberRecordsEndpoints {
  'Member/GetTodayMemberData': {
    ask: Record<string, never>
    answer: Envelope<{
      ds: MemberFigures[]
      /** The members of each level. */
      ds1: (Pick<MemberLevel, 'LevelName'> & { Column1: number })[]
    }>
  }
  /** `enddate` is the last day. */
  'Log/GetRechargeLog': {
    ask: PageIndexQuery & {
      startdate: string
      enddate: string
      LogUser: string
      opertype: '' | '会员充值增加余额' | '积分兑换到余额'
    }
    answer: Envelope<PageRows<RechargeLogRecord>>
  }
  'RechargeMoney/cancelRecharge': { ask: { Id: number; password: string }; answer: Envelope<null> }
  /** `enddate` is the day after the last one; `opertype` a part of a name or a phone. */
  'Log/GetPayLog': {
    ask: PageIndexQuery & { startdate: string; enddate: string; opertype: string }
    answer: Envelope<PageRows<PayLogRecord>>
  }
  /** `ed` is the day after the last one. */
  'Report/Get_room_bill': {
    ask: PageIndexQuery & { dt: string; ed: string; billno: string; vipname: string; level: number | '' }
    answer: Envelope<Json<{ bills: ConsumedBill[]; recordcount: number }>>
  }
  /** `enddate` is the last day. */
  'MemLog/GetMemLog_List': {
    ask: PageIndexQuery & {
      startdate: string | null
      enddate: string | null
      key: string
      type: MemberOperation | ''
    }
    answer: Envelope<PageRows<MemberLogRecord>>
  }
}
