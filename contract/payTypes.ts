import type { HandoverFigures } from './handovers'
import type { MemberRecharge } from './members'

/** A way to pay, with everything that depends on it. */
interface PayType {
  /** The server's number. */
  code: number
  /** The server's name, as bills, receipts and reports carry it. */
  paytypename: string
  /** The cashier's name. */
  label: string
  /** Asks for its amount, where a cashier can type one. */
  tip?: string
  /** Money that comes in with it; other types pay from a member's card, or leave something open. */
  isMoney?: true
  /** Comes from the customer's phone, by a scanned code. */
  isWallet?: true
  /** The field of a recharge that holds what was paid with it, and that alone. Without one it recharges no card. */
  recharge?: keyof MemberRecharge['payLog']
  /** What it is called where money goes back for goods. */
  refund?: string
  /**
   * The fields of a handover that count it: on bills, and on recharges. Types with the same field are counted together,
   * under the name of the first: one that joins others stands below them.
   */
  takings?: keyof HandoverFigures
  recharges?: keyof HandoverFigures
}

// what bills are asked by in many places, since no money came in with them
export const FREE = 6
export const HUNG = 7
export const BALANCE = 8
export const COUPON = 9

/**
 * All of them, in the order in which a cashier finds them: one table for every screen, every request and every report.
 * Whoever adds one adds it here. Only cash gives change.
 */
export const payTypes = [
  {
    code: 0,
    paytypename: '现金',
    label: '现金',
    tip: '请输入现金',
    isMoney: true,
    recharge: 'PayCash',
    refund: '现金',
    takings: 'xj',
    recharges: 'czxj'
  },
  {
    code: 2,
    paytypename: '微信',
    label: '微信',
    tip: '请输入微信支付金额',
    isMoney: true,
    isWallet: true,
    recharge: 'PayWx',
    refund: '微信',
    takings: 'wx',
    recharges: 'czwx'
  },
  {
    code: 3,
    paytypename: '支付宝',
    label: '支付宝',
    tip: '请输入支付宝支付金额',
    isMoney: true,
    isWallet: true,
    recharge: 'PayZfb',
    refund: '支付宝',
    takings: 'zfb',
    recharges: 'czzfb'
  },
  {
    code: 1,
    paytypename: 'POS刷卡',
    label: 'Pos刷卡',
    tip: '请输入POS刷卡金额',
    isMoney: true,
    recharge: 'PayUnion',
    refund: 'pos刷卡',
    takings: 'pos',
    recharges: 'czpos'
  },
  {
    code: 5,
    paytypename: '其它',
    label: '其它',
    tip: '请输入其它金额',
    isMoney: true,
    recharge: 'PayOther',
    refund: '其他',
    takings: 'qt'
  },
  {
    code: BALANCE,
    paytypename: '会员金额',
    label: '会员余额',
    tip: '请输入余额',
    refund: '会员余额',
    takings: 'hyje'
  },
  { code: 10, paytypename: '会员赠送金额', label: '会员赠送余额', tip: '请输入赠送余额', takings: 'hyje' },
  { code: 4, paytypename: '团购券', label: '团购券', takings: 'qt' },
  { code: FREE, paytypename: '免单', label: '免单' },
  { code: HUNG, paytypename: '挂单', label: '挂单' },
  { code: COUPON, paytypename: '优惠券', label: '优惠券' }
] as const satisfies readonly PayType[]

export type PayTypeCode = (typeof payTypes)[number]['code']

export const payType = (code: PayTypeCode): PayType => payTypes.find(type => type.code === code)!

/** What goods can be refunded with. */
export const refundWays = payTypes.flatMap(type => ('refund' in type ? [type.refund] : []))

const counted = payTypes.filter(type => 'takings' in type)
/** What the figures of a shift tell apart: of the types that are counted together, the first. */
export const shiftTypes = counted.filter(type => type === counted.find(({ takings }) => takings === type.takings))
