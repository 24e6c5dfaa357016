import type { HandoverAnswer, HandoverFigures, HandoverRecord } from '../../../contract'
import { roundMoney, summed } from '../../core/money'
import { shiftTypes } from '../../shared/payment/payTypes'

type Amounts = Partial<HandoverFigures>

const sum = (figures: Amounts, ...names: (keyof HandoverFigures)[]) =>
  roundMoney(summed(...names.map(name => figures[name])))

/** 实际营业额 */
export const turnover = (figures: Amounts) => sum(figures, 'yye', 'yckje')

/** 营业实收 */
export const received = (figures: Amounts) =>
  roundMoney(sum(figures, 'yye', 'vipczsr', 'thje') - sum(figures, 'tkje', 'sharemoney'))

/** 优惠总金额 */
export const discounts = (figures: Amounts) => sum(figures, 'spyh', 'fhyh', 'fwyh', 'jfdx', 'djq', 'hdyh', 'sdyh')

/** What was paid for bills, by all methods. */
export const payments = (figures: Amounts) => sum(figures, ...shiftTypes.map(({ takings }) => takings))

/** Rounds down to whole cents; what doubles lose of a written amount (4.35 is 434.99… cents) is no cent. */
export const wholeCents = (amount: number) => Math.floor(Number((amount * 100).toFixed(6))) / 100

/** What the drawer edits, filled from the server's answer; the typed fields keep what they hold. */
export function filled(record: HandoverRecord, { jb, realdata }: HandoverAnswer): HandoverRecord {
  const figures: Amounts = realdata[0] ?? {}
  return {
    ...record,
    StartTime: jb?.StartTime ?? '2021-01-01 09:00:00',
    StaffName: '',
    FreeMoney: sum(figures, 'mdje'),
    DestoryMoney: sum(figures, 'xzje'),
    GuadanMoney: sum(figures, 'gdje'),
    TotalMoney: turnover(figures),
    oldLiucunMoney: summed(jb?.LiucunMoney),
    YudingMoney: 0,
    Backgood: 0,
    SaleMoney: sum(figures, 'salegoodje'),
    RechargeMoney: sum(figures, 'hyczsr'),
    Isprint: false,
    Mdsr: sum(figures, 'mdsr'),
    Mdzc: sum(figures, 'mdzc')
  }
}

/**
 * Whether this handover was saved, read from what the server says now: a new shift has begun, or the cash that was kept
 * is the one that was typed. Nothing when both can't tell.
 */
export function isHandedOver(record: HandoverRecord, { jb }: HandoverAnswer): boolean | undefined {
  if (jb && jb.StartTime !== record.StartTime) return true
  const [kept, typed] = [summed(jb?.LiucunMoney), Number(record.LiucunMoney)]
  return typed === record.oldLiucunMoney ? undefined : kept === typed
}

/** An amount that nobody has typed yet is empty on the screen and 0 for the server. */
export const emptyRecord: HandoverRecord = {
  JBName: '',
  StartTime: '',
  JBTime: '',
  StaffName: '',
  FreeMoney: 0,
  DestoryMoney: 0,
  GuadanMoney: 0,
  TotalMoney: 0,
  oldLiucunMoney: 0,
  LiucunMoney: '',
  YudingMoney: 0,
  Backgood: 0,
  SaleMoney: 0,
  RechargeMoney: 0,
  ShangjiaoMoney: '',
  Memo: '',
  Isprint: false,
  Mdsr: 0,
  Mdzc: 0
}
