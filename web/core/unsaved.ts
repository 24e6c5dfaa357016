import { onScopeDispose, shallowReactive } from 'vue'
import { session } from './session'

/*
 * What stands on the page and is kept nowhere yet. Whoever leaves it, by whatever way, is asked once. The end of the
 * session and a shift that was handed over ask nobody.
 */

type IsThere = () => boolean
/** Each with what is said before it is lost. */
type Guarded = Map<IsThere, string>

/** Sheets that were typed into: they go with their page. */
const sheets: Guarded = shallowReactive(new Map())
/** Dialogs that were typed into: they lie over every way out but the browser's own, and those that they offer. */
const dialogs: Guarded = shallowReactive(new Map())
/** Goods of the counter: its pages hand them on, so they go with the window or the session. */
const baskets: Guarded = shallowReactive(new Map())

const guardAmong =
  (guarded: Guarded, usual: string) =>
  (isThere: IsThere, lost = usual) => {
    guarded.set(isThere, lost)
    return () => void guarded.delete(isThere)
  }
const typed = '输入的内容还没有保存'
/**
 * Called by a sheet with what tells whether something is typed there that is not saved, and by what else goes with its
 * page. What it gives ends that.
 */
export const guardTyped = guardAmong(sheets, typed)
/** The same for a dialog. */
export const guardDialog = guardAmong(dialogs, typed)
/** The same for picked goods. */
export const guardPicked = guardAmong(baskets, '选好的商品还没有结账或存单')

/** What is said of the first that would be lost, or nothing. */
const lostOf = (...among: Guarded[]) => among.flatMap(guarded => [...guarded]).find(([isThere]) => isThere())?.[1]

export const isUnsaved = () => lostOf(baskets, sheets) !== undefined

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

/** Before a page, or a sheet on it, makes room for another one; some ways take open dialogs along, and picked goods. */
export async function mayLeavePage(takesDialogs = false, takesPicked = false) {
  const lost = lostOf(...(takesPicked ? [baskets] : []), sheets, ...(takesDialogs ? [dialogs] : []))
  return !lost || mayLose(lost, { work: '离开' })
}

/** Before the window begins anew or its session ends: nothing of the page is left then. */
export async function mayLeaveAll(way: Way) {
  const lost = lostOf(baskets, sheets)
  return !lost || mayLose(lost, way)
}

/** Right before the window begins anew: whoever was asked is not asked by the browser, too. */
export function letGo() {
  for (const guarded of [sheets, dialogs, baskets]) guarded.clear()
}

/** The browser asks whoever closes or reloads the window. Watches as long as whoever calls it is shown. */
export function holdWindow() {
  const hold = (event: Event) => {
    // a session that has ended takes the page along
    if (session.get('SessionKey') && lostOf(baskets, sheets, dialogs)) event.preventDefault()
  }
  addEventListener('beforeunload', hold)
  onScopeDispose(() => removeEventListener('beforeunload', hold))
}
