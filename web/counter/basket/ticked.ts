import { stepQuantity, type Change, type SelectedGoodsLine } from '../../shared/goods/basket'

type Lines = readonly SelectedGoodsLine[]

export const tick = (lines: Lines, index: number, isTicked: boolean): Change => ({
  lines: lines.map((line, at) => (at === index ? { ...line, isTicked } : line))
})

export const tickAll = (lines: Lines, isTicked: boolean): Change => ({
  lines: lines.map(line => ({ ...line, isTicked }))
})

export const removeTicked = (lines: Lines): Change => ({ lines: lines.filter(({ isTicked }) => !isTicked) })

/** All ticked lines one up or down. A line that falls to 0 goes alone, and nothing is said of a stock that ends. */
export function stepTicked(lines: Lines, by: 1 | -1): Change {
  let next = lines
  for (let at = 0; at < next.length;) {
    const { isTicked, quantity } = next[at]!
    const goes = isTicked && quantity !== '' && quantity + by < 1
    if (goes) next = next.filter((_, index) => index !== at)
    else if (isTicked) next = stepQuantity(next, at, by).lines
    if (!goes) at++
  }
  return { lines: next }
}

/** The one line that gifts, side items and remarks are for. */
export const handle = (lines: Lines, index: number): Change => ({
  lines: lines.map((line, at) => (!!line.isHandled === (at === index) ? line : { ...line, isHandled: at === index }))
})
