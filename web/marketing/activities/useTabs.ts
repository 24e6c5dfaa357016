import { ref } from 'vue'
import type { Envelope, PageIndexRows } from '../../../contract'
import { useList } from '../../shared/list/useList'
import { allRows } from './operations'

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
    readAll: () => allRows(labels.map((_label, State) => load(State as State, 1, 1000)))
  }
}
