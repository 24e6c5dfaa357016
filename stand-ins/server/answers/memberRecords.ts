/*
 * Answers requests for a shop's member records: today's figures, the logs of recharges, balance
 * use and member operations, and the bills members paid. One further request cancels a recharge.
 * Each answer starts with needs, which names the right it asks for, then takes rows from the
 * books, narrows them by date and search text, and turns the rest into the contract's field names.
 * The three logs are reversed before they are cut into pages, while bills are sorted by closing
 * time. No state is held here between calls.
 */
import {
  memberOperations,
  type ConsumedBill,
  type MemberLogRecord,
  type MemberRecordsEndpoints,
  type PayLogRecord,
  type PayTypeCode,
  type RechargeLogRecord
} from '../../../contract'
import { billsOf, type Bill } from '../books/bills'
import { cancelRecharge, cardMoves, rechargeSlip, type CardMove } from '../books/cards'
import { coupons, couponsOf } from '../books/coupons'
import { cents } from '../books/fees'
import { levels } from '../books/levels'
import { operations, type LogEntry } from '../books/log'
import { levelOf, memberRecord, members } from '../books/members'
import { daysOf, liesIn, today } from '../books/periods'
import { refundedOn } from '../books/received'
import { isApprovalPassword } from '../books/settings'
import { total } from '../books/sums'
import { recharges, takings } from '../books/turnover'
import { timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, refuse } from '../visit'
import { payerOf } from './billLists'
import { detailedBill } from './bills'
import type { Answers } from './types'
import { pageOf } from './paging'
import { has, isFromTo, latestFirst } from './search'

/** What changed a balance, both accounts together as on the slips. */
const changeOf = ({ money, gift }: CardMove) => cents(money + gift)

/**
 * Matched by exact text against ChangeInfo, so these have to stay the very strings that the card
 * moves carry. uses also drops a move whose money and gift add up to 0, since it changed nothing
 * on the whole.
 */
const useKinds = ['消费使用余额', '反结账退回', '退货退回余额']
/** What a balance has paid, and what came back to it. */
const uses = (shop: Shop) => cardMoves(shop).filter(move => useKinds.includes(move.ChangeInfo) && changeOf(move))

/**
 * Starts from the slip and lays the log's own fields over it, so a key present in both takes the
 * value written here. Money comes from the member and not from the move, unlike Xmoney in
 * payRecord, which is the balance before the move.
 */
function rechargeRecord(shop: Shop, move: CardMove): RechargeLogRecord {
  const { Id, ChangeInfo, member, by, recharge } = move
  // A pay type that had no part in the recharge is missing from move.paid and has to show as 0.
  const paid = (code: PayTypeCode) => move.paid[code] ?? 0
  return {
    ...rechargeSlip(shop, move),
    Id,
    State: recharge?.isCancelled ? 1 : 0,
    ChangeInfo,
    PayCash: paid(0),
    PayUnion: paid(1),
    PayWx: paid(2),
    PayZfb: paid(3),
    PayOther: paid(5),
    Money: member.Money,
    MasterName: by
  }
}

/**
 * Xmoney is the balance before the move and Ymoney what was used, so the sign is turned round:
 * with 80 money and 20 gift before and a change of -30, the row shows 100 and 30. Something that
 * came back to the card shows as a negative Ymoney.
 */
function payRecord(move: CardMove): PayLogRecord {
  const { Id, member, shop, before, at, by } = move
  return {
    Id,
    MemName: member.CardName,
    Telphone: member.Mobile,
    ShopName: shop.name,
    Xmoney: cents(before.money + before.gift),
    Ymoney: -changeOf(move),
    CreateDate: timeText(at),
    MasterName: by
  }
}

/**
 * Extends the detailed bill for the consumption list. Time, category and room are blanked for a
 * bill without a roomid, and the card fields become null when payerOf finds no member.
 */
function consumedBill(shop: Shop, bill: Bill, at: Date): ConsumedBill {
  const member = payerOf(shop, bill)
  const record = detailedBill(shop, bill, at)
  return {
    ...record,
    checkoutdate: `${record.checkoutdate.replace(' ', 'T')}.000`,
    timespan: bill.roomid ? record.timespan : null,
    catename: bill.roomid ? record.catename : null,
    roomname: bill.roomid ? record.roomname : null,
    Expr1: refundedOn(shop, bill),
    CardName: member?.CardName ?? null,
    LevelName: member ? levelOf(shop, member).LevelName : null
  }
}

/**
 * Compares one by one because Type is a plain string, which includes would not accept on an array
 * of literal types.
 */
const isMemberOperation = (Type: string) => memberOperations.some(each => each === Type)

const logRecord = ({ Mem, Telphone, CardID, Type, Memo, at, Operator }: LogEntry): MemberLogRecord => ({
  MemName: Mem,
  Telphone,
  CardID,
  Type: Type as MemberLogRecord['Type'],
  LogContent: Memo,
  CreateDate: timeText(at),
  MasterName: Operator
})

export const memberRecordsAnswers: Answers<MemberRecordsEndpoints> = {
  'Member/GetTodayMemberData': (_ask, visit) => {
    const { shop, at } = needs(visit, '概览查看')
    const day = today(shop, at)
    // A member without a creation time, or a coupon never used, has undefined here and is not
    // counted.
    const isToday = (time: Date | undefined) => time !== undefined && liesIn(time, day)
    const cards = members(shop).map(member => memberRecord(shop, member, at))
    // State 0 is what MemUnlock sets; cards in another state go into stateerrornum.
    const usable = cards.filter(({ State }) => State === 0)
    const recharged = recharges(shop, day)
    // a bill of another day that is corrected today takes nothing off
    const used = takings(shop, day).filter(({ way }) => way === 'hyje')
    // yemoney adds up all cards, whatever their state. Coupons are counted by two different shops:
    // those sent today by the shop that issued them, those used today by the shop where they were
    // used.
    const figures = {
      statenum: usable.length,
      stateerrornum: cards.length - usable.length,
      addmemcount: members(shop).filter(({ created }) => isToday(created)).length,
      yemoney: total(cards, ({ Money, GiftMoney }) => Money + GiftMoney),
      PayMoneys: total(recharged, ({ money }) => money),
      RealMoneys: total(recharged, ({ money, bonus }) => money + bonus),
      rechargecount: total(recharged, ({ count }) => count),
      paymoney: total(used, ({ money }) => money),
      paycount: total(used, ({ count }) => count),
      couponcount: total(members(shop), member => couponsOf(shop, member, at).length),
      zscouponcount: coupons(shop).filter(coupon => coupon.shop === shop && isToday(coupon.sent)).length,
      usecouponcount: coupons(shop).filter(({ usedIn, used: when }) => usedIn === shop && isToday(when)).length
    }
    const ds1 = levels(shop).map(({ Id, LevelName }) => ({
      LevelName,
      Column1: cards.filter(({ Level }) => Level === Id).length
    }))
    return done({ ds: [figures], ds1 })
  },
  'Log/GetRechargeLog': (ask, visit) => {
    const { shop } = needs(visit, '会员充值记录')
    // One choice goes by another text in the books: 积分兑换到余额 is looked up as 提现到余额. An empty choice
    // leaves kind empty, and the filter below then lets every kind through.
    const kind = { 会员充值增加余额: '会员充值增加余额', 积分兑换到余额: '提现到余额', '': '' }[ask.opertype]
    // also what was taken back since
    const found = cardMoves(shop)
      .filter(move => move.recharge && move.shop === shop)
      .filter(({ at }) => isFromTo(shop, at, ask.startdate, ask.enddate))
      .filter(({ ChangeInfo }) => !kind || ChangeInfo === kind)
      .filter(({ member }) => has([member.CardName, member.Mobile, member.CardID], ask.LogUser))
      .reverse()
    return done(
      pageOf(
        found.map(move => rechargeRecord(shop, move)),
        ask
      )
    )
  },
  'RechargeMoney/cancelRecharge': ({ Id, password }, visit) => {
    needs(visit, '取消充值')
    // Relies on refuse not returning, as nothing else keeps a wrong password from reaching
    // cancelRecharge. The push follows the cancellation, so none goes out when that throws.
    if (!isApprovalPassword(visit.shop, password)) refuse('授权密码错误')
    cancelRecharge(visit, Id)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Log/GetPayLog': (ask, visit) => {
    const { shop } = needs(visit, '余额使用记录')
    const days = daysOf(shop, { dt: ask.startdate, ed: ask.enddate })
    // Unlike the recharge log, this does not filter by move.shop; payRecord names the shop of each
    // move instead. opertype carries the search text here.
    const found = uses(shop)
      .filter(({ at }) => liesIn(at, days))
      .filter(({ member }) => has([member.CardName, member.Mobile], ask.opertype))
      .reverse()
    return done(pageOf(found.map(payRecord), ask))
  },
  'Report/Get_room_bill': (ask, visit) => {
    const { shop, at } = needs(visit, '消费记录查询')
    const days = daysOf(shop, ask)
    // The filters build on each other: bills that are not settled and bills without a member go
    // first, which is what makes member! and closed! hold further down. A level of 0 or none means
    // any level.
    const found = billsOf(shop)
      .map(bill => ({ bill, closed: bill.settled?.at, member: payerOf(shop, bill) }))
      .filter(({ closed }) => closed && liesIn(closed, days))
      .filter(({ member }) => member && has([member.CardName, member.Mobile, member.CardID], ask.vipname))
      .filter(({ bill, member }) => has([bill.billcode], ask.billno) && (!ask.level || member!.Level === ask.level))
      .sort(latestFirst(({ closed }) => closed!))
    // Pages before building the rows, so that detailedBill runs just for the bills on the page
    // asked for.
    const { rows, recordcount } = pageOf(found, ask)
    // The result is itself a JSON text, so the caller has to parse it once more.
    return done(JSON.stringify({ bills: rows.map(({ bill }) => consumedBill(shop, bill, at)), recordcount }))
  },
  'MemLog/GetMemLog_List': (ask, visit) => {
    const { shop } = needs(visit, '会员操作记录')
    // Without a chosen type the list is limited to memberOperations, because the shop's log can
    // hold other operations too.
    const found = operations(shop)
      .filter(({ Type }) => (ask.type ? Type === ask.type : isMemberOperation(Type)))
      .filter(({ at }) => isFromTo(shop, at, ask.startdate, ask.enddate))
      .filter(({ Mem, Telphone, CardID }) => has([Mem, Telphone, CardID], ask.key))
      .reverse()
    return done(pageOf(found.map(logRecord), ask))
  }
}
