/*
 * Answers the requests around shift handovers: the statement of the running shift, handing over,
 * the list of past handovers with their payments, and cancelling one. The shifts themselves live
 * in the books; here they are turned into rows, with times as text and staff ids as names. The
 * payments of a shift are later found by its two time texts, so both must be made by the same
 * `timeText`.
 */
import { shiftTypes, type HandoversEndpoints, type ShiftHandoverRecord, type ShiftPayments } from '../../../contract'
import { cents } from '../books/fees'
import { cancelHandover, handOver, shifts, statement, type Handover } from '../books/handovers'
import { checkoutPrinter } from '../books/printing'
import { timeText } from '../clock'
import { staffName } from '../company'
import { needs } from '../rights'
import { done, nested } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { isFromTo } from './search'

function record({ Id, from, to, by, record, figures, LiucunMoney, State, ...shift }: Handover): ShiftHandoverRecord {
  const { tkje, thje, sharemoney, discountroom, discountservice, discount, discountdjq, discountactivity } = figures
  // A missing yye counts as 0: yye 1000 and yckje 200 give 1200.
  const turnover = cents((figures.yye ?? 0) + figures.yckje)
  // Yyss starts from yye without yckje: yye 1000, vipczsr 300, thje 0, tkje 50 and sharemoney 20
  // give 1230. ShangjiaoMoney falls back to 0 when it is no number, and the goods lists are sent
  // as JSON text here.
  return {
    Id,
    StaffName: staffName(by),
    JBName: record.JBName,
    JBTime: timeText(to),
    StartTime: timeText(from),
    EndTime: timeText(to),
    State,
    TotalMoney: turnover,
    Yyss: cents((figures.yye ?? 0) + figures.vipczsr + thje - tkje - sharemoney),
    FreeMoney: figures.mdje,
    DestoryMoney: figures.xzje,
    GuadanMoney: figures.gdje,
    Mdsr: figures.mdsr,
    Mdzc: figures.mdzc,
    ShangjiaoMoney: Number(record.ShangjiaoMoney) || 0,
    LiucunMoney,
    tkje,
    Backgood: tkje,
    thje,
    sharemoney,
    Memo: [record.Memo, shift.memo && `取消交班：${shift.memo}`].filter(Boolean).join('；'),
    PhareMoney: figures.phraseMoney,
    RoomMoney: figures.roomMoney,
    ServiceMoney: figures.serviceMoney,
    YhMoney: figures.yhMoney,
    YudingMoney: record.YudingMoney,
    YdMoney: record.YudingMoney,
    SaleMoney: figures.salegoodje,
    discountroom,
    discountservice,
    discount,
    discountpoint: figures.jfdx,
    discountdjq,
    discountactivity,
    Yjgoods: JSON.stringify(shift.Yjgoods),
    Wjgoods: JSON.stringify(shift.Wjgoods)
  }
}

/** What was paid in a shift, as its figures counted it. */
function paymentsOf({ figures, entries }: Handover): ShiftPayments {
  // `takings` names the figure that belongs to each payment type; a figure that is missing is sent
  // as 0, so each type keeps its row.
  return {
    ds: shiftTypes.map(({ paytypename, takings }) => ({ paytypename, Column1: Number(figures[takings]) || 0 })),
    ds2: [{ PayWx: figures.czwx, PayZfb: figures.czzfb, PayUnion: figures.czpos, PayCash: figures.czxj }],
    ds3: entries.map(({ Name, CType, Money }) => ({ Name, CType, Money }))
  }
}

export const handoversAnswers: Answers<HandoversEndpoints> = {
  // whoever has handed over still gets that shift, for its statement
  'Tea/GetJiaoBan': (_ask, { shop, token }) => {
    const { running, handedOver } = shifts(shop)
    // The running shift is combined with a fresh statement, whose fields win over equal names. The
    // lookup goes by session token, so another session still sees the running shift.
    const shift = handedOver.get(token) ?? { ...running, ...statement(shop) }
    const { from, LiucunMoney, figures, Yjgoods, Wjgoods } = shift
    const { printname } = checkoutPrinter(shop)
    return done({
      jb: { StartTime: timeText(from), LiucunMoney },
      realdata: [figures],
      Yjgoods,
      Wjgoods,
      printer: { printname }
    })
  },
  'Tea/UpJiaoBan': (record, visit) => {
    needs(visit, '交班/交班')
    // The push to the other clients follows only once the handover has gone through.
    handOver(visit, record, visit.token)
    visit.push('Jiaoban', visit.operator.Id)
    return done(1)
  },

  'JiaoBan/JiaoBanBill': (ask, visit) => {
    const { shop } = needs(visit, '查看交班对账单', '查看交班记录')
    // Names are compared after `record` has made the rows, since StaffName exists only there. An
    // empty name in the request filters nothing.
    const found = shifts(shop)
      .handovers.filter(({ to }) => isFromTo(shop, to, ask.st, ask.et))
      .map(record)
      .filter(({ StaffName }) => !ask.StaffName || StaffName === ask.StaffName)
      .filter(({ JBName }) => !ask.JBName || JBName === ask.JBName)
    // Reversed before paging, so that the first page starts with the last handover in the list.
    return done(pageOf(found.reverse(), ask))
  },
  'JiaoBan/JiaoBanBillPay': ({ st, et }, visit) => {
    const { shop } = needs(visit, '查看交班对账单', '查看交班记录')
    // Both texts must match exactly; if no shift does, the answer is an empty object.
    const shift = shifts(shop).handovers.find(({ from, to }) => timeText(from) === st && timeText(to) === et)
    return done(shift ? paymentsOf(shift) : {})
  },
  'JiaoBan/DelJiaoBan': ({ Id, memo }, visit) =>
    nested(() => {
      needs(visit, '取消交班')
      cancelHandover(visit, Id, memo)
    })
}
