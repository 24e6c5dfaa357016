import type { Page } from '@playwright/test'
import { channelNames, type Bridge, type LocalPrintRequest } from '../contract/bridge'
import { expect, login, test } from './shop'

type Desk = Window & { qlIpc?: Bridge; papers?: string[] }

/** A shell whose printer takes everything; `papers` holds what it got. */
const withPrinter = (page: Page) =>
  page.addInitScript(channel => {
    const desk = window as Desk
    desk.papers = []
    desk.qlIpc = {
      invoke: async (asked, payload) => {
        if (asked !== channel) return undefined
        const paper = document.createElement('div')
        paper.innerHTML = (payload as LocalPrintRequest).html
        paper.querySelectorAll('style').forEach(style => style.remove())
        desk.papers!.push(paper.textContent)
        return { success: true }
      }
    }
  }, channelNames.PrinterModel3)

const papers = (page: Page) => page.evaluate(() => (window as Desk).papers)
/** The desk hears the hub once it has joined its shop. */
async function joined(page: Page) {
  const hub = await page.waitForEvent('websocket', socket => /\/tea\b/i.test(socket.url()))
  await hub.waitForEvent('framereceived', ({ payload }) => String(payload).includes('"type":3'))
}

test('bills that the server wants printed come out on paper, each acknowledged once', async ({ page, shop }) => {
  await withPrinter(page)
  await Promise.all([joined(page), login(page)])
  await shop.next('Tea/PrintBill_ById', { delay: 500 })
  await shop.push('Printbill', { id: 1, types: 0, jiezhang: '主账单' })
  await shop.push('Printbill', { Id: 5, types: 0, jiezhang: '挂单', totalMoney: 188.8 })
  await shop.push('Printbill', { id: 987654, types: 0 })

  await expect.poll(async () => (await shop.calls('Tea/PrintBillAck')).length).toBe(3)
  const Message = '小票已送到打印机 前台小票'
  expect((await shop.calls('Tea/PrintBillAck')).sort((one, other) => one.Id - other.Id)).toEqual([
    { Id: 1, Ok: true, Message },
    { Id: 5, Ok: true, Message },
    { Id: 987654, Ok: false, Message: '账单不存在' }
  ])
  const printed = (await papers(page))!
  expect(printed).toHaveLength(2)
  for (const paper of [
    /<<挂单>>.*挂单金额:188.8元/,
    /武夷大红袍2x88¥176.*--子账单--.*明前龙井2x68¥136.*--子账单--.*实付款:629.5元会员余额:629.5元/
  ]) {
    expect(printed).toContainEqual(expect.stringMatching(paper))
  }
})

test('where the shop prints by hand, the receipt stands on the screen with its print dialog', async ({
  page,
  shop
}) => {
  await page.addInitScript(() => {
    window.print = () => void ((window.top as Desk).papers ??= []).push(document.body.innerText)
  })
  await Promise.all([joined(page), login(page)])
  await page.evaluate(() => sessionStorage.setItem('Isjingmo', '1'))
  await shop.push('Printbill', { id: 6, types: 1 })

  const dialog = page.getByRole('dialog', { name: '订单详情' })
  await expect(dialog).toContainText('实付款:68元')
  await expect.poll(() => papers(page)).toEqual([expect.stringContaining('实付款')])
  await dialog.getByRole('button', { name: '打印' }).click()
  await expect.poll(async () => (await papers(page))?.length).toBe(2)
  expect(await shop.calls('Tea/PrintBillAck')).toEqual([
    { Id: 6, Ok: false, Message: '已在电脑收银台弹出小票，需要在电脑上确认后才会出纸' }
  ])
})
