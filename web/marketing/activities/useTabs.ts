import { ref } from 'vue'
import type { Envelope, PageIndexRows } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { useList } from '../../shared/list/useList'
import { everyRow } from '../everyRow'

/** The activities by their states, which count from 0: a tab for each, with a list of its own. */
export function useTabs<State extends number, Row extends { Id: number }>(
  labels: readonly string[],
  load: (State: State, page: number, rows: number) => Promise<Envelope<PageIndexRows<Row>>>
) {
  const tabs = labels.map((label, State) => ({
    label,
    list: useList({ filters: {}, lazy: State > 0, load: (_none, page, rows) => load(State as State, page, rows) })
  }))
  const place = ref(0)
  const reload = () => tabs[place.value]!.list.reload()
  const readTabs = () =>
    Promise.all(labels.map((_label, State) => everyRow((page, rows) => resultOf(load(State as State, page, rows)))))

  /** Shows an activity that was made just now: one that begins later stands in another tab, and would seem lost. */
  async function showNewest() {
    const from = place.value
    const found = await readTabs().catch(() => [])
    // a hand was quicker
    if (place.value !== from) return
    const last = found.map(rows => Math.max(...rows.map(({ Id }) => Id)))
    const own = last.indexOf(Math.max(...last))
    if (own < 0 || own === from) return reload()
    const { list } = tabs[own]!
    place.value = own
    await list.turn(1, list.size)
  }

  return { tabs, place, reload, showNewest, readAll: async (): Promise<Row[]> => (await readTabs()).flat() }
}
