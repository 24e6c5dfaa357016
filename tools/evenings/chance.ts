/** Dice that fall the same way for the same seed. */
export interface Dice {
  /** From 0 up to, but not including, 1. */
  roll(): number
  /** True so many times out of 100. */
  happens(percent: number): boolean
  one<Item>(of: readonly Item[]): Item
}

export function dice(seed: number): Dice {
  let state = (Math.imul(seed, 2654435761) ^ 0x9e3779b9) >>> 0
  function roll() {
    state = (state + 0x6d2b79f5) >>> 0
    let mixed = Math.imul(state ^ (state >>> 15), state | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  roll()
  return { roll, happens: percent => roll() * 100 < percent, one: of => of[Math.floor(roll() * of.length)]! }
}
