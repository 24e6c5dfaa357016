import type { TicketPrinterRow } from '../../../contract'
import { grouped } from '../list/groups'
import { plainForTicket, ticketRule } from './ticketText'

export interface TicketLine {
  goodsId: number | string
  name: string
  quantity: number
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

export const countOf = (lines: TicketLine[]) => lines.reduce((count, { quantity }) => count + Number(quantity), 0)

/** The ticket for a cloud printer: a text with layout tags. */
export function ticketText({ kind, table, time, lines }: Ticket) {
  const gap = ' '.repeat(9)
  const title = plainForTicket(table)
  const goods = lines.flatMap(({ name, quantity, amount, remark }) => [
    `${plainForTicket(name)}${gap}x${quantity}${amount === undefined ? '' : `${gap}￥${amount}`}`,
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
