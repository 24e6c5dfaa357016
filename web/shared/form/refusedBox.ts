import { nextTick } from 'vue'
import { say } from '../../core/say'
import './refusedBox.css'

/*
 * What stands in a box is what is saved. One that holds what can't be (refused, not understood, not chosen) is marked
 * `aria-invalid`, and says why in `data-fault`. Whatever saves, sends or adds a line asks `mayGoOn()` first, whichever
 * button, Enter or shortcut it is.
 */

/** Boxes of one form: a dialog, or on a page the filters or the sheet. */
const formOf = (near: Element) =>
  near.closest('[role=dialog]') ?? near.closest('.filters, .form-fields, .sheet, .basket') ?? document.body

const marked = 'input[aria-invalid=true]'

/** The first box of the same form that holds what can't be saved. */
export const refusedBox = (near: Element) => formOf(near).querySelector<HTMLInputElement>(marked) ?? undefined

/** What a box has said last, and when. */
const told = new WeakMap<Element, { fault?: string; at: number }>()

/** Says why a box holds what can't be saved: once, where the press that leaves it is one that saves. */
export function tellFault(box: HTMLInputElement) {
  const { fault } = box.dataset
  const at = performance.now()
  const last = told.get(box)
  if (!last || last.fault !== fault || at - last.at > 1000) say.error(fault)
  told.set(box, { fault, at })
}

/** For a box that the kit draws: why what stands there can't be saved, or nothing where it can. */
export function markFault(box: HTMLInputElement, fault?: string) {
  if (fault === undefined) {
    box.removeAttribute('aria-invalid')
    delete box.dataset.fault
    return
  }
  box.setAttribute('aria-invalid', 'true')
  box.dataset.fault = fault
  tellFault(box)
}

/** Boxes that can find out what their text means, such as a search: they do so before anything is saved or refused. */
const finders = new WeakMap<Element, () => Promise<unknown>>()
export const findsOut = (box: Element, find: () => Promise<unknown>) => void finders.set(box, find)

/** Whether what stands in the boxes around a button or a box can be saved. If not, it is said why, and the cursor goes there. */
export async function mayGoOn(near: Element) {
  const boxes = formOf(near).querySelectorAll('input')
  await Promise.all([...boxes].map(box => finders.get(box)?.()))
  // what was found is drawn
  await nextTick()
  const box = refusedBox(near)
  if (box) {
    tellFault(box)
    box.focus()
  }
  // the form may have been left meanwhile
  return !box && near.isConnected
}
