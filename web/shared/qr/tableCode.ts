import { settings } from '../../../settings'
import type { Dialogs } from '../../core/dialogs'
import { operator } from '../../core/session'
import TableCode from './TableCode.vue'

/** The code by which guests at a table order from their own telephones. */
export function showTableCode(dialogs: Dialogs, room: { roomid: number; title: string }) {
  const { companyId, shopId } = operator()
  const text = `${settings.orderingPage}/#/pages/index/index?RoomID=${room.roomid}&CompID=${companyId}&ShopID=${shopId}`
  return dialogs.open(TableCode, { title: room.title, text }, room.roomid)
}
