import type { OrderedGoods, TicketPrinterRow } from '../../../contract'
import { summed } from '../../core/money'
import { grouped } from '../list/groups'
import { shortest } from './receiptContent'
import { plainForTicket, ticketRule } from './ticketText'

export interface TicketLine {
  goodsId: number | string
  name: string
  quantity: number
  /** What else the kitchen has to know, each on a line of its own: labels, and what a package holds. */
  notes?: string[]
  remark?: string
  /** Only the orders of guests show amounts. */
  amount?: number
}

export interface Ticket {
  kind: '商品点单' | '取消点单'
  table: string
  time: string
  lines: TicketLine[]
}

/** Ordered goods as the kitchen reads them. */
export const orderedLine = (goods: OrderedGoods): TicketLine => ({
  goodsId: goods.Id,
  name: goods.GoodsName,
  quantity: Number(goods.quantity),
  notes: [
    ...(goods.LabelNames ? [goods.LabelNames] : []),
    ...(goods.baohangood ?? []).map(({ GoodsName, quantity }) => `${GoodsName} x${quantity}`)
  ],
  remark: goods.Remark
})

/** The serial number of a cloud printer; empty for a printer of this computer. */
export const serialOf = ({ sn }: TicketPrinterRow) => (sn && sn !== 'null' ? sn : '')

const deviceOf = (row: TicketPrinterRow) => serialOf(row) || row.printname || ''

/** A desk order makes one ticket for each printer entry of the shop, a guest's order one for each device. */
export const by = { entry: (row: TicketPrinterRow) => row.name, device: deviceOf }

/** Which lines go together on a ticket, and the printers that print it. Each line stands on it once. */
export const ticketsOf = (rows: TicketPrinterRow[], lines: TicketLine[], keyOf: (row: TicketPrinterRow) => string) =>
  [...grouped(rows, keyOf).values()]
    .map(group => ({
      lines: [...new Set(group.flatMap(({ Id }) => lines.filter(({ goodsId }) => String(goodsId) === String(Id))))],
      printers: [...grouped(group, deviceOf).values()].map(([first]) => first!)
    }))
    .filter(({ lines }) => lines.length)

export const countOf = (lines: TicketLine[]) => shortest(summed(...lines.map(({ quantity }) => quantity)))

/** The ticket for a cloud printer: a text with layout tags. */
export function ticketText({ kind, table, time, lines }: Ticket) {
  const gap = ' '.repeat(9)
  const title = plainForTicket(table)
  const goods = lines.flatMap(({ name, quantity, amount, notes = [], remark }) => [
    `${plainForTicket(name)}${gap}x${quantity}${amount === undefined ? '' : `${gap}￥${amount}`}`,
    ...notes.map(plainForTicket),
    ...(remark ? [`备注：${plainForTicket(remark)}`] : [])
  ])
  return [
    `<CB>${kind}`,
    `<L><N>${ticketRule}`,
    `<L><N>桌台:${title}`,
    `<L><N>${kind === '商品点单' ? '下单' : '取消'}时间:${time}`,
    ticketRule,
    '',
    `<C><N>---${title}---`,
    '',
    `<L><N>${goods.join('\n')}`,
    '',
    ticketRule,
    `<R>点单总数:<B>${countOf(lines)}</B></R>`,
    ticketRule,
    '<BR>'
  ].join('\n')
}
