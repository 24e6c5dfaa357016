import { onScopeDispose } from 'vue'

/** A finger can't be seen to move off the list: so long has it to see what has gone (ms). */
const LOOK = 2000
/** A press on its way means what was there before (ms). */
const ON_ITS_WAY = 500

/**
 * Where a line goes from a list, the others stay where they are, and nothing can be pressed in its place, until the
 * pointer itself has moved off the list: whoever takes away one line after the other never hits what has moved up. What
 * lies over the list meanwhile doesn't count.
 *
 * Gives what a `<TransitionGroup :css="false">` around the lines calls when one of them leaves.
 */
export function useKeptPlaces() {
  let list: HTMLElement
  let pointer: PointerEvent | undefined
  /** Each takes a kept place away. */
  const places = new Set<() => void>()
  let timer: ReturnType<typeof setTimeout> | undefined

  const isOnList = () => !!pointer && document.elementsFromPoint(pointer.clientX, pointer.clientY).includes(list)

  function closeUp() {
    clearTimeout(timer)
    for (const close of places) close()
    places.clear()
  }

  function closeUpUnderFinger() {
    closeUp()
    list.style.pointerEvents = 'none'
    setTimeout(() => (list.style.pointerEvents = ''), ON_ITS_WAY)
  }

  function hold() {
    if (!isOnList()) return closeUp()
    if (pointer!.pointerType === 'mouse') return
    clearTimeout(timer)
    timer = setTimeout(closeUpUnderFinger, LOOK)
  }

  function follow(event: PointerEvent) {
    pointer = event
    if (places.size) hold()
  }
  const types = ['pointermove', 'pointerdown'] as const
  for (const type of types) addEventListener(type, follow, true)
  onScopeDispose(() => {
    clearTimeout(timer)
    for (const type of types) removeEventListener(type, follow, true)
  })

  return (element: Element, done: () => void) => {
    const line = element as HTMLElement
    list = line.closest<HTMLElement>('table, ul')!
    line.inert = true
    line.style.visibility = 'hidden'
    // what was refused in it has gone with it, and is in nobody's way
    for (const box of line.querySelectorAll('[aria-invalid]')) box.removeAttribute('aria-invalid')
    places.add(done)
    hold()
  }
}
