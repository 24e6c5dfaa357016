/*
 * Lists how members' points have changed, one direction at a time, within a range of days and for
 * a name, mobile or card number.
 */
import type { PointsEndpoints } from '../../../contract'
import { cardMoves } from '../books/cards'
import { timeDigits } from '../clock'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

export const pointsAnswers: Answers<PointsEndpoints> = {
  'Point/Get_PointList': ({ dt, ed, vipname, rpttype, ...ask }, visit) => {
    const { shop } = needs(visit, '积分管理')
    // With `rpttype` 1 a change of -30 becomes 30, passes the filter above zero and is shown as
    // 30; with other values a change of 30 does the same.
    const sign = rpttype === 1 ? -1 : 1
    const found = cardMoves(shop)
      .filter(({ points, PointType }) => PointType && points * sign > 0)
      .filter(({ at }) => isFromTo(shop, at, dt, ed))
      .filter(({ member }) => [member.CardName, member.Mobile, member.CardID].some(text => text.includes(vipname)))
      .reverse()
    // Paging comes before the rows are built, and `recordcount` still counts everything found.
    const { data, recordcount } = pageOf(found, ask)
    const rows = data.map(({ Id, member, before, points, PointType, at }) => ({
      Id,
      CardName: member.CardName,
      StartPoint: before.points,
      ChangePoint: points * sign,
      PointType,
      CreateTime: timeDigits(at)
    }))
    return done({ data: rows, recordcount })
  }
}
