import type { MemberCard, MemberLevel, MemberRegisterForm, MemberVerifyType, StaffRecord } from '../../../contract'
import { shortDate, twoDigits } from '../../core/dates'
import { shownText } from '../../core/text'

/** Where a card is filled in: the members' page has all its fields, a till fewer. */
export type Place = 'members' | 'checkout' | 'counter'

/** What is typed into the form of a card. */
export interface Registration {
  CardName: string
  Mobile: string
  CardID: string
  Level: number | ''
  tags: string[]
  Sex: 0 | 1
  /** "YYYY-MM-DD"; nothing when it was cleared. */
  Birthday: string | null
  PassDate: string | null
  Reminderdays: number | ''
  YzType: MemberVerifyType
  /** Nothing while nobody has touched that of an existing card, which is never shown. */
  PassWord: string | null
  checkpass: string
  Address: string
  Remark: string
  StaffID: number | '' | null
}

type Level = Pick<MemberLevel, 'Id' | 'isDefault'>
const defaultLevel = (levels: readonly Level[]) => levels.find(({ isDefault }) => isDefault)

/** A new card; the members' page chooses the default level for it. */
export const newRegistration = (
  place: Place,
  levels: readonly Level[],
  given: { CardID: string; StaffID: number }
): Registration => ({
  CardName: '',
  Mobile: '',
  CardID: given.CardID,
  Level: (place === 'members' && defaultLevel(levels)?.Id) || '',
  tags: [],
  Sex: 0,
  Birthday: null,
  PassDate: null,
  Reminderdays: '',
  YzType: 0,
  PassWord: '',
  checkpass: '',
  Address: '',
  Remark: '',
  StaffID: given.StaffID
})

/** A card's day of birth as it is written; nothing where nobody has filled it in. */
const birthdayOf = (card: Pick<MemberCard, 'BirthdayYear' | 'BirthdayMonth' | 'BirthdayDay'>) =>
  card.BirthdayYear ? `${card.BirthdayYear}-${twoDigits(card.BirthdayMonth)}-${twoDigits(card.BirthdayDay)}` : ''

/** An existing card; one that nobody looks after gets the operator. */
export const cardTyped = (card: MemberCard, operator: number): Registration => ({
  // an imported card may have only some of them
  CardName: shownText(card.CardName),
  Mobile: shownText(card.Mobile),
  CardID: shownText(card.CardID),
  Level: Number(card.Level) || '',
  tags: card.MemberTag ? shownText(card.MemberTag).split('#and#') : [],
  Sex: card.Sex,
  Birthday: birthdayOf(card) || null,
  PassDate: shortDate(card.PassDate) || null,
  Reminderdays: card.Reminderdays ?? '',
  YzType: card.YzType,
  PassWord: null,
  checkpass: '',
  Address: shownText(card.Address),
  Remark: shownText(card.Remark),
  StaffID: card.Staff || operator
})

/** A mobile number has never a 0 in front. */
export const mobileTyped = (text: string) => text.replace(/^0+/, '')

/** What is missing or wrong, or nothing. Where there is a default level, a card needs no other. */
export function missing(form: Registration, place: Place, levels: readonly Level[]) {
  if (!form.CardName.trim()) return { box: '会员姓名', text: '会员姓名不能为空' }
  if (!form.Mobile.trim()) return { box: '手机号码', text: '会员手机不能为空' }
  if (place === 'members' && !/^1[3-9]\d{9}$/.test(form.Mobile)) return { box: '手机号码', text: '请输入正确的手机号' }
  if (!form.Level && !(place === 'members' && defaultLevel(levels)))
    return { box: '会员等级', text: '会员等级不能为空' }
  if (form.YzType !== 1) return
  if (form.PassWord === '') return { box: '设置密码', text: '请设置密码' }
  if (!form.checkpass) return { box: '确认密码', text: '请确认密码' }
  if (form.PassWord !== null && form.PassWord !== form.checkpass) return { box: '确认密码', text: '密码不相同' }
}

/** What a save sends; `card` is the one that is edited. */
export function memberToSave(
  form: Registration,
  place: Place,
  staff: readonly Pick<StaffRecord, 'Id' | 'MasterName'>[],
  card?: MemberCard
): MemberRegisterForm {
  const [year = 0, month = 0, day = 0] = form.Birthday?.split('-').map(Number) ?? []
  const password = form.YzType === 1 ? form.PassWord : null
  return {
    CardName: form.CardName.trim(),
    CardID: form.CardID.trim(),
    Mobile: form.Mobile.trim(),
    IdentityCode: card?.IdentityCode ?? '',
    Level: form.Level || 0,
    Sex: form.Sex,
    BirthdayType: card?.BirthdayType ?? 1,
    Birthday_Year: year,
    Birthday_Month: month,
    Birthday_Day: day,
    PassDate: form.PassDate ?? '',
    Money: card?.Money ?? 0,
    Point: card?.Point ?? 0,
    // left out, an existing card keeps its own
    PassWord: password ?? (card ? undefined : ''),
    Address: form.Address.trim(),
    StaffID: String(form.StaffID || 0),
    MasterName: staff.find(({ Id }) => Id === form.StaffID)?.MasterName ?? card?.MasterName ?? '',
    Referer: card?.Referer ?? 0,
    Id: card?.Id ?? 0,
    Avatar: card?.Avatar ?? '',
    KaiKaDate: card ? undefined : '1',
    Email: card?.Email ?? '',
    Remark: form.Remark.trim(),
    YzType: form.YzType,
    ...(place === 'members'
      ? {
          Reminderdays: form.Reminderdays !== '' || card ? Number(form.Reminderdays) : undefined,
          MemberTag: form.tags.join('#and#')
        }
      : { StaffName: '' })
  }
}
