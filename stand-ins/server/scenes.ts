import type { OrderedGoods } from '../../contract'
import { ledger } from './bills'
import { board } from './board'
import { company, type Shop } from './company'
import { stockroom } from './goods'
import { desksOf } from './sessions'

/** A table of the shop: one in use, when there is any. */
function someTable(shop: Shop) {
  const tables = board(shop).flatMap(({ name, rooms }) => rooms.map(room => ({ ...room, category: name })))
  return tables.find(({ state }) => state === 1) ?? tables[0]
}

type Desks = ReturnType<typeof desksOf>
type Table = NonNullable<ReturnType<typeof someTable>>

/** What happens at the tables of a shop while somebody watches its desk. */
const scenes: Record<string, (desks: Desks, table: Table, shop: Shop) => void> = {
  order({ push }, { roomid, roomname, category }, shop) {
    const goods = stockroom(shop).goods.filter(({ Id }) => [1, 9, 11].includes(Id))
    push('SendToWxDiandan', {
      catename: category,
      roomname,
      roomid,
      goodlist: goods.map(({ Id, GoodsName, Price }, index) => ({
        goods_id: Id,
        discountprice: Price,
        quantity: index + 1,
        memo: GoodsName
      })),
      goodids: goods.map(({ Id }) => `${Id},`).join(''),
      staffNote: '茶淡一点'
    })
  },
  kitchen({ push }, { roomid, roomname, category }, shop) {
    const goods = stockroom(shop).goods.filter(({ Id }) => [2, 10].includes(Id))
    const lines: OrderedGoods[] = goods.map(({ Id, GoodsName }) => ({ Id, GoodsName, quantity: 2, Remark: '少糖' }))
    push('PrintGoods', {
      goodlist: JSON.stringify(lines),
      goodids: goods.map(({ Id }) => `${Id},`).join(''),
      printlogo: '商品点单',
      roomid,
      roomname: `${category}-${roomname}`,
      is_print: 1
    })
  },
  call: ({ push }, { roomid, roomname, category }) =>
    push('Callservice', { text: `${category}-${roomname} 呼叫服务员`, roomid }),
  again: ({ push }, { roomid }) => push('Callservice', { text: '这桌刚叫过', roomid, kind: 'wait' }),
  checkout: ({ push }, { roomid, roomname, category }) =>
    push('Callservice', { text: `${category}-${roomname} 客户呼叫结账`, roomid, kind: 'checkout' }),
  member: ({ push }, { roomid, roomname, category }) =>
    push('MemRegister', { text: `${category}-${roomname}`, roomid, level: '银卡会员' }),
  print({ push }, _table, shop) {
    const bill = ledger(shop).bills.findLast(({ state }) => state === 1)
    push('Printbill', { id: bill?.Id ?? 0, types: 0, jiezhang: '主账单', totalMoney: 0 })
  }
}

export function playScene(name: string) {
  const scene = scenes[name]
  if (!scene) throw new Error(`No such scene; there are ${Object.keys(scenes).join(', ')}`)
  for (const shop of company.shops) {
    const table = someTable(shop)
    if (table) scene(desksOf(shop), table, shop)
  }
}
