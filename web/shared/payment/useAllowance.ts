import { ref } from 'vue'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import { allowance } from './allowance'

/** What was found last for each role, while the page lives. */
const found = new Map<string, number>()

/** The operator's limit for manual discounts in yuan; 0 for none. */
export function useAllowance() {
  const role = operator().roleId
  const yhfd = ref(found.get(role) ?? 0)
  let lookups = 0

  async function look(amount: number) {
    const mine = ++lookups
    const answer = await post('Setting/Get_Yhqj', {}).catch(() => undefined)
    if (mine !== lookups || answer?.code !== '1' || !answer.result?.length) return
    yhfd.value = allowance(answer.result, role, amount, found.get(role))
    found.set(role, yhfd.value)
  }
  return { yhfd, look }
}
