import type { Envelope } from './base'
import type { RoomKind, RoomState } from './board'
import type { Sent } from './switches'

/** The kinds of rooms and tables of a shop, as an owner sets them. */

export interface CategoryRecord {
  Id: number
  name: string
  roomtype: RoomKind
  /** The billing rule that a bill begins with. */
  default_billing_type: number
  /** Its name, only in what the page saves. */
  default_billing_typename?: string
  /** Ids of the rules that may be chosen in its place, joined by ",". */
  other_billings: string
  CompId: number
  ShopId: number
  /** Smaller ones come first. */
  sortindex: number

  // no screen shows these
  immed_pay: boolean
  min_phrase_money: number
  max_phrase_money: number
}

export interface RoomRecord {
  Id: number
  name: string
  /** Seats. */
  peoples: number
  category_id: number
  state: RoomState
  /** Smaller ones come first. */
  sortindex: number
  /** Whether guests have to spend a least amount (最低消费), of which kind (1, the only one), and how much in yuan. */
  open_min_phrase: boolean
  minconsume: number | string
  min_phrase_money: number | string
  /** Guests can prepay by the code on the table: 启用扫码预付. */
  isyufu?: boolean
  /** It goes into maintenance after each checkout: 启用结账维护. */
  isweihu: boolean

  // no screen shows these
  min_perpeople_phrase_money: number
  max_phrase_money: number
}

/** A room's line in its category; its number is spelt in small letters. */
export interface RoomLine {
  id: number
  name: string
  peoples: number
  sortindex: number
}

interface Order {
  id: number
  sortindex: number | string
}

export interface CategoriesEndpoints {
  'Setting/GetCateRoom': { ask: { id: number }; answer: Envelope<{ data: Sent<CategoryRecord> }> }
  /** `status` is the number of the saved category. */
  'Setting/SaveCateRoom': { ask: { models: CategoryRecord }; answer: Envelope<{ status: number }> }
  'Setting/SaveRooms': {
    ask: { rooms: { id: 0; name: string; peoples: number | string; category_id: number; state: 0 }[] }
    answer: Envelope<null>
  }
  /** `status` is the number of all rooms of the category. */
  'Setting/GetRooms': {
    ask: { cateid: number; pageindex: number; pagesize: number }
    answer: Envelope<{ status: number; data: RoomLine[] }>
  }
  'Setting/GetRoom': { ask: { id: number }; answer: Envelope<{ data: Sent<RoomRecord> }> }
  'Setting/saveroom': { ask: { models: RoomRecord }; answer: Envelope<null> }
  /** A `status` below 0: the room is in use. */
  'Setting/DelRoom': { ask: { id: number }; answer: Envelope<{ status: number }> }
  'Setting/ChangeRoomSort': { ask: Order; answer: Envelope<null> }
  'Setting/ChangeCateRoomSort': { ask: Order; answer: Envelope<null> }
  'Setting/Del_CateRoom': { ask: { id: number }; answer: Envelope<null> }
}
