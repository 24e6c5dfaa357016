import { watch } from 'vue'
import { root } from '../core/root'
import { currentRoute } from '../core/router'
import { ends } from '../shared/report/range'
import { rangeDefaults } from './rangeDefaults'

/** Sets the shared range. The window stays open for weeks: what nobody has changed moves on as the next page opens. */
export function useRange() {
  let given = rangeDefaults(new Date())
  Object.assign(root, given)

  function renew() {
    const now = rangeDefaults(new Date())
    for (const [start, end] of ends) {
      if (root[start] !== given[start] || root[end] !== given[end]) continue
      root[start] = now[start]
      root[end] = now[end]
    }
    given = now
  }
  // before the page is made that begins with it
  watch(() => currentRoute().fullPath, renew, { flush: 'sync' })
}
