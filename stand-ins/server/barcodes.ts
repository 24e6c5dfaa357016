import type { FoundGoods } from '../../contract'

/** What the public databases know of some barcodes. */
const known: [name: string, brand: string, category: string, price: number][] = [
  ['金骏眉礼盒', '武夷春', '茶叶', 268],
  ['铁观音 250g', '安溪人家', '乌龙茶', 96],
  ['柠檬味汽水 330ml', '清泉', '饮料', 4.5],
  ['白瓷盖碗', '景德窑', '日用百货', 58],
  ['手剥松子', '林间', '坚果炒货', 29.9]
]

/** Codes that begin with 69 stand in the domestic database, with 50 in the other; nobody knows the rest. */
export function publicGoods(code: string): FoundGoods['pub'] {
  const source = { 69: 'aliyun', 50: 'openfood' }[code.slice(0, 2)]
  const [name, brand, category, price] = known[Number(code.at(-1)) % known.length] ?? []
  return source && name ? { name, brand: brand!, image: '', source, category: category!, price: price! } : undefined
}
