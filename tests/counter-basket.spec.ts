/*
 * Takes the retail counter through a shop's day: picking and scanning goods, keeping orders and
 * opening them again, paying, serving members, and leaving with goods still in the basket. Each
 * test signs in afresh, most of them by openCounter, and then compares the basket with holds,
 * which reads it through lines. Many tests delay, refuse or lose an answer of the service by
 * shop.next, loseAnswer or a route, and this must be arranged before the press that asks for it.
 * The recorded calls show what was really sent.
 */
import type { Page } from '@playwright/test'
import type { KeptGoods, PermissionTree } from '../contract'
import { ask, choose, dialog, expect, login, loseAnswer, press, scanKeys, test, toast } from './shop'

const basket = (page: Page) => page.getByLabel('已选商品')
/**
 * The name is tied to the start, since the button's text goes on after it. It goes into the
 * pattern as it is, so signs with a meaning in a regular expression would have to be escaped.
 */
const goods = (page: Page, name: string) =>
  page.getByLabel('商品', { exact: true }).getByRole('button', { name: new RegExp(`^${name}`) })
const quantity = (page: Page, name: string) => basket(page).getByLabel(`${name}数量`)
/** "名 数量 金额" of each line. */
const lines = (page: Page) =>
  basket(page)
    .locator('tbody:not([inert]) > tr:first-child')
    .evaluateAll(rows =>
      rows.map(row => {
        // Cells count from zero: 2 holds the name, 5 the amount. The quantity is an input's value
        // and not text, so it is read apart. The rows are read in a single pass in the browser,
        // and those marked inert are left out, as they are on their way out.
        const cell = (at: number) => (row as HTMLTableRowElement).cells[at]!.innerText.trim()
        return `${cell(2)} ${row.querySelector<HTMLInputElement>('input:not([type=checkbox])')!.value} ${cell(5).replace('元', '')}`
      })
    )
/**
 * Compares the whole basket, order included, and tries again until it fits or the time is up.
 * Without any expected line it waits for an empty basket.
 */
const holds = (page: Page, ...expected: string[]) => expect.poll(() => lines(page)).toEqual(expected)
/**
 * Exact, so that 1 does not also match 12. Expecting this button to be visible is how the tests
 * wait for an order to be counted.
 */
const orders = (page: Page, count: number) =>
  page.getByRole('button', { name: count ? `历史存单 ${count}` : '历史存单', exact: true })

async function openCounter(page: Page) {
  await login(page)
  await press(page, '更多')
  await page.getByRole('menuitem', { name: '零售柜台' }).click()
  await expect(goods(page, '明前龙井')).toBeVisible()
}

test('goods bring their side items, stay within the stock and come by their code', async ({ page }) => {
  await openCounter(page)
  for (const name of ['黄山毛峰', '黄山毛峰', '黄山毛峰']) await goods(page, name).click()
  await expect(toast(page, '库存不足!')).toBeVisible()
  await quantity(page, '黄山毛峰').fill('5')
  await expect(toast(page, '库存不够!')).toBeVisible()
  // A double click counts as two presses: 2 × 88 = 176, and each tea brings two 枸杞 for nothing,
  // hence 4. 黄山毛峰 is back at its stock of 2 after the 5 was refused, so 2 × 48 = 96.
  await goods(page, '武夷大红袍').dblclick()
  await holds(page, '黄山毛峰 2 96.00', '武夷大红袍 2 176.00', '枸杞 4 0.00')
  await quantity(page, '武夷大红袍').fill('3')
  await holds(page, '黄山毛峰 2 96.00', '武夷大红袍 3 264.00', '枸杞 6 0.00')

  // the same side item, paid for, is a line of its own
  await goods(page, '枸杞').click()
  await basket(page).getByRole('cell', { name: '枸杞', exact: true }).last().click()
  await press(page, '赠送')
  // The line given away just before must not grow by this press. A new one at 3.00 appears below
  // it.
  await goods(page, '枸杞').click()
  await holds(page, '黄山毛峰 2 96.00', '武夷大红袍 3 264.00', '枸杞 6 0.00', '枸杞 1 0.00', '枸杞 1 3.00')

  await basket(page).getByLabel('选择黄山毛峰').check({ force: true })
  await press(page, '勾选的商品减一')
  // Three ways down to nothing: 黄山毛峰 goes from 2 to 1 to 0 by the button, 武夷大红袍 by a typed 0, and
  // its six free 枸杞 go with it. The two 枸杞 lines picked on their own stay.
  await quantity(page, '武夷大红袍').fill('0')
  await press(page, '勾选的商品减一')
  await holds(page, '枸杞 1 0.00', '枸杞 1 3.00')

  // a scanner types faster than any answer comes
  await page.getByPlaceholder('请扫描或输入商品条形码').click()
  await page.keyboard.type('6900000000009\n6900000000010\n6900000000009\n')
  // what is found first stands first
  const scanned = ['枸杞 1 0.00', '枸杞 1 3.00', '桂花糕 2 36.00', '绿豆酥 1 16.00']
  // Which answer comes first is open, so both sides are sorted before they are compared.
  await expect.poll(async () => (await lines(page)).sort()).toEqual(scanned.sort())
  await press(page, '清空')
  await press(dialog(page, '提示'), '确定')
  await expect(page.getByText('共0件，小计0.00元')).toBeVisible()
})

test('whoever takes off one line after the other hits nothing that has moved up', async ({ page }) => {
  await openCounter(page)
  // two teas with the same side item
  for (const name of ['明前龙井', '武夷大红袍']) {
    await goods(page, name).click()
    await expect.poll(async () => (await lines(page)).at(-1)).toContain('枸杞')
  }
  for (const name of ['桂花糕', '绿豆酥']) await goods(page, name).click()
  // Measures the minus button now and returns a press on that very spot. A locator would follow
  // its line when the lines move, and so could not hit the wrong one.
  const less = async (name: string) => {
    const line = basket(page)
      .locator('tbody')
      .filter({ has: page.getByLabel(`${name}数量`) })
    const { x, y, width, height } = (await line.getByLabel('减少').first().boundingBox())!
    return () => page.mouse.click(x + width / 2, y + height / 2)
  }
  // the side item goes with its tea
  const [tea, side, cake] = [await less('明前龙井'), await less('枸杞'), await less('桂花糕')]
  // The first press takes the tea with its 枸杞, so the second lands where nothing may react. The
  // first press on the cake removes it, and the next must not reach 绿豆酥, which would have moved up
  // there.
  for (const press of [tea, side, cake, cake]) await press()
  await holds(page, '武夷大红袍 1 88.00', '枸杞 2 0.00', '绿豆酥 1 16.00')
  // nor is it chosen, for a remark or to be given away
  await expect(basket(page).locator('.handled')).toHaveCount(0)
  await page.mouse.move(0, 0)
  await expect(basket(page).locator('tbody[inert]')).toHaveCount(0)
})

test('a scan counts wherever the cursor stands, but in a dialog', async ({ page }) => {
  await openCounter(page)
  const codes = page.getByPlaceholder('请扫描或输入商品条形码')
  await choose(page, '点单员工', '顾青')
  await expect(codes).toBeFocused()
  const search = page.getByPlaceholder('请输入商品名称或首字母')
  await search.fill('龙井')
  await scanKeys(page, '6900000000009\n')
  await holds(page, '桂花糕 1 18.00')
  await expect(search).toHaveValue('龙井')
  await page.getByRole('combobox', { name: '点单员工' }).click({ force: true })
  // No line end this time: the code has to be taken without one, and while the list of employees
  // is open.
  await scanKeys(page, '6900000000010')
  await holds(page, '桂花糕 1 18.00', '绿豆酥 1 16.00')
  // With the cursor in a quantity, the digits must not end up there. The line goes from 1 to 2, as
  // by any other scan.
  await quantity(page, '桂花糕').click()
  await scanKeys(page, '6900000000009\n')
  await holds(page, '桂花糕 2 36.00', '绿豆酥 1 16.00')
  await basket(page).getByRole('cell', { name: '绿豆酥', exact: true }).click()
  await press(page, '备注')
  const remark = dialog(page, '填写备注').getByRole('textbox')
  await expect(remark).toBeFocused()
  // A dialog keeps its keys: the digits become the remark's text and the basket stays as it was.
  await scanKeys(page, '6900000000009')
  await expect(remark).toHaveValue('6900000000009')
  await holds(page, '桂花糕 2 36.00', '绿豆酥 1 16.00')
})

test("the next customer's goods are scanned under the last one's change, which goes once these are paid", async ({
  page,
  shop
}) => {
  await openCounter(page)
  await scanKeys(page, '6900000000009\n')
  await holds(page, '桂花糕 1 18.00')
  await press(page, '去结账')
  await page.getByLabel('付款', { exact: true }).getByRole('textbox').fill('20')
  await press(page, '结账')
  await expect(dialog(page, '结账成功')).toBeVisible()
  // the checkout gives way to the counter behind it
  await expect(page.getByPlaceholder('请扫描或输入商品条形码')).toBeVisible()
  await scanKeys(page, '6900000000010\n')
  await holds(page, '绿豆酥 1 16.00')
  await press(page, '去结账')
  await page.getByLabel('付款', { exact: true }).getByRole('textbox').fill('16')
  // Holds the saving back for half a second, so that both scans fall into it. They must start the
  // next basket and neither join the paid one nor vanish when it is cleared.
  await shop.next('Tea/SaveBill3', { delay: 500 })
  await press(page, '结账')
  // also while these are still being saved
  await scanKeys(page, '6900000000009\n')
  await scanKeys(page, '6900000000010\n')
  await expect(toast(page, '下单成功')).toBeVisible()
  // The first customer gave 20 for 18.00 and had change to get; the second pays 16 exactly. Any 找零
  // still on the page would be the first one's.
  await expect(page.getByText('找零')).toHaveCount(0)
  await holds(page, '桂花糕 1 18.00', '绿豆酥 1 16.00')
  await shop.next('Tea/AddSelGoods3', { delay: 500 })
  await press(page, '存单')
  await scanKeys(page, '6900000000009\n')
  await holds(page, '桂花糕 1 18.00')
})

test('a scan whose answer is lost is looked up again, and named if it stays lost', async ({ page }) => {
  await openCounter(page)
  await loseAnswer(page, 'GoodsList/GetGoodsList')
  await scanKeys(page, '6900000000009\n')
  await holds(page, '桂花糕 1 18.00')
  // From here on every look-up is broken off, the repeated one included, so the notice must name
  // the code that was lost.
  await page.route('**/api/GoodsList/GetGoodsList', route => route.abort())
  await scanKeys(page, '6900000000010\n')
  await expect(toast(page, '条码6900000000010的商品没有录入：网络连接失败')).toBeVisible()
  await holds(page, '桂花糕 1 18.00')
})

test('goods that are still on their way are paid, too, and by nobody else', async ({ page, shop }) => {
  await openCounter(page)
  await goods(page, '话梅').click()
  await shop.next('GoodsList/GetGoodsList', { delay: 1000 })
  await page.getByPlaceholder('请扫描或输入商品条形码').click()
  await page.keyboard.type('6900000000009\n')
  await press(page, '去结账')
  // 去结账 was pressed while the scan was still being looked up. The checkout must have waited for
  // it: 10.00 + 18.00 = 28.00 for two goods.
  await expect(page.getByText('共2件商品，小计28.00元')).toBeVisible()
  await press(page, '返回')
  // what can't be found holds the customer back
  await page.getByPlaceholder('请扫描或输入商品条形码').click()
  await shop.next('GoodsList/GetGoodsList', { delay: 1000 })
  await page.keyboard.type('6900009999999\n')
  await press(page, '存单')
  await expect(toast(page, '没有条码为6900009999999的商品')).toBeVisible()
  // The unknown code came to light after 存单 was pressed, so that press must have kept nothing. The
  // next one does.
  await holds(page, '话梅 1 10.00', '桂花糕 1 18.00')
  await press(page, '存单')

  await expect(orders(page, 1)).toBeVisible()
  await shop.next('Tea/GetTaocanGoods', { delay: 1500 })
  // Set up before the press, or the answer could slip by unseen. The package belongs to the basket
  // that was left, so the opened order is checked both before and after its contents arrive.
  const late = page.waitForResponse(/GetTaocanGoods/)
  await goods(page, '双人下午茶').click()
  await orders(page, 1).click()
  await page.getByRole('cell', { name: '28.00' }).click()
  await holds(page, '话梅 1 10.00', '桂花糕 1 18.00')
  await late
  await holds(page, '话梅 1 10.00', '桂花糕 1 18.00')
})

test('a kept order is opened, changed and kept again; the next basket is a new one', async ({ page, shop }) => {
  await openCounter(page)
  await goods(page, '双人下午茶').click()
  // its contents may still be on their way
  await press(page, '存单')
  await expect(orders(page, 1)).toBeVisible()
  await orders(page, 1).click()
  await page.getByRole('cell', { name: '128.00' }).click()
  await holds(page, '双人下午茶 1 128.00')
  await expect(basket(page)).toContainText('套餐商品 明前龙井')
  // Brings the order to 128.00 + 18.00 = 146.00, the amount by which it is found in the list
  // further down.
  await goods(page, '桂花糕').click()
  await press(page, '存单')
  await holds(page)

  await goods(page, '绿豆酥').click()
  await quantity(page, '绿豆酥').fill('')
  await press(page, '存单')
  await expect(toast(page, '请输入商品数量')).toBeVisible()
  await quantity(page, '绿豆酥').fill('2')
  await shop.next('Tea/AddSelGoods3', { body: { code: '0', result: '今天不行' } })
  await press(page, '存单')
  await expect(toast(page, '今天不行')).toBeVisible()
  await holds(page, '绿豆酥 2 32.00')
  await loseAnswer(page, 'Tea/AddSelGoods3')
  await press(page, '存单')
  // The order was sent again after its answer was lost. A count of exactly 2, this one and the
  // package's, shows that it was not kept twice.
  await expect(orders(page, 2)).toBeVisible()
  const kept = (await shop.calls('Tea/AddSelGoods3')).map(({ str }) => JSON.parse(str) as KeptGoods[])
  // bill_id 0 marks a new order, and 2 × 16 makes the total of 32. The order that was opened and
  // kept again went through AddSelGoods2 instead, once.
  expect(kept.at(-1)).toMatchObject([{ bill_id: 0, goods_id: 10, quantity: 2, total: 32, opuser: 12, state: 0 }])
  expect(await shop.calls('Tea/AddSelGoods2')).toHaveLength(1)

  // an order whose lines don't arrive is not open: what comes next is another customer's
  await orders(page, 2).click()
  await shop.next('Tea/openRoomBillDetail', { status: 500 })
  await page.getByRole('cell', { name: '146.00' }).click()
  await expect(toast(page, '服务器暂时无法处理')).toBeVisible()
  await goods(page, '话梅').click()
  await press(page, '存单')
  await expect(orders(page, 3)).toBeVisible()
  // another desk keeps one, too
  const line = { bill_id: 0, goods_id: 11, quantity: 1, ispz: 0, price: 12, memo: '', opuser: 13 }
  await ask(page, 'Tea/AddSelGoods3', { str: JSON.stringify([line]), catetype: 6 })
  // The button still says 3, as this counter has not heard of the other desk's order, but the
  // opened list must show it. Cancelling one of the four leaves 3 again.
  await orders(page, 3).click()
  await expect(page.getByRole('cell', { name: '12.00' })).toBeVisible()
  await page.getByRole('row', { name: '146.00' }).getByRole('button', { name: '取消' }).click()
  await expect(dialog(page, '提示')).toContainText('146元')
  await press(dialog(page, '提示'), '确定')
  await expect(orders(page, 3)).toBeVisible()
})

test('orders that are kept right after one another stay apart, and an equal one is not taken for the last', async ({
  page,
  shop
}) => {
  await openCounter(page)
  const keep = async (name: string) => {
    // the next customer's goods are pressed while the cover still fades
    await goods(page, name).click({ force: true })
    // Exactly one line also means that nothing of the order before is left in the basket.
    await expect.poll(async () => (await lines(page)).length).toBe(1)
    // a button that rests takes no press, and nobody waits for it
    await page.getByRole('button', { name: '存单', exact: true }).click({ force: true })
  }
  for (const name of ['桂花糕', '绿豆酥', '桂花糕']) {
    await keep(name)
    await holds(page)
  }
  const kept = (await shop.calls('Tea/AddSelGoods3')).map(({ str }) => JSON.parse(str) as KeptGoods[])
  expect(kept.map(lines => lines.map(({ goods_id, quantity }) => [goods_id, quantity]))).toEqual([
    [[9, 1]],
    [[10, 1]],
    [[9, 1]]
  ])

  await shop.next('BiLLReport/inithistroyData', { delay: 1000 })
  await keep('绿豆酥')
  await holds(page)
  // This order equals the one kept just before, and none of its requests gets through. Finding the
  // earlier one among the kept orders must not pass for success: the notice names the sum and the
  // goods come back.
  await page.route('**/api/Tea/AddSelGoods3', route => route.abort())
  await keep('绿豆酥')
  await expect(toast(page, '存单16元：没有收到服务器的回复')).toBeVisible()
  await holds(page, '绿豆酥 1 16.00')
})

test('an order is paid as it was kept, with what is in stock', async ({ page, shop }) => {
  await openCounter(page)
  await goods(page, '黄山毛峰').click()
  await goods(page, '双人下午茶').click()
  await press(page, '存单')
  await orders(page, 1).click()
  await page.getByRole('cell', { name: '176.00' }).click()
  await quantity(page, '黄山毛峰').fill('5')
  await press(page, '去结账')
  // a package is made of what is there, and has no stock of its own
  await expect(dialog(page, '购买数量不足')).toContainText('黄山毛峰 剩余数量为 2；请重新选择购买数量')
  await press(page, '确定')
  await quantity(page, '黄山毛峰').fill('2')

  // another desk has changed the order meanwhile
  const [order] = await ask(page, 'BiLLReport/inithistroyData', {})
  // Sent with the order's own Id, this takes the place of its lines. After the same call further
  // down, the checkout counts a single item.
  const line = { bill_id: order!.Id, goods_id: 14, quantity: 1, ispz: 0, price: 10, memo: '', opuser: 13 }
  await ask(page, 'Tea/AddSelGoods2', { str: JSON.stringify([line]), catetype: 0, Id: order!.Id })
  await press(page, '去结账')
  await expect(page.getByText('这张存单刚才在别处改过')).toBeVisible()
  await press(page, '取消')
  await holds(page, '黄山毛峰 2 96.00', '双人下午茶 1 128.00')
  await shop.next('Tea/AddSelGoods2', { body: { code: '0', result: '今天不行' } })
  await press(page, '去结账')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '今天不行'), 'the old lines are not settled').toBeVisible()
  await press(page, '去结账')
  await press(dialog(page, '提示'), '确定')
  // This counter's lines have won over the other desk's: 2 × 48 + 128 = 224, three goods in all.
  await expect(page.getByText('共3件商品，小计224.00元')).toBeVisible()

  // and once more, while its customer pays
  await ask(page, 'Tea/AddSelGoods2', { str: JSON.stringify([line]), catetype: 0, Id: order!.Id })
  await page.getByLabel('付款', { exact: true }).getByRole('textbox').fill('224')
  await press(page, '结账')
  await expect(dialog(page, '账单有变化')).toContainText('请核对后重新结账')
  await press(page, '知道了')
  await expect(page.getByText('共1件商品')).toBeVisible()
  await press(page, '返回')
  await expect.poll(async () => (await lines(page)).length).toBe(1)

  await ask(page, 'BillReport/Del_room_bill', { billid: order!.Id })
  await press(page, '去结账')
  await expect(toast(page, '这张存单已经结账或取消')).toBeVisible()
})

test('members are registered, recharged and paid out points at the counter', async ({ page, shop }) => {
  await openCounter(page)
  await press(page, '新增会员')
  await expect(dialog(page, '新增会员').getByLabel('会员卡号：')).toBeDisabled()
  await page.keyboard.press('Escape')
  const find = async (button: string) => {
    await press(page, button)
    await dialog(page, '设置关联会员').getByPlaceholder('姓名、手机或卡号').fill('王清和')
    await page.getByRole('option', { name: '王清和' }).click()
  }
  await find('会员充值')
  await dialog(page, '会员充值').getByLabel('请输入现金').fill('100')
  await press(page, '确定')
  await expect(dialog(page, '支付成功')).toBeVisible()
  await find('积分兑换')
  await press(page, '兑换预存款')
  const use = dialog(page, '兑换预存款').getByLabel('使用')
  await use.fill('9999')
  // The first 确定 merely lowers the 9999 to what the member has. The second one books, and the
  // single recorded call proves that the first did not.
  await press(dialog(page, '兑换预存款'), '确定')
  // no more than there are, and nothing is booked before that was seen
  await expect(use).toHaveValue('5200')
  await press(dialog(page, '兑换预存款'), '确定')
  await expect(toast(page, '兑换成功')).toBeVisible()
  expect(await shop.calls('BusinessAdjust/Yuejfdh')).toMatchObject([{ tp: 1, mid: 1 }])
})

test('a checkout that was opened without goods leads back to the counter', async ({ page }) => {
  await login(page)
  for (const address of ['#/retailCheckout', '#/retailCheckout2']) {
    await page.goto(address)
    // The end of the pattern matters, since both checkout addresses begin with #/retail, too.
    await expect(page).toHaveURL(/#\/retail$/)
  }
})

test('goods that were picked hold up what would lose them, until somebody says so', async ({ page, shop }) => {
  await openCounter(page)
  await goods(page, '明前龙井').click()
  const own = async (entry: string) => {
    await page.locator('header .user').click()
    await page.getByRole('menuitem', { name: entry, exact: true }).click()
  }
  await page.locator('header .brand').click()
  await expect(dialog(page, '提示')).toContainText('选好的商品还没有结账或存单，确定要重新加载吗？')
  await press(page, '继续编辑')
  await own('退出登录')
  await press(page, '继续编辑')
  await own('交班')
  await page.getByLabel('接班员工').click()
  await page.getByRole('option', { name: '顾青' }).click()
  await press(page, '保存')
  await expect(dialog(page, '提示')).toContainText('确定要交班吗？')
  await press(page, '继续编辑')
  // Closing the form raises a question of its own, answered here with 确定. The handover itself must
  // not have been sent by any of this.
  await page.keyboard.press('Escape')
  await press(dialog(page, '提示'), '确定')
  expect(await shop.calls('Tea/UpJiaoBan')).toEqual([])

  // a shop without levels leads from its first member to them
  await shop.next('MemLevel/LevelSelectList', { body: { code: '1', result: [] } })
  await press(page, '新增会员')
  await dialog(page, '新增会员').getByLabel('会员姓名：').fill('苏禾')
  await press(page, '去添加')
  await expect(dialog(page, '提示')).toContainText('选好的商品还没有结账或存单，确定要离开吗？')
  await press(page, '继续编辑')
  await press(dialog(page, '新增会员'), '取消')
  await press(dialog(page, '提示'), '确定')

  const change = async () => {
    await page.getByRole('button', { name: '切换店铺' }).click()
    await page.getByRole('menuitem', { name: '山岚茶舍·龙井店' }).click()
  }
  await change()
  await press(page, '留在本店')
  await holds(page, '明前龙井 1 68.00', '枸杞 1 0.00')
  expect(await shop.calls('Default/ChangeShop')).toEqual([])
  await change()
  await press(page, '切换')
  await expect(page.getByRole('button', { name: '切换店铺' })).toHaveText('山岚茶舍·龙井店')
})

test('an order that is kept already holds nobody up, until something is added', async ({ page }) => {
  // dispatchEvent returns false once a listener has prevented the event, so true means that the
  // page would hold the user back. Nothing is really left, and no browser dialog appears.
  const holdsUp = () => page.evaluate(() => !dispatchEvent(new Event('beforeunload', { cancelable: true })))
  await openCounter(page)
  await goods(page, '桂花糕').click()
  await press(page, '存单')
  await orders(page, 1).click()
  await page.getByRole('cell', { name: '18.00' }).click()
  await holds(page, '桂花糕 1 18.00')
  expect(await holdsUp()).toBe(false)
  await goods(page, '绿豆酥').click()
  expect(await holdsUp()).toBe(true)
  // Taking the added line off again makes the basket equal to the kept order, and then there is
  // nothing to lose. What counts is the difference and not that something was touched.
  await quantity(page, '绿豆酥').fill('0')
  await page.keyboard.press('Enter')
  await holds(page, '桂花糕 1 18.00')
  expect(await holdsUp()).toBe(false)
  await press(page, '去结账')
  const cash = page.getByPlaceholder('请输入现金')
  await expect(cash).toBeVisible()
  expect(await holdsUp()).toBe(false)
  await cash.fill('10')
  expect(await holdsUp()).toBe(true)
})

test('other rights leave the goods in the basket, and hold once these are kept', async ({ page, shop }) => {
  await openCounter(page)
  await goods(page, '桂花糕').click()
  const menu = page.getByRole('navigation', { name: '主菜单' })
  // The real rights are fetched and one entry is switched off, so that the prepared answer differs
  // in that alone. It is used when the refused 存单 makes the page ask for its rights again, and 会员
  // then leaves the menu.
  const [rights] = await ask(page, 'Setting/GetAllPermission', undefined)
  const tree = JSON.parse(rights!.PermissionString) as PermissionTree
  tree[1]!.IsSelected = 0
  await shop.next('Setting/GetAllPermission', {
    body: { code: '1', result: [{ PermissionString: JSON.stringify(tree) }] }
  })
  await shop.next('Tea/AddSelGoods3', { body: { code: '0', result: '没有权限' } })
  await press(page, '存单')
  await expect(menu).not.toContainText('会员')
  await holds(page, '桂花糕 1 18.00')
  // The refusal was good for one call, so the same goods, still in the basket, can now be kept.
  await press(page, '存单')
  await expect(orders(page, 1)).toBeVisible()
})
