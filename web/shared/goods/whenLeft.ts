import { afterPress } from '../form/afterPress'

/**
 * Runs once a line of goods was left, not only one of its boxes, and the press that has left it has ended. A press that
 * sends asks for what is missing there, and a box that holds no quantity keeps its line.
 */
export function whenLeft({ currentTarget, relatedTarget }: FocusEvent, then: () => void) {
  const line = currentTarget as Element
  const next = relatedTarget as Element | null
  const stays = line.contains(next) || next?.closest('.send-button') || line.querySelector('[aria-invalid=true]')
  if (!stays) afterPress(then)
}
