import { reactive } from 'vue'
import { newGoodsFilter, type GoodsFilter } from '../../goods/useGoodsList'
import type { Stockroom } from '../stockroom'
import type { Belonging, EditorPlan } from './editor'

type Load = Stockroom['goodsForPackage']

/** How the list of a picker was left: its filter with the page, and what it showed. */
export interface LeftPicker {
  filter: GoodsFilter
  shown?: { asked: string; answer: Awaited<ReturnType<Load>> }
}
export type Pickers = Record<Belonging, LeftPicker>

/** The pickers of an editor, for as long as its page is shown. */
export function newPickers({ pages }: Pick<EditorPlan, 'pages'>): Pickers {
  const picker = () => ({
    filter: reactive({ ...newGoodsFilter(), pagesize: pages.size, page: 1 })
  })
  return { components: picker(), sides: picker() }
}

/** Asks for the list of a picker; one that opens as it was left shows what it had, without asking. */
export function loadAsLeft(left: LeftPicker, load: Load, opensAsLeft?: boolean): Load {
  let isOpening = opensAsLeft
  return async ask => {
    const asked = JSON.stringify(ask)
    const shown = isOpening && left.shown?.asked === asked ? left.shown : undefined
    isOpening = false
    left.shown = shown ?? { asked, answer: await load(ask) }
    return left.shown.answer
  }
}
