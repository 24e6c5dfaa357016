import { computed, shallowRef } from 'vue'
import type { ConsumptionBill } from '../../contract'
import { post } from '../core/requests'
import { say } from '../core/say'
import { applyActivities } from '../shared/bill/prices'
import { readRoomBill, type RoomBillRecord } from '../shared/bill/record'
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
  /** The loaded bill; only for what stands behind `record`. */
  readonly bill: ConsumptionBill
  /** Goods, room and service of the bill and of those merged into it. */
  readonly due: number
  /** Loads the record again; only the newest answer counts. Dialogs close when the room has no open bill any more. */
  reload(): Promise<void>
  /** This desk itself moves, merges or settles the bill: nobody tells it that the bill has left its room. */
  readonly isLeaving: boolean
  /**
   * Wraps the request that takes the bill out of its room: `await visit.leave(post('Tea/Trans', ...))`. The room's push
   * may arrive before its answer. A refused or failed request leaves the bill where it was.
   */
  leave<Answer extends { code: string }>(request: Promise<Answer>): Promise<Answer>
}

export function visitRoom(desk: Desk, room: ChosenRoom): RoomVisit {
  const record = shallowRef<RoomBillRecord>()
  let newest = 0

  async function reload() {
    const mine = ++newest
    const answer = await post('Tea/GetRoomBill', { roomids: room.roomid }).catch((error: unknown) => say.failure(error))
    // callers wait for this, so an overtaken load ends like any other and changes nothing
    if (!answer || mine !== newest) return
    if (answer.code === '0') return say.error(answer.result)
    const loaded = readRoomBill(answer.result)
    if (!loaded) {
      say.warning('桌台已经更新，请手动刷新桌台！')
      desk.dialogs.closeAbout(room.roomid, ({ props }) => props.visit !== visit)
      desk.board.reread(room.roomid)
      return
    }
    record.value = loaded
    if (Number(loaded.currentBill.state) === 0) desk.board.noteAmount(loaded.currentBill, due.value)
    void priceByActivities(loaded)
  }

  /** The lines show the member's prices at once and those of the activities when they are known. */
  async function priceByActivities(loaded: RoomBillRecord) {
    const isMember = Number(loaded.currentBill.vipcard) > 0
    const answer = await post('Activity/GetActivityListGoods', { type: isMember ? 0 : 1 }).catch(() => undefined)
    if (record.value !== loaded || !Array.isArray(answer?.result)) return
    const lines = loaded.currentBillDetail.map(line => ({ ...line }))
    applyActivities(lines, answer.result, isMember)
    record.value = { ...loaded, currentBillDetail: lines }
  }

  const due = computed(() => {
    if (!record.value) return 0
    const { currentBill: bill, mergeBillsTotal } = record.value
    return Number(bill.phraseMoney) + Number(bill.roomMoney) + Number(bill.serviceMoney) + mergeBillsTotal
  })

  let isLeaving = false

  async function leave<Answer extends { code: string }>(request: Promise<Answer>) {
    isLeaving = true
    let left = false
    try {
      const answer = await request
      left = answer.code !== '0'
      return answer
    } finally {
      isLeaving = left
    }
  }

  const visit: RoomVisit = {
    desk,
    room,
    reload,
    leave,
    get isLeaving() {
      return isLeaving
    },
    get record() {
      return record.value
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
