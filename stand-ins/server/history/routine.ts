/*
 * Carries out the daily work of a shop through its books: filling and counting shelves, topping up
 * and tending cards, entering cash, ending a shift. The functions take a deed, which holds the
 * shop, the operator and the time, and hand it on to the books that make the change. What happens
 * hangs on a running number and on the present state, not on chance, so the same number over the
 * same state asks for the same work.
 */
import type { HandoverRecord, PayTypeCode } from '../../../contract'
import { payType } from '../../../contract'
import { exchangePoints, payOut, recharge, setPoints } from '../books/cards'
import { enterCash } from '../books/cashbook'
import { giveCoupon } from '../books/coupons'
import { cents } from '../books/fees'
import { figures, handOver, shifts } from '../books/handovers'
import { log } from '../books/log'
import { levelOf, memberOf } from '../books/members'
import { addToCount, bookCount, openCount } from '../books/counting'
import { deliver, stockroom, takeOut } from '../books/stock'
import { timeText } from '../clock'
import { company, staffName } from '../company'
import type { Deed } from '../visit'

/** What is done beside the guests: shelves, cards, handovers. */

/** Suppliers look after their goods themselves. */
const counted = ({ shop }: Deed) => stockroom(shop).goods.filter(({ isKcjs, Ishare }) => isKcjs && !Ishare)

/** Fills the shelves up to so many of each. */
export function fillShelves(deed: Deed, upTo: (goodsId: number) => number, memo: string) {
  // Goods above their mark are not taken out here but given back with positive quantities, so that
  // the caller decides where they go. With a mark of 60, a stock of 52 brings a delivery of 8, and
  // a stock of 63 gives back 3.
  const wanted = counted(deed).map(({ Id, StockNum }) => ({ goods_id: Id, quantity: upTo(Id) - StockNum }))
  const more = wanted.filter(({ quantity }) => quantity > 0)
  const less = wanted.filter(({ quantity }) => quantity < 0)
  if (more.length) deliver(deed, more, memo)
  return less.map(({ goods_id, quantity }) => ({ goods_id, quantity: -quantity }))
}

/** A piece is missing here and there, and another one turns up. */
export function countShelves(deed: Deed, number: number) {
  const { BillCode } = openCount(deed)
  const found = counted(deed).map(({ Id: goods }) => {
    const { Id, stock } = addToCount(deed, BillCode, goods)
    // The sum of goods id and number decides: 7 is one piece short, 14 is one over, 8 is as
    // booked. An empty shelf is never counted below 0.
    return { Id, stock, counted: Math.max(0, stock + ((goods + number) % 7 ? 0 : (goods + number) % 2 ? -1 : 1)) }
  })
  bookCount(deed, BillCode, found, '每周盘点')
}

export function tryTea(deed: Deed, number: number) {
  // Needs at least seven counted goods, as the remainder runs from 0 to 6. The last piece of a
  // kind is left on the shelf.
  const { Id, StockNum } = counted(deed)[number % 7]!
  if (StockNum > 1) takeOut(deed, [{ goods_id: Id, quantity: 1 }], '员工试茶')
}

/** Puts money on a card, with what its level gives on top. */
export function topUpCard(deed: Deed, memberId: number, money: number, type: PayTypeCode) {
  const { shop, operator } = deed
  const member = memberOf(shop, memberId)!
  const { SaleMoney, SongMoney, isRec, RechargePointInfo } = levelOf(shop, member)
  // Read as a threshold and a percentage: with '100|10', paying in 200 gives 20 points if `isRec`
  // is set, and paying in 99 gives none.
  const [from, percent] = RechargePointInfo.split('|').map(Number) as [number, number]
  // With a SaleMoney of 500 and a SongMoney of 10, paying in 500 gives 50 on top and a RealMoney
  // of 550; 499 gives nothing.
  const bonus = money >= SaleMoney ? cents((money * SongMoney) / 100) : 0
  recharge(deed, {
    payLog: {
      MemID: memberId,
      CardID: member.CardID,
      CardName: member.CardName,
      PayMoney: money,
      RealMoney: money + bonus,
      PrivilegeName: '',
      PrivilegeInfo: '',
      [payType(type).recharge!]: money,
      SongMoney: bonus,
      SongPoint: isRec && money >= from ? cents((money * percent) / 100) : 0
    },
    isPrint: true,
    StaffID: operator.Id
  })
}

/** What the shop pays and takes in beside its bills; by the numbers of the cash book's types. */
export function keepBook(deed: Deed, number: number) {
  // The first match wins: 39 fits both this test and the one for Type 4, and is entered as Type
  // 12. Numbers that fit no test cost 45 to 104, such as 50 for number 5.
  if (number % 7 === 4) enterCash(deed, { Type: 12, Money: 36, PayWay: '现金', Memo: '纸箱' })
  else if (number % 14 === 6) enterCash(deed, { Type: 11, Money: 600, PayWay: '微信', Memo: '茶会包场' })
  else if (number % 10 === 9) enterCash(deed, { Type: 4, Money: 180, Memo: '空调清洗' })
  else enterCash(deed, { Type: 1, Money: 45 + ((number * 13) % 60), Memo: '鲜花水果' })
}

/** One matter of a member's card each day, in turn. */
export function tendCard(deed: Deed, memberId: number, number: number) {
  const member = memberOf(deed.shop, memberId)!
  switch (number % 5) {
    case 0:
      return giveCoupon(deed, member, 5)
    case 1:
      return member.Point >= 1000 ? exchangePoints(deed, member, 1000) : setPoints(deed, member, 100)
    case 2:
      // A card with less than 100 on it has no matter that day.
      return member.Money >= 100 ? payOut(deed, member, 100, 0) : undefined
    case 3:
      return giveCoupon(deed, member, 1)
    default:
      return setPoints(deed, member, member.Point >= 50 ? -50 : 50)
  }
}

/** Counts the till and hands the shift to the next one; `keeps` stays in the till. */
export function endShift(deed: Deed, nextStaff: number, keeps: number) {
  const { shop, at } = deed
  const { from, LiucunMoney } = shifts(shop).running
  const { xj, czxj, yye, yckje, mdje, xzje, gdje, hyczsr, mdsr, mdzc } = figures(shop)
  // `ShangjiaoMoney` is `xj`, `czxj` and the old `LiucunMoney` less `keeps`: 800 + 200 + 300 - 500
  // hands up 800. If more is to stay than is there, it is 0 rather than negative.
  const record: HandoverRecord = {
    JBName: staffName(nextStaff),
    StartTime: timeText(from),
    JBTime: timeText(at),
    StaffName: '',
    FreeMoney: mdje,
    DestoryMoney: xzje,
    GuadanMoney: gdje,
    TotalMoney: cents((yye ?? 0) + yckje),
    oldLiucunMoney: LiucunMoney,
    LiucunMoney: keeps,
    YudingMoney: 0,
    Backgood: 0,
    SaleMoney: 0,
    RechargeMoney: hyczsr,
    ShangjiaoMoney: Math.max(0, cents(xj + czxj + LiucunMoney - keeps)),
    Memo: '',
    Isprint: false,
    Mdsr: mdsr,
    Mdzc: mdzc
  }
  handOver(deed, record)
  // The logout is written under the operator who leaves, the login under `nextStaff`, who must be
  // in the company's staff list.
  log(deed, '登出')
  const Device = at.getDate() % 5 ? 'pc' : 'phone'
  log({ ...deed, operator: company.staff.find(({ Id }) => Id === nextStaff)! }, '登录', { Device })
}
