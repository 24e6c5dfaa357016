import type { CloudPrinterDevice, PrintPosition } from '../../../contract'
import { kept, type Shop } from '../company'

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
export const allOn = (names: string[]) => JSON.stringify(Object.fromEntries(names.map(name => [name, true])))

const position = (Id: number, name: string, printname = '', sn = ''): PrintPosition => ({
  Id,
  name,
  printname,
  sn,
  enable: true
})

/** Where a shop's slips come out, its cloud printers, and the lines that it wants on a slip by the slip's type. */
export const printing = kept(() => ({
  positions: [
    position(1, '结账台', '前台小票'),
    position(2, '后厨', '后厨小票机'),
    position(3, '其它A', '水吧云打印', '921600318'),
    position(4, '其它B'),
    position(5, '其它C'),
    position(6, '其它D')
  ],
  cloud: [{ name: '水吧云打印', sn: '921600318' }] as CloudPrinterDevice[],
  templates: { 1: allOn(receiptSwitches), 3: null as string | null }
}))

/** The printer of receipts and statements. */
export function checkoutPrinter(shop: Shop) {
  const { printname, sn } = printing(shop).positions[0]!
  return { printname, sn }
}

/** The places that print the tickets of goods; `names` as the goods carry them, joined by ",". */
export const printersOf = (shop: Shop, names: string) =>
  printing(shop).positions.filter(({ name, printname }) => printname && names.split(',').includes(name))
