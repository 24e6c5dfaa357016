import { topDialog } from '../../core/topDialog'

/** With its border. */
const SIZE = { width: 264, height: 258 }
const GAP = 12

type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>
const meet = (one: Box, other: Box) =>
  one.left < other.right && one.right > other.left && one.top < other.bottom && one.bottom > other.top

const sides = ['bottom-end', 'right-start', 'right-end', 'left-start', 'left-end', 'top-end'] as const
type Side = (typeof sides)[number]

/** Where the pad lies that opens at this side, so far from what opens it. */
function lies(at: Box, side: Side, offset: number): Box {
  const { width, height } = SIZE
  const [where, edge] = side.split('-')
  const isBeside = where === 'right' || where === 'left'
  const left = where === 'right' ? at.right + offset : isBeside ? at.left - offset - width : at.right - width
  const beside = edge === 'start' ? at.top : at.bottom - height
  const top = isBeside ? beside : where === 'bottom' ? at.bottom + offset : at.top - offset - height
  return { left, top, right: left + width, bottom: top + height }
}

/** How much further away it would have to be to leave this button free. */
function missing(pad: Box, button: Box, side: Side) {
  if (side === 'bottom-end') return button.bottom - pad.top
  if (side === 'top-end') return pad.bottom - button.top
  return side.startsWith('right') ? button.right - pad.left : pad.right - button.left
}

/** Where a pad opens, so that it stays in the window and covers neither its own box nor any button: as near as it can. */
export function padPlace(opener: Element): { placement: Side; offset: number } {
  const own = opener.closest('.el-input')!.querySelector('input')!
  const buttons = [own, ...(topDialog() ?? document).querySelectorAll('button:not(.mark), .el-checkbox')]
    .filter(each => each !== opener && each.checkVisibility())
    .map(each => each.getBoundingClientRect())
  const at = opener.getBoundingClientRect()
  const places = sides.flatMap(placement => {
    let offset = GAP
    for (;;) {
      const pad = lies(at, placement, offset)
      if (pad.left < 0 || pad.top < 0 || pad.right > innerWidth || pad.bottom > innerHeight) return []
      const covered = buttons.filter(button => meet(pad, button))
      if (!covered.length) return { placement, offset }
      offset += Math.max(...covered.map(button => missing(pad, button, placement))) + GAP / 2
    }
  })
  return places.reduce(
    (best, each) => (each.offset < best.offset ? each : best),
    places[0] ?? { placement: 'bottom-end', offset: GAP }
  )
}
