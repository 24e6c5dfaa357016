import type { GiftActivity } from '../../../../contract'

/** What a page of activities that give coupons has of its own. */
export interface GiftKind {
  ActType: GiftActivity['ActType']
  /** Also the title of its editor. */
  name: string
  /** Before the amount that has to be reached; a registration has a member level in its place. */
  reached: string
  /** The same in a detail. */
  told: string
  /** Said after a save, and after a cancel. */
  saved: string
  cancelled?: string
  /** It holds at any time: no days of the month, hours or weekdays. */
  isPlain?: boolean
}

export const consumption: GiftKind = {
  ActType: 6,
  name: '顾客消费活动',
  reached: '消费金满',
  told: '消费金额满 ',
  saved: '操作成功',
  cancelled: '取消成功'
}

export const registration: GiftKind = {
  ActType: 7,
  name: '会员注册活动',
  reached: '',
  told: '注册为',
  saved: '会员活动注册成功 ',
  isPlain: true
}

export const recharge: GiftKind = {
  ActType: 8,
  name: '会员充值活动',
  reached: '充值金满',
  told: '充值金额满 ',
  saved: '添加成功'
}
