/*
 * Settles bills with the keyboard alone and checks where the focus goes and what is sent. One
 * table describes three places to pay: how to open them, the search field, the sum due for the
 * member and the endpoint that saves. The tests hold back the answer of the member search so that
 * typing overtakes it, then release it and look at the fields, the focus and the calls that the
 * shop has received.
 */
import type { Page } from '@playwright/test'
import type { Ask, Endpoints, PaymentEntry } from '../contract'
import { checkOut } from './checkout'
import { dialog, expect, login, meetNext, press, test } from './shop'

/** The next stop by Tab. The number pad is for fingers. */
async function tab(page: Page) {
  // Tab is pressed at least once and then again for as long as the focus rests inside the pad, so
  // the caller lands on the first stop outside it.
  do await page.keyboard.press('Tab')
  while (await page.evaluate(() => document.activeElement?.closest('.pad') !== null))
}
const type = (page: Page, text: string) => page.keyboard.type(text, { delay: 60 })
const pay = (page: Page) => page.getByLabel('付款', { exact: true })
const focused = (page: Page) => page.locator(':focus')

/** Where a member pays, and what is due there with that member's discount. */
const places = {
  'at a table': {
    open: (page: Page) => checkOut(page, 'A1'),
    search: '请输入会员手机号',
    sum: '136',
    save: 'Tea/SaveBill',
    behind: ['免单', '打印账单', '预打印账单', '抹零']
  },
  'in a sale of goods': {
    async open(page: Page) {
      await press(page, '商品销售')
      await press(dialog(page, '商品销售'), '添加武夷大红袍')
      await press(page, '点单完成')
    },
    search: '请输入会员手机号',
    sum: '79',
    save: 'Tea/deliverNewSaleBill'
  },
  'at the counter': {
    async open(page: Page) {
      await page.goto('#/retail')
      await page.getByLabel('商品', { exact: true }).getByRole('button', { name: '武夷大红袍' }).click()
      await press(page, '去结账')
    },
    search: '姓名、手机或卡号',
    sum: '79.2',
    save: 'Tea/SaveBill3',
    behind: ['免单', '打印账单', '扫码付款', '返回']
  }
} satisfies Record<string, { save: keyof Endpoints; [more: string]: unknown }>

for (const [place, { open, search, sum, save }] of Object.entries(places))
  test(`by keyboard alone, ${place}: the member, the money, Tab and Enter settle it`, async ({ page, shop }) => {
    await login(page)
    await open(page)
    await expect(pay(page)).toBeVisible()
    // he is still being looked up when everything is typed
    let answer = () => {}
    // The request waits here until answer is called, and falls back to the usual handling after
    // that. The money and the Enter are therefore typed before the page can know the member.
    await meetNext(page, 'Member/GetSearchMemList', async route => {
      await new Promise<void>(resolve => (answer = resolve))
      await route.fallback()
    })
    await page.getByPlaceholder(search).click()
    await type(page, '13900000001')
    await tab(page)
    await type(page, sum)
    await tab(page)
    await page.keyboard.press('Enter')
    answer()
    await expect.poll(() => shop.calls(save)).toHaveLength(1)
    const [sent] = (await shop.calls(save)) as Ask<'Tea/SaveBill'>[]
    expect(sent).toMatchObject({ memid: 1, CardName: expect.stringContaining('王清和') })
    // The payments travel as JSON text inside the call. Matching an array also compares its
    // length, so exactly one payment may be sent; at the counter the typed 79.2 must arrive as the
    // number 79.2.
    expect(JSON.parse(sent!.paytypes) as PaymentEntry[]).toMatchObject([
      { paytype: 0, payValue: +sum, realValue: +sum }
    ])
  })

test('what is typed behind the Enter of the member is money, and without a member the cursor comes back', async ({
  page
}) => {
  await login(page)
  const { open, search: name } = places['at a table']
  await open(page)
  const [search, cash] = [page.getByPlaceholder(name), page.getByPlaceholder('请输入现金')]
  let answer = () => {}
  let answered = Promise.resolve()
  // Each call puts a new pending promise in place and hands its resolver to answer. It has to come
  // before the typing that starts a search, as a request waits for the promise that is current
  // when it arrives.
  const hold = () => (answered = new Promise(resolve => (answer = resolve)))
  await page.route('**/api/Member/GetSearchMemList', async route => {
    await answered
    await route.continue()
  })
  void hold()
  await search.click()
  await type(page, '1390000')
  await page.keyboard.press('Enter')
  // The cursor has moved on to the money before the answer is let through, so the next step shows
  // that the answer itself brings it back.
  await expect(cash).toBeFocused()
  answer()
  await expect(search).toBeFocused()
  await expect(page.getByRole('option').first()).toBeVisible()
  await search.fill('')
  void hold()
  await type(page, '13900000001')
  await page.keyboard.press('Enter')
  // These digits are typed while the member is still unknown and the 6 after he is found. A value
  // of 136 shows that his arrival neither cleared the field nor moved the cursor.
  await type(page, '13')
  answer()
  await expect(page.getByLabel('会员', { exact: true })).toContainText('王清和')
  await type(page, '6')
  await expect(cash).toHaveValue('136')
})

for (const place of ['at a table', 'at the counter'] as const)
  test(`by keyboard alone, ${place}: what would undo the payment comes behind it, and by no Enter`, async ({
    page,
    shop
  }) => {
    const { open, behind, save } = places[place]
    await login(page)
    await open(page)
    const cash = page.getByPlaceholder('请输入现金')
    await expect(cash).toBeFocused()
    // while money is missing, the first tick takes the place of what settles
    await type(page, '10')
    // With only 10 entered the bill cannot be settled yet, so Tab leads straight to 免单, and Enter
    // must not tick it.
    await tab(page)
    await expect(focused(page)).toHaveAccessibleName('免单')
    await page.keyboard.press('Enter')
    await expect(focused(page)).not.toBeChecked()
    await cash.click()
    await type(page, '500')
    // Now that 500 covers the sum, 结账 comes first and the stops that could undo the payment follow
    // in the listed order.
    for (const name of ['结账', ...behind]) {
      await tab(page)
      await expect(focused(page)).toHaveAccessibleName(name)
    }
    if (place === 'at a table') {
      // At a table the last stop is 抹零, a tick that may be on or off already, so its state is read
      // first and must be the same after Enter.
      const wasOn = await focused(page).isChecked()
      await page.keyboard.press('Enter')
      await expect(focused(page)).toBeChecked({ checked: wasOn })
      await expect(page.getByRole('dialog', { name: '提示' })).toBeHidden()
    }
    // The field holds 500 and not 10500: the second amount has replaced the first.
    await expect(cash).toHaveValue('500')
    expect(await shop.calls(save)).toEqual([])
  })
