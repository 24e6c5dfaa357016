// What a cashier feels on a slow line: how many answers are waited for one after the other.
// node tools/bench/answers.mjs [address]; without an address it opens the built page itself.
import { setTimeout as pause } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { findBrowser } from '../browser.mjs'

/** Every answer takes so many milliseconds; what the page itself needs has to stay below that. */
const late = 1000

const dialog = (page, title) => page.getByRole('dialog', { name: title })
const press = (within, name) => within.getByRole('button', { name, exact: true }).last().click()
const room = (page, text) => page.locator('.room-card').filter({ hasText: text }).first()

/** Each road goes on where the one before has ended: what begins it, and what the cashier waits for. */
const roads = [
  {
    name: '结账 until the cash box takes keys',
    most: 2,
    async lead(page) {
      await room(page, 'A1').click()
      await dialog(page, 'A1').getByRole('button', { name: '结账', exact: true }).waitFor()
    },
    begin: page => press(dialog(page, 'A1'), '结账'),
    isThere: () => document.activeElement?.matches('.pay .amount input')
  },
  {
    name: "A member's number and Enter until the new due",
    most: 3,
    lead: page => page.getByPlaceholder('请输入会员手机号').click(),
    // as fast as a card reader: the search has not begun before
    async begin(page) {
      await page.keyboard.type('13900000001')
      await page.keyboard.press('Enter')
    },
    isThere: () => document.querySelector('.member .card') && !document.querySelector('.veil')
  },
  {
    name: '新增开单 until goods can be picked',
    most: 2,
    async lead(page) {
      await page.reload()
      await room(page, '空闲').click()
      await page.getByText('开单', { exact: true }).first().click()
      await page.getByRole('button', { name: '新增开单', exact: true }).waitFor()
    },
    begin: page => press(page, '新增开单'),
    isThere: () => document.querySelector('.goods .rows tbody tr') && !document.querySelector('.covered')
  }
]

export async function bench(browser, address) {
  const steer = (name, body = {}) =>
    fetch(new URL(`stand-in/${name}`, address), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body)
    })
  const noAnnouncement = () =>
    steer('next', { endpoint: 'Announce/GetList', body: { code: '1', result: { rows: [] } } })
  await steer('reset')
  const context = await browser.newContext({ viewport: { width: 1360, height: 800 } })
  try {
    const page = await context.newPage()
    await noAnnouncement()
    await page.goto(`${address}#/login`)
    await page.getByLabel('账号', { exact: true }).fill('cashier')
    await page.getByLabel('密码', { exact: true }).fill('demo1234')
    await page.getByRole('button', { name: '进入收银' }).click()
    await room(page, 'A1').waitFor()

    let passed = true
    for (const { name, most, lead, begin, isThere } of roads) {
      await noAnnouncement()
      await lead(page)
      // what the page still reads by itself is no part of it
      await page.waitForLoadState('networkidle')
      await pause(500)
      await page.route('**/api/**', async route => {
        const answer = route.fetch()
        await pause(late)
        // whoever has got what was waited for goes on, and the page may have gone
        await answer.then(response => route.fulfill({ response })).catch(() => {})
      })
      const started = performance.now()
      await begin(page)
      await page.waitForFunction(isThere, undefined, { polling: 20 })
      const waits = Math.floor((performance.now() - started) / late)
      await pause(2 * late)
      await page.unrouteAll({ behavior: 'wait' })
      console.log(`${waits > most ? 'SLOW' : 'ok  '} ${name}: ${waits} answers in a row (at most ${most})`)
      passed &&= waits <= most
    }
    return passed
  } finally {
    await context.close()
    await steer('reset')
  }
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  process.chdir(fileURLToPath(new URL('../..', import.meta.url)))
  const server = process.argv[2] ? undefined : await preview()
  const browser = await chromium.launch({ executablePath: findBrowser() })
  const passed = await bench(browser, process.argv[2] ?? server.resolvedUrls.local[0])
  await browser.close()
  await server?.close()
  process.exit(passed ? 0 : 1)
}
