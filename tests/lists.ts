import { isDeepStrictEqual } from 'node:util'
import type { Page } from '@playwright/test'
import type { Ask, Endpoints } from '../contract'
import { addDate } from '../web/core/dates'
import { choose, expect, login, test, toast, type Account } from './shop'

interface Particulars<Path extends keyof Endpoints> {
  endpoint: Path
  /** The whole of the first request. */
  first: Ask<Path>
  /** Each filter by its name, what is typed or chosen there, and what is asked for then. */
  filters: [name: string, entered: string, asked: Partial<Ask<Path>>][]
  /** The fields of the page and of its size; no size where the server's pages are all alike. */
  paging: [page: keyof Ask<Path>, size?: keyof Ask<Path>]
  /** The button or the tab that asks. */
  query?: string
  /** A new search stays on its page. */
  keepsPage?: boolean
  account?: Account
  /** How one gets there, where the address alone leads elsewhere. */
  open?: (page: Page) => Promise<unknown>
  /** How the answer tells of 95 rows, where it counts them in a way of its own. */
  many?: object
  /** What a record is, where it is no line of a table. */
  row?: string
}

/** So many days before today, as the pickers write it. */
export const daysAgo = (days: number) => addDate(new Date(), -days)

async function enter(page: Page, name: string, entered: string) {
  const exactly = { name, exact: true }
  const field = page.getByRole('textbox', exactly).or(page.getByRole('combobox', exactly))
  if ((await field.getAttribute('class')) === 'el-select__input') return choose(page, name, entered)
  await field.fill(entered)
  await page.keyboard.press('Tab')
}

/** What every list of records has to do; a page's own journeys are for what is its own. */
export function testList<Path extends keyof Endpoints>(address: string, of: Particulars<Path>) {
  test(`${address} lists what its filters ask for`, async ({ page, shop }) => {
    const { endpoint, query = '查询', paging } = of
    const last = async () => (await shop.calls(endpoint)).at(-1)
    const rows = page.locator(of.row ?? '.el-table__body tr').filter({ visible: true })
    // some lists are asked anew by a press on their tab
    const search = () =>
      page
        .getByRole('button', { name: query, exact: true })
        .or(page.getByRole('tab', { name: query, exact: true }))
        .last()
        .click()
    await login(page, of.account)
    // a page may ask for two lists at once
    const answered = page.waitForResponse(
      response =>
        response.url().endsWith(endpoint) && isDeepStrictEqual(response.request().postDataJSON(), { ...of.first })
    )
    await (of.open ? of.open(page) : page.goto(`#${address}`))
    await expect.poll(() => shop.calls(endpoint)).toContainEqual(of.first)
    const { result } = (await (await answered).json()) as { result: object | string }
    await expect(rows.first(), 'the demo shop has rows for it').toBeVisible()
    const count = await rows.count()

    // as if there were more of them
    const isText = typeof result === 'string'
    const more = { ...(isText ? (JSON.parse(result) as object) : result), total: 95, recordcount: 95, ...of.many }
    const many = { code: '1', result: isText ? JSON.stringify(more) : more }
    await shop.next(endpoint, { body: many })
    const counted = page.waitForResponse(response => response.url().endsWith(endpoint))
    await search()
    await counted
    const pages = (name: RegExp) => page.getByRole('button', { name }).or(page.getByRole('listitem', { name }))
    // the buttons move when their number changes; there may have been three of them before
    const shown = paging[1] && Number((of.first as Record<PropertyKey, unknown>)[paging[1]])
    const pageCount = shown ? Math.ceil(95 / shown) : '([3-9]|10)'
    await expect(pages(/^(第 )?\d+( 页)?$/).last()).toHaveText(new RegExp(`^\\D*${pageCount}\\D*$`))
    await shop.next(endpoint, { body: many })
    const third = pages(/^(第 )?3( 页)?$/)
    await third.click()
    await expect.poll(last).toMatchObject({ [paging[0]]: 3 })
    await expect(third).toHaveAttribute('aria-current', /page|true/)
    if (paging[1]) {
      const size = shown === 10 ? 20 : 10
      await shop.next(endpoint, { body: many })
      await page.getByRole('combobox').last().click({ force: true })
      await page.getByRole('option', { name: `${size}条/页` }).click()
      await expect.poll(last).toMatchObject({ [paging[0]]: 3, [paging[1]]: size })
    }

    // some refusals have a code below 0
    await shop.next(endpoint, { body: { code: '-1', result: '今天不行' } })
    await search()
    await expect(toast(page, '今天不行')).toBeVisible()
    await shop.next(endpoint, { status: 500 })
    await search()
    await expect(toast(page, '服务器暂时无法处理')).toBeVisible()
    await expect(rows).toHaveCount(count)

    for (const [name, entered] of of.filters) {
      await enter(page, name, entered)
      // some choices ask at once, and would take the answer that is meant for the last search
      await expect(page.locator('.el-loading-mask').filter({ visible: true })).toHaveCount(0)
    }
    await shop.next(endpoint, { body: { code: '1', result: { rows: [], data: [], total: 0, recordcount: 0 } } })
    await search()
    const asked = Object.assign({}, ...of.filters.map(([, , asked]) => asked)) as object
    const all = () => shop.calls(endpoint)
    await expect.poll(all).toContainEqual(expect.objectContaining({ ...asked, [paging[0]]: of.keepsPage ? 3 : 1 }))
    await expect(page.getByText('暂无数据')).toBeVisible()
  })
}
