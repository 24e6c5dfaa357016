/** A number of guests as it is typed: its leading digits, at most 10000. Stays empty while there are none. */
export function limitGuests(typed: string | number): number | '' {
  const guests = Number.parseInt(String(typed), 10)
  return guests >= 0 ? Math.min(guests, 10_000) : ''
}
