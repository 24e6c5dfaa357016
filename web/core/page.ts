import { onActivated, onDeactivated, onMounted, onUnmounted } from 'vue'
import type { PermissionTree, RoomCategory } from '../../contract'
import { currentRoute } from './router'

/** What the main frame may ask of the page that it shows. A page offers those that it has. */
interface PageOperations {
  /** Re-reads the rooms that a push names. */
  applyRoomPush(rooms: string | number): void
  /** `isSilent`: nobody waits for it, so it shows neither its work nor its failure. */
  updateRooms(isSilent?: boolean): void
  /** Loads the board's rooms; ends when they have come, or don't. */
  getRoomData(state: number, kind: number): Promise<void>
  /** Closes every dialog that is open on this room's bill. */
  closeRoomDialogs(room: string | number): void
  /** The board's rooms, to find a table in. */
  rooms(): RoomCategory[]
  /** Makes the room the current one; false when the board has no such room. */
  findRoom(room: number): boolean
  /** Opens the bill of the current room. */
  openRoom(room: number, state: 1): void
  loadToday(): void
  orderPaid(): void
  closePayCode(): void
  reloadBalance(): void
  /** Shows a tab of the transfer lists and reloads both. */
  showTransfers(curtab: string | number): void
  /** Shows a category of the mall, by its place in the bar. */
  showCategory(category: number): void
  /** Lists what the mall, or a store of it, has under a keyword. */
  searchGoods(keyword: string): void
}

const offers = new Set<Partial<PageOperations>>()

/** Called in a page's set-up: the frame finds these operations while the page is shown, also inside an area's frame. */
export function offer(operations: Partial<PageOperations>) {
  const show = () => void offers.add(operations)
  const hide = () => void offers.delete(operations)
  onMounted(show)
  onActivated(show)
  onDeactivated(hide)
  onUnmounted(hide)
}

/** The operation of the page that is shown, if it has it. */
export function shown<Name extends keyof PageOperations>(name: Name): PageOperations[Name] | undefined {
  for (const operations of offers) if (operations[name]) return operations[name] as PageOperations[Name]
}

/** Whether the page of one of these addresses is shown. */
export const showing = (...paths: string[]) => paths.includes(currentRoute().matched.at(-1)?.path ?? '')

/** What the main frame does for the pages inside it. */
interface FrameServices {
  /** Marks a top tab without opening its page. */
  markTab(code: number): void
  /** Opens the first page of the settings that the operator may see; without any, only their bar. */
  openSettings(): void
  /** Whether a login with these rights begins with a page, and not with a refusal. */
  beginsSomewhere(tree: PermissionTree): boolean
  /** Opens the duty settings. */
  showDutySettings(): void
  /** Reloads the number of unread messages. */
  loadMessageCount(): void
  /** Reloads the list of shops. */
  loadShops(): void
  /** Reloads the staff list, after somebody was added, changed or deleted. */
  loadStaff(): void
  /** Closes every notice on the screen. */
  closeNotices(): void
  /** Whether this computer hears what the hub tells its shop: only then it prints the kitchen tickets. */
  hearsHub(): boolean
}

let services: FrameServices | undefined

/** Called by the main frame while it lives. */
export function serve(given: FrameServices | undefined) {
  services = given
}

/** The main frame, for the pages inside it. */
export function frame(): FrameServices {
  if (!services) throw new Error('no page is shown outside the main frame')
  return services
}
