/*
 * Answers for the cloud warehouse: the balance, what was sold for suppliers, what their goods
 * moved, and the use of shared devices. Most figures start from a list in the books, which is
 * narrowed to the days asked for and then summed or grouped. `piecesFor` checks the right and
 * gives the sold pieces for the two Monitor answers that work on them, and `soldFor` gives those
 * the same naming. Totals are taken from everything found, pages only from the rows.
 */
import type { CloudEndpoints, PaybackGoods } from '../../../contract'
import { owedFor, soldPieces, suppliersOf, type SoldPiece } from '../books/consigned'
import { deviceUses, sharedDevices } from '../books/devices'
import { durationText } from '../books/fees'
import { dayOf, daysOf, liesIn } from '../books/periods'
import { fullName } from '../books/rooms'
import { stockroom } from '../books/stock'
import { grouped, total } from '../books/sums'
import { balance, onlineIncome, withdrawals } from '../books/wallet'
import { timeText } from '../clock'
import { company } from '../company'
import { needs } from '../rights'
import { done, type Visit } from '../visit'
import { pageOf } from './paging'
import { has } from './search'
import type { Answers } from './types'

const quantityOf = (pieces: readonly SoldPiece[]) => total(pieces, ({ quantity }) => quantity)

/** What was sold for suppliers in these days. The report and the cloud warehouse have the same page of it. */
function piecesFor(visit: Visit, { sdt: dt, edt: ed }: { sdt: string; edt: string }) {
  const { shop } = needs(visit, '云仓服务/云仓服务', '查看单品退货统计')
  return soldPieces(shop, daysOf(shop, { dt, ed }))
}

/**
 * The supplier is kept as the id of a shop; if the company has no such shop, the name stays empty.
 */
const soldFor = ({ supplier, GoodsName, ShareMoney }: SoldPiece) => ({
  WareShopName: company.shops.find(({ id }) => id === supplier)?.name ?? '',
  Waregoodname: GoodsName,
  Sharemoney: ShareMoney
})

export const cloudAnswers: Answers<CloudEndpoints> = {
  'Shop/GetShopShareMoney2': (_ask, visit) => {
    const { shop } = needs(visit, '云仓服务/云仓服务')
    return done({ Table: [{ ShareMoney: balance(shop) }] })
  },
  'Shop/Get_Cloudwarehouse': ({ sdt, edt }, visit) => {
    const { shop } = needs(visit, '云仓服务/云仓服务')
    const days = daysOf(shop, { dt: sdt, ed: edt })
    const income = onlineIncome(shop, days, 2)
    // A use belongs to the day on which it ended, even if it began the day before.
    const uses = deviceUses(shop).filter(({ to }) => liesIn(to, days))
    const { goods, gone, movements } = stockroom(shop)
    // what has left the list has moved all the same
    const consigned = [...goods, ...gone].filter(({ consigned }) => consigned)
    // The stock that is summed below is the one these goods have now; unlike the movements, it
    // does not depend on the days.
    const ids = new Set(consigned.map(({ Id }) => Id))
    // One list serves both directions, the sign telling them apart: quantities of 5, -2 and -1
    // give a stockin of 5 and a stockout of 3.
    const moved = movements.filter(({ at, goods_id }) => ids.has(goods_id) && liesIn(at, days))
    // Withdrawals in state 2 do not count as paid out; those in other states do.
    const paidOut = withdrawals(shop).filter(({ at, state }) => state !== 2 && liesIn(at, days))
    return done({
      datas: {
        ds: [
          {
            wx: total(income, ({ wx }) => wx),
            zfb: total(income, ({ zfb }) => zfb),
            bank: total(income, ({ zxzf }) => zxzf),
            qt: total(income, ({ hj }) => hj)
          }
        ],
        ds1: [
          {
            yczc: owedFor(soldPieces(shop, days)),
            sbzc: total(uses, ({ money }) => money),
            qbtx: total(paidOut, ({ money }) => money),
            StockNum: total(consigned, ({ StockNum }) => StockNum),
            stockin: total(moved, ({ quantity }) => Math.max(0, quantity)),
            stockout: total(moved, ({ quantity }) => Math.max(0, -quantity)),
            usecount: uses.length,
            usetime: total(uses, ({ minutes }) => minutes)
          }
        ]
      },
      devicenum: sharedDevices(shop).length
    })
  },
  'Shop/GetSharedevicelog': (ask, visit) => {
    const { shop } = needs(visit, '云仓服务/云仓服务')
    const { sdt, edt, roomname, billcode } = ask
    // Each bound is compared with as many characters of the day as it has itself, so a bound of
    // year and month takes in that whole month. Comparing texts gives the right order only while
    // days are written year first and padded with zeros. An empty bound lets every day pass.
    // Reversing at the end is harmless to the books, as the filters have made a new array.
    const found = deviceUses(shop)
      .filter(({ to }) => dayOf(shop, to).slice(0, sdt.length) >= sdt && dayOf(shop, to).slice(0, edt.length) <= edt)
      .filter(({ bill, room }) => has([bill.billcode], billcode) && has([room.name, room.category.name], roomname))
      .reverse()
    // The two sums cover all uses found, so they stay the same from page to page.
    return done({
      rows: pageOf(found, ask).rows.map(({ bill, room, from, to, minutes, money }) => ({
        billcodce: bill.billcode,
        name: fullName(room),
        orderdate: timeText(from),
        checkoutdate: timeText(to),
        sharetime: durationText(minutes),
        ShareMoney: money
      })),
      sumtime: [{ Column1: total(found, ({ minutes }) => minutes) }],
      summoney: [{ Column1: total(found, ({ money }) => money) }]
    })
  },

  'Monitor/GetMonitorWareShopList': (_ask, visit) => {
    const { shop } = needs(visit, '云仓服务/云仓服务', '查看单品退货统计')
    return done(suppliersOf(shop).map(({ id, name }) => ({ Id: id, ShopName: name })))
  },
  'Monitor/Dividedstatistics': (ask, visit) => {
    const { WareShopId, MasterName } = ask
    const found = piecesFor(visit, ask).filter(
      ({ supplier, GoodsName }) => (!WareShopId || supplier === WareShopId) && has([GoodsName], MasterName)
    )
    // Goods sold at different shares get a row for each share, because the key joins both: 3
    // pieces at 5 and 2 at 6 make two rows. Quantities that cancel out, such as 2 and -2, leave a
    // sum of 0, and that row is dropped.
    const rows = grouped(found, ({ goods_id, ShareMoney }) => `${goods_id} ${ShareMoney}`)
      .map(([, pieces]): PaybackGoods => {
        // The last piece names the whole group, so a changed name shows in its latest form if
        // pieces come oldest first. No group may be empty here.
        const last = pieces.at(-1)!
        return { ...soldFor(last), Quantity: quantityOf(pieces), Goods_id: last.goods_id }
      })
      .filter(({ Quantity }) => Quantity)
    // Table1 counts the rows before the page is cut, and Table2 sums the pieces themselves, not
    // the rows.
    return done({
      Table: pageOf(rows, ask).rows,
      Table1: [{ Column1: rows.length }],
      Table2: [{ Column1: owedFor(found), Column2: quantityOf(found) }]
    })
  },
  'Monitor/GetShop_CommissionList': (ask, visit) => {
    // MasterName holds the id of the goods here, whereas the statistics above search it as a part
    // of their name.
    const found = piecesFor(visit, ask).filter(({ goods_id }) => goods_id === ask.MasterName)
    return done(
      pageOf(
        found.reverse().map(piece => ({
          ...soldFor(piece),
          billcode: piece.bill.billcode,
          Bill_id: piece.bill.Id,
          roomid: piece.bill.roomid,
          Quantity: piece.quantity,
          CreateTime: timeText(piece.at)
        })),
        ask
      )
    )
  }
}
