// A day's bills are settled at one table: nothing of them stays in the page.
// node tools/bench/settled.mjs [address]; without an address it opens the built page itself.
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { findBrowser } from '../browser.mjs'

const count = 30
/** What is loaded and remembered once belongs to the page, not to the bills. */
const first = 5
const limits = { nodes: 40, listeners: 10 }
const table = { roomid: 311, name: 'A1' }

export async function bench(browser, address) {
  const steer = (name, body = {}) =>
    fetch(new URL(`stand-in/${name}`, address), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body)
    })
  await steer('reset')
  await steer('next', { endpoint: 'Announce/GetList', body: { code: '1', result: { rows: [] } } })
  const context = await browser.newContext({ viewport: { width: 1360, height: 800 } })
  try {
    const page = await context.newPage()
    await page.goto(`${address}#/login`)
    await page.getByLabel('账号', { exact: true }).fill('cashier')
    await page.getByLabel('密码', { exact: true }).fill('demo1234')
    await page.getByRole('button', { name: '进入收银' }).click()
    const card = page.locator('.room-card').filter({ has: page.getByText(table.name, { exact: true }) })
    await card.waitFor()
    const settle = async bills => {
      for (let bill = 0; bill < bills; bill++) {
        await settleBill(page, card)
        await page.evaluate(seatGuests, table.roomid)
        await card.filter({ hasNotText: '空闲' }).waitFor()
      }
    }
    const client = await context.newCDPSession(page)
    const counted = async () => {
      // nodes that are gone take their listeners along only in the next round
      for (let round = 0; round < 3; round++) {
        await client.send('HeapProfiler.collectGarbage')
        await page.waitForTimeout(200)
      }
      return client.send('Memory.getDOMCounters')
    }

    await settle(first)
    const before = await counted()
    await settle(count)
    const after = await counted()

    const nodes = (after.nodes - before.nodes) / count
    const listeners = (after.jsEventListeners - before.jsEventListeners) / count
    console.log(
      `${count} settled bills: ${before.nodes} nodes, then ${after.nodes}; for each bill ${nodes.toFixed(0)} nodes (at most ${limits.nodes}) and ${listeners.toFixed(0)} listeners (at most ${limits.listeners}) more`
    )
    return nodes <= limits.nodes && listeners <= limits.listeners
  } finally {
    await context.close()
    await steer('reset')
  }
}

/** Cash, as a cashier takes it. */
async function settleBill(page, card) {
  await card.click()
  await page.getByRole('dialog').last().getByRole('button', { name: '结账', exact: true }).click()
  const payment = page.getByRole('dialog', { name: '结账' }).getByLabel('付款')
  await payment.getByRole('textbox').fill(String(Number.parseFloat(await payment.locator('strong').innerText())))
  await page.keyboard.press('Enter')
  const success = page.getByRole('dialog', { name: '结账成功' })
  await success.getByRole('button', { name: '确定' }).click()
  await page.getByRole('dialog').first().waitFor({ state: 'detached' })
}

/** Runs in the page. Another desk seats new guests, and they order tea. */
async function seatGuests(roomid) {
  async function ask(path, body) {
    const headers = {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${sessionStorage.getItem('SessionKey')}`
    }
    const answer = await (await fetch(`/api/${path}`, { method: 'POST', headers, body: JSON.stringify(body) })).json()
    if (answer.code !== '1') throw new Error(`${path}: ${answer.result}`)
    return answer.result
  }
  const orderdate = await ask('Default/getServiceTime')
  const model = { roomid, billingtype: 1, orderdate, peoples: 2, opuser: 12, vipcard: 0, clientname: '', memo: '' }
  await ask('Tea/deliverNewBill', { hours: 0, miniues: 0, model })
  const { bill } = await ask('Tea/GetRoomBill', { roomids: roomid })
  const line = { bill_id: bill[0].Id, goods_id: 1, quantity: 1, ispz: 0, memo: '', LabelNames: '', opuser: 12 }
  await ask('Tea/AddSelGoods', { str: JSON.stringify([line]), catetype: 0, roomid })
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
