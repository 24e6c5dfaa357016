import { onUnmounted, watch, type Ref } from 'vue'
import { pressKey } from '../form/pressKey'
import type { CheckoutState } from './useCheckout'

/** The longest amount that is typed ahead; what is longer comes from a scanner. */
const LONGEST = 7

const isField = (element: Element | null) =>
  element instanceof HTMLTextAreaElement ||
  (element instanceof HTMLInputElement && !['radio', 'checkbox'].includes(element.type))

/**
 * After everything that a checkout had to wait for, the next thing to do is to pay: the cursor goes to the box for the
 * amount, with the digits that were typed meanwhile. A cursor that a hand has put elsewhere by then stays.
 */
export function useTurn(
  checkout: Pick<CheckoutState, 'busy' | 'sums'>,
  form: Readonly<Ref<HTMLElement | null>>,
  amount: () => HTMLInputElement | null | undefined
) {
  let isWaiting = !checkout.sums
  let typed = ''

  /** Something is written, or asked in a dialog of its own. */
  function isElsewhere() {
    const at = document.activeElement
    const dialogOf = (element: Element | null | undefined) => element?.closest('.el-overlay')
    return isField(at) || (at !== null && at !== document.body && dialogOf(at) !== dialogOf(form.value))
  }

  function gather({ key, ctrlKey, altKey, metaKey }: KeyboardEvent) {
    // on a busy page this key is here before the timer: what was typed ahead stands before it
    if (isWaiting && !checkout.busy) goOn()
    if (isWaiting && /^[\d.。]$/.test(key) && !ctrlKey && !altKey && !metaKey && !isElsewhere()) typed += key
  }

  function goOn() {
    if (checkout.busy) return
    const box = amount()
    if (box && (document.activeElement === box || !isElsewhere())) {
      box.focus()
      if (typed.length <= LONGEST) for (const key of typed) pressKey(box, key === '。' ? '.' : key)
    }
    isWaiting = false
    typed = ''
  }

  // before anybody else writes the key
  addEventListener('keydown', gather, true)
  onUnmounted(() => removeEventListener('keydown', gather, true))
  watch(
    () => checkout.busy,
    busy => {
      isWaiting ||= busy === 'load'
      // what was loaded is taken over first
      if (!busy) setTimeout(goOn)
    }
  )
  return goOn
}
