import { watch } from 'vue'
import { root } from '../core/root'
import { currentRoute } from '../core/router'
import { keepShopTime, shopNow } from '../core/shopTime'
import { ends } from '../shared/report/range'
import { rangeDefaults } from './rangeDefaults'

/**
 * Sets the shared range. The window stays open for weeks: what nobody has changed moves on as the next page opens. Ends
 * once the shop's day is known: the computer's own may be another one.
 */
export async function useRange() {
  Object.assign(root, rangeDefaults(shopNow()))
  const renewals = ends.map(([start, end]) => {
    // a page that was open overnight has moved it on as well
    let given = rangeDefaults(shopNow())
    watch([() => root[start], () => root[end]], () => (given = rangeDefaults(shopNow())), { flush: 'sync' })

    function renew() {
      if (root[start] !== given[start] || root[end] !== given[end]) return
      const now = rangeDefaults(shopNow())
      root[start] = now[start]
      root[end] = now[end]
    }
    // before the page is made that begins with it
    watch(() => currentRoute().fullPath, renew, { flush: 'sync' })
    return renew
  })
  await keepShopTime()
  for (const renew of renewals) renew()
}
