/*
 * Checks that an address counts as the cashier page by its scheme, host and folder, with query and
 * hash ignored, for a page beside the shell and for a remote one.
 */
import { expect, test } from 'vitest'
import { isCashierPage, type Cashier } from './cashier'

/**
 * This page is known by its qilan: address, so even the file: form of this very path is refused.
 */
const own: Cashier = { kind: 'file', value: '/opt/栖岚/web/index.html' }
const remote: Cashier = { kind: 'url', value: 'https://pos.example/cashier/index.html' }

test.each([
  [own, 'qilan://cashier.localhost/index.html#/index3', true],
  [own, 'qilan://elsewhere/index.html', false],
  [own, 'file:///opt/%E6%A0%96%E5%B2%9A/web/index.html', false],
  [own, 'https://pos.example/cashier/index.html', false],
  [remote, 'https://pos.example/cashier/index.html?a=1#/login', true],
  [remote, 'https://pos.example/cashier/', true],
  [remote, 'https://pos.example/elsewhere', false],
  [remote, 'https://pos.example.evil.test/cashier/index.html', false],
  [remote, 'http://pos.example/cashier/index.html', false],
  [remote, 'data:text/html,https://pos.example/cashier/', false],
  [remote, '', false]
])('%o, asked for %s: %s', (cashier, address, isOwn) => expect(isCashierPage(cashier, address)).toBe(isOwn))
