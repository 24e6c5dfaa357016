import { expect, it } from 'vitest'
import { nameCode } from './nameCode'

it.each([
  ['红茶', 'HC'],
  // the sound that the word has here
  ['重庆沱茶', 'CQTC'],
  ['滇红 A2号（春）', 'DHA2HC'],
  ['', '']
])('%s is found by %s', (name, code) => expect(nameCode(name)).toBe(code))
