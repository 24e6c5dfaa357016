/** What can be made of a card, with what is said when it was so `already`. */
export const cardStates = [
  {
    label: '启用',
    type: 'success',
    endpoint: 'BusinessAdjust/MemUnlock',
    success: '操作成功,会员卡已解锁!',
    already: '该会员无需已解锁!'
  },
  {
    label: '停用',
    type: 'warning',
    endpoint: 'BusinessAdjust/Memlock',
    success: '操作成功,会员卡已锁定!',
    already: '该会员已经被锁定!'
  },
  {
    label: '挂失',
    type: 'danger',
    endpoint: 'BusinessAdjust/Memloss',
    success: '操作成功,会员卡已挂失!',
    already: '该会员卡已经挂失!'
  }
] as const
export type CardAction = (typeof cardStates)[number]
