/*
 * Checks what becomes of an order whose answer is late or lost, so that nothing is booked twice,
 * dropped or credited to the wrong desk or customer. `holdAnswer` lets the server finish while the
 * page goes on waiting, and the page's clock is moved past its patience. A second login in its own
 * browser context then undoes the same thing or does it too. The tables `roads`, `twice` and
 * `lists` hold the steps for different kinds of order, and the loops below them make one test of
 * each entry. Counts from `shop.calls` show whether the page sent its order again.
 */
import type { Browser, Page } from '@playwright/test'
import type { Ask, Endpoints, KeptGoods } from '../contract'
import { held, scan } from './bills'
import { roomsOf } from './desk'
import { ask, card, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/** The server does it at once, and this desk hears of it when the answer is let go. */
async function holdAnswer(page: Page, path: keyof Endpoints) {
  // Both functions are placeholders until the promises are made; a promise runs its callback at
  // once, so the real ones are in place before the function returns.
  let letGo = () => {}
  const isFree = new Promise<void>(resolve => (letGo = resolve))
  let isDone = () => {}
  const done = new Promise<void>(resolve => (isDone = resolve))
  // Holds back the first request alone. Later ones to the same path pass through, which a test
  // needs when it sends the order again.
  let isHeld = false
  await page.route(`**/api/${path}`, async route => {
    if (isHeld) return route.fallback()
    // Set before the first wait, so that a second request arriving meanwhile is not held too.
    isHeld = true
    const response = await route.fetch()
    isDone()
    // `done` has been settled by now, so a test can rely on the order being processed while the
    // page still knows nothing. The real answer is passed on once `letGo` is called.
    await isFree
    await route.fulfill({ response })
  })
  return { done, letGo }
}

/** Another person at another desk. */
async function secondDesk(browser: Browser, baseURL?: string) {
  // A context has its own session storage, so this login leaves that of the first desk alone.
  const context = await browser.newContext({ baseURL })
  const page = await context.newPage()
  await login(page, 'lead')
  return page
}

/**
 * `go` starts with the table already open on the page, and `undo` has to bring back a state in
 * which `go` can be done again, because the test runs it twice.
 */
interface Road {
  /** A table in use, where none is named. */
  room?: string
  path: keyof Endpoints
  /** Up to the press that sends it. */
  go: (page: Page) => Promise<unknown>
  /** What another desk does about it. */
  undo: (desk: Page, bill: { id: number; roomid: number }) => Promise<unknown>
}

const roads: Record<string, Road> = {
  开单: {
    room: '菊圃',
    path: 'Tea/deliverNewBill',
    async go(page) {
      await press(page, '开单')
      await press(page, '新增开单')
    },
    async undo(desk, { roomid }) {
      // The bill is looked up by its table: the `id` handed in was read before the opening and
      // cannot be that of the new bill.
      const { bill: [opened] = [] } = await ask(desk, 'Tea/GetRoomBill', { roomids: roomid })
      await ask(desk, 'Tea/CloseRoom', { id: opened!.Id, roomid, password: '5151' })
    }
  },
  结账: {
    path: 'Tea/SaveBill',
    async go(page) {
      await press(dialog(page, 'A1').first(), '结账')
      const pay = dialog(page, '结账')
      await pay.getByRole('button', { name: '现金' }).click()
      await pay.getByLabel('付款').getByRole('textbox').fill('150')
      await press(pay, '结账')
    },
    undo: (desk, { id, roomid }) =>
      ask(desk, 'BillReport/FJZ', { billid: id, usetime: 0, authpass: '6666', roomid, memo: '' })
  },
  点单: {
    path: 'Tea/AddSelGoods',
    async go(page) {
      await press(page, '增加消费')
      await press(dialog(page, '添加消费'), '添加碧螺春')
      await press(page, '点单完成')
    },
    async undo(desk, { id, roomid }) {
      const { detail = [] } = await ask(desk, 'Tea/GetRoomBill', { roomids: roomid })
      // The table may have had this tea before, so the last matching line is taken as the one just
      // added.
      const line = detail.filter(({ GoodsName }) => GoodsName === '碧螺春').at(-1)!
      await ask(desk, 'Tea/delgoods', { password: '5151', qty: 1, id: line.id, bill_id: id, roomid })
    }
  },
  预付款: {
    path: 'Tea/AddPrePad',
    async go(page) {
      await press(page, '添加预付款')
      const form = dialog(page, '添加预付款')
      await form.getByText('现金', { exact: true }).click()
      await form.getByLabel('金额').fill('100')
      await press(form, '确定')
    },
    // Undone through the same endpoint with `dire: -1`. This request counts in `shop.calls` as
    // well, so the test must take its count after the undoing.
    undo: (desk, { id }) => ask(desk, 'Tea/AddPrePad', { orderid: id, paytype: '0', payvalue: 100, memo: '', dire: -1 })
  },
  暂停计时: {
    path: 'Tea/deliverpauseTime',
    async go(page) {
      await press(page, '暂停计时')
      await press(dialog(page, '暂停计时'), '确定')
    },
    undo: (desk, { id, roomid }) => ask(desk, 'Tea/deliverResumeTime', { id, state: 1, roomid })
  }
}

for (const [name, { room = 'A1', path, go, undo }] of Object.entries(roads))
  test(`${name}: what was found late and undone at another desk is sent again, without a question`, async ({
    page,
    browser,
    baseURL,
    shop
  }) => {
    // Installed before the page loads, so that the waiting time for an answer can be run through
    // at once.
    await page.clock.install()
    await login(page)
    // Read before anything is sent, since `undo` needs the number of the bill as it was at the
    // start.
    const { billid, roomid } = (await roomsOf(page)).get(room)!
    const { done, letGo } = await holdAnswer(page, path)
    await card(page, room).click()
    await go(page)
    await done
    // Twenty seconds exceed what the page waits for an answer. When the answer is let go it comes
    // late, and a notice naming table and order has to tell of it.
    await page.clock.runFor(20_000)
    letGo()
    await expect(toast(page, new RegExp(`^${room}.*${name}.*：`)).last()).toBeVisible()

    const desk = await secondDesk(browser, baseURL)
    await undo(desk, { id: Number(billid), roomid })
    // Counted after `undo` and before the second `go`, so that exactly one further request is the
    // page's own.
    const { length } = await shop.calls(path)
    // its messages go, and what is still open of the table
    await page.clock.runFor(5000)
    await page.keyboard.press('Escape')
    await page.keyboard.press('Escape')
    // the board has heard of what the other desk did
    await expect(card(page, room).getByText('空闲')).toHaveCount(name === '开单' ? 1 : 0)
    await card(page, room).click()
    await go(page)
    // A question to the user would stop the steps of `go` before anything is sent. One more
    // request therefore proves that the page no longer takes the order for a repeat.
    await expect.poll(() => shop.calls(path)).toHaveLength(length + 1)
  })

test('a late answer tells of nothing that another desk has undone by then', async ({ page, browser, baseURL }) => {
  const { path, go, undo } = roads.预付款!
  await page.clock.install()
  await login(page)
  const { billid, roomid } = (await roomsOf(page)).get('A1')!
  const { done, letGo } = await holdAnswer(page, path)
  await card(page, 'A1').click()
  await go(page)
  await done
  // The prepayment is taken back before its answer arrives. The page must not report success from
  // that answer, but has to compare it with the records.
  await undo(await secondDesk(browser, baseURL), { id: Number(billid), roomid })
  await page.clock.runFor(20_000)
  letGo()
  await press(page, '消息 1')
  await expect(page.getByText('A1预付款100元：已经保存过，但现在记录中没有')).toBeVisible()
  await expect(toast(page, '预付成功')).toBeHidden()
})

/**
 * Returns the row as a locator, so callers can press its buttons or click a cell in it.
 */
async function findMember(page: Page) {
  await page.goto('#/memberindex')
  await page.getByPlaceholder('会员名/手机号/卡号').fill('王清和')
  await press(page, '查询')
  return page.getByRole('row', { name: '王清和' })
}

/** From a card's detail: a button beside one of its sums, and the approval password. */
async function approve(page: Page, label: string, button: string) {
  await (await findMember(page)).getByText('13900000001').click()
  // Narrowed to the line with the label, because a button of the same name could stand beside
  // another sum.
  const line = dialog(page, '会员详细信息').locator('dl > div', { hasText: label })
  await line.getByRole('button', { name: button }).click()
  await dialog(page, '授权密码验证').getByLabel('授权密码').fill('6666')
  await press(dialog(page, '授权密码验证'), '确定')
}

/**
 * The steps in `roads` presume an open table; this adds the click on A1, so they can start from
 * the board like the other entries of `twice`.
 */
const onRoom = (go: Road['go']) => async (page: Page) => {
  await card(page, 'A1').click()
  await go(page)
}

/** What two desks may do at the same moment, to the same bill, card or customer. */
const twice: [name: string, path: keyof Endpoints, go: Road['go']][] = [
  ['点单', 'Tea/AddSelGoods', onRoom(roads.点单!.go)],
  ['预付款', 'Tea/AddPrePad', onRoom(roads.预付款!.go)],
  [
    '充值',
    'RechargeMoney/SaveRechargeMoney',
    async page => {
      await press(await findMember(page), '充值')
      await dialog(page, '会员充值').getByLabel('请输入现金').fill('100')
      await press(dialog(page, '会员充值'), '确定')
    }
  ],
  [
    '赠送',
    'BusinessAdjust/SendCoupForMember',
    async page => {
      await press(await findMember(page), '更多')
      await page.getByRole('menuitem', { name: '赠送卡券', exact: true }).click()
      await choose(dialog(page, '赠送卡券'), '优惠券', '生日茶点券')
      await press(dialog(page, '赠送卡券'), '确定')
    }
  ],
  [
    '寄存',
    'deposit/savedepositorder',
    async page => {
      await press(page, '寄存管理')
      await press(page, '+新增寄存')
      const form = dialog(page, '新增寄存')
      // Typing the name is not enough: the member is picked from the suggestions, which ties the
      // goods to his card.
      await form.getByLabel('寄存人姓名').fill('王清和')
      await page.getByRole('option', { name: '王清和' }).click()
      await form.getByLabel('商品名称：').fill('竹茶则')
      await form.getByLabel('单位：').fill('个')
      await form.getByLabel('寄存数量：').fill('1')
      await press(form, '添加到已选')
      await press(form, '确认寄存')
    }
  ],
  [
    '退款',
    'Member/submitbackmoney',
    async page => {
      // The approval comes first; the form for the amount opens after the password is accepted.
      // `积分` below goes the same way.
      await approve(page, '会员余额', '退款')
      await dialog(page, '会员余额退款').getByLabel('退款金额：').fill('60')
      await press(page, '确定退款')
    }
  ],
  [
    '积分',
    'BusinessAdjust/UpdateMemPoint',
    async page => {
      await approve(page, '会员积分', '赠送')
      await dialog(page, '手动赠送积分').getByLabel('赠送积分：').fill('5')
      await press(dialog(page, '手动赠送积分'), '确定')
    }
  ],
  [
    '兑换',
    'BusinessAdjust/Yuejfdh',
    async page => {
      await press(await findMember(page), '更多')
      await page.getByRole('menuitem', { name: '积分兑换', exact: true }).click()
      await press(page, '兑换余额')
      await dialog(page, '兑换余额').getByLabel('使用').fill('250')
      await press(dialog(page, '兑换余额'), '确定')
    }
  ],
  [
    '领取',
    'deposit/deliverreceive',
    async page => {
      await page.goto('#/deposit2')
      await press(page.getByRole('row', { name: '陈年普洱饼' }), '取货')
      await dialog(page, '取货').getByLabel('领取数量：').fill('1')
      await press(page, '确认领取')
    }
  ]
]
for (const [name, path, go] of twice)
  test(`${name}: what another desk has done is not taken for one’s own`, async ({ page, browser, baseURL }) => {
    await login(page)
    const desk = await secondDesk(browser, baseURL)
    // The session key is read from the second desk's page, because a request sent outside the
    // page's own code needs the header set by hand.
    const token = await desk.evaluate(() => sessionStorage.getItem('SessionKey'))
    // Replaces the page's request by an equal one from the other desk. The pattern also finds
    // names inside JSON kept in a string, so `\"opuser\":12` becomes `\"opuser\":13`. With two
    // groups, `$1$213` means group 1, group 2 and then 13.
    await page.route(`**/api/${path}`, async route => {
      // the same, by the other order taker
      const data = route
        .request()
        .postData()!
        .replace(/(opuser|createuer|createuser|StaffID|staffid)(\\*":)12/g, '$1$213')
      const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
      // Both forms of success are accepted. Were the other desk's order refused, there would be
      // nothing to mistake for one's own and the test would prove nothing.
      expect(await (await desk.request.post(`api/${path}`, { data, headers })).text()).toMatch(/^1$|"code":"1"/)
      // The page's order did not reach the server, though one just like it is on record. The
      // notice has to leave open whether it was saved.
      await route.abort()
    })
    await go(page)
    await expect(toast(page, new RegExp(`${name}.*：没有收到服务器的回复，可能(已经|还在)保存`))).toBeVisible()
  })

test('the next customer’s goods are a sale of their own, whatever they cost', async ({ page, shop }) => {
  await login(page)
  // Arranged for the first sale; the second one is answered as usual.
  await loseAnswer(page, 'Tea/deliverNewSaleBill')
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  const pay = dialog(page, '消费结账')
  async function sell() {
    await press(picker, '添加绿豆酥')
    await press(picker, '点单完成')
    await pay.getByLabel('请输入现金').fill('16')
    await press(pay, '结账')
  }
  await sell()
  await expect(toast(page, '商品销售16元：没有收到服务器的回复，可能已经保存')).toBeVisible()
  await press(pay, '关闭此对话框')
  await press(dialog(page, '提示'), '确定')
  await press(picker, '移除')
  await sell()
  // The same goods for the same 16 look like a repeat, so the page asks. The answer says that the
  // first sale is saved and this one goes on, which makes two requests.
  await press(dialog(page, '提示'), '已经保存，继续本单')
  await expect(page.getByRole('dialog', { name: '结账成功' })).toContainText('￥16')
  expect(await shop.calls('Tea/deliverNewSaleBill')).toHaveLength(2)
})

test('money that is not saved yet pays for what the same customer takes instead, and for nobody else', async ({
  page,
  shop
}) => {
  await login(page)
  await press(page, '商品销售')
  const picker = dialog(page, '商品销售')
  const pay = dialog(page, '消费结账')
  await press(picker, '添加绿豆酥')
  await press(picker, '点单完成')
  // The phone payment goes through but the sale is turned down, so 16 have been received with no
  // bill to show for them.
  await shop.next('Tea/deliverNewSaleBill', { body: { code: '0', result: '库存不足' } })
  await press(pay, '微信')
  await scan(page, 'paid-1')
  await expect(held(page, '款已收到，账单还没有保存')).toBeVisible()
  const taken = pay.getByText('已收到扫码付款，请结账，不要重复收款')
  // The basket is filled anew on both rounds and the page asks whose it is. The money counts for
  // the same customer, and the next round shows that it is not offered to another.
  for (const [customer, isTaken] of [
    ['还是这位顾客', true],
    ['是另一位顾客', false]
  ] as const) {
    await press(pay, '关闭此对话框')
    await press(picker, '移除')
    await press(picker, '添加绿豆酥')
    await press(picker, '点单完成')
    await press(dialog(page, '提示'), customer)
    // The form has to be there first, otherwise the missing line of the second round would be
    // found missing merely because nothing had opened.
    await expect(pay.getByLabel('付款')).toBeVisible()
    await expect(taken).toBeVisible({ visible: isTaken })
  }
})

test('another customer’s kept order is not this one’s', async ({ page, browser, baseURL }) => {
  await login(page)
  await page.goto('#/retail')
  await page
    .getByLabel('商品', { exact: true })
    .getByRole('button', { name: /^绿豆酥/ })
    .click()
  const desk = await secondDesk(browser, baseURL)
  await page.route('**/api/Tea/AddSelGoods3', async route => {
    // The goods travel as JSON inside a string, so they are unpacked, given to staff 13 and packed
    // again. Goods and sum stay the same, and the person is the one thing that tells the orders
    // apart.
    const { str, catetype } = route.request().postDataJSON() as Ask<'Tea/AddSelGoods3'>
    const goods = (JSON.parse(str) as KeptGoods[]).map(line => ({ ...line, opuser: 13 }))
    await ask(desk, 'Tea/AddSelGoods3', { str: JSON.stringify(goods), catetype })
    await route.abort()
  })
  await press(page, '存单')
  await expect(toast(page, '存单16元：没有收到服务器的回复，可能还在保存')).toBeVisible()
  // The goods have to stay in the basket, since the kept order on the server belongs to the other
  // desk.
  await expect(page.getByLabel('已选商品').getByLabel('绿豆酥数量')).toHaveValue('1')
})

test('goods that were kept late leave the basket, though a line was pressed since; until then nobody is paid for them', async ({
  page,
  shop
}) => {
  await login(page)
  await page.goto('#/retail')
  await page
    .getByLabel('商品', { exact: true })
    .getByRole('button', { name: /^绿豆酥/ })
    .click()
  const basket = page.getByLabel('已选商品')
  await page.clock.install()
  // Set up before `存单` is pressed, or the answer would get through and empty the basket straight
  // away.
  const { done, letGo } = await holdAnswer(page, 'Tea/AddSelGoods3')
  // nor does the list of orders tell
  await page.route('**/api/BiLLReport/inithistroyData', route => route.abort())
  await press(page, '存单')
  await done
  await page.clock.runFor(20_000)
  await expect(toast(page, '存单16元：没有收到服务器的回复')).toBeVisible()
  await basket.getByRole('cell', { name: '绿豆酥', exact: true }).click()
  await basket.getByLabel('选择绿豆酥').check({ force: true })
  // It is still unknown whether the goods were kept, so paying for them now could book them twice.
  // The page must warn, and after `取消` it stays on the retail page.
  await press(page, '去结账')
  await expect(dialog(page, '提示')).toContainText('“存单16元”没有收到回复')
  await press(page, '取消')
  await expect(page).toHaveURL(/#\/retail$/)
  letGo()
  await expect(basket.getByLabel('绿豆酥数量')).toHaveCount(0)
  // The late answer alone clears the basket; the order is not sent a second time for it.
  expect(await shop.calls('Tea/AddSelGoods3')).toHaveLength(1)
})

/**
 * `go` and `back` share this shape. `back` is needed where sending leads away from the list, as
 * with `Tea/SaveBill3`, whose payment is made on a page of its own.
 */
type Way = (page: Page) => Promise<unknown>
/** How "绿豆酥" is sold or booked, up to the press that sends it, and the way back to its list. */
const lists: [path: keyof Endpoints, go: Way, back?: Way][] = [
  [
    'Tea/deliverNewSaleBill',
    async page => {
      await press(page, '商品销售')
      await press(dialog(page, '商品销售'), '添加绿豆酥')
      await press(dialog(page, '商品销售'), '点单完成')
      await dialog(page, '消费结账').getByLabel('请输入现金').fill('16')
      await press(dialog(page, '消费结账'), '结账')
    }
  ],
  [
    'Tea/SaveBill3',
    async page => {
      await page.goto('#/retail')
      const goods = page.getByLabel('商品', { exact: true })
      await goods.getByRole('button', { name: /^绿豆酥/ }).click()
      await press(page, '去结账')
      await page.getByLabel('请输入现金').fill('16')
      await press(page, '结账')
    },
    page => press(page, '返回')
  ],
  [
    'StockIn/StockOrder',
    async page => {
      await page.goto('#/goodslist')
      await press(page, '商品入库')
      await press(dialog(page, '商品入库'), '添加绿豆酥')
      await press(dialog(page, '商品入库'), '确认入库')
    }
  ]
]
for (const [path, go, back] of lists)
  test(`goods leave their list when ${path} is answered late`, async ({ page }) => {
    await login(page)
    // The clock is installed after the login here; what matters is that it is there before the
    // order is sent and its waiting time begins.
    await page.clock.install()
    const { done, letGo } = await holdAnswer(page, path)
    await go(page)
    await done
    await page.clock.runFor(20_000)
    await expect(toast(page, '没有收到服务器的回复')).toBeVisible()
    await back?.(page)
    // The goods must be seen in the list before the answer is let go, otherwise their absence
    // afterwards would say nothing.
    const line = page.getByLabel('绿豆酥数量')
    await expect(line).toBeVisible()
    letGo()
    await expect(line).toHaveCount(0)
  })

test('an expense that was corrected while its answer was missing is written down once', async ({ page, shop }) => {
  await login(page)
  await press(page, '记账本')
  await press(page, '-新增支出')
  const entry = dialog(page, '新增支出')
  await entry.getByLabel('支出金额：').fill('300')
  await choose(entry, '选择类型：', '房租')
  await page.clock.install()
  // Holds the first expense of 300: the server has it while the page reports no answer.
  const { done, letGo } = await holdAnswer(page, 'Cashbook/AddCashbook')
  await press(entry, '保存')
  await done
  await page.clock.runFor(20_000)
  await expect(toast(page, '房租支出300元：没有收到服务器的回复')).toBeVisible()

  await entry.getByLabel('支出金额：').fill('400')
  await press(entry, '保存')
  const question = dialog(page, '提示')
  await expect(question).toContainText('提交的“房租支出300元”已经保存。“房租支出400元”是另一笔吗？')
  // Taken as a correction of the first expense: 400 is not sent, the notice points to the book,
  // and the form stays open with its entry.
  await press(question, '已经保存')
  await expect(toast(page, '“房租支出300元”已经保存，需要更正请在“记账本”中修改')).toBeVisible()
  await expect(entry).toBeVisible()
  letGo()
  // The same entry is saved again and now declared a separate expense, so it is sent.
  await press(entry, '保存')
  await press(question, '这是另一笔')
  await expect(entry).toBeHidden()
  // Two requests in this order, 300 and then 400. A third would fail the check too, because the
  // lengths of the arrays have to agree.
  expect(await shop.calls('Cashbook/AddCashbook')).toMatchObject([{ model: { Money: 300 } }, { model: { Money: 400 } }])
})
