/*
 * Checks what staff can open and finish with the rights they have. cashierWithout changes the
 * cashier role through the server first and then logs in afresh, so the page starts with the
 * reduced rights. The tests then walk through desk, deposits and notices, looking both at what
 * opens and at what must be missing or lead nowhere.
 */
import type { Page } from '@playwright/test'
import { placeOf, type Right } from '../contract'
import { comeToDesk } from './desk'
import { ask, card, dialog, expect, login, press, test, toast } from './shop'

/** Takes rights away from the cashiers, then logs one in. */
async function cashierWithout(page: Page, ...rights: Right[]) {
  // The role is edited from this first login, before the page changes over to the cashier.
  await login(page)
  const { mr, listall } = await ask(page, 'MasterRole/GetPermissionById', { Id: 2 })
  for (const right of rights) {
    // placeOf gives three indexes joined by colons: '0:1:2' would mean category 0, group 1,
    // permission 2.
    const [category, group, single] = placeOf(right).split(':').map(Number)
    listall![category!]!.ChildPermissionCategoryList[group!]!.PermissionList[single!]!.IsSelected = false
  }
  // The whole tree goes back, not just the changed entries, so the other rights are sent as they
  // were read.
  await ask(page, 'MasterRole/Edit', { Permission: JSON.stringify(listall), pram: { Id: 2, RoleName: mr.RoleName } })
  await page.evaluate(() => sessionStorage.clear())
  await page.goto('#/login')
  // Going to another hash doesn't load the document anew; the reload drops what the page still
  // holds in memory from the first login.
  await page.reload()
  await login(page, 'cashier')
}

test('what a right opens can be finished with it, and nothing opens that could not be finished', async ({ page }) => {
  await cashierWithout(page, '结账/结账', '添加/退回预付款', '新增预订', '领取寄存商品')
  await expect(page.getByRole('button', { name: '预订管理' })).toBeVisible()
  // Checked after another button is visible, because a count of 0 would also hold on a page not
  // yet drawn.
  await expect(page.getByRole('button', { name: '商品销售' })).toHaveCount(0)

  await card(page, '松风').click()
  await press(page, '修改')
  await dialog(page, '修改消费单').getByLabel('顾客人数').fill('5')
  await press(page, '修改')
  const code = page.getByLabel('授权码：')
  await expect(dialog(page, '修改消费单').last()).toContainText('授权码在“员工列表”中设置')
  // Without the right, the change is held until an authorisation code is entered; with it the
  // cashier can still finish.
  await code.fill('6666')
  await code.press('Enter')
  await expect(toast(page, '修改成功')).toBeVisible()
  await page.keyboard.press('Escape')

  await card(page, '兰亭').click()
  await press(page, '修改')
  await dialog(page, '修改预订').getByLabel('预订人数').fill('9')
  await press(page, '确定预订')
  await expect(dialog(page, '预订单')).toContainText('预订人数：9')
  await page.keyboard.press('Escape')

  await press(page, '寄存管理')
  await page.getByRole('tab', { name: '寄存商品明细' }).click()
  await expect(page.getByRole('button', { name: '删除' }).first()).toBeVisible()
  await expect(page.getByRole('button', { name: '取货' })).toHaveCount(0)
})

test('an area opens with the first page that may be seen', async ({ page, context }) => {
  await cashierWithout(page, '查看寄存商品')
  await press(page, '寄存管理')
  await expect(page).toHaveURL(/deposit3/)
  await expect(page.getByRole('tab')).toHaveText(['寄存人管理', '寄存记录', '领取记录'])

  // a scanner is bound in settings that the warehouse may not see
  const warehouse = await context.newPage()
  await login(warehouse, 'ware')
  await warehouse.goto('#/goodslist')
  await press(warehouse, '扫码出入库')
  await press(warehouse, '去绑定扫码枪')
  await expect(toast(warehouse, '扫码枪在“营业设置”中绑定')).toBeVisible()
  await expect(warehouse).toHaveURL(/masterroleindex/)
})

test('a notice leads only whoever may see its page', async ({ page, shop }) => {
  const low = page.getByRole('alert').filter({ hasText: '商品库存不足' })
  const transfer = page.getByRole('alert').filter({ hasText: '有新的调拨单请查收' })
  await comeToDesk(page, 'cashier')
  await shop.push('UpdateSms', '')
  await low.click()
  await shop.push('SendToDioabo', '2')
  await transfer.click()
  // it would be on its way by now
  await press(page, '预订管理')
  await expect(page).toHaveURL(/ordermanage/)
  // Going back has to land on the desk. Had one of the notices led somewhere, its page would be
  // the previous entry in the history instead.
  await page.goBack()
  await expect(page).toHaveURL(/index3/)

  await page.evaluate(() => sessionStorage.clear())
  await page.goto('#/login')
  await page.reload()
  await comeToDesk(page)
  await shop.push('UpdateSms', '')
  // The same two notices now lead to their pages, which shows that the clicks above stayed without
  // effect because of the cashier's rights.
  await low.click()
  await expect(page).toHaveURL(/goodslist/)
  await shop.push('SendToDioabo', '2')
  await transfer.click()
  await expect(page).toHaveURL(/allocation/)
})
