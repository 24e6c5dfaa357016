import type { ActionResult, Envelope, Json } from './base'

/** Member levels: what a card of each may do, what it gives, and when its member moves up. */

/** What a level gives and allows. Switches are 1 and 0. */
interface LevelRules {
  LevelName: string
  Remark: string
  /** Whoever registers gets it unless another is chosen. */
  isDefault: boolean
  /** Money can be stored on the card: 储值. */
  IsValueCard: 0 | 1
  /** From this amount on a recharge earns `SongMoney` percent on top. */
  SaleMoney: number
  SongMoney: number
  /** The card has an end (限时): it lasts for so many days (0), weeks (1), months (2) or years (3). */
  IsTimeCard: 0 | 1
  TimeCardQty: number
  TimeCardType: 0 | 1 | 2 | 3
  /** Member prices hold: 折扣. The rates are factors: 0.9 is 10 % off, 0 none. */
  IsDiscountCard: 0 | 1
  DiscountPercent: number
  roomPercent: number
  servicePercent: number
  /** The card earns points: 积分. */
  IsPointCard: 0 | 1
  /** 1: recharges earn points. */
  isRec: 0 | 1
  /** 1: consumption earns points. */
  isCash: 0 | 1

  // what no screen changes goes back as it came
  StartValue: number
  RechargeDiscount: number
  PointPercent: number
  isBalance: 0 | 1
  BalancePercent: number
  /** The card holds a number of uses: 计次. */
  IsCountCard: 0 | 1
  StartCount: Json<unknown>
  StartCoupon: Json<unknown>
  /** Joined by "|". */
  DisCountValidBusiInfo: string
  RechargeValidBusiInfo: string
  PointValidBusiInfo: string
}

/** The figures behind the rules for points and balance: from this amount on, so many percent. */
interface LevelFigures {
  MemLevel_Point_Money: number
  MemLevel_Point_Point: number
  MemLevel_Point_RechargeMoney: number
  MemLevel_Point_RechargePoint: number
  MemLevel_Balance_Money: number
  MemLevel_Balance_Point: number
}

/** 0 never, 1 by the card's points, 2 by all that was recharged, 3 by all that was consumed. */
export type UpLevelType = 0 | 1 | 2 | 3

export interface MemberLevel extends LevelRules {
  Id: number
  /** The figures as texts, "from|percent": on recharges, on consumption, on the balance. */
  RechargePointInfo: string
  PointInfo: string
  BalanceInfo: string
  UpLevelType: UpLevelType
  /** Points or yuan from which a member moves up to `UpLevelID`; 0 for no level. */
  UpLevelNum: number
  UpLevelID: number
  UpLevelName: string
  /** No screen changes it. */
  UpLevelDown: number
}

export interface LevelSave extends LevelFigures {
  /** 0: a new level. */
  MemLevel_ID: number
  MyPa: 'true'
  mem: LevelRules & LevelFigures & { PointPercentYe: '' }
}

export interface UpLevelSave extends Pick<MemberLevel, 'UpLevelID' | 'UpLevelName' | 'UpLevelDown'> {
  Id: number
  MemLevel_ID: number
  UpLevelType: `${UpLevelType}`
  /** As it was typed. */
  UpLevelNum: string
}

export interface LevelsEndpoints {
  'MemLevel/LevelSelectList': { ask: { hasInit: false }; answer: Envelope<MemberLevel[]> }
  'MemLevel/GetMemLevelModel': { ask: { id: number }; answer: Envelope<{ data: MemberLevel | null }> }
  /** Only a `result` of 1 says that it was saved. */
  'MemLevel/SaveMemLeve': { ask: LevelSave; answer: Envelope<number> }
  'MemLevel/MemLevelDelete': { ask: { ID: number }; answer: Envelope<ActionResult> }
  /** The levels that a member of this one may move up to. */
  'MemLevel/AllowSelectList': {
    ask: { id: number; upLevelID: number }
    answer: Envelope<{ data: Pick<MemberLevel, 'Id' | 'LevelName'>[] }>
  }
  /** -2: the other level is a lower one. */
  'MemLevel/SaveMemUpLevel': { ask: UpLevelSave; answer: Envelope<{ status: 1 | 0 | -2; msg?: string }> }
}
