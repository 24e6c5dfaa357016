/*
 * Builds one record of settings from groups of names that share a value, followed by amounts,
 * texts and lists of their own. The groups and the single values are spread into the same object,
 * so a name given twice would keep the value that stands last. The record sits one level down,
 * under `record`, and comes from a function that is handed to keptTogether.
 */
import type { ParameterName, SystemParameters } from '../../../contract'
import { keptTogether } from '../company'

/**
 * The switches are the numbers 0 and 1, not booleans: all(0, 'isZDYSX', 'mastvcode') gives {
 * isZDYSX: 0, mastvcode: 0 }.
 */
const all = (value: 0 | 1, ...names: ParameterName[]): SystemParameters =>
  Object.fromEntries(names.map(name => [name, value]))

/** The switches and values of the company. Every shop sees and sets the same ones. */
export const parameters = keptTogether((): { record: SystemParameters } => ({
  record: {
    ...all(1, 'InDisProgram', 'isShopMemberShare', 'isSystemSMS', 'isSMSMemReg', 'isSMSMemRecharge'),
    ...all(1, 'isPrintRechargeMoney', 'isPrintQuickConsume', 'isPrintReturnGoods', 'jxcSalesApproach'),
    ...all(1, 'onlineshop', 'OnLineMemCard', 'IsMyMoney', 'IsMyPoint', 'IsMyCoupon', 'IsMyAccount', 'IsMyOrder'),
    ...all(0, 'isControlPoint', 'isZDYSX', 'ValideMobile', 'isConsumptionPwd', 'UsingRefPoint', 'RefGivePointType'),
    ...all(0, 'mastvcode', 'IsMyMaterial', 'IsMyFriends', 'IsMyMessage', 'IsMyShop', 'IsMyShare'),
    ...all(0, 'IsChonZhiExchange', 'IsCouponReceive', 'IsMyCount'),
    MoneyPrecision: 0,
    PointPrecision: 1,
    isTwice: 1,
    CashPercent: 100,
    SendCoupType: '0',
    CoupEndTimeRemindType: '0,1',
    MemberDefaultPassword: '000000',
    ShopPointLess: 1000,
    ShopRefPointLess: 500,
    RefGivePoint: 100,
    LimitWithdraw: 10,
    WithdrawRemark: '<p>提现申请在<strong>三个工作日</strong>内到账。</p><ul><li><p>每天限一次</p></li></ul>',
    jxcInventoryAlarm: 10,
    WxDefaultMemId: 1,
    WxMemPoint: 5,
    WxSharePoint: 2
  }
}))
