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

/** The second half of a double press comes as late as this (ms). */
const DOUBLE = 500

/**
 * The same where somebody has to see what the press has changed before the next one counts: the second half of a double
 * press comes too soon for that.
 */
export const afterDoublePress = (then: () => void) =>
  afterPress(() => {
    const ended = new AbortController()
    const end = () => {
      if (!ended.signal.aborted) then()
      ended.abort()
    }
    setTimeout(end, DOUBLE)
    const options = { capture: true, signal: ended.signal }
    addEventListener('mousedown', ({ detail }) => detail > 1 || end(), options)
    // by keyboard Tab leaves the box, and Enter on the button behind it is the press
    addEventListener(
      'keydown',
      ({ key, target }) => key === 'Tab' || target instanceof HTMLButtonElement || end(),
      options
    )
  })
