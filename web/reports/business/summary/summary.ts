/*
 * Turns the business figures of a server into cards, a trend chart and table columns. The cards
 * take one set of sums for the whole range, while the chart and the columns take one row for each
 * period. Both derive 实际营业额 and 营业实收 by themselves, from fields that are named and cut
 * differently, so a change to one formula has to be weighed against the other. Amounts are added
 * up raw and rounded only when a card is made.
 */
import type { BusinessFigures, BusinessPeriod } from '../../../../contract'
import type { LineChart } from '../../../core/chartKinds'
import { roundMoney } from '../../../core/money'
import type { Column } from '../../../shared/list/columns'
import { valuesAt, periodsOf, type Span } from '../../../shared/report/periods'
import { money, wholeSum } from '../../../shared/report/ranking'

/**
 * Gives text, so that 110 reads "110.00". It is meant for showing and not for further sums.
 */
const fixed = (amount: number) => roundMoney(amount).toFixed(2)

/** What member prices take off, and all discounts together. */
const memberDiscounts = ({ spyh, fhyh, fwyh }: BusinessFigures) => spyh + fhyh + fwyh
/**
 * The member prices are one part of this sum and also have a card of their own. With 5 + 3 + 2
 * from them and 1 + 2 + 3 + 4 from the rest, it comes to 20.
 */
const discounts = (f: BusinessFigures) => memberDiscounts(f) + f.jfdx + f.djq + f.hdyh + f.sdyh

/** 实际营业额 and 营业实收. */
const turnover = (f: BusinessFigures) => f.ysje + f.min_phrase_money + f.xzje - discounts(f) - f.mdje - f.gdje
/**
 * What members pay from their balance goes off, because that money came in when they recharged,
 * and recharges are added here less their paybacks. tkje includes thje, so only the difference is
 * taken off as returned goods: with 12 and 4 that is 8.
 */
const received = (f: BusinessFigures) =>
  turnover(f) + (f.vipczsr - f.hyjetk) - f.yckje - f.sharemoney - (f.tkje - f.thje)

/** The figures of a whole range, each with what it is made of; the leading ones are what the report is read for. */
export function cardsOf(f: BusinessFigures) {
  // Already text, and used for a card as well as for a part of 营业实收. The sum of that card
  // therefore starts again from the raw fields.
  const recharged = fixed(f.vipczsr - f.hyjetk)
  const memberOff = roundMoney(memberDiscounts(f))
  return {
    leading: [
      {
        label: '总营业额',
        value: roundMoney(f.realyyje + f.yckje + f.gdje),
        unit: '元',
        tip: '总营业额=实际营业额+挂单金额'
      },
      {
        label: '实际营业额',
        value: roundMoney(turnover(f)),
        unit: '元',
        tip: '实际营业额=应收金额-优惠总金额-免单金额-挂单金额+销账金额'
      },
      {
        label: '营业实收',
        value: roundMoney(received(f)),
        unit: '元',
        tip: '营业实收 = 实际营业额 - 会员余额支付 + 会员充值收入 - 退货退款 - 云仓回本',
        parts: [
          { label: '实际营业额', value: roundMoney(turnover(f)), unit: '元' },
          { label: '会员余额支付', value: roundMoney(f.yckje), unit: '元' },
          { label: '会员充值收入', value: recharged, unit: '元' }
        ]
      },
      { label: '结账单数', value: f.jzds, unit: '单' },
      { label: '消费人数', value: f.xfrs, unit: '人' }
    ],
    others: [
      {
        label: '应收金额',
        value: fixed(f.ysje + f.min_phrase_money),
        unit: '元',
        tip: '应收款=商品金额+包间金额+服务费+最低消费差价',
        parts: [
          { label: '商品金额', value: f.spje },
          { label: '包间金额', value: f.bjje },
          { label: '服务费', value: f.fwje },
          { label: '最低消费差价', value: f.min_phrase_money }
        ]
      },
      {
        label: '优惠总金额',
        value: roundMoney(discounts(f)),
        unit: '元',
        tip: '优惠总金额=会员折扣+积分抵现+优惠卷优惠+手动优惠+营销优惠',
        parts: [
          { label: '积分抵现', value: f.jfdx, unit: '元' },
          { label: '优惠卷', value: f.djq, unit: '元' },
          { label: '营销优惠', value: f.hdyh, unit: '元' },
          { label: '手动优惠', value: f.sdyh, unit: '元' },
          { label: '会员折扣', value: memberOff, unit: '元' }
        ]
      },
      {
        label: '会员折扣',
        value: memberOff,
        unit: '元',
        tip: '会员优惠折扣款金额',
        parts: [
          { label: '包间费', value: f.fhyh },
          { label: '服务费', value: f.fwyh },
          { label: '商品费', value: f.spyh }
        ]
      },
      {
        label: '会员充值收入',
        value: recharged,
        unit: '元',
        tip: '会员充值收入 = 会员充值 - 会员充值退款',
        parts: [
          { label: '会员充值', value: f.vipczsr, unit: '元' },
          { label: '会员充值退款', value: f.hyjetk, unit: '元' }
        ]
      },
      {
        label: '退款金额',
        value: fixed(f.tkje),
        tip: '退款金额 = 退货退款 + 会员余额退款',
        parts: [
          { label: '退货退款', value: fixed(f.tkje - f.thje), unit: '元' },
          { label: '会员余额退款', value: f.thje, unit: '元' }
        ]
      },
      { label: '免单金额', value: f.mdje, unit: '元' },
      { label: '挂单金额', value: f.gdje, unit: '元' },
      { label: '销账金额', value: f.xzje },
      { label: '预订收入', value: '0' },
      { label: '云仓回本', value: f.sharemoney }
    ]
  }
}

/** Before the first answer. */
export const nothing: BusinessFigures = {
  realyyje: 0,
  ysje: 0,
  min_phrase_money: 0,
  spje: 0,
  bjje: 0,
  fwje: 0,
  spyh: 0,
  fhyh: 0,
  fwyh: 0,
  jfdx: 0,
  djq: 0,
  hdyh: 0,
  sdyh: 0,
  mdje: 0,
  gdje: 0,
  xzje: 0,
  yckje: 0,
  vipczsr: 0,
  hyjetk: 0,
  tkje: 0,
  thje: 0,
  sharemoney: 0,
  xfrs: 0,
  jzds: 0
}

/** How the range went, over all its periods. */
export function trendOf(rows: readonly BusinessPeriod[], span: Span): LineChart {
  // Both lines pass the same span as the periods below, so each value stands at the index of its
  // period.
  const line = (name: string, field: 'zsyye' | 'czje') => ({
    name,
    values: valuesAt(
      span,
      rows.map(row => [row.dt, row[field]] as const)
    )
  })
  return {
    title: '营业走势图',
    periods: periodsOf(span),
    lines: [line('实际营业额', 'zsyye'), line('充值金额', 'czje')]
  }
}

/**
 * Where a column has a value function, the cell shows its result, and the field alone does not
 * tell what is in it. 退货退款 for example is spthtk less spyetk, 12 - 4 = 8, because the second is
 * part of the first and has its own column.
 */
export const businessColumns: Column<BusinessPeriod>[] = [
  { field: 'dt', label: '时间', width: 104 },
  money('spje', '应收金额', { value: ({ spje, bjje, fwf, zdxf }) => spje + bjje + fwf + zdxf }),
  money('vipyh', '会员折扣', { under: '优惠总金额' }),
  money('jfdx', '积分抵现', { under: '优惠总金额' }),
  money('djq', '优惠券优惠', { under: '优惠总金额' }),
  money('sdyh', '手动优惠', { under: '优惠总金额' }),
  money('yxyh', '营销优惠', { under: '优惠总金额' }),
  money('mdje', '免单金额', { under: '未收款' }),
  money('gdje', '挂单金额', { under: '未收款' }),
  money('spthtk', '退货退款', { under: '退款金额', value: ({ spthtk, spyetk }) => spthtk - spyetk }),
  money('spyetk', '会员余额退款', { under: '退款金额', width: 96 }),
  money('xzje', '销账金额'),
  money('zsyye', '实际营业额', { value: ({ zsyye, xzje }) => zsyye + xzje, kept: true }),
  money('vipczsr', '营业实收', {
    // The counterpart of received for one period. zsyye comes without the settled debts, so xzje
    // is added first, just as in the column before. With 90.1 turned over, 8 returned, 30 paid
    // from balances and 50 - 10 recharged, it gives 92.1. Unlike received it takes off no
    // sharemoney.
    value: ({ zsyye, xzje, spthtk, spyetk, yckje, vipczsr, hyjetk }) =>
      zsyye + xzje - (spthtk - spyetk) - yckje + (vipczsr - hyjetk)
  })
]

export const relatedColumns: Column<BusinessPeriod>[] = [
  { field: 'dt', label: '时间', width: 104 },
  money('czje', '会员充值'),
  { field: 'jzds', label: '结帐单数', form: 'count', total: wholeSum('jzds') },
  { field: 'xfrs', label: '消费人数', form: 'count', total: wholeSum('xfrs') },
  money('xzje', '销账金额'),
  { field: 'yckje', label: '预订收入', form: 'count', value: () => '0', total: () => '0' }
]
