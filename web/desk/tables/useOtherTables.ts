import { computed, ref, shallowRef, watch } from 'vue'
import type { BoardRoom } from '../../../contract'
import { ofThisLogin, quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { rowOf } from '../board/rooms'
import type { RoomVisit } from '../visit'
import { otherUsedRooms, type RoomGroup } from './rooms'

type Table = RoomGroup['rooms'][number]

const billOf = (row: BoardRoom | undefined) => Number(row?.billid) || undefined

async function readBill(id: number) {
  const rows = await quietly(post('Default/GetRoomById', { Id: String(id) }))
  return billOf(rows?.[0])
}

/**
 * The other tables in use, of which a bill takes some in, or gives goods to one. The server is told their rooms alone:
 * whoever sits there by then would get it. So each is known by the bill that it had when it was offered.
 */
export function useOtherTables(visit: RoomVisit, offered: RoomGroup[]) {
  const { board } = visit.desk
  const tables = shallowRef<RoomGroup[]>([])
  const ids = ref<number[]>([])
  const chosen = computed(() => tables.value.flatMap(({ rooms }) => rooms.filter(({ id }) => ids.value.includes(id))))
  const known = new Map<number, number | Promise<number | undefined>>([[visit.room.roomid, visit.bill.Id]])

  function offer(found: RoomGroup[]) {
    tables.value = found
    for (const { id } of found.flatMap(({ rooms }) => rooms)) {
      const bill = billOf(rowOf(board.data, id))
      if (bill && !known.has(id)) known.set(id, bill)
    }
  }
  offer(offered)

  // the board may show the rooms of one kind or state alone
  watch(ids, (now, before) => {
    for (const id of now) {
      if (!before.includes(id) && typeof known.get(id) !== 'number') known.set(id, readBill(id))
    }
  })

  /** The name of a table that has another bill by now. Where nobody can tell, that stands in nobody's way. */
  async function ifChanged({ id, name }: Table) {
    const [before, now] = await Promise.all([known.get(id), readBill(id)])
    if (!before || !now || before === now) return []
    // whoever chooses it again means these guests
    known.set(id, now)
    // it has missed that
    if (rowOf(board.data, id)) board.rereadRoom(id)
    return [name]
  }

  return {
    tables,
    /** Of those that are chosen. */
    ids,
    chosen,
    /** Sends what is done to these tables, unless other guests sit at one of them by now: refuses then, like the server. */
    async sendTo<Answer>(meant: readonly Table[], send: () => Promise<Answer>) {
      const names = (await ofThisLogin(Promise.all(meant.map(ifChanged)))).flat().join('、')
      if (!names) return send()
      // after a slow answer others may be chosen
      ids.value = ids.value.filter(id => meant.every(table => table.id !== id))
      return { code: '0' as const, result: `${names}现在是另一桌客人的账单，没有提交，请核对后重新选择` }
    },
    /** Offers those that are in use now: another desk may have settled or moved one. */
    async renew() {
      const found = await otherUsedRooms(visit.room.roomid)
      if (found) offer(found)
    }
  }
}
