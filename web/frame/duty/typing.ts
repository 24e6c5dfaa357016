import { onScopeDispose } from 'vue'
import { whenFree } from '../../core/notices'
import { isTextBox } from '../../shared/form/typedAhead'

/** In ms: whoever has pressed no key for so long has typed to the end. */
const PAUSE = 5000

/** Gives what waits until no dialog is open, and nobody types on the page. */
export function watchTyping() {
  let typed = -Infinity
  function note({ target }: Event) {
    if (target instanceof Element && isTextBox(target)) typed = performance.now()
  }
  // the number pad writes without keys
  const events = ['keydown', 'input']
  for (const event of events) addEventListener(event, note, true)
  onScopeDispose(() => {
    for (const event of events) removeEventListener(event, note, true)
  })
  return async function whenIdle() {
    for (;;) {
      await whenFree()
      const rest = typed + PAUSE - performance.now()
      if (rest <= 0) return
      await new Promise(resolve => setTimeout(resolve, rest))
    }
  }
}
