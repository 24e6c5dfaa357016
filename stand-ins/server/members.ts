/*
 * Keeps the member cards and answers the calls that search, register, recharge and check them. The
 * cards are shared by all shops of the company, while the recharge slips are filed by shop.
 * Answers change the card objects in place, so a recharge shows in the next lookup from whichever
 * shop. What goes out as a member passes through `record`, which takes off the password and the
 * coupons; the coupons have answers of their own.
 */
import type {
  IssuedCoupon,
  MemberLevel,
  MemberRecharge,
  MemberRecord,
  MembersEndpoints,
  RechargeSlip
} from '../../contract'
import type { Answers } from './answers'
import { dayText, minutesLater, now, timeText } from './clock'
import { company, kept, nextId, type Shop } from './company'
import { cents } from './fees'
import { done, refuse, type Visit } from './visit'

export interface Member extends MemberRecord {
  password: string
  coupons: IssuedCoupon[]
}

/**
 * The discount flag follows from the rate: 0.95 gives 1, while a rate of 1 gives 0. Fields in
 * `more` come last and win over the defaults.
 */
const level = (
  Id: number,
  LevelName: string,
  DiscountPercent: number,
  more: Partial<MemberLevel> = {}
): MemberLevel => ({
  Id,
  LevelName,
  IsValueCard: 1,
  SaleMoney: 500,
  SongMoney: 10,
  IsDiscountCard: DiscountPercent < 1 ? 1 : 0,
  DiscountPercent,
  IsPointCard: 1,
  isRec: 1,
  RechargePointInfo: '200|5',
  ...more
})

export const levels = [
  level(1, '清茶会员', 0.95),
  level(2, '雅茶会员', 0.9),
  level(3, '岚山贵宾', 0.85, { SongMoney: 15 }),
  level(4, '体验卡', 1, { IsValueCard: 0, isRec: 0 })
]

/**
 * With ValidityType 1 the end date is not looked at when the coupon is checked, so the dates can
 * stay empty.
 */
function voucher(name: string, value: number, from: number): IssuedCoupon {
  const Id = nextId()
  return {
    Id,
    BatchCode: `Q${Id}`,
    CouponName: name,
    CouponType: 1,
    CouponValue: value,
    DownMoney: from,
    ValidityType: 1,
    BeginTime: '',
    ListEndTime: ''
  }
}

/**
 * Copies the terms of the level onto the card, so a later change to the level does not reach cards
 * already made. The level must be one of `levels`, otherwise reading its fields throws. The card
 * number is 8800 plus the id, 8801 for id 1, unless `more` brings its own.
 */
function member(Id: number, CardName: string, Mobile: string, levelId: number, more: Partial<Member> = {}): Member {
  const of = levels.find(each => each.Id === levelId)!
  return {
    Id,
    CardID: String(8800 + Id),
    CardName,
    Mobile,
    Level: of.Id,
    LevelName: of.LevelName,
    Money: 0,
    GiftMoney: 0,
    Point: 0,
    TotalPoint: 0,
    TotalRefPoint: 0,
    IsDiscountCard: of.IsDiscountCard,
    DiscountPercent: of.DiscountPercent,
    servicePercent: of.Id === 3 ? 0.5 : 0,
    roomPercent: of.Id >= 2 && of.Id <= 3 ? 0.8 : 0,
    IsValueCard: of.IsValueCard,
    IsPointCard: of.IsPointCard,
    YzType: 0,
    PassDate: 0,
    password: '123456',
    coupons: [],
    ...more
  }
}

/** The members of a company; every shop of it knows them. */
const books = kept(() => [
  member(1, '王清和', '13900000001', 2, {
    Money: 860,
    GiftMoney: 100,
    Point: 5200,
    TotalPoint: 8200,
    coupons: [
      voucher('新年茶礼券', 30, 100),
      { ...voucher('全场折扣券', 0, 0), CouponType: 2, CouponValue: '0.8,0.9,1' },
      voucher('满千立减', 200, 1000)
    ]
  }),
  member(2, '李明月', '13900000002', 3, { Money: 3200, GiftMoney: 300, Point: 12000, YzType: 1 }),
  member(3, '赵松', '13900000003', 1, { Money: 20, Point: 300 }),
  member(4, '钱多多', '13900000004', 4, { Point: 80 }),
  member(5, '孙过期', '13900000005', 1, { Money: 66, PassDate: 20200101 })
])
/**
 * The first shop's book serves for every shop, whichever is passed; using the shop itself would
 * give each one separate cards.
 */
export const members = (_shop: Shop) => books(company.shops[0])

/**
 * The id may come as text from a form, hence the conversion before the strict comparison.
 */
export const memberOf = (shop: Shop, id: number) => members(shop).find(member => member.Id === Number(id))

/** Points that the last recharges and payments changed are kept on the card itself. */
export const pointsRules = {
  CashNum: 100,
  IsCashPercent: 1,
  CashPercentNum: 20,
  CashMaxPercent: 5000,
  CashMaxNum: 0,
  RefPoint: 0
}

const record = ({ password: _password, coupons: _coupons, ...shown }: Member): MemberRecord => shown

const recharges = kept(() => [] as (RechargeSlip & { staffId: number; paid: MemberRecharge['payLog'] })[])
export const rechargesOf = recharges

/**
 * Checks everything before it touches the card, so a rejected recharge leaves no trace. Paid money
 * and bonus both go into Money: a card with 20 that gets 100 in cash, 50 by PayWx and a bonus of
 * 10 ends at 180. An unknown member is refused, whereas wrong sums are answered with status 0 and
 * a message.
 */
function recharge({ payLog, StaffID }: MemberRecharge, { shop }: Visit) {
  const card = memberOf(shop, payLog.MemID) ?? refuse('会员不存在')
  const parts = [payLog.PayCash, payLog.PayUnion, payLog.PayWx, payLog.PayZfb, payLog.PayOther]
  // Ways of payment that were left out count as 0.
  const paid = cents(parts.reduce<number>((sum, part) => sum + Number(part ?? 0), 0))
  if (paid !== cents(payLog.PayMoney)) return done({ status: 0 as const, msg: '充值金额与付款不符' })
  // Must be read before the money is added, since the slip shows the balance on both sides: 20, a
  // change of 160, then 180.
  const StartMoney = card.Money
  const bonus = cents(Number(payLog.SongMoney) || 0)
  // A bonus without payment passes, for only the two together must be above zero; neither may be
  // negative.
  if (paid < 0 || bonus < 0 || paid + bonus <= 0) return done({ status: 0 as const, msg: '请输入充值金额' })
  card.Money = cents(card.Money + paid + bonus)
  // Points that are missing or not a number count as 0.
  const points = Number(payLog.SongPoint) || 0
  card.Point = cents(card.Point + points)
  card.TotalPoint = cents(card.TotalPoint + points)
  const slip: RechargeSlip = {
    BillCode: `CZ${nextId()}`,
    CreateTime: timeText(now()),
    CardID: card.CardID,
    CardName: card.CardName,
    LevelName: card.LevelName,
    Mobile: card.Mobile,
    StartMoney,
    ChangeMoney: cents(paid + bonus),
    SongMoney: bonus,
    EndMoney: card.Money,
    Remark: payLog.Remark ?? ''
  }
  recharges(shop).push({ ...slip, staffId: StaffID, paid: payLog })
  return done({ status: 1 as const, data: [slip] })
}

export const memberAnswers: Answers<MembersEndpoints> = {
  'Member/GetSearchMemList': ({ key }, { shop }) => {
    // The key may stand anywhere in the name, phone or card number. An empty key is part of every
    // text and so finds all members.
    const rows = members(shop)
      .filter(({ CardName, Mobile, CardID }) => [CardName, Mobile, CardID].some(text => text.includes(key.trim())))
      .map(({ Id, CardID, CardName, Mobile }) => ({ Id, CardID, CardName, Mobile }))
    return done({ rows, total: rows.length })
  },
  'Member/GetSearchMemListForOne': ({ id }, { shop }) => {
    const card = memberOf(shop, id)
    return card ? done([record(card)]) : refuse('会员不存在')
  },
  'Member/GetMemCardById': ({ id }, { shop }) =>
    done(
      members(shop)
        .filter(card => card.Id === Number(id))
        .map(record)
    ),
  'Member/SaveMemRegister': (form, { shop }) => {
    // A phone number belongs to one card only; a second registration gets status 0 and creates
    // nothing.
    if (members(shop).some(card => card.Mobile === form.Mobile))
      return done({ status: 0 as const, msg: '手机号已注册' })
    // The expiry day becomes a number without its dashes, 2030-01-31 turning into 20300131, and an
    // empty one becomes 0.
    const card = member(nextId(), form.CardName, form.Mobile, Number(form.Level), {
      CardID: String(form.CardID),
      YzType: form.YzType,
      password: form.PassWord,
      PassDate: Number(form.PassDate.replace(/-/g, '')) || 0
    })
    members(shop).push(card)
    return done({ status: 1 as const, data: [record(card)] })
  },
  'MemLevel/LevelSelectList': () => done(levels.map(({ Id, LevelName }) => ({ Id, LevelName }))),
  'MemLevel/GetMemLevelModel': ({ id }) => done({ data: levels.find(level => level.Id === Number(id)) ?? null }),
  'RechargeMoney/SaveRechargeMoney': recharge,
  'Tea/ScanMoneySaveRechargeMoney': recharge,

  'Coupon/GetUserCouponListById': ({ MemID }, { shop }) => done({ ds: memberOf(shop, MemID)?.coupons ?? [] }),
  'SystemSetup/getUserCashSys': () => done(pointsRules),
  'Coupon/FormTable': ({ BillCode, CardId }, { shop }) => {
    // Here the card is found by its card number, not by the member's id as in the other answers.
    const card = members(shop).find(card => card.CardID === CardId)
    const coupon = card?.coupons.find(coupon => coupon.BatchCode === BillCode)
    if (!coupon) return done({ rows: null, obj: '优惠券不存在' })
    // The days are compared as text, so both must be written alike. A coupon whose last day is
    // today still counts.
    const ended = coupon.ValidityType !== 1 && coupon.ListEndTime < dayText(minutesLater(now(), 0))
    return done(ended ? { rows: [], obj: '优惠券已过期' } : { rows: [coupon], obj: '' })
  }
}
