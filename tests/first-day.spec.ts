/*
 * Takes an emptied shop through a whole working day in the browser and then tries two smaller
 * cases of a form that lacks what it needs. The long test is one chain: what a step makes, a later
 * one picks by its name, so the goods class comes before the goods, the billing rule before the
 * room, the level before the member, and the order before checkout and handover. The two short
 * tests queue empty lists with shop.next before the page asks for them, since the answer has to
 * lie ready by then.
 */
import type { Locator } from '@playwright/test'
import { card, choose, dialog, expect, login, press, test, toast } from './shop'
import { tile } from './settings'

// The server of the emptied shop writes null wherever it has no rows yet.
test('a shop that has nothing yet comes through its first day, from the first rule to the handover', async ({
  page,
  shop
}) => {
  // Playwright triples the time limit here, which the many pages and the pause of 60 ms per typed
  // character need.
  test.slow()
  await shop.scene('empty')
  await login(page)
  // The keys go to whatever has the focus after the click, as they do for a person. Setting the
  // value at once would not show a field that loses the focus or swallows keys.
  const type = async (field: Locator, text: string) => {
    await field.click()
    await page.keyboard.type(text, { delay: 60 })
  }
  // A toast with the same text may still be there, and a check on two matches would fail.
  const saved = (text: string) => expect(toast(page, text).first()).toBeVisible()
  await expect(page.getByText('桌台没有加载出来')).toHaveCount(0)

  await page.goto('#/goodslist')
  await press(page, '+添加商品')
  const goods = dialog(page, '添加商品')
  await type(goods.getByLabel('商品名称：'), '明前龙井')
  await press(goods, '去添加')
  const classes = dialog(page, '商品分类')
  // The name is typed without a click, so the field must hold the focus before the first key.
  await expect(classes.getByPlaceholder('输入分类名称')).toBeFocused()
  await page.keyboard.type('名优绿茶', { delay: 60 })
  await page.keyboard.press('Enter')
  await expect(classes.getByRole('row', { name: '名优绿茶' })).toBeVisible()
  await press(classes, '关闭')
  await expect(classes).toBeHidden()
  // The goods form stayed open underneath and has to notice the new class by itself; only then can
  // it be chosen.
  await expect(goods.getByText('还没有商品分类')).toHaveCount(0)
  await choose(goods, '商品分类：', '名优绿茶')
  await type(goods.getByLabel('计量单位：'), '壶')
  await type(goods.getByLabel('零售价格：'), '88')
  await goods.getByText('参与库存计算').click()
  await press(goods, '保存')
  await expect(page.getByRole('row', { name: '明前龙井' })).toBeVisible()

  await page.goto('#/setting')
  await press(page, '新增包间')
  const category = dialog(page, '新增包间')
  await type(category.getByLabel('包间分类名称'), '听雨轩')
  await press(category, '去添加')
  const rule = dialog(page, '计费方式设置')
  await type(rule.getByLabel('计费方式名称'), '午后包段')
  await rule.getByRole('tab', { name: '按包段计费' }).click()
  await choose(rule, '包段小时数', '2')
  await press(rule, '保存')
  await expect(rule).toBeHidden()
  await expect(category.getByText('还没有计费规则')).toHaveCount(0)
  await choose(category, '默认计费规则：', '午后包段')
  await type(category.getByLabel('包间名称1：'), '观荷')
  await press(category, '保存')
  await expect(tile(page, '听雨轩')).toBeVisible()

  await page.goto('#/memberlevel')
  await press(page, '+新增等级')
  const level = dialog(page, '新增等级')
  await type(level.getByLabel('等级名称'), '品茗会员')
  await press(level, '确定')
  await saved('新增等级成功')
  await page.goto('#/memberindex')
  await press(page, '+新增会员')
  const member = dialog(page, '新增会员')
  await type(member.getByLabel('会员姓名：'), '温如玉')
  await type(member.getByLabel('手机号码：'), '13611112222')
  await choose(member, '会员等级：', '品茗会员')
  await press(member, '确定')
  await saved('新增会员成功！')

  await page.goto('#/boss')
  await page.getByRole('tab', { name: '门店支出' }).click()
  await press(page, '新增股东')
  const holder = dialog(page, '新增股东')
  await type(holder.getByLabel('股东姓名'), '白石')
  await type(holder.getByLabel('分红比例'), '33.333')
  await press(holder, '确定')
  await saved('保存成功!')

  await page.goto('#/index3')
  await card(page, '观荷').click()
  await press(page, '开单')
  await press(page, '新增开单')
  await press(dialog(page, '添加消费'), '添加明前龙井')
  await dialog(page, '添加消费').getByText('打印商品').click()
  await press(dialog(page, '添加消费'), '点单完成')
  // The order counts as placed although the kitchen printed nothing: the success and the notice
  // both have to appear.
  await saved('点单成功')
  await expect(page.locator('.held-notice', { hasText: '后厨没有出单' })).toBeVisible()
  await press(page, '结账')
  const checkout = dialog(page, '结账')
  await press(checkout.getByLabel('付款'), '现金')
  await type(checkout.getByLabel('付款').getByRole('textbox'), '500')
  await press(checkout, '结账')
  await press(page.getByRole('dialog', { name: '结账成功' }), '确定')

  await page.getByRole('button', { name: '沈岚' }).click()
  await page.getByRole('menuitem', { name: '交班', exact: true }).click()
  // The one pot sold at 88 has to turn up under the class it was given in the morning.
  await expect(page.getByRole('row', { name: '名优绿茶' })).toContainText('88')
  // The one who takes over is the one who hands over: the option bears the name of the user
  // button.
  await page.getByLabel('接班员工').click()
  await page.getByRole('option', { name: '沈岚' }).click()
  await press(page, '保存')
  await page.waitForURL('**/#/login')
  // the next one has ordered nothing
  await expect(page.getByText('后厨没有出单')).toHaveCount(0)
})

test('a form leads to what it needs first, and nothing typed is lost on the way without a question', async ({
  page,
  shop
}) => {
  // the page asks, and the form
  const none = { body: { code: '1', result: { data: null } } }
  // A queued answer serves one request. With a single one the form would get the shop's own
  // coupons and offer no way to add one.
  for (let times = 0; times < 2; times++) await shop.next('BusinessAdjust/CouponSelectList', none)
  await login(page)
  await page.goto('#/rechargeActivity')
  await press(page, '+新增活动')
  const activity = dialog(page, '会员充值活动')
  await activity.getByLabel('活动名称').click()
  await page.keyboard.type('充值有礼', { delay: 60 })
  // The button is pressed twice because the question has two ways out: staying keeps the typed
  // name, leaving opens the coupon page and closes the form.
  await press(activity, '去添加')
  await press(page, '继续编辑')
  await expect(activity.getByLabel('活动名称')).toHaveValue('充值有礼')
  await press(activity, '去添加')
  await press(page, '离开')
  await page.waitForURL('**/#/couponList')
  await expect(activity).toBeHidden()

  await page.goto('#/rechargeActivity')
  await press(page, '+新增活动')
  await activity.getByRole('combobox', { name: '优惠券' }).click()
  // The options are awaited first, because a missing hint would also be found before the list has
  // arrived.
  await expect(page.getByRole('option').first()).toBeVisible()
  await expect(activity.getByText('还没有优惠券')).toHaveCount(0)
})

test('whoever may not make what a form needs is told who may', async ({ page, shop }) => {
  const none = { body: { code: '1', result: { ds: null, ds1: null } } }
  await shop.next('Cashbook/GetCashbook_TypeList', none)
  await login(page, 'cashier')
  await page.goto('#/cashbook')
  await press(page, '-新增支出')
  const entry = dialog(page, '新增支出')
  await expect(entry.getByText('请让经理或老板在“设置记账本类型”里添加')).toBeVisible()
  // The advice stands in place of the button, which would lead this account to a page it may not
  // use.
  await expect(entry.getByRole('button', { name: '去添加' })).toHaveCount(0)
})
