/*
 * Checks which address comes out of a plain text, a JSON text and an answer without one.
 */
import { expect, test } from 'vitest'
import { payAddress } from './payAddress'

test.each([
  ['https://pay.example/1?no=2', 'https://pay.example/1?no=2'],
  ['{"qrcode_url":"weixin://pay/3"}', 'weixin://pay/3'],
  ['{"error":"busy"}', ''],
  ['', ''],
  [{}, '']
])('%j leads to %j', (sent, address) => {
  expect(payAddress(sent)).toBe(address)
})
