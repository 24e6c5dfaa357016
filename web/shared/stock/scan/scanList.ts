import type { FoundGoods, GoodsClass } from '../../../../contract'
import type { ScanGunStatus } from '../../../core/scanGun'
import { guessClass } from './guessClass'

/** Goods that were looked up by their code, and the list that they are put on. Lines are replaced, never changed. */

export type ScanWay = 'in' | 'out'

export interface ScanHit {
  code: string
  name: string
  brand: string
  image: string
  /** The public database that knows them. */
  source: string
  category: string
  /** The shop has these goods. */
  local: boolean
  /** Goods of the shop; 0 for new ones. */
  id: number
  /** Barcode of the shop's goods. */
  goodsId: string
  price: number
  xPrice: number
  /** 0 for none. */
  classId: number
  className: string
  stock: number
  unit: string
}

export interface ScanListLine extends Omit<ScanHit, 'source' | 'unit'> {
  dir: ScanWay
  /** Empty while another one is typed. */
  qty: number | ''
}

/** What was typed for a hit. */
export interface ScanEntry {
  qty: number | ''
  price: number | ''
  xPrice: number | ''
  classId: number | ''
}

/** New goods belong to no class until somebody says to which. */
export const needsClass = ({ local, classId }: Pick<ScanHit, 'local' | 'classId'>) => !local && !classId

const number = (value: unknown) => Number(value) || 0

/** The record with the field names that begin with a small letter, however they were written. */
const anyCase = (record: object | null | undefined) =>
  record &&
  (Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name.charAt(0).toLowerCase() + name.slice(1), value])
  ) as Record<string, unknown>)
const text = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')

/** What was found for a code; nothing where nobody knows it. Goods that go out must be the shop's own. */
export function hitOf(
  code: string,
  { local, pub }: FoundGoods,
  way: ScanWay,
  classes: readonly GoodsClass[]
): ScanHit | undefined {
  const none = { code, brand: '', image: '', source: '', category: '', classId: 0, className: '', stock: 0, unit: '' }
  const own = anyCase(local)
  if (own)
    return {
      ...none,
      name: text(own.goodsName) || '未命名商品',
      local: true,
      id: number(own.id),
      goodsId: text(own.goodsID) || code,
      price: number(own.price),
      xPrice: number(own.xPrice),
      className: text(own.className),
      stock: number(own.stockNum),
      unit: text(own.measureUnit)
    }
  const known = anyCase(pub)
  const name = text(known?.name)
  if (way === 'out' || !known || !name) return
  const category = text(known.category)
  const price = number(known.price)
  const { Id: classId = 0, ClassName: className = '' } = guessClass(name, category, classes) ?? {}
  return {
    ...none,
    name,
    brand: text(known.brand),
    image: text(known.image),
    source: text(known.source),
    category,
    local: false,
    id: 0,
    goodsId: code,
    price,
    xPrice: price,
    classId,
    className
  }
}

interface ScanChange {
  lines: readonly ScanListLine[]
  refusal?: string
}

/** Puts a hit on the list: on the line that its code has in this direction, or on a new one. */
export function addHit(
  lines: readonly ScanListLine[],
  { source: _source, unit: _unit, ...hit }: ScanHit,
  dir: ScanWay,
  { qty, price, xPrice, classId }: ScanEntry,
  classes: readonly GoodsClass[]
): ScanChange {
  const refuse = (refusal: string) => ({ lines, refusal })
  if (!qty) return refuse('请填写数量')
  if (dir === 'out' && !hit.local) return refuse('出库只能选择店内已有商品')
  if (dir === 'out' && hit.stock < qty) return refuse(`库存不足，当前库存 ${hit.stock}`)
  let own = { classId: hit.classId, className: hit.className }
  if (dir === 'in' && needsClass(hit)) {
    const chosen = classes.find(({ Id }) => Id === classId)
    if (!chosen) return refuse('请选择商品分类')
    own = { classId: chosen.Id, className: chosen.ClassName }
  }
  const prices = dir === 'in' ? { price: number(price), xPrice: number(xPrice) } : {}
  const at = lines.findIndex(line => line.dir === dir && line.code === hit.code)
  if (at < 0) return { lines: [...lines, { ...hit, ...own, ...prices, dir, qty }] }
  const line = lines[at]!
  const fresh = { ...prices, ...(dir === 'in' && own.classId ? own : {}), stock: hit.stock }
  const more = { ...line, ...fresh, qty: number(line.qty) + qty }
  return { lines: lines.with(at, more) }
}

/** Why the lines of one direction can't be booked. */
export function listFault(lines: readonly ScanListLine[], dir: ScanWay): string | undefined {
  if (!lines.length) return dir === 'in' ? '入库清单是空的' : '出库清单是空的'
  if (lines.some(({ qty }) => !qty)) return '请填写数量'
  if (dir === 'in') {
    const open = lines.find(needsClass)
    return open && `请为 ${open.name} 选择商品分类`
  }
  const short = lines.find(({ stock, qty }) => stock < number(qty))
  return short && `${short.name} 库存不足，当前库存 ${short.stock}`
}

/** What is left to book: the other direction, and what was scanned since these lines were sent. */
export const withoutSent = (lines: readonly ScanListLine[], sent: readonly ScanListLine[]) =>
  lines.flatMap(line => {
    const booked = sent.find(({ dir, code }) => dir === line.dir && code === line.code)
    if (!booked) return [line]
    const qty = number(line.qty) - number(booked.qty)
    return qty > 0 ? [{ ...line, qty }] : []
  })

/** How the scanner of this workstation stands, and whether one can scan with it at once. */
export function gunNote({ explicit, mode, connected, name, baudRate }: ScanGunStatus) {
  const note = (text: string, isReady: boolean) => ({ text, isReady })
  if (!explicit) return note('还没有绑定扫码枪。可以先把光标放在条码框里，用键盘模式扫描。', false)
  if (mode === 'hid') {
    if (!connected) return note('已绑定 USB 扫码枪，但这把枪还没连上。', false)
    return note(`已绑定扫码枪：USB${name ? ` · ${name}` : ''}。直接扫描`, true)
  }
  if (mode === 'serial') {
    if (!connected) return note('已绑定串口扫码枪，但端口还没连上。', false)
    return note(`已绑定扫码枪：串口 · ${baudRate || 9600}。直接扫描`, true)
  }
  return note('已绑定扫码枪：键盘模式。光标在条码框里直接扫描。', true)
}
