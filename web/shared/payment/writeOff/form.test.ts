/*
 * These tests check the arithmetic of settling a debt without any form or server. `enter` folds
 * typed amounts through `pay`, one on top of the other, and `kept` reduces the resulting entry to
 * triples that are easy to compare. The entry then goes through the save, wallet and restore
 * helpers.
 */
import { expect, it } from 'vitest'
import { confirmed, dueOf, emptyEntry, pay, type Entry } from '../entry'
import { debtOf, isPaidFor, noWallets, withTaken, writeOffToSave } from './form'

const enter = (toPay: number, ...amounts: [code: 0 | 1 | 2 | 3 | 8, amount: number, cap?: number][]) =>
  amounts.reduce<Entry>((entry, [code, amount, cap]) => pay(toPay, entry, code, amount, cap), emptyEntry())
const kept = ({ lines }: Entry) => lines.map(({ paytype, payValue, realValue }) => [paytype, payValue, realValue])

it('what is saved always adds up to the debt, whatever is chosen again', () => {
  const bills = [
    { Id: 9, amount: 60.1 },
    { Id: 4, amount: 39.9 }
  ]
  const entry = enter(100, [1, 50], [0, 100], [1, 50], [8, 80, 30])
  // Cash of 100 counts for only the 50 still open; type 8 then finds nothing due, so its 80 counts
  // for 0 despite the cap of 30.
  expect(kept(entry)).toEqual([
    [1, 50, 50],
    [0, 100, 50],
    [8, 0, 0]
  ])
  const save = writeOffToSave({ bills, memid: 3, name: '' }, entry, 12)
  expect(save).toMatchObject({ billids: '9,4', totalmoney: 100, memid: 3, openuser: 12 })
  expect((JSON.parse(save.paytypes) as unknown[])[2]).toEqual({ paytype: 8, payValue: 0, realValue: 0, barcode: '' })
  expect(debtOf(bills)).toBe(100)
})

it('money from a phone counts once the provider has confirmed it', () => {
  const scanned = enter(100, [0, 40], [2, 60])
  expect(dueOf(100, scanned)).toBe(0)
  expect([isPaidFor(scanned, 2, true), isPaidFor(scanned, 2, false), isPaidFor(scanned, 0, true)]).toEqual([
    false,
    true,
    true
  ])
  // The unconfirmed wallet line stays in the entry at zero, so 60 is due again.
  expect(kept(noWallets(100, scanned))).toEqual([
    [0, 40, 40],
    [2, 0, 0]
  ])
  const paid = confirmed(scanned, 2, 60, 'LOG1')
  expect(isPaidFor(paid, 2, true)).toBe(true)
  expect(noWallets(100, paid)).toEqual(paid)
})

it('a payment that was not saved comes back with what was entered beside it', () => {
  const entered = enter(100, [0, 40], [2, 60])
  const { lines } = confirmed(emptyEntry(), 2, 60, 'LOG1')
  // The taken line replaces the entered one of the same type; otherwise 60 would count twice.
  const entry = withTaken(entered.lines, lines)
  expect(kept(entry)).toEqual([
    [0, 40, 40],
    [2, 60, 60]
  ])
  expect(dueOf(100, entry)).toBe(0)
})
