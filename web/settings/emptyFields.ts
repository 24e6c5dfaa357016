import { shownText } from '../core/text'

/** What goes back for what was typed. A field that was empty and still is goes back as it was stored. */
export function emptyAsStored<Typed extends object>(typed: Typed, stored: object): Typed {
  const before = new Map(Object.entries(stored))
  const back = Object.entries(typed).map(([field, value]) => {
    const was: unknown = before.get(field)
    return [field, value === '' && shownText(was) === '' ? was : value]
  })
  return Object.fromEntries(back) as Typed
}
