/*
 * Checks what a supplier may do with its own listings, and how these affect carts, reviews and
 * text templates. Each test starts from a rebuilt company with shop 9 as the supplier, and `named`
 * looks a listing up afresh, so states are read after the change.
 */
import { beforeEach, expect, it } from 'vitest'
import type { ListingToSave } from '../../../contract'
import { company, resetCompany } from '../company'
import type { Deed } from '../visit'
import { cartOf, putInCart } from './mallCart'
import { deleteTemplate, templates } from './mallTemplates'
import { decideListings, moveListings, ownListings, saveListing, saveListingText } from './ownListings'
import { correctStock } from './stock'

let deed: Deed
beforeEach(() => {
  resetCompany()
  const shop = company.shops.find(({ id }) => id === 9)!
  deed = { shop, operator: company.staff.find(({ account }) => account === 'ware')!, at: new Date() }
})

const named = (name: string) => ownListings(deed.shop).find(({ GoodsName }) => GoodsName === name)!
/**
 * A new listing that has what `saveListing` asks for; a test replaces just the fields it is about.
 */
const given = (changes: Partial<ListingToSave>): ListingToSave => ({
  Id: 0,
  GoodsName: '新茶',
  Class: '茶类',
  GoodClass: '绿茶',
  Brand: '山岚',
  Yongjin: 5,
  Isyufu: false,
  Sort: 1,
  Yufumoney: 0,
  delId: '',
  upId: [],
  addId: [{ Id: 0, SouId: 0, DesId: 902, GoodsNameCopy: '小罐' }],
  ...changes
})

it('a supplier changes its own listings, and none that is on sale or under review', () => {
  const other = company.shops.find(({ id }) => id === 10)!
  const { Id: foreign } = ownListings(other)[0]!
  const { Id: onSale } = named('安吉白茶200g')
  expect(() => saveListing(deed, given({ Id: foreign }))).toThrow('商品不存在')
  // The supplier's own listing comes first and the foreign one second. All are looked up before
  // one is moved, so the first stays on sale, with state 1.
  expect(() => moveListings(deed.shop, [String(onSale), String(foreign)], 0)).toThrow('商品不存在')
  expect(named('安吉白茶200g').State).toBe(1)
  expect(() => saveListing(deed, given({ Id: onSale }))).toThrow('需要先下架')
  expect(() => saveListingText(deed.shop, named('祁门红茶 秋季预售').Id, 'text', '', '')).toThrow('需要先下架')
  // goods of another supplier are none of its own
  expect(() => saveListing(deed, given({ addId: [{ Id: 0, SouId: 0, DesId: 1001, GoodsNameCopy: '盖碗' }] }))).toThrow()
})

it('a variant that gets another name is still the one that lies in a cart', () => {
  const buyer = { ...deed, shop: company.shops[0]! }
  const listing = named('安吉白茶200g')
  const [{ Id, goods_id }] = listing.offers as [(typeof listing.offers)[number]]
  correctStock(deed, goods_id, 3, '')
  putInCart(buyer, listing.Id, goods_id, 1)
  // Set by hand, because `saveListing` accepts states 0 and 2 alone; it goes back to 1 before the
  // buyer adds more. The offer keeps its number and object, so 1 and 2 pieces join in one line of
  // 3 under the new name.
  listing.State = 2
  const upId = [{ Id, SouId: listing.Id, DesId: goods_id, GoodsNameCopy: '小罐' }]
  saveListing(deed, given({ Id: listing.Id, addId: [], upId }))
  listing.State = 1
  putInCart(buyer, listing.Id, goods_id, 2)
  expect(cartOf(buyer.shop).map(({ offer, quantity }) => [offer.name, quantity])).toEqual([['小罐', 3]])
})

// On sale or already taken down ends at 2; a listing that is neither goes back to 0.
it.each([
  ['安吉白茶200g', 2],
  ['祁门红茶250g', 2],
  ['祁门红茶 秋季预售', 0],
  ['茉莉花茶 七窨', 0]
])('%s is taken down to %i', (name, state) => {
  moveListings(deed.shop, [String(named(name).Id)], 0)
  expect(named(name).State).toBe(state)
})

it('only what was handed in is decided', () => {
  decideListings(deed.shop, false)
  // A refusal turns 3 into 4 and leaves states 1 and 2 as they are.
  expect([named('祁门红茶 秋季预售').State, named('安吉白茶200g').State, named('祁门红茶250g').State]).toEqual([
    4, 1, 2
  ])
})

it('a template stays as long as a listing uses it', () => {
  const { shop } = deed
  const listing = named('祁门红茶250g')
  saveListingText(shop, listing.Id, 'text', '<p>新</p>', 952)
  expect(deleteTemplate(shop, 'text', 952)).toBe(false)
  // An empty template number clears the link to 952, and nothing else holds the template then.
  saveListingText(shop, listing.Id, 'text', '<p>新</p>', '')
  expect(deleteTemplate(shop, 'text', 952)).toBe(true)
  expect(templates(shop).text.map(({ Id }) => Id)).toEqual([951, 953])
})
