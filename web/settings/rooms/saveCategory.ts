import type { CategoryRecord } from '../../../contract'
import { notDone, readable, resultOf, type Accepted } from '../../core/accepted'
import { post } from '../../core/requests'
import { rowsOf } from '../../shared/list/pageOf'
import { roomsToSave, type NewRoom } from './category'

/** The names of all rooms of a category. The status of the answer counts them, and may be 0. */
export const roomNames = async (cateid: number) =>
  rowsOf(await resultOf(post('Setting/GetRooms', { cateid, pageindex: 1, pagesize: 1000 }), 'code 1')).map(
    ({ name }) => name
  )

/**
 * Saves a category, then its first rooms. What has arrived of an earlier try is not made again, also when its answer was
 * lost. `known` are the categories that were there before.
 */
export function categorySaver(known: readonly number[]) {
  let id = 0
  // sent, and no answer has come: it may have arrived
  let isCategoryUnsure = false
  let areRoomsUnsure = false
  let isSent = false

  async function arrived({ name, roomtype }: CategoryRecord) {
    const groups = await resultOf(post('Setting/GetTypes', { type: roomtype }))
    const found = groups.flatMap(({ DetailItems }) => DetailItems ?? [])
    return found.find(({ Id, Name }) => Name === name && !known.includes(Id))?.Id ?? 0
  }

  async function addRooms(category: CategoryRecord, typed: NewRoom[]) {
    id ||= category.Id || (isCategoryUnsure ? await arrived(category) : 0)
    const there = areRoomsUnsure ? await roomNames(id) : []

    isSent = isCategoryUnsure = true
    const answer = readable(await post('Setting/SaveCateRoom', { models: { ...category, Id: id } }))
    isCategoryUnsure = false
    if (notDone(answer) !== undefined) return answer
    id = (answer as Accepted<typeof answer>).result.status

    const rooms = roomsToSave(typed, id).filter(({ name }) => !there.includes(name))
    if (!rooms.length) return answer
    areRoomsUnsure = true
    const added = readable(await post('Setting/SaveRooms', { rooms }))
    areRoomsUnsure = false
    // unlike the category, they are there only with a 1
    return added.code === '1' ? added : { ...added, code: '0' as const }
  }

  return {
    addRooms,
    /** The category may be there, whatever became of its rooms or of the answer. */
    get isSent() {
      return isSent
    }
  }
}
