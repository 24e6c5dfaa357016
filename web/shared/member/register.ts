import type { NewMember } from '../../../contract'
import { dateFtt, readDate } from '../../core/dates'

/** What is typed into the registration form. */
export interface Registration {
  CardName: string
  Mobile: string
  CardID: string
  Level: number | ''
  Sex: 0 | 1
  /** "YYYY-MM-DD"; nothing when it was cleared. */
  Birthday: string | null
  PassDate: string | null
  YzType: 0 | 1 | 2
  PassWord: string
  checkpass: string
  Address: string
  StaffID: number | '' | null
  Remark: string
}

export const newRegistration = (StaffID: number): Registration => ({
  CardName: '',
  Mobile: '',
  CardID: String(Date.now()),
  Level: '',
  Sex: 0,
  Birthday: null,
  PassDate: null,
  YzType: 0,
  PassWord: '',
  checkpass: '',
  Address: '',
  StaffID,
  Remark: ''
})

/** What is missing, or nothing. */
export function missing(form: Registration) {
  if (!form.CardName.trim()) return '会员姓名不能为空'
  if (!form.Mobile.trim()) return '会员手机不能为空'
  if (!form.Level) return '会员等级不能为空'
  if (form.YzType !== 1) return
  if (!form.PassWord) return '请设置密码'
  if (!form.checkpass) return '请确认密码'
  if (form.PassWord !== form.checkpass) return '密码不相同'
}

export function memberToSave(form: Registration): NewMember {
  const birthday = form.Birthday ? readDate(form.Birthday) : undefined
  return {
    CardName: form.CardName.trim(),
    Mobile: form.Mobile.trim(),
    CardID: form.CardID.trim(),
    IdentityCode: '',
    Level: form.Level,
    Sex: form.Sex,
    BirthdayType: 1,
    Birthday_Year: birthday?.getFullYear() ?? 0,
    Birthday_Month: birthday ? birthday.getMonth() + 1 : 0,
    Birthday_Day: birthday?.getDate() ?? 0,
    PassDate: form.PassDate ? dateFtt('YYYY-mm-dd', form.PassDate) : '',
    Money: 0,
    Point: 0,
    // a password that was typed and then not wanted stays here
    PassWord: form.YzType === 1 ? form.PassWord : '',
    Address: form.Address.trim(),
    StaffID: String(form.StaffID || 0),
    StaffName: '',
    Referer: 0,
    Id: 0,
    Avatar: '',
    KaiKaDate: '1',
    Email: '',
    Remark: form.Remark.trim(),
    YzType: form.YzType
  }
}
