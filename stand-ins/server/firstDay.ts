/*
 * Takes the shops back to empty books, and rewrites answers while that emptied company is in use.
 * `emptyShops` drops desks and sessions, resets the company, and only then clears the lists of the
 * shops that are no warehouses. `emptied` remembers which company object was cleared, and
 * `asWritten` compares it with the current one before it touches an answer.
 */
import { cashbookTypes } from './books/cashbookTypes'
import { commissionRules } from './books/commissionRules'
import { couponDefinitions } from './books/coupons'
import { discountRanges } from './books/discountRanges'
import { classes } from './books/goods'
import { beginShifts } from './books/handovers'
import { levels } from './books/levels'
import { templates } from './books/messages'
import { printing } from './books/printing'
import { house } from './books/rooms'
import { shareholders } from './books/shareholders'
import { stockroom } from './books/stock'
import { tagCategories } from './books/tags'
import { now } from './clock'
import { company, resetCompany } from './company'
import { dropDesks } from './hub'
import { closeSessions } from './sessions'

const OWNER = 12
const ADMINISTRATOR = 1

let emptied: typeof company | undefined

/** The tea houses as on their first day: the owner is there, and nothing else. Everybody has to log in anew. */
export function emptyShops() {
  dropDesks()
  closeSessions()
  resetCompany()
  emptied = company
  const houses = company.shops.filter(({ warehouse }) => !warehouse)
  const ids = houses.map(({ id }) => id)
  // Whoever works in a tea house goes, even with a warehouse among their shops; staff of
  // warehouses alone stay.
  company.staff = company.staff.filter(({ Id, shops }) => Id === OWNER || !shops.some(id => ids.includes(id)))
  company.roles = company.roles.filter(({ Id, shop }) => Id === ADMINISTRATOR || !houses.includes(shop))
  for (const shop of houses) {
    const lists = [
      ...Object.values(house(shop)),
      ...Object.values(commissionRules(shop)),
      ...[
        classes,
        discountRanges,
        levels,
        tagCategories,
        cashbookTypes,
        shareholders,
        templates,
        couponDefinitions
      ].map(of => of(shop)),
      printing(shop).cloud,
      stockroom(shop).goods
    ]
    // Cut to length 0 in place, so code that already holds one of these arrays sees it empty too.
    // The cast hides the types: the values of `house` and `commissionRules` have to be arrays.
    for (const list of lists as unknown[][]) list.length = 0
    for (const position of printing(shop).positions) Object.assign(position, { printname: '', sn: '' })
    beginShifts({ shop, operator: company.staff[0]!, at: now() }, 0)
  }
}

/**
 * `JSON.stringify` calls this for values at any depth: `{ rows: [] }` comes out as `{ rows: null
 * }`.
 */
const nullForNone = (_field: string, value: unknown) => (Array.isArray(value) && !value.length ? null : value)

/** Many servers write null for an empty list; that of the emptied shops does. */
export const asWritten = (answer: unknown): unknown =>
  emptied === company ? JSON.parse(JSON.stringify(answer ?? null, nullForNone)) : answer
