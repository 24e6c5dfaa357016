import type { Envelope, PageIndexQuery, PageIndexRows } from './base'

/** One change of a member's points. */
export interface PointRecord {
  Id: number
  CardName: string
  /** The points before. */
  StartPoint: number
  /** How many came or went. */
  ChangePoint: number
  /** Why, as a code. */
  PointType: number
  /** 14 digits. */
  CreateTime: string
}

export interface PointsEndpoints {
  'Point/Get_PointList': {
    ask: PageIndexQuery & {
      dt: string
      /** The last day, which counts whole. */
      ed: string | null
      /** Of a name, a mobile or a card number. */
      vipname: string
      /** 0 earned, 1 used. */
      rpttype: 0 | 1
    }
    answer: Envelope<PageIndexRows<PointRecord>>
  }
}
