/*
 * Takes a room's record into its form, checks what was typed and lays it over the record again for
 * saving.
 */
import type { RoomRecord } from '../../../contract'
import { shownText } from '../../core/text'
import { emptyAsStored } from '../emptyFields'

export const newRoomRecord = (category_id: number): RoomRecord => ({
  Id: 0,
  name: '',
  peoples: 0,
  category_id,
  state: 0,
  sortindex: 0,
  open_min_phrase: false,
  minconsume: 1,
  min_phrase_money: 0,
  min_perpeople_phrase_money: 0,
  max_phrase_money: 0,
  isyufu: false,
  isweihu: false
})

type TypedRoom = ReturnType<typeof roomTyped>

/**
 * No headcount, or 0, is shown as an empty field, so a new room is refused by roomFault until one
 * is typed.
 */
export const roomTyped = (room: RoomRecord) => ({
  name: shownText(room.name),
  peoples: room.peoples || ('' as const),
  open_min_phrase: room.open_min_phrase,
  minconsume: shownText(room.minconsume),
  min_phrase_money: room.min_phrase_money ?? '',
  isyufu: room.isyufu === true,
  isweihu: room.isweihu
})

export function roomFault(typed: TypedRoom) {
  if (!typed.name.trim()) return { box: '包间名称', text: '名称不能为空！' }
  if (!typed.peoples) return { box: '标准人数', text: '请输入标准人数！' }
}

/**
 * The order matters: the record first, for fields the form lacks, then the typed ones, and
 * `peoples` last so that it goes out as a number.
 */
export const roomToSave = (typed: TypedRoom, stored: RoomRecord): RoomRecord => ({
  ...stored,
  ...emptyAsStored(typed, stored),
  peoples: Number(typed.peoples)
})
