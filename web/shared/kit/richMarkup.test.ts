// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { webAddress } from './richMarkup'

it.each([
  ['https://a.example/x?y=1', 'https://a.example/x?y=1'],
  [' a.example ', 'https://a.example'],
  ['javascript:alert(1)', undefined],
  ['data:image/png;base64,AA', undefined],
  ['hello', undefined],
  ['', undefined]
])('"%s" leads to %s', (typed, address) => expect(webAddress(typed)).toBe(address))
