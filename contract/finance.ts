import type { ActionResult, Discounts, Envelope, PageRows, PageRowsQuery } from './base'

/** The cash book, the months of the business, and those who share its profit. All money is in yuan. */

/** What the shop paid out or took in beside its bills. */
export interface CashbookEntry {
  Id: number
  /** Pages show it without its first 8 characters. */
  BillCode: string
  /** A type of the cash book, which may have been switched off or deleted since. */
  Type: number
  Name: string
  Money: number
  /** How an income came in, joined by ",". */
  PayWay: string
  /** Who keeps the book. */
  MasterID: number
  MasterName: string
  /** The day and time that it belongs to: "YYYY-MM-DD HH:MM:SS". */
  CreateTime: string
  Memo: string
}
/** 0 expense, 1 income. */
export type CashKind = 0 | 1
interface CashbookEntryToSave extends Omit<CashbookEntry, 'BillCode' | 'Name' | 'MasterName' | 'Money'> {
  /** 0 for a new one. */
  Id: number
  Money: number | string
  val: CashKind
}

/** What the shop took in: 营业实收 is `realyyje` + `vipczsr` − (`tkje` − `thje`) − `sharemoney`. */
export interface Takings {
  /** What bills brought, without what members paid from their balance. */
  realyyje: number
  /** What was paid onto cards, less what was paid out of them again. */
  vipczsr: number
  /** Refunds for returned goods, and those of them that went back to a card. */
  tkje: number
  thje: number
  /** Owed to suppliers for goods of theirs that were sold: 云仓回本. */
  sharemoney: number
}
interface CashSums {
  /** Expenses of the cash book: 门店支出. */
  mdzc: number
  /** Its incomes: 门店收入. */
  mdsr: number
}

/** The parts of somebody's pay that can be changed. */
export interface WageFigures {
  /** Basic pay (底薪), and what comes on top of it. */
  Dixin: number
  Fullattendance: number
  Bonus: number
  PerformanceAward: number
  Subsidy: number
  /** What is taken off. */
  Socialsecurity: number
  Accommodation: number
  Publiccompensation: number
  Fine: number
}
export interface StaffWages extends WageFigures {
  MasterID: number
  MasterName: string
  RoleName: string
  /** Days on which they were there: 出勤. */
  Aday: number
}
/** Commissions on goods, and on service fees. */
export interface CommissionSums {
  CommisstionMoney: number
  Ygmoney: number
}
export type StaffCommission = CommissionSums & { MasterID: number }

/** One of these for each month, "YYYY-MM". */
type Monthly<Figures> = Figures & { dt: string }
export interface FinanceOverview {
  ds: Monthly<WageFigures>[]
  ds1: Monthly<CommissionSums>[]
  /** One row for the whole range. */
  ds2: (Takings & CashSums)[]
  /** 营业实收 in its parts: `a1` + `a2` − (`a4` − `a5`) − `a6` − `a7`. */
  ds3: Monthly<{ a1: number; a2: number; a4: number; a5: number; a6: number; a7: number }>[]
  /** Expenses, then incomes. */
  ds4: Monthly<{ Column1: number }>[]
  ds5: Monthly<{ Column1: number }>[]
}

/** What a month came to. */
export interface MonthSummary extends Takings, CashSums, Discounts {
  /** Goods, rooms and service together, then each alone. */
  ysje: number
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  /** What bills lacked to their least consumption. */
  min_phrase_money: number
  /** Paid out of cards again, where `vipczsr` doesn't take it off by itself. */
  hyjetk: number
  /** Hung, given free, and paid from members' balances. */
  gdje: number
  mdje: number
  hyje: number
}
export interface DaySummary extends Takings {
  dts: string
  /** Goods, rooms, service, and what bills lacked to their least consumption. */
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  min_phrase_money: number
  /** Taken off by member prices, by points, by hand, by coupons, by activities. */
  discount: number
  jfdx: number
  yhmoney: number
  djqyh: number
  yxyh: number
  /** Given free, hung, and what was paid of hung bills on that day. */
  mdje: number
  gdje: number
  xzje: number
}
export interface CategoryMonth {
  catename: string
  cateisdelete: boolean
  peoplescount: number
  billcount: number
  roommoney: number
  servicemoney: number
  phrasemoney: number
  /** All that was taken off, and the turnover. */
  discountall: number
  realMoney: number
}
export interface GoodsClassMonth {
  classname: string
  /** Pieces that were sold, and that were given with others. */
  salequantity: number
  pzquantity: number
  /** At the full price, as it was charged, and what the goods had cost. */
  ysje: number
  saletotal: number
  costtotal: number
}
export interface RoomMonth {
  category_id: number
  catename: string
  cateisdelete: boolean
  roomname: string
  roomisdelete: boolean
  realMoney: number
}
export interface GoodsMonth {
  GoodsClass: number
  classname: string
  GoodsName: string
  quantitytotal: number
  saletotal: number
}
export interface OwnerMonth {
  ds: MonthSummary[]
  ds1: DaySummary[]
  /** What was paid in wages. */
  ds2: { Fine: number }[]
  ds3: StaffWages[]
  /** One for each of the staff. */
  ds4: StaffCommission[]
  ds5: CategoryMonth[]
  ds6: GoodsClassMonth[]
  /** Each room and each of the goods, those that brought most first. */
  ds7: RoomMonth[]
  ds8: GoodsMonth[]
  ds9: { Name: string; dt: string; CType: CashKind; Money: number }[]
}
/** One month of the table of a year. */
export interface YearMonth extends Takings, CashSums {
  /** A day of that month. */
  dts: string
  /** Goods, rooms and service together, and what bills lacked to their least consumption. */
  yyls: number
  min_phrase_money: number
  /** Taken off goods by member prices, then by activities and by points. */
  discount: number
  discountactivity: number
  discountpoint: number
  /** Taken off rooms by member prices. */
  discountroom: number
  /** By coupons. */
  djq: number
  /** Taken off service by member prices. */
  discountservice: number
  /** By hand. */
  yhMoney: number
  /** Wages: 薪资支出. */
  xzzc: number
}

export interface Shareholder {
  /** 0 for a new one. */
  Id: number
  Name: string
  /** Per cent of the profit. */
  Bili: number
}

type Range = { sdt: string; edt: string }
type SaveEntry = { ask: { model: CashbookEntryToSave }; answer: Envelope<ActionResult> }

export interface FinanceEndpoints {
  /** `obj` has the sum of all entries, not of the page alone. */
  'Cashbook/GetCashbookList': {
    ask: PageRowsQuery &
      Range & {
        /** Expenses where it is missing. */
        CType?: CashKind
        /** -1 for all. */
        Type: number
        MasterID?: number
      }
    answer: Envelope<PageRows<CashbookEntry> & { obj: { Column1: number }[] }>
  }
  'Cashbook/AddCashbook': SaveEntry
  'Cashbook/UpdateCashbook': SaveEntry
  'Cashbook/DeleteCashbook': { ask: { ID: number }; answer: Envelope<ActionResult> }

  /** From the first day of a month to that of the last one, which counts whole. */
  'Finance/InitToday': { ask: Range; answer: Envelope<FinanceOverview> }
  /** `edt` is the first day that counts no more. */
  'Finance/Get_Boss': { ask: Range; answer: Envelope<OwnerMonth> }
  'Finance/Get_Boss2': { ask: Range; answer: Envelope<{ ds: YearMonth[] }> }

  'Shareholder/GetShareholderList': { ask: void; answer: Envelope<Shareholder[]> }
  'Shareholder/AddShareholder': { ask: Shareholder; answer: Envelope<null> }
  'Shareholder/DelShareholder': { ask: { Id: number; checkpassword: string }; answer: Envelope<null> }
}
