import { payType, payTypes, type MemberRecharge, type PayTypeCode, type RechargeSlip } from '../../../contract'
import { timeText } from '../clock'
import { keptTogether, nextId, staffName, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { billsOf } from './bills'
import { cents } from './fees'
import { levelById } from './levels'
import { log } from './log'
import { giveFor, takeGiftsBack } from './marketing'
import { aboutMember, levelOf, memberOf, type Member } from './members'
import { standing } from './payments'
import { pointsRules } from './points'
import { shopSettings } from './settings'
import { sum, total } from './sums'

/** Why points changed, as the codes of their records. */
const pointTypes = {
  byHand: 1,
  recharged: 2,
  earned: 3,
  spent: 4,
  undone: 5,
  returned: 6,
  exchanged: 7
} as const

/** Money that came in or was paid out for a card, by payment type. */
type Paid = Partial<Record<PayTypeCode, number>>

interface Sums {
  money: number
  gift: number
  points: number
}

/** One change of a card's money, gift money and points; what went is below 0. */
export interface CardMove extends Sums {
  Id: number
  at: Date
  shop: Shop
  /** Staff name. */
  by: string
  member: Member
  before: Sums
  ChangeInfo: string
  /** See `pointTypes`; 0 where no points changed. */
  PointType: number
  /** 0 for none. */
  billId: number
  paid: Paid
  /** Also points that became balance. */
  recharge?: {
    BillCode: string
    /** What the shop gave on top. */
    bonus: number
    Remark: string
    isCancelled: boolean
    /** The level before and after, where the member has moved up by it. */
    raised?: [from: number, to: number]
  }
  /** The recharge that this one takes back. */
  cancels?: CardMove
}

/** Every change of every card, oldest first. */
export const cardMoves = keptTogether((): CardMove[] => [])

interface Change extends Partial<Sums> {
  ChangeInfo: string
  PointType?: number
  billId?: number
  paid?: Paid
  recharge?: CardMove['recharge']
  cancels?: CardMove
  by?: string
}

type Open = { -readonly [Key in keyof Member]: Member[Key] }

/** The only way to another balance: no card changes without its record, and none falls below 0. */
function change({ shop, operator, at }: Deed, member: Member, { money = 0, gift = 0, points = 0, ...why }: Change) {
  const before = { money: member.Money, gift: member.GiftMoney, points: member.Point }
  const after = { Money: cents(before.money + money), GiftMoney: cents(before.gift + gift) }
  if (member.isDeleted) refuse('会员已删除')
  const Point = cents(before.points + points)
  if (after.Money < 0 || after.GiftMoney < 0) refuse('会员余额不足')
  if (Point < 0) refuse('会员积分不够')
  Object.assign(member as Open, { ...after, Point })
  const record: CardMove = {
    Id: nextId(),
    at,
    shop,
    by: operator.MasterName,
    member,
    money: cents(money),
    gift: cents(gift),
    points: cents(points),
    before,
    PointType: 0,
    billId: 0,
    paid: {},
    ...why
  }
  cardMoves(shop).push(record)
  return record
}

const countPoints = (member: Member, earned: number, spent = 0) =>
  Object.assign(member as Open, {
    TotalPoint: cents(member.TotalPoint + earned),
    TotalRefPoint: cents(member.TotalRefPoint + spent)
  })

/** What a card brought along from the books before these. */
export function openCard(deed: Deed, member: Member, has: Partial<Sums> & { earned?: number }) {
  change(deed, member, { ...has, ChangeInfo: '期初余额' })
  countPoints(member, has.earned ?? has.points ?? 0)
}

/** Takes in money for a card, with the gift and the points that it earns. The gift has an account of its own in most shops. */
export function recharge(deed: Deed, { payLog, StaffID }: MemberRecharge) {
  const member = memberOf(deed.shop, payLog.MemID) ?? refuse('会员不存在')
  const paid = Object.fromEntries(
    payTypes.flatMap(({ code }) => {
      const field = payType(code).recharge
      return field ? [[code, cents(Number(payLog[field] ?? 0))]] : []
    })
  ) as Paid
  const money = sum(Object.values(paid))
  const bonus = cents(Number(payLog.SongMoney) || 0)
  const points = cents(Number(payLog.SongPoint) || 0)
  if (money !== cents(payLog.PayMoney)) refuse('充值金额与付款不符')
  if (Object.values(paid).some(part => part < 0) || bonus < 0 || points < 0 || money + bonus <= 0)
    refuse('请输入充值金额')
  const hasGifts = shopSettings(deed.shop).Isgiftmember
  const made = change(deed, member, {
    money: hasGifts ? money : cents(money + bonus),
    gift: hasGifts ? bonus : 0,
    points,
    ChangeInfo: '会员充值增加余额',
    PointType: points ? pointTypes.recharged : 0,
    paid,
    recharge: { BillCode: `CZ${nextId()}`, bonus, Remark: payLog.Remark ?? '', isCancelled: false },
    by: staffName(StaffID) || deed.operator.MasterName
  })
  countPoints(member, points)
  const { Level } = member
  moveUp(deed, member)
  if (member.Level !== Level) made.recharge!.raised = [Level, member.Level]
  giveFor(deed, 8, member, made.Id, amount => money >= amount)
  return made
}

const rechargedBy = (shop: Shop, member: Member) =>
  cardMoves(shop)
    .filter(move => move.member === member && move.recharge && !move.recharge.isCancelled)
    .flatMap(({ paid }) => Object.values(paid))

/** Free orders, hung bills and coupons are no consumption that was paid. */
const consumedBy = (shop: Shop, { Id }: Member) =>
  shop.company.shops
    .flatMap(billsOf)
    .filter(({ memberId, settled }) => settled && memberId === Id)
    .flatMap(standing)
    .map(({ type, money }) => ([6, 7, 9].includes(type) ? 0 : money))

/** Moves a member to the next level, where the plan of the own one is fulfilled. */
export function moveUp(deed: Deed, member: Member) {
  const { UpLevelType, UpLevelNum, UpLevelID } = levelOf(deed.shop, member)
  const next = UpLevelType ? levelById(deed.shop, UpLevelID) : undefined
  if (!next) return
  const amounts =
    UpLevelType === 1
      ? [member.Point]
      : UpLevelType === 2
        ? rechargedBy(deed.shop, member)
        : consumedBy(deed.shop, member)
  if (sum(amounts) < UpLevelNum) return
  member.Level = next.Id
  log(deed, '修改会员', { ...aboutMember(member), Memo: `会员等级升为${next.LevelName}` })
}

/** Back to the level before, unless the member has got another one since. */
function moveBack(deed: Deed, member: Member, [from, to]: [from: number, to: number]) {
  const before = levelById(deed.shop, from)
  if (!before || member.Level !== to) return
  member.Level = from
  log(deed, '修改会员', { ...aboutMember(member), Memo: `会员等级恢复为${before.LevelName}` })
}

/** Takes a recharge or an exchange back: each part from its own account, as long as it is still there. */
export function cancelRecharge(deed: Deed, id: number) {
  const made = cardMoves(deed.shop).find(({ Id }) => Id === Number(id))
  if (!made?.recharge || made.recharge.isCancelled) return refuse('充值记录已取消')
  const { member, money, gift, points, paid } = made
  if (made.shop !== deed.shop) return refuse(`请在${made.shop.name}取消这笔充值`)
  const back = Object.fromEntries(Object.entries(paid).map(([type, part]) => [type, -part])) as Paid
  const PointType = points ? pointTypes.undone : 0
  const taken = { money: -money, gift: -gift, points: -points, paid: back, cancels: made }
  change(deed, member, { ...taken, ChangeInfo: '取消充值', PointType })
  countPoints(member, -Math.max(0, points))
  takeGiftsBack(deed, 8, made.Id)
  if (made.recharge.raised) moveBack(deed, member, made.recharge.raised)
  made.recharge.isCancelled = true
}

/** A recharge as it is printed; its balances are those of both accounts. */
export function rechargeSlip(shop: Shop, { at, member, before, money, gift, recharge }: CardMove): RechargeSlip {
  const { BillCode, bonus, Remark } = recharge!
  const [StartMoney, ChangeMoney] = [cents(before.money + before.gift), cents(money + gift)]
  const { CardID, CardName, Mobile } = member
  return {
    BillCode,
    CreateTime: timeText(at),
    CardID,
    CardName,
    LevelName: levelOf(shop, member).LevelName,
    Mobile,
    StartMoney,
    ChangeMoney,
    SongMoney: bonus,
    EndMoney: cents(StartMoney + ChangeMoney),
    Remark
  }
}

const stopped = ['', '会员卡已停用，不能付款', '会员卡已挂失，不能付款']

/** Pays a bill from a card, with its money, its gift money and its points. */
export function payByCard(deed: Deed, member: Member, { money, gift, points }: Sums, billId: number) {
  if (!money && !gift && !points) return
  if (member.State) refuse(stopped[member.State]!)
  const PointType = points ? pointTypes.spent : 0
  change(deed, member, { money: -money, gift: -gift, points: -points, ChangeInfo: '消费使用余额', PointType, billId })
  countPoints(member, 0, points)
}

export function earnPoints(deed: Deed, member: Member, points: number, billId: number) {
  if (!points) return
  change(deed, member, { points, ChangeInfo: '消费获得积分', PointType: pointTypes.earned, billId })
  countPoints(member, points)
}

/** Gives back what a checkout took from a card, and takes back the points that it brought. */
export function undoOnCard(deed: Deed, billId: number) {
  const all = cardMoves(deed.shop).filter(move => move.billId === billId && move.shop === deed.shop)
  const made = all.slice(all.findLastIndex(({ PointType }) => PointType === pointTypes.undone) + 1)
  const sumOf = (part: keyof Sums, moves = made) => total(moves, move => move[part])
  const [money, gift, points] = [-sumOf('money'), -sumOf('gift'), -sumOf('points')]
  if (!made[0]) return
  const { member } = made[0]
  change(deed, member, { money, gift, points, ChangeInfo: '反结账退回', PointType: pointTypes.undone, billId })
  const of = (type: number) => made.filter(({ PointType }) => PointType === type)
  countPoints(member, -sumOf('points', of(pointTypes.earned)), sumOf('points', of(pointTypes.spent)))
}

/** Takes back the points that returned goods have brought, as far as they are still there. */
export function takePointsBack(deed: Deed, member: Member, most: number, billId: number) {
  const kept = cardMoves(deed.shop)
    .filter(move => move.billId === billId && move.shop === deed.shop)
    .filter(({ PointType }) => PointType === pointTypes.earned || PointType === pointTypes.returned)
    .reduce((sum, { points }) => sum + points, 0)
  const points = Math.min(most, kept, member.Point)
  if (points <= 0 || member.isDeleted) return
  change(deed, member, { points: -points, ChangeInfo: '退货扣除积分', PointType: pointTypes.returned, billId })
  countPoints(member, -points)
}

/** Puts the money of returned goods on the card. */
export const refundToCard = (deed: Deed, member: Member, money: number, billId: number) =>
  change(deed, member, { money, ChangeInfo: '退货退回余额', billId })

/** Pays out money of a card. The gift money is only taken off. */
export function payOut(deed: Deed, member: Member, money: number, way: keyof Paid | 'gift') {
  if (!(money > 0)) refuse('请输入退款金额')
  const ChangeInfo = way === 'gift' ? '赠送余额退款' : '余额退款'
  change(
    deed,
    member,
    way === 'gift' ? { gift: -money, ChangeInfo } : { money: -money, ChangeInfo, paid: { [way]: -money } }
  )
  log(deed, '退款', { ...aboutMember(member), Total: money, Memo: `${ChangeInfo}${money}元` })
}

/** Gives points by hand, or takes them with a number below 0. */
export function setPoints(deed: Deed, member: Member, points: number) {
  if (!points) refuse('积分必须大于0')
  const Type = points > 0 ? '手动赠送积分' : '手动扣除积分'
  change(deed, member, { points, ChangeInfo: Type, PointType: pointTypes.byHand })
  countPoints(member, Math.max(0, points))
  moveUp(deed, member)
  log(deed, Type, { ...aboutMember(member), Memo: `${Type}${Math.abs(points)}分` })
}

/** Turns points into balance. */
export function exchangePoints(deed: Deed, member: Member, points: number) {
  const { CashPercent } = pointsRules(deed.shop)
  if (!(points > 0)) refuse('要兑换的积分必须大于0')
  if (!Number(CashPercent)) refuse('积分兑换未启用')
  const money = cents(points / Number(CashPercent))
  change(deed, member, {
    money,
    points: -points,
    ChangeInfo: '提现到余额',
    PointType: pointTypes.exchanged,
    recharge: { BillCode: `DH${nextId()}`, bonus: 0, Remark: '', isCancelled: false }
  })
}
