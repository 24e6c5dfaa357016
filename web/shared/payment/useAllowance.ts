import { ref } from 'vue'
import { quietly } from '../../core/accepted'
import { atMost3s } from '../../core/lasting'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import { allowance } from './allowance'

/** What was found last for each role of a shop, while the page lives. */
const found = new Map<string, number>()

/** The operator's limit for manual discounts in yuan; 0 for none, and nothing as long as the shop has not told it. */
export function useAllowance() {
  const { roleId, shopId } = operator()
  const key = `${shopId}:${roleId}`
  const discountLimit = ref(found.get(key))
  let lookup: Promise<void> = Promise.resolve()
  let lookups = 0

  function look(amount: number) {
    const mine = ++lookups
    lookup = quietly(post('Setting/Get_Yhqj', {})).then(ranges => {
      if (mine !== lookups || !Array.isArray(ranges)) return
      // a shop without ranges sets no limit
      if (ranges.length || discountLimit.value === undefined)
        discountLimit.value = allowance(ranges, roleId, amount, found.get(key))
      found.set(key, discountLimit.value!)
    })
    return lookup
  }

  /** Waits for a limit that was never told, and asks for it once more. One of another amount holds only for so long. */
  async function known(amount: number) {
    await (discountLimit.value === undefined ? lookup : atMost3s(lookup))
    if (discountLimit.value === undefined) await look(amount)
    return discountLimit.value
  }
  return { discountLimit, look, known }
}
