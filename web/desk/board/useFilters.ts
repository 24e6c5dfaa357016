import { computed, ref } from 'vue'
import type { BoardRoom, RoomCategory, RoomKind } from '../../../contract'
import { keepHere } from '../../core/workstation'
import { countRooms } from './rooms'
import { isInState } from './states'

/** The kind tabs, by the number under which the workstation remembers them. */
export const kindTabs = [
  { tab: '1', title: '全部', kind: 0 },
  { tab: '2', title: '散座', kind: 2 },
  { tab: '3', title: '包间', kind: 3 }
] as const satisfies { tab: string; title: string; kind: RoomKind | 0 }[]

const storedTab = () => kindTabs.find(({ tab }) => tab === localStorage.getItem('CurrentCateType')) ?? kindTabs[0]

/**
 * Which of the loaded rooms are seen, and what the board's head says of them. A new filter is a ref here, its condition
 * in `shows`, a function that sets it, and its control in `BoardHead.vue`.
 */
export function useFilters(loaded: {
  rooms(): RoomCategory[]
  /** Whether rooms of this kind were asked for; until they have come, the old ones stay. */
  has(kind: RoomKind): boolean
  load(state: number, kind: RoomKind | 0): unknown
}) {
  const tab = ref<(typeof kindTabs)[number]>(storedTab())
  /** What reloads ask for: all kinds, until somebody picks a tab. The stored one only chooses what is seen. */
  const shownKind = ref<RoomKind | 0>(0)
  /** -1 for all states. */
  const shownState = ref(-1)

  const shows = (room: BoardRoom) => isInState(room, shownState.value)

  function chooseTab(name: string) {
    const chosen = kindTabs.find(({ tab }) => tab === name)
    if (!chosen) return
    tab.value = chosen
    keepHere('CurrentCateType', chosen.tab)
    shownKind.value = chosen.kind
    void loaded.load(shownState.value, chosen.kind)
  }

  const chooseState = (state: number) => void (shownState.value = state)

  /** Of the chosen tab, in every state. */
  const categories = computed(() => {
    const { kind } = tab.value
    return kind && loaded.has(kind) ? loaded.rooms().filter(({ roomtype }) => roomtype === kind) : loaded.rooms()
  })
  const isEmpty = computed(() => !categories.value.some(({ rooms }) => rooms.some(shows)))
  const counts = computed<Counts>(before => {
    const counts = countRooms(categories.value)
    const isSame = before && Object.entries(counts).every(([look, count]) => before[look as keyof Counts] === count)
    return isSame ? before : counts
  })

  return { tab, shownKind, shownState, shows, chooseTab, chooseState, categories, isEmpty, counts }
}

type Counts = ReturnType<typeof countRooms>
