import type { OrderedGoods, ScanOrder } from '../../../contract'
import { roundMoney } from '../../core/money'
import { printTickets } from '../../shared/print/printTickets'
import { by, orderedLine } from '../../shared/print/tickets'

// each id has a separator behind it
const idsOf = (goodids: string) => goodids.slice(0, -1)

/** A goods order of a desk, on the printers that serve its goods. */
export const PrintGoods = (table: string, goods: OrderedGoods[], goodids: string) =>
  printTickets('商品点单', table, goods.map(orderedLine), idsOf(goodids), by.entry)

/** A guest's order by scanned code, on the printers that serve its goods. */
export const printScanOrder = ({ catename, roomname, goodlist, goodids }: ScanOrder) =>
  printTickets(
    '商品点单',
    [catename, roomname].filter(Boolean).join('-'),
    goodlist.map(({ goods_id, memo, quantity, discountprice }) => ({
      goodsId: goods_id,
      name: memo,
      quantity,
      amount: roundMoney(discountprice * quantity)
    })),
    idsOf(goodids),
    by.device
  )
