/*
 * Orders goods for a table and follows them to the bill, the requests and the kitchen's tickets,
 * then cancels them, moves them or gives them away. openRoom logs in and returns the table's
 * lines, and pickGoods opens the order form over it, so openRoom has to come first. Tickets leave
 * by two ways: papers collects what the printers of this computer take, and calls to Printer/print
 * show what goes to the cloud printers. Lost connections and refusals are staged with loseHub and
 * shop.next. Tests that need printers call withPrinters before they open the room.
 */
import type { Page } from '@playwright/test'
import type { OrderLine } from '../contract'
import { withPrinters } from './printers'
import { card, expect, login, loseHub, press, test, toast, type Account } from './shop'

/**
 * The dialog is found by a title that ends in the table's name, since more may stand before it.
 * line takes the last matching row, so when goods are split into a paid and a gift line it is the
 * later one.
 */
async function openRoom(page: Page, name: string, account?: Account) {
  await login(page, account)
  await page.getByRole('main').getByText(name, { exact: true }).first().click()
  const room = page.getByRole('dialog', { name: new RegExp(`${name}$`) }).first()
  const ordered = room.getByRole('tabpanel', { name: '商品清单' })
  const line = (goods: string) => ordered.getByRole('row', { name: goods }).last()
  return { ordered, line }
}

/**
 * Opens the order form and returns its parts. They are locators, looked up anew at each use, so
 * they stay good while lines come, change and go.
 */
async function pickGoods(page: Page) {
  await page.getByRole('button', { name: '增加消费' }).click()
  const dialog = page.getByRole('dialog', { name: '添加消费' })
  const selected = dialog.getByRole('region', { name: '已选商品' })
  const line = (goods: string) => selected.getByRole('listitem').filter({ hasText: goods }).first()
  return {
    dialog,
    selected,
    line,
    save: dialog.getByRole('button', { name: '点单完成' }),
    add: (goods: string) => dialog.getByRole('button', { name: `添加${goods}` }).click(),
    async more(goods: string, action: string) {
      await line(goods).getByRole('button', { name: '更多' }).click()
      await page.getByRole('menuitem', { name: action }).click()
    }
  }
}

test('what was picked is on the bill and in the kitchen, with all that was said about it', async ({ page, shop }) => {
  const { line: ordered } = await openRoom(page, 'A1')
  const { dialog, selected, line, save, add, more } = await pickGoods(page)

  await dialog.getByRole('button', { name: '套餐' }).click()
  // With the contents of the set delayed, the second press comes while the first is still being
  // answered. Both have to count, and on one line.
  await shop.next('Tea/GetTaocanGoods', { delay: 500 })
  await add('双人下午茶')
  await add('双人下午茶')
  // One set holds two 明前龙井 and one 桂花糕, as the ticket below shows with x4 and x2 for two sets.
  await expect(line('双人下午茶')).toContainText('×4')
  await expect(selected.getByRole('listitem')).toHaveCount(1)

  await dialog.getByLabel('商品名称').fill('大红袍')
  await dialog.getByRole('button', { name: '全部' }).click()
  await add('武夷大红袍')
  await more('武夷大红袍', '标签')
  const labels = page.getByRole('dialog', { name: '选择标签' })
  // 浓茶 takes the place of 淡茶, which was pressed first, while 盖碗 stays: the order carries 浓茶,盖碗.
  for (const name of ['淡茶', '盖碗', '浓茶']) await labels.getByRole('button', { name }).click()
  await labels.getByRole('button', { name: '确定' }).click()
  await more('武夷大红袍', '配品')
  const sides = page.getByRole('dialog', { name: '配品' })
  await sides.getByRole('button', { name: '枸杞' }).click()
  await sides.getByRole('button', { name: '关闭', exact: true }).click()
  await more('武夷大红袍', '备注')
  const memo = page.getByRole('dialog', { name: '填写备注' })
  // 100 characters are typed, and the order below carries 80 of them.
  await memo.getByRole('textbox').fill('少'.repeat(100))
  await memo.getByRole('button', { name: '确定' }).click()
  // The side dish follows its tea: with a second pot 枸杞 goes to 4.
  await line('武夷大红袍').getByRole('button', { name: '增加' }).click()
  await line('枸杞').getByRole('button', { name: '转赠' }).click()
  // 2 pots, 2 sets and 4 gifts make 8 pieces. The gifts add nothing to the money: 2 × 128 + 2 × 88
  // = 432.
  await expect(dialog).toContainText('共8件，总计：432.00元')

  await dialog.getByText('打印商品').click()
  await save.click()
  await expect(page.getByText('点单成功')).toBeVisible()
  await expect(dialog).toBeHidden()
  await expect(ordered('枸杞')).toContainText('4份')

  const [order] = await shop.calls('Tea/AddSelGoods')
  // str holds the lines as JSON within the request, so it has to be parsed before it can be
  // compared.
  const lines = JSON.parse(order!.str) as OrderLine[]
  // a gift keeps what it would have cost
  expect(lines.map(line => [line.goods_id, line.quantity, line.total, line.ispz, line.sourceprice])).toEqual([
    [16, 2, 256, 0, 128],
    [5, 2, 176, 0, 88],
    [19, 4, 0, 1, 3]
  ])
  expect(lines[1]).toMatchObject({ LabelNames: '浓茶,盖碗', memo: '少'.repeat(80) })
  expect(await shop.calls('Tea/PrintGoods')).toMatchObject([{ goodids: '16,5,19,', printlogo: '商品点单' }])
  const tickets = async () => (await shop.calls('Printer/print')).map(({ content }) => content).join()
  // Printing goes on after the form has closed, so the tickets are polled for. The contents of the
  // set stand beneath it, multiplied by its quantity.
  await expect.poll(tickets).toMatch(/武夷大红袍 +x2\n浓茶,盖碗\n备注：少+\n双人下午茶 +x2\n明前龙井 x4\n桂花糕 x2\n/)
})

test('a refusal keeps what was picked, and so does a broken line', async ({ page, shop }) => {
  await openRoom(page, 'A1')
  const { dialog, line, save, add } = await pickGoods(page)
  // Goods that are out of stock are refused at the press, whereas for 黄山毛峰 the limit shows when
  // too many are typed.
  await add('滇红金针')
  await expect(page.getByText('库存不足!')).toBeVisible()
  await add('黄山毛峰')
  const quantity = line('黄山毛峰').getByRole('textbox')
  await quantity.fill('7')
  await expect(page.getByText('库存不够!')).toBeVisible()
  // what is typed stays until its box is left
  await quantity.blur()
  // The 7 falls back to 2 on leaving the box.
  await expect(quantity).toHaveValue('2')
  // 0 is no quantity
  await quantity.fill('0')
  await save.click()
  await expect(page.getByText('请输入商品数量')).toBeVisible()
  await expect(quantity).toHaveValue('')
  // From the emptied box one press leads to 1, the quantity that the later checks find.
  await line('黄山毛峰').getByRole('button', { name: '增加' }).click()

  await shop.next('Tea/AddSelGoods', { body: { code: '0', result: '库存已变化' } })
  // Answers are used up in the order they were scripted: the first save is refused, the second
  // gets no answer, the third goes through.
  await shop.next('Tea/AddSelGoods', { drop: true })
  await save.click()
  await expect(page.getByText('点单失败：库存已变化')).toBeVisible()
  await save.click()
  await expect(page.getByText('没有收到服务器的回复，可能还在保存')).toBeVisible()
  await expect(quantity).toHaveValue('1')
  await save.click()
  // After a lost answer the order may have been saved. A new try therefore needs the cashier's
  // word that it wasn't, or the goods could be on the bill twice.
  await press(page, '没有保存，再次提交')
  await expect(dialog).toBeHidden()
})

test('an order that no printer takes to the kitchen is told of, once for each login', async ({ page, shop }) => {
  await openRoom(page, 'A1', 'cashier')
  const told = page.locator('.held-notice').filter({ hasText: '后厨没有出单' })
  // In the first round the notice comes and is closed by hand; in the second the same failure has
  // to stay silent.
  for (const times of [1, 2]) {
    // this desk asks, and the one that prints
    await shop.next('Printer/getPrintGoods', { body: { code: '1', result: [] } })
    await shop.next('Printer/getPrintGoods', { body: { code: '1', result: [] } })
    const { dialog, save, add } = await pickGoods(page)
    await add('明前龙井')
    // The tick for printing outlasts the form, so a second click would take it away again.
    if (times === 1) await dialog.getByText('打印商品').click()
    await save.click()
    await expect(dialog).toBeHidden()
    await expect.poll(async () => (await shop.calls('Tea/PrintGoods')).length).toBe(times)
    if (times === 2) break
    await told.click()
    await page.getByRole('alert').filter({ hasText: '后厨没有出单' }).getByRole('button', { name: '关闭' }).click()
  }
  // the printing desk has asked, and this one no more
  await expect.poll(async () => (await shop.calls('Printer/getPrintGoods')).length).toBe(3)
  await expect(told).toHaveCount(0)
})

/** Orders a cake for the open table, with its ticket for the kitchen. */
async function orderCake(page: Page) {
  const { dialog, save, add } = await pickGoods(page)
  await add('桂花糕')
  const printed = dialog.getByLabel('打印商品')
  // The tick may be left from an earlier order, so it is looked at first; a blind click could
  // switch printing off.
  if (!(await printed.isChecked())) await dialog.getByText('打印商品').click()
  await save.click()
  await expect(dialog).toBeHidden()
}

const unprinted = (page: Page) => page.locator('.held-notice').filter({ hasText: '厨房小票可能没有打印' })

test('an order that this desk hears nothing of is to be asked about in the kitchen', async ({ page, shop }) => {
  await openRoom(page, 'A1')
  // Cuts the message line to the server and returns the function that restores it. Ordinary
  // requests still get through, so the order itself is saved.
  const back = await loseHub(page, shop)
  await orderCake(page)
  const told = unprinted(page)
  await expect(told).toContainText(/与服务器的连接中断.*A1的点单小票，请向后厨确认/)
  // the tables before are still to be asked about
  await page.keyboard.press('Escape')
  await card(page, 'A5').click()
  await orderCake(page)
  await told.click()
  const notice = page.getByRole('alert').filter({ hasText: '厨房小票可能没有打印' })
  // The notice gathers tables: A1 from the first order and A5 from the second stand in one
  // sentence, because nobody has closed it in between.
  await expect(notice).toContainText(/A1、[^、]*A5的点单小票，请向后厨确认/)
  await notice.getByRole('button', { name: '关闭' }).click()

  // the computer has its line again, and waits for no next try
  back()
  await page.evaluate(() => dispatchEvent(new Event('online')))
  await expect(toast(page, '服务器重连成功')).toBeVisible()
  await orderCake(page)
  // Three orders, three print requests. The third is printed in the normal way, so the notice that
  // was closed must not return.
  await expect.poll(async () => (await shop.calls('Tea/PrintGoods')).length).toBe(3)
  await expect(told).toHaveCount(0)
})

test('a ticket that fails on its way to the kitchen names its table, and none is printed twice', async ({
  page,
  shop
}) => {
  // The clock has to be replaced before the page loads, so that the page's timers run on it and
  // runFor can skip ten seconds.
  await page.clock.install()
  const papers = await withPrinters(page)
  await openRoom(page, 'A1')
  await orderCake(page)
  await expect.poll(() => papers).toHaveLength(1)

  await shop.next('Tea/PrintGoods', { status: 502 })
  await orderCake(page)
  await expect.poll(async () => (await shop.calls('Tea/PrintGoods')).length).toBe(2)
  const told = unprinted(page)
  // The notice doesn't come with the failed request but within the next ten seconds of the page's
  // time.
  await expect(told).toHaveCount(0)
  await page.clock.runFor(10_000)
  await expect(told).toContainText(/可能没有打印 这台电脑没有打印[^、]*A1的点单小票/)

  // another desk's order, for which the printers can't be read
  const order = (roomname: string, Id: number) =>
    shop.push('PrintGoods', {
      goodlist: JSON.stringify([{ Id, GoodsName: '茶点', quantity: 1 }]),
      goodids: `${Id},`,
      printlogo: '',
      roomid: 314,
      roomname,
      is_print: 1
    })
  // One failed read is made good by a second try, and B1 is printed. For B2 two reads fail, and
  // then the ticket is given up and named in the notice.
  await shop.next('Printer/getPrintGoods', { status: 502 })
  await order('B1', 9)
  await expect.poll(() => papers).toHaveLength(2)
  for (let times = 0; times < 2; times++) await shop.next('Printer/getPrintGoods', { status: 502 })
  await order('B2', 9)
  await expect(told).toContainText(/A1、B2的点单小票，/)
  await shop.next('Printer/print', { body: { code: '0', result: '打印机离线' } })
  // Goods 1 go to the cloud printer, unlike 9 before. Its refusal adds a second part to the
  // notice, naming printer and table.
  await order('B3', 1)
  await expect(told).toContainText('；云打印机“水吧云打印”可能没有打印B3的点单小票，')
  // B2 and B3 have no paper, and A1 has one for its two orders. The single call to Printer/print
  // shows that the refused ticket wasn't sent again.
  expect(papers.map(({ text }) => /(A1|B\d)/.exec(text)![0])).toEqual(['A1', 'B1'])
  expect(await shop.calls('Printer/print')).toHaveLength(1)
  expect(await shop.calls('Tea/PrintGoods')).toHaveLength(2)
})

test('where the shop prints by hand, the ticket stands on the screen', async ({ page, shop }) => {
  await openRoom(page, 'A1')
  // Set after the login and without a reload, so the flag has to be read when the order is saved.
  await page.evaluate(() => sessionStorage.setItem('Isjingmo', '1'))
  const { dialog, save, add } = await pickGoods(page)
  await add('明前龙井')
  await dialog.getByText('打印商品').click()
  await save.click()
  const ticket = page.getByRole('dialog', { name: '商品点单' })
  await expect(ticket).toContainText(/A1.*明前龙井\s*X1.*点单总数:\s*1/)
  // The ticket on the screen replaces the kitchen's: no print request may go out beside it.
  expect(await shop.calls('Tea/PrintGoods')).toEqual([])
})

test('a cashier needs a code to cancel and to give away, and none to move', async ({ page, shop }) => {
  const { ordered, line } = await openRoom(page, '松风', 'cashier')
  const { save, dialog, add } = await pickGoods(page)
  await dialog.getByRole('button', { name: '加料配品' }).click()
  for (let count = 0; count < 5; count++) await add('冰糖')
  await save.click()

  // a part of what was ordered goes to another table
  const move = page.getByRole('dialog', { name: '消费商品转台' })
  await line('冰糖').getByRole('button', { name: '转台' }).click()
  // 2 of the 5 go to A5, so 3 stay, and these 3 are the upper limit for the gift below.
  await move.getByLabel('转台数量').fill('2')
  await move.getByLabel('A5').check()
  await move.getByRole('button', { name: '确定转台' }).click()
  await expect(line('冰糖')).toContainText('3份')
  expect(await shop.calls('Tea/deliverTranGoods')).toMatchObject([{ qty: 2 }])

  await line('冰糖').getByRole('button', { name: '转赠' }).click()
  const gift = page.getByRole('dialog', { name: '商品转赠' })
  await gift.getByLabel('转赠数量').fill('7')
  await gift.getByLabel('转赠数量').blur()
  await expect(gift.getByLabel('转赠数量')).toHaveValue('3')
  await gift.getByLabel('转赠数量').fill('2')
  await gift.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请输入经理或老板的授权码', { exact: true })).toBeVisible()
  // Without a code the gift must stop in the form, before a request is sent.
  expect(await shop.calls('Tea/Zhuanpei')).toEqual([])
  await gift.getByLabel('授权码：').fill('6666')
  await gift.getByRole('button', { name: '确定' }).click()
  await expect(line('冰糖')).toContainText(/赠.*2份/)

  await line('武夷大红袍').getByRole('button', { name: '取消' }).click()
  const cancel = page.getByRole('dialog', { name: '取消商品消费' })
  // The quantity is checked before the code: with 3 of 2 pots the wrong code isn't mentioned yet.
  // It is refused once the quantity is possible.
  await cancel.getByLabel('取消数量').fill('3')
  await cancel.getByLabel('授权码：').fill('1234')
  await cancel.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('取消的商品数量不能超过点单数量')).toBeVisible()
  await cancel.getByLabel('取消数量').fill('1.5')
  await cancel.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('授权码不正确')).toBeVisible()
  await expect(line('武夷大红袍')).toContainText('2壶')
  await cancel.getByLabel('授权码：').fill('6666')
  await cancel.getByRole('button', { name: '确定' }).click()
  // Parts of a pot can be cancelled: 2 - 1.5 leaves 0.5.
  await expect(line('武夷大红袍')).toContainText('0.5壶')

  await line('时令果盘').getByRole('button', { name: '转台' }).click()
  // The table that the goods stand on isn't offered as a target.
  await expect(move.getByText('松风')).toHaveCount(0)
  await move.getByLabel('A5').check()
  await shop.next('Tea/deliverTranGoods', { body: { code: '0', result: '目标桌台正在结账' } })
  await move.getByRole('button', { name: '确定转台' }).click()
  await expect(page.getByText('目标桌台正在结账')).toBeVisible()
  await expect(page.getByText('转台成功')).toBeHidden()
  // The refused move keeps the form with A5 still ticked, so pressing again is enough.
  await move.getByRole('button', { name: '确定转台' }).click()
  await expect(page.getByText('转台成功')).toBeVisible()
  await expect(ordered.getByRole('row', { name: '时令果盘' })).toHaveCount(0)
})

test('who runs the floor cancels one with each press, and the kitchen hears of it', async ({ page, shop }) => {
  const papers = await withPrinters(page)
  const { ordered, line } = await openRoom(page, 'A1')

  // a key that is held down is one press
  await shop.next('Tea/delgoods', { delay: 2000 })
  for (let time = 0; time < 3; time++) await line('明前龙井').getByRole('button', { name: '取消' }).press('Enter')
  await expect(line('明前龙井')).toContainText('1杯')
  // The place is measured while the button still exists; after the click its line is gone.
  const place = (await line('明前龙井').getByRole('button', { name: '取消' }).boundingBox())!
  await line('明前龙井').getByRole('button', { name: '取消' }).click()
  await expect(toast(page, '取消成功：明前龙井×1').last()).toBeVisible()
  await expect(ordered.getByRole('row', { name: '明前龙井' })).toHaveCount(0)
  // one press too many is not meant for the next line, which waits to move up
  await page.keyboard.press('Enter')
  await page.mouse.click(place.x + place.width / 2, place.y + place.height / 2)
  // A deliberate click on the next line works again. Had the two stray presses reached it, the
  // kitchen would have had more than this one ticket for 桂花糕.
  await line('桂花糕').getByRole('button', { name: '取消' }).click()

  const ticket = { printname: '后厨小票机', text: expect.stringMatching(/^取消点单.*A1.*桂花糕\s*X1/) }
  // The cancelled goods go to different printers: 桂花糕 to the one at this computer, 明前龙井 to the
  // cloud, there once for each cup.
  await expect.poll(() => papers).toEqual([ticket])
  const cloud = await shop.calls('Printer/print')
  expect(cloud.map(({ content }) => content)).toEqual([
    expect.stringMatching(/^<CB>取消点单[^]*明前龙井 +x1/),
    expect.stringMatching(/^<CB>取消点单[^]*明前龙井 +x1/)
  ])
})
