import { inject, provide, type InjectionKey, type Ref } from 'vue'
import type { BillingRuleName, BoardRoom, ConsumptionBill, RoomCategory, RoomKind } from '../../contract'
import type { Dialogs } from '../core/dialogs'

/** A room as it was when it was chosen on the board; dialogs keep the one they were opened for. */
export interface ChosenRoom {
  readonly roomid: number
  readonly roomname: string
  readonly catename: string
  readonly roomtype: RoomKind
  readonly defaultSeats: number
  /** The category's default billing rule; 0 for none. */
  readonly defaultRule: number
  /** Ids of its other rules, joined by ",". */
  readonly otherRules: string
  readonly smartdevice: string
  readonly jimadevice: string
  readonly ishare: BoardRoom['ishare']
  readonly isweihu: BoardRoom['isweihu']
  /** Category and room, as titles show them. */
  readonly title: string
}

export interface Board {
  /** The categories with their rooms, as they are shown. */
  readonly data: RoomCategory[]
  /** The server's time, as text; empty before its first answer. */
  readonly timeNow: string
  /** The kind that reloads ask for; 0 for all. */
  readonly shownKind: RoomKind | 0
  /** Room whose clock this desk's checkout holds; 0 for none. */
  heldRoom: number
  /** Reloads all rooms of the chosen kind. */
  reloadRooms(): void
  /** Reads one room again. */
  rereadRoom(room: number | string): void
  /** The room with this id, if the board shows it. */
  find(room: number | string): ChosenRoom | undefined
  /** Shows a bill's own total on its card, until the server has a newer figure. */
  noteAmount(bill: Pick<ConsumptionBill, 'Id' | 'roomid'>, amount: number): void
}

/** What everything on the front desk works with. */
export interface Desk {
  readonly board: Board
  readonly dialogs: Dialogs
  /** The shop's billing rules. */
  readonly rules: Readonly<Ref<BillingRuleName[]>>
}

const key: InjectionKey<Desk> = Symbol('desk')
export const provideDesk = (desk: Desk) => provide(key, desk)

export function useDesk(): Desk {
  const desk = inject(key, undefined)
  if (!desk) throw new Error('this component works on the front desk only')
  return desk
}
