import type { BillMember, MemberLevel, MemberRecharge, RechargeSlip } from '../../../contract'
import { roundMoney } from '../../core/money'
import { rechargeTypes } from '../payment/payTypes'

/** Who is recharged, as the host's bill carries them. */
export interface RechargeBill extends Partial<
  Pick<BillMember, 'CardID' | 'CardName' | 'LevelName' | 'Mobile' | 'Point' | 'Money'>
> {
  vipcard?: number | ''
}

/** The members' page takes both wallets side by side, and has words of its own. */
export type RechargePlace = 'checkout' | 'members'

export type RechargeType = (typeof rechargeTypes)[number]['code']
type Amounts = Readonly<Partial<Record<RechargeType, number>>>

export const paidMoney = (amounts: Amounts) =>
  roundMoney(Object.values(amounts).reduce((sum, amount) => sum + (amount ?? 0), 0))

/** The two figures of a level's rule: "100|5" is 5 % from 100 on. */
export function ruleFigures(text: string | null | undefined): [from: number, percent: number] {
  const parts = String(text ?? '').split('|')
  return parts.length === 2 && parts[0] ? [Number(parts[0]) || 0, Number(parts[1]) || 0] : [0, 0]
}

/** From `from` yuan on a recharge earns so many percent in points; nothing when the level gives none. */
export function pointsRule(level: MemberLevel) {
  if (Number(level.IsPointCard) !== 1 || Number(level.isRec) !== 1) return
  const [from, percent] = ruleFigures(level.RechargePointInfo)
  return { from, percent }
}

const share = (paid: number, from: number, percent: number) => (paid >= from ? roundMoney((paid * percent) / 100) : 0)

/** What the member's level gives on top of a recharge. */
export function bonusOf(level: MemberLevel, paid: number) {
  const points = pointsRule(level)
  return {
    SongMoney: Number(level.IsValueCard) === 1 ? share(paid, Number(level.SaleMoney), Number(level.SongMoney)) : 0,
    SongPoint: points ? share(paid, points.from, points.percent) : 0
  }
}

export interface RechargeForm {
  amounts: Amounts
  SongMoney: number
  SongPoint: number
  remark: string
  StaffID: number | string | null
  isPrint: boolean
}

export const newRecharge = (StaffID: number, isPrint = false): RechargeForm => ({
  amounts: {},
  SongMoney: 0,
  SongPoint: 0,
  remark: '',
  StaffID,
  isPrint
})

export function rechargeToSave(bill: RechargeBill, form: RechargeForm, place: RechargePlace): MemberRecharge {
  const PayMoney = paidMoney(form.amounts)
  return {
    payLog: {
      MemID: Number(bill.vipcard),
      CardID: bill.CardID ?? '',
      CardName: bill.CardName ?? '',
      PayMoney,
      RealMoney: roundMoney(PayMoney + form.SongMoney),
      PrivilegeName: '',
      PrivilegeInfo: '',
      ...Object.fromEntries(rechargeTypes.map(({ code, recharge }) => [recharge, form.amounts[code]])),
      Remark: form.remark.trim() || undefined,
      SongMoney: form.SongMoney,
      SongPoint: form.SongPoint
    },
    [place === 'members' ? 'isprint' : 'isPrint']: form.isPrint,
    StaffID: Number(form.StaffID) || 0
  }
}

/** The slip that a save brings: servers put the same record in different places. */
export function slipIn(data: RechargeSlip | RechargeSlip[] | { Result: RechargeSlip[] } | null | undefined) {
  const found = data && 'Result' in data ? data.Result : data
  return (Array.isArray(found) ? found[0] : found) ?? undefined
}
