import { minutesLater } from '../clock'
import { company, type Shop } from '../company'
import type { Deed } from '../visit'

/** What happens in a shop, in any order; `play` lets it happen in the order of its time. */
export function diary(shop: Shop) {
  const entries: { at: Date; run: () => void }[] = []
  return {
    shop,
    /** `minutes` after `from`, done by this member of the staff. */
    note(from: Date, minutes: number, staffId: number, run: (deed: Deed) => void) {
      const at = minutesLater(from, minutes)
      const operator = company.staff.find(({ Id }) => Id === staffId)!
      entries.push({ at, run: () => run({ shop, operator, at }) })
    },
    entries
  }
}
export type Diary = ReturnType<typeof diary>

export function play(...diaries: Diary[]) {
  const all = diaries.flatMap(({ entries }) => entries)
  // entries of one moment keep their order
  all.sort((one, other) => one.at.getTime() - other.at.getTime())
  for (const { run } of all) run()
}
