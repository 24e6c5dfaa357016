import type { CommissionValueKind } from '../../../contract'

/** What one of the goods, a room or one of the staff brings. */
export interface Pay {
  /** Yuan or per cent, as `kind` says; always per cent where a price stands beside it. */
  value: number
  kind: CommissionValueKind
  /** Yuan for each checkout. */
  price: number
}
export const noPay: Pay = { value: 0, kind: 0, price: 0 }

/** A line of a rule: `of` says whom or what it is about. */
export interface Line extends Pay {
  of: number
  /** The rule; 0 in a new line. */
  CommissionsId: number
}
export interface StoredLine extends Line {
  Id: number
}

export interface LineChanges {
  added: Line[]
  changed: StoredLine[]
  /** Ids joined by ",". */
  delid: string
}

/** What was typed for a line, by whom or what it is about: nothing of what another desk has changed beside it. */
export type Typed = Record<number, Partial<Pay>>
export type Stored = Record<number, StoredLine>

export const payOf = (of: number, typed: Typed, stored: Stored): Pay => ({ ...noPay, ...stored[of], ...typed[of] })

/** What a value is; where no kinds are offered (`values`), it is always a rate. */
export const unitOf = ({ kind }: Pay, values?: readonly string[]) => (values && !kind ? '元' : '%')

/** A rate that was typed and pays more than there is. */
export const isTooMuch = (typed: Typed, stored: Stored, values?: readonly string[]) =>
  Object.keys(typed).some(of => {
    const pay = payOf(Number(of), typed, stored)
    return pay.value > 100 && unitOf(pay, values) === '%'
  })

/** What a save sends of the lines. A value above 0 makes one, and only a value of 0 ends it. */
export function lineChanges(typed: Typed, stored: Stored): LineChanges {
  const lines = Object.keys(typed).map(key => {
    const { value, kind, price } = payOf(Number(key), typed, stored)
    const before = stored[Number(key)]
    return { before, now: { of: Number(key), value, kind, price, CommissionsId: before?.CommissionsId ?? 0 } }
  })
  const known = lines.flatMap(({ before, now }) => (before ? [{ before, now }] : []))
  const isOther = (one: Pay, other: Pay) =>
    one.value !== other.value || one.kind !== other.kind || one.price !== other.price
  return {
    added: lines.filter(({ before, now }) => !before && now.value > 0).map(({ now }) => now),
    changed: known
      .filter(({ before, now }) => now.value > 0 && isOther(before, now))
      .map(({ before, now }) => ({ ...now, Id: before.Id })),
    delid: known
      .filter(({ now }) => !(now.value > 0))
      .map(({ before }) => before.Id)
      .join(',')
  }
}

/** A value for all rows of a page: new lines take the kind that stands beside it, others keep theirs. */
export function withAll(rows: readonly { Id: number }[], change: Partial<Pay>, all: Pay, typed: Typed, stored: Stored) {
  const lines = rows.map(({ Id }) => {
    const isNew = !(Id in typed || Id in stored)
    return [Id, { ...(isNew ? { kind: all.kind } : typed[Id]), ...change }] as const
  })
  return { ...typed, ...Object.fromEntries(lines) }
}
