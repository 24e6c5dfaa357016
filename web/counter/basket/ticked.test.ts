/*
 * Checks ticking, stepping, removing and marking on small baskets, each result written as short
 * text such as “茶2 糖4”.
 */
import { expect, it } from 'vitest'
import { removeLine, type Change, type SelectedGoodsLine } from '../../shared/goods/basket'
import { handle, removeTicked, stepTicked, tick, tickAll } from './ticked'

const line = (GoodsName: string, quantity: number | '', more: Partial<SelectedGoodsLine> = {}) =>
  ({ Id: GoodsName.charCodeAt(0), GoodsName, quantity, Price: 2, total: 2, ...more }) as SelectedGoodsLine

const tea = line('茶', 1)
/**
 * Two of these go with each tea, so a second tea brings them from 2 to 4.
 */
const sugar = line('糖', 2, { GID: tea.Id, GoodsNum: 2, Price: 0, total: 0 })
const cake = line('糕', 1, { isKcjs: 1, StockNum: 1 })
const shown = ({ lines, refusal }: Change) =>
  [...lines.map(({ GoodsName, quantity }) => `${GoodsName}${quantity}`), refusal].filter(Boolean).join(' ')

// In the second case tea and cake both fall to 0. Each removal moves the next line into the freed
// place, and that line must still be stepped, or the cake would be left.
it.each<[string, SelectedGoodsLine[], 1 | -1, number[], string]>([
  ['only what is ticked', [tea, cake], -1, [1], '茶1'],
  ['neighbours that go together', [tea, cake, line('水', 3)], -1, [0, 1, 2], '水2'],
  ['side items stay without their goods', [tea, sugar], -1, [0], '糖2'],
  ['but follow them up', [tea, sugar], 1, [0], '茶2 糖4'],
  ['the stock ends without a word', [cake, tea], 1, [0, 1], '糕1 茶2'],
  ['an emptied box waits', [line('水', '')], -1, [0], '水']
])('%s', (_, lines, by, ticked, expected) => {
  const all = ticked.reduce<readonly SelectedGoodsLine[]>((now, index) => tick(now, index, true).lines, lines)
  expect(shown(stepTicked(all, by))).toBe(expected)
})

it('takes off what is ticked, and nothing that only belongs to it', () => {
  const some = tick(tickAll([tea, sugar, cake], true).lines, 1, false).lines
  expect(shown(removeTicked(some))).toBe('糖2')
})

it('the line that was pressed last stays the same one while others go', () => {
  const lines = handle(handle([tea, cake, sugar], 0).lines, 1).lines
  const handled = (of: readonly SelectedGoodsLine[]) =>
    of.filter(({ isHandled }) => isHandled).map(each => each.GoodsName)
  // The cake was pressed last. Without the tea it moves from index 1 to 0 and keeps its mark;
  // without the cake no other line inherits it.
  expect(handled(removeLine(lines, 0).lines)).toEqual(['糕'])
  expect(handled(removeLine(lines, 1).lines)).toEqual([])
})
