import type { Right } from '../../contract'

/** The groups of the menu in their order, each with the pages that may be opened by themselves. */
const groups: { role: Right; pages: [path: string, role: Right][]; otherwise?: string }[] = [
  { role: '积分管理', pages: [['/integral', '查看积分获得记录']], otherwise: '/integral2' },
  { role: '短信管理', pages: [['/msgComp', '查看短信模板']], otherwise: '/msgHistory' },
  {
    role: '卡券管理',
    pages: [
      ['/couponList', '查看优惠券列表'],
      ['/couponListmx', '优惠券使用/获得明细'],
      ['/couponDel', '撤销记录']
    ]
  },
  {
    role: '活动管理',
    pages: [
      ['/rechargeActivity', '会员充值活动'],
      ['/regActivity', '会员注册活动'],
      ['/discountActivity', '商品优惠活动'],
      ['/consumptionActivity', '顾客消费活动']
    ]
  }
]

/** The page that the area opens with. The first group that is granted decides, even if none of its pages is. */
export function firstPage(granted: (role: Right) => boolean) {
  const group = groups.find(({ role }) => granted(role))
  return group?.pages.find(([, role]) => granted(role))?.[0] ?? group?.otherwise
}
