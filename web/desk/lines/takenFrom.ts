/**
 * How much of an ordered line is taken: what was typed, at least one and no more than there is. A rest of less than one
 * goes as a whole.
 */
export function takenFrom(line: { quantity: number }, typed: number | string) {
  if (line.quantity > 0 && line.quantity < 1) return { quantity: line.quantity }
  const quantity = Number(typed)
  if (!(quantity >= 1)) return { quantity, fault: 'few' as const }
  return quantity > line.quantity ? { quantity, fault: 'many' as const } : { quantity }
}
