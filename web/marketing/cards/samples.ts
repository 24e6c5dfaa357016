/** Cards for a number of visits or hours, as they may look once the server keeps them. */

export interface DurationCard {
  id: string
  type: string
  name: string
  unitPrice: string
  validDays: string
  appoint: string
  enable: boolean
  showWechat: boolean
}

/**
 * A function, so that each call gives fresh objects and a switch flipped on one page doesn't reach
 * another; the lists below are shared by whoever imports them. The four rows cover each pairing of
 * enable and showWechat.
 */
export const durationCards = (): DurationCard[] =>
  [
    [true, true],
    [true, false],
    [false, true],
    [false, false]
  ].map(([enable, showWechat], index) => ({
    id: String(index + 1),
    type: '时长卡',
    name: ['品茗时长卡', '午后时长卡', '商务时长卡', '假日时长卡'][index]!,
    unitPrice: '80.0元',
    validDays: '20天',
    appoint: '-',
    enable: enable!,
    showWechat: showWechat!
  }))

export interface CountCard {
  id: string
  category: string
  contents: string[]
  name: string
  price: number
  last: number
}

/**
 * Has to stand above recharges and uses, which read its names while the module loads, and needs at
 * least three entries for them. The place gives the other fields: the second card has id '2' and
 * last 2.
 */
export const countCards: CountCard[] = [
  { contents: ['明前龙井', '桂花糕'], name: '龙井次卡', price: 15 },
  { contents: ['茉莉花茶', '坚果拼盘'], name: '花茶次卡', price: 8 },
  { contents: ['武夷岩茶', '绿豆糕'], name: '岩茶次卡', price: 15 },
  { contents: ['陈年普洱', '时令鲜果'], name: '普洱次卡', price: 20 }
].map((card, index) => ({ ...card, id: String(index + 1), category: '普通次卡', last: index + 1 }))

interface Detail {
  id: string
  orderId: string
  name: string
  time: string
  member: string
  preCount: string
  admin: string
  status: string
}

export interface RechargeDetail extends Detail {
  count: string
  giftCount: string
  unitPrice: string
  countPrice: string
}

export interface UseDetail extends Detail {
  useCount: string
  usePrice: string
}

/**
 * The index counts from 0 and picks card, day and member together: 1 with 'CK' gives order
 * CK20260502001 on 2026-05-02 for 会员乙, with 1 * 2 + 3 = 5次 before. There are three members, so 2
 * is the highest index that fills all fields.
 */
const detail = (index: number, prefix: string, status: string): Detail => ({
  id: String(index + 1),
  orderId: `${prefix}2026050${index + 1}001`,
  name: countCards[index]!.name,
  time: `2026-05-0${index + 1} 14:30:00`,
  member: ['会员甲', '会员乙', '会员丙'][index]!,
  preCount: `${index * 2 + 3}次`,
  admin: '员工甲',
  status
})

/**
 * The total covers the paid visits alone: 10 at 15.0元 make 150.0元, and the gift visit adds
 * nothing. The figures are fixed texts, not computed.
 */
export const recharges: RechargeDetail[] = ['取消', '取消', ''].map((status, index) => ({
  ...detail(index, 'CK', status),
  count: '10次',
  giftCount: '1次',
  unitPrice: '15.0元',
  countPrice: '150.0元'
}))

export const uses: UseDetail[] = [0, 1, 2].map(index => ({
  ...detail(index, 'XF', '正常'),
  useCount: '1次',
  usePrice: '15.0元'
}))

export interface CardRecharge {
  id: string
  order: string
  importTime: string
  member: string
  price: string
  money: string
  admin: string
  StateType: number
}

/**
 * The listed numbers are the states themselves, not places: 3 is left out, so the fourth row has
 * id '4' and StateType 4, but the third has id '3' and StateType 2.
 */
export const cardRecharges: CardRecharge[] = [0, 1, 2, 4].map((StateType, index) => ({
  id: String(index + 1),
  order: `CK2026040${index + 1}001`,
  importTime: `2026-04-0${index + 1} 10:00:00`,
  member: ['会员甲', '会员乙', '会员丙', '会员丁'][index]!,
  price: '15.0元',
  money: '150.0元',
  admin: '员工甲',
  StateType
}))
