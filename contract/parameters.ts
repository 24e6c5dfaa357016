import type { Envelope, Json } from './base'

/** The switches and values of the whole company, one flat record. The page that sets them gives each its words. */

type ParameterName =
  // points, rounding and sales
  | 'InDisProgram'
  | 'isControlPoint'
  | 'MoneyPrecision'
  | 'PointPrecision'
  | 'isTwice'
  | 'CashPercent'
  | 'isModifyProPriceCons'
  | 'isModifyProTotalCons'
  | 'skzk'
  // members
  | 'isShopMemberShare'
  | 'SendCoupType'
  | 'CoupEndTimeRemindType'
  | 'isZDYSX'
  | 'ValideMobile'
  // passwords
  | 'isRegMemPwd'
  | 'isRegMemNullPwd'
  | 'isBusinessPwd'
  | 'isConsumptionPwd'
  | 'isRechargePwd'
  | 'isPointExchangePwd'
  | 'isPointWithdrawPwd'
  | 'isBalanceTocashPwd'
  | 'MemberDefaultPassword'
  // messages
  | 'isSystemSMS'
  | 'IsRemindForShopPoint'
  | 'ShopPointLess'
  | 'ShopRefPointLess'
  | 'isSMSMemReg'
  | 'isSMSMemChangecard'
  | 'isSMSMemPostponedt'
  | 'isSMSMemRelegation'
  | 'isSMSMemPointsClear'
  | 'isSMSMemPwdReset'
  | 'isSMSMemLossLock'
  | 'isSMSMemRecharge'
  | 'isSMSMemChangePoints'
  | 'isSMSMemRenewalTimes'
  | 'isSMSMemRapidConsumption'
  | 'isSMSMemConsumerProducts'
  | 'isSMSMemGiftExchange'
  | 'IsBirthdaySms'
  | 'BirthdaySms'
  | 'isSMSMemRef'
  | 'isSMSMemConsumeRef'
  // recommendations
  | 'ConsumptionRecommended'
  | 'RechargeRecommended'
  | 'UsingRefPoint'
  | 'RefGivePointType'
  | 'RefGivePoint'
  | 'LimitWithdraw'
  | 'WithdrawRemark'
  // receipts
  | 'isPrintRechargeMoney'
  | 'isPrintRechargeCount'
  | 'isPrintQuickConsume'
  | 'isPrintGoodsConsume'
  | 'isPrintReturnGoods'
  | 'isPrintGiftExchange'
  // stock
  | 'jxcInventoryAlarm'
  | 'jxcSalesApproach'
  | 'jxcInformationSharing'
  | 'isModifyPurchasePrice'
  // the mall and the member card on the telephone
  | 'onlineshop'
  | 'WxDefaultMemId'
  | 'WxMemPoint'
  | 'WxSharePoint'
  | 'OnLineMemCard'
  | 'mastvcode'
  | 'IsMyMoney'
  | 'IsMyPoint'
  | 'IsMyCoupon'
  | 'IsMyMaterial'
  | 'IsMyAccount'
  | 'IsMyFriends'
  | 'IsMyMessage'
  | 'IsMyShop'
  | 'IsMyShare'
  | 'IsMyOrder'
  | 'IsChonZhiExchange'
  | 'IsCouponReceive'
  | 'IsMyCount'

/** Two flags in one text ("0", "1", "0,1" or none) travel once more as two switches. */
type FlagPair = 'SendCoupType' | 'CoupEndTimeRemindType'

/** Fields that nobody knows here ride along. */
export type SystemParameters = Partial<Record<ParameterName | `${FlagPair}${1 | 2}`, string | number | boolean | null>>
export type { ParameterName }

export interface ParametersEndpoints {
  'SystemSetup/SFirst': { ask: Record<string, never>; answer: Envelope<SystemParameters | null> }
  /** The whole record. */
  'SystemSetup/SaveSysArgument': { ask: { allstring: Json<SystemParameters> }; answer: Envelope<null> }
}
