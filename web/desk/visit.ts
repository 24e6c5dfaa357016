import { computed, ref, shallowRef } from 'vue'
import type { ConsumptionBill, GoodsActivity } from '../../contract'
import { quietly, understood } from '../core/accepted'
import { isUnanswered, type Booking } from '../core/booking'
import { post } from '../core/requests'
import { say } from '../core/say'
import { placeOf, type BillPlace } from '../shared/bill/place'
import { applyActivities } from '../shared/bill/prices'
import { readRoomBill, type RoomBillRecord } from '../shared/bill/record'
import type { SelectedGoodsLine } from '../shared/goods/basket'
import { closeRoom } from './closeRoom'
import type { ChosenRoom, Desk } from './desk'

/**
 * One room's open bill while somebody works on it. Every dialog keeps the visit that it was opened for, so that none
 * ever shows or changes another room's bill. A visit starts without a record; operations reload it, nobody patches it.
 */
export interface RoomVisit {
  readonly desk: Desk
  readonly room: ChosenRoom
  /** Nothing until the first answer has arrived. */
  readonly record: RoomBillRecord | undefined
  /** The record is being read again: what is shown may be over. */
  readonly isReading: boolean
  /** The loaded bill; only for what stands behind `record`. */
  readonly bill: ConsumptionBill
  /** Goods, room and service of the bill and of those merged into it. */
  readonly due: number
  /** Goods that somebody is picking for the bill and that are not on it yet. */
  picked(): readonly SelectedGoodsLine[]
  /** Where they stand; nothing when the picking has ended. */
  pickFrom(lines?: () => readonly SelectedGoodsLine[]): void
  /**
   * Loads the record again: from then on it is at least as new as this call. Dialogs close when the bill is no longer the
   * open one of its room. Gives whether an answer has come; that none has is told.
   */
  reload(): Promise<boolean>
  /**
   * A change of this bill, for `carryOut()`. Should no answer come, the record is read again, and `arrived` tells from
   * it and from the one before whether the change is there.
   */
  change(
    what: string,
    name: string,
    arrived: (now: RoomBillRecord, before: RoomBillRecord) => boolean | undefined
  ): Booking
  /** The same for what takes the bill out of its room. */
  departure(what: string, name: string, left: (place: BillPlace) => boolean): Booking
  /** Closes what was opened for this visit, but nothing that was opened for the room since. */
  close(): void
  /** This desk itself moves, merges or settles the bill: nobody tells it that the bill has left its room. */
  readonly isLeaving: boolean
  /**
   * Wraps the work that takes the bill out of its room, whose push may arrive before the answer. Work that ends with
   * nothing leaves the bill where it was, unless its `booking` still waits for an answer: that one closes what is open.
   */
  leave<Result>(work: Promise<Result>, booking?: Booking): Promise<Result>
}

export function visitRoom(desk: Desk, room: ChosenRoom): RoomVisit {
  const record = shallowRef<RoomBillRecord>()
  let asked = 0
  let heard = 0
  const reading = ref(0)

  const ask = (roomids = room.roomid) => post('Tea/GetRoomBill', { roomids })

  /** A bill as it is now, also at another table; nothing where it is not open any more. */
  async function readAgain(id: number) {
    const place = await placeOf(id)
    const answer = place?.state === 0 && (await quietly(ask(place.roomid)))
    const now = answer ? readRoomBill(answer) : undefined
    return now?.currentBill.Id === id ? now : undefined
  }

  async function reload() {
    const mine = ++asked
    reading.value++
    // a lost answer right behind a success would read as if that had failed
    const answer = record.value ? ask().catch(() => ask()) : ask()
    const found = await understood(answer, result => ({ loaded: readRoomBill(result) }))
    reading.value--
    // only what is newer than the shown bill counts; callers don't wait for the next load, which every push begins
    if (found && mine >= heard) {
      heard = mine
      take(found.loaded)
    }
    return !!found
  }

  function take(loaded: RoomBillRecord | undefined) {
    const shown = record.value?.currentBill.Id
    // the next guests may sit there by now: what was begun for this bill is not to end up on theirs
    if (!loaded || (shown !== undefined && loaded.currentBill.Id !== shown)) {
      say.warning('桌台已经更新，请手动刷新桌台！')
      closeRoom(desk.dialogs, room.roomid, '桌台已经更新', ({ props }) => props.visit !== visit)
      desk.board.rereadRoom(room.roomid)
      return
    }
    void show(loaded)
    if (Number(loaded.currentBill.state) === 0) desk.board.noteAmount(loaded.currentBill, due.value)
  }

  /** The activities as they were last, by the kind of guest: no price jumps back while they are asked for again. */
  const activities = new Map<0 | 1, GoodsActivity[]>()

  /** The lines show the member's prices at once, and those of the activities as soon as they are known. */
  async function show(loaded: RoomBillRecord) {
    const type = Number(loaded.currentBill.vipcard) > 0 ? 0 : 1
    function price() {
      const lines = loaded.currentBillDetail.map(line => ({ ...line }))
      applyActivities(lines, activities.get(type) ?? [], type === 0)
      return (record.value = { ...loaded, currentBillDetail: lines })
    }
    const shown = price()
    const found = await quietly(post('Activity/GetActivityListGoods', { type }))
    if (!Array.isArray(found)) return
    activities.set(type, found)
    if (record.value === shown) price()
  }

  const due = computed(() => {
    if (!record.value) return 0
    const { currentBill: bill, mergeBillsTotal } = record.value
    return Number(bill.phraseMoney) + Number(bill.roomMoney) + Number(bill.serviceMoney) + mergeBillsTotal
  })

  let isLeaving = false
  let picking: (() => readonly SelectedGoodsLine[]) | undefined

  const visit: RoomVisit = {
    desk,
    room,
    picked: () => picking?.() ?? [],
    pickFrom: lines => void (picking = lines),
    reload,
    change(what, name, arrived) {
      const before = record.value!
      const { Id } = before.currentBill
      return {
        about: `${what} ${Id}`,
        name: `${room.roomname}${name}`,
        async arrived() {
          const now = await readAgain(Id)
          return now && arrived(now, before)
        }
      }
    },
    departure(what, name, left) {
      const { Id } = visit.bill
      return {
        about: `${what} ${Id}`,
        name: `${room.roomname}${name}`,
        async arrived() {
          const place = await placeOf(Id)
          return place ? left(place) : undefined
        }
      }
    },
    close: () => desk.dialogs.closeAbout(room.roomid, ({ props }) => props.visit !== visit),
    async leave(work, booking) {
      isLeaving = true
      let left = false
      try {
        const result = await work
        left = result !== undefined
        return result
      } finally {
        isLeaving = left
        // what the board has heard meanwhile was taken for this work's own doing
        if (!left && !(booking && isUnanswered(booking))) desk.board.rereadRoom(room.roomid)
      }
    },
    get isLeaving() {
      return isLeaving
    },
    get record() {
      return record.value
    },
    get isReading() {
      return reading.value > 0
    },
    get bill() {
      if (!record.value) throw new Error('the bill is not loaded yet')
      return record.value.currentBill
    },
    get due() {
      return due.value
    }
  }
  return visit
}
