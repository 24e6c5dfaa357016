import type { CategorySales } from '../../../contract'
import type { Column } from '../../shared/list/columns'
import { money, wholeSum } from '../../shared/report/ranking'

/** Narrows a report to a category of rooms, and to one of them. */
export const roomsAsked = ({ category, room }: { category: number | ''; room?: number | '' }) => ({
  catename: category || 0,
  roomname: room || 0
})

/** "1天1小时5分钟" */
export function minutesText(minutes: number) {
  const parts = [
    [Math.floor(minutes / 1440), '天'],
    [Math.floor((minutes % 1440) / 60), '小时'],
    [minutes % 60, '分钟']
  ] as const
  return parts.map(([count, unit]) => (count > 0 ? `${count}${unit}` : '')).join('')
}

type Sums = Omit<CategorySales, 'catename' | 'cateisdelete' | 'timespan'>

export const discountTip = '消费金额 = 会员(房间 + 服务费)折扣'

/** What a place brought; `due` names what its guests had to pay before their discounts. */
export function roomFigures(due: string, tip = discountTip) {
  const under = '应付金额'
  const charged = [money('roomMoney', '包间费', { under }), money('serviceMoney', '服务费', { under })]
  // the server doesn't know it by room
  const lacking = money('roomMoney', '最低消费差', { under, value: () => 0 })
  const rest: Column<Sums>[] = [
    money('discountroom', due, { width: 98 }),
    money('totalmoney', '消费金额', { tip, width: 96 }),
    money('gdmoney', '挂单金额'),
    money('mdmoney', '免单金额'),
    { field: 'timespanstr', label: '入座时长', width: 120 },
    { field: 'jzcount', label: '结账次数', form: 'count', width: 74, total: wholeSum('jzcount') }
  ]
  return { whole: [...charged, lacking, ...rest], single: [...charged, ...rest] }
}

/** How the bars of both reports can be switched. */
export const roomMeasures = [
  { label: '消费金额', axis: '消费金额 (元)', unit: '元', value: ({ totalmoney }: Sums) => totalmoney },
  { label: '结账次数', axis: '结账次数', value: ({ jzcount }: Sums) => jzcount }
]
