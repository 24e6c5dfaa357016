/*
 * Measures in the browser whether lists and the goods picker remain readable in small windows.
 * `cutAtFirst` goes to a list by its hash, waits until its rows are there and returns the texts
 * that do not fit, so an empty array means success and a failure names the cells concerned.
 */
import type { Page } from '@playwright/test'
import { findBrowser } from '../tools/browser.mjs'
import { dialog, expect, login, press, test } from './shop'

// As shops see it: with scroll bars, which are otherwise hidden from journeys, and with other fonts.
test.use({ launchOptions: { executablePath: findBrowser(), ignoreDefaultArgs: ['--hide-scrollbars'] } })

/** What is cut, broken into two lines or beside its heading, when the rows of a list are first seen. */
const cutAtFirst = (page: Page, path: string) =>
  page.evaluate(async path => {
    // The table of the list before may still be standing after the hash has changed; it is
    // remembered so as not to be measured by mistake.
    const before = document.querySelector('.el-table')
    location.hash = path
    let table: Element | null
    do {
      await new Promise(requestAnimationFrame)
      table = document.querySelector('.el-table')
    } while (!table || table === before || table.querySelectorAll('.el-table__body tr').length < 5)
    const end = (cells: string) =>
      Math.max(...[...table.querySelectorAll(cells)].map(cell => cell.getBoundingClientRect().right))
    return [...table.querySelectorAll(':is(th, td) .cell')]
      .filter(cell => {
        // The range gives a rectangle for each piece of text. Tops more than 12 px apart mean a
        // second line, while smaller shifts within one line are allowed.
        const text = document.createRange()
        text.selectNodeContents(cell)
        const tops = [...text.getClientRects()].filter(({ width }) => width).map(({ top }) => top)
        return Math.max(...tops) - Math.min(...tops) > 12 || cell.scrollWidth > cell.clientWidth + 1
      })
      .map(cell => cell.textContent)
      .concat(end('thead th') === end('tbody td') ? [] : 'the last column')
      .concat(
        [...document.querySelectorAll<HTMLInputElement>('.filters input')]
          .filter(box => box.scrollWidth > box.clientWidth)
          .map(({ value }) => value)
      )
  }, path)

for (const font of ['', 'monospace'])
  test(`a small window breaks no time and cuts no total, ${font || 'as the machine is'}`, async ({ page }) => {
    // Has to be registered before the login loads the page, as it acts on later loads only.
    if (font)
      await page.addInitScript(font => {
        addEventListener('DOMContentLoaded', () => document.body.style.setProperty('font-family', font))
      }, font)
    await login(page)
    await page.setViewportSize({ width: 1024, height: 700 })
    for (const path of ['/checkoutbill', '/billreportphasebill', '/goodsbill', '/yy_jymx', '/hy_hybb'])
      expect(await cutAtFirst(page, path), path).toEqual([])
  })

test('goods keep their names in a window of 1024 px at 125 %', async ({ page }) => {
  await login(page)
  // 1024 / 1.25 is 819.2.
  await page.setViewportSize({ width: 819, height: 560 })
  await press(page, '商品销售')
  const name = dialog(page, '商品销售').getByRole('cell', { name: '明前龙井', exact: true })
  await expect.poll(async () => (await name.boundingBox())?.width).toBeGreaterThan(80)
})
