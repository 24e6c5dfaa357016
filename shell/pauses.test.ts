/*
 * Checks the pauses against a clock moved by hand; `lives` tells how many seconds each page lived.
 */
import { expect, it } from 'vitest'
import { pausesAfterDeath } from './pauses'

it.each([
  ['ever longer, up to a minute, while it dies at once', [9, 1, 1, 1, 1, 1, 1, 1], [0, 5, 10, 20, 40, 60, 60, 60]],
  ['not at all after a minute of life, however long the pause before it was', [1, 1, 1, 61, 59], [0, 5, 10, 0, 5]]
])('a page that died stays closed %s', (_how, lives, pauses) => {
  let now = 0
  const next = pausesAfterDeath(() => now)
  expect(
    lives.map(seconds => {
      now += seconds * 1000
      const pause = next()
      // The next life begins only after the pause, so the clock has to pass it too.
      now += pause
      return pause / 1000
    })
  ).toEqual(pauses)
})
