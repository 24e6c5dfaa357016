/*
 * Puts together what is printed for a settled bill, and keeps the templates for it. Bills can be
 * merged, so the answer starts from the bill that took the others in, lists the merged ones beside
 * it and adds up the money of them all where a sum is asked for. `printed`, `goodsOn` and
 * `pausesOf` serve the main bill and the merged ones alike, which keeps the two parts in the same
 * form.
 */
import type { PrintedBill, ReceiptsEndpoints } from '../../../contract'
import { billById, counts, lacking, type Bill, type Settlement } from '../books/bills'
import { billLine, consumptionBill, paymentRecord } from '../books/billRecord'
import { cents } from '../books/fees'
import { standing } from '../books/payments'
import { allOn, checkoutPrinter, printing } from '../books/printing'
import { receivedOn } from '../books/received'
import { total } from '../books/sums'
import { timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done, refuse } from '../visit'
import type { Answers } from './types'

const goodsOn = (shop: Shop, bill: Bill) => bill.lines.filter(counts).map(line => billLine(shop, bill, line))

function printed(shop: Shop, bill: Bill, at: Date): PrintedBill & ReturnType<typeof consumptionBill> {
  // A bill that is not settled gets empty texts for the name and the date of checkout.
  const { settled } = bill
  return {
    ...consumptionBill(shop, bill, at),
    checkMasterName: settled ? staffName(settled.by) : '',
    checkoutdate: settled ? timeText(settled.at) : '',
    bill_min_phrase_money: lacking(bill, at),
    pauseTiming_Minutes: pausesOf(bill).reduce((sum, [from, to]) => sum + (to.getTime() - from.getTime()) / 60_000, 0)
  }
}

/**
 * Gives the start and end of each pause, without those of state 2; a pause that has no `to` ends
 * at its `until`. `printed` turns the pairs into minutes: a quarter of an hour is 900,000
 * milliseconds, divided by 60,000 gives 15.
 */
const pausesOf = (bill: Bill) =>
  bill.pauses.filter(pause => pause.state !== 2).map(({ from, to, until }) => [from, to ?? until] as const)

export const receiptsAnswers: Answers<ReceiptsEndpoints> = {
  'Tea/PrintBill_ById': ({ id }, { shop, at }) => {
    const asked = billById(shop, id)
    // Whoever asks for a merged bill gets the one that it went into, so the bill answered may have
    // another Id than the one asked for.
    const bill = asked.mergedInto ?? asked
    const settled = bill.settled ?? refuse('账单还没有结账')
    const { merged } = bill
    // Adds one figure over the main bill and the merged ones. The `!` relies on merged bills
    // having a settlement too; `settled` above has been checked for the main bill alone.
    const sum = (of: (settlement: Settlement) => number) => total([bill, ...merged], each => of(each.settled!))
    // If the four parts come to 180 on the main bill and to 40 on a merged one, the receivable sum
    // is 220.
    const receivable = sum(each => each.phraseMoney + each.roomMoney + each.serviceMoney + each.lacking)
    const members = sum(each => each.discount + each.discountroom + each.discountservice)
    // Each sum is answered as a table with a single row.
    const summoney = (amount: number) => [{ summoney: cents(amount) }]
    return done({
      printer: checkoutPrinter(shop),
      bill: [
        {
          ...printed(shop, bill, at),
          discountpoint: settled.points,
          yhMoney: settled.manual,
          discountactivity: settled.activity,
          paymoney: settled.coupon
        }
      ],
      pauseTime: pausesOf(bill).map(([from, to]) => ({ startdate: timeText(from), enddate: timeText(to) })),
      detail: goodsOn(shop, bill),
      MergeBill: merged.map(each => printed(shop, each, at)),
      mergeBillDetail: merged.flatMap(each => goodsOn(shop, each)),
      pay: standing(bill).map(paymentRecord),
      despositlog: [bill, ...merged].flatMap(each => each.pickups),
      summoneytable: {
        ds: summoney(receivedOn(shop, bill)),
        ds2: summoney(settled.phraseMoney),
        ds3: summoney(receivable),
        ds4: summoney(members)
      }
    })
  },
  'Setting/GetPrintById': ({ TypeId }, { shop }) => done(printing(shop).templates[TypeId]),
  'Setting/GetPrintBy': (_ask, { shop }) =>
    done(`${printing(shop).templates[1]}|${allOn(['roomname', 'stoptime', 'xiaoji'])}`),
  'Setting/AddPrint': ({ type, PrintContent }, visit) => {
    needs(visit, '打印模板设置')
    // Overwrites the template of this type, which `Setting/GetPrintById` answers from then on.
    printing(visit.shop).templates[type] = PrintContent
    return done(null)
  }
}
