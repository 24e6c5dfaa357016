import type { Locator, Page } from '@playwright/test'
import type { PaymentEntry } from '../contract'
import { confirm, held, scan } from './bills'
import { comeToDesk, roomsOf } from './desk'
import { ask, card, dialog as dialogOf, expect, login, loseAnswer, press, restart, test, toast } from './shop'

const idOf = async (page: Page, name: string) => String((await roomsOf(page)).get(name)!.roomid)

const member = async (page: Page, id: number) => (await ask(page, 'Member/GetSearchMemListForOne', { id }))[0]!

/** Opens a room's bill and its checkout. */
async function checkOut(page: Page, room: string) {
  await card(page, room).click()
  await press(dialogOf(page, room), '结账')
  const dialog = dialogOf(page, '结账')
  await expect(dialog.getByLabel('付款')).toBeVisible()
  return dialog
}

const due = (dialog: Locator) => dialog.getByLabel('付款').locator('strong')
const yuanDue = async (dialog: Locator) => Number.parseFloat(await due(dialog).innerText())
const settle = (dialog: Locator, name = '结账') => dialog.getByRole('button', { name, exact: true }).click()
const success = (page: Page) => page.getByRole('dialog', { name: '结账成功' })

async function payBy(dialog: Locator, type: string, amount: string) {
  await dialog.getByRole('button', { name: type }).click()
  await dialog.getByLabel('付款').getByRole('textbox').fill(amount)
}

async function payByPhone(page: Page, dialog: Locator, code: string) {
  await dialog.getByRole('button', { name: '微信' }).click()
  const answered = page.waitForResponse('**/api/Tea/ScanningMemeber')
  await scan(page, code)
  await answered
}

/** Why payments are not saved, as the workstation remembers them. */
const notSaved = () =>
  new Promise<unknown[]>(resolve => {
    indexedDB.open('till').onsuccess = ({ target }) => {
      const { result: database } = target as IDBOpenDBRequest
      const payments = database.transaction('payments').objectStore('payments').getAll()
      payments.onsuccess = () => resolve(payments.result.map(({ reason }: { reason?: string }) => reason))
    }
  })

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

test.describe("a code on the customer's phone", () => {
  test.beforeEach(async ({ page }) => {
    await page.clock.install()
    await login(page)
  })

  for (const [code, queries] of [
    ['paid', 0],
    ['wait3', 3]
  ] as const) {
    test(`${code}: settles the bill once`, async ({ page, shop }) => {
      const dialog = await checkOut(page, 'A1')
      await payByPhone(page, dialog, code)
      await confirm(page, shop, queries)
      await expect(success(page)).toContainText('￥150')
      const saves = await shop.calls('Tea/SaveBill')
      expect(saves).toHaveLength(1)
      expect(saves[0]!.log_no).toMatch(/^LOG/)
    })
  }

  test('refused: nothing is paid, and the bill is still due', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'refuse')
    await expect(page.getByRole('dialog', { name: '支付失败' })).toContainText('付款码已失效')
    await expect(due(dialog)).toHaveText('150.00元')
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
  })

  test('never: is told as unknown before anybody is charged again', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'never')
    await confirm(page, shop, 10)
    await expect(held(page, '付款结果未知，请先核实')).toContainText('A1 微信150元')
    await page.clock.runFor(6000)
    expect(await shop.calls('Tea/tradequery')).toHaveLength(10)
    await expect(due(dialog)).toHaveText('150.00元')

    await dialog.getByRole('button', { name: '微信' }).click()
    await expect(page.getByText(/A1 微信150元没有结果，客户可能已经付款/)).toBeVisible()
    await press(page, '取消')
    await expect(page.getByPlaceholder('请输入条形码')).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('without an outcome: whoever pays cash instead is asked about it, once', async ({ page, shop }) => {
    await shop.next('Tea/ScanningMemeber', { drop: true })
    const dialog = await checkOut(page, 'A1')
    await dialog.getByRole('button', { name: '微信' }).click()
    await scan(page, 'paid')
    await expect(held(page, '付款结果未知，请先核实')).toContainText('A1 微信150元')
    await payBy(dialog, '现金', '150')
    await settle(dialog)
    await expect(page.getByText(/A1 微信150元没有结果，客户可能已经付款/)).toBeVisible()
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
    await press(page, '没有付款，重新收款')
    await expect(success(page)).toBeVisible()
    await expect(held(page, '付款结果未知')).toHaveCount(0)
  })

  test('paid after the checkout was closed: the bill is settled all the same', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    await expect(dialog.getByText('用户支付中，请等待')).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(dialog).toBeHidden()
    await press(dialogOf(page, 'A1'), '结账')
    await expect(page.getByText(/还有一笔付款在等待结果/)).toBeVisible()
    await confirm(page, shop, 9)
    await expect(success(page)).toBeVisible()
    await expect(card(page, 'A1')).toContainText('空闲')
    expect(await shop.calls('Tea/SaveBill')).toHaveLength(1)
  })

  test('paid for a bill that another desk has settled meanwhile: is told', async ({ page, shop, context }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    const other = await context.newPage()
    await login(other, 'lead')
    const theirs = await checkOut(other, 'A1')
    await payBy(theirs, '现金', '150')
    await settle(theirs)
    await press(other, '没有付款，继续收款')
    await expect(success(other)).toBeVisible()
    await expect(dialog).toBeHidden()
    await confirm(page, shop, 9)
    await expect(held(page, /A1 微信150元，流水号 LOG.*账单已结账/)).toBeVisible()
  })

  test('paid after a logout: nothing is saved elsewhere, and the next login tells of it', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    let isPaid = () => {}
    await page.route('**/api/Tea/ScanningMemeber', async route => {
      const response = await route.fetch()
      await new Promise<void>(resolve => (isPaid = resolve))
      await route.fulfill({ response })
    })
    await dialog.getByRole('button', { name: '微信' }).click()
    await scan(page, 'paid')
    await expect.poll(() => shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
    await press(dialog, '关闭此对话框')
    await press(dialogOf(page, 'A1'), '关闭此对话框')
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await page.locator('header .user').click()
    await page.getByRole('menuitem', { name: '退出登录' }).click()
    await page.waitForURL('**/#/login')

    // another shop has a bill of the same number
    await login(page, 'longjing')
    isPaid()
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['付款完成时已经退出登录'])
    await expect(held(page, '款已收到')).toHaveCount(0)
    await login(page, 'lead')
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    expect(await shop.calls('Tea/SaveBill')).toEqual([])
  })

  test('refused after a logout: nobody hears of it in another shop, and the next login knows', async ({
    page,
    shop
  }) => {
    await comeToDesk(page, 'lead')
    let refuse = () => {}
    await page.route('**/api/Tea/SaveBill', async route => {
      await new Promise<void>(resolve => (refuse = resolve))
      await route.fulfill({ json: { code: '0', result: '系统繁忙' } })
    })
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['还没有收到保存的结果'])
    await shop.push('Jiaoban', 15)
    await page.waitForURL('**/#/login')
    await login(page, 'longjing')
    refuse()
    await expect.poll(() => page.evaluate(notSaved)).toEqual(['系统繁忙'])
    await expect(page.getByText('系统繁忙')).toHaveCount(0)
    await login(page, 'lead')
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
  })

  test('paid while another desk merges the bill: the money goes with it', async ({ page, shop }) => {
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'wait9')
    const rooms = await roomsOf(page)
    const merge = { rooms: String(rooms.get('A1')!.roomid), destroomid: rooms.get('A5')!.roomid }
    await ask(page, 'Tea/mergebill', merge)
    await expect(dialog).toBeHidden()
    await confirm(page, shop, 9)
    await expect(held(page, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    await checkOut(page, 'A5')
    // 154 and 48, of which 150 are paid
    await expect(due(dialog)).toHaveText('52.00元')
  })

  test('paid while the window was closed: the next one begins with the money', async ({ page, shop, context }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'wait2')
    await expect(toast(page, '用户支付中，请等待')).toBeVisible()
    await page.close()
    const next = await context.newPage()
    await login(next)
    await confirm(next, shop, 2)
    await expect(held(next, '款已收到，账单还没有保存')).toContainText('A1 微信150元')
    const dialog = await checkOut(next, 'A1')
    await settle(dialog)
    await expect(success(next)).toContainText('￥150')
    await expect(held(next, '款已收到')).toHaveCount(0)
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('saved while the window was closed: its bill tells, and nobody has to', async ({ page, shop }) => {
    await page.route('**/api/Tea/SaveBill', route => route.fetch().then(() => {}))
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect.poll(() => shop.calls('Tea/SaveBill')).toHaveLength(1)
    expect(await page.evaluate(notSaved)).toHaveLength(1)
    await page.reload()
    await expect(card(page, 'A1')).toContainText('空闲')
    await expect.poll(() => page.evaluate(notSaved)).toEqual([])
    await expect(held(page, '款已收到')).toHaveCount(0)
  })

  test('paid but not saved: stays paid, also after the page has started anew', async ({ page, shop }) => {
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: -1, msg: '系统繁忙' } } })
    const dialog = await checkOut(page, 'A1')
    await payByPhone(page, dialog, 'paid')
    const told = held(page, '款已收到，账单还没有保存')
    await expect(told).toContainText(/微信150元，流水号 LOG\d+。系统繁忙/)
    await page.clock.runFor(10 * 60_000)
    await expect(dialog).toBeVisible()

    // the money outlives another login and another shop in between
    await login(page, 'ware')
    await expect(told).toBeHidden()
    await login(page)
    await expect(told).toBeVisible()
    await checkOut(page, 'A1')
    await expect(due(dialog)).toHaveText('0.00元')
    await expect(dialog.getByText('免单', { exact: true })).toBeDisabled()
    await settle(dialog)
    await expect(success(page)).toContainText('￥150')
    await expect(told).toBeHidden()
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })
})

test('a save whose answer is lost is not sent twice', async ({ page, shop }) => {
  await login(page)
  await page.route('**/api/Tea/SaveBill', async route => {
    await route.fetch()
    await route.abort()
  })
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '150')
  await settle(dialog)
  await expect(success(page)).toContainText('￥150')
  expect(await shop.calls('Tea/SaveBill')).toHaveLength(1)
})

test('a save that did not arrive keeps the form, and the next one settles', async ({ page }) => {
  await login(page)
  await page.route('**/api/Tea/SaveBill', route => route.abort(), { times: 1 })
  const dialog = await checkOut(page, 'A1')
  await payBy(dialog, '现金', '200')
  await settle(dialog)
  await expect(held(page, '错误信息1，请联系管理员')).toContainText('可能还在保存')
  await expect(dialog.getByLabel('付款')).toContainText('还需支付:0.00元找零:50.00元')
  await dialog.getByRole('button', { name: '结账', exact: true }).click({ timeout: 5000 })
  await press(page, '没有保存，再次提交')
  await expect(success(page)).toContainText('￥150')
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

test('what lay beside money that was taken comes back with it, after a refusal and a reload', async ({
  page,
  shop
}) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await dialog.getByRole('textbox', { name: '手动优惠' }).fill('5')
  await payBy(dialog, '现金', '50')
  await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
  await payByPhone(page, dialog, 'paid')
  await expect(held(page, '服务器忙')).toBeVisible()
  await shop.next('Announce/GetList', { body: { code: '1', result: { rows: [] } } })
  await page.reload()
  await checkOut(page, 'A1')
  await expect(dialog.getByLabel('请输入现金')).toHaveValue('50')
  await expect(due(dialog)).toHaveText('0.00元')
  await settle(dialog)
  await expect(success(page)).toContainText('￥145')
  const [, save] = await shop.calls('Tea/SaveBill')
  expect(JSON.parse(save!.paytypes).map(({ realValue }: { realValue: number }) => realValue)).toEqual([95, 50])
  expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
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

/** Another desk takes the first line off a room's bill. */
async function cancelLine(page: Page, room: string) {
  const roomid = Number(await idOf(page, room))
  const { detail } = await ask(page, 'Tea/GetRoomBill', { roomids: roomid })
  const { id, bill_id, quantity: qty, total } = detail![0]!
  await ask(page, 'Tea/delgoods', { password: '6666', qty, id, bill_id, roomid })
  return { bill_id, total }
}

test('a bill that shrinks after its payment gives the rest back', async ({ page }) => {
  await login(page)
  const dialog = await checkOut(page, 'A5')
  const paid = await yuanDue(dialog)
  const { bill_id, total } = await cancelLine(page, 'A5')
  await payByPhone(page, dialog, 'paid')
  await expect(page.getByText(`已收到的扫码付款比应付金额多${total}元`)).toBeVisible()
  await press(page, '知道了')
  await press(dialogOf(page, 'A5'), '结账')
  await press(dialogOf(page, '添加预付款'), '重新保存')
  await expect(dialog.getByLabel('金额')).toContainText(`预付款:-退回${paid.toFixed(2)}元`)
  await press(dialog, '-退回')
  await page.getByText('现金', { exact: true }).last().click()
  await press(dialogOf(page, '退回预付款'), '确定')
  await expect(dialog.getByRole('button', { name: '-退回' })).toBeHidden()
  await settle(dialog)
  await expect(success(page)).toBeVisible()
  const { pay } = await ask(page, 'Tea/PrintBill_ById', { id: bill_id })
  expect(pay!.map(({ paytypename, paymoney }) => [paytypename, paymoney])).toEqual([
    ['微信', paid],
    ['现金', -total]
  ])
})

test('what is too much on a bill that was rounded off is told as it is given back', async ({ page }) => {
  await login(page)
  const dialog = await checkOut(page, '松风')
  await expect(due(dialog)).toHaveText('282.00元')
  await cancelLine(page, '松风')
  await payByPhone(page, dialog, 'paid')
  // of 330.60 that are left 100 were prepaid before
  await expect(page.getByText('已收到的扫码付款比应付金额多51.4元')).toBeVisible()
  await press(page, '知道了')
  await press(dialogOf(page, '松风'), '结账')
  await press(dialogOf(page, '添加预付款'), '重新保存')
  await press(dialog, '-退回')
  await expect(dialogOf(page, '退回预付款').getByRole('textbox').first()).toHaveValue('51.4')
})

test('nobody is charged for a bill that is settled, or that nobody knows of', async ({ page, shop, context }) => {
  await login(page)
  const dialog = await checkOut(page, 'A1')
  await shop.next('Tea/GetBillRoom', { drop: true })
  await dialog.getByRole('button', { name: '微信' }).click()
  const code = page.getByPlaceholder('请输入条形码')
  await code.fill('paid')
  await code.press('Enter')
  await expect(toast(page, '没有查到账单的状态，没有收款')).toBeVisible()

  const other = await context.newPage()
  await login(other, 'lead')
  const theirs = await checkOut(other, 'A1')
  // this desk is cut off while the other one settles the bill, and hears of it from nobody
  await page.route('**/api/Default/**', route => route.abort())
  await payBy(theirs, '现金', '150')
  await settle(theirs)
  await press(other, '没有付款，继续收款')
  await expect(success(other)).toBeVisible()
  await code.fill('paid')
  await page.keyboard.press('Enter')
  await expect(toast(page, '账单已经结账或转走，没有收款')).toBeVisible()
  expect(await shop.calls('Tea/ScanningMemeber')).toEqual([])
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
  await page.keyboard.type('281234567890123456')
  await page.keyboard.press('Enter')
  await expect(toast(page, '这里不能扫码')).toBeVisible()
  await expect(amount).toHaveValue('')
  await page.waitForTimeout(300)
  await page.keyboard.type('150', { delay: 90 })
  await expect(amount).toHaveValue('150')
  await page.waitForTimeout(300)
  await page.keyboard.type('281234567890123456')
  await page.keyboard.press('Enter')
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

test.describe('money that was taken and not saved', () => {
  test.beforeEach(async ({ page, shop }) => {
    await login(page)
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
  })
  const paidOn = async (page: Page, id: number) =>
    (await ask(page, 'Tea/PrintBill_ById', { id })).pay!.map(({ paytypename, paymoney }) => [paytypename, paymoney])
  const told = (page: Page) => held(page, '款已收到')

  test('another desk that charges once more is told first, and settles with its own', async ({
    page,
    shop,
    browser
  }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(told(page)).toBeVisible()
    await shop.next('Tea/SaveBill', { drop: true })
    await settle(dialogOf(page, '结账'))
    await expect(held(page, '账单可能已经保存')).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()

    const context = await browser.newContext()
    const other = await context.newPage()
    await login(other, 'lead')
    await (await checkOut(other, 'A1')).getByRole('button', { name: '微信' }).click()
    await expect(dialogOf(other, '提示')).toContainText('另一收银台正在结账')
    await expect(other.getByPlaceholder('请输入条形码')).toBeHidden()
    await press(other, '没有付款，继续收款')
    await scan(other, 'paid')
    await expect(success(other)).toBeVisible()
    await context.close()

    // 300 taken and 150 saved: that of this desk has to be given back
    await restart(page)
    await expect(told(page)).toContainText(/微信150元，流水号 LOG.*页面关闭时还没有确认保存/)
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(2)
  })

  test('another desk hears of it before it takes cash or merges the bill, until somebody has seen to it', async ({
    page,
    shop,
    browser
  }) => {
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(told(page)).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()
    await press(dialogOf(page, 'A1'), '关闭此对话框')

    const context = await browser.newContext()
    const other = await context.newPage()
    await comeToDesk(other, 'lead')
    const question = dialogOf(other, '提示')
    const theirs = await checkOut(other, 'A1')
    await payBy(theirs, '现金', '150')
    await settle(theirs)
    await expect(question).toContainText('另一收银台正在结账')
    await press(question, '取消')
    await restart(other)
    await card(other, 'A5').click()
    await press(other, '合并账单')
    await dialogOf(other, '合并账单').getByRole('checkbox', { name: 'A1' }).check()
    await press(dialogOf(other, '合并账单'), '确定')
    await expect(question).toContainText('A1正在另一收银台结账，客户可能已经付款')
    await press(question, '取消')
    expect(await shop.calls('Tea/mergebill')).toEqual([])
    expect(await shop.calls('Tea/deliverResumeTime')).toEqual([])

    await press(told(page), '关闭')
    await press(page, '已经处理，不再提醒')
    await expect.poll(() => shop.calls('Tea/deliverResumeTime')).toHaveLength(1)
    await restart(other)
    await payBy(await checkOut(other, 'A1'), '现金', '150')
    await settle(theirs)
    await expect(success(other)).toBeVisible()
    await context.close()
  })

  test('a checkout that was open when another window left it behind counts it, and charges nobody', async ({
    page,
    shop,
    context
  }) => {
    const pays = await checkOut(page, 'A1')
    const other = await context.newPage()
    await login(other, 'lead')
    const dialog = await checkOut(other, 'A1')
    await payByPhone(page, pays, 'paid')
    await expect(told(page)).toBeVisible()
    await page.close()
    await expect(async () => {
      await dialog.getByRole('button', { name: '微信' }).click({ timeout: 1000 })
      await press(other, '没有付款，继续收款')
      await expect(due(dialog)).toHaveText('0.00元', { timeout: 1000 })
    }).toPass()
    await settle(dialog)
    await expect(success(other)).toContainText('￥150')
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  test('of two bills that are merged, all of it counts', async ({ page, shop }) => {
    const rooms = await roomsOf(page)
    const [part, main] = ['A1', 'A5'].map(name => rooms.get(name)!)
    await shop.next('Tea/SaveBill', { body: { code: '1', result: { status: 0, msg: '服务器忙' } } })
    for (const [at, room] of ['A1', 'A5'].entries()) {
      await payByPhone(page, await checkOut(page, room), 'paid')
      await expect(told(page)).toHaveCount(at + 1)
      await restart(page)
      await expect(told(page)).toHaveCount(at + 1)
    }
    await ask(page, 'Tea/mergebill', { rooms: String(part!.roomid), destroomid: main!.roomid })
    const dialog = await checkOut(page, 'A5')
    // the activity holds for the main bill alone, and whoever may give discounts can waive the difference
    await expect(due(dialog)).toHaveText('4.00元')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill('4')
    await settle(dialog)
    await expect(success(page)).toContainText('￥198')
    expect(await paidOn(page, Number(main!.billid))).toEqual([['微信', 198]])
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(2)
  })

  test('the discount that it was taken with stands, whoever saves it, and what was due since can be waived', async ({
    page,
    shop
  }) => {
    const dialog = await checkOut(page, '松风')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill('60')
    const paid = await yuanDue(dialog)
    await payByPhone(page, dialog, 'paid')
    await expect(told(page)).toBeVisible()
    await login(page, 'cashier')
    await expect(told(page)).toContainText('这笔款由沈岚收取')
    await checkOut(page, '松风')
    await expect(due(dialog)).toHaveText('0.00元')
    await restart(page)
    await shop.clock(75)
    await checkOut(page, '松风')
    const more = await yuanDue(dialog)
    expect(more).toBeGreaterThan(30)
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill(String(60 + more))
    await expect(toast(page, '手动优惠金额超过了授权范围:30元')).toBeVisible()
    await expect(due(dialog)).toHaveText(`${more.toFixed(2)}元`)

    await login(page)
    await checkOut(page, '松风')
    await dialog.getByRole('textbox', { name: '手动优惠' }).fill(String(60 + more))
    await settle(dialog)
    await expect(success(page)).toContainText(`￥${paid}`)
    expect(await shop.calls('Tea/ScanningMemeber')).toHaveLength(1)
  })

  async function denyStorage(page: Page, isFull: boolean) {
    await page.addInitScript(isFull => {
      IDBFactory.prototype.open = () => {
        throw new DOMException('denied')
      }
      const setItem = Storage.prototype.setItem
      Storage.prototype.setItem = function (key, value) {
        if (isFull && this === localStorage) throw new DOMException('full', 'QuotaExceededError')
        setItem.call(this, key, value)
      }
    }, isFull)
    await restart(page)
  }

  for (const { where, isFull } of [
    { where: 'in the spare store where the database is denied', isFull: false },
    { where: 'nowhere, and the window warns and asks before it closes', isFull: true }
  ])
    test(`is kept ${where}`, async ({ page }) => {
      await denyStorage(page, isFull)
      const dialog = await checkOut(page, 'A1')
      await payByPhone(page, dialog, 'paid')
      await expect(held(page, '服务器忙')).toBeVisible()
      const leaves = page.evaluate(() => dispatchEvent(new Event('beforeunload', { cancelable: true })))
      expect(await leaves).toBe(!isFull)
      await expect(held(page, '收款记录存不到这台电脑上')).toHaveCount(isFull ? 1 : 0)
      if (!isFull) {
        await login(page, 'lead')
        await checkOut(page, 'A1')
      }
      await expect(due(dialog)).toHaveText('0.00元')
      await settle(dialog)
      await expect(success(page)).toContainText('￥150')
      await expect(held(page, /收款记录存不到|款已收到/)).toHaveCount(0)
    })

  test('a change of shop that would forget it asks about that, and once', async ({ page }) => {
    await denyStorage(page, true)
    await payByPhone(page, await checkOut(page, 'A1'), 'paid')
    await expect(held(page, '收款记录存不到这台电脑上')).toBeVisible()
    await press(dialogOf(page, '结账'), '关闭此对话框')
    await expect(dialogOf(page, '结账')).toBeHidden()
    await page.keyboard.press('Escape')
    const more: string[] = []
    page.on('dialog', box => {
      more.push(box.type())
      void box.accept()
    })
    const shop = page.getByRole('button', { name: '切换店铺' })
    const change = async (answer: string) => {
      await shop.click()
      await page.getByRole('menuitem', { name: '龙井店' }).click()
      await expect(dialogOf(page, '提示')).toContainText('收到的款还没有保存，切换后就不会再提醒')
      await press(page, answer)
    }
    await change('留在本店')
    await expect(told(page)).toBeVisible()
    await change('切换')
    await expect(shop).toHaveText('山岚茶舍·龙井店')
    expect(more).toEqual([])
  })
})
