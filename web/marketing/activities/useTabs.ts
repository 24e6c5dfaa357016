import { ref } from 'vue'
import type { Envelope, PageIndexRows } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { useList } from '../../shared/list/useList'
import { everyRow } from '../everyRow'

/** The activities by their states, which count from 0: a tab for each, with a list of its own. */
export function useTabs<State extends number, Row extends object>(
  labels: readonly string[],
  load: (State: State, page: number, rows: number) => Promise<Envelope<PageIndexRows<Row>>>
) {
  const tabs = labels.map((label, State) => ({
    label,
    list: useList({ filters: {}, lazy: State > 0, load: (_none, page, rows) => load(State as State, page, rows) })
  }))
  const place = ref(0)
  return {
    tabs,
    place,
    reload: () => tabs[place.value]!.list.reload(),
    async readAll(): Promise<Row[]> {
      const states = labels.map((_label, State) => State as State)
      const found = await Promise.all(states.map(State => everyRow((page, rows) => resultOf(load(State, page, rows)))))
      return found.flat()
    }
  }
}
