/** Where nothing can be measured: as in the fonts of most shops. */
const usual = (char: string) => (char > '~' ? 14 : ' -.,:'.includes(char) ? 4.5 : 7.8)

/** How wide each character stands that was met so far, by its code: of 2,000 rows a million are looked up. */
const widths = new Float64Array(0x10000)
let pen: CanvasRenderingContext2D | null = null

function measured(char: string) {
  if (typeof document === 'undefined') return 0
  if (!pen) {
    pen = document.createElement('canvas').getContext('2d')
    // links are a little bolder than what stands around them
    if (pen) pen.font = `500 14px ${getComputedStyle(document.body).fontFamily}`
  }
  return pen?.measureText(char).width ?? 0
}

function measure(char: string) {
  // all digits are as wide as the widest, or figures would not stand under each other; Chinese ones are squares
  const alike = /\d/.test(char) ? '0123456789' : char >= '一' && char <= '鿿' ? '茶' : char
  const width = Math.max(...[...alike].map(measured)) || usual(char)
  return (widths[char.charCodeAt(0)] = width)
}

/** How much room a text takes in one line of a table, in pixels, in the font that the page shows. */
export function textWidth(text: string): number {
  let width = 0
  for (let at = 0; at < text.length; at++) width += widths[text.charCodeAt(at)] || measure(text[at]!)
  return width
}
