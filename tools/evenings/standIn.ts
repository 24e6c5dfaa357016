import type { Hands } from './evening'

/** Takes a dialog's place: it keeps the dialog's state, and draws nothing. */
export const standIn = (name: string, hands: Hands) => ({
  default: {
    name,
    inheritAttrs: false,
    setup(_: unknown, { attrs }: { attrs: Record<string, unknown> }) {
      hands.open(name, attrs as never)
      return () => null
    }
  }
})
