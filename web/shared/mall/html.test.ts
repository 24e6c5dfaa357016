/*
 * Checks that readHtml undoes writeHtml however often it was applied, and leaves text that was
 * never wrapped, even '2027', alone.
 */
import { expect, test } from 'vitest'
import { readHtml, writeHtml } from './html'

const html = '<p class="a">春茶 "明前"</p>'

test.each([
  [html, html],
  [writeHtml(html), html],
  [writeHtml(writeHtml(html)), html],
  ['2027', '2027'],
  [writeHtml(''), ''],
  ['null', ''],
  [null, '']
])('%j is read as %j', (stored, text) => expect(readHtml(stored)).toBe(text))
