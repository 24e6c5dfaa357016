import { minutesLater } from '../clock'
import { nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { aboutBill, billsOf, openBill, runningHold, runningPause, seat } from './bills'
import { log } from './log'

/** What stops the clock of a room: pauses, open checkouts, and the time before a checkout. */

export function pause(deed: Deed, billId: number, minutes: number) {
  const bill = openBill(deed.shop, billId)
  if (runningPause(bill)) refuse('桌台已经暂停计时')
  if (!(minutes > 0)) refuse('请选择暂停时长')
  const until = minutesLater(deed.at, minutes)
  bill.pauses.push({ id: nextId(), from: deed.at, until, rule: seat(bill)!.rule, by: deed.operator.Id, state: 0 })
  log(deed, '暂停计时', { ...aboutBill(deed.shop, bill), Memo: `暂停${minutes}分钟` })
  return bill
}

export function prolong(deed: Deed, billId: number, pauseId: number, minutes: number) {
  const bill = openBill(deed.shop, billId)
  const running = runningPause(bill)
  if (running?.id !== Number(pauseId)) refuse('暂停已结束')
  if (!(minutes > 0)) refuse('请选择暂停时长')
  running.until = minutesLater(running.until, minutes)
  log(deed, '暂停计时', { ...aboutBill(deed.shop, bill), Memo: `延长${minutes}分钟` })
  return bill
}

/** Lets the clock go on; with `state` 2 as if it had never stood. */
export function resume(deed: Deed, billId: number, state: 1 | 2) {
  const bill = openBill(deed.shop, billId)
  const running = runningPause(bill) ?? refuse('桌台没有暂停计时')
  Object.assign(running, { state, to: deed.at, resumedBy: deed.operator.Id })
  log(deed, '恢复计时', { ...aboutBill(deed.shop, bill), Memo: state === 2 ? '暂停作废' : '' })
  return bill
}

/** How long a checkout holds the clock. */
const holdMinutes = 10

/** Holds the clock for the checkout of one desk. Another desk goes on without. */
export function hold({ shop, at }: Deed, billId: number, desk: string) {
  const bill = openBill(shop, billId)
  const running = runningHold(bill, at)
  if (running && running.desk !== desk) refuse('另一收银台正在结账，计时已由它暂停')
  const to = minutesLater(at, holdMinutes)
  if (running) running.to = to
  else bill.holds.push({ from: at, to, desk })
  return bill
}

export function release({ shop, at }: Deed, billId: number, desk: string) {
  const bill = openBill(shop, billId)
  const running = runningHold(bill, at)
  if (running && running.desk !== desk) refuse('计时由另一收银台暂停')
  if (running) running.to = at
  return bill
}

/** Stops the clock for a checkout that follows: now, or by itself at a time to come. */
export function stopAt({ shop, at }: Deed, billId: number, time: Date, automatic: boolean) {
  const bill = openBill(shop, billId)
  if (automatic && !(time > at)) refuse('执行时间不能小于当前时间')
  bill.stop = { at: time > at ? time : at, automatic }
  return bill
}

export function goOn({ shop, at }: Deed, billId: number) {
  const bill = openBill(shop, billId)
  // the time in which the clock stood stays free
  if (bill.stop && bill.stop.at < at) bill.holds.push({ from: bill.stop.at, to: at, desk: '' })
  bill.stop = undefined
  return bill
}

/** Ends the pauses whose time is over, and gives the bills whose clock began or ceased to stand since `before`. */
export function letRunOut(shop: Shop, before: Date, at: Date) {
  const between = (time: Date | undefined) => time !== undefined && time > before && time <= at
  return billsOf(shop).filter(bill => {
    if (bill.state !== 0) return false
    const running = runningPause(bill)
    const hasEnded = running !== undefined && running.until <= at
    if (hasEnded) Object.assign(running, { state: 3, to: running.until })
    return hasEnded || between(bill.stop?.at) || bill.holds.some(({ to }) => between(to))
  })
}
