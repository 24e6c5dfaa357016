import type { Directive } from 'vue'
import { boxes } from '../kit/takeCursor'
import { enterBox } from './marked'

/**
 * What one goes on with behind a list: the next text, or the button that books it. Of two such buttons it is the filled one:
 * the pale one books something else. Who chose nothing needs no choice.
 */
const onward = `:is(${boxes}):not([role=combobox]), .el-button--primary:not(.is-plain)`

const stops = (part: Element, kind: string) =>
  [...part.querySelectorAll<HTMLElement>(kind)].filter(
    each => !each.matches(':disabled, [tabindex="-1"]') && !each.closest('[inert]') && each.checkVisibility()
  )

/**
 * A list whose lines hold boxes: Tab goes from box to box, and from the last one on with the work. What takes a line off,
 * ticks or changes it is no stop in between, where the next Enter would press it; Shift and Tab lead there.
 */
export const vNextBox: Directive<HTMLElement> = {
  mounted(list) {
    list.addEventListener('keydown', event => {
      const box = event.target as HTMLElement
      const { key, shiftKey, ctrlKey, altKey, defaultPrevented } = event
      if (key !== 'Tab' || shiftKey || ctrlKey || altKey || defaultPrevented || !box.matches(boxes)) return
      const isBehind = (each: Element) => box.compareDocumentPosition(each) & Node.DOCUMENT_POSITION_FOLLOWING
      const around = list.closest('[role=dialog]') ?? document.body
      const next =
        stops(list, boxes).find(isBehind) ?? stops(around, onward).find(each => isBehind(each) && !list.contains(each))
      // from the list's end the browser leads on: the rest of this line may take it off
      if (!next) return stops(list, 'a, button, input').at(-1)?.focus({ preventScroll: true })
      event.preventDefault()
      // the kit's dialog would take the new place for the old one, and lead on from there
      event.stopPropagation()
      enterBox(next)
    })
  }
}
