/*
 * Fills in forms by keyboard alone and compares what reaches the server with what was typed. Each
 * entry of the table brings the page to a form and puts the focus where the typing starts; one
 * shared loop then plays the entry's keys and looks up the calls to its endpoint. Where the focus
 * stands when `open` is done decides where all later keys land. The cart has a test of its own,
 * because there it matters what is not sent.
 */
import type { Page } from '@playwright/test'
import type { Endpoints } from '../contract'
import { card, choose, dialog, expect, login, press, test, type Account } from './shop'

/** Key by key, at the speed of a hand: what comes faster is a scanner's. */
async function type(page: Page, keys: string) {
  // A word of digits is typed as text, any other is pressed as the name of one key: '500 Tab'
  // gives 5, 0, 0, Tab. A figure with a point or a minus sign would be taken for a key name and
  // fail.
  for (const key of keys.split(' '))
    if (/^\d+$/.test(key)) await page.keyboard.type(key, { delay: 60 })
    else await page.keyboard.press(key, { delay: 60 })
}

/**
 * `what` needs only the fields that matter, as it is matched in part; without `account` the login
 * falls back on its own default.
 */
interface Form {
  account?: Account
  open: (page: Page) => Promise<unknown>
  keys: string
  sends: keyof Endpoints
  what: object
}

const bill = (page: Page) => dialog(page, 'A1')
const tea = (page: Page) => bill(page).getByRole('row', { name: /明前龙井/ })

/** What is booked is what was typed: behind each figure comes the next one, then what books it, and no key for fingers. */
const forms: Record<string, Form> = {
  'a member is charged with what was typed, and given the other figure': {
    async open(page) {
      await page.goto('#/memberindex')
      await press(page.getByRole('row', { name: /13900001050/ }), '充值')
      // Keys go to whatever has the focus, so typing before the dialog has placed its cursor would
      // lose the first digits.
      await expect(page.getByPlaceholder('请输入现金')).toBeFocused()
    },
    keys: '500 Tab 50 Tab Tab Tab Tab Enter',
    sends: 'RechargeMoney/SaveRechargeMoney',
    what: { payLog: { CardName: '姚木兰', PayMoney: 500, SongMoney: 50 } }
  },
  'as many cups are cancelled as were typed': {
    account: 'cashier',
    async open(page) {
      await card(page, 'A1').click()
      await press(tea(page), '取消')
      await page.getByLabel('取消数量').click()
    },
    keys: '2 Tab 6666 Tab Enter',
    sends: 'Tea/delgoods',
    what: { qty: 2, password: '6666' }
  },
  'as many cups go to the other table as were typed': {
    async open(page) {
      await card(page, 'A1').click()
      await press(tea(page), '转台')
    },
    keys: '2 Tab Space Tab Enter',
    sends: 'Tea/deliverTranGoods',
    what: { qty: 2 }
  },
  'each of the ordered goods has its own quantity': {
    // The order of adding is the order of the Tabs: 3 belongs to 绿豆酥 (10) and 2 to 桂花糕 (9), and
    // the pattern wants them in that order within the one string.
    async open(page) {
      await card(page, 'A1').click()
      await press(bill(page), '增加消费')
      for (const goods of ['绿豆酥', '桂花糕']) await press(page, `添加${goods}`)
      await page.getByLabel('绿豆酥数量').click()
    },
    keys: '3 Tab 2 Tab Enter',
    sends: 'Tea/AddSelGoods',
    what: { str: expect.stringMatching(/"goods_id":10,"quantity":3,.*"goods_id":9,"quantity":2,/) }
  },
  'goods come in with their quantities and costs': {
    // Tab goes from quantity to cost and on to the next row: 5 × 12 = 60 and 6 × 30 = 180, so `q`
    // is 5 + 6 = 11 and `m` is 240.
    async open(page) {
      await page.goto('#/goodslist')
      await press(page, '商品入库')
      for (const goods of ['碧螺春', '武夷大红袍']) await press(page, `添加${goods}`)
      await page.getByLabel('碧螺春数量').click()
    },
    keys: '5 Tab 12 Tab 6 Tab 30 Tab Enter',
    sends: 'StockIn/StockOrder',
    what: { data: expect.stringMatching(/碧螺春,5,12,60,.*武夷大红袍,6,30,180,/), q: 11, m: 240 }
  },
  'of what was scanned, the goods go that were meant last': {
    // Goods are put on both lists, first 入库 and then 出库. Enter has to send the second one, with
    // its quantity of 2, although the first is still waiting.
    async open(page) {
      await page.goto('#/goodslist')
      await press(page, '扫码出入库')
      const scan = dialog(page, '扫码出入库')
      for (const [way, code] of [
        ['入库', '6900000000003'],
        ['出库', '6900000000002']
      ] as const) {
        await scan.getByText(way, { exact: true }).first().click()
        await scan.getByPlaceholder('商品条码或店内编号').fill(code)
        await page.keyboard.press('Enter')
        await press(scan, `加入${way}清单`)
      }
      await scan.getByLabel('安吉白茶数量').click()
    },
    keys: '2 Tab Enter',
    sends: 'StockAppropriation/AppropriationOrder',
    what: { q: 2, Remark: '扫码出库' }
  },
  'money is paid before the checkout': {
    async open(page) {
      await card(page, 'A1').click()
      await press(bill(page), '添加预付款')
      await dialog(page, '添加预付款').getByText('现金').click()
      await page.getByLabel('金额').click()
    },
    keys: '200 Tab Tab Enter',
    sends: 'Tea/AddPrePad',
    what: { payvalue: 200 }
  },
  'the clock stands still for as long as was typed': {
    // One hour and 30 minutes go out as a single figure in minutes: 1 × 60 + 30 = 90.
    async open(page) {
      await card(page, '松风').click()
      await press(dialog(page, '松风'), '暂停计时')
      await expect(page.getByRole('combobox', { name: '小时' })).toBeFocused()
    },
    keys: '1 Tab 30 Tab Enter',
    sends: 'Tea/deliverpauseTime',
    what: { resumeTime: 90 }
  },
  'guests change their table': {
    async open(page) {
      await card(page, 'A1').click()
      await press(bill(page), '更换桌台')
      await expect(page.getByRole('radio', { name: '临湖散座' })).toBeFocused()
    },
    keys: 'Space Tab Tab Space Tab Tab Enter',
    sends: 'Tea/Trans',
    what: { type: 0, Ischeck: 'true' }
  },
  'a shift hands over the cash that was counted': {
    async open(page) {
      await page.locator('header .user').click()
      await page.getByRole('menuitem', { name: '交班', exact: true }).click()
      await expect(page.getByLabel('上缴现金')).toBeFocused()
      await choose(page, '接班员工：', '陈茗')
      // Choosing the colleague took the focus away from the cash, so it has to be put back before
      // the keys start.
      await page.getByLabel('上缴现金').click()
    },
    keys: '1000 Tab 428 Tab Tab Tab Tab Enter',
    sends: 'Tea/UpJiaoBan',
    what: { ShangjiaoMoney: 1000, LiucunMoney: 428 }
  },
  'the last figure of the wages is followed by what saves them': {
    async open(page) {
      await page.goto('#/employeeExpensesbb')
      await press(page, '调整')
      await expect(page.locator('td input').first()).toBeFocused()
      await page.locator('td input').last().focus()
    },
    keys: '25 Tab Enter',
    sends: 'Salary/UpdateSalaryList',
    what: { _list: [{ Fine: 25 }] }
  }
}

// The recorded calls are compared as a whole array, and arrays match only at equal length: a form
// that Enter sends twice fails just like one that is never sent. Polling is needed because the
// request leaves some time after the last key.
for (const [name, { account, open, keys, sends, what }] of Object.entries(forms))
  test(`by keyboard alone, ${name}`, async ({ page, shop }) => {
    await login(page, account)
    await open(page)
    await type(page, keys)
    await expect.poll(() => shop.calls(sends)).toMatchObject([what])
  })

test('by keyboard alone, the last quantity in a cart takes nothing out of it', async ({ page, shop }) => {
  await login(page)
  await page.goto('#/shoppingcart')
  await page.getByLabel('手剥松子200g数量').click()
  // nothing is ticked yet, so that nothing can be bought behind it
  await type(page, '3 Tab Enter')
  await page.getByLabel('全选').first().click()
  await expect(page.getByRole('button', { name: '去结算' })).toBeVisible()
  // Read once and at the very end: a poll would be content with the empty list before a wrong
  // Enter had any effect.
  expect(await shop.calls('WareGwc/Delete_Gwc')).toEqual([])
})
