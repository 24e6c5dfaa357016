// A day's bills are settled at one table: nothing of them stays in the page.
import { atDesk, settledMemory } from './atDesk.mjs'

const count = 30
/** What is loaded and remembered once belongs to the page, not to the bills. */
const first = 5
const limits = { nodes: 40, listeners: 10 }
const table = { roomid: 311, name: 'A1' }

export const bench = (browser, address) =>
  atDesk(browser, address, async ({ page, context }) => {
    const card = page.locator('.room-card').filter({ has: page.getByText(table.name, { exact: true }) })
    const settle = async bills => {
      for (let bill = 0; bill < bills; bill++) {
        await settleBill(page, card)
        await page.evaluate(seatGuests, table.roomid)
        await card.filter({ hasNotText: '空闲' }).waitFor()
      }
    }
    const counted = await settledMemory(context, page)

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
  })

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
