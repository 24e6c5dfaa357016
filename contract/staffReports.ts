import type { Envelope, PageIndexQuery, ReportAsk, ReportDays, ReportRows } from './base'
import type { SoldGoods } from './reports'

/** What the staff did over a range of days, months or years, and earned by it. All money is in yuan. */

/** Bills that somebody opened in one period, with what they came to before discounts. */
export interface StaffBillsOpenedRow {
  staffid: number
  staffname: string
  /** The day; of a month or a year a day within it. */
  dts: string
  billcount: number
  /** Goods, rooms and service. */
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  /** The three together. */
  realmoney: number
}
/** Bills that somebody checked out; `realmoney` is the turnover. */
export interface StaffCheckoutRow extends StaffBillsOpenedRow {
  /** Taken off by member prices, by points, by coupons, by hand, by activities. */
  discount: number
  jfdx: number
  djqyh: number
  yhmoney: number
  yxyh: number
  /** Given free, and hung. */
  mdje: number
  gdje: number
}

/** What somebody's goods came to. */
export interface StaffSales {
  MasterName: string
  /** What was charged. */
  discounttotal: number
  quantity: number
}
/** One goods in one period. */
export interface GoodsPeriod {
  goodsid: number
  goodsname: string
  classname: string
  dt: string
  /** Pieces that were sold, that were given with others, and what was charged. */
  salecount: number
  pzcount: number
  saletotal: number
}
/** What of goods was given free, was hung, and earned a commission. */
interface CheckedOut {
  mdje: number
  gdje: number
  ComMoney: number
}
export type CheckedOutGoods = SoldGoods & CheckedOut
export interface CheckedOutGoodsPeriod extends GoodsPeriod, CheckedOut {
  empid: number
  empname: string
}
/** `staffid` is 0 or empty for all, and `classname` empty for all. */
export interface StaffGoodsAsk extends ReportAsk {
  staffid: number | ''
  /** Name of a class of goods. */
  classname: string
}
type OrderedGoodsAsk = Omit<StaffGoodsAsk, 'classname'> & { cate: string }

/** What cards were recharged with by one member of the staff. */
export interface StaffRechargeRow {
  staffname: string
  RoleName: string | null
  paymoney: number
  /** How often. */
  ct: number
  /** Given on top. */
  zsmoney: number
}
export interface StaffRechargeDayRow extends Omit<StaffRechargeRow, 'staffname'> {
  masterid: number
  mastername: string
  /** 14 digits: the beginning of the period. */
  rjdate: string
}

/** What somebody sold in one period, and earned by it. */
export interface StaffCommissionRow {
  MasterID: number
  MasterName: string
  dt: string
  sumquantity: number
  /** Goods and service fees that were sold. */
  summoney: number
  Zmoney: number
  /** The commission on each. */
  CommisstionMoney: number
  Ygmoney: number
}

export interface StaffReportsEndpoints {
  /** By staff id, 0 for all. */
  'Report/Get_Emp_KDTJ': {
    ask: ReportAsk & { staffname: number }
    answer: Envelope<{ realdata: StaffBillsOpenedRow[] }>
  }
  'Report/Get_Emp_KDTJ_Detail': {
    ask: ReportAsk & PageIndexQuery & { staffname: number }
    answer: Envelope<ReportRows<StaffBillsOpenedRow>>
  }
  /** By name, empty for all. */
  'Report/Get_Emp_jzTJ': { ask: ReportAsk & { staffname: string }; answer: Envelope<{ realdata: StaffCheckoutRow[] }> }
  'Report/Get_Emp_jzTJ_Detail': {
    ask: ReportAsk & PageIndexQuery & { staffname: string }
    answer: Envelope<ReportRows<StaffCheckoutRow>>
  }

  /** Goods of the bills that somebody opened. */
  'Report/Get_Emp_KD_Goods': {
    ask: StaffGoodsAsk
    answer: Envelope<{ realdata: SoldGoods[]; chartdata: StaffSales[] }>
  }
  'Report/Get_Emp_KD_Goods_Detail': {
    ask: StaffGoodsAsk & PageIndexQuery
    answer: Envelope<ReportRows<GoodsPeriod>>
  }
  /** Goods of the bills that somebody checked out. */
  'Report/Get_Emp_JZ_Goods': {
    ask: StaffGoodsAsk
    answer: Envelope<{ realdata: CheckedOutGoods[]; chartdata: StaffSales[]; chartdata2: StaffSales[] }>
  }
  'Report/Get_Emp_JZ_Goods_Detail': {
    ask: StaffGoodsAsk & PageIndexQuery
    answer: Envelope<ReportRows<CheckedOutGoodsPeriod>>
  }
  /** Goods that somebody ordered. */
  'Report/Get_Emp_goodsDayRpt': {
    ask: OrderedGoodsAsk
    answer: Envelope<{
      realdata: (Omit<SoldGoods, 'pzquantity'> & { pzcount: number })[]
      chartdata: (Omit<StaffSales, 'MasterName'> & { mastername: string })[]
    }>
  }
  'Report/Get_Emp_goodsDayRpt_Detail': {
    ask: OrderedGoodsAsk & PageIndexQuery
    answer: Envelope<ReportRows<GoodsPeriod>>
  }

  /** By name, empty for all. */
  'Report/Get_Emp_CZTJ': {
    ask: ReportDays & { staffname: string }
    answer: Envelope<{ realdata: StaffRechargeRow[] }>
  }
  'Report/Get_Employee_CZTJ_Detail': {
    ask: ReportAsk & PageIndexQuery & { mastername: string }
    answer: Envelope<ReportRows<StaffRechargeDayRow>>
  }

  'Commission/GetCommissionGoodsList': {
    ask: {
      page: number
      rows: number
      sort: ''
      order: ''
      rpttype: ReportAsk['rpttype']
      /** As `dt` and `ed` of other reports. */
      sdt: string
      edt: string
      /** A class of goods, 0 for all. */
      CatelogId: number
      /** A part of the goods' name. */
      searchKey: string
    }
    answer: Envelope<ReportRows<StaffCommissionRow>>
  }
}
