import type { HandoverStatementSwitches, ReceiptSwitches } from '../../../contract'
import type { SlipRow, SlipSection } from '../../shared/print/slip'

/** The optional lines of any slip; a line without a switch is off. */
export type SlipSwitches = ReceiptSwitches & Partial<HandoverStatementSwitches>

const masked = '******'
const line = (label: string, value = masked): SlipRow => [`${label}:`, value]
const given = (on: boolean | undefined, ...rows: SlipRow[]) => (on ? rows : [])

/** A checkout receipt of two sample goods, with the optional lines that are on. */
const receiptSample = (on: SlipSwitches): SlipSection[] => [
  {
    lines: [
      line('消费单号'),
      line('结账单号'),
      ...given(on.zhuotai, line('桌台/包间')),
      line('开单员工'),
      line('结账员工'),
      line('开单时间'),
      ...given(on.stoptime, line('暂停时长')),
      line('结账时间'),
      ...given(on.ruzuotime, line('入座时长'))
    ]
  },
  { lines: [['名称', '数量*单价']] },
  {
    lines: [
      ['XXXXX', '100元 *1'],
      ...given(on.goodmoney, ['', '小计：100元']),
      ['YYYY', '200元 *2'],
      ...given(on.goodmoney, ['', '小计：400元'])
    ]
  },
  {
    lines: [
      ...['商品总额', '包间费', '服务费', '代金券抵扣', '优惠金额', '手动优惠'],
      ...['商品优惠', '房间优惠', '服务优惠']
    ].map(label => line(label))
  },
  { title: `实付款: ${masked}`, lines: given(on.buytype, line('现金'), line('微信')) },
  {
    lines: [
      line('会员卡号'),
      ...given(on.ye, line('会员余额')),
      ...given(on.phone, line('联系电话')),
      ...given(on.address, line('门店地址')),
      line('打印时间')
    ]
  }
]

const goods = (title: string): SlipSection => ({
  title,
  table: [
    ['商品名称', '数量', '金额'],
    ['《类目一》', masked, masked],
    ['商品类', masked, masked]
  ]
})

/** The same for the statement of a handover. */
const shiftSample = (on: SlipSwitches): SlipSection[] => [
  {
    lines: [
      ...['开始时间', '结束时间', '交班员工', '交班时间', '接班员工', '本班总额'],
      ...['挂单金额', '免单金额', '云仓回本', '上缴现金', '留存现金', '备注']
    ].map(label => line(label))
  },
  {
    table: [
      ['收入明细', '实收金额'],
      ...['商品消费', '房间费', '服务费', '手动优惠', '预订收入'].map((name): SlipRow => [name, masked])
    ]
  },
  {
    table: [['付款方式', '营业', '充值'], ...['支付宝', '微信'].map((name): SlipRow => [name, masked, masked])]
  },
  ...(on.buymoney ? [goods('本班已结账商品')] : []),
  ...(on.nomoney ? [goods('本班未结账商品')] : [])
]

interface SlipTemplate {
  title: string
  /** Its number on the server. */
  type: 1 | 3
  /** The lines that have a box, in their order. */
  boxes: [name: keyof SlipSwitches, label: string][]
  /** What holds as long as the shop has saved nothing. */
  none: SlipSwitches
  sample: (on: SlipSwitches) => SlipSection[]
}

export const templates: SlipTemplate[] = [
  {
    title: '结账单',
    type: 1,
    boxes: [
      ['zhuotai', '桌台/包间'],
      ['stoptime', '暂停时长'],
      ['ruzuotime', '入座时长'],
      ['buytype', '支付方式'],
      ['ye', '会员余额'],
      ['phone', '联系电话'],
      ['address', '门店地址'],
      ['goodmoney', '商品小计']
    ],
    none: {
      zhuotai: true,
      stoptime: true,
      ruzuotime: true,
      buytype: true,
      ye: true,
      // these have no box, and stay in the record
      goodcika: true,
      roomcika: true,
      timeka: true,
      phone: true,
      address: true,
      goodmoney: true
    },
    sample: receiptSample
  },
  {
    title: '交班单',
    type: 3,
    boxes: [
      ['buymoney', '本班已结账商品'],
      ['nomoney', '本班未结账商品']
    ],
    none: { buymoney: false, nomoney: false },
    sample: shiftSample
  }
]
