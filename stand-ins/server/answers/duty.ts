/*
 * Keeps the shop's duty times and tells a desk whether a duty can start, who is on it and which
 * staff there are. The setting lives in shopSettings, today's duty in dutyToday, and startDuty
 * enters the people chosen.
 */
import type { DutyEndpoints } from '../../../contract'
import { dutyToday, startDuty } from '../books/duties'
import { shopSettings } from '../books/settings'
import { staffOf } from '../books/staff'
import { dayText, minutesLater, now, timeOf } from '../clock'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'

export const dutyAnswers: Answers<DutyEndpoints> = {
  'Duty/GetOneSet': (_ask, visit) => {
    const { shop } = needs(visit, '值班设置')
    return done(shopSettings(shop).duty)
  },
  'Duty/SaveDuty': (setting, visit) => {
    const { shop } = needs(visit, '值班设置')
    shopSettings(shop).duty = setting
    return done(1)
  },
  'Duty/GetIsDuty': (_ask, { shop }) => {
    const { StartTime, EndTime, AdvanceTime } = shopSettings(shop).duty
    if (!StartTime) return { code: '0', result: '未设置班时间' }
    // whoever is reminded may start at once
    if (minutesLater(now(), Number(AdvanceTime)) < timeOf(`${dayText(now())} ${StartTime}:00`))
      return { code: '2', result: '未到值班时间' }
    const { Id, State, names } = dutyToday(shop)
    return done({ dt1: names.map(MasterName => ({ MasterName })), dt2: { Id, StartTime, EndTime, State } })
  },
  'Duty/GetFwMaster': (_ask, { shop }) =>
    done(
      staffOf(shop).map(({ Id, MasterName, role }) => ({
        Id,
        MasterName,
        RoleId: role?.Id ?? 0,
        RoleName: role?.RoleName ?? '服务员'
      }))
    ),
  'Duty/SaveDutyBook': ({ Id, MasterID }, { shop }) => {
    // MasterID holds several ids in one text, such as '13,16'.
    startDuty(shop, Id, MasterID.split(',').map(Number))
    return done(1)
  }
}
