import { isYes } from '../../core/inForm'
import { shownText } from '../../core/text'

/** "大包-666": a room with its category, as the bills tell them. */
export const fullName = ({ catename, roomname }: Record<'catename' | 'roomname', string | null>) =>
  [catename, roomname].join('-')

/** A room or a category that the shop has no more says so; a chart has room for its name alone. */
export const placeName = (name: string | null, isDeleted: boolean) =>
  isYes(isDeleted) ? `(${shownText(name)})已删除` : shownText(name)
