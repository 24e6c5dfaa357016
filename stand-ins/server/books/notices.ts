import type { NoticeType } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'

/** What the shop is told of: calls, orders, bookings, members, goods that run out. */
interface Notice {
  readonly Id: number
  readonly at: Date
  readonly Type: NoticeType
  readonly SmsContent: string
  isHandled: boolean
}

const notices = kept((): Notice[] => [])

/** Those that nobody has seen to, the newest first. */
export const unhandled = (shop: Shop, type: NoticeType | 0 = 0) =>
  notices(shop)
    .filter(({ isHandled, Type }) => !isHandled && (!type || Type === type))
    .reverse()

export const notify = ({ shop, at }: Pick<Deed, 'shop' | 'at'>, Type: NoticeType, SmsContent: string) =>
  void notices(shop).push({ Id: nextId(), at, Type, SmsContent, isHandled: false })

export function handleNotice(shop: Shop, id: number) {
  const notice = notices(shop).find(({ Id }) => Id === id) ?? refuse('消息不存在')
  notice.isHandled = true
}

/** All of them, or those from before a time. */
export function handleNotices(shop: Shop, before?: Date) {
  for (const notice of notices(shop)) if (!before || notice.at < before) notice.isHandled = true
}
