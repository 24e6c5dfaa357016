import type { OrderedGoods } from '../../contract'
import { board } from './answers/board'
import { billsOf } from './books/bills'
import { order } from './books/lines'
import { house, type Room } from './books/rooms'
import { openTable } from './books/tables'
import { minutesLater, now } from './clock'
import { company, nextId, type Shop } from './company'
import { stockroom } from './books/stock'
import { desksOf } from './sessions'

/** A table of the shop: one in use, when there is any. */
function someTable(shop: Shop) {
  const tables = board(shop, now()).flatMap(({ name, rooms }) => rooms.map(room => ({ ...room, category: name })))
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
    const bill = billsOf(shop).findLast(({ state }) => state === 1)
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

/** Enlarges a shop to so many rooms, two of three in use. */
export function growTo(shop: Shop, count: number) {
  const { categories, rooms } = house(shop)
  while (rooms.length < count) {
    const category = categories[rooms.length % categories.length]!
    const room: Room = { ...rooms[0]!, Id: nextId(), name: `${category.name[0]}${rooms.length + 1}`, category }
    rooms.push(room)
    if (rooms.length % 3 === 0) continue
    const deed = { shop, operator: company.staff[1]!, at: minutesLater(now(), -(rooms.length % 200) - 5) }
    const { Id } = openTable(deed, {
      roomid: room.Id,
      rule: category.default_billing_type,
      opened: deed.at,
      peoples: 1,
      opuser: deed.operator.Id
    })
    order(deed, Id, [{ goods_id: 12, quantity: 2, by: deed.operator.Id }])
  }
  desksOf(shop).push('UpateRooms', '')
}
