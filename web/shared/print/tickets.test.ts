/*
 * Checks how printer rows and ordered lines become tickets, and the exact text sent to a cloud
 * printer. The first table writes each ticket as "names > printers", so grouping and removal of
 * duplicates can be read from short strings.
 */
import { expect, it } from 'vitest'
import type { TicketPrinterRow } from '../../../contract'
import { by, orderedLine, ticketsOf, ticketText, type TicketLine } from './tickets'

const row = (Id: number, name: string, printname: string, sn: string | null = ''): TicketPrinterRow => ({
  Id,
  name,
  printname,
  sn
})
const line = (goodsId: number, name: string): TicketLine => ({ goodsId, name, quantity: 1 })
const tea = line(1, '龙井')
/**
 * It shares goods id 1 with `tea`, so a row for id 1 finds both lines, yet they are separate
 * objects and both stay on the ticket.
 */
const gift = line(1, '龙井（赠）')
const cake = line(2, '桂花糕')

// The fourth entry picks the grouping key. In the device case the serial "null" counts as none, so
// that row falls back to its device name F. Goods without an ordered line leave an empty ticket,
// which is dropped.
it.each<[string, TicketPrinterRow[], TicketLine[], keyof typeof by, string[]]>([
  [
    'one ticket for each entry',
    [row(1, '水吧', 'B'), row(2, '后厨', 'K')],
    [tea, cake],
    'entry',
    ['龙井 > B', '桂花糕 > K']
  ],
  [
    'an entry with two devices prints all its lines on both',
    [row(1, '后厨', 'B'), row(2, '后厨', 'K')],
    [tea, cake],
    'entry',
    ['龙井,桂花糕 > B+K']
  ],
  [
    'the same goods paid and as a gift, named twice by the server',
    [row(1, '水吧', 'B'), row(1, '水吧', 'B')],
    [tea, gift],
    'entry',
    ['龙井,龙井（赠） > B']
  ],
  [
    'goods served by two printers',
    [row(1, '水吧', 'B'), row(1, '前台', 'F')],
    [tea, gift],
    'device',
    ['龙井,龙井（赠） > B', '龙井,龙井（赠） > F']
  ],
  [
    'cloud printers without a device name',
    [row(1, '水吧', '', '1'), row(2, '后厨', '', '2'), row(2, '前台', 'F', 'null')],
    [tea, cake],
    'device',
    ['龙井 > #1', '桂花糕 > #2', '桂花糕 > F']
  ],
  ['goods that were not ordered', [row(3, '水吧', 'B')], [tea], 'entry', []]
])('%s', (_, rows, lines, key, expected) => {
  // The array of names turns into text joined by commas, and a printer without a device name shows
  // as "#" and its serial.
  const tickets = ticketsOf(rows, lines, by[key]).map(
    ({ lines, printers }) =>
      `${lines.map(({ name }) => name)} > ${printers.map(({ printname, sn }) => printname || `#${sn}`).join('+')}`
  )
  expect(tickets).toEqual(expected)
})

it('writes the text of a cloud printer, whatever the names hold', () => {
  // The hostile signs sit in the table, a name and a label. "龙井<BR>\n茶" loses the tag, and its
  // line feed becomes one space.
  const text = ticketText({
    kind: '商品点单',
    table: '大厅-<CB>A1',
    time: '2026-05-01 09:30:00',
    lines: [
      orderedLine({ Id: 1, GoodsName: '龙井<BR>\n茶', quantity: 0.2, LabelNames: '淡茶,<B>热', Remark: '少水' }),
      orderedLine({ Id: 3, GoodsName: '双人套餐', quantity: 1, baohangood: [{ GoodsName: '桂花糕', quantity: 2 }] }),
      { goodsId: 2, name: '桂花糕', quantity: 0.1, amount: 18 }
    ]
  })
  const rule = '-'.repeat(32)
  // The total is 0.2 + 1 + 0.1 = 1.3: the two cakes inside the package are notes and do not count.
  expect(text).toBe(
    `<CB>商品点单\n<L><N>${rule}\n<L><N>桌台:大厅-A1\n<L><N>下单时间:2026-05-01 09:30:00\n${rule}\n\n` +
      `<C><N>---大厅-A1---\n\n<L><N>龙井 茶         x0.2\n淡茶,热\n备注：少水\n双人套餐         x1\n桂花糕 x2\n` +
      `桂花糕         x0.1         ￥18\n\n${rule}\n` +
      `<R>点单总数:<B>1.3</B></R>\n${rule}\n<BR>`
  )
})
