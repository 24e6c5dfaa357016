// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { createApp, h, reactive, type App, type VNode } from 'vue'
import ChosenGoods from './ChosenGoods.vue'
import GoodsList from './GoodsList.vue'
import { newGoodsFilter, type GoodsAsk } from './useGoodsList'

const row = (Id: number, GoodsName: string, StockNum: number) => ({
  Id,
  GoodsName,
  ClassName: '乌龙红茶',
  Price: 88,
  XPrice: 31,
  StockNum,
  MeasureUnit: '壶'
})

let app: App
// Each test mounts one app through `show()`, which leaves it here to be unmounted.
afterEach(() => app.unmount())

/**
 * The element is never attached to the document, so a test has to query what is returned here.
 */
function show(render: () => VNode) {
  const place = document.createElement('div')
  app = createApp({ render })
  app.mount(place)
  return place
}

it("lists goods from the caller's endpoint, at the caller's price and with its marks", async () => {
  // Answers with the same two rows whatever is asked. What changes after the click on a class is
  // therefore only how the rows are shown, and the mock keeps each ask for the check below.
  const load = vi.fn(async (_ask: GoodsAsk) => ({
    code: '1' as const,
    result: { rows: [row(1, '大红袍', 12), row(2, '单丛', 0)], total: 2 }
  }))
  const pick = vi.fn()
  const place = show(() =>
    h(GoodsList<ReturnType<typeof row>>, {
      classes: [{ Id: 7, ClassName: '乌龙红茶' }],
      filter: reactive({ ...newGoodsFilter(), pagesize: 8 }),
      source: {
        load,
        // Differs from `Price` on purpose: 31.00 in a row proves that this function was asked, as
        // 88.00 would stand there otherwise.
        price: ({ XPrice }) => XPrice,
        isOut: ({ StockNum }) => !StockNum,
        // With a stock of 12 the first row gets no mark; with 0 the second one gets 缺.
        marks: ({ StockNum }) => ({ 缺: StockNum < 1 }),
        placeholder: '条码、简码或名称'
      },
      onPick: pick
    })
  )
  // Queried anew at each call, as the rows change after loading and after the click.
  const rows = () => [...place.querySelectorAll('tbody tr')]
  await vi.waitFor(() => expect(rows()).toHaveLength(2))
  expect(place.querySelector('input')!.placeholder).toBe('条码、简码或名称')
  expect(rows().map(line => line.textContent!.replace(/\s/g, ''))).toEqual([
    '乌龙红茶大红袍31.00元12壶',
    '乌龙红茶单丛缺31.00元0壶'
  ])

  const [, oolong] = place.querySelectorAll<HTMLElement>('nav button')
  oolong!.click()
  // its own class needs no column any more
  await vi.waitFor(() => expect(rows()[0]!.textContent!.replace(/\s/g, '')).toBe('大红袍31.00元12壶'))
  // Exactly two asks, both for page 1 with the 8 rows of `pagesize`: one on mounting with class 0,
  // one for the pressed class 7.
  expect(load.mock.calls.map(([{ page, rows, CatelogId }]) => [page, rows, CatelogId])).toEqual([
    [1, 8, 0],
    [1, 8, 7]
  ])
  // The second row is out by `isOut`, and a click on it still hands the whole row to the caller.
  rows()[1]!.dispatchEvent(new Event('click'))
  expect(pick).toHaveBeenCalledWith(row(2, '单丛', 0))
})

it('chosen goods without quantities are taken off one by one', () => {
  const remove = vi.fn()
  const goods = [row(1, '大红袍', 12), row(2, '单丛', 0)]
  const place = show(() => h(ChosenGoods<ReturnType<typeof row>>, { goods, onRemove: remove }))
  const lines = [...place.querySelectorAll('li')]
  expect(lines.map(line => line.textContent!.replace(/\s/g, ''))).toEqual([
    '大红袍88.00元/壶移除',
    '单丛88.00元/壶移除'
  ])
  lines[1]!.querySelector('button')!.click()
  // The second line is reported by its index 1, not by its `Id` 2.
  expect(remove).toHaveBeenCalledWith(1)
})
