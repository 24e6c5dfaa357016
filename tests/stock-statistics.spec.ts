/*
 * Checks that a sale at the desk reaches the stock statistics. The sums of one kind of goods are
 * read, cakes are sold, and the sums are read again and compared. The sum taken out is then looked
 * up once more on its own tab, and the detailed rows are asked for twice, the second time with a
 * refusal.
 */
import type { Page } from '@playwright/test'
import { sellCakes } from './desk'
import { expect, login, press, test, toast } from './shop'

const sum = async (page: Page, label: string) => {
  const card = page.locator('dl > div').filter({ hasText: label }).locator('dd')
  // innerText reads once without retrying, and an empty card would count as 0, so the figure is
  // waited for.
  await expect(card).not.toBeEmpty()
  return Number(await card.innerText())
}

/** The sums of one kind of goods: stock at the start, taken in, taken out, left. */
async function movesOf(page: Page, goods: string) {
  await page.goto('#/StockAppropriationindex')
  await page.getByPlaceholder('商品名称').fill(goods)
  await press(page, '查询')
  await expect(page.getByRole('row').filter({ hasText: '展开' })).toHaveCount(1)
  const [start, taken, gone, left] = [
    await sum(page, '期初库存'),
    await sum(page, '入库总数量'),
    await sum(page, '出库总数量'),
    await sum(page, '期末库存')
  ]
  // With 40 at the start, 10 taken in and 2 taken out, 48 have to be left. Comparing to two
  // decimals leaves room for rounding of fractions.
  expect(start! + taken! - gone!).toBeCloseTo(left!)
  return { gone: gone!, left: left! }
}

test('what is sold leaves the stock in every figure of the statistics', async ({ page, shop }) => {
  await login(page)
  const before = await movesOf(page, '绿豆酥')
  await sellCakes(page)

  const after = await movesOf(page, '绿豆酥')
  expect(after).toEqual({ gone: before.gone + 2, left: before.left - 2 })
  await expect(page.getByRole('img', { name: '库存走势图' }).locator('canvas')).toBeVisible()
  await page.getByRole('tab', { name: '出库统计' }).click()
  await page.getByPlaceholder('商品名称').fill('绿豆酥')
  await press(page, '查询')
  await expect(page.getByRole('row').filter({ hasText: '绿豆酥' })).toHaveCount(1)
  // Polled, since the figure may change only after the row is there.
  await expect.poll(() => sum(page, '出库数量')).toBe(after.gone)

  // each single row is asked for on its own, and a refusal keeps what is there
  await page.getByRole('tab', { name: '详细数据' }).click()
  await expect(page.getByText('点击“查询”')).toBeVisible()
  await press(page, '查询')
  await expect(page.getByRole('row').filter({ hasText: '绿豆酥' })).toHaveCount(1)
  await expect(page.getByText(/共1页\d+条记录/)).toBeVisible()
  // Queued after the first query, so that the refusal meets the second one, when a row is already
  // shown.
  await shop.next('Report/Get_Stock_outprpt_Detail', { body: { code: '0', result: '报表正在结算' } })
  await press(page, '查询')
  await expect(toast(page, '报表正在结算')).toBeVisible()
  await expect(page.getByRole('row').filter({ hasText: '绿豆酥' })).toHaveCount(1)
})
