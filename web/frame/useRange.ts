import { watch } from 'vue'
import { root } from '../core/root'
import { currentRoute } from '../core/router'
import { ends } from '../shared/report/range'
import { rangeDefaults } from './rangeDefaults'

/** Sets the shared range. The window stays open for weeks: what nobody has changed moves on as the next page opens. */
export function useRange() {
  Object.assign(root, rangeDefaults(new Date()))
  for (const [start, end] of ends) {
    // a page that was open overnight has moved it on as well
    let lastSet = new Date()
    watch([() => root[start], () => root[end]], () => (lastSet = new Date()), { flush: 'sync' })

    function renew() {
      const given = rangeDefaults(lastSet)
      if (root[start] !== given[start] || root[end] !== given[end]) return
      const now = rangeDefaults(new Date())
      root[start] = now[start]
      root[end] = now[end]
    }
    // before the page is made that begins with it
    watch(() => currentRoute().fullPath, renew, { flush: 'sync' })
  }
}
