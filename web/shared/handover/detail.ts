/*
 * Turns the record of a shift into labelled pairs, in the order in which they are shown. The
 * groups that both places share are built first, and each place then sets its own pairs between
 * them. Values go through as the record holds them, apart from three amounts of the account page
 * that become texts ending in 元.
 */
import type { ShiftHandoverRecord } from '../../../contract'
import type { Place } from './slips'

type Fact = [label: string, value: string | number]
interface Detail {
  facts: Fact[]
  /** 本班收入明细 */
  income: Fact[]
  /** 本班优惠方式 */
  discounts?: Fact[]
}

/** What the detail of a shift says beside payments and goods: whole in the account page, shorter on its own page. */
export function detailOf(record: ShiftHandoverRecord, place: Place): Detail {
  const people: Fact[] = [
    ['交班编号', record.Id],
    ['交班时间', record.JBTime],
    ['本班开始时间', record.StartTime],
    ['本班结束时间', record.EndTime],
    ['交班员工', record.StaffName],
    ['接班员工', record.JBName],
    ['实际营业额', record.TotalMoney]
  ]
  const open: Fact[] = [
    ['免单金额', record.FreeMoney],
    ['销账金额', record.DestoryMoney],
    ['挂单金额', record.GuadanMoney]
  ]
  const cash: Fact[] = [
    ['上缴金额', record.ShangjiaoMoney],
    ['留存金额', record.LiucunMoney]
  ]
  // Kept apart from the groups because its place differs: among the income on the page, last among
  // the discounts in the account.
  const manual: Fact = ['手动优惠', record.YhMoney]
  const charged: Fact[] = [
    ['商品消费', record.PhareMoney],
    ['包间费', record.RoomMoney],
    ['服务费', record.ServiceMoney]
  ]
  const others: Fact[] = [
    ['预订收入', record.YudingMoney],
    ['售货柜收入', record.SaleMoney]
  ]
  // This branch gives no discounts at all, so whoever shows them has to expect undefined. Returned
  // goods are read from Backgood here, but from tkje below.
  if (place === 'page')
    return {
      facts: [
        ...people,
        ...open,
        ['营业外收入', record.Mdsr],
        ['营业外支出', record.Mdzc],
        ...cash,
        ['商品退货', record.Backgood],
        ['备注', record.Memo]
      ],
      income: [...charged, manual, ...others]
    }
  // An amount of 0 reads "0元" here. The template would also print null as a word, so the amounts
  // have to be filled in before, as shiftOf does.
  return {
    facts: [
      ...people,
      ['营业实收', `${record.Yyss}元`],
      ...open,
      ['门店收入', record.Mdsr],
      ['门店支出', record.Mdzc],
      ...cash,
      ['商品退货', record.tkje],
      ['会员余额退款', `${record.thje}元`],
      ['云仓回本', `${record.sharemoney}元`],
      ['备注', record.Memo]
    ],
    income: [...charged, ...others],
    discounts: [
      ['包间优惠', record.discountroom],
      ['服务费优惠', record.discountservice],
      ['商品优惠', record.discount],
      ['积分抵现', record.discountpoint],
      ['优惠券', record.discountdjq],
      ['营销优惠', record.discountactivity],
      manual
    ]
  }
}
