import type { FrameEndpoints, TicketPrinterRow } from '../../contract'
import { stockroom } from './goods'
import { done, type Visit } from './visit'

type Printer = Omit<TicketPrinterRow, 'Id'>

/** Snacks come from the kitchen, everything else from the tea bar, whose printer is a cloud printer. */
const kitchen: Printer = { name: '后厨', printname: '后厨小票机', sn: '' }
const teaBar: Printer = { name: '水吧', printname: '水吧云打印', sn: '921600318' }

const snacks = 4

/** Which printer serves which of these goods. */
export function getPrintGoods(
  { goodids }: FrameEndpoints['Printer/getPrintGoods']['ask'],
  { shop }: Visit
): FrameEndpoints['Printer/getPrintGoods']['answer'] {
  const wanted = new Set(goodids.split(',').map(Number))
  const goods = stockroom(shop).goods.filter(({ Id }) => wanted.has(Id))
  return done(goods.map(({ Id, classId }) => ({ Id, ...(classId === snacks ? kitchen : teaBar) })))
}
