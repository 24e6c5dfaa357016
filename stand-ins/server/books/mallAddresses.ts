/*
 * Keeps each shop's address book for the mall, which starts from the seeds for its id or empty.
 * Saving and deleting change the kept array itself, and `usualAddress` picks from it the address
 * that an order goes to.
 */
import type { MallAddress } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'

const most = 5

const address = (
  Id: number,
  name: string,
  tel: string,
  region: string,
  address_xq: string,
  zipcode: string,
  is_default: 0 | 1
): MallAddress => ({ Id, name, tel, address: region, address_xq, zipcode, is_default })

/**
 * Functions rather than plain arrays, so that each call makes new objects and edits never reach
 * the seeds.
 */
const seeds: Record<number, () => MallAddress[]> = {
  3: () => [
    address(31, '林晓', '13800000013', '浙江省-杭州市-西湖区', '转塘街道茶叶库房 2 号门', '310024', 0),
    address(32, '沈岚', '13800000012', '浙江省-杭州市-上城区', '湖滨路 18 号山岚茶舍', '310006', 1)
  ],
  4: () => [address(41, '方圆', '13800000018', '浙江省-杭州市-西湖区', '龙井路 6 号', '310013', 1)],
  9: () => [
    address(91, '周仓', '13800000014', '浙江省-杭州市-余杭区', '茶汇路 9 号 3 号库', '311100', 0),
    address(92, '售后组', '13800000014', '浙江省-杭州市-余杭区', '茶汇路 9 号 1 号库退货台', '311100', 1)
  ],
  10: () => [address(101, '温言', '13800000022', '江西省-景德镇市-珠山区', '陶溪路 27 号', '333000', 1)],
  11: () => [address(111, '齐安', '13800000023', '浙江省-湖州市-安吉县', '竹海路 3 号', '313300', 1)]
}

/** Where a tea house's purchases go to, and where a supplier's goods come back to. */
export const addressesOf = kept(({ id }) => seeds[id]?.() ?? [])

/** The default one, or the first. */
export const usualAddress = (shop: Shop) =>
  addressesOf(shop).find(({ is_default }) => is_default) ?? addressesOf(shop)[0] ?? refuse('商家还没有填写收货地址')

/** Adds an address (`Id` 0) or changes one. There is one default at most. */
export function saveAddress(shop: Shop, given: MallAddress) {
  const book = addressesOf(shop)
  const known = given.Id ? (book.find(({ Id }) => Id === given.Id) ?? refuse('地址不存在，请刷新')) : undefined
  const { name, tel, address, address_xq } = given
  // The number has eleven digits, a 1 and then 3 to 9 first: 13800000013 passes, 12800000013
  // doesn't.
  if (!name || !address || !address_xq || !/^1[3-9]\d{9}$/.test(tel)) refuse('请填写完整的收货信息')
  if (!known && book.length >= most) refuse(`最多可创建 ${most} 个收货地址`)
  // Comes after all the checks, so a refused address leaves the old default in place. Saving the
  // default with `is_default` 0 leaves none, and `usualAddress` then takes the first.
  if (given.is_default) for (const other of book) other.is_default = 0
  if (known) Object.assign(known, given)
  else book.push({ ...given, Id: nextId() })
}

export function deleteAddress(shop: Shop, id: number) {
  const book = addressesOf(shop)
  // An id that isn't in the book changes nothing.
  book.splice(0, book.length, ...book.filter(({ Id }) => Id !== Number(id)))
}
