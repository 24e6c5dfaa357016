/*
 * Takes payment for room bills and for goods sold directly, and answers what the checkout asks
 * along the way. Both kinds of save carry their amounts as fields that `termsOf` turns into the
 * terms for `settle`; the resulting payments go back through `saved` as names and amounts. Some
 * ways of paying need further rights, so the entries are read before anything is settled.
 */
import {
  FREE,
  HUNG,
  payType,
  type PaymentEntry,
  type PaymentsEndpoints,
  type RoomCheckoutSave,
  type SaleLine,
  type SaleSave,
  type SavedPayment
} from '../../../contract'
import { openBill, type Payment } from '../books/bills'
import { consumptionBill } from '../books/billRecord'
import { sell, settle, type Terms } from '../books/checkout'
import { discountRanges } from '../books/discountRanges'
import { lineOf } from '../books/lines'
import { memberOf } from '../books/members'
import { approve, noteApproval } from '../books/staff'
import { timeText } from '../clock'
import { askForTrade, charge } from '../provider'
import { needs } from '../rights'
import { changed, done, refuse } from '../visit'
import type { Answers } from './types'

/**
 * `paytypes` is a list written as JSON text, parsed anew on each call.
 */
const entriesOf = ({ paytypes }: RoomCheckoutSave | SaleSave) => JSON.parse(paytypes) as PaymentEntry[]

/**
 * `|| 0` makes a missing or unreadable reduction count as none, so that `settle` gets a number for
 * each of them.
 */
const termsOf = (save: RoomCheckoutSave | SaleSave): Terms => ({
  total: Number(save.totalmoney),
  payments: entriesOf(save).map(({ paytype, realValue }) => ({ type: paytype, money: Number(realValue) })),
  gift: Number(save.SongMoney) || 0,
  activity: Number(save.discountactivity) || 0,
  coupon: Number(save.discountMTmoney) || 0,
  couponId: Number(save.couponId) || 0,
  points: Number(save.RefPoint) || 0,
  pointsMoney: Number(save.discountpoint) || 0,
  manual: Number(save.yhmoney) || 0,
  memo: save.memo,
  log_no: save.log_no,
  by: Number(save.staffid)
})

const saved = (payments: Payment[]) =>
  payments.map(({ type, money }): SavedPayment => ({ paytypename: payType(type).paytypename, payvalue: money }))

export const paymentsAnswers: Answers<PaymentsEndpoints> = {
  'Tea/CheckOut': ({ id }, visit) => {
    const { shop, at } = needs(visit, '结账/结账')
    const bill = openBill(shop, id)
    // Pauses with state 2 are left out. One that has no end yet is shown as lasting until the time
    // of this visit.
    return done({
      bill: [consumptionBill(shop, bill, at)],
      despositlog: bill.pickups,
      pauseTime: bill.pauses
        .filter(pause => pause.state !== 2)
        .map(pause => ({ startdate: timeText(pause.from), enddate: timeText(pause.to ?? at) }))
    })
  },
  'Tea/SaveBill': (save, visit) => {
    needs(visit, '结账/结账')
    // The first id names the bill to settle: `12,15` opens bill 12.
    const bill = openBill(visit.shop, Number(save.billids.split(',')[0]))
    const paysBy = (code: number) => entriesOf(save).some(({ paytype }) => paytype === code)
    const isFree = paysBy(FREE)
    // These rights and the approval come before `settle`, so that a refusal leaves the bill as it
    // was. The password is looked at only when one of the entries is `FREE`.
    if (isFree) needs(visit, '免单')
    if (paysBy(HUNG)) needs(visit, '挂单')
    const approver = isFree ? approve(visit, save.password) : undefined
    const data = saved(settle(visit, bill, termsOf(save)))
    // `approver` is undefined unless the bill was free.
    noteApproval(bill, '免单', approver)
    changed(visit, bill.roomid)
    visit.push('Jiezhang', String(bill.roomid))
    visit.push('RealTeaDataMsg', '')
    return done({ status: 1 as const, msg: '', data: { data } })
  },
  'Tea/deliverNewSaleBill': (save, visit) => {
    needs(visit, '结账/结账')
    // Each line keeps its own `opuser` as `by`, which may be someone other than the `staffid` of
    // the sale. An `ispz` of 1 makes the line a gift.
    const lines = JSON.parse(save.str) as SaleLine[]
    if (!lines.length) refuse('请选择商品')
    const given = {
      opuser: Number(save.staffid),
      memberId: Number(save.memid) || 0,
      memo: save.memo,
      lines: lines.map(({ goods_id, quantity, ispz, LabelNames: labels, opuser }) =>
        lineOf(visit, { goods_id, quantity: Number(quantity), gift: ispz === 1, labels, by: Number(opuser) })
      )
    }
    // The bill does not exist until `sell` has made it, so settling is handed over as a callback
    // that receives the new bill.
    const { bill, made } = sell(visit, given, bill => settle(visit, bill, termsOf(save)))
    visit.push('RealTeaDataMsg', '')
    return done({ data: { Id: bill.Id, data: saved(made) } })
  },
  'Tea/PrintBill': (_ask, visit) => {
    needs(visit, '营业')
    return done(null)
  },
  'Tea/checkpass': ({ Id, password }, visit) => {
    const { shop } = needs(visit, '营业')
    return memberOf(shop, Id)?.password === password ? done(null) : refuse('支付密码错误')
  },
  'Setting/Get_Yhqj': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '手动优惠幅度设置')
    return done(discountRanges(shop))
  },

  'Tea/ScanningMemeber': ({ total_amount, auth_code }, { shop }) => ({
    code: '2',
    result: charge(shop, total_amount, auth_code),
    message: String(total_amount)
  }),
  'Tea/tradequery': ({ out_trade_no }, { shop }) => done(askForTrade(shop, out_trade_no)),
  'Tea/GetShareGoodMoney': (_ask, visit) => {
    needs(visit, '营业')
    return done(20)
  }
}
