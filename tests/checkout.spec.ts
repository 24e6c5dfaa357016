import type { Locator, Page } from '@playwright/test'
import type { PaymentEntry } from '../contract'
import { held } from './bills'
import { checkOut, due, payBy, settle, success, yuanDue } from './checkout'
import { comeToDesk, roomsOf } from './desk'
import {
  ask,
  card,
  dialog as dialogOf,
  expect,
  login,
  loseAnswer,
  meetNext,
  press,
  scanKeys,
  test,
  toast
} from './shop'

const idOf = async (page: Page, name: string) => String((await roomsOf(page)).get(name)!.roomid)

const member = async (page: Page, id: number) => (await ask(page, 'Member/GetSearchMemListForOne', { id }))[0]!

test('a bill with everything on it comes out right to the cent on every side', async ({ page, shop, context }) => {
  await login(page)
  await page.evaluate(() => sessionStorage.setItem('Isjingmo', '1'))
  const rooms = (await ask(page, 'Default/GetRoom', { state: 1, catetype: 0 })).flatMap(({ rooms }) => rooms)
  const [room, merged] = ['云栖', 'A1'].map(name => rooms.find(({ roomname }) => roomname === name)!)
  const search = { page: 1, rows: 1, sort: '', order: '', CatelogId: -1, searchKey: '桂花糕' } as const
  const stock = async () => (await ask(page, 'GoodsList/GetGoodsListNoZero', search)).rows[0]!.StockNum
  const before = await stock()
  const cake = { goods_id: 9, quantity: 2, bill_id: room!.billid, ispz: 0, memo: '', LabelNames: '', opuser: 12 }
  await ask(page, 'Tea/AddSelGoods', { str: JSON.stringify([cake]), catetype: 3, roomid: room!.roomid })
  await ask(page, 'Tea/mergebill', { rooms: String(merged!.roomid), destroomid: room!.roomid })
  await page.getByRole('button', { name: '刷新桌台' }).click()
  const other = await context.newPage()
  await login(other, 'lead')

  const dialog = await checkOut(page, '云栖')
  await dialog.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: /王清和/ }).click()
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('雅茶会员')
  // goods 324, room 192, service 80 and 176 to the minimum charge; 154 from the merged bill; 7.2 off the cakes
  await expect(dialog.getByLabel('金额')).toContainText(/应付金额:926.00元.*最低消费差价:176.00元.*活动优惠：7.20元/)
  await expect(due(dialog)).toHaveText('918.00元')

  await dialog.getByRole('button', { name: '查看' }).click()
  await page.getByRole('button', { name: /￥30/ }).click()
  await expect(due(dialog)).toHaveText('888.00元')
  await dialog.getByRole('button', { name: '积分抵现' }).click()
  await page.getByLabel('使用积分').fill('1000')
  await page.getByRole('dialog', { name: '积分抵现' }).getByRole('button', { name: '确定' }).click()
  await dialog.getByRole('textbox', { name: '手动优惠' }).fill('8')
  await payBy(dialog, '会员余额', '400')
  await payBy(dialog, '会员赠送余额', '70')
  await payBy(dialog, '现金', '450')
  await expect(dialog.getByLabel('付款')).toContainText('还需支付:0.00元找零:50.00元')
  await page.keyboard.press('Enter')

  await expect(success(page)).toContainText('￥400')
  await expect(page.getByRole('dialog', { name: '结账单' })).toContainText(
    /应收金额:926元.*优惠总金额:56.*实付款:870元/
  )
  for (const desk of [page, other]) {
    await expect(card(desk, '云栖')).toContainText('维护中')
    await expect(card(desk, 'A1')).toContainText('空闲')
  }
  expect(await member(page, 1)).toMatchObject({ Money: 460, GiftMoney: 30, Point: 5070, TotalRefPoint: 1000 })
  expect((await ask(page, 'Coupon/GetUserCouponListById', { MemID: 1 })).ds).toHaveLength(2)
  expect(await stock()).toBe(before - 2)
  const { pay } = await ask(page, 'Tea/PrintBill_ById', { id: Number(room!.billid) })
  expect(pay!.map(({ paytypename, paymoney }) => [paytypename, paymoney])).toEqual([
    ['现金', 400],
    ['优惠券', 30],
    ['会员金额', 470]
  ])
  const [save, ...more] = await shop.calls('Tea/SaveBill')
  expect(save).toMatchObject({ memberye: 460, SongMoney: 70, yhmoney: 8.8, discountactivity: 7.2, totalmoney: 926 })
  expect(more).toEqual([])
  expect(await shop.calls('Tea/deliverResumeTime')).toEqual([])
})

test('a login that ends in the middle of a checkout lets the clock of the room run on', async ({ page, shop }) => {
  await comeToDesk(page, 'lead')
  await checkOut(page, 'A1')
  // handed over at another desk
  await shop.push('Jiaoban', 15)
  await page.waitForURL('**/#/login')
  await login(page)
  expect((await roomsOf(page)).get('A1')!.pauseminute).toBe(0)
})

test('a member who goes takes the discounts along, and a refusal changes nothing', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, '松风')
  await payBy(dialog, '会员余额', '282')
  await expect(due(dialog)).toHaveText('0.00元')
  const detach = async () => {
    await dialog.getByRole('button', { name: '取消关联' }).click()
    await page.getByRole('dialog', { name: '提示' }).getByRole('button', { name: '确定' }).click()
  }
  await shop.next('Tea/DeliverRelatedMem', { body: { code: '0', result: '会员已锁定' } })
  await detach()
  await expect(page.getByText('会员已锁定')).toBeVisible()
  await expect(due(dialog)).toHaveText('0.00元')
  await detach()
  await expect(due(dialog)).toHaveText('337.00元')
  await expect(dialog.getByRole('button', { name: '会员余额' })).toHaveCount(0)
})

test('a discount that the owner has ended meanwhile is told, and the bill is settled without it', async ({
  page,
  shop
}) => {
  await login(page)
  const search = { page: 1, rows: 20, State: 0, ActType: 9 } as const
  const { data } = await ask(page, 'Activity/GetActivityListForGoods', search)
  const cake = data.find(({ ActName }) => ActName === '桂花糕八折')!
  const dialog = await checkOut(page, 'A1')
  await expect(due(dialog)).toHaveText('150.00元')
  await payBy(dialog, '现金', '150')
  await ask(page, 'Activity/CancelActivity', { id: cake.Id })
  await settle(dialog)
  await expect(dialogOf(page, '账单有变化')).toContainText('现在应收154.00元')
  await press(page, '知道了')
  await payBy(dialog, '现金', '154')
  await settle(dialog)
  await expect(success(page)).toContainText('￥154')
  expect(await shop.calls('Tea/SaveBill')).toHaveLength(2)
})

test('a cashier gives a bill free with a manager, and a member owes a hung one', async ({ page, shop }) => {
  await login(page, 'cashier')
  const free = await checkOut(page, 'A5')
  await free.getByText('免单', { exact: true }).click()
  await settle(free, '免单')
  const question = page.getByRole('dialog', { name: '授权码' })
  await question.getByRole('textbox').fill('1111')
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('授权码不正确')).toBeVisible()
  await settle(free, '免单')
  await question.getByRole('textbox').fill('6666')
  await question.getByRole('button', { name: '确定' }).click()
  await expect(success(page)).toContainText('免单成功')
  await expect(card(page, 'A5')).toContainText('空闲')

  const hung = await checkOut(page, '松风')
  await payBy(hung, '会员余额', '82')
  await hung.getByText('挂单', { exact: true }).click()
  for (const _ of [1, 2]) await hung.getByText('免单', { exact: true }).click()
  await expect(page.getByText('挂单和免单不能同时选择')).toBeVisible()
  await settle(hung, '挂单')
  await expect(success(page)).toContainText('挂单成功')
  const saves = await shop.calls('Tea/SaveBill')
  expect(JSON.parse(saves.at(-1)!.paytypes)).toEqual([
    { paytype: 7, payValue: 437, realValue: 200, barcode: '' },
    { paytype: 8, payValue: 82, realValue: 82, barcode: '' }
  ])
  expect(await member(page, 1)).toMatchObject({ Money: 778 })
})

test('a free order uses up neither coupon nor points', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, '松风')
  await press(dialog, '查看')
  await page.getByRole('button', { name: /￥30/ }).click()
  await press(dialog, '积分抵现')
  await page.getByLabel('使用积分').fill('1000')
  await press(dialogOf(page, '积分抵现'), '确定')
  await expect(due(dialog)).toHaveText('242.00元')
  await dialog.getByText('免单', { exact: true }).click()
  await settle(dialog, '免单')
  await expect(success(page)).toContainText('免单成功')
  const [save] = await shop.calls('Tea/SaveBill')
  expect(save).toMatchObject({ djqid: '', couponId: 0, discountMTmoney: 0, RefPoint: 0, discountpoint: 0 })
  expect(JSON.parse(save!.paytypes)).toEqual([{ paytype: 6, payValue: 437, realValue: 282, barcode: '' }])
})

test('money leaves a protected card with its password alone, asked once', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await dialog.getByPlaceholder('请输入会员手机号').fill('李明月')
  await page.getByRole('option', { name: /李明月/ }).click()
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('岚山贵宾')
  await payBy(dialog, '会员余额', '50')
  await dialog.getByRole('button', { name: '微信' }).click()
  const question = page.getByRole('dialog', { name: '结账会员支付密码' })
  for (const password of ['000000', '123456']) {
    await question.getByRole('textbox').fill(password)
    await question.getByRole('button', { name: '确定' }).click()
    if (password === '000000') await expect(page.getByText('授权密码错误')).toBeVisible()
  }
  await page.getByPlaceholder('请输入条形码').fill('paid')
  await page.keyboard.press('Enter')
  await expect(success(page)).toBeVisible()
  expect(await shop.calls('Tea/checkpass')).toHaveLength(2)
  expect(await member(page, 2)).toMatchObject({ Money: 3150 })
})

test('a save whose answer is lost is not sent twice, and an Enter meanwhile opens nothing behind it', async ({
  page,
  shop
}) => {
  await comeToDesk(page)
  let lose = () => {}
  await page.route('**/api/Tea/SaveBill', async route => {
    await route.fetch()
    await new Promise<void>(resolve => (lose = resolve))
    await route.abort()
  })
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '150')
  await page.keyboard.press('Enter')
  // its push comes first, and the bill behind the checkout goes
  await expect(card(page, 'A1')).toContainText('空闲')
  await expect(dialogOf(page, 'A1')).toHaveCount(1)
  await page.keyboard.press('Enter')
  lose()
  await expect(success(page)).toContainText('￥150')
  await expect(dialogOf(page, 'A1')).toHaveCount(0)
  expect(await shop.calls('Tea/SaveBill')).toHaveLength(1)
})

test('a save that did not arrive keeps the form, and the next one settles', async ({ page }) => {
  await login(page)
  await meetNext(page, 'Tea/SaveBill', route => route.abort())
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '200')
  await settle(dialog)
  const told = page.getByRole('dialog', { name: '错误信息1，请联系管理员' })
  await expect(told).toContainText('可能还在保存')
  await press(told, '确定')
  await expect(held(page, '错误信息1，请联系管理员')).toContainText('可能还在保存')
  await expect(dialog.getByLabel('付款')).toContainText('还需支付:0.00元找零:50.00元')
  await dialog.getByRole('button', { name: '结账', exact: true }).click({ timeout: 5000 })
  await press(page, '没有保存，再次提交')
  await expect(success(page)).toContainText('￥150')
})

test('a save pressed offline has left nothing behind: the next one asks nothing', async ({ page, shop, context }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '150')
  await context.setOffline(true)
  await settle(dialog)
  const told = page.getByRole('dialog', { name: '错误信息1，请联系管理员' })
  await expect(told).toContainText('网络已断开，没有提交')
  await press(told, '确定')
  await context.setOffline(false)
  await settle(dialog)
  await expect(success(page)).toContainText('￥150')
  expect(await shop.calls('Tea/SaveBill')).toHaveLength(1)
})

test('goods that another desk adds begin an open checkout again', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '150')
  const { billid, roomid } = (await ask(page, 'Default/GetRoomById', { Id: await idOf(page, 'A1') }))[0]!
  const cake = { goods_id: 9, quantity: 1, bill_id: billid, ispz: 0, memo: '', LabelNames: '', opuser: 12 }
  await ask(page, 'Tea/AddSelGoods', { str: JSON.stringify([cake]), catetype: 2, roomid })
  await settle(dialog)
  await press(page, '知道了')
  // the cash lies on the counter already
  await expect(dialog.getByLabel('请输入现金')).toHaveValue('150')
  await expect(due(dialog)).not.toHaveText('0.00元')
  const now = 150 + (await yuanDue(dialog))
  await payBy(dialog, '现金', String(now))
  await settle(dialog)
  await expect(success(page)).toContainText(`￥${now}`)
  expect(await shop.calls('Tea/SaveBill')).toHaveLength(2)
})

/** Once a key was pressed, what a hand has typed stands there. */
const typeIn = async (page: Page, dialog: Locator, type: string, keys: string) => {
  await dialog.getByRole('button', { name: type }).click()
  await expect(dialog.getByLabel('付款').getByRole('textbox')).toBeFocused()
  await page.keyboard.type(keys)
}
const question = (page: Page, text: string) => page.getByRole('dialog', { name: '提示' }).filter({ hasText: text })

test('whoever pays in another way than first said is charged once', async ({ page, shop }) => {
  await page.setViewportSize({ width: 1024, height: 700 })
  await login(page)
  const dialog = await checkOut(page, 'A1')
  // 150 are due
  await typeIn(page, dialog, '现金', '150')
  await dialog.getByRole('button', { name: '微信' }).click()
  await expect(toast(page, '请输入正确付款金额，现在已由现金150.00元付清')).toBeVisible()
  await typeIn(page, dialog, '现金', '100')
  await dialog.getByRole('button', { name: '微信' }).click()
  await expect(page.getByRole('dialog', { name: '支付提示' })).toContainText(/微信 50.00元.*另有现金100.00元/)
  await page.keyboard.press('Escape')
  // what is typed for the wallet is part of what a scan asks for
  await expect(dialog.getByLabel('请输入微信支付金额')).toBeFocused()
  await page.keyboard.type('20')
  await expect(dialog.getByRole('button', { name: '扫码收款' })).toHaveText('扫码收款50.00元')
  await page.keyboard.press('ControlOrMeta+a')
  await page.keyboard.type('0')
  await typeIn(page, dialog, 'pos刷卡', '100')
  await expect(dialog.getByText('实收50.00元')).toBeVisible()
  await typeIn(page, dialog, '现金', '0')
  await typeIn(page, dialog, 'pos刷卡', '150')
  await expect(dialog.getByText('实收')).toBeHidden()
  await typeIn(page, dialog, '现金', '200')
  await expect(dialog.getByText('实收0.00元')).toBeVisible()
  await page.keyboard.press('Enter')
  await expect(question(page, '已由Pos刷卡150.00元付清，输入的现金200.00元不会入账')).toBeVisible()
  await press(page, '取消')
  await expect(question(page, '现金')).toBeHidden()
  expect(await shop.calls('Tea/SaveBill')).toEqual([])
  await typeIn(page, dialog, '现金', '0')
  await page.keyboard.press('Enter')
  await expect(success(page)).toContainText('￥150')
  const [save] = await shop.calls('Tea/SaveBill')
  expect((JSON.parse(save!.paytypes) as PaymentEntry[]).filter(({ payValue }) => payValue)).toMatchObject([
    { paytype: 1, payValue: 150, realValue: 150 }
  ])
})

test('a checkout that begins again asks for what would be lost, before anything is sent', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await typeIn(page, dialog, 'pos刷卡', '30')
  await dialog.getByRole('textbox', { name: '手动优惠' }).fill('5')
  const rounding = dialog.getByRole('switch')
  const wasOn = await rounding.isChecked()
  await dialog.getByText('抹零', { exact: true }).click()
  await expect(question(page, '重新计算会清除：Pos刷卡30.00元、手动优惠5.00元。')).toBeVisible()
  await press(page, '取消')
  await expect(rounding).toBeChecked({ checked: wasOn })
  const pick = async () => {
    await dialog.getByPlaceholder('请输入会员手机号').fill('王清和')
    await page.getByRole('option', { name: /王清和/ }).click()
  }
  await pick()
  await expect(question(page, '重新计算会清除：Pos刷卡30.00元、手动优惠5.00元。')).toBeVisible()
  await press(page, '取消')
  await expect(due(dialog)).toHaveText('115.00元')
  expect(await shop.calls('Tea/DeliverRelatedMem')).toEqual([])
  expect(await shop.calls('Tea/CheckOut')).toHaveLength(1)

  // whoever was only typed is found by the press that settles, and asked about before the bill is saved without him
  await typeIn(page, dialog, 'pos刷卡', '145')
  await dialog.getByPlaceholder('请输入会员手机号').fill('王清和')
  await press(dialog, '结账')
  await expect(question(page, '重新计算会清除：Pos刷卡145.00元、手动优惠5.00元。')).toBeVisible()
  await press(page, '确定')
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('雅茶会员')
  expect(await shop.calls('Tea/SaveBill')).toEqual([])
  await expect(
    dialog.getByLabel('请输入POS刷卡金额'),
    'not the balance: what is typed now is on the card'
  ).toBeFocused()
  await expect(dialog.getByRole('textbox', { name: '手动优惠' })).toHaveValue('')
})

test('a member who was typed is linked by the press on 微信, and the code is for what is due then', async ({
  page,
  shop
}) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  const find = async (phone = '13900000001') => {
    await dialog.getByPlaceholder('请输入会员手机号').click()
    await page.keyboard.type(phone, { delay: 60 })
  }
  const detach = async () => {
    await press(dialog, '取消关联')
    await press(question(page, '此操作将删除会员关联'), '确定')
    await expect(due(dialog)).toHaveText('150.00元')
  }
  await find()
  await dialog.getByRole('button', { name: '微信' }).click()
  await expect(page.getByRole('dialog', { name: '支付提示' })).toContainText('微信 136.00元')
  await page.keyboard.press('Escape')
  await detach()

  await find()
  await loseAnswer(page, 'Tea/DeliverRelatedMem')
  await dialog.getByRole('button', { name: '微信' }).click()
  await expect(page.getByText('现在应收136.00元')).toBeVisible()
  await press(page, '知道了')
  await detach()

  // this card has no discount: nothing but the member tells that the bill has changed
  await find('13900000006')
  await loseAnswer(page, 'Tea/DeliverRelatedMem')
  await page.keyboard.press('Enter')
  await press(page, '知道了')
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('湖畔设计院')
  await detach()

  // cash is on the table already: it stays, and the change is another one
  await typeIn(page, dialog, '现金', '200')
  await find()
  await press(dialog, '结账')
  await expect(dialog.getByLabel('付款')).toContainText('还需支付:0.00元找零:64.00元')
  expect(await shop.calls('Tea/SaveBill')).toEqual([])
  await press(dialog, '结账')
  await expect(success(page)).toContainText('￥136')
})

test('goods without a sum are not given away', async ({ page }) => {
  await login(page)
  await page.route('**/api/Tea/CheckOut', async route => {
    const response = await route.fetch()
    const answer = (await response.json()) as { result: { bill: { phraseMoney: unknown }[] } }
    answer.result.bill[0]!.phraseMoney = null
    await route.fulfill({ response, json: answer })
  })
  await card(page, 'A1').click()
  await press(dialogOf(page, 'A1'), '结账')
  await expect(toast(page, '结账数据异常，请稍后再试！')).toBeVisible()
  await expect(dialogOf(page, '结账')).toBeHidden()
})

test('the cursor stays where the hand has put it, and digits typed ahead are the amount', async ({ page, shop }) => {
  await login(page)
  await card(page, 'A1').click()
  const room = dialogOf(page, 'A1')
  await expect(room.getByText('计费规则：')).toBeVisible()
  await shop.next('Tea/CheckOut', { delay: 1500 })
  await press(room, '结账')
  const dialog = dialogOf(page, '结账')
  await expect(dialog.getByText('加载中')).toBeVisible()
  await page.keyboard.type('120.5', { delay: 90 })
  await expect(dialog.getByLabel('请输入现金')).toHaveValue('120.5')

  await shop.next('Tea/CheckOut', { delay: 1500 })
  await dialog.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: /王清和/ }).click()
  await press(page, '确定')
  const memo = dialog.getByPlaceholder('请填写备注')
  await memo.click()
  await page.keyboard.type('3', { delay: 90 })
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('雅茶会员')
  await page.keyboard.type('号桌的朋友 12', { delay: 90 })
  await expect(memo).toHaveValue('3号桌的朋友 12')
  await expect(due(dialog)).toHaveText('136.00元')
})

test('where the clock is not granted again, what was read beside it is read anew', async ({ page }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  let refuse = () => {}
  await page.route('**/api/Tea/deliverpauseTime', async route => {
    await new Promise<void>(resolve => (refuse = resolve))
    await route.fulfill({ json: { code: '0', result: '另一收银台正在结账' } })
  })
  const read = page.waitForResponse('**/api/Tea/CheckOut')
  await dialog.getByPlaceholder('请输入会员手机号').fill('13900000001')
  await page.keyboard.press('Enter')
  await read
  const { billid, roomid } = (await ask(page, 'Default/GetRoomById', { Id: await idOf(page, 'A1') }))[0]!
  const tea = { goods_id: 1, quantity: 1, bill_id: billid, ispz: 0, memo: '', LabelNames: '', opuser: 12 }
  await ask(page, 'Tea/AddSelGoods', { str: JSON.stringify([tea]), catetype: 2, roomid })
  refuse()
  await expect(toast(page, '另一收银台正在结账')).toBeVisible()
  await expect(dialog.getByLabel('会员', { exact: true })).toContainText('雅茶会员')
  expect(await yuanDue(dialog)).toBeGreaterThan(150)
})

test('a discount that is typed while new sums are read is no money, and comes off them', async ({ page }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  const discount = dialog.getByRole('textbox', { name: '手动优惠' })
  /** Types an amount into the box while an answer is awaited. */
  async function typeDuring(path: string, begin: () => Promise<unknown>, keys: string) {
    let answer = () => {}
    const held = new Promise<void>(resolve => (answer = resolve))
    await page.route(`**/api/${path}`, async route => {
      await held
      await route.fallback()
    })
    const asked = page.waitForRequest(`**/api/${path}`)
    await begin()
    await asked
    await discount.click()
    await page.keyboard.press('ControlOrMeta+a')
    await page.keyboard.type(keys, { delay: 60 })
    answer()
  }
  const link = async () => {
    await dialog.getByPlaceholder('请输入会员手机号').click()
    await page.keyboard.type('13900000001')
    await page.keyboard.press('Enter')
  }
  for (const path of ['Member/GetSearchMemList', 'Tea/DeliverRelatedMem']) {
    await typeDuring(path, link, '6')
    await expect(due(dialog)).toHaveText('130.00元')
    await expect(discount).toHaveValue('6')
    await expect(dialog.getByLabel('请输入现金')).toHaveValue('')
    if (path === 'Tea/DeliverRelatedMem') break
    await press(dialog, '取消关联')
    await press(question(page, '此操作将删除会员关联'), '确定')
    await expect(due(dialog)).toHaveText('150.00元')
  }

  await press(dialog, '查看')
  const choose = () => page.getByRole('button', { name: /￥30/ }).click()
  await typeDuring('Coupon/FormTable', choose, '600')
  await expect(toast(page, '优惠金额不能超过应付金额')).toBeVisible()
  await expect(due(dialog)).toHaveText('106.00元')
})

test('a discount is not saved until the shop has told its limit, and not beyond it', async ({ page, shop }) => {
  await page.route('**/api/Setting/Get_Yhqj', route => route.abort())
  await login(page, 'cashier')
  const dialog = await checkOut(page, 'A1')
  await dialog.getByRole('textbox', { name: '手动优惠' }).fill('140')
  await payBy(dialog, '现金', '10')
  await settle(dialog)
  await expect(toast(page, '没有查到手动优惠的授权范围')).toBeVisible()
  await page.unroute('**/api/Setting/Get_Yhqj')
  await settle(dialog)
  await expect(toast(page, '手动优惠金额超过了授权范围:30元')).toBeVisible()
  await expect(due(dialog)).toHaveText('140.00元')
  expect(await shop.calls('Tea/SaveBill')).toEqual([])
})

test('the keys of a scanner neither pay nor press', async ({ page, shop }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  const amount = dialog.getByLabel('付款').getByRole('textbox')
  await scanKeys(page, '281234567890123456\n')
  await expect(toast(page, '这里不能扫码')).toBeVisible()
  await expect(amount).toHaveValue('')
  await page.waitForTimeout(300)
  await page.keyboard.type('150', { delay: 90 })
  await expect(amount).toHaveValue('150')
  await page.waitForTimeout(300)
  await scanKeys(page, '281234567890123456\n')
  await expect(amount).toHaveValue('150')
  expect(await shop.calls('Tea/SaveBill')).toEqual([])
  await page.waitForTimeout(300)
  await page.keyboard.press('Enter')
  await expect(success(page)).toBeVisible()
})

test('a clock that was held without an answer runs on', async ({ page, shop }) => {
  await comeToDesk(page)
  await loseAnswer(page, 'Tea/deliverpauseTime')
  await card(page, 'B2').click()
  await press(dialogOf(page, 'B2'), '结账')
  await expect(toast(page, '暂停计时失败，请稍后再试')).toBeVisible()
  await expect.poll(() => shop.calls('Tea/deliverResumeTime')).toHaveLength(1)
  await expect(card(page, 'B2')).toContainText('开台时长')
})

test('an untouched checkout closes after nine minutes and lets the clock run on', async ({ page, shop }) => {
  await page.clock.install()
  await login(page)
  const dialog = await checkOut(page, '松风')
  // a restart asks for the clock again and gives nothing back, whatever the answer
  await shop.next('Tea/deliverpauseTime', { body: { code: '0', result: '已暂停' } })
  await dialog.getByText('抹零', { exact: true }).click()
  await expect(due(dialog)).toHaveText('282.60元')
  expect(await shop.calls('Tea/deliverResumeTime')).toEqual([])
  await page.clock.runFor(9 * 60_000)
  await expect(page.getByText('结账超时，已关闭结账窗口并恢复计时')).toBeVisible()
  await expect.poll(() => shop.calls('Tea/deliverResumeTime')).toMatchObject([{ state: 9 }])
})
