import type { SettingsEndpoints } from '../../../contract'
import { addRanges, changeRange, dropRange, roles } from '../books/discountRanges'
import { pointsRules, setPointsRules } from '../books/points'
import { isApprovalPassword, shopSettings } from '../books/settings'
import { done, refuse } from '../visit'
import type { Answers } from './index'

export const settingsAnswers: Answers<SettingsEndpoints> = {
  'SystemSetup/getCashSys': (_ask, { shop }) => done(pointsRules(shop)),
  'SystemSetup/SaveCashPercent': (rules, { shop }) => {
    setPointsRules(shop, rules)
    return done(1)
  },
  'SystemSetup/SaveCash': (rules, { shop }) => {
    setPointsRules(shop, rules)
    return done(1)
  },
  'Setting/UpIsgiftmember': ({ typeid }, { shop }) => {
    shopSettings(shop).Isgiftmember = typeid === '1'
    return done(1)
  },

  'Setting/Get_AllRoles': () => done(roles()),
  'Setting/Save_Yhqj': ({ listitems }, { shop }) => {
    addRanges(shop, listitems)
    return done(1)
  },
  'Setting/Update_Yhqj': (range, { shop }) => {
    changeRange(shop, range)
    return done(1)
  },
  'Setting/Del_Yhqj': ({ Id }, { shop }) => {
    dropRange(shop, Id)
    return done(1)
  },

  'Setting/SavePass': ({ oldpassword, newpassword }, { shop }) => {
    if (!isApprovalPassword(shop, oldpassword)) refuse('原始授权密码不正确')
    shopSettings(shop).approvalPassword = newpassword
    return done(1)
  },
  'Setting/Getrj': (_ask, { shop }) => done(shopSettings(shop).dayEnds),
  'Setting/Saverj': ({ value, Authorizationpassword }, { shop }) => {
    if (!isApprovalPassword(shop, Authorizationpassword)) refuse('')
    shopSettings(shop).dayEnds = `${value}:00`
    return done(1)
  },

  'Setting/Up_IsMovie': ({ Irounding }, { shop }) => {
    shopSettings(shop).videoFlag = Number(Irounding) === 1
    return done(1)
  },
  'Default/UpdateShopMessage': ({ Id }, { shop }) => {
    shopSettings(shop).IsMessage = Id === 1
    return done(1)
  }
}
