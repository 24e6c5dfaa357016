/*
 * Checks that a right taken away on its own hides exactly the buttons listed for it. A table pairs
 * an address and a way to open something with the button texts that must vanish for each right.
 * The test logs in once, reads the button texts of a place with all rights, then reads them again
 * after each single right has been cleared in session storage. The ways to open return the element
 * whose buttons count, and do so only once a sign of its content is visible.
 */
import type { Locator, Page } from '@playwright/test'
import { placeOf, type PermissionTree, type Right } from '../contract'
import { card, dialog, expect, login, press, test } from './shop'

const row = (page: Page, text: string | RegExp = '') =>
  page.locator('.el-table__body tr').filter({ visible: true, hasText: text }).first()

/** What lies on a page, or on its dialog, once it is there. */
const over = async (place: Locator, sign: Locator) => {
  // This check retries, while the texts of the buttons are later read once without waiting.
  // Without it a page that is still loading would seem to lack buttons.
  await expect(sign).toBeVisible()
  return place
}
const list = (page: Page) => over(page.getByRole('main'), row(page))
const wallet = (page: Page) => over(page.getByRole('main'), page.getByRole('button', { name: '充值' }))

async function room(page: Page) {
  await card(page, 'A1').click()
  return over(dialog(page, 'A1'), dialog(page, 'A1').locator('.due'))
}

async function checkout(page: Page) {
  await press(await room(page), '结账')
  const sheet = dialog(page, '结账')
  return over(sheet, sheet.getByText('抹零', { exact: true }))
}

/** Two cups of tea, paid in cash. */
async function closedBill(page: Page) {
  await row(page, 'A6').getByRole('button').first().click()
  await press(dialog(page, 'A6'), '展开 +')
  return dialog(page, 'A6')
}

async function hungBill(page: Page) {
  await row(page).getByRole('button').first().click()
  return over(page.getByRole('dialog'), page.getByRole('dialog').getByText('实收金额：'))
}

async function menuOfMember(page: Page) {
  await press(row(page), '更多')
  // The menu is looked up on the whole page and not within the row, and menus that are in the
  // document but not displayed are left out.
  const menu = page.getByRole('menu').filter({ visible: true })
  return over(menu, menu)
}

async function member(page: Page) {
  await row(page).getByRole('cell').nth(1).click()
  const detail = dialog(page, '会员详细信息')
  return over(detail, detail)
}

/** What is opened from an address, and what is missing there without a single right. */
const places: [
  what: string,
  address: string,
  open: (page: Page) => Promise<Locator>,
  missing: Partial<Record<Right, string[]>>
][] = [
  [
    'an open table',
    '/index3',
    room,
    {
      '结账/结账': ['预结账', '结账'],
      暂停计时: ['暂停计时', '扫码点单'],
      修改消费单: ['设置自动预结账', '修改'],
      '添加/退回预付款': ['添加预付款'],
      商品转台: ['转台'],
      取消商品: ['取消'],
      领取寄存: ['领取寄存']
    }
  ],
  ['a checkout', '/index3', checkout, { 免单: ['免单'], 手动优惠: ['手动优惠'] }],
  ['a closed bill', '/billreportphasebill', closedBill, { 反结账: ['反结账'], 商品退货: ['退货'] }],
  ['the list of hung bills', '/gdreport', list, { 销账: ['销账'] }],
  ['a hung bill', '/gdreport', hungBill, { 销账: ['销账'] }],
  ['the list of members', '/memberindex', list, { 会员充值: ['充值'], 会员导出: ['导出'] }],
  [
    'the menu of a member',
    '/memberindex',
    menuOfMember,
    { 赠送卡券: ['赠送卡券'], 积分兑换: ['积分兑换'], '会员停用/启用': ['停用/启用'], 删除会员: ['删除'] }
  ],
  ['a member', '/memberindex', member, { 扣除余额: ['退款'], '赠送/扣除积分': ['赠送', '扣除'] }],
  ['the list of recharges', '/balancerecharge', list, { 取消充值: ['取消'] }],
  ['the cash book', '/cashbook', list, { 新增支出: ['-新增支出'], 修改记账本: ['修改'], 删除记账本: ['删除'] }],
  ['the wallet', '/accountdetail', wallet, { 钱包提现: ['提现'] }],
  ['the list of deposits', '/deposit2', list, { 查看寄存记录: ['取货', '删除'] }],
  ['the list of pickups', '/deposit5', list, { 取消领取寄存商品: ['取消'] }],
  ['the list of goods', '/goodslist', list, { 商品入库: ['商品入库'], 商品出库: ['商品出库'], 商品导出: ['批量导出'] }],
  ['the older list of goods', '/activity', list, { 商品入库: ['商品入库'], 商品出库: ['商品出库'] }],
  ['the older list of coupons', '/couponindex', list, { 添加优惠券: ['+添加优惠券'] }],
  ['the list of coupons', '/couponList', list, { 添加优惠券: ['+添加优惠券'] }],
  ['the list of given coupons', '/couponListmx', list, { 撤销优惠券: ['撤销'] }],
  ['the list of activities', '/regActivity', list, { 新增活动: ['+新增活动'] }]
]

test('whoever lacks a single right misses the buttons that go with it, and no others', async ({ page }) => {
  test.slow()
  await login(page)
  // The untouched rights stay here as text. Every call of takeAway parses a fresh copy, so the
  // rights cleared before are back and only one is missing at a time.
  const all = await page.evaluate(() => sessionStorage.LOGIN_USER_BUTTON_AUTH as string)
  async function takeAway(right?: Right) {
    const tree = JSON.parse(all) as PermissionTree
    if (right) {
      // The place is three indexes joined by colons, counted from zero. With 0:2:1 the second
      // permission in the third group of the first category is cleared.
      const [category, group, single] = placeOf(right).split(':').map(Number)
      tree[category!]!.ChildPermissionCategoryList[group!]!.PermissionList[single!]!.IsSelected = false
    }
    await page.evaluate(text => (sessionStorage.LOGIN_USER_BUTTON_AUTH = text), JSON.stringify(tree))
  }

  for (const [what, address, open, missing] of places) {
    async function shown() {
      // rights are asked for when something opens
      await page.goto('#/nofind')
      // Seeing this text proves that the previous page is gone. Otherwise the sign for the next
      // opening could still be found on the old content.
      await expect(page.getByText('无权限', { exact: true })).toBeVisible()
      await page.goto(`#${address}`)
      const buttons = (await open(page))
        .locator('button, label, [role=menuitem]')
        // one tells how long the guests have sat there
        .filter({ visible: true, hasNotText: '分钟' })
      return (await buttons.allInnerTexts()).map(text => text.trim())
    }
    await takeAway()
    const everything = new Set(await shown())
    const found: typeof missing = {}
    for (const right of Object.keys(missing) as Right[]) {
      await takeAway(right)
      const rest = await shown()
      // Texts are compared, not elements: one that several rows share is gone only when no visible
      // button bears it any more. The result keeps the order of the page, so the lists in the
      // table must follow that order too.
      found[right] = [...everything].filter(text => !rest.includes(text))
    }
    // A soft expectation lets the remaining places run after a mismatch, and the name of the place
    // tells which one failed.
    expect.soft(found, what).toEqual(missing)
  }
})
