import type { Announcement } from '../../../contract'
import { jsonText } from '../../core/json'
import { operator } from '../../core/session'

export const idOf = ({ Id }: Announcement) => Number(Id)

/** Ids kept as a JSON list; what can't be read counts as none. */
const idList = (storage: Storage, key: string) => ({
  read(): number[] {
    const ids = jsonText<unknown>(storage.getItem(key), [])
    return Array.isArray(ids) ? ids.map(Number) : []
  },
  write: (ids: number[]) => storage.setItem(key, JSON.stringify(ids))
})

/** What a user of this workstation doesn't want to see again. */
export const muteList = (userId = operator().staffId) => idList(localStorage, `ql-announce-mute:${userId}`)
/** What this session has shown. */
export const seenList = () => idList(sessionStorage, 'ql-announce-seen')

/** What the dialog shows after a load: of what it shows already the rows that still hold, then the new ones. */
export function applyAnnounceList(
  published: Announcement[],
  muted: number[],
  seen: number[],
  showing: Announcement[] = []
) {
  const ids = published.map(idOf)
  const kept = showing.filter(row => ids.includes(idOf(row)) && !muted.includes(idOf(row)))
  const known = [...muted, ...seen, ...kept.map(idOf)]
  const fresh = published.filter(row => !known.includes(idOf(row)))
  return { rows: [...kept, ...fresh], fresh: fresh.map(idOf) }
}
