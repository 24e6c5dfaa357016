/*
 * Tries addresses on both sides of the line between the shop and the net; no name is looked up.
 */
import { expect, test } from 'vitest'
import { isPublic } from './publicHost'

test.each([
  ['https://img.example.com/a.png', true],
  ['http://8.8.8.8/', true],
  ['https://[2001:4860::8888]/', true],
  ['http://172.32.0.1/', true],
  ['http://localhost:9100/', false],
  ['http://shop.localhost/', false],
  ['http://router/', false],
  ['http://printer.local./', false],
  ['http://192.168.1.1/', false],
  ['http://172.31.0.1/', false],
  ['http://169.254.169.254/', false],
  // other ways to write 127.0.0.1
  ['http://2130706433/', false],
  ['http://[::ffff:127.0.0.1]/', false],
  ['http://[::1]/', false],
  ['http://[fe80::1]/', false]
])('%s leads out of the shop: %s', (address, out) => expect(isPublic(address)).toBe(out))
