import { settings } from '../../../settings'
import { operator } from '../../core/session'
import type { ChosenRoom, Desk } from '../desk'
import TableCode from './TableCode.vue'

/** The code by which guests order from their own telephones. */
export function showTableCode(desk: Desk, room: ChosenRoom) {
  const { companyId, shopId } = operator()
  const text = `${settings.orderingPage}/#/pages/index/index?RoomID=${room.roomid}&CompID=${companyId}&ShopID=${shopId}`
  return desk.dialogs.open(TableCode, { title: room.title, text }, room.roomid)
}
