/** PDF files whose pages are pictures, all of one size: A4 across, at two dots for each point. */

export const PAGE_WIDTH = 1684
export const PAGE_HEIGHT = 1191
const POINTS = '841.89'
const POINTS_HIGH = '595.28'

/** The picture of a page as JPEG. */
export async function canvasToJpeg(canvas: HTMLCanvasElement): Promise<Uint8Array> {
  const blob = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.92))
  if (!blob) throw new Error('the browser gave no picture of the page')
  return new Uint8Array(await blob.arrayBuffer())
}

/** A file of these pages, each one JPEG picture. */
export function buildPdf(pages: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const blocks: Uint8Array[] = []
  const offsets: number[] = []
  let written = 0
  function write(block: string | Uint8Array) {
    const bytes = typeof block === 'string' ? new TextEncoder().encode(block) : block
    blocks.push(bytes)
    written += bytes.length
  }
  function object(...body: (string | Uint8Array)[]) {
    offsets.push(written)
    write(`${offsets.length} 0 obj\n`)
    for (const block of body) write(block)
    write('endobj\n')
  }

  const count = pages.length
  const draw = `q ${POINTS} 0 0 ${POINTS_HIGH} 0 0 cm /Im1 Do Q\n`
  write('%PDF-1.4\n')
  object('<< /Type /Catalog /Pages 2 0 R >>\n')
  object(`<< /Type /Pages /Count ${count} /Kids [${pages.map((_, page) => `${page + 3} 0 R`).join(' ')}] >>\n`)
  for (const page of pages.keys()) {
    const resources = `<< /XObject << /Im1 ${2 * count + 3 + page} 0 R >> >>`
    const box = `[0 0 ${POINTS} ${POINTS_HIGH}]`
    object(
      `<< /Type /Page /Parent 2 0 R /MediaBox ${box} /Contents ${count + 3 + page} 0 R /Resources ${resources} >>\n`
    )
  }
  for (const _ of pages) object(`<< /Length ${draw.length} >>\nstream\n${draw}endstream\n`)
  for (const picture of pages) {
    const size = `/Width ${PAGE_WIDTH} /Height ${PAGE_HEIGHT}`
    const form = '/ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode'
    object(
      `<< /Type /XObject /Subtype /Image ${size} ${form} /Length ${picture.length} >>\nstream\n`,
      picture,
      '\nendstream\n'
    )
  }

  const table = written
  const size = offsets.length + 1
  const entries = offsets.map(offset => `${String(offset).padStart(10, '0')} 00000 n \n`)
  write(`xref\n0 ${size}\n0000000000 65535 f \n${entries.join('')}`)
  write(`trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF`)

  const file = new Uint8Array(written)
  let at = 0
  for (const block of blocks) {
    file.set(block, at)
    at += block.length
  }
  return file
}

/** A title as the name of a file, without what a file system or a blank would spoil. */
export const pdfName = (title: string) => `${title.replace(/[\\/:*?"<>|\s]/g, '')}.pdf`
