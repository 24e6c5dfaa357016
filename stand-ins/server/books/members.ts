import type { MemberRegisterForm, MemberVerifyType } from '../../../contract'
import { dayText, timeDigits } from '../clock'
import { keptTogether, nextId, staffName, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { levelById, levels, termEnd } from './levels'
import { log } from './log'
import { notify } from './notices'

/** A member with the card. Its money and points are changed by `cards.ts` alone. */
export interface Member {
  Id: number
  CardID: string
  CardName: string
  Mobile: string
  Sex: 0 | 1
  BirthdayYear: number
  BirthdayMonth: number
  BirthdayDay: number
  Level: number
  /** 0 usable, 1 stopped, 2 reported lost; that a card has expired its date tells. */
  State: 0 | 1 | 2
  YzType: MemberVerifyType
  password: string
  /** The last day, as the number YYYYMMDD; 0 for none. */
  PassDate: number
  Reminderdays: number
  /** Joined by "#and#". */
  MemberTag: string
  Address: string
  Remark: string
  /** Who looks after the card. */
  Staff: number
  /** Its records stay, and name it still. */
  isDeleted?: true
  created: Date
  readonly Money: number
  readonly GiftMoney: number
  readonly Point: number
  /** Points earned in all, and those of them that paid bills. */
  readonly TotalPoint: number
  readonly TotalRefPoint: number
}

const everybody = keptTogether((): Member[] => [])
/** The members of a company; every shop of it knows them. */
export const members = (shop: Shop) => everybody(shop).filter(({ isDeleted }) => !isDeleted)
/** Also one who was deleted, for the records of then. */
export const memberOf = (shop: Shop, id: number) => everybody(shop).find(member => member.Id === Number(id))
export const levelOf = (shop: Shop, { Level }: Pick<Member, 'Level'>) => levelById(shop, Level) ?? levels(shop)[0]!

export type NewCard = Partial<Omit<Member, 'Money' | 'GiftMoney' | 'Point' | 'TotalPoint' | 'TotalRefPoint'>> &
  Pick<Member, 'CardName' | 'Mobile' | 'Level'>

/** `brings` tells the log what a card has from the books before these. */
export function register(deed: Deed, card: NewCard, brings = ''): Member {
  if (members(deed.shop).some(({ Mobile }) => Mobile === card.Mobile)) refuse('手机号已注册')
  const Id = card.Id ?? nextId()
  const member: Member = {
    Id,
    CardID: String(8800 + Id),
    Sex: 0,
    BirthdayYear: 0,
    BirthdayMonth: 0,
    BirthdayDay: 0,
    State: 0,
    YzType: 0,
    password: '123456',
    PassDate: 0,
    Reminderdays: 0,
    MemberTag: '',
    Address: '',
    Remark: '',
    Staff: deed.operator.Id,
    created: deed.at,
    ...card,
    Money: 0,
    GiftMoney: 0,
    Point: 0,
    TotalPoint: 0,
    TotalRefPoint: 0
  }
  member.PassDate ||= termEnd(levelOf(deed.shop, member), deed.at)
  everybody(deed.shop).push(member)
  log(deed, '新增会员', { ...aboutMember(member), Memo: `新增会员${member.CardName}${brings}` })
  notify(deed, 9, `新会员${member.CardName}（${member.Mobile}）加入`)
  return member
}

/** What a form says of a card. Its money and points are no matter of forms. */
export function typedCard(form: MemberRegisterForm) {
  return {
    CardName: form.CardName,
    Mobile: form.Mobile,
    CardID: String(form.CardID),
    Level: Number(form.Level),
    Sex: form.Sex,
    BirthdayYear: form.Birthday_Year,
    BirthdayMonth: form.Birthday_Month,
    BirthdayDay: form.Birthday_Day,
    PassDate: Number(form.PassDate.replace(/-/g, '')) || 0,
    Reminderdays: Number(form.Reminderdays) || 0,
    MemberTag: form.MemberTag ?? '',
    Address: form.Address,
    Remark: form.Remark,
    Staff: Number(form.StaffID),
    YzType: form.YzType
  }
}

const fieldNames: Partial<Record<keyof Member, string>> = {
  CardName: '姓名',
  Mobile: '手机号',
  Level: '会员等级',
  Sex: '性别',
  BirthdayYear: '生日',
  BirthdayMonth: '生日',
  BirthdayDay: '生日',
  PassDate: '过期时间',
  Reminderdays: '提醒时间',
  MemberTag: '标签',
  Address: '联系地址',
  Remark: '备注',
  Staff: '操作员工',
  YzType: '验证方式'
}

export function editMember(deed: Deed, member: Member, card: ReturnType<typeof typedCard>, password?: string) {
  if (members(deed.shop).some(other => other !== member && other.Mobile === card.Mobile)) refuse('手机号已注册')
  const changed = (Object.keys(card) as (keyof typeof card)[]).filter(field => card[field] !== member[field])
  Object.assign(member, card)
  const names = new Set(changed.map(field => fieldNames[field]))
  if (names.size) log(deed, '修改会员', { ...aboutMember(member), Memo: `修改${[...names].join('、')}` })
  if (password === undefined) return
  member.password = password
  log(deed, '会员密码变更', { ...aboutMember(member), Memo: '修改会员卡密码' })
}

export function deleteMember(deed: Deed, member: Member) {
  if (member.Money || member.GiftMoney) refuse('会员卡还有余额，请先退款')
  member.isDeleted = true
  const about = { ...aboutMember(member), BillCode: member.CardID, RoomName: deed.shop.name }
  log(deed, '删除会员', { ...about, Memo: `删除会员${member.CardName}` })
}

export function deleteLevel({ shop }: Deed, id: number) {
  if (members(shop).some(({ Level }) => Level === id)) refuse('该等级还有会员，不能删除')
  const at = levels(shop).findIndex(({ Id }) => Id === id)
  if (at < 0) refuse('会员等级不存在')
  levels(shop).splice(at, 1)
  for (const level of levels(shop))
    if (level.UpLevelID === id) Object.assign(level, { UpLevelType: 0, UpLevelID: 0, UpLevelName: '' })
}

const stateNames = ['启用', '停用', '挂失']
/** Lets a card be used again, stops it, or notes that it was lost. False when nothing had to change. */
export function setCardState(deed: Deed, member: Member, State: Member['State']) {
  if (member.State === State) return false
  member.State = State
  log(deed, '会员状态变更', { ...aboutMember(member), Memo: `会员卡${stateNames[State]}` })
  return true
}

export const aboutMember = ({ CardName, Mobile, CardID }: Pick<Member, 'CardName' | 'Mobile' | 'CardID'>) => ({
  Mem: CardName,
  Telphone: Mobile,
  CardID
})

const hasExpired = ({ PassDate }: Member, at: Date) =>
  PassDate > 0 && PassDate < Number(dayText(at).replaceAll('-', ''))

/** The card as the wire shows it, with the rules of its level. */
export function memberRecord(shop: Shop, member: Member, at: Date) {
  const { password: _password, isDeleted: _isDeleted, created, ...card } = member
  const { Id: _id, isDefault: _isDefault, ...rules } = levelOf(shop, card)
  return {
    ...rules,
    ...card,
    State: card.State || (hasExpired(member, at) ? (3 as const) : (0 as const)),
    CreateTime: timeDigits(created),
    MasterName: staffName(card.Staff),
    BirthdayType: 1,
    IdentityCode: '',
    Email: '',
    Avatar: '',
    Referer: 0
  }
}
