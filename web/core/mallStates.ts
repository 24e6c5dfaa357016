const orderStates: Record<number, string> = {
  10: '待付款',
  30: '待发货',
  45: '买家已退货',
  50: '待收货',
  60: '待入库',
  70: '交易成功',
  90: '申请退货',
  110: '全部退货',
  120: '自提',
  130: '买家取消订单',
  200: '交易关闭',
  400: '部分退货'
}

const returnStates: Record<number, string> = {
  0: '待审核',
  10: '审核通过',
  20: '审核未通过',
  30: '买家已发货',
  35: '等待卖家发货',
  40: '卖家已发货',
  50: '总部确认',
  100: '已完成'
}

/** The state of an order in the supplier mall, in words. */
export const orderStateText = (code?: number | null) => orderStates[code ?? -1] ?? ''

/** The state of a return request in the supplier mall, in words. */
export const returnStateText = (code?: number | null) => returnStates[code ?? -1] ?? ''
