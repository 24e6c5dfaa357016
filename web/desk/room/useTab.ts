import { computed, ref } from 'vue'

/** The chosen tab; the first one while nothing is chosen or the chosen one has gone. */
export function useTab(tabs: () => readonly string[]) {
  const chosen = ref<string>()
  return computed({
    get: () => (chosen.value && tabs().includes(chosen.value) ? chosen.value : tabs()[0]),
    set: tab => (chosen.value = tab)
  })
}
