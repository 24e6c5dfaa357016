import { changegoodsquantity, type Change, type SelectedGoodsLine } from '../../shared/goods/basket'

type Lines = readonly SelectedGoodsLine[]

export const tick = (lines: Lines, index: number, ischeck: boolean): Change => ({
  lines: lines.map((line, at) => (at === index ? { ...line, ischeck } : line))
})

export const tickAll = (lines: Lines, ischeck: boolean): Change => ({
  lines: lines.map(line => ({ ...line, ischeck }))
})

export const delitem = (lines: Lines): Change => ({ lines: lines.filter(({ ischeck }) => !ischeck) })

/** All ticked lines one up or down. A line that falls to 0 goes alone, and nothing is said of a stock that ends. */
export function changegoodsquantity2(lines: Lines, by: 1 | -1): Change {
  let next = lines
  for (let at = 0; at < next.length;) {
    const { ischeck, quantity } = next[at]!
    const goes = ischeck && quantity !== '' && quantity + by < 1
    if (goes) next = next.filter((_, index) => index !== at)
    else if (ischeck) next = changegoodsquantity(next, at, by).lines
    if (!goes) at++
  }
  return { lines: next }
}

/** The one line that gifts, side items and remarks are for. */
export const gohandGoods = (lines: Lines, index: number): Change => ({
  lines: lines.map((line, at) => (!!line.isHandled === (at === index) ? line : { ...line, isHandled: at === index }))
})
