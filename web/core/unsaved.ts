import { onScopeDispose, shallowReactive } from 'vue'
import { session } from './session'

/*
 * What stands on the page and is kept nowhere yet. Whoever leaves it, by whatever way, is asked once. The end of the
 * session and a shift that was handed over ask nobody.
 */

type IsThere = () => boolean

/** Sheets that were typed into: they go with their page. */
const sheets = shallowReactive(new Set<IsThere>())
/** Dialogs that were typed into: they lie over every way out but the browser's own, and those that they offer. */
const dialogs = shallowReactive(new Set<IsThere>())
/** Goods of the counter: its pages hand them on, so they go with the window or the session. */
const baskets = shallowReactive(new Set<IsThere>())

const guardAmong = (guarded: Set<IsThere>) => (isThere: IsThere) => {
  guarded.add(isThere)
  return () => void guarded.delete(isThere)
}
/** Called by a sheet with what tells whether something is typed there that is not saved. What it gives ends that. */
export const guardTyped = guardAmong(sheets)
/** The same for a dialog. */
export const guardDialog = guardAmong(dialogs)
/** The same for picked goods. */
export const guardPicked = guardAmong(baskets)

const isAny = (guarded: Set<IsThere>) => [...guarded].some(isThere => isThere())

export const isUnsaved = () => isAny(sheets) || isAny(baskets)

interface Way {
  /** What somebody is about to do: "切换店铺". */
  work: string
  button?: string
  cancel?: string
}

/** Asks whoever would lose something. */
export async function mayLose(lost: string, { work, button = work, cancel = '继续编辑' }: Way) {
  // the browser's way back would take the question away that it has raised itself
  await new Promise(resolve => setTimeout(resolve))
  const { ask } = await import('./say')
  return ask(`${lost}，确定要${work}吗？`, '提示', { type: 'warning', button, cancel })
}

const typed = '输入的内容还没有保存'
const picked = '选好的商品还没有结账或存单'

/** Before a page, or a sheet on it, makes room for another one; some ways take open dialogs along, and picked goods. */
export async function mayLeavePage(takesDialogs = false, takesPicked = false) {
  const way = { work: '离开' }
  if (takesPicked && isAny(baskets)) return mayLose(picked, way)
  return !(isAny(sheets) || (takesDialogs && isAny(dialogs))) || mayLose(typed, way)
}

/** Before the window begins anew or its session ends: nothing of the page is left then. */
export const mayLeaveAll = async (way: Way) => !isUnsaved() || mayLose(isAny(baskets) ? picked : typed, way)

/** Right before the window begins anew: whoever was asked is not asked by the browser, too. */
export function letGo() {
  for (const guarded of [sheets, dialogs, baskets]) guarded.clear()
}

/** The browser asks whoever closes or reloads the window. Watches as long as whoever calls it is shown. */
export function holdWindow() {
  const hold = (event: Event) => {
    // a session that has ended takes the page along
    if (session.get('SessionKey') && (isUnsaved() || isAny(dialogs))) event.preventDefault()
  }
  addEventListener('beforeunload', hold)
  onScopeDispose(() => removeEventListener('beforeunload', hold))
}
