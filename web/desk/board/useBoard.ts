import { onUnmounted, reactive, ref, shallowRef } from 'vue'
import type { BoardRoom, RoomCategory, RoomKind } from '../../../contract'
import { accepted, quietly } from '../../core/accepted'
import { takeFirstRooms } from '../../core/firstRooms'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { session } from '../../core/session'
import { readShopTime } from '../../core/shopTime'
import { playSound, type Sound } from '../../core/sounds'
import type { Board } from '../desk'
import { makeAmounts } from './amounts'
import { recount } from './recount'
import { chooseRoom, mapRooms, normalizeRoomLight, pushedRooms, readCategory } from './rooms'
import { storeBoard } from './storedBoard'
import { useFilters } from './useFilters'

const MINUTE = 60_000

/** The rooms as a login saw them last. They are shown until those of now have come, and serve for nothing else. */
let lastSeen: { login: string; categories: RoomCategory[] } | undefined

/**
 * The rooms as they are now: loaded as a whole, then kept current room by room. Rows are never changed but replaced,
 * so that one changed room draws one card. `onRead` hears of every row that the server sends.
 */
export function useBoard(onRead: (room: BoardRoom) => void) {
  const data = shallowRef<RoomCategory[]>([])
  const timeNow = ref('')
  const heldRoom = ref(0)
  const busy = ref(false)
  /** How far the first rooms have come; what was loaded once stays. */
  const progress = ref<'loading' | 'failed' | 'loaded'>('loading')
  /** The shop has no rooms at all. Only a load of every kind and state can tell. */
  const isBare = ref(false)
  /** What the server was asked for: the board lacks all other states and kinds. */
  let loadedFor: { state: number; catetype: RoomKind | 0 } = { state: -1, catetype: 0 }
  /** What the load under way asks for, or the last one. */
  let askedFor = loadedFor

  const login = session.get('SessionKey')
  const seenBefore = lastSeen?.login === login ? lastSeen.categories : []
  onUnmounted(() => {
    if (progress.value === 'loaded' && loadedFor.state === -1) lastSeen = { login, categories: data.value }
  })

  const filters = useFilters({
    rooms: () => (progress.value === 'loading' ? seenBefore : data.value),
    has: kind => !loadedFor.catetype || loadedFor.catetype === kind,
    load: (state, kind) => loadRooms(state, kind)
  })

  const amounts = makeAmounts()
  /** Rows that were re-read alone, with the time at which they were asked for. */
  const fresh = new Map<string, { at: number; room: BoardRoom }>()
  const store = storeBoard(() => data.value)

  function show(categories: RoomCategory[]) {
    data.value = categories
    store()
  }

  let loads = 0
  let lastLoad: Promise<void>
  /** When the rooms that are shown were asked for. */
  let shownFrom = 0

  /** Loads the board; only the load that was started last counts, and all callers wait for that one. */
  const loadRooms = (state: number, catetype: RoomKind | 0, isSilent = false) =>
    (lastLoad = askAndShow(++loads, state, catetype, isSilent))

  async function askAndShow(mine: number, state: number, catetype: RoomKind | 0, isSilent: boolean) {
    const first = mine === 1 ? takeFirstRooms() : undefined
    const started = first?.at ?? performance.now()
    const asked = (askedFor = { state, catetype })
    const request = first ? Promise.resolve(first.answer) : post('Default/GetRoom', asked)
    await request.catch(() => {})
    // an overtaken load ends without a word
    if (mine !== loads) return lastLoad
    busy.value = false
    const categories = isSilent ? await quietly(request) : (await accepted(request))?.result
    if (!Array.isArray(categories)) {
      if (progress.value === 'loading') progress.value = 'failed'
      if (mine === loads) askedFor = loadedFor
      return
    }
    progress.value = 'loaded'
    loadedFor = asked
    shownFrom = started
    show(
      mapRooms(categories.map(readCategory), room => {
        const reread = fresh.get(String(room.roomid))
        // the answer may be older than what a push has asked for while it was under way
        return amounts.applyOpenedPhrase(reread && reread.at >= started ? reread.room : normalizeRoomLight(room))
      })
    )
    const hasRooms = data.value.some(({ rooms }) => rooms.length)
    if (hasRooms || (state === -1 && !catetype)) isBare.value = !hasRooms
    for (const { rooms } of data.value) rooms.forEach(onRead)
    void tellTime(false)
  }

  /** Loads the chosen kind again, in every state. */
  function reloadRooms(isSilent = false) {
    // somebody has asked for them, and is to hear what becomes of it
    if (isSilent && busy.value) return lastLoad
    busy.value = !isSilent
    return loadRooms(-1, filters.shownKind.value, isSilent)
  }

  const getServiceTime = newest(readShopTime)

  /** Reads the server's time and recounts; without an answer everything stays. */
  async function tellTime(mayReload: boolean) {
    const time = await quietly(getServiceTime())
    if (!time) return
    timeNow.value = time
    const sounds = new Set<Sound>()
    const stale: number[] = []
    const categories = mapRooms(data.value, room => {
      const counted = recount(room, time)
      if (counted.sound) sounds.add(counted.sound)
      if (counted.stale) stale.push(room.roomid)
      return counted.room
    })
    show(categories)
    warn(sounds, time.slice(0, 16))
    for (const room of stale) void rereadRoom(room, mayReload)
  }

  const warned = new Map<Sound, string>()

  /** Each warning is heard once in a minute, however often the board is loaded. */
  function warn(sounds: Set<Sound>, minute: string) {
    for (const sound of sounds) {
      if (warned.get(sound) !== minute) playSound(sound)
      warned.set(sound, minute)
    }
  }

  const rereads = new Map<string, number>()

  /**
   * Reads one room again. Where that fails the whole board is loaded, but not for a room that such a load has just
   * brought: the two would call each other without end.
   */
  async function rereadRoom(room: number | string, mayReload = true) {
    const id = String(room)
    const mine = (rereads.get(id) ?? 0) + 1
    rereads.set(id, mine)
    const at = performance.now()
    const rows = await quietly(post('Default/GetRoomById', { Id: id }))
    // asked for again since, alone or with the whole board
    if (rereads.get(id) !== mine || at < shownFrom) return
    const row = rows?.[0]
    if (row && put(amounts.applyOpenedPhrase(normalizeRoomLight(row)), at)) return
    if (mayReload && data.value.length) void reloadForPushes()
  }

  /** Puts a row in the place of the old one; false when the board doesn't show this room. */
  function put(row: BoardRoom, at: number) {
    fresh.set(String(row.roomid), { at, room: row })
    onRead(row)
    let found = false
    const categories = mapRooms(data.value, room => {
      if (String(room.roomid) !== String(row.roomid)) return room
      found = true
      return row
    })
    if (found) show(categories)
    return found
  }

  let reloading = false
  let again = false

  /** Pushes can come faster than the board's answers: those that come during one reload share the next. */
  async function reloadForPushes() {
    again = reloading
    if (reloading) return
    reloading = true
    await reloadRooms().finally(() => (reloading = false))
    if (again) void reloadForPushes()
  }

  function applyRoomPush(push: string | number) {
    const rooms = pushedRooms(push)
    if (rooms.length === 1) void rereadRoom(rooms[0]!)
    if (rooms.length > 1) void reloadForPushes()
  }

  function noteAmount({ Id, roomid }: Parameters<Board['noteAmount']>[0], amount: number) {
    if (!Number.isFinite(amount)) return
    // another bill may have been opened in the room meanwhile
    const isMine = (room: BoardRoom) => room.roomid === Number(roomid) && Number(room.billid) === Id
    show(mapRooms(data.value, room => (isMine(room) ? amounts.noteOpenedPhrase(room, amount) : room)))
  }

  /** Fetches what a load for one state has left out, before another state is chosen. */
  function loadOtherStates() {
    if (askedFor.state !== -1) void loadRooms(-1, filters.shownKind.value)
  }

  const clock = setInterval(() => void tellTime(true), MINUTE)
  onUnmounted(() => clearInterval(clock))

  const board = reactive({
    ...filters,
    data,
    timeNow,
    heldRoom,
    busy,
    progress,
    isBare,
    loadRooms,
    reloadRooms: (isSilent?: boolean) => void reloadRooms(isSilent),
    rereadRoom: (room: number | string) => void rereadRoom(room),
    loadOtherStates,
    applyRoomPush,
    find: (room: number | string) => chooseRoom(data.value, room),
    noteAmount
  })
  return board satisfies Board
}

export type RoomBoard = ReturnType<typeof useBoard>
