/**
 * Runs once the press that is under way has arrived where it was meant to: what moves or goes when a box is left must not
 * bring another button under the finger.
 */
export function afterPress(then: () => void) {
  if (!document.querySelector(':active')) return void setTimeout(then)
  const ended = new AbortController()
  const end = () => {
    ended.abort()
    // behind the click that follows
    setTimeout(then)
  }
  // a box is left by a finger only when that is up again: the mouse that the browser makes of it goes on
  for (const name of ['mouseup', 'pointercancel']) addEventListener(name, end, { capture: true, signal: ended.signal })
}
