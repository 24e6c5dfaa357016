import { buildPdf, canvasToJpeg, PAGE_HEIGHT, PAGE_WIDTH } from './document'

/** A part of the page as a PDF file: its picture, cut into pages between its rows. */

/** What no page may cut, from its top to its bottom. */
type Whole = readonly [top: number, bottom: number]

/** Where the pages of a picture end: as low as they can, but through nothing that has room on a page. */
export function pageEnds(height: number, page: number, wholes: readonly Whole[]): number[] {
  const ends: number[] = []
  for (let start = 0; start < height; start = ends.at(-1)!) {
    let end = start + page
    if (end >= height) return [...ends, height]
    for (;;) {
      const cut = wholes.find(([top, bottom]) => top > start && top < end && bottom > end && bottom - top <= page)
      if (!cut) break
      end = cut[0]
    }
    ends.push(end)
  }
  return ends
}

/** The colour behind an element, which its picture doesn't have. */
function groundOf(element: HTMLElement) {
  for (let each: HTMLElement | null = element; each; each = each.parentElement) {
    const { backgroundColor } = getComputedStyle(each)
    if (!/^(transparent|rgba\(.*, 0\))$/.test(backgroundColor)) return backgroundColor
  }
  return '#fff'
}

/** Free above and below what a page holds. */
const EDGE = 24
/** A heading goes with what begins below it. */
const BELOW_HEADING = 120

/** All that must be seen of the area has to be laid out: what is scrolled away has no picture. */
export async function areaToPdf(area: HTMLElement) {
  const { snapdom } = await import('@zumer/snapdom')
  const ground = groundOf(area)
  const { top, width } = area.getBoundingClientRect()
  const scale = PAGE_WIDTH / width
  const picture = await snapdom.toCanvas(area, { scale, dpr: 1, backgroundColor: ground, reconcile: true })
  const wholes = [...area.querySelectorAll('tr, td .cell, .row, h3, canvas, footer, dl > div')].map(
    (element): Whole => {
      const box = element.getBoundingClientRect()
      const bottom = box.bottom + (element.tagName === 'H3' ? BELOW_HEADING : 0)
      return [Math.round((box.top - top) * scale), Math.round((bottom - top) * scale)]
    }
  )

  const canvas = document.createElement('canvas')
  canvas.width = PAGE_WIDTH
  canvas.height = PAGE_HEIGHT
  const surface = canvas.getContext('2d')!
  const pages: Uint8Array[] = []
  let start = 0
  for (const end of pageEnds(picture.height, PAGE_HEIGHT - 2 * EDGE, wholes)) {
    surface.fillStyle = ground
    surface.fillRect(0, 0, PAGE_WIDTH, PAGE_HEIGHT)
    surface.drawImage(picture, 0, start, PAGE_WIDTH, end - start, 0, EDGE, PAGE_WIDTH, end - start)
    pages.push(await canvasToJpeg(canvas))
    start = end
  }
  return buildPdf(pages)
}
