/*
 * Plays events on demand so that the desks have something to react to, and enlarges a shop for
 * trying out many rooms. `playScene` takes a name: `scenes` happen at one table of each shop,
 * `decisions` are made from outside for each shop, and "empty" hands over to `emptyShops`. Most of
 * them first change the books or leave a notice and then push to the desks of that shop. `growTo`
 * stands apart and fills the house with rooms, most of them opened and with an order.
 */
import type { NoticeType, OrderedGoods } from '../../contract'
import { board } from './answers/board'
import { decideMerchant } from './books/applications'
import { billsOf } from './books/bills'
import { tellBuyers } from './answers/mallOrders'
import { order } from './books/lines'
import { acceptRepairs, finishRepairs } from './books/repairs'
import { payOpenCode } from './books/mall'
import { workAtSuppliers } from './books/mallCourse'
import { notify } from './books/notices'
import { house, type Room } from './books/rooms'
import { decideListings } from './books/ownListings'
import { decideBranches } from './books/shops'
import { atSupplier, sendBill } from './books/supplierBills'
import { openTable } from './books/tables'
import { decideWithdrawals, payTopUp } from './books/wallet'
import { minutesLater, now } from './clock'
import { company, nextId, type Shop } from './company'
import { stockroom } from './books/stock'
import { emptyShops } from './firstDay'
import { desksOf } from './sessions'
import type { Deed } from './visit'

/** A table of the shop: one in use, when there is any. */
function someTable(shop: Shop) {
  const tables = board(shop, now()).flatMap(({ name, rooms }) => rooms.map(room => ({ ...room, category: name })))
  // Without a table in use the first one serves; a shop without tables gives undefined, and its
  // scene is left out.
  return tables.find(({ state }) => state === 1) ?? tables[0]
}

type Desks = ReturnType<typeof desksOf>
type Table = NonNullable<ReturnType<typeof someTable>>

/** Tells the shop of something, beside the push that its desks hear. */
function tell(shop: Shop, type: NoticeType, text: string) {
  // The notice is written before the push, so a desk that asks for its notices on hearing it finds
  // the new one.
  notify({ shop, at: now() }, type, text)
  desksOf(shop).push('UpdateSmsall', '')
}

/** The supplier whose goods every shop has on its shelves. */
const tea = 9

/** What happens at the tables of a shop while somebody watches its desk. */
const scenes: Record<string, (desks: Desks, table: Table, shop: Shop) => void> = {
  // Only announces an order, without adding lines to a bill. The quantities count up from 1 to 3,
  // and each id carries its own comma, as in "1,9,11,".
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
    tell(shop, 3, `${category}-${roomname}已扫码点单;${goods.map(({ GoodsName }) => GoodsName).join()}`)
  },
  kitchen({ push }, { roomid, roomname, category }, shop) {
    const goods = stockroom(shop).goods.filter(({ Id }) => [2, 10].includes(Id))
    // This push carries its goods as a JSON text, unlike the order above, which sends the list
    // itself.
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
  call({ push }, { roomid, roomname, category }, shop) {
    const text = `${category}-${roomname} 呼叫服务员`
    push('Callservice', { text, roomid })
    tell(shop, 4, text)
  },
  // Leaves no notice, unlike a first call: the desks only hear the push.
  again: ({ push }, { roomid }) => push('Callservice', { text: '这桌刚叫过', roomid, kind: 'wait' }),
  checkout({ push }, { roomid, roomname, category }, shop) {
    const text = `${category}-${roomname} 客户呼叫结账`
    push('Callservice', { text, roomid, kind: 'checkout' })
    tell(shop, 4, text)
  },
  member({ push }, { roomid, roomname, category }, shop) {
    push('MemRegister', { text: `${category}-${roomname}`, roomid, level: '银卡会员' })
    tell(shop, 9, `${category}-${roomname} 有新会员加入`)
  },
  replenish({ push }, _table, shop) {
    // The notice below repeats these amounts in words, so change both together.
    sendBill(atSupplier(tea, now()), shop, [
      { goods_id: 917, quantity: 10, price: 28 },
      { goods_id: 916, quantity: 12, price: 14 }
    ])
    push('ReplenishmentNotice', '')
    tell(shop, 8, '供应商已发起补货：松子 10 袋，花生酥 12 盒，请注意查收')
  },
  takeback({ push }, _table, shop) {
    // A negative quantity marks goods that go back to the supplier.
    sendBill(atSupplier(tea, now()), shop, [{ goods_id: 916, quantity: -5, price: 14 }])
    push('ReturnOrder', '')
    tell(shop, 8, '供应商已发起回货：花生酥 5 盒，请注意查看')
  },
  print({ push }, _table, shop) {
    // Takes the last bill in the list with state 1; without one the id is 0.
    const bill = billsOf(shop).findLast(({ state }) => state === 1)
    push('Printbill', { id: bill?.Id ?? 0, types: 0, jiezhang: '主账单', totalMoney: 0 })
  }
}

/** What is decided outside the shop, in the name of its owner. */
const decisions: Record<string, (deed: Deed) => void> = {
  topup(deed) {
    // The desks hear of it only when a top-up was really paid, so playing this with nothing
    // waiting stays silent.
    if (payTopUp(deed)) desksOf(deed.shop).push('initShareMoney', '支付成功')
  },
  pay(deed) {
    // Without an open purchase there is nothing to announce, neither to the desks nor to the
    // buyers.
    const paid = payOpenCode(deed)
    if (!paid) return
    desksOf(deed.shop).push('PaySuccess', '购买成功')
    tellBuyers(paid)
  },
  accept({ shop }) {
    // The number tells the two steps of a repair apart: 1 here for accepted, 2 below for finished.
    if (acceptRepairs({ shop })) desksOf(shop).push('BaoxiuMsg', 1)
  },
  repair({ shop }) {
    if (finishRepairs({ shop })) desksOf(shop).push('BaoxiuMsg', 2)
  },
  supplier: deed => tellBuyers(workAtSuppliers(deed)),
  approve: deed => decide(deed, true),
  refuse: deed => decide(deed, false)
}

/** Everything that waits: withdrawals, new shops, the application for online payments, listings in the mall. */
function decide(deed: Deed, isAccepted: boolean) {
  decideWithdrawals(deed, isAccepted)
  decideMerchant(deed.shop, isAccepted)
  decideBranches(deed, isAccepted)
  decideListings(deed.shop, isAccepted)
}

/**
 * Decisions are looked up before scenes, so a name used in both would play the decision. An
 * unknown name throws an error that lists the names to choose from.
 */
export function playScene(name: string) {
  if (name === 'empty') return emptyShops()
  const decision = decisions[name]
  // Goes through a copy of the list, so a shop that is added during a decision is not itself
  // visited in this round.
  if (decision) return [...company.shops].forEach(shop => decision({ shop, operator: company.staff[0]!, at: now() }))
  const scene = scenes[name]
  if (!scene)
    throw new Error(`No such scene; there are ${['empty', ...Object.keys({ ...scenes, ...decisions })].join(', ')}`)
  for (const shop of company.shops) {
    const table = someTable(shop)
    if (table) scene(desksOf(shop), table, shop)
  }
}

/** Enlarges a shop to so many rooms, two of three in use. */
export function growTo(shop: Shop, count: number) {
  // The shop needs at least one category. The rooms are added to the house's own list and so stay
  // there; a shop that already has enough gets none.
  const { categories, rooms } = house(shop)
  while (rooms.length < count) {
    // The categories take turns: with four of them and 18 rooms, the next room belongs to
    // categories[2] and its name ends in 19.
    const category = categories[rooms.length % categories.length]!
    // All that is not set here, such as the seats, is taken over from the first room.
    const room: Room = { ...rooms[0]!, Id: nextId(), name: `${category.name[0]}${rooms.length + 1}`, category }
    rooms.push(room)
    // The new room is already counted, so rooms 19 and 20 are opened while 21 stays free.
    if (rooms.length % 3 === 0) continue
    // Spreads the opening times from 5 to 204 minutes back: room 19 was opened 24 minutes ago.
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
  // One push after the loop covers all the new rooms.
  desksOf(shop).push('UpateRooms', '')
}
