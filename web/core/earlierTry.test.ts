/*
 * Runs `stepAfter` through a table of cases: the earlier try, what its record says now, the age of
 * that try, the next one and the step expected. Rows hold only what matters to them, and the call
 * at the end fills in the name and the time.
 */
import { expect, it } from 'vitest'
import { stepAfter, UNSURE } from './earlierTry'

const [lost, found] = [{}, { isDone: true }]
/**
 * `now` is a record that is there, not a time; `soon` and `later` are ages in milliseconds. An age
 * of exactly `UNSURE` is already too old, since `mayCome` asks for less.
 */
const [now, soon, later] = [true, 1000, UNSURE]
/**
 * With `compares`, a record that isn't there does not prove a found try undone, so the step is
 * 'again' and not 'send'.
 */
const balance = { compares: true }

// what is known of the earlier one, what its record says now, and what the next one is
it.each([
  ['never found, it may yet come', lost, false, soon, {}, 'wait'],
  ['never found in two minutes', lost, false, later, {}, 'send'],
  ['sent before the clock was set back by 8 hours', lost, false, -8 * 3_600_000, {}, 'send'],
  ['never found, no record tells', lost, undefined, later, {}, 'check'],
  ['found only now', lost, now, soon, {}, 'again'],
  ['found only now, and there is only one', lost, now, soon, { isOnly: true }, 'done'],
  ['found once and undone since', found, false, soon, {}, 'send'],
  ['found once and undone since, and there is only one', found, false, soon, { isOnly: true }, 'send'],
  ['found once and still there, and there is only one', found, now, later, { isOnly: true }, 'done'],
  ['found once, no record tells any more', found, undefined, later, { isOnly: true }, 'again'],
  ['found once in a balance that is back where it was', { ...found, ...balance }, false, later, {}, 'again'],
  ['never found in a balance', { ...lost, ...balance }, false, later, {}, 'send'],
  ['the same sale', { ...found, work: 'sale:1' }, now, soon, { work: 'sale:1' }, 'done'],
  ['the same sale with more goods', { ...found, work: 'sale:1' }, now, soon, { work: 'sale:1', name: '36元' }, 'again'],
  ["the next customer's sale", { ...found, work: 'sale:1' }, undefined, soon, { work: 'sale:2' }, 'send'],
  [
    "the next customer's sale, the last one unanswered",
    { work: 'sale:1' },
    undefined,
    soon,
    { work: 'sale:2' },
    'check'
  ],
  ['a new record while the last one is on its way', { isAwaited: true }, false, soon, { isNew: true }, 'send'],
  ['a new record like the last one', found, now, soon, { isNew: true }, 'again'],
  ['another new record', { ...found, work: '300' }, now, later, { isNew: true, work: '400' }, 'again']
] as const)('%s', (_case, earlier, isThere, age, next, step) => {
  // The spreads follow the defaults, so a row can replace the name, as '36元' does. Eight hours
  // back give 5000 - 28800000 as the present; the distance counts without its sign and exceeds
  // `UNSURE`, hence 'send'.
  expect(stepAfter({ name: '18元', at: 5000, ...earlier }, { name: '18元', ...next }, isThere, 5000 + age)).toBe(step)
})
