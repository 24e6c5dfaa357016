/*
 * Builds one diary for each shop and plays them all together in order of time, so that a deed in
 * one shop meets what the others have done by then. A `note` only queues its work, and the books
 * change when `play` runs it. The order of the calls still counts: entries of one moment run in
 * the order they were noted, and the rooms that `noteToday` takes must be known before the days
 * are filled.
 */
import { beginShifts } from '../books/handovers'
import { takeOut } from '../books/stock'
import { suppliers } from '../books/suppliers'
import { daysLater, minutesLater, now } from '../clock'
import { company, type Shop } from '../company'
import { setUpActivities } from './activities'
import { noteCalls, noteWallet } from './account'
import { noteClosedRoom } from './closedRoom'
import { noteConsigned } from './consigned'
import { noteCoupons } from './coupons'
import { noteDeposits } from './deposits'
import { diary, play, type Diary } from './diary'
import { fillCards, stopCards, takenHome, topUp } from './people'
import { endShift, fillShelves, keepBook, topUpCard } from './routine'
import { noteDay, type Team } from './days'
import { noteMall, setUpMallPrices } from './mall'
import { noteRepairs } from './repairs'
import { dropSecondCard } from './slips'
import { noteToday } from './today'
import { noteCounts, noteTransfers, noteWarehouse } from './stock'
import { sellTea } from './visits'
import { noteWages } from './wages'

const days = 42
const day = 24 * 60

/**
 * Six weeks of business, up to this afternoon, in a fixed pattern. Everything is done by the functions that the answers
 * call too, so that all lists, cards, shelves and handovers agree.
 */
export function fillShops() {
  // Read once, so that the books of all shops end at the same moment.
  const at = now()
  const shops = company.shops.map(shop => (shop.warehouse ? warehouse(shop, at) : teaHouse(shop, at)))
  play(...shops)
}

/**
 * Local midnight 42 days back; a day below 1 rolls over into the month before.
 */
const beginning = (at: Date) => new Date(at.getFullYear(), at.getMonth(), at.getDate() - days)

function warehouse(shop: Shop, at: Date) {
  const book = diary(shop)
  book.note(beginning(at), 0, suppliers[shop.id]!.keeper, setUpMallPrices)
  noteWarehouse(book, beginning(at), at, suppliers[shop.id]!.keeper)
  return book
}

function teaHouse(shop: Shop, at: Date) {
  const book = diary(shop)
  const { note } = book
  const isMain = shop === company.shops[0]
  // Outside the main shop one person holds every place and hands the shift over to themself.
  const team: Team = isMain ? { cashiers: [13, 15], waiters: [16, 17] } : { cashiers: [18, 18], waiters: [18, 18] }
  const [early, late] = team.cashiers
  const start = beginning(at)
  /** The shift of this afternoon has its own few bills. */
  const end = minutesLater(at, -8 * 60)

  // Noted first, so it runs before the shop's other entries at `start`: they need the cards, the
  // open shift and the stock.
  note(start, 0, 12, deed => {
    if (isMain) fillCards(deed)
    setUpActivities(deed, at)
    beginShifts(deed, 500)
    fillShelves(deed, () => 50, '期初入库')
  })
  const taken = noteToday(book, at)
  noteDeposits(book, start, early)
  if (isMain) noteFixedMembers(book, start, early)
  if (isMain) noteCoupons(book, start, early)
  // Both ends count: 43 days, the last of them today and cut off at `end`.
  for (let index = 0; index <= days; index++) {
    noteDay(book, daysLater(start, index), index, end, taken, team)
  }
  if (isMain) noteClosedRoom(book, start, at, { cashier: early, waiter: 16 }, 12)
  note(end, 0, early, deed => {
    endShift(deed, late, 500)
    if (isMain) stopCards(deed)
  })
  note(at, -100, early, deed => keepBook(deed, 0))
  // the shelves as the journeys find them
  note(at, 0, early, deed => {
    // It has to be `??` and not `||`, because 0 is a real target for goods 8; goods without a
    // target of their own go to 60.
    const rest = fillShelves(deed, id => ({ 4: 2, 8: 0 })[id] ?? 60, '当日补货')
    if (rest.length) takeOut(deed, rest, '临期下架')
  })
  if (isMain) noteTransfers(book, at, early)
  noteCounts(book, at, early)
  noteMall(book, at, isMain ? 12 : early)
  noteConsigned(book, start, at, isMain ? 12 : early)
  noteWallet(book, start, at, 12)
  noteCalls(book, at, early)
  noteRepairs(book, at, early)
  noteWages(book, start, days, 12)
  return book
}

/** The cards that journeys know: what they had and did comes to what they have now. */
function noteFixedMembers({ note }: Diary, start: Date, by: number) {
  // Days 11, 22 and 33: 3 times 79 is the 237 that `fillCards` added to the card's money and held
  // back from its points.
  for (let time = 1; time <= takenHome.times; time++)
    note(start, time * 11 * day + 12 * 60, by, deed => sellTea(deed, 1, 1, [5]))
  note(start, 16 * day + 15 * 60, by, deed => topUpCard(deed, 2, topUp.money, 0))
  note(start, 38 * day + 15 * 60, by, dropSecondCard)
}
