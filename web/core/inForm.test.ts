/*
 * Checks how rows get the types a page calculates with: `inForm` follows a sample row,
 * `withNumbers` a list of fields.
 */
import { expect, it } from 'vitest'
import { inForm, withNumbers } from './inForm'

it('a row holds what its page calculates with, however the server has written it', () =>
  expect(
    inForm(
      { name: null, price: '12.50', isOn: 'true', memo: null } as object,
      { name: '', price: 0, isOn: false } as object
    )
  ).toEqual({
    name: '',
    price: 12.5,
    isOn: true,
    memo: null
  }))

it('codes become numbers, and what says nothing goes on saying nothing', () => {
  const row = { State: '0', Sex: null, Level: '', Id: 7, CardID: '0088' }
  // An empty text must not turn into 0, 'Missing' must not be added, and `CardID`, which isn't
  // listed, keeps its zeros.
  expect(withNumbers(row, ['State', 'Sex', 'Level', 'Id', 'Missing'])).toEqual({ ...row, State: 0 })
})
