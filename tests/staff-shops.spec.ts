/*
 * Takes one branch shop through its life: made with a code sent by phone, found in the list,
 * entered from the shop menu, left and deleted. The steps build on each other, as the shop made at
 * the start is the one switched to and deleted later. A wrong or missing code is tried on the way,
 * and the counted calls show what reached the server.
 */
import type { Page } from '@playwright/test'
import { card, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

const row = (page: Page, name: string) => page.getByRole('row').filter({ hasText: name })

test('a branch shop is opened by a code, entered, and closed again', async ({ page, shop }) => {
  // `login` arranges only one empty announcement. This route answers the later requests too, such
  // as those after changing the shop.
  await page.route('**/api/Announce/GetList', route => route.fulfill({ json: { code: '1', result: { rows: [] } } }))
  await login(page)
  await page.goto('#/chain')
  await press(page, '+新增店铺')
  const form = dialog(page, '新增店铺').first()
  await form.getByLabel('店铺名称').fill('山岚茶舍·西溪店')
  await form.getByLabel('联系人').fill('沈岚')
  await form.getByLabel('联系电话').fill('0571-87000399')
  // The province is chosen twice on purpose. 苏州市 belongs to the first one, so the second choice
  // has to replace the city too; the saved record must name 杭州市.
  for (const [level, name] of [
    ['选择省份', '江苏省'],
    ['选择城市', '苏州市'],
    ['选择省份', '浙江省'],
    ['选择城市', '杭州市'],
    ['选择区县', '西湖区']
  ] as const) {
    await form.getByRole('combobox', { name: level }).click({ force: true })
    await page.getByRole('option', { name, exact: true }).click()
  }
  await press(form, '确定')
  await expect(toast(page, '请输入手机验证码')).toBeVisible()
  const code = form.getByLabel('验证码')
  // A code is entered before one was sent. It is refused and the field emptied, so the next try
  // starts clean.
  await code.fill('123456')
  await code.press('Enter')
  await expect(toast(page, '请发送验证码！')).toBeVisible()
  await expect(code).toHaveValue('')
  await press(form, '获取验证码')
  await expect(toast(page, '验证码已发送')).toBeVisible()
  await expect(form.getByRole('button', { name: /秒后重新获取/ })).toBeDisabled()
  await code.fill('000000')
  await press(form, '确定')
  await expect(toast(page, '验证码错误！')).toBeVisible()
  await code.fill('123456')
  // the work is done, and nobody hears of it
  await loseAnswer(page, 'Shop/SaveShop')
  await press(form, '确定')
  await expect(page.getByText('分店已开通，左上角切换店铺即可进入。')).toBeVisible()
  expect((await shop.calls('Shop/SaveShop')).at(-1)).toMatchObject({ Id: 0, ShopCity: '杭州市', ShopArea: '西湖区' })
  // Four submissions make three calls: one was stopped in the window, and the lost answer led to
  // no repetition.
  expect(await shop.calls('Shop/SaveShop')).toHaveLength(3)
  await press(page, '朕知道了')
  await expect(row(page, '西溪店')).toContainText('浙江省杭州市西湖区')

  await page.getByRole('button', { name: '切换店铺' }).click()
  await page.getByRole('menuitem', { name: '山岚茶舍·西溪店' }).click()
  // The change has to be finished before the board is opened, or the room could still be that of
  // the old shop.
  await expect(page.getByRole('button', { name: '切换店铺' })).toHaveText('山岚茶舍·西溪店')
  await page.goto('#/index3')
  await expect(card(page, 'A1')).toContainText('空闲')

  await page.getByRole('button', { name: '切换店铺' }).click()
  await page.getByRole('menuitem', { name: '山岚茶舍·湖滨店' }).click()
  await expect(page.getByRole('button', { name: '切换店铺' })).toHaveText('山岚茶舍·湖滨店')
  await page.goto('#/chain')
  // The row of the shop that is entered offers no deletion.
  await expect(row(page, '湖滨店').getByRole('button', { name: '删除' })).toHaveCount(0)
  await press(row(page, '西溪店'), '删除')
  const ask = dialog(page, '获取手机验证码')
  await press(ask, '获取验证码')
  await ask.getByLabel('验证码').fill('123456')
  await press(ask, '确 定')
  await press(dialog(page, '提示'), '取消')
  await press(row(page, '西溪店'), '删除')
  // The code outlives the cancelled question, so the second try needs no new one.
  await expect(ask.getByLabel('验证码')).toHaveValue('123456')
  await press(ask, '确 定')
  await press(dialog(page, '提示'), '确定')
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(row(page, '西溪店')).toHaveCount(0)
})
