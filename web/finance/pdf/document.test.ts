import { expect, it, test } from 'vitest'
import { buildPdf, pdfName } from './document'
import { pageEnds } from './picture'
import { columnWidths, fitCell, fitText, rowsOnPage, type PdfColumn } from './table'

it('every offset of a file leads to its object', () => {
  // The byte 128 would become two bytes if a picture were written as text, and both the length and
  // the later offsets would be wrong.
  const pictures = [new Uint8Array([255, 216, 10, 128]), new Uint8Array([255, 216])]
  // one character for each byte
  const text = Buffer.from(buildPdf(pictures)).toString('latin1')
  const table = Number(/startxref\n(\d+)\n%%EOF$/.exec(text)![1])
  // Two pages make 2 + 3 × 2 = 8 objects, and the free entry 0 makes the table 9 long.
  expect(text.slice(table)).toMatch(/^xref\n0 9\n0000000000 65535 f \n/)
  const entries = text.slice(table).match(/\d{10} 00000 n \n/g)!
  const objects = entries.map(entry => text.slice(Number(entry.slice(0, 10))).split('endobj')[0]!)
  expect(objects.map(each => /^\d+ 0 obj\n/.exec(each)![0])).toEqual(
    [1, 2, 3, 4, 5, 6, 7, 8].map(number => `${number} 0 obj\n`)
  )
  expect(objects[1]).toContain('/Count 2 /Kids [3 0 R 4 0 R]')
  // The second page is object 4. Its content is 2 + 3 + 1 = 6 and its picture 2 × 2 + 3 + 1 = 8,
  // as contents follow all pages and pictures follow all contents.
  expect(objects[3]).toContain('/MediaBox [0 0 841.89 595.28] /Contents 6 0 R /Resources << /XObject << /Im1 8 0 R')
  expect(objects[4]).toContain('<< /Length 37 >>\nstream\nq 841.89 0 0 595.28 0 0 cm /Im1 Do Q\nendstream')
  expect(objects[6]).toContain('/Length 4 >>\nstream\nÿØ\n\u0080\nendstream')
})

// Of 1604 dots 1314 are left beside the two names. Fifteen columns get 87 each, and the last one
// takes the 9 that rounding down left over: 96.
test.each([
  [5, [160, 130, 438, 438, 438]],
  [17, [160, 130, ...Array.from({ length: 14 }, () => 87), 96]]
])('%i columns share the width of the page', (count, widths) => expect(columnWidths(count)).toEqual(widths))

it('a head of two rows leaves room for one row less', () => {
  const columns: PdfColumn[] = [
    { title: '姓名', group: 'fixed' },
    { title: '底薪', group: 'earn' }
  ]
  // With two head rows 1191 - 108 - 12 - 144 = 927 dots remain, which is 25 rows of 36; with one
  // it is 961 and 26 rows.
  expect([rowsOnPage(columns), rowsOnPage(columns.slice(0, 1))]).toEqual([25, 26])
})

/**
 * Every character is 10 dots wide, the ellipsis too.
 */
const surface = { measureText: (text: string) => ({ width: text.length * 10 }) as TextMetrics }
test.each([
  ['山岚茶舍', 40, '山岚茶舍'],
  ['山岚茶舍', 30, '山岚…'],
  ['山岚茶舍', 5, '山…'],
  [undefined, 5, '']
])('%s in %i dots is %s', (value, most, text) => expect(fitText(surface, value, most)).toBe(text))

// Digits are shrunk however far it takes, here to 28 / 100. Other text is shrunk just above a
// scale of 0.9; the name would need 30 / 40 and is cut instead.
test.each([
  ['a sum', '1234567.89', 28, '1234567.89', 0.28],
  ['a heading that is hardly too wide', '应领合计', 38, '应领合计', 0.95],
  ['a long name', '山岚茶舍', 30, '山岚…', 1]
])('%s in a cell: %s', (_what, value, most, text, scale) =>
  expect(fitCell(surface, value, most)).toEqual({ text, scale })
)

// In the third case the cut moves twice: from 100 up to 95 because of the row, then to 80 because
// the heading's span reaches 101.
test.each([
  [
    'through nothing that has room on a page',
    250,
    [
      [90, 110],
      [190, 205]
    ],
    [90, 190, 250]
  ],
  ['through what has none', 250, [[90, 230]], [100, 200, 250]],
  [
    'above a heading with its first row',
    250,
    [
      [80, 95],
      [95, 105],
      [80, 101]
    ],
    [80, 180, 250]
  ],
  ['nowhere on a single page', 100, [[0, 100]], [100]]
] as const)('a picture is cut %s', (_how, height, wholes, ends) => expect(pageEnds(height, 100, wholes)).toEqual(ends))

it('a title with anything in it names a file', () =>
  expect(pdfName('X/Y: 薪资表 2024-05 至 2024-05')).toBe('XY薪资表2024-05至2024-05.pdf'))
