/** A settlement with all that its page has room for. */
export const settlement = {
  number: 'JS202612180001',
  amount: 1083,
  order: 'SC202612110016',
  total: 1368,
  refunded: 228,
  commission: 57,
  state: '',
  settled: '2026.12.18 10:30:00',
  ordered: '2026.12.11 15:20:36'
}

/**
 * Label and value pairs. Only the number and the order time follow `settlement`; the commission is
 * typed out again here.
 */
export const orderFacts = [
  ['订单编号', settlement.order],
  ['订单状态', '交易成功'],
  ['配送费用', '￥0.00'],
  ['支付方式', '全款'],
  ['下单时间', settlement.ordered],
  ['付款时间', '2026.12.11 15:22:08'],
  ['到货时间', '2026.12.14 11:05:42'],
  ['佣金', '￥57.00'],
  ['快递单号', '顺丰快递 SF1000000000001']
] as const

export const receiverFacts = [
  ['收货人', '林晓'],
  ['联系电话', '13800000013'],
  ['收货地址', '浙江省-杭州市-西湖区 示例路 1 号'],
  ['备注信息', '请在工作日送货']
] as const

/**
 * Shared by both goods below. The total is price times count: 114 × 2 = 228.
 */
const goods = { spec: '袋/100包', price: 114, count: 2, total: 228, refund: '已退款' }
export const soldGoods = [
  { Id: 1, name: '茶楼专用绿茶 明前采摘 独立小包装 示例商品', ...goods },
  { Id: 2, name: '茶楼专用红茶 经典口感 独立小包装 示例商品', ...goods }
]

/**
 * These repeat the amounts of `settlement` and must agree with them: 1368 − 228 − 57 = 1083.
 */
export const sums = [
  ['合计退款:', 228],
  ['合计佣金：', 57],
  ['合计支付：', 1368],
  ['合计成交：', 1083]
] as const
