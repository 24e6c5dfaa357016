/*
 * Pins the money arithmetic: reading yuan into whole cents, writing them back, and the sums built
 * on that. Expected results ending in Cents functions are cents; Commission and the net takings
 * are yuan.
 */
import { expect, it, test } from 'vitest'
import { cents, deductCents, earnCents, formatCents, netTakings, payCents, withCommission } from './sums'

test.each([
  [500, '5'],
  [550, '5.5'],
  [505, '5.05'],
  [-5, '-0.05'],
  [0, '0'],
  [123456789, '1234567.89']
])('%i cents are %s yuan', (amount, text) => expect(formatCents(amount)).toBe(text))

// 1.15 × 100 falls just short of 115 in floating point, hence the rounding. Rounding -0.5 gives
// -0, which toBe tells from 0; adding 0 removes the sign.
test.each([
  ['12.', 1200],
  ['0.5', 50],
  ['', 0],
  [undefined, 0],
  ['abc', 0],
  [1.15, 115],
  [-0.005, 0]
])('%j is %i cents', (value, amount) => expect(cents(value) + 0).toBe(amount))

it('a wage is what is earned less what is taken off, and the base pay counts once', () => {
  const [row] = withCommission(
    [
      {
        MasterID: 13,
        Dixin: '3000.10',
        Fullattendance: 200,
        Bonus: '',
        PerformanceAward: 0,
        Subsidy: 0.2,
        Socialsecurity: 386.5,
        Accommodation: 0,
        Publiccompensation: 0,
        Fine: '20'
      }
    ],
    [
      { MasterID: 13, CommisstionMoney: 1.1, Ygmoney: 2.2 },
      { MasterID: 13, CommisstionMoney: 10 },
      { MasterID: 14, CommisstionMoney: 99, Ygmoney: 9 }
    ],
    'MasterID'
  )
  // 110 + 220 + 1000 cents from both lines of 13; the line of 14 has no row and is dropped.
  expect(row!.Commission).toBe(13.3)
  // Earned: 300010 + 1330 + 20000 + 20. Taken off: 38650 + 2000.
  expect([earnCents(row!), deductCents(row!), payCents(row!)]).toEqual([321360, 40650, 280710])
})

it('what came back onto a card was no money that went out', () => {
  // Only 12 - 4 = 8 of the refunds left the till: 100.1 + 50.2 - 8 - 5.
  expect(netTakings({ realyyje: 100.1, vipczsr: 50.2, tkje: 12, thje: 4, sharemoney: 5 })).toBe(137.3)
  expect(netTakings({})).toBe(0)
})
