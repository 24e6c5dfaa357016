/*
 * Tests which page opens for the rights held.
 */
import { expect, it } from 'vitest'
import type { Right } from '../../contract'
import { firstPage } from './firstPage'

// In the fifth case 卡券管理 is granted without any of its pages and has no fallback, so the granted
// page of the later 活动管理 is not reached.
it.each<[held: Right[], path: string | undefined]>([
  [['营销', '积分管理', '查看积分获得记录', '短信管理', '查看短信模板'], '/integral'],
  // its page says that it may not be seen
  [['营销', '积分管理', '短信管理', '查看短信模板'], '/integral2'],
  [['营销', '短信管理', '批量发送', '短信发送记录'], '/msgHistory'],
  [['营销', '卡券管理', '撤销记录'], '/couponDel'],
  [['营销', '卡券管理', '活动管理', '会员充值活动'], undefined],
  [['营销', '活动管理', '商品优惠活动'], '/discountActivity'],
  [['营销'], undefined]
])('with %j opens %s', (held, path) => {
  expect(firstPage(role => held.includes(role))).toBe(path)
})
