/*
 * Searches the raw text of the web sources for each quoted `box` name and expects it as a label in
 * the same area or in `shared`, so that a refusal can lead to a box.
 */
import { expect, it } from 'vitest'

const sources = import.meta.glob<string>(['/web/**/*.{ts,vue}', '!/web/**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true
})
const named = /\bbox: '([^']+)'/g
const areaOf = (path: string) => path.split('/')[2]!

it('each box that a form names for what is wrong stands on a screen of its area, or on a shared one', () => {
  const labels: Record<string, string> = {}
  // Without this removal, a name would find its own quotes and nothing could be lost.
  for (const [path, text] of Object.entries(sources)) labels[areaOf(path)] += text.replaceAll(named, '')
  const lost = Object.entries(sources).flatMap(([path, text]) =>
    [...text.matchAll(named)]
      .map(([, name]) => name!)
      .filter(name => !new RegExp(`["'\`>}]${name}[:：]?["'\`<]`).test(labels[areaOf(path)] + labels['shared']!))
      .map(name => `${path}: ${name}`)
  )
  expect(lost).toEqual([])
})
