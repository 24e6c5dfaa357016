import type { BillingRuleName, Result } from '../../../contract'
import { inForm } from '../../core/inForm'
import { rulesFor } from '../../shared/bill/rules'

export type House = Result<'Tea/GetRoomsInfo'>

/** What a category offers to those who move into it: its free rooms, its billing rules and the one it prefers. */
export function targetsIn({ cates, rooms }: House, categoryId: number | '', shopRules: readonly BillingRuleName[]) {
  const found = cates.find(({ Id }) => Id === categoryId)
  const category = found && inForm(found, { default_billing_type: 0, other_billings: '' })
  return {
    rooms: rooms
      .filter(room => room.category_id === categoryId && Number(room.state) === 0)
      .map(({ Id: id, name }) => ({ id, name })),
    rules: category
      ? rulesFor(shopRules, { defaultrule: category.default_billing_type, otherrule: category.other_billings })
      : [],
    rule: category?.default_billing_type || ('' as const)
  }
}
