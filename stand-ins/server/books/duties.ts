/*
 * Keeps the notices and one duty record per day for each shop. Asking for today's duty creates its
 * record, and starting it needs the Id that this gave out.
 */
import type { Announcement } from '../../../contract'
import { dayText, now } from '../clock'
import { kept, nextId, staffName, type Shop } from '../company'
import { refuse } from '../visit'

export const announcements = kept((): Announcement[] => [
  {
    Id: 1,
    Title: '元旦假期客服安排',
    Content: '<p>元旦期间客服热线 <strong>9:00 - 21:00</strong> 照常值守。</p><p>祝各位掌柜新年生意兴隆。</p>',
    CreateDate: dayText(now()),
    Publisher: '栖岚客服'
  }
])

interface DutyDay {
  Id: number
  State: number
  names: string[]
}

/** The duties by their day. */
const duties = kept(() => new Map<string, DutyDay>())

export function dutyToday(shop: Shop) {
  const today = dayText(now())
  const duty = duties(shop).get(today) ?? { Id: nextId(), State: 0, names: [] }
  // Stored even when only read, so that the next call finds the same Id.
  duties(shop).set(today, duty)
  return duty
}

export function startDuty(shop: Shop, id: number, staffIds: number[]) {
  const duty = dutyToday(shop)
  // An Id from yesterday fails here after midnight, since today has its own record.
  if (duty.Id !== id) refuse('值班记录不存在')
  Object.assign(duty, { State: 1, names: staffIds.map(staffName) })
}
