/*
 * Keeps a shop's printing setup and finds the printers for given goods. Positions and cloud
 * printers belong to the record from `printing`, which the answers change in place, so what one
 * saves the next one reads.
 */
import type { PrintersEndpoints } from '../../../contract'
import { checkoutPrinter, printersOf, printing } from '../books/printing'
import { shopSettings } from '../books/settings'
import { stockroom } from '../books/stock'
import { needs } from '../rights'
import { done, refuse } from '../visit'
import type { Answers } from './types'

export const printersAnswers: Answers<PrintersEndpoints> = {
  'Printer/getPrinterList': (_ask, visit) => {
    const { shop } = needs(visit, '设置本地打印')
    return done(printing(shop).positions)
  },
  'Printer/UpPrinter': (given, visit) => {
    needs(visit, '设置本地打印')
    // Fields that are not given keep their values, since `Object.assign` copies just those
    // present. An unknown `Id` is refused and no position is added.
    const position = printing(visit.shop).positions.find(({ Id }) => Id === given.Id) ?? refuse('打印位置不存在')
    Object.assign(position, given)
    return done(null)
  },
  'Printer/GetPrinterCloudDevice': (_ask, visit) => {
    const { shop } = needs(visit, '设置本地打印')
    return done(printing(shop).cloud)
  },
  // the service knows its printers by nine digits
  'Printer/addPrinters': ({ items }, visit) => {
    needs(visit, '设置本地打印')
    const { cloud } = printing(visit.shop)
    const isWrong = ({ sn }: { sn: string }) => !/^\d{9}$/.test(sn) || cloud.some(known => known.sn === sn)
    const failMsg = items.filter(isWrong).map(({ sn }) => `${sn}无效或已经添加过`)
    // All or nothing: a single bad number keeps the whole list out. The answer is `done` either
    // way, so the page has to look at `failMsg` to know.
    if (!failMsg.length) cloud.push(...items)
    return done({ data: { failMsg } })
  },
  'Printer/delPrinters': ({ snlist }, visit) => {
    needs(visit, '设置本地打印')
    const record = printing(visit.shop)
    // `filter` makes a new list, which is why it is written back to the record. Numbers that the
    // shop does not have are passed over.
    record.cloud = record.cloud.filter(({ sn }) => !snlist.includes(sn))
    return done(null)
  },
  'Setting/Up_Jingmo': ({ Isjingmo }, visit) => {
    needs(visit, '设置本地打印')
    shopSettings(visit.shop).Isjingmo = Number(Isjingmo)
    return done(null)
  },

  'Printer/getPrintGoods': ({ goodids }, { shop }) => {
    // `5,8,8` becomes the set of 5 and 8, so goods named twice are answered once.
    const wanted = new Set(goodids.split(',').map(Number))
    const goods = stockroom(shop).goods.filter(({ Id }) => wanted.has(Id))
    // One row for each pair of goods and printer; goods without a printer give no row.
    return done(
      goods.flatMap(({ Id, PrintModel }) =>
        printersOf(shop, PrintModel).map(({ name, printname, sn }) => ({ Id, name, printname, sn }))
      )
    )
  },
  'Printer/print': () => done(null),
  'Printer/GetPrinterStatic': (_ask, { shop }) => done(checkoutPrinter(shop))
}
