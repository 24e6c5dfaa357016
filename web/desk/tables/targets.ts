import type { BillingRuleName, Result } from '../../../contract'
import { inForm } from '../../core/inForm'
import { rulesFor } from '../rules'

export type House = Result<'Tea/GetRoomsInfo'>

const offered = { default_billing_type: 0, other_billings: '' }

/** The shop's categories with what they offer, and its rooms. */
export const readHouse = ({ cates, rooms }: House): House => ({
  cates: (cates ?? []).map(category => inForm(category, offered)),
  rooms: (rooms ?? []).map(room => inForm(room, { state: 0 }))
})

/** What a category offers to those who move into it: its free rooms, its billing rules and the one it prefers. */
export function targetsIn({ cates, rooms }: House, categoryId: number | '', shopRules: readonly BillingRuleName[]) {
  const category = cates.find(({ Id }) => Id === categoryId)
  return {
    rooms: rooms
      .filter(room => room.category_id === categoryId && room.state === 0)
      .map(({ Id: id, name }) => ({ id, name })),
    rules: category
      ? rulesFor(shopRules, { defaultRule: category.default_billing_type, otherRules: category.other_billings })
      : [],
    rule: category?.default_billing_type || ('' as const)
  }
}
