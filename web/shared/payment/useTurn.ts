import { watch, type Ref } from 'vue'
import { begunBox, isTextBox } from '../form/typedAhead'
import { keepCursor } from '../kit/takeCursor'
import type { CheckoutState } from './useCheckout'

/**
 * After everything that a checkout had to wait for, the next thing to do is to pay: the cursor goes to the box for the
 * amount, and there it finds the digits that were typed meanwhile (`typedAhead.ts`). A cursor that a hand has put
 * elsewhere by then stays, and who was in the middle of another box goes on there.
 */
export function useTurn(
  checkout: Pick<CheckoutState, 'busy'>,
  form: Readonly<Ref<HTMLElement | null>>,
  amount: () => HTMLInputElement | null | undefined
) {
  /** Something is written, or asked in a dialog of its own. */
  function isElsewhere() {
    const at = document.activeElement
    const dialogOf = (element: Element | null | undefined) => element?.closest('.el-overlay')
    return isTextBox(at) || (at !== null && at !== document.body && dialogOf(at) !== dialogOf(form.value))
  }

  function goOn() {
    if (checkout.busy || isElsewhere()) return
    const begun = begunBox()
    const next = begun && form.value?.contains(begun) ? begun : amount()
    next?.focus()
    // a payment that was taken has no box: the cursor stays in the dialog
    keepCursor()
  }

  watch(
    () => checkout.busy,
    busy => {
      // what was loaded is taken over first
      if (!busy) setTimeout(goOn)
    }
  )
  // the cursor comes back to the form as a whole when a dialog that told of a refusal has gone
  watch(form, element => {
    const dialog = element?.closest<HTMLElement>('[tabindex]')
    dialog?.addEventListener('focus', ({ relatedTarget }) => {
      if (!dialog.contains(relatedTarget as Node | null)) goOn()
    })
  })
  return goOn
}
