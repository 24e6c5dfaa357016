// What a cashier feels on a slow line: how many answers are waited for one after the other.
import { setTimeout as pause } from 'node:timers/promises'
import { atDesk } from './atDesk.mjs'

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
    async lead(page, noAnnouncement) {
      await noAnnouncement()
      await page.reload()
      await room(page, '空闲').click()
      await page.getByText('开单', { exact: true }).first().click()
      await page.getByRole('button', { name: '新增开单', exact: true }).waitFor()
    },
    begin: page => press(page, '新增开单'),
    isThere: () => document.querySelector('.goods .rows tbody tr') && !document.querySelector('.covered')
  }
]

export const bench = (browser, address) =>
  atDesk(browser, address, async ({ page, noAnnouncement }) => {
    let passed = true
    for (const { name, most, lead, begin, isThere } of roads) {
      await lead(page, noAnnouncement)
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
  })
