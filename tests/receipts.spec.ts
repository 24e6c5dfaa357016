/*
 * Pushes Printbill messages to an open desk and checks both the paper and the acknowledgement sent
 * back. The first two tests collect paper through withPrinters, the last replaces window.print.
 * Both have to be installed before comeToDesk, because they work through init scripts.
 */
import { comeToDesk } from './desk'
import { withPrinters } from './printers'
import { ask, expect, test } from './shop'

test('bills that the server wants printed come out on paper, each acknowledged once', async ({ page, shop }) => {
  const papers = await withPrinters(page)
  await comeToDesk(page)
  // The delay falls on the first bill's data while two more bills are pushed, so the
  // acknowledgements may arrive in another order; they are sorted by Id below.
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
  // Three acknowledgements but two papers: the unknown bill 987654 is answered with Ok false and
  // prints nothing.
  expect(papers).toHaveLength(2)
  for (const paper of [
    /<<挂单>>.*挂单金额:188.8元/,
    /武夷大红袍2x88¥176.*--子账单--.*明前龙井2x68¥136.*--子账单--.*实付款:([\d.]+)元会员余额:\1元/
  ]) {
    // In the second pattern \1 repeats the captured amount, so what was paid and the member
    // balance line must show the same number.
    expect(papers).toContainEqual({ printname: '前台小票', text: expect.stringMatching(paper) })
  }
})

test('a receipt after a return names what was given back', async ({ page, shop }) => {
  const papers = await withPrinters(page)
  await comeToDesk(page)
  const { detail } = await ask(page, 'Tea/GetRoom_Bill_ById', { id: 6 })
  const [line] = detail
  await ask(page, 'Tea/backgoods', {
    password: '6666',
    qty: 1,
    returnmoney: 10,
    id: line!.id,
    bill_id: 6,
    memo: '',
    Backway: '现金'
  })
  await shop.push('Printbill', { id: 6, types: 1 })
  // Bill 6 shows 68 yuan paid in the next test, where nothing is returned; less the 10 given back,
  // that leaves 58.
  await expect.poll(() => papers.map(({ text }) => text)).toEqual([expect.stringMatching(/退货金额:10元实付款:58元/)])
})

test('where the shop prints by hand, the receipt stands on the screen with its print dialog', async ({
  page,
  shop
}) => {
  const papers: string[] = []
  await page.exposeFunction('takePaper', (text: string) => void papers.push(text))
  await page.addInitScript(() => {
    window.print = () => (window as unknown as { takePaper(text: string): void }).takePaper(document.body.innerText)
  })
  await comeToDesk(page)
  await page.evaluate(() => sessionStorage.setItem('Isjingmo', '1'))
  await shop.push('Printbill', { id: 6, types: 1 })

  const dialog = page.getByRole('dialog', { name: '订单详情' })
  await expect(dialog).toContainText('实付款:68元')
  await expect.poll(() => papers).toEqual([expect.stringContaining('实付款')])
  await dialog.getByRole('button', { name: '打印' }).click()
  // The first print came by itself with the push, the second from the button. The single
  // acknowledgement below shows that printing again sends no other.
  await expect.poll(() => papers).toHaveLength(2)
  expect(await shop.calls('Tea/PrintBillAck')).toEqual([
    { Id: 6, Ok: false, Message: '已在电脑收银台弹出小票，需要在电脑上确认后才会出纸' }
  ])
})
