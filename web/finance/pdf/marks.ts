/*
 * Draws the product's marks onto a finished page and makes the QR code that goes with them. The
 * caller creates the code once and hands it to each page, or hands over nothing if it couldn't be
 * made. The marks go on after the table: the pale name lies over the rows, while the footer paints
 * its own white ground. Page layout has to keep the height of the footer free.
 */
import { settings } from '../../../settings'

/** Whose product wrote a page: its name pale across it, and a footer with seal, name, address and code. */

const BLUE = '#2c9ef7'
export const FOOTER = 108
export const FONTS = '"Microsoft YaHei", "PingFang SC", sans-serif'
const SEAL_FONTS = '"Songti SC", "STSong", "SimSun", serif'

type Surface = CanvasRenderingContext2D

/** The seal around its middle. */
function drawSeal(surface: Surface, x: number, y: number, size: number) {
  // Turned by 45 degrees, the square is as wide as its diagonal: 0.72 × 1.414 is about 1.02, so a
  // seal of 56 spans some 57 dots.
  const side = 0.72 * size
  surface.save()
  surface.translate(x, y)
  surface.rotate(Math.PI / 4)
  surface.fillStyle = BLUE
  surface.fillRect(-side / 2, -side / 2, side, side)
  // The turn ends here, so that the character stands upright on the tilted square.
  surface.restore()
  surface.fillStyle = '#fff'
  surface.font = `bold ${Math.floor(0.42 * size)}px ${SEAL_FONTS}`
  surface.textAlign = 'center'
  surface.textBaseline = 'middle'
  surface.fillText(settings.seal, x, y + 1)
}

export function drawBrandMarks(surface: Surface, width: number, height: number, qr?: CanvasImageSource) {
  const top = height - FOOTER
  const site = `官方 ${new URL(settings.brandSiteAddress).host}`
  // Sets every text property itself, because drawSeal leaves its own font, colour and centred
  // alignment behind.
  function write(text: string, font: string, colour: string, x: number, y: number) {
    surface.font = `${font} ${FONTS}`
    surface.fillStyle = colour
    surface.textAlign = 'left'
    surface.textBaseline = 'middle'
    surface.fillText(text, x, y)
  }

  surface.save()
  surface.globalAlpha = 0.07
  // The origin moves to 20 dots below the middle of the area above the footer; the seal and the
  // name are placed relative to it.
  surface.translate(width / 2, top / 2 + 20)
  surface.rotate(-Math.PI / 8)
  drawSeal(surface, -210, 0, 54)
  write(`${settings.productName}    ${site}`, '46px', BLUE, -170, 0)
  // Brings back full opacity and the upright axes; the footer would otherwise be pale and tilted
  // too.
  surface.restore()

  surface.fillStyle = '#fff'
  surface.fillRect(0, top, width, FOOTER)
  surface.strokeStyle = '#d5dbe3'
  surface.lineWidth = 1
  surface.beginPath()
  // Half a dot down, a line one dot wide fills a single row of dots instead of blurring over two.
  surface.moveTo(36, top + 0.5)
  surface.lineTo(width - 36, top + 0.5)
  surface.stroke()
  drawSeal(surface, 68, top + 54, 56)
  write(settings.productName, 'bold 26px', '#1a1a1a', 108, top + 40)
  write(site, '18px', '#333', 108, top + 70)
  if (qr) surface.drawImage(qr, width - 36 - 80, top + 14, 80, 80)
}

/** A text as a QR code, or nothing where it can't be drawn: a page goes without it. */
export async function makeQrImage(text: string, size: number) {
  // Loading the library is inside as well, so a failed import costs the code and not the PDF.
  try {
    const { toCanvas } = await import('qrcode')
    const canvas = document.createElement('canvas')
    await toCanvas(canvas, text, {
      width: size,
      errorCorrectionLevel: 'M',
      color: { dark: '#000000', light: '#ffffff' }
    })
    return canvas
  } catch {
    return undefined
  }
}
