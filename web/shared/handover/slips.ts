/*
 * Lays out a shift as the sections of a printed slip, in one version for each place where shifts
 * are looked at. A section holds lines of label and value, columns or a table, and the order in
 * the array is the order of the slip. In columns and tables the first row is the heading. Both
 * versions end their amounts with the same goods tables, which the switches turn on or off.
 */
import type { HandoverGoodsRow, HandoverStatementSwitches } from '../../../contract'
import type { SlipRow, SlipSection } from '../print/slip'
import type { Shift } from './shift'

/** Where shifts are looked at: a tab of the account page, which tells everything, or a page of its own, which tells less. */
export type Place = 'account' | 'page'

/**
 * Each class gives a row of its own, its name in 《》, and its goods follow it directly. A class
 * with two goods thus adds three rows below the heading. The numbers of the class are its own
 * fields, not sums made here. A class without children adds only its own row, and no classes at
 * all leave the heading alone.
 */
const goodsTable = (title: string, classes: HandoverGoodsRow[]): SlipSection => ({
  title,
  table: [
    ['商品名称', '数量', '金额'],
    ...classes.flatMap(({ Name, quantity, discounttotal, children }): SlipRow[] => [
      [`《${Name}》`, quantity, discounttotal],
      ...(children ?? []).map((row): SlipRow => [row.Name, row.quantity, row.discounttotal])
    ])
  ]
})

/**
 * A switch that is off adds an empty array, so the slip gets no section for it, not even a title.
 * With both on, settled goods come before open ones.
 */
const goodsOf = ({ settled, open }: Shift, { buymoney, nomoney }: HandoverStatementSwitches) => [
  ...(buymoney ? [goodsTable('本班已结账商品', settled)] : []),
  ...(nomoney ? [goodsTable('本班未结账商品', open)] : [])
]

/**
 * The time of printing comes in as a finished text, so the same arguments give the same slip. This
 * version alone lists the discounts, the total of each payment and the single entries of the
 * shift; without entries their heading still stands.
 */
export function accountSlip(shift: Shift, switches: HandoverStatementSwitches, printed: string): SlipSection[] {
  const { record, payments, entries } = shift
  return [
    {
      lines: [
        ['开始时间:', record.StartTime],
        ['结束时间:', record.EndTime],
        ['交班员工:', record.StaffName],
        ['交班时间:', record.JBTime],
        ['接班员工:', record.JBName],
        ['实际营业额:', record.TotalMoney],
        ['营业实收:', record.Yyss],
        ['挂单金额:', record.GuadanMoney],
        ['免单金额:', record.FreeMoney],
        ['销账金额:', record.DestoryMoney],
        ['商品退货:', record.tkje],
        ['会员余额退款:', record.thje],
        ['门店支出:', record.Mdzc],
        ['门店收入:', record.Mdsr],
        ['上缴现金:', record.ShangjiaoMoney],
        ['留存现金:', record.LiucunMoney],
        ['云仓回本:', record.sharemoney],
        ['备注:', record.Memo]
      ]
    },
    {
      columns: [
        ['收入明细', '应收金额'],
        ['商品消费', record.PhareMoney],
        ['房间费', record.RoomMoney],
        ['服务费', record.ServiceMoney],
        ['预订收入', record.YdMoney]
      ]
    },
    {
      columns: [
        ['优惠方式', '优惠金额'],
        ['包间优惠', record.discountroom],
        ['服务优惠', record.discountservice],
        ['商品优惠', record.discount],
        ['积分抵现', record.discountpoint],
        ['优惠券', record.discountdjq],
        ['营销优惠', record.discountactivity],
        ['手动优惠', record.YhMoney]
      ]
    },
    {
      table: [
        ['付款方式', '合计', '营业', '充值'],
        ...payments.map(({ paytypename, total, Column1, Column2 }) => [paytypename, total, Column1, Column2])
      ]
    },
    ...goodsOf(shift, switches),
    { title: '门店收支', columns: [['类型', '金额'], ...entries.map(({ Name, Money }) => [Name, Money])] },
    { lines: [['打印时间:', printed]] }
  ]
}

/**
 * With no section for discounts here, the manual discount stands among the income instead.
 */
export function pageSlip(shift: Shift, switches: HandoverStatementSwitches): SlipSection[] {
  const { record, payments } = shift
  return [
    {
      lines: [
        ['开始时间:', record.StartTime],
        ['结束时间:', record.EndTime],
        ['交班员工:', record.StaffName],
        ['交班时间:', record.JBTime],
        ['接班员工:', record.JBName],
        ['本班总额:', record.TotalMoney],
        ['挂单金额:', record.GuadanMoney],
        ['免单金额:', record.FreeMoney],
        ['上缴现金:', record.ShangjiaoMoney],
        ['留存现金:', record.LiucunMoney],
        ['备注:', record.Memo]
      ]
    },
    {
      columns: [
        ['收入明细', '实收金额'],
        ['商品消费', record.PhareMoney],
        ['房间费', record.RoomMoney],
        ['服务费', record.ServiceMoney],
        ['手动优惠', record.YhMoney],
        ['预订收入', record.YdMoney]
      ]
    },
    {
      table: [
        ['付款方式', '营业', '充值'],
        ...payments.map(({ paytypename, Column1, Column2 }) => [paytypename, Column1, Column2])
      ]
    },
    ...goodsOf(shift, switches)
  ]
}
