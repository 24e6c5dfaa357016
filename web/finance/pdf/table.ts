import { settings } from '../../../settings'
import { buildPdf, canvasToJpeg, PAGE_HEIGHT, PAGE_WIDTH } from './document'
import { drawBrandMarks, FONTS, FOOTER, makeQrImage } from './marks'

/** A table of texts as a PDF file: as many pages as its rows need, each with the title and the whole head. */

export interface PdfColumn {
  title: string
  /** Neighbours of "earn", and of "deduct", stand under a heading of their own. */
  group: 'fixed' | 'base' | 'earn' | 'deduct' | 'tail'
}
export interface PdfRow {
  /** One text for each column. */
  cells: (string | undefined)[]
  /** The row of totals: its first two cells are one. */
  total?: boolean
}

type Surface = CanvasRenderingContext2D

const MARGIN = 40
const TOP = 76
const HEAD = 34
const ROW = 36
const WIDTH = PAGE_WIDTH - 2 * MARGIN
const GAP = 12
const headings: Partial<Record<PdfColumn['group'], string>> = { earn: '应领薪资', deduct: '应扣薪资' }

/** The first two columns hold names, the others share the rest. */
export function columnWidths(count: number): number[] {
  const [first, second] = [160, 130]
  const each = Math.floor((WIDTH - first - second) / Math.max(1, count - 2))
  const widths = [first, second, ...Array.from({ length: Math.max(0, count - 2) }, () => each)].slice(0, count)
  widths[count - 1]! += WIDTH - widths.reduce((sum, width) => sum + width, 0)
  return widths
}

const headRows = (columns: readonly PdfColumn[]) => (columns.some(({ group }) => headings[group]) ? 2 : 1)

/** How many rows a page holds below this head. */
export const rowsOnPage = (columns: readonly PdfColumn[]) =>
  Math.floor((PAGE_HEIGHT - FOOTER - GAP - (TOP + HEAD * headRows(columns))) / ROW)

/** The text, or as much of its beginning as there is room for. */
export function fitText(surface: Pick<Surface, 'measureText'>, value: string | undefined, most: number) {
  const fits = (text: string) => surface.measureText(text).width <= most
  let text = value ?? ''
  if (fits(text)) return text
  while (text.length > 1 && !fits(`${text}…`)) text = text.slice(0, -1)
  return `${text}…`
}

/**
 * What is drawn in a cell, and how large. A sum that lost its last digits would be another one: it is drawn smaller, as is
 * what is hardly too wide.
 */
export function fitCell(surface: Pick<Surface, 'measureText'>, value: string | undefined, most: number) {
  const text = value ?? ''
  const scale = Math.min(1, most / surface.measureText(text).width)
  const isWhole = scale > 0.9 || /^-?[\d,.]+$/.test(text)
  return isWhole ? { text, scale } : { text: fitText(surface, text, most), scale: 1 }
}

function drawCell(
  surface: Surface,
  x: number,
  y: number,
  width: number,
  height: number,
  text: string | undefined,
  fill?: string
) {
  if (fill) {
    surface.fillStyle = fill
    surface.fillRect(x, y, width, height)
  }
  surface.strokeStyle = '#333'
  surface.lineWidth = 1
  surface.strokeRect(x + 0.5, y + 0.5, Math.max(0, width - 1), Math.max(0, height - 1))
  surface.fillStyle = '#000'
  surface.textAlign = 'center'
  surface.textBaseline = 'middle'
  const fitted = fitCell(surface, text, width - 8)
  surface.save()
  surface.translate(x + width / 2, y + height / 2)
  surface.scale(fitted.scale, fitted.scale)
  surface.fillText(fitted.text, 0, 0)
  surface.restore()
}

function drawHead(surface: Surface, columns: readonly PdfColumn[], widths: number[], left: (column: number) => number) {
  const fill = '#f3f3f3'
  const height = HEAD * headRows(columns)
  columns.forEach(({ title, group }, index) => {
    const heading = headings[group]
    const width = widths[index]!
    if (!heading) return drawCell(surface, left(index), TOP, width, height, title, fill)
    drawCell(surface, left(index), TOP + HEAD, width, HEAD, title, fill)
    if (columns[index - 1]?.group === group) return
    const next = columns.findIndex((column, at) => at > index && column.group !== group)
    const end = next < 0 ? columns.length : next
    drawCell(surface, left(index), TOP, left(end) - left(index), HEAD, heading, fill)
  })
}

export async function renderPayrollPdf(
  title: string,
  columns: readonly PdfColumn[],
  rows: readonly PdfRow[]
): Promise<Uint8Array<ArrayBuffer>> {
  const qr = await makeQrImage(settings.brandSiteAddress, 160)
  const widths = columnWidths(columns.length)
  const left = (column: number) => widths.slice(0, column).reduce((sum, width) => sum + width, MARGIN)
  const font = `${(widths[2] ?? WIDTH) < 78 ? 16 : 20}px ${FONTS}`
  const most = rowsOnPage(columns)

  const canvas = document.createElement('canvas')
  canvas.width = PAGE_WIDTH
  canvas.height = PAGE_HEIGHT
  const surface = canvas.getContext('2d')!
  const pages: Uint8Array[] = []
  for (let from = 0; from < rows.length; from += most) {
    surface.fillStyle = '#fff'
    surface.fillRect(0, 0, PAGE_WIDTH, PAGE_HEIGHT)
    surface.fillStyle = '#000'
    surface.font = `28px ${FONTS}`
    surface.textAlign = 'center'
    surface.textBaseline = 'middle'
    surface.fillText(title, PAGE_WIDTH / 2, 48)
    surface.font = font
    drawHead(surface, columns, widths, left)
    rows.slice(from, from + most).forEach(({ cells, total }, line) => {
      const y = TOP + HEAD * headRows(columns) + line * ROW
      const fill = total ? '#f7f7f7' : undefined
      if (total) drawCell(surface, MARGIN, y, left(2) - MARGIN, ROW, '总计', fill)
      columns.forEach((_, index) => {
        if (!total || index > 1) drawCell(surface, left(index), y, widths[index]!, ROW, cells[index], fill)
      })
    })
    drawBrandMarks(surface, PAGE_WIDTH, PAGE_HEIGHT, qr)
    pages.push(await canvasToJpeg(canvas))
  }
  return buildPdf(pages)
}
