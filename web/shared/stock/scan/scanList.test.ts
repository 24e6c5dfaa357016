/*
 * Follows scanned codes on their way to a booking: hitOf turns what was found into a hit, addHit
 * merges hits into lines or refuses them, listFault judges the lines of one direction, and
 * withoutSent takes off what was booked. The hits made at the top are shared, so their stock,
 * prices and classes matter to most cases below.
 */
import { describe, expect, it } from 'vitest'
import type { FoundGoods } from '../../../../contract'
import { addHit, hitOf, listFault, withoutSent, type ScanEntry, type ScanHit, type ScanWay } from './scanList'

const classes = [
  { Id: 8, ClassName: '红茶' },
  { Id: 13, ClassName: '茶具' }
]
const pub = { name: '金骏眉', brand: '武夷春', image: '', source: 'aliyun', category: '茶叶', price: 268 }
/**
 * Its class 绿茶 is not among the classes above, yet lines of these goods must still show that name.
 */
const own = {
  Id: 3,
  GoodsID: '6901',
  GoodsName: '碧螺春',
  Price: 58,
  XPrice: 17,
  ClassName: '绿茶',
  StockNum: 3,
  MeasureUnit: '杯'
}
const tea = hitOf('6901', { local: own }, 'out', classes)!
const bought = hitOf('6902', { pub }, 'in', classes)!
/**
 * Without a class of its own, it needs one from the entry before it can come in.
 */
const odd = { ...bought, code: '6903', name: '松子', classId: 0, className: '' }
/**
 * The empty classId is enough for goods that already have a class.
 */
const one: ScanEntry = { qty: 1, price: 58, xPrice: 17, classId: '' }

describe('what a code stands for', () => {
  it.each<[string, FoundGoods, ScanWay, Partial<ScanHit> | undefined]>([
    ['goods of the shop come first', { local: own, pub }, 'in', { local: true, id: 3, stock: 3, xPrice: 17 }],
    ['new goods with their guessed class', { pub }, 'in', { local: false, id: 0, price: 268, xPrice: 268, classId: 8 }],
    ['what the shop has not cannot go out', { pub }, 'out', undefined],
    ['a record without a name is none', { pub: { ...pub, name: '' } }, 'in', undefined],
    ['nobody knows it', { local: null, pub: null }, 'in', undefined]
  ])('%s', (_what, found, way, hit) => {
    if (hit) expect(hitOf('6901', found, way, classes)).toMatchObject(hit)
    else expect(hitOf('6901', found, way, classes)).toBeUndefined()
  })

  it('the fields may begin with a small letter, or with a capital', () => {
    // These shapes don't fit FoundGoods, hence the casts to never.
    const local = { id: 3, goodsID: '6901', goodsName: '碧螺春', stockNum: 3, xPrice: 17 }
    expect(hitOf('6901', { local } as never, 'in', [])).toMatchObject({ id: 3, name: '碧螺春', stock: 3, xPrice: 17 })
    const capitals = { Name: '可乐', Price: 4.5, Source: 'aliyun' }
    expect(hitOf('6901', { pub: capitals } as never, 'in', [])).toMatchObject({ name: '可乐', price: 4.5 })
  })
})

it.each<[string, ScanHit, ScanWay, Partial<ScanEntry>]>([
  ['请填写数量', tea, 'in', { qty: '' }],
  ['出库只能选择店内已有商品', bought, 'out', {}],
  ['库存不足，当前库存 3', tea, 'out', { qty: 4 }],
  ['请选择商品分类', odd, 'in', {}]
])('%s', (refusal, hit, way, entry) => {
  // A refusal comes with the list as it was, here still empty.
  expect(addHit([], hit, way, { ...one, ...entry }, classes)).toEqual({ lines: [], refusal })
})

it('goods that are scanned again add up, with the newest prices; each direction has its own line', () => {
  // Coming in, 1 and 2 make 3 at the newer cost of 18. Going out, 1 is added at a stock of 1 and 1
  // more at a stock of 3; the sum of 2 passes only if the line took over the newer stock.
  let { lines } = addHit([], tea, 'in', one, classes)
  ;({ lines } = addHit(lines, tea, 'in', { ...one, qty: 2, xPrice: 18 }, classes))
  ;({ lines } = addHit(lines, { ...tea, stock: 1 }, 'out', one, classes))
  ;({ lines } = addHit(lines, tea, 'out', one, classes))
  // one came in meanwhile
  expect(listFault([lines[1]!], 'out')).toBeUndefined()
  ;({ lines } = addHit(lines, odd, 'in', { ...one, classId: 13 }, classes))
  // The last line costs 17 as entered, not the 268 of the public record, and its class name comes
  // from the chosen classId 13.
  expect(lines.map(({ dir, code, qty, xPrice, className }) => [dir, code, qty, xPrice, className])).toEqual([
    ['in', '6901', 3, 18, '绿茶'],
    ['out', '6901', 2, 17, '绿茶'],
    ['in', '6903', 1, 17, '茶具']
  ])
})

it('a list is booked only when each of its lines can be', () => {
  // The quantity of 2 lies within the stock of 3 that tea has, so a fault comes from what a case
  // overrides.
  const line = (hit: ScanHit, dir: ScanWay, more: object = {}) => ({ ...hit, dir, qty: 2, ...more })
  expect([listFault([], 'in'), listFault([], 'out')]).toEqual(['入库清单是空的', '出库清单是空的'])
  expect(listFault([line(tea, 'in', { qty: '' })], 'in')).toBe('请填写数量')
  expect(listFault([line(odd, 'in')], 'in')).toBe('请为 松子 选择商品分类')
  // each scan was within the stock, their sum is not
  expect(listFault([line(tea, 'out', { qty: 4 })], 'out')).toBe('碧螺春 库存不足，当前库存 3')
  // Taking out the whole stock of 3 is allowed; the limit itself is no fault.
  expect(listFault([line(tea, 'out', { qty: 3 })], 'out')).toBeUndefined()
})

it('what was scanned while a booking ran is still to be booked', () => {
  const sent = [{ ...tea, dir: 'in' as const, qty: 2 }]
  // Of the 5 now coming in, 2 were sent, which leaves 3. The line going out has the same code but
  // was not sent, so it keeps its 2.
  const now = [
    { ...sent[0]!, qty: 5 },
    { ...sent[0]!, dir: 'out' as const }
  ]
  expect(withoutSent(now, sent).map(({ dir, qty }) => [dir, qty])).toEqual([
    ['in', 3],
    ['out', 2]
  ])
  // A line whose whole quantity was sent disappears rather than staying with 0.
  expect(withoutSent(sent, sent)).toEqual([])
})
