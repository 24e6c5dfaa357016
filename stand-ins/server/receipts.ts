/*
 * Puts together the data of printed receipts and keeps each shop's printer and receipt templates.
 * A receipt always describes a settled main bill, with the bills merged into it listed beside it.
 * `printed` gives the head of each bill, `goodsOn` its goods, and `pausesOf` the pauses that both
 * the minutes and the list of pauses rest on. Templates are JSON texts that the answers hand out
 * and replace as they are.
 */
import type { FrameEndpoints, PrintedBill, ReceiptEndpoints } from '../../contract'
import type { Answers } from './answers'
import { amounts, billById, billLine, consumptionBill, mergedBills, staffName, type Bill } from './bills'
import { timeText } from './clock'
import { kept, type Shop } from './company'
import { cents } from './fees'
import { done, refuse } from './visit'

const receiptSwitches = [
  'zhuotai',
  'stoptime',
  'ruzuotime',
  'buytype',
  'ye',
  'goodcika',
  'roomcika',
  'timeka',
  'phone',
  'address',
  'goodmoney'
]
/**
 * Turns names into a JSON text of switches, such as {"phone":true,"address":true}.
 */
const allOn = (names: string[]) => JSON.stringify(Object.fromEntries(names.map(name => [name, true])))

/** What a shop prints its receipts on, and the lines that it wants on them by the type of the slip. */
export const printing = kept(() => ({
  printer: { printname: '前台小票', sn: '' },
  templates: { 1: allOn(receiptSwitches), 3: null as string | null }
}))

/**
 * Each sum travels as a table of one row.
 */
const summoney = (amount: number) => [{ summoney: cents(amount) }]
/**
 * Lines with a state above 1 are left off the receipt.
 */
const goodsOn = (shop: Shop, bill: Bill) =>
  bill.lines.filter(line => line.state <= 1).map(line => billLine(shop, bill, line))

/**
 * Also works for a bill that is not settled, whose cashier and checkout time are then empty.
 * Pauses add up in minutes with fractions: 10 minutes and 5 minutes 30 seconds give 15.5.
 */
function printed(shop: Shop, bill: Bill): PrintedBill & ReturnType<typeof consumptionBill> {
  const { settled } = bill
  return {
    ...consumptionBill(shop, bill),
    checkMasterName: settled ? staffName(settled.by) : '',
    checkoutdate: settled ? timeText(settled.at) : '',
    pauseTiming_Minutes: pausesOf(bill).reduce((sum, [from, to]) => sum + (to.getTime() - from.getTime()) / 60_000, 0)
  }
}

/**
 * Pauses of state 2 do not count. One without an end of its own is taken to last until its planned
 * end.
 */
const pausesOf = (bill: Bill) =>
  bill.pauses.filter(pause => pause.state !== 2).map(({ from, to, until }) => [from, to ?? until] as const)

export const receipts: Answers<
  ReceiptEndpoints & Pick<FrameEndpoints, 'Setting/GetPrintById' | 'Printer/GetPrinterStatic'>
> = {
  'Tea/PrintBill_ById': ({ id }, { shop }) => {
    const asked = billById(shop, id)
    // Asking for a merged bill prints the one it went into, so either id yields the same receipt.
    // Whether it is settled is therefore checked on that main bill.
    const bill = asked.mergedInto ? billById(shop, asked.mergedInto) : asked
    const settled = bill.settled ?? refuse('账单还没有结账')
    const merged = mergedBills(shop, bill)
    // These are taken off the total one by one for the first sum: a total of 200 with discounts of
    // 10 and 5 leaves 185.
    const discounts = [
      settled.memberDiscount,
      settled.couponDiscount,
      settled.activityDiscount,
      settled.pointsDiscount,
      settled.manualDiscount
    ]
    return done({
      printer: printing(shop).printer,
      bill: [
        {
          ...printed(shop, bill),
          discountpoint: settled.pointsDiscount,
          yhMoney: settled.manualDiscount,
          discountactivity: settled.activityDiscount,
          paymoney: settled.couponDiscount
        }
      ],
      pauseTime: pausesOf(bill).map(([from, to]) => ({ startdate: timeText(from), enddate: timeText(to) })),
      detail: goodsOn(shop, bill),
      MergeBill: merged.map(each => printed(shop, each)),
      mergeBillDetail: merged.flatMap(each => goodsOn(shop, each)),
      pay: bill.payments,
      despositlog: [bill, ...merged].flatMap(each => each.pickups),
      summoneytable: {
        ds: summoney(discounts.reduce((left, discount) => left - discount, settled.total)),
        ds2: summoney(amounts(bill).phraseMoney),
        ds3: summoney(settled.total),
        ds4: summoney(settled.memberDiscount)
      }
    })
  },
  'Setting/GetPrintBy': (_ask, { shop }) =>
    done(`${printing(shop).templates[1]}|${allOn(['roomname', 'stoptime', 'xiaoji'])}`),
  'Setting/GetPrintById': ({ TypeId }, { shop }) => done(printing(shop).templates[TypeId]),
  'Setting/AddPrint': ({ type, PrintContent }, { shop }) => {
    // Replaces the whole template of this type; the other type keeps its own.
    printing(shop).templates[type] = PrintContent
    return done(1)
  },
  'Printer/GetPrinterStatic': (_ask, { shop }) => done(printing(shop).printer)
}
