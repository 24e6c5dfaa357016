/*
 * Lists the system parameters that can be edited, arranged in titled groups, each parameter with
 * its label and the kind of field it needs. Small builders turn name and label pairs into full
 * entries, so the table below stays readable and entries of a kind share their settings. Headings
 * and dividing rules stand among the parameters as plain texts. Code that needs the parameters
 * alone has to take them through the filter at the end.
 */
import type { ParameterName } from '../../../contract'
import type { FigureKind } from '../../shared/form/figures'
import type { IconName } from '../../shared/kit/icons'

/** A parameter with the words that it has on the page. */
export interface Parameter {
  /**
   * The key under which the value is kept in the record of parameters. Its type comes from the
   * contract, so a name unknown there doesn't compile.
   */
  name: ParameterName
  /**
   * Some labels bring their own colon and others don't; the texts are kept as written in the
   * table.
   */
  label: string
  /**
   * `switch` a box to tick; `either` two choices, off and on; `number` two choices, 0 and 1; `precision` how amounts are
   * rounded; `pair` two boxes that travel as one text; `figure` a number that travels as text.
   */
  kind: 'switch' | 'either' | 'number' | 'precision' | 'pair' | 'figure' | 'secret' | 'rich'
  /** Of an `either`, a `number` or a `pair`. */
  choices?: [first: string, second: string]
  /** Of a `figure`; by default it may have two decimals. */
  figure?: FigureKind
  /** Stands behind the field. */
  hint?: string
  /** Two of these fit into a line. */
  isNarrow?: boolean
}

export interface ParameterGroup {
  /**
   * Also names the dialog, unless that has a name of its own, as the group for printed receipts
   * does.
   */
  title: string
  /** Where the dialog is called other than its tile. */
  dialog?: string
  icon: IconName
  /** A text alone is a heading, "-" a rule. */
  parameters: (Parameter | string)[]
}

/** [name, label] pairs of one kind. */
const each = (kind: Parameter['kind'], list: [name: ParameterName, label: string][], more: Partial<Parameter> = {}) =>
  list.map(([name, label]): Parameter => ({ name, label, kind, ...more }))
/**
 * Takes any number of pairs and returns a list, so a group that mixes kinds has to spread it. The
 * group for receipts consists of switches alone and uses the list as it is.
 */
const switches = (...list: [name: ParameterName, label: string][]) => each('switch', list, { isNarrow: true })
/**
 * Looks like a switch to the user but is of the kind `number`, with 0 for 关闭 and 1 for 开启. The
 * order of the two words therefore carries the meaning.
 */
const offOrOn = (...list: [name: ParameterName, label: string][]) =>
  each('number', list, { choices: ['关闭', '开启'], isNarrow: true })
/**
 * The hint may finish the sentence that the label begins: 普通积分不足, then the number, then 时提醒.
 */
const figure = (name: ParameterName, label: string, hint?: string): Parameter => ({ name, label, kind: 'figure', hint })
/**
 * Takes the same arguments as a plain figure and differs only in that its number has no decimals.
 */
const whole = (...about: Parameters<typeof figure>): Parameter => ({ ...figure(...about), figure: 'whole' })
/**
 * Limited to the three kinds that use choices, and the rest parameter demands exactly two words.
 * The first stands for off or 0, the second for on or 1; for a `pair` they are the labels of two
 * separate boxes. So 推荐成功送 is 0 for 普通积分 and 1 for 返利积分.
 */
const choice = (
  kind: 'either' | 'number' | 'pair',
  name: ParameterName,
  label: string,
  ...choices: [string, string]
): Parameter => ({ name, label, kind, choices })

/**
 * For 12.50 these mean 12.50, 13, 12 and 12.5. They aren't sorted by the number of decimals, and
 * sorting them would give any reader that goes by position a different meaning. Parameters of the
 * kind `precision` carry no choices themselves.
 */
export const roundings = ['保留两位小数', '保留整数(四舍五入)', '保留整数(舍弃小数)', '保留一位小数']

/**
 * A name may stand in one group only, which a test checks: values are typed and saved by name, so
 * two entries with the same name would share one value. Within a group the order counts, because a
 * heading or "-" refers to its place between the parameters around it. In the group for messages,
 * the second heading parts the switches about a member from those about the one who recommended
 * him.
 */
export const groups: ParameterGroup[] = [
  {
    title: '企业参数配置',
    icon: 'shop',
    parameters: [
      choice('either', 'InDisProgram', '积分折扣方案：', '按照门店来', '按照会员等级来'),
      ...switches(['isControlPoint', '总部控制门店积分'])
    ]
  },
  {
    title: '消费设置',
    icon: 'cart',
    parameters: [
      ...each('precision', [
        ['MoneyPrecision', '金额小数设置：'],
        ['PointPrecision', '积分小数设置：']
      ]),
      whole('isTwice', '消费小票联数设置：'),
      whole('CashPercent', '积分兑换比例：', '积分兑换1元 （填写0或空值为不可兑换）'),
      ...switches(
        ['isModifyProPriceCons', '消费时允许手动修改产品单价'],
        ['isModifyProTotalCons', '消费时允许手动修改订单总价'],
        ['skzk', '散客是否参与商品本身折扣']
      )
    ]
  },
  {
    title: '会员设置',
    icon: 'members',
    parameters: [
      ...switches(['isShopMemberShare', '店铺会员资料共享']),
      choice('pair', 'SendCoupType', '优惠券通知方式：', '短信', '微信'),
      ...switches(['isZDYSX', '自定义属性'], ['ValideMobile', '启用验证会员电话号码必填'])
    ]
  },
  {
    title: '密码相关设置',
    icon: 'lock',
    parameters: [
      ...switches(
        ['isRegMemPwd', '会员登记时启用密码'],
        ['isRegMemNullPwd', '会员登记时允许密码为空'],
        ['isBusinessPwd', '启用业务密码功能'],
        ['isConsumptionPwd', '消费启用密码'],
        ['isRechargePwd', '充值启用密码'],
        ['isPointExchangePwd', '积分兑换启用密码'],
        ['isPointWithdrawPwd', '积分提现启用密码'],
        ['isBalanceTocashPwd', '账户余额提现启用密码']
      ),
      { name: 'MemberDefaultPassword', label: '会员默认密码：', kind: 'secret' }
    ]
  },
  {
    title: '短信相关设置',
    icon: 'message',
    parameters: [
      ...switches(['isSystemSMS', '启用系统短信功能'], ['IsRemindForShopPoint', '启用店铺积分不足短信提醒功能']),
      figure('ShopPointLess', '普通积分不足', '时提醒'),
      figure('ShopRefPointLess', '返利积分不足', '时提醒'),
      '系统短信（会员账户信息变动）自动发送功能',
      ...switches(
        ['isSMSMemReg', '会员注册'],
        ['isSMSMemChangecard', '会员换卡'],
        ['isSMSMemPostponedt', '会员延期'],
        ['isSMSMemRelegation', '会员升降级'],
        ['isSMSMemPointsClear', '会员积分清零'],
        ['isSMSMemPwdReset', '会员密码重置'],
        ['isSMSMemLossLock', '会员挂失锁定'],
        ['isSMSMemRecharge', '会员充值'],
        ['isSMSMemChangePoints', '会员积分变动'],
        ['isSMSMemRenewalTimes', '会员续次'],
        ['isSMSMemRapidConsumption', '会员快速消费'],
        ['isSMSMemConsumerProducts', '会员产品消费'],
        ['isSMSMemGiftExchange', '会员礼品兑换'],
        ['IsBirthdaySms', '会员生日是否自动发送祝福短信']
      ),
      '系统短信（推荐人账户信息变动）自动发送功能',
      ...switches(['isSMSMemRef', '会员注册'], ['isSMSMemConsumeRef', '会员消费'])
    ]
  },
  {
    title: '八级推荐相关设置',
    icon: 'gift',
    parameters: [
      choice('either', 'ConsumptionRecommended', '消费推荐人奖励方案：', '按照积分计算', '按照金额计算'),
      choice('either', 'RechargeRecommended', '充值推荐人奖励方案：', '按照积分计算', '按照金额计算'),
      {
        name: 'UsingRefPoint',
        label: '启用佣金功能',
        kind: 'switch',
        hint: '（开启此功能，推荐返利积分即被独立出来，会员可提现至微信）'
      },
      choice('number', 'RefGivePointType', '推荐成功送', '普通积分', '返利积分'),
      whole('RefGivePoint', '返利积分兑换现金比例', '返利积分兑换1元 （填写0不可兑换）'),
      figure('LimitWithdraw', '最低提现金额', '(最低提现金额为1元，不得小于1)'),
      { name: 'WithdrawRemark', label: '提现说明公告', kind: 'rich' }
    ]
  },
  {
    title: '小票打印相关',
    dialog: '小票打印相关设置',
    icon: 'print',
    parameters: switches(
      ['isPrintRechargeMoney', '打印会员充值小票'],
      ['isPrintRechargeCount', '打印会员次卡续次小票'],
      ['isPrintQuickConsume', '打印快速消费小票'],
      ['isPrintGoodsConsume', '打印产品消费小票'],
      ['isPrintReturnGoods', '打印顾客退货小票'],
      ['isPrintGiftExchange', '打印礼品兑换小票']
    )
  },
  {
    title: '进销存相关设置',
    icon: 'stock',
    parameters: [
      figure('jxcInventoryAlarm', '库存报警数量：'),
      choice('number', 'jxcSalesApproach', '存货计价方法：', '默认方式', '移动平均加权'),
      ...switches(['jxcInformationSharing', '店铺产品资料共享'], ['isModifyPurchasePrice', '进货时允许手动修改单价'])
    ]
  },
  {
    title: '微信商城相关设置',
    icon: 'phone',
    parameters: [
      choice('number', 'onlineshop', '线上商城：', '关闭', '开启'),
      whole('WxDefaultMemId', '微信默认会员等级ID：'),
      figure('WxMemPoint', '会员签到赠送积分：'),
      figure('WxSharePoint', '会员分享赠送积分：')
    ]
  },
  {
    title: '会员卡相关设置',
    icon: 'card',
    parameters: [
      ...offOrOn(
        ['OnLineMemCard', '线上会员卡：'],
        ['mastvcode', '短信验证码：'],
        ['IsMyMoney', '我的储值：'],
        ['IsMyPoint', '我的积分：'],
        ['IsMyCoupon', '我的券：']
      ),
      '-',
      ...offOrOn(
        ['IsMyMaterial', '个人资料：'],
        ['IsMyAccount', '账单：'],
        ['IsMyFriends', '我的朋友：'],
        ['IsMyMessage', '信息：'],
        ['IsMyShop', '门店：'],
        ['IsMyShare', '分享：'],
        ['IsMyOrder', '预约：'],
        ['IsChonZhiExchange', '充值兑换：'],
        ['IsCouponReceive', '领取优惠券：'],
        ['IsMyCount', '我的次卡：']
      )
    ]
  }
]

/**
 * Headings and rules are texts, so the test for an object drops them, and the type predicate lets
 * callers read names and kinds without a check of their own. The group for member cards has 16
 * entries with its "-" and yields 15 parameters.
 */
export const parametersOf = ({ parameters }: ParameterGroup) =>
  parameters.filter((parameter): parameter is Parameter => typeof parameter === 'object')
