/*
 * Reads and changes the settings of a shop: points, discount ranges per role, the approval
 * password, the hour at which the business day turns, and a few switches. Each handler checks the
 * right first and then hands the change to the books or sets a field on the object from
 * shopSettings. Changes to the password and the day's hour also ask for the current approval
 * password.
 */
import type { SettingsEndpoints } from '../../../contract'
import { addRanges, changeRange, dropRange, roles } from '../books/discountRanges'
import { dayHour, setDayHour } from '../books/periods'
import { pointsRules, setPointsRules } from '../books/points'
import { isApprovalPassword, shopSettings } from '../books/settings'
import { needs } from '../rights'
import { done, refuse } from '../visit'
import type { Answers } from './types'

export const settingsAnswers: Answers<SettingsEndpoints> = {
  'SystemSetup/getCashSys': (_ask, visit) => {
    const { shop } = needs(visit, '积分抵现设置', '积分兑换设置')
    return done(pointsRules(shop))
  },
  'SystemSetup/SaveCashPercent': (rules, visit) => {
    needs(visit, '积分兑换设置')
    // Both endpoints for points write through setPointsRules and differ only in the right they
    // need.
    setPointsRules(visit.shop, rules)
    return done(null)
  },
  'SystemSetup/SaveCash': (rules, visit) => {
    needs(visit, '积分抵现设置')
    setPointsRules(visit.shop, rules)
    return done(null)
  },
  'Setting/UpIsgiftmember': ({ typeid }, visit) => {
    const { shop } = needs(visit, '营业设置')
    // The switch is on only for the text '1'; the number 1 would turn it off.
    shopSettings(shop).Isgiftmember = typeid === '1'
    return done(null)
  },

  'Setting/Get_AllRoles': (_ask, visit) => {
    needs(visit, '手动优惠幅度设置', '员工提成')
    return done(roles())
  },
  'Setting/Save_Yhqj': ({ listitems }, visit) => {
    needs(visit, '手动优惠幅度设置')
    addRanges(visit.shop, listitems)
    return done(null)
  },
  'Setting/Update_Yhqj': (range, visit) => {
    needs(visit, '手动优惠幅度设置')
    changeRange(visit.shop, range)
    return done(null)
  },
  'Setting/Del_Yhqj': ({ Id }, visit) => {
    needs(visit, '手动优惠幅度设置')
    dropRange(visit.shop, Id)
    return done(null)
  },

  'Setting/SavePass': ({ oldpassword, newpassword }, visit) => {
    needs(visit, '授权密码')
    // Nothing returns after refuse, so keeping the old password relies on refuse throwing.
    if (!isApprovalPassword(visit.shop, oldpassword)) refuse('原始授权密码不正确')
    shopSettings(visit.shop).approvalPassword = newpassword
    return done(null)
  },
  'Setting/Getrj': (_ask, visit) => {
    const { shop } = needs(visit, '日结设置')
    // The hour is not padded, so 6 reads as 6:00.
    return done(`${dayHour(shop)}:00`)
  },
  'Setting/Saverj': ({ value, Authorizationpassword }, visit) => {
    needs(visit, '日结设置')
    // The refusal carries no text. It has to come before setDayHour, which then gets the hour as a
    // number.
    if (!isApprovalPassword(visit.shop, Authorizationpassword)) refuse('')
    setDayHour(visit, Number(value))
    return done(null)
  },

  'Setting/Up_IsMovie': ({ Irounding }, visit) => {
    const { shop } = needs(visit, '营业设置')
    shopSettings(shop).videoFlag = Number(Irounding) === 1
    return done(null)
  },
  'Default/UpdateShopMessage': ({ Id }, visit) => {
    const { shop } = needs(visit, '营业设置')
    // Id is the switch itself here, not the id of a record: the number 1 turns it on, other values
    // turn it off.
    shopSettings(shop).IsMessage = Id === 1
    return done(null)
  }
}
