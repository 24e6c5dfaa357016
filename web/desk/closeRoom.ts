import type { Dialogs, OpenDialog } from '../core/dialogs'
import { dropQuestions, tell } from '../core/say'
import type { RoomVisit } from './visit'

/** What is lost when the dialogs of a room close: goods that were picked for its bill and are not on it. */
export function lostGoods({ shown }: Dialogs, roomid: number | string) {
  const visits = new Set(
    shown.filter(({ about }) => about === String(roomid)).map(({ props }) => props.visit as RoomVisit | undefined)
  )
  const goods = [...visits].flatMap(visit => visit?.picked() ?? [])
  const names = goods.map(({ GoodsName, quantity }) => `${GoodsName}×${quantity}`)
  return names.length ? `选好的商品没有点单：${names.join('、')}` : ''
}

/** Closes the dialogs of a room, but for those that `keep` says. What the uppermost has asked would be asked in vain. */
export function closeWithQuestions(dialogs: Dialogs, roomid: number | string, keep?: (entry: OpenDialog) => boolean) {
  const isStill = dialogs.mark()
  dialogs.closeAbout(roomid, keep)
  if (!isStill()) dropQuestions()
}

/**
 * Closes the dialogs of a room whose bill has left it, but for those that `keep` says. Nobody is told, unless goods go
 * with them; gives whether they did.
 */
export function closeRoom(
  dialogs: Dialogs,
  roomid: number | string,
  happened: string,
  keep?: (entry: OpenDialog) => boolean
) {
  const lost = lostGoods(dialogs, roomid)
  closeWithQuestions(dialogs, roomid, keep)
  if (lost) void tell(`${happened}，${lost}`, '商品没有点单', { type: 'warning', button: '知道了' })
  return lost !== ''
}
