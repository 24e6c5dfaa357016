import type { PeriodPaidWay, Result } from '../../../../contract'
import type { BarChart } from '../../../core/chartKinds'
import { roundMoney, summed } from '../../../core/money'
import type { IconName } from '../../../shared/kit/icons'
import type { Column } from '../../../shared/list/columns'
import { wholeSum } from '../../../shared/report/ranking'

/** The ways of payment that a report tells apart, in their order. */
const ways = [
  { key: 'cash', label: '现金', icon: 'cashbook' },
  { key: 'online', label: '在线支付', icon: 'phone' },
  { key: 'card', label: '会员余额', icon: 'wallet' },
  { key: 'pos', label: '刷卡', icon: 'card' },
  { key: 'alipay', label: '支付宝', icon: 'finance' },
  { key: 'wechat', label: '微信', icon: 'message' },
  { key: 'other', label: '其它', icon: 'more' }
] as const satisfies { key: string; label: string; icon: IconName }[]
type Way = (typeof ways)[number]['key']

/** How often each way was used, and for how much. Nothing is booked as paid online. */
type Sums = Record<Way | `${Way}Count`, number>
type PeriodSums = Sums & { dt: string }

const none = () =>
  Object.fromEntries(
    ways.flatMap(({ key }) => [
      [key, 0],
      [`${key}Count`, 0]
    ])
  ) as Sums

const common: Record<string, Way> = {
  现金: 'cash',
  POS刷卡: 'pos',
  支付宝: 'alipay',
  微信: 'wechat'
}

/** What sets takings and refunds apart. */
export interface Plan {
  /** "结账" or "退款". */
  word: string
  /** The way that a server's name stands for: over the whole range, and in one period. Some count nowhere. */
  wayOf: (name: string) => Way | undefined
  wayInPeriod: (name: string) => Way | undefined
  /** What went back comes with a sign, and the sums of the whole range are shown without it. */
  unsigned?: boolean
  latestFirst?: boolean
  /** How a chart calls payments by card. */
  cardInChart: string
  totals: string
  /** What the line of totals says of payments online. */
  onlineTotal: string
}

const taken = (name: string): Way | undefined =>
  ({ ...common, 会员金额: 'card' as const, 其它: 'other' as const })[name]
export const takings: Plan = {
  word: '结账',
  wayOf: taken,
  wayInPeriod: taken,
  cardInChart: 'POS刷卡',
  totals: '总计',
  onlineTotal: '0'
}

const refunded = (name: string): Way => ({ ...common, 会员余额: 'card' as const })[name] ?? 'other'
export const refunds: Plan = {
  word: '退款',
  wayOf: name => (['积分抵现', '扫码收款'].includes(name) ? undefined : refunded(name)),
  wayInPeriod: refunded,
  unsigned: true,
  latestFirst: true,
  cardInChart: '刷卡',
  totals: '总计：',
  onlineTotal: '?'
}

function add(sums: Sums, way: Way | undefined, money: number, count: number) {
  if (!way) return
  sums[way] = roundMoney(summed(sums[way], money))
  sums[`${way}Count`] += Number(count) || 0
}

type Paid = Result<'Report/Get_Real_CheckOutReport'>

export function wholeOf({ wayOf, unsigned }: Plan, { realdata }: Paid): Sums {
  const sums = none()
  for (const { paytypename, paymoney, ct } of realdata ?? [])
    add(sums, wayOf(paytypename), unsigned ? Math.abs(paymoney) : paymoney, ct)
  return sums
}

export function periodsOf({ wayInPeriod, latestFirst }: Plan, { detailst }: Paid): PeriodSums[] {
  const periods = new Map<string, PeriodSums>()
  for (const { dt, paytypename, paymoney, chkcount } of (detailst ?? []) as PeriodPaidWay[]) {
    const sums = periods.get(dt) ?? { dt, ...none() }
    periods.set(dt, sums)
    add(sums, wayInPeriod(paytypename), paymoney, chkcount)
  }
  const rows = [...periods.values()]
  return latestFirst ? rows.sort((one, other) => (one.dt < other.dt ? 1 : -1)) : rows
}

export const cardsOf = (sums: Sums) =>
  ways.map(({ key, label, icon }) => ({ label, icon, value: sums[key], count: `${sums[`${key}Count`]}次` }))

export function measuresOf({ word, cardInChart }: Plan, sums: Sums): (BarChart & { label: string })[] {
  const bars = (field: (way: Way) => keyof Sums) =>
    ways.map(({ key, label }) => [key === 'pos' ? cardInChart : label, sums[field(key)]] as const)
  return [
    { label: `${word}金额`, axis: `${word}金额 (元)`, unit: '元', bars: bars(way => way) },
    { label: `${word}次数`, axis: `${word}次数 (次)`, unit: '次', bars: bars(way => `${way}Count`) }
  ]
}

export const columnsOf = ({ onlineTotal }: Plan): Column<PeriodSums>[] => [
  { field: 'dt', label: '时间', width: 104 },
  ...ways.flatMap(({ key, label: under }): Column<PeriodSums>[] => {
    const isOnline = key === 'online'
    return [
      { field: key, label: '金额', form: 'money', width: 88, under, total: isOnline ? () => onlineTotal : true },
      {
        field: `${key}Count`,
        label: '次数',
        form: 'count',
        width: 56,
        under,
        total: isOnline ? () => onlineTotal : wholeSum<PeriodSums>(`${key}Count`)
      }
    ]
  })
]
