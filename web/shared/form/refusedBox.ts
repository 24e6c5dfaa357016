import { nextTick } from 'vue'
import { say } from '../../core/say'
import { isLeaving, topDialog } from '../../core/topDialog'
import { enterBox } from './marked'
import './refusedBox.css'
import { textOf, type Wrong, type WrongBox } from './wrong'

/*
 * What stands in a box is what is saved. One that holds what can't be (refused, not understood, not chosen) is marked
 * `aria-invalid`, and says why in `data-fault`. Whatever saves, sends or adds a line asks `mayGoOn()` first, whichever
 * button, Enter or shortcut it is.
 */

declare module '@vue/runtime-dom' {
  interface HTMLAttributes {
    /** Saved apart from the dialog around it: as a whole, or each of its rows alone. */
    'data-saves'?: 'itself' | 'rows'
  }
}

/** Boxes of one form: a dialog, or what saves itself in it; on a page the filters or the sheet. */
const formOf = (near: Element) =>
  near.closest('[data-saves=rows] tr, [data-saves=itself], [role=dialog]') ??
  near.closest('.filters, .form-fields, .sheet, .basket') ??
  document.body

const marked = 'input[aria-invalid=true]'

/** Whether a figure was typed in here and refused: the form itself still holds the one before, which `data-held` tells. */
export const holdsRefused = (part: Element | null | undefined) =>
  [...(part?.querySelectorAll<HTMLInputElement>('[data-held]') ?? [])].some(box => box.value !== box.dataset.held)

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
/** They do so behind whoever goes on: nobody is told anything yet, nor led back. */
export const findOut = (part: Element) =>
  Promise.all([...part.querySelectorAll('input')].map(box => finders.get(box)?.()))

/**
 * Whether what stands in the boxes around a button or a box can be saved, or in those of one part of their form. If not,
 * it is said why, and the cursor goes there.
 */
export async function mayGoOn(near: Element, part = '') {
  const top = topDialog()
  const boxes = (kind: string) => [...formOf(near).querySelectorAll<HTMLInputElement>(`${part} ${kind}`)]
  // what was typed last is drawn
  await nextTick()
  // a refused figure stays one, whatever the searches beside it find: the cursor is there before the next key
  let box = boxes(marked).find(box => !finders.has(box))
  if (!box) {
    await Promise.all(boxes('input').map(box => finders.get(box)?.()))
    await nextTick()
    box = boxes(marked)[0]
  }
  if (box) {
    tellFault(box)
    enterBox(box)
  }
  // the form may have been left meanwhile, or whoever waited is asked something over it
  const next = topDialog()
  const isLeft = !near.isConnected || isLeaving(near)
  // a question that a search has asked, and that is answered, fades away
  return !box && !isLeft && (!next || next === top || isLeaving(next) || next.contains(near))
}

/** What a plain button does once the boxes around it are right. A `SendButton` asks them by itself. */
export const afterBoxes =
  (run: () => unknown, part?: string) =>
  async ({ currentTarget }: Event) =>
    (await mayGoOn(currentTarget as Element, part)) && run()

const bare = (name?: string | null) => name?.trim().replace(/\s*[:：]$/, '')

/** Puts the cursor into the box of this name: in the dialog on top, else on the page. */
export function leadTo({ box: name, row = 0 }: Omit<WrongBox, 'text'>) {
  const boxes = [...(topDialog() ?? document).querySelectorAll<HTMLInputElement>('input, textarea')]
  const namesOf = (box: HTMLInputElement) => [
    box.getAttribute('aria-label'),
    box.closest('.el-form-item')?.querySelector('.el-form-item__label')?.textContent,
    box.placeholder
  ]
  const named = boxes.filter(box => !box.disabled && namesOf(box).some(each => bare(each) === bare(name)))
  if (named[row]) enterBox(named[row])
}

/** Says what is wrong, and puts the cursor there. */
export function tellWrong(wrong: Wrong) {
  say.error(textOf(wrong))
  if (typeof wrong === 'object') leadTo(wrong)
}
