/*
 * Follows member cards through registration, recharges, refunds, points and loss, and compares the
 * sums on the page with those of the server. Each test starts signed in; find brings up a member's
 * row, more and approve reach the actions behind it, and card reads the state that the server
 * holds. Several tests let a request take effect and then drop its answer, to see that money moves
 * once and that the page tells the truth about it. Rows and dialogs are held as locators, which
 * are looked up anew at each use and so show the state after a change.
 */
import type { Locator, Page } from '@playwright/test'
import type { Ask } from '../contract'
import { scan } from './bills'
import { ask, card as room, choose, dialog, expect, login, loseAnswer, press, test, toast } from './shop'

/** The row of a member, found by a search. */
async function find(page: Page, name: string) {
  await page.goto('#/memberindex')
  await page.getByPlaceholder('会员名/手机号/卡号').fill(name)
  await press(page, '查询')
  const row = page.getByRole('row', { name })
  // Waits until the search has narrowed the list to one row. A name that matches several members
  // fails here and not at a later click.
  await expect(row).toHaveCount(1)
  return row
}

async function more(page: Page, row: Locator, what: string) {
  // The menu item is looked up on the whole page, not inside the row, so no second menu with the
  // same item may be open. Names match by part unless exact is set.
  await row.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: what, exact: true }).click()
}

/** From the open detail of a card: a button beside one of its sums, and the approval password. */
async function approve(page: Page, label: string, button: string) {
  // Several sums may have a button of the same name, so the line is first picked by its label. The
  // detail must already be open.
  const line = dialog(page, '会员详细信息').locator('dl > div').filter({ hasText: label })
  await line.getByRole('button', { name: button }).click()
  await dialog(page, '授权密码验证').getByLabel('授权密码').fill('6666')
  await press(dialog(page, '授权密码验证'), '确定')
}

/** A member's card as the server has it. */
const card = async (page: Page, Id: number) => {
  // Id must belong to an existing member, as the first row is taken without a check. The coupon
  // count comes beside that row, in dt3.
  const { dt, dt3 } = await ask(page, 'Member/Getmemberdetail', { Id })
  const { Money, GiftMoney, Point, State, LevelName } = dt[0]!
  return { Money, GiftMoney, Point, State, LevelName, coupons: dt3 }
}

test.beforeEach(({ page }) => login(page))

// The sums carry over from step to step. Recharges bring the card to 600 with 100 given on top, a
// refund of 50.5 leaves 549.50, and 250 points turned into 2.50 make 552.00. The two record lists
// at the end must tell the same story.
test('a level is made, a member registered on it, and every yuan of the card is found again', async ({
  page,
  shop
}) => {
  // Triples the time limit, as this one test passes through the whole life of a card.
  test.slow()
  await page.goto('#/memberlevel')
  await press(page, '+新增等级')
  const level = dialog(page, '新增等级')
  await level.getByLabel('等级名称').fill('品茗会员')
  await level.getByText('储值', { exact: true }).click()
  await level.getByLabel('充值：').fill('300')
  // Too much on purpose. The page lowers it to 100 and asks for another confirmation, so the level
  // is not yet saved and the field can still be corrected.
  await level.getByLabel('赠送：').fill('150')
  await press(level, '确定')
  await expect(page.getByText('“150”已改为100，请核对后再确认')).toBeVisible()
  // The 20 is a percentage, given from a recharge of 300 upwards. The 500 below brings 500 × 20% =
  // 100, and the later 100 brings nothing.
  await level.getByLabel('赠送：').fill('20')
  await level.getByText('积分', { exact: true }).click()
  // The answer is lost but success must be shown. The checks on the row below also fail if the
  // level was made twice, since they accept a single match.
  await loseAnswer(page, 'MemLevel/SaveMemLeve')
  await press(level, '确定')
  await expect(toast(page, '新增等级成功')).toBeVisible()
  const row = page.getByRole('row', { name: '品茗会员' })
  await expect(row).toContainText('储值 积分')
  await row.getByRole('button', { name: '升级' }).click()
  const plan = dialog(page, '升级方案')
  await choose(plan, '升级方案：', '累计充值')
  await choose(plan, '升级后级别：', '雅茶会员')
  // Reached exactly by the two recharges below, 500 + 100, so the limit itself must be enough for
  // the upgrade.
  await plan.getByLabel('升级条件：').fill('600')
  await press(plan, '保存')
  await expect(row).toContainText('累计充值600')

  await page.goto('#/memberindex')
  await press(page, '+新增会员')
  const form = dialog(page, '新增会员')
  await form.getByLabel('会员姓名：').fill('温如玉')
  await form.getByLabel('手机号码：').fill('012 0000-1111')
  await press(form, '确定')
  await expect(toast(page, '请输入正确的手机号')).toBeVisible()
  await form.getByLabel('手机号码：').fill('13611112222')
  // The preset level has to be there before another is chosen.
  await expect(form).toContainText('清茶会员')
  await choose(form, '会员等级：', '品茗会员')
  await press(form, '添加标签')
  // Typed at the cursor, without looking for a field: the button must put the cursor into the tag
  // input, and Enter must leave it there for the next tag.
  for (const tag of ['爱喝普洱', '靠窗']) {
    await page.keyboard.type(tag)
    await page.keyboard.press('Enter')
  }
  await expect(form.getByRole('button', { name: /^删除标签/ })).toHaveText(['爱喝普洱', '靠窗'])
  await press(form, '确定')
  await expect(toast(page, '新增会员成功！')).toBeVisible()
  const member = page.getByRole('row', { name: '温如玉' })
  await expect(member).toContainText('品茗会员')

  // 500 in cash, with 100 on top; then 100 by phone, which makes 600
  await member.getByRole('button', { name: '充值' }).click()
  const recharge = dialog(page, '会员充值')
  await recharge.getByLabel('请输入现金').fill('500')
  await press(recharge, '确定')
  await expect(dialog(page, '收款成功')).toContainText('￥500.00')
  await dialog(page, '会员充值详情').getByLabel('关闭').click()
  // the cursor is back on the button that opens a recharge
  await page.keyboard.press('Enter')
  // Closing the receipt must not lead to a second recharge through a stray Enter.
  await expect(dialog(page, '收款成功')).toBeHidden()
  await expect(recharge).toBeHidden()
  // The cells run together: 500.00 is the paid balance and 100.00 the amount given on top.
  await expect(member).toContainText('500.00100.00')
  await member.getByRole('button', { name: '充值' }).click()
  // Takes the tick off, which must show as isprint false in the saved recharge and be remembered
  // when the form opens again.
  await recharge.getByText('打印充值单').click()
  await press(recharge, '微信')
  await recharge.getByLabel('请输入微信支付金额').fill('100')
  await press(recharge, '扫码收款')
  await scan(page, 'paid')
  await expect(dialog(page, '收款成功')).toContainText('￥100.00')
  await press(dialog(page, '收款成功'), '确定')
  // The given amount stays at 100.00 because 100 is under the level's 300, while the total of 600
  // moves the member up to 雅茶会员.
  await expect(member).toContainText('雅茶会员600.00100.00')
  expect(await shop.calls('Tea/ScanMoneySaveRechargeMoney')).toMatchObject([{ isprint: false, StaffID: 12 }])
  // the tick was taken off, and stays off
  await member.getByRole('button', { name: '充值' }).click()
  await expect(recharge.getByLabel('打印充值单')).not.toBeChecked()
  await press(recharge, '取消')

  await member.getByText('13611112222').click()
  const detail = dialog(page, '会员详细信息')
  await approve(page, '会员积分', '赠送')
  await dialog(page, '手动赠送积分').getByLabel('赠送积分：').fill('350')
  await press(dialog(page, '手动赠送积分'), '确定')
  await expect(detail).toContainText('350.00')
  await approve(page, '会员余额', '退款')
  const refund = dialog(page, '会员余额退款')
  // Above the balance on purpose. It is lowered to 600, which leaves out the 100 that was given on
  // top, and nothing is paid out until it is confirmed again.
  await refund.getByLabel('退款金额：').fill('9999')
  await press(refund, '确定退款')
  await expect(toast(page, '“9999”已改为600')).toBeVisible()
  await expect(refund.getByLabel('退款金额：')).toHaveValue('600')
  await refund.getByLabel('退款金额：').fill('50.5')
  // The rest is shown before the refund is confirmed: 600 − 50.5 = 549.50.
  await expect(refund).toContainText('549.50元')
  await press(refund, '确定退款')
  await expect(detail).toContainText('549.50元')
  await press(detail, '关闭')

  await more(page, member, '积分兑换')
  await press(dialog(page, '积分兑换'), '兑换余额')
  // A hundred points are worth one yuan, so 250 of the 350 add 2.50 to 549.50, and 100 points
  // stay.
  await dialog(page, '兑换余额').getByLabel('使用').fill('250')
  await press(dialog(page, '兑换余额'), '确定')
  await expect(dialog(page, '积分兑换')).toBeHidden()
  await expect(member).toContainText('552.00100.00100')
  await more(page, member, '赠送卡券')
  await choose(dialog(page, '赠送卡券'), '优惠券', '满千立减')
  await dialog(page, '赠送卡券').getByLabel('输入优惠券数量').fill('3')
  await press(dialog(page, '赠送卡券'), '确定')
  await expect(toast(page, '赠送成功')).toBeVisible()
  await member.getByText('13611112222').click()
  await expect(detail).toContainText('优惠券：3张')
  await press(detail, '关闭')

  await page.goto('#/balancerecharge')
  await page.getByPlaceholder('手机号码/会员名/卡号').fill('温如玉')
  await press(page, '查询')
  // Given an array, the check covers the number of rows and their order, newest first. Balances
  // here include the given amount: 0 + 500 + 100 = 600, then 600 + 100 = 700. The refund has no
  // row, but explains why the last one starts at 649.50; with 2.50 from points it ends at 652.00.
  await expect(page.getByRole('row', { name: '温如玉' })).toHaveText([
    /649\.50-2\.500\.00652\.00/,
    /600\.00100\.00-0\.00700\.00微信/,
    /0\.00500\.00-100\.00600\.00现金/
  ])
  await page.goto('#/oprationRecord')
  await page.getByPlaceholder('会员名/手机/卡号').fill('温如玉')
  await press(page, '搜索')
  // Newest first again. The upgrade has a row of its own although nobody asked for it by hand: the
  // second recharge caused it.
  await expect(page.getByRole('row', { name: '温如玉' })).toHaveText([
    /赠送优惠卷/,
    /退款余额退款50.5元/,
    /手动赠送积分/,
    /修改会员会员等级升为雅茶会员/,
    /新增会员/
  ])
})

test('a card that was lost does not pay, until it is found', async ({ page }) => {
  const row = await find(page, '王清和')
  // Works on the member list, so the test has to come back to it and search again before the last
  // change. It also waits for the dialog to close, even when the card already had that state.
  const change = async (what: string) => {
    await more(page, row, '停用/启用')
    await press(dialog(page, '停用/启用'), what)
    await expect(dialog(page, '提示')).toContainText('“王清和”')
    await press(dialog(page, '提示'), '确定')
    await expect(dialog(page, '停用/启用')).toBeHidden()
  }
  await change('挂失')
  await expect(toast(page, '操作成功,会员卡已挂失!')).toBeVisible()
  await expect(row).toContainText('挂失')
  await change('挂失')
  await expect(toast(page, '该会员卡已经挂失!')).toBeVisible()

  await page.goto('#/index3')
  await press(page, '商品销售')
  await press(dialog(page, '商品销售'), '添加桂花糕')
  await press(dialog(page, '商品销售'), '点单完成')
  const pay = dialog(page, '消费结账')
  await pay.getByPlaceholder('请输入会员手机号').fill('王清和')
  await page.getByRole('option', { name: '王清和' }).click()
  await press(pay, '会员余额')
  await pay.getByLabel('请输入余额').fill('999')
  await press(pay, '结账')
  await expect(toast(page, '会员卡已挂失，不能付款')).toBeVisible()
  // The refused payment must leave the server's balance untouched, so the message alone is not
  // enough.
  expect(await card(page, 1)).toMatchObject({ Money: 860, State: 2 })

  await find(page, '王清和')
  await change('启用')
  await expect(row).toContainText('正常')
})

test('a refund whose answer is lost is paid out once', async ({ page, shop }) => {
  // The server carries out the refund in fetch, and abort then gives the page a network error in
  // place of the answer.
  await page.route('**/api/Member/submitbackmoney', async route => {
    await route.fetch()
    await route.abort()
  })
  await (await find(page, '王清和')).getByText('13900000001').click()
  await approve(page, '会员余额', '退款')
  const refund = dialog(page, '会员余额退款')
  await refund.getByLabel('退款金额：').fill('60')
  await choose(refund, '退款方式：', 'Pos刷卡')
  await press(refund, '确定退款')
  await expect(toast(page, '余额退款操作成功')).toBeVisible()
  await expect(refund).toBeHidden()
  await expect(dialog(page, '会员详细信息')).toContainText('800.00元')
  // A single call on record, with 860 − 60 = 800 on the card, shows that the page found its refund
  // without sending it again.
  expect(await shop.calls('Member/submitbackmoney')).toEqual([{ memID: 1, backmoney: 60, backway: 'Pos刷卡' }])
})

test('a refund whose answer is lost is found beside another desk’s of the same amount', async ({
  page,
  browser,
  baseURL
}) => {
  // A separate context has its own session, so the other desk must log in for itself; the hook
  // above signs in the test's own page only.
  const other = await (await browser.newContext({ baseURL })).newPage()
  await login(other, 'lead')
  // The other desk's refund falls between this one's taking effect and the loss of its answer. The
  // page then finds the balance 120 lower instead of 60 and must still recognise its own refund.
  await page.route('**/api/Member/submitbackmoney', async route => {
    await route.fetch()
    await ask(other, 'Member/submitbackmoney', { memID: 1, backmoney: 60, backway: '现金' })
    await route.abort()
  })
  await (await find(page, '王清和')).getByText('13900000001').click()
  await approve(page, '会员余额', '退款')
  await dialog(page, '会员余额退款').getByLabel('退款金额：').fill('60')
  await press(page, '确定退款')
  await expect(toast(page, '余额退款操作成功')).toBeVisible()
  // 860 − 60 − 60 = 740: both refunds count, and neither was repeated.
  expect(await card(page, 1)).toMatchObject({ Money: 740 })
})

test('a recharge that arrives after it was given up closes its form', async ({ page, shop }) => {
  const row = await find(page, '王清和')
  const endpoint = 'RechargeMoney/SaveRechargeMoney'
  let sent: Ask<typeof endpoint> | undefined
  // Unlike in the refund tests, the request is dropped before the server sees it. Its body is
  // kept, so that the very same recharge can arrive later.
  await page.route(`**/api/${endpoint}`, route => {
    sent = route.request().postDataJSON()
    return route.abort()
  })
  await press(row, '充值')
  const recharge = dialog(page, '会员充值')
  // Typed key by key, so the field passes through unfinished amounts such as “10.” and “10.0” and
  // must not spoil them.
  await recharge.getByLabel('请输入现金').pressSequentially('10.05', { delay: 90 })
  await press(recharge, '确定')
  await expect(toast(page, '可能还在保存')).toBeVisible()
  await expect(recharge).toBeVisible()
  // Stands for the late arrival. The form is still open, and from here on the page has to notice
  // the saved recharge by itself, which is why the next check waits longer.
  await ask(page, endpoint, sent!)
  await expect(toast(page, '充值成功')).toBeVisible({ timeout: 15_000 })
  await expect(recharge).toBeHidden()
  await expect(row).toContainText('870.05')
  // One call for 860 + 10.05 = 870.05: the page closed the form because it found the recharge, not
  // because it sent another.
  expect(await shop.calls(endpoint)).toHaveLength(1)
})

test('a card shows what became of a refund that nobody can tell about', async ({ page }) => {
  await page.route('**/api/Member/submitbackmoney', async route => {
    await route.fetch()
    await route.abort()
  })
  // the difference may be another desk's
  await page.route('**/api/MemLog/GetMemLog_List', route => route.abort())
  const row = await find(page, '王清和')
  await row.getByText('13900000001').click()
  await approve(page, '会员余额', '退款')
  const refund = dialog(page, '会员余额退款')
  await refund.getByLabel('退款金额：').fill('60')
  await press(refund, '确定退款')
  // With the log out of reach as well, the page may claim neither success nor failure and has to
  // send the cashier to the records.
  await expect(toast(page, '可能已经保存，请先在“会员操作记录”中核实')).toBeVisible()
  await press(refund, '取消')
  await press(dialog(page, '提示'), '确定')
  // Giving up the form must read the card again, in the detail and in the list, where the 60 is
  // now missing.
  await expect(dialog(page, '会员详细信息')).toContainText('800.00元')
  await expect(row).toContainText('800.00')
})

test('a member whose card number was typed at a checkout is found when the answer is lost', async ({ page }) => {
  await page.goto('#/index3')
  await room(page, '云栖').click()
  await press(page, '结账')
  await press(page, '新增会员')
  const form = dialog(page, '新增会员')
  await form.getByLabel('会员姓名：').fill('温如玉')
  await form.getByLabel('手机号码：').fill('13611112222')
  await form.getByLabel('会员卡号：').fill('VIP-77')
  await choose(form, '会员等级：', '清茶会员')
  await loseAnswer(page, 'Member/SaveMemRegister')
  await press(form, '确定')
  await expect(form).toBeHidden()
  // The checkout needs the member and not just a closed form, so the page has to look up the new
  // card before it can go on.
  await expect(dialog(page, '结账')).toContainText('会员姓名：温如玉')
})

test.describe('with a finger', () => {
  // tap() fails in a context without touch support.
  test.use({ hasTouch: true })
  test('the menu of a member stays open until something is pressed', async ({ page }) => {
    const row = await find(page, '王清和')
    await row.getByRole('button', { name: '更多' }).tap()
    // long enough for a menu that only a resting pointer keeps open
    await page.waitForTimeout(600)
    await page.getByRole('menuitem', { name: '停用/启用' }).tap()
    await expect(dialog(page, '停用/启用')).toBeVisible()
  })
})

test('an edited card keeps what another desk has done with it meanwhile', async ({ page, shop }) => {
  const row = await find(page, '李明月')
  await row.getByRole('button', { name: '编辑' }).click()
  const form = dialog(page, '编辑会员')
  await form.getByLabel('备注：').fill('喜欢靠窗')
  // its password is never shown, and only confirmed when it stays
  await press(form, '确定')
  await expect(toast(page, '请确认密码')).toBeVisible()
  await form.getByLabel('确认密码：').fill('1')
  // Done while the form is open, so the balance the form was opened with is 200 too high by the
  // time it is saved.
  await ask(page, 'Member/submitbackmoney', { memID: 2, backmoney: 200, backway: '现金' })
  await press(form, '确定')
  await expect(toast(page, '编辑会员成功！')).toBeVisible()
  const [sent] = await shop.calls('Member/SaveMemRegister')
  // The money sent must be the 3000 that is left after the other desk's refund of 200, not the
  // 3200 from before it.
  expect(sent).toMatchObject({ Id: 2, Money: 3000, Remark: '喜欢靠窗', Birthday_Year: 0, PassDate: '' })
  // An unchanged password is left out altogether, not sent empty.
  expect(sent).not.toHaveProperty('PassWord')
  expect(await card(page, 2)).toMatchObject({ Money: 3000, GiftMoney: 300 })
})

test('a refusal never becomes the list of levels', async ({ page, shop }) => {
  await shop.next('MemLevel/LevelSelectList', { body: { code: '0', result: '等级正在维护' } })
  await page.goto('#/realmemberindex')
  await expect(page.getByRole('heading', { name: '会员总余额' })).toBeVisible()
  // Changing the part after # does not reload the page, so whatever it kept from the refused
  // request is still in memory. The levels must be asked for again here.
  await page.goto('#/memberindex')
  await press(page, '+新增会员')
  await expect(dialog(page, '新增会员')).toContainText('清茶会员')
})
